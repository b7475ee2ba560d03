// The versions of the form. Each is made from the one that it resembles most.
#include "titles/title_version.h"

#include <algorithm>

namespace
{
using enum ObligorKind;

constexpr int bit(ObligorKind kind)
{
    return 1 << int(kind);
}

constexpr int firstForm = 1 << 1;
constexpr int laterForms = ~firstForm;
constexpr int formsWithPartD = 1 << 4 | 1 << 5 | 1 << 7; ///< for the receivables
constexpr int formsWithPartE = ~formsWithPartD;

// --- The parts of the form

constexpr QStringView personFields =
    u"RZ ROZ / Ime Naz Kraj Woj pow gmin ul dom lok mst kodP pczt NIP pesel reg / dtur ImeO ImeM / "
    u"tel email praca";
constexpr QStringView firmFields =
    u"RZ ROZ Nazwa / Kraj Woj pow gmin ul dom lok mst kodP pczt NIP reg / tel email";

constexpr QStringView obligorHint = u"Dane zobowiązanego";
constexpr QStringView generalHint = u"Dane ogólne należnosci  pieniężnych";
constexpr QStringView spouseTitle = u" #1.  Dane małżonka odpowiedzialnego solidarnie. ";
constexpr QStringView obligorTitle = u" #1.  Dane zobowiązanego. ";
constexpr QStringView receivablesTitle = u" #. Dane dotyczące należności pieniężnych.";

constexpr TitleSection sections[] = {
    {.fields = u"DtTW / NrTW"},
    {.fields = u"Nrdtw celdtw", .marks = TitleMark::Further},
    {.fields = u"adnot",
     .marks = TitleMark::Changed | TitleMark::Further | TitleMark::Reissued,
     .versions = laterForms},
    {.fields = u"adnot", .marks = TitleMark::Reissued, .versions = firstForm},
    {.title = u" Dane organu egzekucyjnego. ", .fields = u"OE1 / Kod_OE / OE2"},
    {.label = u"A1",
     .hint = obligorHint,
     .title = spouseTitle,
     .fields = personFields,
     .target = u"Ime",
     .kinds = bit(Couple)},
    {.label = u"A1",
     .hint = obligorHint,
     .title = obligorTitle,
     .fields = personFields,
     .target = u"Ime",
     .kinds = bit(Person) | bit(JointProperty)},
    {.label = u"A1",
     .hint = obligorHint,
     .title = obligorTitle,
     .fields = firmFields,
     .target = u"Nazwa",
     .kinds = bit(Partnership) | bit(Other)},
    {.label = u"A2",
     .hint = u"Dane malżonka zobowiązanego  solidarnie",
     .title = u" #2.  Dane małżonka odpowiedzialnego solidarnie. ",
     .fields = personFields,
     .suffix = u"2",
     .target = u"Ime2",
     .kinds = bit(Couple)},
    {.label = u"A2",
     .hint = u"Dane malżonka zobowiązanego (odpowiedzialnego majątkiem wspólnym)",
     .title = u" #2.  Dane małżonka odpowiedzialnego majątkiem wspólnym. ",
     .fields = u"Ime Naz Kraj Woj pow gmin ul dom lok mst kodP NIP pesel reg / dtur",
     .suffix = u"2",
     .kinds = bit(JointProperty),
     .versions = formsWithPartD},
    {.label = u"B",
     .hint = u"Dane malżonka zobowiązanego (odpowiedzialnego majątkiem wspólnym)",
     .title = u" B.  Dane małżonka zobowiązanego (odpowiedzialnego majątkiem wspólnym). ",
     .fields = u"Ime Naz Kraj Woj pow gmin ul dom lok mst kodP pczt NIP pesel / tel email BP17 "
               u"BP17_1",
     .suffix = u"B",
     .kinds = bit(JointProperty)},
    {.letter = u'B',
     .label = u"#",
     .hint = u"Dane wspólników spolki nieposiadającej  osobowosci prawnej",
     .title = u" #.  Dane wspólników spółki nieposiadającej osobowości prawnej. ",
     .kinds = bit(Partnership),
     .content = TitleSection::Partners},
    {.letter = u'C',
     .label = u"#",
     .hint = u"Dane zobowiązanego u którego powstał obowiązek",
     .title = u" #. Dane zobowiązanego u którego powstał obowiązek.",
     .fields = u"Ime Naz NIP pesel reg",
     .suffix = u"#",
     .marks = TitleMark::PartCD},
    {.letter = u'D',
     .label = u"#",
     .hint = generalHint,
     .title = receivablesTitle,
     .fields = u"eTW_RNal eTW_KPP / DP1 DP1_1 DP2 / DP3 DP4 DP5 DP6 DP7 DP8 DP8_1 DP9 DP10 DP11 "
               u"DP11_1 DP12 DP13 DP13_1 D1P7 D1P7_1",
     .target = u"DP1",
     .versions = formsWithPartD},
    {.letter = u'D',
     .label = u"#",
     .hint = generalHint,
     .title = receivablesTitle,
     .fields = u"EP1 EP1_1 EP2 EP3 EP4 EP5 EP6 EP7 EP8 EP9 EP9_1 EP10 EP11 EP11_1 E1P7 E1P7_1",
     .versions = formsWithPartE},
    {.letter = u'D',
     .label = u"#n",
     .hint = u"Tabela bloków #1..#n - dane należnosci ",
     .content = TitleSection::Positions},
    {.letter = u'F',
     .label = u"#1",
     .hint = u"Oznaczenie organu",
     .olderHint = generalHint,
     .title = u" #/#.1. Oznaczenie organu lub organów o których mowa w art.17 ust.1 pkt.1 lit.D "
              u"ustawy z dn.10.06.2016",
     .fields = u"#1011 #1021 #1031 #2011 #2021 #2031 #3001",
     .marks = TitleMark::PartG1 | TitleMark::PartG2},
    {.letter = u'F',
     .label = u"#2",
     .hint = u"Oznaczenie organu",
     .olderHint = generalHint,
     .title = u"     #.2. Oznaczenie organu, który może udzielić dodatkowych informacji",
     .fields = u"#1012 #1022 #1032 #2012 #2022 #2032 #3002",
     .marks = TitleMark::PartG2},
    {.letter = u'G',
     .label = u"#",
     .hint = u"Kwota kosztów egzekucyjnych",
     .olderHint = generalHint,
     .title = u" #. Kwota kosztów egzekucyjnych",
     .fields = u"KosztEgz",
     .marks = TitleMark::Further,
     .versions = laterForms},
    {.label = u"H",
     .hint = u"Informacja o nadaniu klauzuli",
     .title =
         u" H.  Informacja o nadaniu przez org.egzek.klauzuli o skier.tyt.wyk.do egzek.administr. ",
     .fields = u"H101 H102 H0200",
     .marks = TitleMark::PartH},
    {.label = u"I",
     .hint = u"Informacje dotyczące dalszego tytułu wykonawczego",
     .title = u" I.  Informacje dotyczące dalszego tytułu wykonawczego ",
     .fields = u"I0100 I0200",
     .marks = TitleMark::PartI},
};

// --- What the editor's menus offer

constexpr ObligorKind allKinds[] = {Person, Couple, JointProperty, Partnership, Other};
/// Part D tells of joint property in a field of its own.
constexpr ObligorKind partDKinds[] = {Person, Couple, Partnership, Other};

constexpr PartOption options[] = {
    {u"TMIOpc2", u'C', u"Formularz zawiera Część #", u"Naz#", TitleMark::PartCD, 0, laterForms},
    {u"TMIOpc2", u'C', u"Formularz zawiera Czesc #", u"Naz#", TitleMark::PartCD, 0, firstForm},
    {u"TMICzescG1", u'F', u"Formularz zawiera Część #1", u"#1011", TitleMark::PartG1,
     TitleMark::PartG2, 0, true},
    {u"TMICzescG1G2", u'F', u"Formularz zawiera Część #1 i #2", u"#1012",
     TitleMark::PartG1 | TitleMark::PartG2, 0, 0, true},
    {u"TMICzescH", {}, u"Formularz zawiera część H", u"H101", TitleMark::PartH},
    {u"TMICzescI", {}, u"Formularz zawiera część I", u"I0100", TitleMark::PartI},
};

constexpr QStringView actOptionHint =
    u"Oznaczenie przepisu prawa z którego wynika należnosc  pieniężna";
constexpr TemplateOption partDTemplateOptions[] = {
    {u"CBP7", u"Organ egzekucyjny", {}, u"OE1 OE2", u"Kod_OE"},
    {u"CBP29", u"D1.    Akt normatywny", actOptionHint, u"DP1 DP1_1", u"eTW_KPP"},
    {u"CBP31", u"D2     Rodzaj należności", {}, u"DP2", u"eTW_RNal"},
    {u"CBP72", u"D13   Inna podstawa  egzekucji", {}, u"DP13 DP13_1"},
    {u"CBP77", u"D9.    Podst. pierwszeństwa", {}, u"D1P7 D1P7_1"},
    {u"CBP80", u"D11.  Podst. nie doręczenia up.", {}, u"DP11 DP11_1", {}, true},
    {u"CBP32", u"H       Nazwa organu egzek.", {}, u"H101 H102"},
    {u"CBP33", u"I         Imię, nazwisko os.upoważ", {}, u"I0200"},
};
constexpr TemplateOption partETemplateOptions[] = {
    {u"CBP7", u"       Organ egzekucyjny", {}, u"OE1 OE2"},
    {u"CBP29", u"E1.  Akt normatywny", actOptionHint, u"EP1 EP1_1"},
    {u"CBP31", u"      Rodzaj należności", {}, u"EP2"},
    {u"CBP72", u"E11  Inna podstawa  egzekucji", {}, u"EP11 EP11_1"},
    {u"CBP77", u"E9.  Podst. pierwszeństwa", {}, u"E1P7 E1P7_1"},
    {u"CBP80", u"       Podst. nie doręczenia up.", {}, u"EP9 EP9_1", {}, true},
};

// --- The versions

/// By what programs and files know the versions.
struct Identity {
    QStringView label;
    QStringView ident;
    Section section;
};
constexpr Identity identities[newestTitleVersion] = {
    {u"TW-1", {}, Section::TW_1},
    {u"TW-1(2)", {}, Section::TW_1_2},
    {u"TW-1(3)", u"tw1_v3", Section::TW_1_3},
    {u"TW-1(4)", u"tw1_v4", Section::TW_1_4},
    {u"TW-1(5)", u"tw1_v5", Section::TW_1_5},
    {u"TW-1(6)", u"tw1_v6", Section::TW_1_6},
    {u"TW-1(7)", u"tw1_v7", Section::TW_1_7},
};
constexpr TitleVersion numbered(TitleVersion version, int number)
{
    const Identity &own = identities[number - 1];
    version.number = number;
    version.label = version.folder = own.label;
    version.ident = own.ident;
    version.section = own.section;
    return version;
}

/// What the forms with part D have in common; the fifth is as full as any.
constexpr TitleVersion partDForm = {
    .receivablesPart = u'D',
    .mainFields =
        u"OE1 OE2 Kod_OE NrTW DtTW RTW Nrdtw celdtw adnot RZ ROZ Ime Naz Nazwa Kraj Woj "
        u"pow gmin ul dom lok mst kodP NIP pesel reg dtur eTW_RNal eTW_KPP ZOBOW KosztEgz",
    .authoritiesPart = u'F',
    .spouseFields = u"RZ ROZ Ime Naz Kraj Woj pow gmin ul dom lok mst kodP NIP pesel reg dtur",
    .jointPropertyFields = {},
    .partCDSuffix = u"C",
    .partnerFields = u"Ime Naz Kraj Woj pow gmin ul dom lok mst kodP NIP pesel reg",
    .partHFields = u"H101 H102 H0101 H0102 H0103 H0104 H0200",
    .partIFields = u"I0100 I0200",
    .keepsEmptyPosition = true,
    .interest = {.meanings = u"thr k so d c n",
                 .documentCaption = u"7.Odsetki: 1-zwł./4-ust.opóźn.",
                 .typedCaption = u"7.Ods.: 1-zwł./4-ust.op./6-nie",
                 .documentHint = u"Rodzaj odsetek: 1-za zwłokę 4-ustawowe za opóźnienie",
                 .typedHint = u"1-za zwłokę 2-za zwł.nal.celne 3-ustaw. 4-ustaw.za opóźn. "
                              u"5-za opóźn.tr.handl. 6-nie pobiera się "},
    .roundsPositions = false,
    .exportAs = TitleExport::ElectronicForm,
    .kinds = partDKinds,
    .partA = u"A.",
    .kindCaption = u"   opis należności",
    .obligorMessage = u"Dopuszczalne wartości dla \"symbol rodzaju zobowiązanego\": 1,2",
    .responsibilityMessage = u"Dopuszczalne wartości dla \"symbol rodzaju odpowiedzialności "
                             u"zobowiązanego\": 1,2,3",
    .noPartCDMessage = u"Formularz nie zawiera części D - włącz opcję \"Część D\"",
    .partCDQuestion = u"nie zostanie wydrukowana \"Część D\" formularza TW-1(2)",
    .comparesResponsibility = true,
    .checksPeriods = true,
    .periodsOpenOnRequest = true,
    .purposeHint = u"Cel wydania dalszego tytułu wykonawczego 1-egzek.przez inny organ,"
                   u"2-zabezpiecz.hipoteką,3-ponowne wszcz.egzek.",
    .templateFields = u"OE1 OE2 Kod_OE DP1 DP1_1 eTW_RNal eTW_KPP DP2 DP3 DP4 DP11 DP11_1 DP13 "
                      u"DP13_1 D1P7 D1P7_1 H101 H102 I0200",
    .templateOptions = partDTemplateOptions,
};

constexpr TitleVersion version5 = numbered(partDForm, 5);

constexpr TitleVersion version7 = [] {
    TitleVersion version = numbered(partDForm, 7);
    version.partHFields = {};
    version.partIFields = {};
    version.keepsEmptyPosition = false;
    version.interest.meanings = u"thr k so d c e n";
    version.interest.typedCaption = u"7.Ods.: 1-zwł./4-ust.op./7-nie";
    version.interest.typedHint = u"1-za zwłokę 2-za zwł.nal.celne 3-ustaw. 4-ustaw.za opóźn. "
                                 u"5-za opóźn.tr.handl. 6-wg stóp EBC 7-nie pobiera się ";
    version.noPartCDMessage = u"Formularz nie zawiera części C - włącz opcję \"Część C\"";
    version.partCDQuestion = u"nie zostanie wydrukowana \"Część C\" formularza TW-1(7)";
    return version;
}();

constexpr TitleVersion version4 = [] {
    TitleVersion version = numbered(partDForm, 4);
    version.mainFields = u"OE1 OE2 NrTW DtTW RTW Nrdtw celdtw adnot RZ ROZ Ime Naz Nazwa Kraj Woj "
                         u"pow gmin ul dom lok mst kodP NIP pesel reg dtur ZOBOW KosztEgz";
    version.partHFields = {};
    version.partIFields = {};
    version.roundsPositions = true;
    version.exportAs = TitleExport::None;
    version.kindCaption = {};
    version.checksPeriods = false;
    version.purposeHint =
        u"Cel wydania dalszego tytułu wykonawczego 1-egzek.przez inny organ,2-zabezpiecz.hipoteką";
    version.templateFields = u"OE1 OE2 DP1 DP1_1 DP2 DP3 DP4 DP11 DP11_1 DP13 DP13_1 D1P7 D1P7_1";
    return version;
}();

constexpr TitleVersion version3 = [] {
    TitleVersion version = numbered(version4, 3);
    version.folder = identities[newestTitleVersion - 1].label; // nobody fills its own
    version.receivablesPart = u'E';
    version.mainFields =
        u"OE1 OE2 NrTW DtTW RTW Nrdtw celdtw adnot RZ ROZ Ime Naz Nazwa Kraj Woj pow gmin ul dom "
        u"lok mst kodP pczt NIP pesel reg dtur ImeO ImeM tel email BP17 BP17_1 ZOBOW KosztEgz "
        u"eTW_KPP eTW_KOb eTW_RNal eTW_BrakUpo";
    version.authoritiesPart = u'G';
    version.spouseFields = u"RZ ROZ Ime Naz Kraj Woj pow gmin ul dom lok mst kodP pczt NIP pesel "
                           u"reg dtur ImeO ImeM tel email";
    version.jointPropertyFields = u"Ime Naz Kraj Woj pow gmin ul dom lok mst kodP pczt NIP pesel "
                                  u"tel email BP17 BP17_1";
    version.partCDSuffix = u"D";
    version.partnerFields =
        u"Ime Naz Kraj Woj pow gmin ul dom lok mst kodP pczt NIP pesel reg tel email";
    version.interest = {.meanings = u"t h r s do c n k",
                        .documentCaption = u"6.Odsetki: 1-zwł./5-ust.opóźn.",
                        .typedCaption = u"6.Ods.: 1-zwł./5-ust.op./7-nie",
                        .documentHint = u"Rodzaj odsetek: 1-za zwłokę 5-ustawowe za opóźnienie",
                        .typedHint = u"1-za zwłokę 2-1/2 za zwłokę 3-podwyższ.st.zwł. 4-ustaw. "
                                     u"5-ustaw.za opóźn. 6-za opóźn.tr.handl. 7-nie pobiera się "
                                     u"8-za zwł.nal.celne"};
    version.exportAs = TitleExport::RegisterFile;
    version.kinds = allKinds;
    version.periodsOpenOnRequest = false;
    version.templateFields = u"OE1 OE2 EP1 EP1_1 EP2 EP3 EP4 EP9 EP9_1 EP11 EP11_1 E1P7 E1P7_1";
    version.templateOptions = partETemplateOptions;
    return version;
}();

constexpr TitleVersion version6 = [] {
    TitleVersion version = numbered(version3, 6);
    version.roundsPositions = false;
    return version;
}();

constexpr TitleVersion version2 = [] {
    TitleVersion version = numbered(version3, 2);
    version.interest.meanings = u"t h r s do c n";
    version.interest.typedHint = u"1-za zwłokę 2-1/2 za zwłokę 3-podwyższ.st.zwł. 4-ustawowe "
                                 u"5-ustawowe za opóźn. 6-za opóźn.tr.handl. 7-nie pobiera się";
    return version;
}();

constexpr TitleVersion version1 = [] {
    TitleVersion version = numbered(version2, 1);
    version.mainFields =
        u"OE1 OE2 NrTW DtTW RTW Nrdtw celdtw adnot RZ ROZ Ime Naz Nazwa Kraj Woj pow gmin ul dom "
        u"lok mst kodP pczt NIP pesel reg dtur ImeO ImeM tel email praca BP17 BP17_1 ZOBOW "
        u"KosztEgz "
        u"eTW_KPP eTW_KOb eTW_RNal eTW_BrakUpo";
    version.authoritiesPart = {};
    version.spouseFields = u"RZ ROZ Ime Naz Kraj Woj pow gmin ul dom lok mst kodP pczt NIP pesel "
                           u"reg dtur ImeO ImeM tel email praca";
    constexpr QStringView hint =
        u"Odsetki od należności: 1-podatkowe, 2-ustawowe 3-1/2 podatkowych, 4-nie pobiera się";
    version.interest = {.meanings = u"t osdc h n",
                        .documentCaption = u"6.Odsetki: 1-podat./2-ustawowe",
                        .typedCaption = u"6.Odsetki: 1-podat./2-ust./4-n",
                        .documentHint = hint,
                        .typedHint = hint};
    version.partA = u"A";
    version.obligorMessage = u"Dopuszczalne wartości dla \"symbol rodzaju zbowiązaneg\": 1,2";
    version.responsibilityMessage =
        u"Dopuszczalne wartości dla \"symbol rodzaju odpowiedzialności zbowiązaneg\": 1,2,3";
    version.partCDQuestion = {};
    version.comparesResponsibility = false;
    version.purposeHint = u"cel wydania dalszego tytułu wykonawczego";
    return version;
}();

constexpr TitleVersion versions[newestTitleVersion] = {version1, version2, version3, version4,
                                                       version5, version6, version7};
static_assert(versions[newestTitleVersion - 1].number == newestTitleVersion &&
              !versions[newestTitleVersion - 1].label.isEmpty());
static_assert(std::ranges::all_of(versions,
                                  [](const TitleVersion &version) {
                                      const bool isListed = formsWithPartD >> version.number & 1;
                                      return isListed == (version.receivablesPart == u'D');
                                  }),
              "formsWithPartD lists each form that describes the receivables there");
} // namespace

QChar InterestCodes::of(QChar meaning) const
{
    char16_t code = u'1';
    for (const QStringView number : meanings.split(u' ')) {
        if (number.contains(meaning))
            return code;
        ++code;
    }
    return {};
}

QChar InterestCodes::meaningOf(QChar code) const
{
    const QList<QStringView> numbers = meanings.split(u' ');
    const int place = code.unicode() - u'1';
    return place >= 0 && place < numbers.size() ? numbers[place].front() : QChar();
}

QChar InterestCodes::highest() const
{
    return QChar(char16_t(u'1' + meanings.count(u' ')));
}

QString newestTitleLabel()
{
    return titleVersion(newestTitleVersion).label.toString();
}

const TitleVersion &titleVersion(int number)
{
    return versions[std::clamp(number, 1, newestTitleVersion) - 1];
}

const TitleVersion *titleVersionOf(Section section)
{
    const auto found = std::ranges::find(versions, section, &TitleVersion::section);
    return found == std::end(versions) ? nullptr : found;
}

QString TitleVersion::lettered(QStringView text, QChar part) const
{
    const int moved = receivablesPart.unicode() - u'D';
    return text.toString().replace(u'#', part.isNull() ? partA.toString()
                                                       : QString(QChar(part.unicode() + moved)));
}

std::span<const TitleSection> titleSections()
{
    return sections;
}

std::vector<PartOption> partOptions(const TitleVersion &version)
{
    std::vector<PartOption> offered;
    for (const PartOption &option : options)
        if (version.isOneOf(option.versions) &&
            titleFields(version).FindField(version.lettered(option.field, option.letter)) > 0)
            offered.push_back(option);
    return offered;
}
