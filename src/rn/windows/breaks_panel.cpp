#include "rn/windows/breaks_panel.h"

#include "rn/rn_document_fields.h"
#include "toolkit/look.h"
#include "toolkit/message_lines.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "toolkit/tab_order.h"

#include <QApplication>
#include <QCheckBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QScopedValueRollback>
#include <QToolButton>

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

static QToolButton *button(const QString &name, const QString &hint, const QString &icon)
{
    auto *result = new QToolButton;
    result->setObjectName(name);
    result->setToolTip(hint);
    result->setIcon(Look::icon(icon));
    result->setAutoRaise(true);
    result->setFocusPolicy(Qt::TabFocus);
    return result;
}

BreaksPanel::BreaksPanel(const CalculatorParts &parts)
    : parts_(parts)
    , fields_(breakFields())
    , TabLOP_(new _TTabela(fields_, parts.services, this, 5))
    , CBoxLOP_(new QCheckBox)
    , SBtnDelTabLOP_(button(u"SBtnDelTabLOP"_s, u"Usuń okresy przerw"_s, u"clear"_s))
{
    setObjectName(u"PanLOP"_s);
    setFrameShape(QFrame::StyledPanel);
    setFocusProxy(TabLOP_);
    CBoxLOP_->setObjectName(u"CBoxLOP"_s);
    TabLOP_->setObjectName(u"TabLOP"_s);
    TabLOP_->AboveControl = CBoxLOP_; // what was typed is switched on there
    TabLOP_->OnReportError = [&line = parts.KomLine](int code, const QString &text) {
        line.ShowError(code, text);
    };

    TabLOP_->SetColHint(1, u"pierwszy dzień bez odsetek"_s);
    TabLOP_->SetColHint(2, u"ostatni dzień bez odsetek"_s);

    auto *title = new QLabel(u"Okresy przerw w  obliczaniu odsetek"_s);
    QFont bold = font();
    bold.setBold(true);
    title->setFont(bold);
    QToolButton *close = button(u"LabExitPanLop"_s, u"Zamknij"_s, u"close"_s);
    QToolButton *list = button(u"SBtnDispLOP"_s, u"Wyświetl tabelę  okresów przerw"_s, u"text"_s);
    connect(&TabLOP_->rows(), &GridModel::dataChanged, this, &BreaksPanel::typed);
    connect(close, &QToolButton::clicked, this, &QWidget::hide);
    connect(list, &QToolButton::clicked, this, &BreaksPanel::SBtnDispLOPClick);
    connect(SBtnDelTabLOP_, &QToolButton::clicked, this, &BreaksPanel::SBtnDelTabLOPClick);
    connect(CBoxLOP_, &QCheckBox::clicked, this, &BreaksPanel::apply);

    auto *heading = new QHBoxLayout;
    heading->addWidget(title, 1);
    heading->addWidget(close);
    auto *commands = new QHBoxLayout;
    commands->addWidget(CBoxLOP_, 1);
    commands->addWidget(list);
    commands->addWidget(SBtnDelTabLOP_);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    layout->addLayout(heading);
    layout->addLayout(commands);
    layout->addWidget(TabLOP_, 1);
    tabThrough({TabLOP_, CBoxLOP_, list, SBtnDelTabLOP_, close});
    showState();
}

void BreaksPanel::typed()
{
    if (isFilling_)
        return;
    parts_.changes.note();
    Q_EMIT changed();
}

std::vector<Break> BreaksPanel::rows() const
{
    std::vector<Break> rows;
    _TSetP fields = fields_;
    for (int row = 1; row <= TabLOP_->DataRows(); ++row) {
        for (int col = 1; col <= fields.Count(); ++col)
            fields.SetTextOfCell(col, TabLOP_->cellText(col, row), TabLOP_->rows().calendar());
        if (!fields.IsAllEmpty())
            fromRecord(fields, rows.emplace_back());
    }
    return rows;
}

void BreaksPanel::setRows(const std::vector<Break> &rows, bool areApplied)
{
    const QScopedValueRollback filling(isFilling_, true);
    TabLOP_->ClearRows();
    for (const Break &row : rows) {
        TabLOP_->AppendRow();
        if (toRecord(row, fields_))
            TabLOP_->RecordToRow(TabLOP_->DataRows());
    }
    areApplied_ = areApplied && !breaks().isEmpty();
    showState();
}

bool BreaksPanel::isReadable()
{
    if (TabLOP_->AllRowsValid())
        return true;
    show();
    return TabLOP_->FocusErrorCell();
}

Breaks BreaksPanel::breaks() const
{
    RnDocument document;
    document.breaks = rows();
    return breaksOf(document);
}

void BreaksPanel::apply(bool on)
{
    if (on && !TabLOP_->CheckAllRows()) {
        showState();
        return;
    }
    const bool wereApplied = std::exchange(areApplied_, on && !breaks().isEmpty());
    if (on && !areApplied_)
        QApplication::beep();
    showState();
    if (areApplied_ != wereApplied) {
        parts_.result.outdate();
        parts_.changes.note(); // the document says it, too
    }
    Q_EMIT changed();
    if (on)
        tellHalfBreak();
}

/// It doesn't count.
void BreaksPanel::tellHalfBreak()
{
    const std::vector<Break> typed = rows();
    const auto half = std::ranges::find_if(
        typed, [](const Break &row) { return (row.DtB1 == 0) != (row.DtE1 == 0); });
    if (half != typed.end())
        parts_.KomLine.ShowError(
            0, u"Okres przerwy %1 ma tylko jedną datę"_s.arg(half - typed.begin() + 1));
}

void BreaksPanel::showState()
{
    CBoxLOP_->setChecked(areApplied_);
    CBoxLOP_->setText(areApplied_ ? u"Wyłącz"_s : u"Włącz"_s);
    TabLOP_->setEnabled(!areApplied_);
    SBtnDelTabLOP_->setEnabled(!areApplied_);
}

void BreaksPanel::SBtnDelTabLOPClick()
{
    TabLOP_->ClearRows();
    typed();
}

void BreaksPanel::SBtnDispLOPClick()
{
    const QString caption = u"VELT-YRT   Okresy przerw w naliczaniu odsetek."_s;
    _TMessSL text(60);
    text.AddText(caption);
    text.AddText(caption);
    text.AddRule();
    text.AddBoxText(u" Lp.         Daty od        do              dni   "_s, 3);
    text.AddBoxRule();
    const Breaks merged = breaks();
    int number = 0;
    for (const Breaks::Period &period : merged.periods()) {
        const int days = merged.ExcludedDays(period.first, period.last);
        text.AddBoxText(u"%1       %2   %3 %4"_s.arg(++number, 3)
                            .arg(DateToText(period.first), DateToText(period.last))
                            .arg(days, 13),
                        3);
    }
    text.AddBoxRule();
    text.ShowInWindow(parts_.services.prompter, this);
}
