#include "rn/windows/examples.h"

#include "attachments/document_texts.h"
#include "attachments/title_issue.h"
#include "attachments/whole_document.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/settlement.h"

#include <array>

using namespace Qt::StringLiterals;

namespace
{
struct Owed {
    double amount;
    PackedDate due;
    QStringView text = {};
    double interest = 0;
};
struct Paid {
    double amount;
    PackedDate date;
    QStringView text = {};
    double deduction = 0;
};
} // namespace

static RnDocument document(const RnHeader &header, std::span<const Owed> owed,
                           std::span<const Paid> paid)
{
    RnDocument document;
    document.header = header;
    for (const Owed &row : owed) {
        Receivable &added = document.receivables.emplace_back();
        added.kwtN = row.amount;
        added.TerZ = row.due;
        added.OpisN = row.text.toString();
        added.OdsP = row.interest;
    }
    for (const Paid &row : paid) {
        Payment &added = document.payments.emplace_back();
        added.kwtWpl = row.amount;
        added.dtWpl = row.date;
        added.OpisWpl = row.text.toString();
        added.kwtWplOK = row.deduction;
    }
    return document;
}

static const QString debtor = u"Dłużnik przykładowy"_s;

static RnDocument contributions()
{
    constexpr Owed owed[] = {{1200, PackDate(2008, 11, 21)}, {600, PackDate(2008, 12, 2)},
                             {600, PackDate(2009, 1, 2)},    {600, PackDate(2009, 2, 4)},
                             {600, PackDate(2009, 3, 4)},    {600, PackDate(2009, 4, 1)},
                             {600, PackDate(2009, 5, 5)}};
    constexpr Paid paid[] = {{457.41, PackDate(2008, 11, 21)}, {467.69, PackDate(2008, 12, 10)},
                             {467.69, PackDate(2009, 1, 12)},  {528.69, PackDate(2009, 2, 6)},
                             {528.69, PackDate(2009, 3, 31)},  {528.69, PackDate(2009, 4, 14)},
                             {528.40, PackDate(2009, 5, 22)}};
    return document({.KWF = u"US1K00"_s, .NazDok = debtor, .DtBr = PackDate(2011, 11, 30)}, owed,
                    paid);
}

static RnDocument civilLaw()
{
    constexpr Owed owed[] = {{153.39, PackDate(2014, 3, 31), u"Opłata-wiecz.użytkowania"},
                             {306.78, PackDate(2015, 3, 31), u"Opłata-wiecz.użytkowania"},
                             {120, PackDate(2015, 11, 12), u"<KP>Koszty procesowe"},
                             {60, PackDate(2015, 11, 12), u"<KP>Klauzula wykonalności"}};
    constexpr Paid paid[] = {{567.53, PackDate(2016, 1, 28)}, {121.06, PackDate(2016, 2, 12)}};
    return document({.KWF = u"US4K20"_s,
                     .NazDok = u"Przykład - rozliczenie CP"_s,
                     .DtBr = PackDate(2016, 2, 12)},
                    owed, paid);
}

static RnDocument lists()
{
    constexpr Owed owed[] = {{1200, PackDate(2013, 11, 21), u"Lista 13/11/21 "},
                             {600, PackDate(2013, 12, 2), u"Lista 13/12/02"},
                             {600, PackDate(2014, 1, 2), u"Lista 14/01/02"},
                             {600, PackDate(2014, 2, 4), u"Lista 14/02/04"},
                             {600, PackDate(2014, 3, 4), u"Lista 14/03/04"},
                             {600, PackDate(2014, 4, 1), u"Lista 14/04/01"},
                             {600, PackDate(2014, 5, 5), u"Lista 14/05/05"}};
    constexpr Paid paid[] = {{457.41, PackDate(2013, 11, 21), u"WB/178<2013.11.26> "},
                             {467.69, PackDate(2013, 12, 10), u"WB/194<2013.12.16> "},
                             {467.69, PackDate(2014, 1, 12), u"WB/11/<2014.01.17>"},
                             {528.69, PackDate(2014, 2, 6), u"WB/28/<2014.02.12>"},
                             {528.69, PackDate(2014, 3, 31), u"WB/66/<2014.04.04>"},
                             {528.69, PackDate(2014, 4, 14), u"WB/87/<2014.04.19>"},
                             {528.40, PackDate(2014, 5, 22), u"WB/103/<2014.05.27>"},
                             {700, PackDate(2015, 9, 10), u"WB/211/<2015.09.17>"},
                             {800, PackDate(2015, 9, 21), u"WB/220/<2015.09.23>"}};
    return document({.KWF = u"US1K00"_s, .NazDok = debtor, .DtBr = PackDate(2015, 9, 23)}, owed,
                    paid);
}

/// The same lists, with the marks of the funds that they belong to.
static RnDocument maintenanceFund()
{
    constexpr QStringView marks[] = {u"<BP>", u"<BP>",         u"<BP>",        u"<GW>",
                                     u"<GW>", u"<GD:Gminowo>", u"<GD:Gminowo>"};
    RnDocument document = lists();
    document.header.KWF = u"US1K1"_s;
    document.header.NazDok = u"08/09 A "_s + debtor;
    for (size_t i = 0; i < std::size(marks); ++i)
        document.receivables[i].OpisN.prepend(marks[i]);
    return document;
}

static RnDocument instalments()
{
    constexpr Owed owed[] = {{128, PackDate(2009, 10, 30), u"Rata 1 ", 5.42},
                             {128, PackDate(2009, 11, 30), u"Rata 2", 5},
                             {128, PackDate(2009, 12, 30), u"Rata 3", 5},
                             {128, PackDate(2010, 1, 29), u"Rata 4", 5}};
    return document({.KWF = u"US1H0"_s, .NazDok = debtor, .DtBr = PackDate(2009, 5, 30)}, owed, {});
}

static RnDocument tax()
{
    constexpr Owed owed[] = {{7234, PackDate(2013, 3, 20), u"Podatek "}};
    constexpr Paid paid[] = {{1000, PackDate(2013, 3, 22), u"Wpłata 1"},
                             {5000, PackDate(2013, 6, 10), u"Wpłata 2"}};
    return document({.KWF = u"PZ1K00"_s, .NazDok = debtor, .DtBr = PackDate(2013, 7, 20)}, owed,
                    paid);
}

static RnDocument benefits()
{
    constexpr Owed owed[] = {{95, PackDate(2016, 11, 30), u"NP św. rodz. 2016.11"},
                             {95, PackDate(2016, 12, 31), u"NP św. rodz. 2016.12"},
                             {95, PackDate(2017, 1, 31), u"NP św. rodz. 2017.01"},
                             {95, PackDate(2017, 2, 28), u"NP św. rodz. 2017.02"},
                             {95, PackDate(2017, 3, 31), u"NP św. rodz. 2017.03"},
                             {11.60, PackDate(2017, 7, 16), u"<KU> Koszty upomnienia"}};
    constexpr Paid paid[] = {{285, PackDate(2017, 10, 2), u"Komornik wpł.300 zł WB 208", 15},
                             {209.29, PackDate(2017, 10, 11), u"Wpłata WB 214"}};
    return document({.KWF = u"US1K03"_s,
                     .NazDok = u"Przykład - świadczenia rodzinne"_s,
                     .DtBr = PackDate(2017, 10, 16)},
                    owed, paid);
}

/// The debtor, the decision with what was owed on its day, the reminder, and the title that was
/// issued before anything was paid.
static void attachToBenefits(_DokRN1 &document, TPLOAG &tables)
{
    const InterestRates &rates = tables.rates(InterestKind::US);
    for (const auto &[field, text] :
         std::initializer_list<std::pair<QStringView, QStringView>>{{u"RZob", u"OF"},
                                                                    {u"Imie", u"Anna"},
                                                                    {u"Naz", u"Przykładowa"},
                                                                    {u"Ul", u"Wzorcowa"},
                                                                    {u"Dom", u"1"},
                                                                    {u"KodP", u"00-001"},
                                                                    {u"Mst", u"Warszawa"}})
        document.debtor.fields.SetTextByName(field, text);

    _DecUZ &decision = document.decision;
    decision.NrDecUZ = u"DCNP/SR3180/17"_s;
    decision.DtDecUZ = PackDate(2017, 4, 5);
    decision.DtWDecUZ = PackDate(2017, 4, 20);
    RnDocument owed = document.main;
    owed.receivables.pop_back(); // the costs of the reminder came later
    owed.payments.clear();
    owed.header.DtBr = decision.DtDecUZ;
    decision.document = settle(owed, decision.DtDecUZ, rates).document;

    ReminderRow letter;
    letter.Dluz = document.debtor.GetName();
    letter.Adr1 = document.debtor.GetStreetLine();
    letter.Adr2 = document.debtor.GetCityLine();
    letter.NrDecUZ = decision.NrDecUZ;
    letter.DtDecUZ = decision.DtDecUZ;
    letter.NrUPO = u"UPNP/1707/006"_s;
    letter.dtUPO = PackDate(2017, 7, 12);
    letter.KU = 11.60;
    document.reminder =
        makeReminder(settle(owed, letter.dtUPO, rates), ReminderKind::Reminder, letter);

    RnDocument unpaid = document.main;
    unpaid.payments.clear();
    unpaid.header.DtBr = PackDate(2017, 8, 1);
    TitleBasis basis = basisOf(document, settle(unpaid, unpaid.header.DtBr, rates));
    basis.legalTexts = legalTextsOf(CalcCode::of(document.main.header.KWF).benefitKind, tables);
    constexpr int versionOfThatYear = 3;
    if (auto title = newTitle(basis, {}, versionOfThatYear).title) {
        title->setValue(u"NrTW", u"SR/1708/001"_s);
        title->StatusSet.dates.DtZatw = title->StatusSet.dates.DtWys = unpaid.header.DtBr;
        document.titles.Add(*std::move(title));
    }
}

std::span<const RnExample> benefitExamples()
{
    static constexpr std::array examples = {RnExample{
        u"TMIPrzyklad",
        u"Przykład   rozliczania  należności z tyt. nienależnie pobranych świadczeń rodzinnych",
        benefits,
        u"     Tabela \"Należności\"  i  tabela  \"Wpłaty\"\r\n"
        "     zostały zapełnione przykładowymi danymi.\r\n"
        "Rozliczenia zostaną  wykonane na dzień: %1 \r\n"
        "\r\n"
        "                   Zamknij okno i naciśnij: \"OBLICZ\"",
        u" VELT-YRT Przykładowe dane NP - SR", u"ExampleNP",
        u" Pobrano dokument przykładowy NP - SR", attachToBenefits}};
    return examples;
}

std::span<const RnExample> rnExamples()
{
    static constexpr QStringView bothTables =
        u"     Tabela \"Należności\"  i  tabela  \"Wpłaty\"\r\n"
        "     zostały zapełnione przykładowymi danymi.\r\n"
        "Rozliczenia zostaną  wykonane na dzień %1\r\n"
        "\r\n"
        "                   Naciśnij: \"OBLICZ\"";
    static constexpr QStringView tables =
        u"  Tabele zostały zapełnione przykładowymi danymi.\r\n"
        "  Żeby obliczenia zostały wykonane - Naciśnij: \"OBLICZ\"\r\n";
    static constexpr std::array examples = {
        RnExample{u"TMIPrzykCP1", u"1.CP Przykład  rozliczania dla należności cywilno prawnych",
                  civilLaw, bothTables, u" VELT-YRT Przykładowe dane - Rozliczanie należności CP "},
        RnExample{u"TMIPrzyklad", u"1.PP Przykład użycia kalkulatora", contributions, bothTables},
        RnExample{u"TMIPrzyklad2", u"2.PP Przykład użycia kalkulatora", lists, tables},
        RnExample{u"TMIPrzyklad3", u"3.PP Przykład harmonogramu spłat zaległości", instalments,
                  u"  Tabela została zapełniona przykładowymi danymi.\r\n"
                  "  Żeby obliczenia zostały wykonane - Naciśnij: \"OBLICZ\"\r\n"},
        RnExample{u"TMIPrzyklad4", u"4.PP Przykład rozliczania należności FA", maintenanceFund,
                  tables},
        RnExample{u"TMIPrzyklad5", u"5.PP  Przykład rozliczania częściowych zapłat podatku", tax,
                  u" Tabela została zapełniona przykładowymi danymi częściowych zapłat\r\n"
                  " podatku .Wykonanie obliczeń pozwoli określić kwotę jaką należy   \r\n"
                  " wpłacić w dniu: %1 dla wygaszenia należności podatkowej. \r\n"
                  "              ==> Naciśnij przycisk \"OBLICZ\"",
                  u"VELT-YRT Przykładowe dane dla przypadku rozliczeń należności podatkowej."},
    };
    return examples;
}
