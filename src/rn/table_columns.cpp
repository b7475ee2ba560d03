#include "rn/table_columns.h"

#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"

using namespace Qt::StringLiterals;

namespace
{

// So light that a whole screen of them stays calm
constexpr unsigned optional = 0xF2FCF0, writtenOff = 0xE4F8E4, total = 0xF4E9FC, part = 0xFEF6ED,
                   settled = 0xFDECD8, overpaid = 0xEEFAFA, detail = 0xF8F9EC, share = 0xFFFDE0;
constexpr bool isResult = true;

using enum TableColumn::Views;

// clang-format off
constexpr TableColumn receivables[] = {
    {u"kwtN", {}, u" Kwota należności - dla dłużnika jest to kwota zobowiązania ", 0, All, false,
     u"Rata NG", u"  Kwota raty należności głównej "},
    {u"TerZ", {}, u"  Termin zapłaty  - Odsetki liczone są od dnia nastepnęgo po terminie zapłaty", 0, All, false,
     u"Data raty", u"  Data wymagalności raty - termin zapłaty raty "},
    {u"OpisN", u"O p i s", u" Opis/identyfikator należności (24 znaki)"},
    {u"OdsP", u"Ods.począt.", u"  Kwota odsetek początkowych naliczonych na dzień: \"Termin zapłaty\" ", 0, All, false,
     {}, u"  Kwota odsetek początkowych naliczonych na dzień \"Data zaległości\""},
    {u"kwtODP", {}, {}, optional, WithWriteOffs},
    {u"dtODP", u"Data odpisu", {}, optional, WithWriteOffs},
    {u"OpisODP", u"Opis odpisu", {}, optional, WithWriteOffs},
    {u"kwt9", u"Odpis NG", {}, writtenOff, WithWriteOffs, isResult},
    {u"kwt10", u"Odpis Ods.", {}, writtenOff, WithWriteOffs, isResult},
    {u"kwt1", u" WPŁATY NG", u" Kwota wpłat zaliczonych na należność główną", part, All, isResult},
    {u"kwt2", u"WPŁATY Ods", u" Kwota wpłat zaliczonych na odsetki ", part, All, isResult},
    {u"kwt3", u"DO zapł.NG", u" Kwota należności głównej  do zapłaty ", part, All, isResult},
    {u"kwt4", u"Do zapł.Ods", u" Kwota  odsetek do zapłaty", part, All, isResult},
    {u"kwt5", u"Do ZAPŁATY", u"  Łączna kwota do zapłaty", total, All, isResult,
     u"Kwota raty", u"  Łączna kwota raty"},
    {u"kwt6", u"Ods.od nzapł.", u"  Odsetki od niezapłaconej kwoty należności", detail, All, isResult},
    {u"kwt7", u"Ods.od wpł.", u"  Odsetki od kwot wpłaconych i zaliczonych na należność główną", detail, All, isResult},
    {u"kwt8", u"Ods.należne", u"  Kwota odsetek należnych = Odsetki od kwot wplaconych + odsetki od kwoty niezaplaconej.", total, All, isResult},
    {u"kwt11", u" BP  60-80%", u"  Kwota należna BP", share, WithShares, isResult},
    {u"kwt12", u" GW  20-40%", u"  Kwota należna OWW", share, WithShares, isResult},
    {u"kwt13", u" GD   0-20%", u"  Kwota należna OWD", share, WithShares, isResult},
    {u"kpr", u"KPR", {}, detail, All, isResult},
    {u"ROP", {}, {}, 0, None},
    {u"DtFK", {}, {}, 0, None},
    {u"DtFKODP", {}, {}, 0, None},
};

constexpr TableColumn payments[] = {
    {u"kwtWpl", {}, u"  Kwota wpłaty"},
    {u"dtWpl", {}, u"  Data wpłaty"},
    {u"OpisWpl", {}, u" Opis wpłaty np. Nr wyciągu bankowego |Znaczniki: <KU>,<NG>,<OD>,<GO> <Data księgowa> <#Nr należn.>"},
    {u"kwtWplOK", {}, u"Kwota potrącenia o którą została pomniejszona otrzymana wpłata (np.opłata komornicza)"},
    {u"kwtZwrt", {}, {}, optional, WithRefunds},
    {u"dtZwrt", {}, {}, optional, WithRefunds},
    {u"OpisZwrt", {}, {}, optional, WithRefunds},
    {u"kwtWplNG", {}, u" Kwota części wpłaty zaliczona na należności główne", part, All, isResult},
    {u"kwtWplOds", {}, u" Kwota części wpłaty zaliczona na odsetki", part, All, isResult},
    {u"kwtWplNPB", {}, u" Kwota części wpłaty zaliczona na koszty upomnienia, koszty sądowe, koszty adwokackie", part, All, isResult},
    {u"kwtWplRozl", {}, u" Kwota części  wpłaty zaliczona na: NG +odsetki+koszty, czyli kwota wpłaty podlegająca rozliczeniu", settled, All, isResult},
    {u"kwtWplNad", {}, u" Kwota części  wpłaty nie podlegająca rozliczeniu - jest to NADPŁATA", overpaid, All, isResult},
    {u"kwtWpl1", {}, u" Kwota  dochodu BP ", share, WithShares, isResult},
    {u"kwtWpl2", {}, u" Kwota  dochodu OWW ", share, WithShares, isResult},
    {u"kwtWpl3", {}, u" Kwota  dochodu OWD ", share, WithShares, isResult},
    {u"ROP", {}, {}, 0, None},
    {u"dtFK", {}, {}, 0, None},
};
// clang-format on

bool isShown(const TableColumn &column, const CalcCode &code)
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

/// Those that the code shows; without a code all of them.
_TSetP columnsOf(const _TSetP &record, std::span<const TableColumn> table, const CalcCode *code)
{
    _TSetP columns;
    for (const TableColumn &column : table) {
        if (code && !isShown(column, *code))
            continue;
        record.MakeSubSetEx(column.field, columns, true);
        const int n = columns.Count();
        Q_ASSERT_X(columns.IsFieldName(column.field, n), "TableColumn", "no such field");
        const bool isOther = code && code->schedule && !column.instalmentCaption.isEmpty();
        const QStringView caption = isOther ? column.instalmentCaption : column.caption;
        if (!caption.isEmpty())
            columns.SetCaption(n, caption);
        if (column.isResult)
            columns.SetStateBits(n, FieldState::Locked);
    }
    return columns;
}

} // namespace

std::span<const TableColumn> receivableTable()
{
    return receivables;
}

std::span<const TableColumn> paymentTable()
{
    return payments;
}

_TSetP allReceivableColumns()
{
    return columnsOf(receivableFields(), receivables, nullptr);
}

_TSetP allPaymentColumns()
{
    return columnsOf(paymentFields(), payments, nullptr);
}

_TSetP receivableColumns(const CalcCode &code)
{
    _TSetP columns = columnsOf(receivableFields(), receivables, &code);
    if (code.writeOffColumns && !code.schedule)
        columns.SetCaption(1, u"Przypis");
    return columns;
}

_TSetP paymentColumns(const CalcCode &code)
{
    return columnsOf(paymentFields(), payments, &code);
}

QString columnHint(const TableColumn &column, const CalcCode &code)
{
    if (code.funds == FundMode::CP && column.field == u"kwtWplOK")
        return u"Kwota ze znakiem minus oznacza potrącenie która będzie pomniejszac otrzymaną "
               "wpłate."_s;
    const bool isOther = code.schedule && !column.instalmentHint.isEmpty();
    return (isOther ? column.instalmentHint : column.hint).toString();
}
