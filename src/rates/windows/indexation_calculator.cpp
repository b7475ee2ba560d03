#include "rates/windows/indexation_calculator.h"

#include "core/calendar.h"
#include "help/help_texts.h"
#include "platform/program_info.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rates/windows/calculation_history.h"
#include "rates/windows/command_button.h"
#include "rates/windows/table_editor.h"
#include "toolkit/look.h"

#include <QApplication>
#include <QLabel>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

constexpr QStringView caption = u"VELT-YRT Waloryzator kwot";
constexpr PackedDate firstIndex = PackDate(1989, 1, 1);

_TSetP monthColumns()
{
    _TSetP fields;
    fields.AddField(u"kwtP"_s, u"  Kwota  "_s, ValueType::ZD, 15, 2);
    fields.AddField(u"Mc1"_s, u"M-c od"_s, ValueType::S, 8);
    fields.AddField(u"Mc2"_s, u"M-c do"_s, ValueType::S, 8);
    fields.AddField(u"wskGUS"_s, u"Wskaźnik"_s, ValueType::ZD, 8, 2);
    fields.AddField(u"U"_s, u" "_s, ValueType::S, 1);
    fields.AddField(u"kwtK"_s, u"Kwota zwaloryz."_s, ValueType::ZD, 15, 2);
    return fields;
}

_TSetP historyFields()
{
    _TSetP fields;
    fields.AddField(u"kwt1"_s, {}, ValueType::ZD, 14, 2);
    fields.AddField(u"Dt1"_s, {}, ValueType::DT, 10);
    fields.AddField(u"Dt2"_s, {}, ValueType::DT, 10);
    fields.AddField(u"wsk"_s, {}, ValueType::D, 11, 6);
    fields.AddField(u"Lmc"_s, {}, ValueType::W, 5);
    fields.AddField(u"kwt2"_s, {}, ValueType::ZD, 14, 2);
    return fields;
}

HistoryReport historyReport()
{
    return {
        caption.toString(),
        u"  VELT-Waloryzator kwot      Histora obliczeń.                       "_s,
        u"    Kwota       Data od    L.M-cy  Wskaźnik      Data do           Kwota zwaloryzowana  "_s,
        {{u"kwt1"_s, 2},
         {u"Dt1"_s, 17},
         {u"Lmc"_s, 28},
         {u"wsk"_s, 35},
         {u"Dt2"_s, 49},
         {u"kwt2"_s, 76, true}}};
}

} // namespace

TFYRT_C2::TFYRT_C2(const WindowServices &services, TPLOAG &tables, QWidget *owner)
    : SmallCalculator(u"Kalkulator waloryzacji kwot"_s,
                      {u"Od daty.."_s, u"Kwota  [zł]"_s, u"... do daty"_s}, firstIndex,
                      PackDate(1981, 1, 1), services, tables, owner)
    , monthFields_(monthColumns())
    , monthGrid_(monthFields_, services, nullptr, 8)
{
    setWindowTitle(u"VELT-YRT Kalkulator waloryzacji kwot. "_s + programVersionMark());
    LabLDni_ = addResult(u"LabLDni"_s, u"Liczba miesięcy"_s);
    LabWskGUS_ = addResult(u"LabWskGUS"_s, u"Wskaźnik GUS"_s);
    LabWalor_ = addResult(u"LabWalor"_s, u"Waloryzacja [zł]"_s);
    content()->addLayout(makeIndexLine());
    addBreakdown(monthGrid_, u"Waloryzacja kwoty"_s);
    monthGrid_.OnCellColour = [this](int, int row) {
        return monthGrid_.CellIsEmpty(5, row) ? QColor() : Look::warning;
    };
    history_ = new CalculationHistory(historyFields(), historyReport(), services);
    content()->addWidget(history_);

    from().setDate(DateToText(DateAddMonths(services.calendar.today(), -2)));
    to().setDate(u"x"_s);
}

QLayout *TFYRT_C2::makeIndexLine()
{
    QPushButton *DispTabOds = commandButton(u"DispTabOds"_s, u"&Tabela MC GUS"_s);
    connect(DispTabOds, &QPushButton::clicked, this,
            [this] { ShowTable(tables(), *tables().tables.Find(u"GUSMWCTU"), services(), this); });
    LabLastWskGUS_ = new QLabel;
    LabLastWskGUS_->setObjectName(u"LabLastWskGUS"_s);
    LabErr_ = new QLabel;
    LabErr_->setObjectName(u"LabErr"_s);
    QPalette red;
    red.setColor(QPalette::WindowText, Look::warningText);
    LabErr_->setPalette(red);
    QFont italic = LabErr_->font();
    italic.setItalic(true);
    LabErr_->setFont(italic);

    auto *line = new QHBoxLayout;
    line->addWidget(DispTabOds);
    line->addWidget(LabLastWskGUS_);
    line->addStretch();
    line->addWidget(LabErr_);
    return line;
}

void TFYRT_C2::Clear_Obliczenia()
{
    for (QLabel *text : {LabLDni_, LabWskGUS_, LabWalor_, LabErr_})
        text->clear();
    showResult({});
    monthGrid_.ClearRows();
    history_->withdraw();
}

void TFYRT_C2::inputRefused(const ValueInput &input)
{
    Clear_Obliczenia();
    LabErr_->setText(&input == &amount() ? u"Niepoprawna kwota"_s
                     : &input == &from() ? u"Niepoprawna data 1"_s
                                         : u"Niepoprawna data 2"_s);
}

void TFYRT_C2::compute()
{
    LabLastWskGUS_->setText(tables().priceIndices().GetLastIndexLabel());
    from().setLatest(services().calendar.today());
    for (DateInput *date : {&from(), &to()}) {
        if (date->isOffered())
            continue;
        inputRefused(*date);
        QApplication::beep();
        return;
    }
    Clear_Obliczenia();
    const IndexedAmount indexed =
        indexedAmount(tables().priceIndices(), amount().number(), from().date(), to().date());
    if (!indexed.monthsText.isEmpty())
        showIndexed(indexed);
}

void TFYRT_C2::showIndexed(const IndexedAmount &indexed)
{
    LabLDni_->setText(indexed.monthsText);
    LabWskGUS_->setText(amountText(indexed.factor, 6));
    LabWalor_->setText(amountText(indexed.increase));
    showResult(u"Kwota zwaloryzowana:  "_s + amountText(indexed.amount));
    for (const IndexedAmount::Step &step : indexed.steps) {
        const QString period = PeriodToText(step.month.period);
        monthFields_.SetReal(1, step.before);
        monthFields_.SetText(2, period);
        monthFields_.SetText(3, period);
        monthFields_.SetReal(4, step.month.index);
        monthFields_.SetText(5, step.month.isPublished ? u"" : u"?");
        monthFields_.SetReal(6, step.after);
        monthGrid_.AppendRow();
        monthGrid_.RecordToRow(monthGrid_.DataRows());
    }
    if (indexed.isPreliminary())
        LabErr_->setText(u"? - brak wskaźnika w tabeli GUS"_s);

    _TSetP record = historyFields();
    record.SetReal(1, amount().number());
    record.SetDate(2, from().date());
    record.SetDate(3, to().date());
    record.SetReal(4, indexed.factor);
    record.SetLong(5, int(indexed.steps.size()));
    record.SetReal(6, indexed.amount);
    history_->offer(record);
}

void TFYRT_C2::TBtnHelpClick()
{
    _TDispPrintDok(services(), this)
        .Show(helpText(u"IndexationCalculator"_s, {}), caption.toString());
}
