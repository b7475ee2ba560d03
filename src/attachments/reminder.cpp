#include "attachments/reminder.h"

#include "core/row_fields.h"
#include "core/text_tools.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"

#include <numeric>

using namespace Qt::StringLiterals;

static constexpr int descriptionWidth = 60;
static constexpr QStringView costsEntered = u"KU"; // behind the number of rows

template <RowOf<ReminderRow> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    field(Field{u"Dluz", u"Dłużnik           ", S, 93, 0, 50, PLD | NPT}, row.Dluz);
    field(Field{u"Adr1", u"Adres 1           ", S, 60, 0, 40, NPT}, row.Adr1);
    field(Field{u"Adr2", u"Adres 2           ", S, 43, 0, 40, NPT}, row.Adr2);
    field(Field{u"Pesel", u"Nr PESEL          ", S, 20}, row.Pesel);
    field(Field{u"NrUPO", u"Numer upomnienia            ", S, 20, 0, 0, WLD}, row.NrUPO);
    field(Field{u"dtUPO", u"Data upomnienia             ", DT, 10}, row.dtUPO);
    field(Field{u"kwtUPO", u"Kwota należności  ", ZD, 12, 2}, row.kwtUPO);
    field(Field{u"KU", u"Koszty upomnienia           ", ZD, 12, 2}, row.KU);
    field(Field{u"RodzN", u"Rodzaj należnosci           ", S, 60, 0, 40, WLD}, row.RodzN);
    field(Field{u"dtPUPO", u"Data doręczenia   ", DT, 10}, row.dtPUPO);
    field(Field{u"NrDok", u"Numer upomnienia            ", S, 20, 0, 0, WLD}, row.NrDok);
    field(Field{u"dtDok", u"Data upomnienia             ", DT, 10}, row.dtDok);
    field(Field{u"Idn", u"Ident.Nal.", XC, 12, 0, 0, WLD}, row.Idn);
    field(Field{u"opis", u"Opis1", S, descriptionWidth, 0, 24, PLD}, row.opis);
    field(Field{u"opis1", u"Opis2", S, descriptionWidth, 0, 24, PLD}, row.opis1);
    field(Field{u"Kwt", u"Kwota", ZD, 12, 2}, row.Kwt);
    field(Field{u"terZ", u"Termin ", DT, 10}, row.terZ);
    field(Field{u"dtOds1", u"Ods1", DT, 10}, row.dtOds1);
    field(Field{u"dtOds2", u"Ods2", DT, 10}, row.dtOds2);
    field(Field{u"KwtODS", u"Odsetki", ZD, 12, 2}, row.KwtODS);
    field(Field{u"NrDecUZ", u"Numer dec.ustal.zobowiązanie", S, 20, 0, 0, WLD}, row.NrDecUZ);
    field(Field{u"DtDecUZ", u"Data dec. ustal.zobowiązanie", DT, 10}, row.DtDecUZ);
    field(Field{u"kwtUPON", u"Kwota należności  ", ZD, 12, 2}, row.kwtUPON);
    field(Field{u"kwtUPOWpl", u"Kwota wpłat  ", ZD, 12, 2}, row.kwtUPOWpl);
    field(Field{u"KwtODSWpl", u"Odsetki", ZD, 12, 2}, row.KwtODSWpl);
    field(Field{u"KWF", u"Kwf", XS, 6}, row.KWF);
    field(Field{u"StPrc", u"Stopa %", ZD, 6, 2}, row.StPrc);
}

_TSetP reminderFields()
{
    return layoutOf<ReminderRow>();
}

void ReminderRow::describe(const QString &text)
{
    opis1 = text;
    opis = TakeWrapLine(opis1, descriptionWidth, u" ").trimmed();
}

QString ReminderRow::description() const
{
    return (opis + u' ' + opis1).trimmed();
}

ReminderRow reminderRowFromRecord(const _TSetP &fields)
{
    return loadRow<ReminderRow>(fields);
}

_UPO::Summary _UPO::CalcSummary() const
{
    if (rows.empty())
        return {};
    const ReminderRow &first = rows.front();
    const auto add = [](double sum, const ReminderRow &row) { return sum + row.Kwt; };
    return {first.dtUPO,
            first.dtPUPO,
            first.NrUPO,
            first.DtDecUZ,
            first.NrDecUZ,
            first.KWF,
            std::accumulate(rows.begin(), rows.end(), 0.0, add)};
}

QString _UPO::GetTitle() const
{
    const Summary summary = CalcSummary();
    const bool isDemand = CalcCode::of(summary.KWF).funds == FundMode::CP;
    return (isDemand ? u"Wezwanie do zapłaty: "_s : u"Upomnienie: "_s) + summary.number +
           u" z dnia "_s + DateToText(summary.date);
}

CalcCode _UPO::code(const CalcCode &document) const
{
    const QString stored = CalcSummary().KWF;
    return CalcCode::of(stored + document.text().mid(stored.size()));
}

double _UPO::costs() const
{
    return rows.empty() || rows.front().KU < 1.00 ? 0 : rows.front().KU;
}

void _UPO::AddCostsRow()
{
    if (costs() == 0)
        return;
    ReminderRow row = rows.front();
    row.Kwt = costs();
    row.describe(u"Koszty upomnienia"_s);
    row.Idn = u"N000KU"_s;
    row.terZ = row.dtUPO;
    row.dtOds1 = 0;
    row.dtOds2 = 0;
    row.KwtODS = 0;
    rows.push_back(row);
}

void _UPO::setDeliveryDate(PackedDate date)
{
    for (ReminderRow &row : rows)
        row.dtPUPO = date;
    areCostsEntered = false;
}

bool _UPO::ClearDeliveryDate()
{
    setDeliveryDate(0);
    return !rows.empty();
}

void _UPO::Anonymize()
{
    for (ReminderRow &row : rows) {
        for (QString *text : {&row.Dluz, &row.Adr1, &row.Adr2, &row.Pesel, &row.RodzN, &row.Idn,
                              &row.opis, &row.opis1})
            text->clear();
        row.NrUPO = u"NrUPO/000000"_s;
        row.NrDok = u"NrDok/000000"_s;
        row.NrDecUZ = u"NrDecUZ/000000"_s;
    }
}

bool _UPO::write(QByteArray &out) const
{
    return writeRows(out, u"UPO"_s, rows, areCostsEntered ? costsEntered.toString() : QString());
}

void _UPO::read(LineReader &lines)
{
    areCostsEntered = readRows(lines, rows).extra == costsEntered;
}

double statutoryReminderCosts(PackedDate date)
{
    return date < PackDate(2021, 10, 13) ? 11.60 : 16.00;
}

_UPO makeReminder(const Settlement &settlement, ReminderKind kind, const ReminderRow &letter)
{
    const CalcCode code = CalcCode::of(settlement.document.header.KWF);
    const InterestRates::Segment *rate = settlement.terms.rates.RateForDate(letter.dtUPO);
    _UPO reminder;
    int number = 0;
    for (const Receivable &receivable : settlement.document.receivables) {
        ++number;
        const int kindCode =
            GetKindCode(receivable.OpisN, code.schedule, receivable.TerZ, letter.dtUPO);
        if (!isOverdue(receivable, letter.dtUPO))
            continue;
        ReminderRow row = letter;
        const bool isNamed = !letter.RodzN.trimmed().isEmpty();
        row.describe(printedDescription(isNamed ? letter.RodzN : receivable.OpisN, kindCode));
        row.NrDok = letter.NrUPO;
        row.dtDok = letter.dtUPO;
        row.Idn = u"N%1NG"_s.arg(number, 3, 10, QChar(u'0'));
        row.Kwt = receivable.result.principalDue;
        row.terZ = receivable.TerZ;
        if (IsKindInterestBearing(kindCode)) {
            row.dtOds1 = NextDay(receivable.TerZ);
            row.dtOds2 = letter.dtUPO;
        }
        row.KwtODS = receivable.result.interestDue;
        row.KwtODSWpl = receivable.result.interestOnPaid;
        row.KWF = code.text();
        row.StPrc = rate ? rate->annual : 0;
        reminder.rows.push_back(row);
    }
    if (kind == ReminderKind::Reminder)
        reminder.AddCostsRow();
    return reminder;
}
