#include "rn/table_columns.h"

#include "core/column_grounds.h"
#include "rn/calc_code.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

using namespace ColumnGround;
constexpr bool isTypedIn = false, isResult = true;

/// The views that have a column. Those that none has are kept in the calculator all the same, so
/// that a document loses nothing on its way through the table.
enum Views : quint8 { All, WithWriteOffs, WithRefunds, WithShares, None };

struct Column : TableColumn {
    Views views = All;
    // Where the receivables are instalments; empty: the same
    QStringView instalmentCaption = {};
    QStringView instalmentHint = {};
};

// clang-format off
constexpr Column receivables[] = {
    {u"kwtN", {}, u" Kwota należności - dla dłużnika jest to kwota zobowiązania ", 0, isTypedIn, All,
     u"Rata NG", u"  Kwota raty należności głównej "},
    {u"TerZ", {}, u"  Termin zapłaty  - Odsetki liczone są od dnia nastepnęgo po terminie zapłaty", 0, isTypedIn, All,
     u"Data raty", u"  Data wymagalności raty - termin zapłaty raty "},
    {u"OpisN", u"O p i s", u" Opis/identyfikator należności (do 80 znaków)"},
    {u"OdsP", u"Ods.począt.", u"  Kwota odsetek początkowych naliczonych na dzień: \"Termin zapłaty\" ", 0, isTypedIn, All,
     {}, u"  Kwota odsetek początkowych naliczonych na dzień \"Data zaległości\""},
    {u"kwtODP", {}, {}, optional, isTypedIn, WithWriteOffs},
    {u"dtODP", u"Data odpisu", {}, optional, isTypedIn, WithWriteOffs},
    {u"OpisODP", u"Opis odpisu", {}, optional, isTypedIn, WithWriteOffs},
    {u"kwt9", u"Odpis NG", {}, writtenOff, isResult, WithWriteOffs},
    {u"kwt10", u"Odpis Ods.", {}, writtenOff, isResult, WithWriteOffs},
    {u"kwt1", u" WPŁATY NG", u" Kwota wpłat zaliczonych na należność główną", part, isResult},
    {u"kwt2", u"WPŁATY Ods", u" Kwota wpłat zaliczonych na odsetki ", part, isResult},
    {u"kwt3", u"DO zapł.NG", u" Kwota należności głównej  do zapłaty ", part, isResult},
    {u"kwt4", u"Do zapł.Ods", u" Kwota  odsetek do zapłaty", part, isResult},
    {u"kwt5", u"Do ZAPŁATY", u"  Łączna kwota do zapłaty", total, isResult, All,
     u"Kwota raty", u"  Łączna kwota raty"},
    {u"kwt6", u"Ods.od nzapł.", u"  Odsetki od niezapłaconej kwoty należności", detail, isResult},
    {u"kwt7", u"Ods.od wpł.", u"  Odsetki od kwot wpłaconych i zaliczonych na należność główną", detail, isResult},
    {u"kwt8", u"Ods.należne", u"  Kwota odsetek należnych = Odsetki od kwot wplaconych + odsetki od kwoty niezaplaconej.", total, isResult},
    {u"kwt11", u" BP  60-80%", u"  Kwota należna BP", share, isResult, WithShares},
    {u"kwt12", u" GW  20-40%", u"  Kwota należna OWW", share, isResult, WithShares},
    {u"kwt13", u" GD   0-20%", u"  Kwota należna OWD", share, isResult, WithShares},
    {u"kpr", u"KPR", {}, detail, isResult},
    {u"ROP", {}, {}, 0, isTypedIn, None},
    {u"DtFK", {}, {}, 0, isTypedIn, None},
    {u"DtFKODP", {}, {}, 0, isTypedIn, None},
};

constexpr Column payments[] = {
    {u"kwtWpl", {}, u"  Kwota wpłaty"},
    {u"dtWpl", {}, u"  Data wpłaty"},
    {u"OpisWpl", {}, u" Opis wpłaty np. Nr wyciągu bankowego |Znaczniki: <KU>,<NG>,<OD>,<GO> <Data księgowa> <#Nr należn.>"},
    {u"kwtWplOK", {}, u"Kwota potrącenia o którą została pomniejszona otrzymana wpłata (np.opłata komornicza)"},
    {u"kwtZwrt", {}, {}, optional, isTypedIn, WithRefunds},
    {u"dtZwrt", {}, {}, optional, isTypedIn, WithRefunds},
    {u"OpisZwrt", {}, {}, optional, isTypedIn, WithRefunds},
    {u"kwtWplNG", {}, u" Kwota części wpłaty zaliczona na należności główne", part, isResult},
    {u"kwtWplOds", {}, u" Kwota części wpłaty zaliczona na odsetki", part, isResult},
    {u"kwtWplNPB", {}, u" Kwota części wpłaty zaliczona na koszty upomnienia, koszty sądowe, koszty adwokackie", part, isResult},
    {u"kwtWplRozl", {}, u" Kwota części  wpłaty zaliczona na: NG +odsetki+koszty, czyli kwota wpłaty podlegająca rozliczeniu", settled, isResult},
    {u"kwtWplNad", {}, u" Kwota części  wpłaty nie podlegająca rozliczeniu - jest to NADPŁATA", overpaid, isResult},
    {u"kwtWpl1", {}, u" Kwota  dochodu BP ", share, isResult, WithShares},
    {u"kwtWpl2", {}, u" Kwota  dochodu OWW ", share, isResult, WithShares},
    {u"kwtWpl3", {}, u" Kwota  dochodu OWD ", share, isResult, WithShares},
    {u"ROP", {}, {}, 0, isTypedIn, None},
    {u"dtFK", {}, {}, 0, isTypedIn, None},
};
// clang-format on

bool isShown(const Column &column, const CalcCode &code)
{
    switch (column.views) {
    case All: return true;
    case WithWriteOffs: return code.writeOffColumns && !code.schedule;
    case WithRefunds: return code.refundColumns && !code.schedule;
    case WithShares: return code.funds == FundMode::FA;
    case None: break;
    }
    return false;
}

TableColumns columnsOfView(std::span<const Column> table, const CalcCode &code)
{
    TableColumns columns;
    for (const Column &column : table) {
        if (!isShown(column, code))
            continue;
        columns.push_back(column);
        if (code.schedule)
            columns.back().rename(column.instalmentCaption, column.instalmentHint);
    }
    return columns;
}

} // namespace

TableColumns allReceivableColumns()
{
    return {std::begin(receivables), std::end(receivables)};
}

TableColumns allPaymentColumns()
{
    return {std::begin(payments), std::end(payments)};
}

TableColumns receivableColumns(const CalcCode &code)
{
    TableColumns columns = columnsOfView(receivables, code);
    if (code.writeOffColumns && !code.schedule)
        columns.front().caption = u"Przypis";
    return columns;
}

TableColumns paymentColumns(const CalcCode &code)
{
    TableColumns columns = columnsOfView(payments, code);
    if (code.funds == FundMode::CP)
        std::ranges::find(columns, u"kwtWplOK", &TableColumn::field)->hint =
            u"Kwota ze znakiem minus oznacza potrącenie która będzie pomniejszac otrzymaną wpłate.";
    return columns;
}
