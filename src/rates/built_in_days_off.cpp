#include "rates/built_in_tables.h"
#include "rates/work_calendar.h"

using namespace Qt::StringLiterals;

namespace
{

struct DayOff {
    QStringView day;
    QStringView name;
};

constexpr DayOff daysOff[] = {
    {u"****.01.01", u"Nowy Rok"},
    {u"****.01.06", u"Trzech Króli"},
    {u"****.05.01", u"Święto Pracy 1 Maja"},
    {u"****.05.03", u"Konstytucja 3 Maja"},
    {u"****.08.15", u"Wniebowzięcie NMP"},
    {u"****.11.01", u"Wszystkich Świętych"},
    {u"****.11.11", u"Święto Niepodległości"},
    {u"****.12.25", u"Święta Bożego Narodzenia-1"},
    {u"****.12.26", u"Święta Bożego Narodzenia-2"},
    {u"*SOBOTA   ", u"Sobota"},
    {u"*NIEDZIELA", u"Niedziela"},
};

// The feasts of all other years count too; these are listed for people who read the table.
constexpr int firstListedYear = 2010;
constexpr int lastListedYear = 2027;

} // namespace

void FillDefaultHolidays(_TbZapDOK &rows)
{
    _TSetP &row = rows.fields();
    const auto append = [&](QStringView day, QStringView name) {
        row.SetText(1, day);
        row.SetText(2, u"W");
        row.SetText(3, name);
        rows.Append();
    };
    for (const auto [day, name] : daysOff)
        append(day, name);
    for (int year = firstListedYear; year <= lastListedYear; ++year) {
        for (const MovableFeast &feast : {easterMonday, pentecost, corpusChristi}) {
            if (year > firstListedYear || feast.name != pentecost.name)
                append(DateToText(dateOfFeast(feast, year)), feast.name);
        }
        if (year >= ChristmasEve::firstFreeYear)
            append(DateToText(PackDate(year, ChristmasEve::month, ChristmasEve::day)),
                   ChristmasEve::name);
    }
    row.ClearValues();
}
