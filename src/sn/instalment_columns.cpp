#include "sn/instalment_columns.h"

#include "core/column_grounds.h"

using namespace Qt::StringLiterals;

namespace
{

using namespace ColumnGround;
constexpr unsigned basis = optional, capitalInterest = optional, instalment = writtenOff,
                   due = detail;
constexpr bool isTypedIn = false, isResult = true;

struct Column : TableColumn {
    // Of a compensation or a levy; empty: as of a sale
    QStringView otherCaption = {};
    QStringView otherHint = {};
};

// clang-format off
constexpr Column realEstate[] = {
    {u"kwtN", u"Rata Nal.Gł.", u"    Kwota raty należności głównej - część raty  ", 0, isTypedIn,
     u"Rata - NG", u"    Kwota raty należności  głównej - kapitałowa część raty  "},
    {u"TerZ", {}, u"  Termin zapłaty raty"},
    {u"KAP", u" Podst.oproc.", u"  Kwota  - stanowiącą podstawę do naliczenia odsetek wg.stopy redyskonta weksli", basis, isResult,
     {}, u"  Kwota stanowiącą podstawę do naliczenia odsetek kapitałowych."},
    {u"odsKAP", u"Rata ods.KAP", u"  Kwota odsetek kapitałowych - odsetki umowne od niezapłaconej części ceny sprzedaży.", capitalInterest, isResult,
     {}, u"  Kwota odsetek kapitałowych (redykonta weksli) od niezaplaconej części opłaty "},
    {u"kwtR", {}, u"  Całkowita kwota raty: NG + odsetki kapitałowe", instalment, isResult},
    {u"kwt1", {}, u"  Łączna kwota do spłaty", total, isResult},
    {u"kwt2", {}, u" Kwota wpłat zaliczonych na ratę należności głównej", part, isResult},
    {u"kwt3", {}, u" Kwota wpłat zaliczonych na odsetki od należności głównej(na odsetki kapitałowe)", part, isResult,
     u"Wpł.Ods.KAP"},
    {u"kwt4", u"Wpł.ods.UST", u" Kwota wpłat zaliczonych na odsetki ustawowe ", part, isResult},
    {u"kwt5", {}, u" Zaległość - Kwota raty należności głównej  do zapłaty ", due, isResult},
    {u"kwt6", u"Zal.ods.NG", u"Zaległość - Kwota  odsetek kapitałowych od raty NG -  do zapłaty", due, isResult,
     u"Zaległ.Ods.", u"Zaległość - Kwota  odsetek kapitałowych do zapłaty"},
    {u"kwt7", u"Zal.ods.UST", u"Zaległość - Kwota  odsetek ustawowych do zapłaty", due, isResult},
    {u"kwt8", u"Zaległość", u"  Łączna kwota zaległości", total, isResult},
    {u"kwt9", {}, u"  Odsetki ustawowe od niezapłaconej raty  należności głównej ", due, isResult},
    {u"kwt10", {}, u"  Odsetki ustawowe od kwot wpłaconych i zaliczonych na należność główną", due, isResult},
    {u"kwt11", {}, u"  Kwota należnych odsetek ustawowych  = Odsetki od kwot wpłaconych + odsetki od  niezapłaconej kwoty należności głównej(kwoty raty).", settled, isResult},
};
constexpr QStringView interestOnInstalments = u"  Kwota odsetek kapitałowych (redykonta weksli) od kwoty raty należności głównej ";

constexpr TableColumn realEstatePayments[] = {
    {u"kwtWpl", {}, u" Kwota wpłaty"},
    {u"dtWpl", {}, u" Data wpłaty"},
    {u"OpisWpl", {}, u" Opis wpłaty np. Nr wyciągu bankowego"},
    {u"kwtWplNG", {}, u" Kwota części wpłaty zaliczona na raty należności głównej", part, isResult},
    {u"kwtWplOKAP", {}, u" Kwota części wpłaty zaliczona odsetki  ", part, isResult},
    {u"kwtWplOds", {}, u" Kwota części wpłaty zaliczona na odsetki  ustawowe za opóźnienie w zapłacie", part, isResult},
    {u"kwtWplRozl", {}, u" Kwota części  wpłaty zaliczona na: raty NG +odsetki+odsetki ustawowe, czyli kwota wpłaty podlegająca rozliczeniu", settled, isResult},
    {u"kwtWplNad", {}, u" Kwota części  wpłaty nie podlegająca rozliczeniu - jest to NADPŁATA", overpaid, isResult},
};

constexpr TableColumn credit[] = {
    {u"TerS", {}, u"  Harmonogramowy termin spłaty raty"},
    {u"TerZ", {}, u"  Termin zapłaty należności z tyt. raty - przypada na dzień roboczy."},
    {u"kwtN", u"Rata KAPITAŁ", u"    Część raty - dotycząca spłaty kwoty kredytowanej (kapitału)"},
    {u"odsKAP", u"Rata ods.KAP", u"  Część raty - kwota odsetek kapitałowych"},
    {u"kwtR", {}, u"  Całkowita kwota raty: część kapitałowa + część odsetkowa "},
    {u"kwt1", {}, u"  Łączna kwota do spłaty po uwzględnieniu wpłat", total, isResult},
    {u"kwt2", u"Wpł. KAPITAŁ", u" Kwota wpłat zaliczonych na ratę należności głównej", part, isResult},
    {u"kwt3", {}, u" Kwota wpłat zaliczonych na odsetki kapitałowe)", part, isResult},
    {u"kwt4", u"Wpł.ods.UST", u" Kwota wpłat zaliczonych na odsetki ustawowe za opóźnienie", part, isResult},
    {u"kwt5", u"Zaległ.KAP", u" Zaległość - Kwota raty należności głównej  do zapłaty ", due, isResult},
    {u"kwt6", {}, u"Zaległość - Kwota  odsetek  od części kapitałowej raty -  do zapłaty", due, isResult},
    {u"kwt7", u"Zal.ods.UST", u"Zaległość - Kwota  odsetek ustawowych za opóźnienie do zapłaty", due, isResult},
    {u"kwt8", u"Zaległość", u"  Łączna kwota zaległości", total, isResult},
    {u"kwt9", {}, u"  Odsetki ustawowe za opóźnienie od niezapłaconej części kapitałowej raty ", due, isResult},
    {u"kwt10", {}, u"  Odsetki ustawowe za opóźnienie od kwot wpłaconych i zaliczonych na część kapitałową raty", due, isResult},
    {u"kwt11", {}, u"  Kwota należnych odsetek ustawowych za opóźnienie=Odsetki od kwot wpłaconych z opóźnieniem +odsetki od niezapłaconej w terminie kapitałowej części raty.", settled, isResult},
};

constexpr TableColumn creditPayments[] = {
    {u"dtWpl", {}, u" Data zaliczenia wpłaty"},
    {u"kwtWpl", {}, u" Kwota otrzymanej wpłaty "},
    {u"OpisWpl", {}, u" Opis wpłaty np. nr wyciągu bankowego"},
    {u"kwtWplNG", u"Wpł. KAPITAŁ", u" Kwota części wpłaty zaliczona na kapitał.", part, isResult},
    {u"kwtWplOKAP", {}, u" Kwota części wpłaty zaliczona odsetki kapitałowe ", part, isResult},
    {u"kwtWplOds", {}, u" Kwota części wpłaty zaliczona na odsetki  ustawowe za opóźnienie w zapłacie", part, isResult},
    {u"kwtWplRozl", {}, u" Kwota części  wpłaty zaliczona na: kapitał +odsetki kapitałowe+odsetki za opóźnienie - kwota wpłaty podlegająca rozliczeniu", settled, isResult},
    {u"kwtWplNad", {}, u" Kwota części  wpłaty nie podlegająca rozliczeniu - jest to NADPŁATA", overpaid, isResult},
};
// clang-format on

} // namespace

TableColumns instalmentColumns(DebtKind kind, bool onInstalments)
{
    if (kind == DebtKind::KK)
        return {std::begin(credit), std::end(credit)};
    TableColumns columns;
    for (const Column &column : realEstate) {
        columns.push_back(column);
        if (kind != DebtKind::SN)
            columns.back().rename(column.otherCaption, column.otherHint);
        if (onInstalments && column.field == u"odsKAP")
            columns.back().hint = interestOnInstalments;
    }
    return columns;
}

TableColumns instalmentPaymentColumns(DebtKind kind)
{
    if (kind == DebtKind::KK)
        return {std::begin(creditPayments), std::end(creditPayments)};
    return {std::begin(realEstatePayments), std::end(realEstatePayments)};
}
