#include "rn/windows/rn_columns.h"

#include "core/polish_letters.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// --- Columns

static constexpr CalcCode allColumns{
    .funds = FundMode::FA, .writeOffColumns = true, .refundColumns = true};

_TSetP allReceivableColumns()
{
    _TSetP columns = receivableColumns(allColumns);
    receivableFields().MakeSubSetEx(u"ROP DtFK DtFKODP", columns, false);
    return columns;
}

_TSetP allPaymentColumns()
{
    _TSetP columns = paymentColumns(allColumns);
    paymentFields().MakeSubSetEx(u"ROP dtFK", columns, false);
    return columns;
}

// --- Hints

namespace
{
struct Hint {
    QStringView column;
    QStringView text;
    QStringView inSchedule = {}; ///< where it is another one there
};

constexpr Hint hints[] = {
    {u"OpisN", u" Opis/identyfikator należności (24 znaki)"},
    {u"kwtN", u" Kwota należności - dla dłużnika jest to kwota zobowiązania ",
     u"  Kwota raty należności głównej "},
    {u"TerZ", u"  Termin zapłaty  - Odsetki liczone są od dnia nastepnęgo po terminie zapłaty",
     u"  Data wymagalności raty - termin zapłaty raty "},
    {u"OdsP", u"  Kwota odsetek początkowych naliczonych na dzień: \"Termin zapłaty\" ",
     u"  Kwota odsetek początkowych naliczonych na dzień \"Data zaległości\""},
    {u"kwt1", u" Kwota wpłat zaliczonych na należność główną"},
    {u"kwt2", u" Kwota wpłat zaliczonych na odsetki "},
    {u"kwt3", u" Kwota należności głównej  do zapłaty "},
    {u"kwt4", u" Kwota  odsetek do zapłaty"},
    {u"kwt5", u"  Łączna kwota do zapłaty", u"  Łączna kwota raty"},
    {u"kwt6", u"  Odsetki od niezapłaconej kwoty należności"},
    {u"kwt7", u"  Odsetki od kwot wpłaconych i zaliczonych na należność główną"},
    {u"kwt8", u"  Kwota odsetek należnych = Odsetki od kwot wplaconych + odsetki od kwoty "
              u"niezaplaconej."},
    {u"kwt11", u"  Kwota należna BP"},
    {u"kwt12", u"  Kwota należna OWW"},
    {u"kwt13", u"  Kwota należna OWD"},
    {u"kwtWpl", u"  Kwota wpłaty"},
    {u"dtWpl", u"  Data wpłaty"},
    {u"OpisWpl", u" Opis wpłaty np. Nr wyciągu bankowego |Znaczniki: <KU>,<NG>,<OD>,<GO> <Data "
                 u"księgowa> <#Nr należn.>"},
    {u"kwtWplOK", u"Kwota potrącenia o którą została pomniejszona otrzymana wpłata (np.opłata "
                  u"komornicza)"},
    {u"kwtWplNG", u" Kwota części wpłaty zaliczona na należności główne"},
    {u"kwtWplNPB", u" Kwota części wpłaty zaliczona na koszty upomnienia, koszty sądowe, koszty "
                   u"adwokackie"},
    {u"kwtWplOds", u" Kwota części wpłaty zaliczona na odsetki"},
    {u"kwtWplRozl", u" Kwota części  wpłaty zaliczona na: NG +odsetki+koszty, czyli kwota wpłaty "
                    u"podlegająca rozliczeniu"},
    {u"kwtWplNad", u" Kwota części  wpłaty nie podlegająca rozliczeniu - jest to NADPŁATA"},
    {u"kwtWpl1", u" Kwota  dochodu BP "},
    {u"kwtWpl2", u" Kwota  dochodu OWW "},
    {u"kwtWpl3", u" Kwota  dochodu OWD "},
};
} // namespace

QString columnHint(QStringView column, const CalcCode &code)
{
    if (code.funds == FundMode::CP && EqualNoCase(column, u"kwtWplOK"))
        return u"Kwota ze znakiem minus oznacza potrącenie która będzie pomniejszac otrzymaną "
               "wpłate."_s;
    const auto hint = std::ranges::find_if(
        hints, [column](const Hint &candidate) { return EqualNoCase(candidate.column, column); });
    if (hint == std::end(hints))
        return {};
    return (code.schedule && !hint->inSchedule.isEmpty() ? hint->inSchedule : hint->text)
        .toString();
}

// --- Colours

namespace
{
struct Tone {
    QColor colour;
    QStringView columns;
};

/// So light that a whole screen of them stays calm.
constexpr Tone tones[] = {
    {{242, 252, 240}, u"kwtODP dtODP OpisODP kwtZwrt dtZwrt OpisZwrt"},
    {{228, 248, 228}, u"kwt9 kwt10"},
    {{244, 233, 252}, u"kwt5 kwt8"},
    {{254, 246, 237}, u"kwt1 kwt2 kwt3 kwt4 kwtWplNG kwtWplOds kwtWplNPB"},
    {{253, 236, 216}, u"kwtWplRozl"},
    {{238, 250, 250}, u"kwtWplNad"},
    {{248, 249, 236}, u"kwt6 kwt7 kpr"},
    {{255, 253, 224}, u"kwt11 kwt12 kwt13 kwtWpl1 kwtWpl2 kwtWpl3"},
};
} // namespace

QColor columnColour(QStringView column)
{
    for (const Tone &tone : tones)
        for (const QStringView name : tone.columns.split(u' '))
            if (EqualNoCase(name, column))
                return tone.colour;
    return {};
}
