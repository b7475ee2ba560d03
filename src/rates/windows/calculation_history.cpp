#include "rates/windows/calculation_history.h"

#include "core/calendar.h"
#include "core/text_tools.h"
#include "print/windows/report_display.h"
#include "rates/windows/command_button.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/message_lines.h"

#include <QHBoxLayout>
#include <QLabel>

using namespace Qt::StringLiterals;

CalculationHistory::CalculationHistory(const _TSetP &fields, const HistoryReport &report,
                                       const WindowServices &services)
    : services_(services)
    , report_(report)
    , record_(fields)
    , list_(record_)
{
    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Look::gap / 2);
    layout->addStretch();
    layout->addWidget(new QLabel(u"Historia obliczeń:"_s));
    count_ = new QLabel;
    count_->setObjectName(u"LabIHist"_s);
    layout->addWidget(count_);
    layout->addSpacing(Look::gap);
    add_ = commandButton(u"SBtnAddHist"_s, u"+"_s, u"Zarejestruj obliczenie"_s, {}, u"Ctrl+R"_s);
    isManual_ = commandButton(u"SBtnOffAutoHist"_s, u"M"_s,
                              u"Rejestracja manualna (przycisk \"+\") / automatyczna"_s);
    isManual_->setCheckable(true);
    isManual_->setChecked(true);
    show_ = commandButton(u"SBtnDispHist"_s, {}, u"Wyświetl historię obliczeń"_s, u"history"_s,
                          u"Ctrl+H"_s);
    clear_ = commandButton(u"SBtnDelHist"_s, {}, u"Usuń historię obliczeń"_s, u"clear"_s);
    for (QPushButton *button : {add_, isManual_, show_, clear_}) {
        button->setFocusPolicy(Qt::TabFocus); // the next amount is typed right after a click
        layout->addWidget(button);
    }

    connect(add_, &QPushButton::clicked, this, &CalculationHistory::RegisterHistory);
    connect(isManual_, &QPushButton::clicked, this, &CalculationHistory::refresh);
    connect(show_, &QPushButton::clicked, this, &CalculationHistory::SBtnDispHistClick);
    connect(clear_, &QPushButton::clicked, this, &CalculationHistory::SBtnDelHistClick);
    refresh();
}

void CalculationHistory::refresh()
{
    count_->setNum(list_.Count());
    allow(*add_, isPending_ && isManual_->isChecked(),
          isManual_->isChecked() ? u"nie ma nowego obliczenia"_s
                                 : u"obliczenia są rejestrowane automatycznie"_s);
    for (QPushButton *button : {show_, clear_})
        allow(*button, list_.Count() > 0, u"nie zarejestrowano żadnego obliczenia"_s);
}

void CalculationHistory::offer(const _TSetP &computation)
{
    record_ = computation;
    isPending_ = true;
    const int last = list_.Count();
    const bool isRepeated = last > 0 && list_.record(last) == record_.PackRecord();
    if (!isManual_->isChecked() && !isRepeated)
        RegisterHistory();
    refresh();
}

void CalculationHistory::withdraw()
{
    isPending_ = false;
    refresh();
}

void CalculationHistory::RegisterHistory()
{
    if (!isPending_)
        return;
    list_.Append();
    isPending_ = false;
    refresh();
}

void CalculationHistory::SBtnDelHistClick()
{
    list_.Clear();
    withdraw();
}

/// Values at their columns; of the totals only those that there are.
static QString lineOf(const _TSetP &values, const std::vector<HistoryReport::Item> &items,
                      bool isTotal)
{
    QString line(100, u' ');
    for (const HistoryReport::Item &item : items) {
        const int field = values.FindField(item.field);
        const bool isShown =
            isTotal ? item.isTotalled : !item.isLeftOutAtZero || values.GetReal(field) > 0;
        if (isShown)
            PutAtColumn(values.GetText(field), line, item.column);
    }
    return StripTrailingBlanks(line);
}

QStringList CalculationHistory::report() const
{
    _TMessSL lines(90);
    lines.AddEmptyLine();
    lines.AddText(report_.title + DateTimeToIsoText(services_.calendar.now()));
    lines.AddRule();
    lines.AddBoxText(report_.header, 2);
    lines.AddRule();
    _TSetP record = record_;
    _TSetP totals = record_;
    totals.ClearValues();
    for (int i = 1; i <= list_.Count(); ++i) {
        record.UnpackRecord(list_.record(i));
        lines.AddText(lineOf(record, report_.items, false));
        for (int field = 1; field <= totals.Count(); ++field)
            totals.SetReal(field, totals.GetReal(field) + record.GetReal(field));
    }
    lines.AddRule();
    lines.AddText(lineOf(totals, report_.items, true));
    return lines;
}

void CalculationHistory::SBtnDispHistClick()
{
    if (list_.Count() > 0)
        _TDispPrintDok(services_, window()).Show(report(), report_.caption);
}
