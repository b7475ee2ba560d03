#include "tyt/register_file.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/windows1250.h"
#include "titles/title.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace
{
constexpr int plainWidth = 80;
constexpr int convertedWidth = 255;

/// Lines of the file. Values stand in quotation marks, which is how the system reads them.
class _Dok_XML
{
public:
    void OpenTag(const QString &name)
    {
        addLine(u"<%1>"_s.arg(name));
        open_ += name;
    }
    void CloseTag()
    {
        const QString name = open_.takeLast();
        addLine(u"</%1>"_s.arg(name));
    }
    void AddElementRaw(const QString &name, const QString &value) { add(name, value, plainWidth); }
    void AddElement(const QString &name, const QString &value) { add(name, value, convertedWidth); }

    QStringList cut; ///< elements whose texts were too long
    QString lines = u"<?xml version=\"1.0\" encoding=\"Windows-1250\" standalone=\"yes\"?>\r\n"_s;

private:
    void addLine(const QString &line)
    {
        lines += QString(2 * open_.size(), u' ') + line + u"\r\n"_s;
    }
    void add(const QString &name, QString value, int width)
    {
        if (value.size() > width && !cut.contains(name))
            cut += name;
        value.truncate(width);
        if (value.isEmpty())
            return;
        value.replace(u"&"_s, u"&amp;"_s).replace(u"<"_s, u"&lt;"_s).replace(u">"_s, u"&gt;"_s);
        addLine(u"<%1>\"%2\"</%1>"_s.arg(name, value));
    }

    QStringList open_;
};

QString amountText(double amount)
{
    return QString::number(RoundKwota(amount), 'f', 2);
}

QString dateText(PackedDate date)
{
    return date == 0 ? QString() : DateToText(date).remove(u'.');
}

QStringList words(const QString &text)
{
    static const QRegularExpression separators(u"[ ,]+"_s);
    return text.split(separators, Qt::SkipEmptyParts);
}

struct Element {
    QString name;
    QStringView field;
};

class RegisterWriter
{
public:
    RegisterWriter(const RegisterEntry &entry, const _TSetP &creditor)
        : entry_(entry)
        , creditor_(creditor)
        , number_(entry.text(u"P5").left(plainWidth))
        , hasInterest_(u"234"_s.contains(entry.text(u"P71").left(1)) &&
                       !entry.text(u"P71").isEmpty())
    {
    }

    _Dok_XML write();

private:
    void writeRegister();
    void writeTitle(size_t firstRow);
    void writeObligor();
    void writePerson();
    void writePosition(const TitleRow &row);
    void writeReminder(bool isFirstTitle);

    QString joined(QStringView first, QStringView second) const
    {
        return entry_.text(first) + u' ' + entry_.text(second);
    }
    void fromCreditor(const QString &name, QStringView field)
    {
        xml_.AddElement(name, creditor_.GetTrimText(creditor_.FindField(field)));
    }

    const RegisterEntry &entry_;
    const _TSetP &creditor_;
    const QString number_;
    const bool hasInterest_;
    _Dok_XML xml_;
};

_Dok_XML RegisterWriter::write()
{
    xml_.OpenTag(u"PLIK_IMPORTU_TAXI"_s);
    xml_.OpenTag(u"NAGLOWEK"_s);
    xml_.AddElementRaw(u"SYSTEM"_s, u"VELT_YRT"_s);
    xml_.AddElementRaw(u"WERSJA"_s, u"6.5"_s);
    xml_.CloseTag();
    writeRegister();
    xml_.OpenTag(u"TYTULY"_s);
    for (size_t row = 0; row < entry_.rows.size(); row += _TYT::rowsOfPage)
        writeTitle(row);
    xml_.CloseTag();
    xml_.CloseTag();
    return xml_;
}

void RegisterWriter::writeRegister()
{
    xml_.OpenTag(u"EWIDENCJA"_s);
    xml_.AddElementRaw(u"NUMER"_s, number_);
    xml_.AddElementRaw(u"DATA"_s, dateText(entry_.date(u"P6")));
    xml_.AddElement(u"ORGAN"_s, joined(u"P7", u"P7_1"));
    xml_.AddElementRaw(u"TECZKA"_s, entry_.text(u"P2"));
    const Element fields[] = {
        {u"NAZWA"_s, u"Naz2"},       {u"FIRMA"_s, u"Naz1"},    {u"NIP"_s, u"NIP"},
        {u"REGON"_s, u"Reg"},        {u"KRAJ"_s, u"Kraj"},     {u"WOJEWODZTWO"_s, u"wojew"},
        {u"POWIAT"_s, u"powiat"},    {u"GMINA"_s, u"gmina"},   {u"ULICA"_s, u"ul"},
        {u"DOM"_s, u"dom"},          {u"LOKAL"_s, u"lok"},     {u"MIEJSCOWOSC"_s, u"Mst"},
        {u"KODPOCZTOWY"_s, u"KodP"}, {u"POCZTA"_s, u"Poczta"}, {u"TELEFON"_s, u"tel"},
        {u"EMAIL"_s, u"email"},      {u"FAKS"_s, u"Fax"},
    };
    for (const auto &[name, field] : fields)
        fromCreditor(name, field);
    double total = 0;
    for (const TitleRow &row : entry_.rows)
        total += row.P33;
    const size_t titles = (entry_.rows.size() + _TYT::rowsOfPage - 1) / _TYT::rowsOfPage;
    if (entry_.tellsNumber)
        xml_.AddElementRaw(u"LICZBA"_s, QString::number(titles));
    xml_.AddElementRaw(u"KWOTA"_s, amountText(total));
    xml_.CloseTag();
}

void RegisterWriter::writeTitle(size_t firstRow)
{
    xml_.OpenTag(u"TYTUL"_s);
    const size_t number = firstRow / _TYT::rowsOfPage + 1;
    xml_.AddElement(u"NUMER"_s, number_ + u'/' + QString::number(number));
    xml_.AddElementRaw(u"DATA"_s, dateText(entry_.date(u"P6")));
    xml_.AddElementRaw(u"LICZBA"_s, u"0"_s);
    writeObligor();
    xml_.AddElementRaw(u"ZOBOWIAZANIE"_s, entry_.text(u"ZOBOW").left(20));
    xml_.AddElement(u"AKT"_s, joined(u"P29_1", u"P29_2"));
    xml_.AddElement(u"PODSTAWA"_s, u"1"_s);
    xml_.AddElement(u"PODSTAWA_DATA"_s, dateText(entry_.date(u"P30_1b")));
    xml_.AddElement(u"PODSTAWA_NR"_s, entry_.text(u"P30_1c"));
    xml_.OpenTag(u"POZYCJE"_s);
    for (size_t row = firstRow; row < std::min(firstRow + _TYT::rowsOfPage, entry_.rows.size());
         ++row)
        if (!IsZeroAmount(entry_.rows[row].P33))
            writePosition(entry_.rows[row]);
    xml_.CloseTag();
    xml_.AddElementRaw(u"ODSETKI"_s, entry_.text(u"P71"));
    xml_.AddElement(u"EGZEKUCJA"_s, joined(u"P72_1", u"P72_2"));
    fromCreditor(u"WBANK"_s, u"NaB");
    fromCreditor(u"WKONTO"_s, u"KtoB");
    xml_.AddElement(u"PIERWSZENSTWO"_s, joined(u"P77", u"P77_1"));
    writeReminder(firstRow == 0);
    xml_.AddElementRaw(u"DATAWN"_s, dateText(entry_.date(u"P6")));
    xml_.CloseTag();
}

/// Kinds by the first letter of `P9`: married couple, person, partnership, another.
void RegisterWriter::writeObligor()
{
    const QString kind = entry_.text(u"P9").left(1);
    const qsizetype number = u"MFSI"_s.indexOf(kind) + 1;
    if (kind.isEmpty() || number == 0)
        return;
    xml_.AddElementRaw(u"ZRODZAJ"_s, QString::number(number));
    if (kind == u"M" || kind == u"F") {
        writePerson();
        return;
    }
    xml_.AddElementRaw(u"NAZWA"_s, entry_.text(u"P11"));
    xml_.AddElementRaw(u"FIRMA"_s, entry_.text(u"P10"));
}

void RegisterWriter::writePerson()
{
    const QStringList &names = entry_.names;
    const QStringList &parents = entry_.parents;
    xml_.AddElement(u"NAZWISKO"_s, names.value(0));
    xml_.AddElement(u"IMIE"_s, names.value(1));
    xml_.AddElement(u"IMIE2"_s, names.value(2));
    xml_.AddElement(u"ZDATA"_s, dateText(entry_.date(u"P12")));
    xml_.AddElement(u"IMIEOJCA"_s, parents.value(0));
    xml_.AddElement(u"IMIEMATKI"_s, parents.value(1));
    xml_.AddElement(u"NIP"_s, entry_.text(u"P13"));
    xml_.AddElement(u"PESEL"_s, entry_.text(u"P14"));
    xml_.AddElement(u"TELEFON"_s, entry_.text(u"P15"));
    // "1" and a text tell of belongings, other digits and texts of a profession.
    const QString information = entry_.text(u"P16");
    if (!information.isEmpty() && !information.startsWith(u'0')) {
        const bool hasCode = information[0] >= u'1' && information[0] <= u'9';
        xml_.AddElementRaw(u"ZINFO"_s, information.startsWith(u'1') ? u"1"_s : u"2"_s);
        xml_.AddElement(u"ZINFO_OPIS"_s, information.sliced(hasCode ? 1 : 0));
    }
    xml_.AddElementRaw(u"ZTYP"_s, u"1"_s);
    const Element address[] = {
        {u"KRAJ"_s, u"P19"},   {u"WOJEWODZTWO"_s, u"P20"}, {u"POWIAT"_s, u"P21"},
        {u"GMINA"_s, u"P22"},  {u"ULICA"_s, u"P23"},       {u"DOM"_s, u"P24"},
        {u"LOKAL"_s, u"P25"},  {u"MIEJSCOWOSC"_s, u"P26"}, {u"KODPOCZTOWY"_s, u"P27"},
        {u"POCZTA"_s, u"P28"},
    };
    for (const auto &[name, field] : address)
        xml_.AddElement(name, entry_.text(field));
}

void RegisterWriter::writePosition(const TitleRow &row)
{
    xml_.OpenTag(u"POZYCJA"_s);
    xml_.AddElementRaw(u"RODZAJ"_s, row.P31);
    xml_.AddElementRaw(u"OKRES"_s, row.P32);
    xml_.AddElementRaw(u"NG"_s, amountText(row.P33));
    if (!IsZeroAmount(row.P34))
        xml_.AddElementRaw(u"STAWKA"_s, amountText(row.P34));
    if (hasInterest_ && row.P36 != 0) {
        xml_.AddElementRaw(u"PDS"_s, amountText(row.P33));
        xml_.AddElementRaw(u"OD_DNIA"_s, dateText(row.P36));
        xml_.AddElementRaw(u"ODS"_s, amountText(row.P37));
    }
    xml_.CloseTag();
}

/// Its costs are claimed once.
void RegisterWriter::writeReminder(bool isFirstTitle)
{
    if (const PackedDate delivered = entry_.date(u"P79")) {
        const double costs = entry_.fields.GetReal(entry_.fields.FindField(u"P78"));
        xml_.AddElementRaw(u"KOSZTYUP"_s, amountText(isFirstTitle ? costs : 0));
        xml_.AddElementRaw(u"DATAUP"_s, dateText(delivered));
    } else {
        xml_.AddElement(u"UPOMNIENIE"_s, joined(u"P80_1", u"P80_2"));
    }
}

/// The register has the codes of the older titles.
QString interestOfRegister(const _TW1 &title)
{
    const QString code = title.value(TitleField::Interest);
    return code.isEmpty() ? code
                          : olderTitleInterest.of(title.version().interest.meaningOf(code[0]));
}

QStringView letterOf(ObligorKind kind)
{
    switch (kind) {
    case ObligorKind::Couple: return u"M";
    case ObligorKind::Partnership: return u"S";
    case ObligorKind::Other: return u"I";
    default: return u"F";
    }
}
} // namespace

RegisterEntry::RegisterEntry(const _TYT &title)
    : fields(title.positions)
    , names(words(text(u"P10")))
    , parents(words(text(u"P11")))
    , rows(title.rows)
    , tellsNumber(true)
{
}

RegisterEntry::RegisterEntry(const _TW1 &title)
{
    const auto add = [&](const QString &name, const QString &text) {
        fields.SetText(fields.AddField(name, {}, ValueType::S, convertedWidth), text);
    };
    const auto addDate = [&](const QString &name, PackedDate date) {
        fields.SetDate(fields.AddField(name, {}, ValueType::DTW, 10), date);
    };
    const auto dateOf = [&](QStringView field) { return TextToDate(title.value(field).left(10)); };
    const ObligorKind kind = title.obligorKind();
    const bool isFirm = kind == ObligorKind::Partnership || kind == ObligorKind::Other;

    const Element texts[] = {
        {u"P5"_s, u"NrTW"},      {u"P7"_s, u"OE1"},      {u"P7_1"_s, u"OE2"},
        {u"P13"_s, u"NIP"},      {u"P14"_s, u"pesel"},   {u"P15"_s, u"tel"},
        {u"P16"_s, u"praca"},    {u"P19"_s, u"Kraj"},    {u"P20"_s, u"Woj"},
        {u"P21"_s, u"pow"},      {u"P22"_s, u"gmin"},    {u"P23"_s, u"ul"},
        {u"P24"_s, u"dom"},      {u"P25"_s, u"lok"},     {u"P26"_s, u"mst"},
        {u"P27"_s, u"kodP"},     {u"P28"_s, u"pczt"},    {u"P29_1"_s, u"EP1"},
        {u"P29_2"_s, u"EP1_1"},  {u"P30_1c"_s, u"EP4"},  {u"P72_1"_s, u"EP11"},
        {u"P72_2"_s, u"EP11_1"}, {u"P77"_s, u"E1P7"},    {u"P77_1"_s, u"E1P7_1"},
        {u"P80_1"_s, u"EP9"},    {u"P80_2"_s, u"EP9_1"}, {u"ZOBOW"_s, u"ZOBOW"},
    };
    for (const auto &[name, field] : texts)
        add(name, title.value(field));
    add(u"P9"_s, letterOf(kind).toString());
    if (isFirm)
        add(u"P10"_s, title.value(u"Nazwa"));
    names = QStringList{title.value(u"Naz")} + words(title.value(u"Ime"));
    parents = {title.value(u"ImeO"), title.value(u"ImeM")};
    add(u"P71"_s, interestOfRegister(title));
    addDate(u"P6"_s, dateOf(u"DtTW"));
    addDate(u"P12"_s, dateOf(u"dtur"));
    addDate(u"P30_1b"_s, dateOf(u"EP5"));
    addDate(u"P79"_s, dateOf(u"EP9"));
    fields.SetReal(fields.AddField(u"P78"_s, {}, ValueType::ZD, 12, 2),
                   title.CalcSummary().reminderCosts);
    for (const TitlePosition &position : title.Positions)
        rows.push_back({.NrTW = {},
                        .P31 = title.value(TitleField::Kind),
                        .P32 = FormatPeriodYM(position.periodFrom),
                        .P33 = position.amount,
                        .P36 = position.interestFrom,
                        .P37 = position.interest});
}

std::optional<RegisterFile> registerFile(const RegisterEntry &entry, const _TSetP &creditor)
{
    const _Dok_XML xml = RegisterWriter(entry, creditor).write();
    const auto content = Windows1250::fromText(xml.lines);
    return content ? std::optional(RegisterFile{*content, xml.cut}) : std::nullopt;
}
