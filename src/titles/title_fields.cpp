// The catalogue of fields that titles are made of. Versions of the form name the ones they have.
#include "core/row_fields.h"
#include "core/text_tools.h"
#include "titles/title_version.h"

#include <QStringBuilder>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
using enum ValueType;
using TextOption::NPT; // needed before a title is approved

struct CatalogueField {
    Field field;
    const char16_t *hint = u"";
};

constexpr int longLine = 80; ///< characters that a panel shows of a line of 95
// The tables of legal bases have lines of 128 characters, two of them for an act.
constexpr int wholeLine = 128;
constexpr int restOfText = 190;
/// Of the obligor in whose person the duty arose.
constexpr QStringView partCDFields = u"Ime Naz NIP pesel reg";

// Captions bear the numbers that the fields have on the form. A second line has a blank one.
constexpr CatalogueField catalogue[] = {
    {{u"OE1", u"Organ egzekucyjny", S, 71, 0, 58, NPT}, u"Naczelnik organu egzekucyjnego"},
    {{u"OE2", u" ", S, 71, 0, 58}},
    {{u"Kod_OE", u"Kod organu", S, 20}},
    {{u"NrTW", u"1. Numer tytułu wykonawczego", S, 40, 0, 26, NPT},
     u"Numer tytułu wykonawczego TW-1"},
    {{u"DtTW", u"2. Data wystawienia", DTW, 10, 0, 0, NPT}, u"Data wystawionego TW-1"},
    {{u"RTW", u"3. Rodzaj dokumentu", XB, 1}},
    {{u"Nrdtw", u"4. Numer dalszego tytułu", XB, 2},
     u"Numer porządkowy dalszego tytułu wykonawczego"},
    {{u"celdtw", u"5. Cel wydania dalszego tytułu", XB, 1}},
    {{u"adnot", u"6. Adnotacja", S, 120, 0, longLine},
     u"Adnotacja dot.ponownie wydanego TW lub zmienionego TW (postanowienie Nr.. z dnia)"},

    // The obligor; with a suffix also those who answer beside him.
    {{u"RZ", u"1. Rodzaj zobowiązanego", XB, 1},
     u"1-osoba fizyczna, 2-podmiot niebędący osobą fizyczną"},
    {{u"ROZ", u"2. Rodzaj odpowiedzialności", XB, 1},
     u"1-podmiot u którego powstało zobowiązanie,2-następca prawny,3-osoba trzecia"},
    {{u"Ime", u"Imię", S, 46, 0, 24}},
    {{u"Naz", u"Nazwisko", S, 46, 0, 30, NPT}},
    {{u"Nazwa", u"Nazwa", S, 95, 0, longLine, NPT}},
    {{u"Kraj", u"Kraj", S, 24, 0, 14}},
    {{u"Woj", u"Województwo", S, 24, 0, 20}},
    {{u"pow", u"Powiat", S, 26, 0, 20}},
    {{u"gmin", u"Gmina", S, 36, 0, 24}},
    {{u"ul", u"Ulica", S, 36, 0, 24}},
    {{u"dom", u"Nr domu", S, 10, 0, 6}},
    {{u"lok", u"Nr lokalu", S, 10, 0, 6}},
    {{u"mst", u"Miejscowość", S, 36, 0, 24, NPT}},
    {{u"kodP", u"Kod pocztowy", XC, 6}},
    {{u"pczt", u"Poczta", S, 36, 0, 24}},
    {{u"NIP", u"NIP", NIP, 13}},
    {{u"pesel", u"PESEL", S, 11}},
    {{u"reg", u"REGON", S, 14}},
    {{u"dtur", u"Data urodzenia", DTLW, 10}},
    {{u"ImeO", u"Imię ojca", S, 30}},
    {{u"ImeM", u"Imię matki", S, 30}},
    {{u"tel", u"Telefon", S, 20}},
    {{u"email", u"E-mail", S, 50}},
    {{u"praca", u"Pracodawca", S, 95, 0, longLine},
     u"Pracodawca zobowiązanego (jego adres). Pozycję wypełnia się dla osób fizycznych."},
    {{u"BP17", u"17. Podstawa prawna egzekucji", S, 95, 0, longLine}},
    {{u"BP17_1", u" ", S, 95, 0, longLine}},

    {{u"eTW_RNal", u"Rodzaj eTW", S, 20}, u"  1-podatkowa, 2-inna"},
    {{u"eTW_KPP", u"Kod podstawy prawnej", S, 40}},
    {{u"eTW_KOb", u"Kod obowiązku", S, 20}},
    {{u"eTW_BrakUpo", u"Brak upomnienia", S, 20}},
    {{u"ZOBOW", u"Id zobowiązania", S, 5}, u"Id zobowiązania 5 znaków"},

    {{u"KosztEgz", u"Kwota kosztów egzekucyjnych", ZD, 12, 2}},
    {{u"H101", u"Nazwa organu egzekucyjnego", S, 100, 0, longLine}},
    {{u"H102", u" ", S, 100, 0, longLine}},
    {{u"H0101", u" ", S, 50}},
    {{u"H0102", u" ", S, 50}},
    {{u"H0103", u" ", S, 50}},
    {{u"H0104", u" ", S, 50}},
    {{u"H0200", u"Data nadania klauzuli", DTW, 10}},
    {{u"I0100", u"Data wydania", DTW, 10}},
    {{u"I0200", u"Imię, nazwisko os.upoważnionej", S, 60}},

    {{u"tw1_v3", u" ", S, 1}},
    {{u"tw1_v4", u" ", S, 1}},
    {{u"tw1_v5", u" ", S, 1}},
    {{u"tw1_v6", u" ", S, 1}},
    {{u"tw1_v7", u" ", S, 1}},

};

/// A field of the receivables. In hints "#" stands for the letter of their part.
struct ReceivableField {
    const char16_t *partD;
    const char16_t *partE;
    const char16_t *caption; ///< the number stands in the name; a blank one is a second line
    ValueType type;
    int width;
    const char16_t *hint = u"";
};

/// In the order of TitleField.
constexpr ReceivableField receivableFields[] = {
    {u"DP1", u"EP1", u"Akt normatywny", S, 95,
     u"Wpisuje się oznaczenie przepisu prawa z którego wynikają należności pieniężne E1..En"},
    {u"DP1_1", u"EP1_1", u" ", S, restOfText},
    {u"DP2", u"EP2", u"Rodzaj należności", S, wholeLine,
     u"Wpisuje się rodzaj należności pieniężnych wskazanych w blokach E1..En"},
    {u"DP3", u"EP3", u"Podstawa prawna obowiązku", XB, 1,
     u"Podstawa prawna obowiązku: 1-z mocy prawa,2-dokument art.3 ustawy, 3-orzeczenie"},
    {u"DP4", u"EP4", u"Rodzaj i numer orzeczenia", S, 60,
     u"Identyfikacja podstawy prawnej obowiązku. Dla orzeczenia: wpisuje się rodzaj i numer "
     u"orzeczenia"},
    {u"DP5", u"EP5", u"Data wydania", DTW, 10, u"Data wydania orzeczenia"},
    {u"DP6", u"", u"Informacja o należności", XB, 1,
     u"Informacja dot.należności: 1-należność obejmuje majątek wspólny, 2-obowiązek związany ze "
     u"zobowiązanym"},
    {u"DP7", u"EP6", u"Rodzaj odsetek", XB, 1},
    {u"DP8", u"EP7", u"Stawka odsetek", S, 40},
    {u"DP8_1", u"", u" ", S, 40},
    {u"DP9", u"EP8", u"Zabezpieczenie", S, 80,
     u"Wpisuje się rodzaj zabezpieczenia i datę jego powstania ze wskazaniem bloku np. #1, #1..#5"},
    {u"DP10", u"", u"Data powstania", DTW, 10, u"Data powstania zabezpieczenia"},
    {u"DP11", u"EP9", u"Upomnienie: data/podstawa", S, 80,
     u"Jeżeli wymagane jest doręczenie upomniena to pozycja zawiera daty doręczenia "
     u"upomnienia/upomnień"},
    {u"DP11_1", u"EP9_1", u" ", S, 95},
    {u"DP12", u"EP10", u"Kwota kosztów upomnienia", ZD, 12, u"Suma kosztów upomnień"},
    {u"DP13", u"EP11", u"Inna podstawa egzekucji", S, 95,
     u"Wpisuje się podstawę prawną (inną niż art.2) z której wynika możliwość dochodzenia "
     u"należności w trybie egzekucji."},
    {u"DP13_1", u"EP11_1", u" ", S, restOfText},
    {u"D1P7", u"E1P7", u"Podstawa pierwszeństwa", S, 95,
     u"Wpisuje się przepis prawa, jeżeli przyznaje ono pierwszeństwo zaspakajania należności "
     u"zapisanych w blokach #1..#n."},
    {u"D1P7_1", u"E1P7_1", u" ", S, restOfText},

    {u"Blok", u"Blok", u"Blok", S, 4,
     u"Symbol bloku w którym wpisuje się odrębną należność pieniężną. Kolejne bloki mają symbole "
     u"#1,#2,#3..#n"},
    {u"D1P1", u"E1P1", u"Kwota należn.", ZD, 12, u"Blok #n 1.Kwota należności pieniężnej."},
    {u"D1P2", u"E1P2", u"Odsetki od dnia", DTW, 10,
     u"Blok #n 2.Data od której nalicza się odsetki."},
    {u"D1P3", u"E1P3", u"Kwota odsetek", ZD, 12,
     u"Blok #n 3.Kwota odsetek na dzień wystawienia tytułu - wypełnia się gdy mają być naliczane "
     u"dalsze odsetki."},
    {u"D1P4", u"E1P4", u"Data doch.", DTW, 10,
     u"Blok #n 4.Wpisuje się jeżeli przepisy prawa nie przewidują przerwania lub zawieszenia biegu "
     u"terminu przedawnienia"},
    {u"D1P5", u"E1P5", u"Data powst.należn./Okres od", DTW, 10,
     u"Blok #n 5.Wpisuje się datę powstania należnosci lub datę początkową okresu w którym "
     u"powstała należność."},
    {u"D1P6", u"E1P6", u"data do", DTW, 10,
     u"Blok #n 6.Wpisuje się datę końcowa okresu w którym powstała należność."},
};
static_assert(std::size(receivableFields) == titleFieldCount);
constexpr auto firstOfPosition = size_t(TitleField::Block);

/// "11. Upomnienie: data/podstawa"
QString numbered(const ReceivableField &field, QStringView name)
{
    const QString caption = QString::fromUtf16(field.caption);
    if (caption == u" " || &field >= receivableFields + firstOfPosition)
        return caption;
    return name.sliced(name.indexOf(u'P') + 1) % u". " % caption;
}

void addReceivableField(_TSetP &fields, QStringView name, const ReceivableField &field)
{
    if (!name.isEmpty())
        fields.AddField(name.toString(), numbered(field, name), field.type, field.width,
                        field.type == ZD ? 2 : 0, field.width > longLine ? longLine : 0);
}

// The authorities have two parts with the same fields: "F1011" is the first line of the first name.
struct AuthorityField {
    const char16_t *line;
    const char16_t *caption;
};
constexpr AuthorityField authorityFields[] = {
    {u"101", u"1. Nazwa"}, {u"102", u" "}, {u"103", u" "},          {u"201", u"2. Adres"},
    {u"202", u" "},        {u"203", u" "}, {u"300", u"3. Kontakt"},
};

void addAuthorityFields(_TSetP &fields, QChar part)
{
    for (const QChar authority : {u'1', u'2'})
        for (const auto &[line, caption] : authorityFields)
            fields.AddField(part + QString::fromUtf16(line) + authority,
                            QString::fromUtf16(caption), S, 60);
}

const CatalogueField *findInCatalogue(QStringView name)
{
    const auto found = std::ranges::find_if(catalogue, [&](const CatalogueField &known) {
        return name.compare(QStringView(known.field.name), Qt::CaseInsensitive) == 0;
    });
    return found == std::end(catalogue) ? nullptr : found;
}

void addNamed(_TSetP &fields, QStringView names, QStringView suffix = {})
{
    for (const QString &name : tokens(names)) {
        const CatalogueField *known = findInCatalogue(name);
        Q_ASSERT(known);
        addField(fields, known->field);
        fields.SetName(fields.Count(), QString(name % suffix));
    }
}

struct TitleLayout {
    _TSetP fields;
    std::array<int, 6> runs = {};
};

TitleLayout makeTitleFields(const TitleVersion &version)
{
    TitleLayout layout;
    _TSetP &fields = layout.fields;
    addNamed(fields, version.mainFields);
    for (size_t i = 0; i < firstOfPosition; ++i)
        addReceivableField(fields, version[TitleField(i)], receivableFields[i]);
    if (!version.authoritiesPart.isNull())
        addAuthorityFields(fields, version.authoritiesPart);
    addNamed(fields, version.ident);

    layout.runs[0] = fields.Count();
    const auto addRun = [&](size_t run, QStringView names, QStringView suffix = {}) {
        addNamed(fields, names, suffix);
        layout.runs[run] = fields.Count();
    };
    addRun(1, version.spouseFields, u"2");
    addRun(2, partCDFields, version.partCDSuffix);
    addRun(3, version.jointPropertyFields, u"B");
    addRun(4, version.partHFields);
    addRun(5, version.partIFields);
    return layout;
}

_TSetP makePartnerFields(const TitleVersion &version)
{
    _TSetP fields;
    addNamed(fields, version.partnerFields);
    return fields;
}

_TSetP makePositionFields(const TitleVersion &version)
{
    _TSetP fields;
    for (size_t i = firstOfPosition; i < std::size(receivableFields); ++i)
        addReceivableField(fields, version[TitleField(i)], receivableFields[i]);
    return fields;
}

struct Layouts {
    explicit Layouts(const TitleVersion &version)
        : title(makeTitleFields(version))
        , partner(makePartnerFields(version))
        , position(makePositionFields(version))
    {
    }
    TitleLayout title;
    _TSetP partner, position;
};

const Layouts &layoutsOf(const TitleVersion &version)
{
    static const std::vector<Layouts> layouts = [] {
        std::vector<Layouts> all;
        for (int number = 1; number <= newestTitleVersion; ++number)
            all.emplace_back(titleVersion(number));
        return all;
    }();
    return layouts[size_t(version.number - 1)];
}
} // namespace

QStringView TitleVersion::operator[](TitleField field) const
{
    const ReceivableField &known = receivableFields[size_t(field)];
    return receivablesPart == u'E' ? known.partE : known.partD;
}

const _TSetP &titleFields(const TitleVersion &version)
{
    return layoutsOf(version).title.fields;
}

std::array<int, 6> titleFieldRuns(const TitleVersion &version)
{
    return layoutsOf(version).title.runs;
}

const _TSetP &partnerFields(const TitleVersion &version)
{
    return layoutsOf(version).partner;
}

const _TSetP &positionFields(const TitleVersion &version)
{
    return layoutsOf(version).position;
}

QString titleFieldHint(const TitleVersion &version, QStringView name, bool receivablesAreTyped)
{
    const auto isName = [&](QStringView other) {
        return name.compare(other, Qt::CaseInsensitive) == 0;
    };
    if (isName(u"celdtw"))
        return version.purposeHint.toString();
    if (isName(version[TitleField::Interest]))
        return (receivablesAreTyped ? version.interest.typedHint : version.interest.documentHint)
            .toString();
    for (int i = 0; i < titleFieldCount; ++i)
        if (isName(version[TitleField(i)]))
            return QString::fromUtf16(receivableFields[i].hint)
                .replace(u'#', version.receivablesPart);
    const CatalogueField *known = findInCatalogue(name);
    if (!known && name.endsWith(u'2')) // of the spouse
        known = findInCatalogue(name.chopped(1));
    return known ? QString::fromUtf16(known->hint) : QString();
}
