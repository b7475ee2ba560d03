#include "tyt/title_data.h"

#include "core/document_sections.h"
#include "core/row_fields.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
using enum ValueType;
using namespace TextOption;

/// The tables of legal bases have two lines of 128 characters for an act.
constexpr int restOfText = 190;

constexpr Field positionFields[] = {
    {u"P6", u"Data TW", DTW, 10, 0, 0, NPT},
    {u"P5", u"Numer ewidencji TW", S, 20, 0, 0, NPT},
    {u"P7", u"Organ egzekucyjny ", S, 62, 0, 0, NPT},
    {u"P7_1", u"                  ", S, 95, 0, 62, NPT},
    {u"P9", u"Rodzaj zobowiązanego(M/F/S/I)", XC, 1, 0, 0, NPT | WLD | TextOption::P},
    {u"P10", u"Nazwisko i imię     ", S, 95, 0, 65, NPT},
    {u"P11", u"Imię ojca,imię matki", S, 40},
    {u"P12", u"Data urodzenia", DTW, 10},
    {u"P13", u"NIP zobowiązanego", NIP, 13},
    {u"P14", u"Regon/Pesel ", S, 14},
    {u"P15", u"Nr telefonu  ", S, 12},
    {u"P16", u"Przeds.zajęcie,zawód", S, 95, 0, 75},
    {u"P19", u"Kraj ", S, 14, 0, 0},
    {u"P20", u"Województwo", S, 24, 0, 20},
    {u"P21", u"Powiat", S, 26},
    {u"P22", u"Gmina", S, 36, 0, 26},
    {u"P23", u"Ulica", S, 36},
    {u"P24", u"Nr domu", XC, 6},
    {u"P25", u"Nr lokalu", XC, 5},
    {u"P26", u"Miejscowość", S, 36, 0, 26, NPT},
    {u"P27", u"Kod", XC, 6, 0, 0, NPT},
    {u"P28", u"Poczta", S, 36, 0, 26, NPT},
    {u"P29_1", u"Akt normatywny ", S, 95, 0, 80, NPT},
    {u"P29_2", u"               ", S, restOfText, 0, 80},
    {u"P30_1b", u"Data orzeczenia", DTW, 10, 0, 0, NPT},
    {u"P30_1c", u"Numer orzeczenia", S, 30, 0, 0, NPT},
    {u"P72_1", u"Inna podstawa", S, 95, 0, 80},
    {u"P72_2", u"             ", S, restOfText, 0, 80},
    {u"P77", u"Akt normatywny ", S, 95, 0, 80},
    {u"P77_1", u"               ", S, restOfText, 0, 80},
    {u"P78", u"Kwota kosztów", ZD, 12, 2},
    {u"P79", u"Dostarczono upomnienie dnia", DTW, 10},
    {u"P80_1", u"Podst.prawna nie doręczenia", S, 65},
    {u"P80_2", u"                           ", S, 65},
    {u"P71", u"71.Odsetki: 1-nie/2-PD/4-US", XB, 1, 0, 0, NPT | WLD | TextOption::P},
    {u"P2", u"Numer teczki", S, 10},
    {u"ZOBOW", u"Zobowiązanie", S, 5},
};
} // namespace

template <RowOf<TitleRow> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    field(Field{u"NrTW", u"NrTW ", S, 4, 0, 0, NP}, row.NrTW);
    field(Field{u"P31", u"Rodzaj należności", S, 128, 0, 42}, row.P31);
    field(Field{u"P32", u"Rok/Okres", S, 9}, row.P32);
    field(Field{u"P33", u"Należn.główna", ZD, 12, 2}, row.P33);
    field(Field{u"P34", u"Stawka odsetek", D, 6, 2}, row.P34);
    field(Field{u"P35", u"Kwota od której odsetki", ZD, 12, 2}, row.P35);
    field(Field{u"P36", u"Ods.od dnia", DTW, 10}, row.P36);
    field(Field{u"P37", u"Kwota odsetek", ZD, 12, 2}, row.P37);
}

_TSetP titleRowFields()
{
    return layoutOf<TitleRow>();
}

bool toRecord(const TitleRow &row, _TSetP &fields)
{
    return storeRow(row, fields);
}

TitleRow titleRowFromRecord(const _TSetP &fields)
{
    return loadRow<TitleRow>(fields);
}

bool TitleRow::isReceivable() const
{
    TitleRow typed;
    typed.NrTW = NrTW;
    typed.P31 = P31;
    return *this != typed;
}

_TYT::_TYT()
{
    static const _TSetP layout = [] {
        _TSetP fields;
        for (const Field &field : positionFields)
            addField(fields, field);
        return fields;
    }();
    positions = layout;
}

_TYT::Summary _TYT::CalcSummary() const
{
    Summary summary;
    summary.date = positions.GetDate(positions.FindField(u"P6"));
    summary.number = positions.GetTrimText(positions.FindField(u"P5"));
    summary.pages = (int(rows.size()) + rowsOfPage - 1) / rowsOfPage;
    if (!receivables.empty())
        summary.first = receivables.front();
    return summary;
}

int _TYT::PageOfRow(int row)
{
    return std::clamp((row + rowsOfPage - 1) / rowsOfPage, 1, lastPage);
}

QString _TYT::PageNumberOfRow(int row)
{
    return u' ' + QString::number(PageOfRow(row));
}

_TYT::PageTotals _TYT::CalcPageTotals() const
{
    PageTotals totals;
    int number = 0;
    for (const TitleRow &row : rows) {
        totals.pages.resize(PageOfRow(++number));
        totals.pages.back() += row.P33;
        totals.total += row.P33;
    }
    return totals;
}

bool _TYT::HasTitle() const
{
    return CalcSummary().date != 0;
}

QString _TYT::GetTitle() const
{
    const Summary summary = CalcSummary();
    return u"Tytuły wykonawcze TYT-2: %1 z dnia %2"_s.arg(summary.number, DateToText(summary.date))
        .simplified();
}

void _TYT::Anonymize()
{
    positions.ClearValuesByNames(u"P5 P7 P7_1 P10 P11 P12 P13 P14 P15 P16 P19 P20 P21 P22 P23 P24 "
                                 u"P25 P26 P27 P28 P30_1c P2");
    positions.SetTextByName(u"P5", u"Nrtw/000000");
    for (TitleRow &row : rows)
        row.NrTW = u"NrTW"_s;
    status.Uwagi.clear();
}

bool _TYT::write(QByteArray &out) const
{
    _TSetP dates = layoutOf<TitleStatus>();
    return writeValues(out, positions) && writeRows(out, u"TW"_s, rows) &&
           storeRow(status, dates) && writeValues(out, dates);
}

void _TYT::read(LineReader &lines)
{
    readValues(lines, positions);
    readRows(lines, rows);
    _TSetP dates = layoutOf<TitleStatus>();
    readValues(lines, dates);
    registered = HasTitle();
    status = loadRow<TitleStatus>(dates);
}
