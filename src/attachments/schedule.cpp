#include "attachments/schedule.h"

#include "core/money.h"
#include "core/row_fields.h"

using namespace Qt::StringLiterals;

void _HR::Instalment::addUp()
{
    kwtR = RoundKwota(RNG + ROdsP + ROds + RKU);
}

QString _HR::GetPeriodText() const
{
    QString text = DateToText(terms.DtPSZ);
    if (!text.isEmpty() && HasRows())
        text += u" - "_s + DateToText(rows.back().TerZR);
    return text;
}

_HR::Instalment _HR::CalcSummary() const
{
    Instalment sum;
    for (const Instalment &row : rows) {
        sum.TerZR = row.TerZR;
        sum.kwtR = RoundKwota(sum.kwtR + row.kwtR);
        sum.RNG = RoundKwota(sum.RNG + row.RNG);
        sum.ROdsP = RoundKwota(sum.ROdsP + row.ROdsP);
        sum.ROds = RoundKwota(sum.ROds + row.ROds);
        sum.RKU = RoundKwota(sum.RKU + row.RKU);
    }
    return sum;
}

QString _HR::demandWarning() const
{
    return HasDecHR() ? u"Decyzja z dnia %1 rozłożyła spłatę na raty: można żądać tylko rat, "
                        "których nie zapłacono w terminie"_s.arg(DateToText(decision.DtDecHR))
                      : QString();
}

void _HR::CopyHeader(const _HR &corrected)
{
    terms.typHR = corrected.terms.typHR;
    decision = corrected.decision;
    NrHR = corrected.NrHR;
}

void _HR::NextNumber(PackedDate today)
{
    ++NrHR;
    DtHR = today;
}

void _HR::Anonymize()
{
    terms.NazDok = u"Dokument programu kalkulator VELT"_s;
    decision.NrDecUZ = u"NrDecUZ/000000"_s;
    decision.NrWnHR = u"NrWnHR/000000"_s;
    decision.NrDecHR = u"NrDecHR/000000"_s;
}

// --- Records

template <typename Schedule, typename Row, typename Visitor>
static void visitInstalment(Schedule &schedule, Row &row, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    auto &terms = schedule.terms;
    auto &decision = schedule.decision;
    field(Field{u"NrR", u"NrRaty", W, 2, 0, 0, NP}, unused);
    field(Field{u"RNG", u"Rata-Zadł.", ZD, 12, 2}, row.RNG);
    field(Field{u"ROdsP", u"Rata-ODSETKI P", ZD, 12, 2}, row.ROdsP);
    field(Field{u"ROds", u"Rata-ODSETKI", ZD, 12, 2}, row.ROds);
    field(Field{u"kwtR", u"Kwota raty", ZD, 12, 2}, row.kwtR);
    field(Field{u"TerZR", u"Termin spł.", DT, 10}, row.TerZR);
    field(Field{u"SSPL", u"Spłata", XC, 3, 0, 0, WLD}, unused);
    field(Field{u"WSPP", u"Współcz.%", D, 7, 4}, unused);
    field(Field{u"DtPSZ", u"Pocz.okresu ratalnego  ", DT, 10}, terms.DtPSZ);
    field(Field{u"KwtNG", u"Kwota zadłużenia       ", ZD, 12, 2}, terms.KwtNG);
    field(Field{u"OdsP", u"Odsetki od zadłużenia  ", ZD, 11, 2}, terms.OdsP);
    field(Field{u"dtPR", u"Data pierwszej raty    ", DT, 10}, terms.dtPR);
    field(Field{u"kwtRF", u"Kwota raty            ", ZD, 12, 2}, terms.kwtRF);
    field(Field{u"lRat", u"Liczba  rat            ", W, 3}, terms.lRat);
    field(Field{u"NazDok", u"Nazwa dokumentu ", S, 46, 0, 24}, terms.NazDok);
    field(Field{u"NrDecUZ", u"Numer dec.ustal.zobowiązanie  ", S, 20, 0, 0, WLD}, decision.NrDecUZ);
    field(Field{u"DtDecUZ", u"Data dec. ustal.zobowiązanie  ", DT, 10, 0, 0, NP}, decision.DtDecUZ);
    field(Field{u"NrWnHR", u"Numer wniosku o spłatę na raty", S, 20, 0, 0, WLD}, decision.NrWnHR);
    field(Field{u"DtWnHR", u"Data wniosku o spłatę na  raty", DT, 10, 0, 0, NP}, decision.DtWnHR);
    field(Field{u"NrDecHR", u"Numer decyzji - spłata na raty", S, 20, 0, 0, WLD}, decision.NrDecHR);
    field(Field{u"DtDecHR", u"Data  decyzji - spłata na raty", DT, 10, 0, 0, NP}, decision.DtDecHR);
    field(Field{u"KwtKU", u"Koszty upomnienia     ", ZD, 11, 2}, terms.KwtKU);
    field(Field{u"RKU", u"Rata KU", ZD, 11, 2}, row.RKU);
    field(Field{u"typHR", u"Typ harm.", I, 2}, terms.typHR);
    field(Field{u"NrHR", u"Nr harm.", I, 2}, schedule.NrHR);
    field(Field{u"DtHR", u"Data harm.", DT, 10}, schedule.DtHR);
}

_TSetP scheduleFields()
{
    static const _TSetP layout = [] {
        _TSetP fields;
        const _HR schedule;
        const _HR::Instalment row;
        visitInstalment(schedule, row, LayOut{fields});
        return fields;
    }();
    return layout;
}

bool writeSchedule(QByteArray &out, const _HR &schedule)
{
    _TSetP fields = scheduleFields();
    _TbZapDOK list(fields);
    bool ok = true;
    for (const _HR::Instalment &row : schedule.rows) {
        visitInstalment(schedule, row, Store{fields, ok});
        list.Append();
    }
    return list.WriteText(out, u"HR"_s, {}) && ok;
}

void readSchedule(LineReader &lines, _HR &schedule)
{
    schedule.Clear();
    _TSetP fields = scheduleFields();
    _TbZapDOK list(fields);
    list.ReadText(lines);
    _HR repeated; // what every record has
    while (list.Next()) {
        _HR::Instalment row;
        visitInstalment(repeated, row, Load{fields});
        if (!schedule.HasRows())
            schedule = repeated;
        schedule.rows.push_back(row);
    }
    // Older files leave the first schedule of a document without a number and a date.
    schedule.NrHR = std::max(schedule.NrHR, 1);
    if (schedule.DtHR == 0)
        schedule.DtHR = schedule.terms.DtPSZ;
}
