#include "rates/windows/break_table.h"

#include "rates/windows/command_button.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"

#include <QApplication>
#include <QCheckBox>
#include <QLabel>
#include <QVBoxLayout>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

/// Two periods share a row.
enum Column { From1 = 1, To1, Separator, From2, To2 };

const QString editing = u"  Edycja  "_s;

_TSetP columns()
{
    _TSetP fields;
    fields.AddField(u"DtB1"_s, u"Przerwa od daty"_s, ValueType::DT, 10);
    fields.AddField(u"DtE1"_s, u"  do daty "_s, ValueType::DT, 10);
    fields.AddField(u"sp"_s, u" , "_s, ValueType::XC, 3);
    fields.AddField(u"DtB2"_s, u"Przerwa od daty"_s, ValueType::DT, 10);
    fields.AddField(u"DtE2"_s, u"  do daty "_s, ValueType::DT, 10);
    fields.SetStateBits(Separator, FieldState::Locked);
    return fields;
}

} // namespace

BreakTable::BreakTable(const WindowServices &services)
    : SbtnOnOffPrzerwy_(commandButton(u"SbtnOnOffPrzerwy"_s, u"Okresy &przerw"_s))
    , CBoxZaw_(new QCheckBox)
    , LabEdycja_(new QLabel(editing))
    , SBtnDelTabelaZaw_(commandButton(u"SBtnDelTabelaZaw"_s, {},
                                      u"Usuń dane tabeli okresów przerw w naliczaniu odsetek"_s,
                                      u"clear"_s))
    , fields_(columns())
    , grid_(fields_, services, nullptr, 2)
{
    SbtnOnOffPrzerwy_->setCheckable(true);
    CBoxZaw_->setObjectName(u"CBoxZaw"_s);
    LabEdycja_->setObjectName(u"LabEdycja"_s);
    LabEdycja_->setAutoFillBackground(true);
    LabEdycja_->setPalette(QPalette(Look::text, Look::warning));
    connect(SbtnOnOffPrzerwy_, &QPushButton::clicked, this, &BreakTable::SbtnOnOffPrzerwyClick);
    connect(CBoxZaw_, &QCheckBox::clicked, this, &BreakTable::CBoxZawClick);
    connect(SBtnDelTabelaZaw_, &QPushButton::clicked, this, [this] { grid_.ClearRows(); });

    grid_.setAccessibleName(u"Okresy przerw w naliczaniu odsetek"_s);
    grid_.AboveControl = CBoxZaw_;
    grid_.OnCellColour = [](int col, int) { return col == Separator ? Look::tint : QColor(); };
    grid_.OnReportError = [this](int code, const QString &text) {
        LabEdycja_->setText(code == -1 ? editing : u"  %1  "_s.arg(text));
        if (code != -1)
            QApplication::beep();
    };
    // Nothing is typed between the two periods of a row.
    grid_.OnCellEnter = [before = int(From1)](_TTabela &grid) mutable {
        if (grid.CurCol() == Separator)
            grid.GoToCell(before < Separator ? From2 : To1, grid.CurRow());
        before = grid.CurCol();
    };

    auto *line = new QHBoxLayout;
    for (QWidget *part : std::initializer_list<QWidget *>{SbtnOnOffPrzerwy_, CBoxZaw_, LabEdycja_,
                                                          SBtnDelTabelaZaw_})
        line->addWidget(part);
    line->addStretch();
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Look::gap);
    layout->addLayout(line);
    layout->addWidget(&grid_);
    SetBreakPanel(false, false);
}

void BreakTable::SetBreakPanel(bool show, bool include)
{
    SbtnOnOffPrzerwy_->setChecked(show);
    SbtnOnOffPrzerwy_->setToolTip(
        hintWith((show ? u"Wyłącz"_s : u"Włącz"_s) + u" okresy przerw w naliczaniu odsetek"_s,
                 SbtnOnOffPrzerwy_->isEnabled() ? u"" : u"dotyczą tylko zaległości"));
    CBoxZaw_->setText(include ? u"&Wyłącz"_s : u"&Włącz do obliczeń"_s);
    CBoxZaw_->setChecked(include);
    CBoxZaw_->setVisible(show);
    LabEdycja_->setVisible(show && !include);
    SBtnDelTabelaZaw_->setVisible(show && !include);
    grid_.EnableEdit(!include);
    grid_.setVisible(show);
}

void BreakTable::setAvailable(bool available)
{
    SbtnOnOffPrzerwy_->setEnabled(available);
    SetBreakPanel(isOpen() && available, isIncluded());
}

bool BreakTable::isOpen() const
{
    return SbtnOnOffPrzerwy_->isChecked();
}

bool BreakTable::isIncluded() const
{
    return CBoxZaw_->isChecked();
}

void BreakTable::SbtnOnOffPrzerwyClick()
{
    LabEdycja_->setText(editing);
    SetBreakPanel(isOpen(), isIncluded());
    if (isOpen() && !isIncluded())
        grid_.setFocus();
    Q_EMIT changed();
}

void BreakTable::CBoxZawClick()
{
    LabEdycja_->setText(editing);
    SetBreakPanel(true, isIncluded() && grid_.CheckAllRows());
    const bool isOneLeftOut =
        isIncluded() && std::ranges::any_of(ReadBreaks(), [](const Breaks::Period &period) {
            return (period.first == 0) != (period.last == 0);
        });
    Q_EMIT changed();
    if (isOneLeftOut) {
        LabEdycja_->setText(u"  Pominięto okres z jedną datą  "_s);
        LabEdycja_->show();
        QApplication::beep();
    }
}

Breaks BreakTable::breaksInForce()
{
    if (!isOpen() || !isIncluded())
        return {};
    const Breaks breaks(ReadBreaks());
    ShowBreaks(breaks);
    return breaks;
}

std::vector<Breaks::Period> BreakTable::ReadBreaks()
{
    std::vector<Breaks::Period> periods;
    for (grid_.Rewind(); grid_.NextRow();) {
        grid_.RowToRecord();
        periods.push_back({fields_.GetDate(From1), fields_.GetDate(To1)});
        periods.push_back({fields_.GetDate(From2), fields_.GetDate(To2)});
    }
    return periods;
}

void BreakTable::ShowBreaks(const Breaks &breaks)
{
    grid_.ClearRows();
    const std::vector<Breaks::Period> &periods = breaks.periods();
    for (size_t i = 0; i < periods.size(); i += 2) {
        fields_.ClearValues();
        fields_.SetDate(From1, periods[i].first);
        fields_.SetDate(To1, periods[i].last);
        if (i + 1 < periods.size()) {
            fields_.SetText(Separator, u" , ");
            fields_.SetDate(From2, periods[i + 1].first);
            fields_.SetDate(To2, periods[i + 1].last);
        }
        grid_.AppendRow();
        grid_.RecordToRow(grid_.DataRows());
    }
}
