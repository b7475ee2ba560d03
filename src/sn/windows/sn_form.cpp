#include "sn/windows/sn_form.h"

#include "calculator/entry_rows.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "sn/instalment_columns.h"
#include "sn/sn_document_fields.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int told = 1000;      ///< the message is on the status line already
constexpr int missingValue = 1; ///< "Opuszczona wartość pola"
constexpr int wrongValue = 3;   ///< "Błędna wartość pola"

_TSetP headerFields()
{
    _TSetP fields = instalmentFields(DebtFields::RealEstate)
                        .MakeSubSet(u"NazDok DtBr DtDC DtUM kwtSR StPrc WspPrc");
    for (int n = 1; n <= fields.Count(); ++n)
        fields.ClearOptions(n, TextOption::NPT); // what is missing is told in words of its own
    fields.SetOptions(fields.FindField(u"DtUM"), TextOption::NL);
    return fields;
}

/// An empty row is none, so nothing in it is missing.
_TSetP typedColumns()
{
    _TSetP columns = instalmentColumns(DebtKind::SN);
    columns.ClearOptions(columns.FindField(u"TerZ"), TextOption::NPT);
    return columns;
}

/// What a column or a field says at its foot. The other text is that of a compensation or a levy.
struct Hint {
    QStringView column;
    QStringView sale;
    QStringView other = {};
};
constexpr Hint columnHints[] = {
    {u"kwtN", u"    Kwota raty należności głównej - część raty  ",
     u"    Kwota raty należności  głównej - kapitałowa część raty  "},
    {u"TerZ", u"  Termin zapłaty raty"},
    {u"KAP", u"  Kwota  - stanowiącą podstawę do naliczenia odsetek wg.stopy redyskonta weksli",
     u"  Kwota stanowiącą podstawę do naliczenia odsetek kapitałowych."},
    {u"odsKAP",
     u"  Kwota odsetek kapitałowych - odsetki umowne od niezapłaconej części ceny sprzedaży.",
     u"  Kwota odsetek kapitałowych (redykonta weksli) od niezaplaconej części opłaty "},
    {u"kwtR", u"  Całkowita kwota raty: NG + odsetki kapitałowe"},
    {u"kwt1", u"  Łączna kwota do spłaty"},
    {u"kwt2", u" Kwota wpłat zaliczonych na ratę należności głównej"},
    {u"kwt3", u" Kwota wpłat zaliczonych na odsetki od należności głównej(na odsetki kapitałowe)"},
    {u"kwt4", u" Kwota wpłat zaliczonych na odsetki ustawowe "},
    {u"kwt5", u" Zaległość - Kwota raty należności głównej  do zapłaty "},
    {u"kwt6", u"Zaległość - Kwota  odsetek kapitałowych od raty NG -  do zapłaty",
     u"Zaległość - Kwota  odsetek kapitałowych do zapłaty"},
    {u"kwt7", u"Zaległość - Kwota  odsetek ustawowych do zapłaty"},
    {u"kwt8", u"  Łączna kwota zaległości"},
    {u"kwt9", u"  Odsetki ustawowe od niezapłaconej raty  należności głównej "},
    {u"kwt10", u"  Odsetki ustawowe od kwot wpłaconych i zaliczonych na należność główną"},
    {u"kwt11", u"  Kwota należnych odsetek ustawowych  = Odsetki od kwot wpłaconych + odsetki od  "
               "niezapłaconej kwoty należności głównej(kwoty raty)."},
    {u"kwtWpl", u" Kwota wpłaty"},
    {u"dtWpl", u" Data wpłaty"},
    {u"OpisWpl", u" Opis wpłaty np. Nr wyciągu bankowego"},
    {u"kwtWplNG", u" Kwota części wpłaty zaliczona na raty należności głównej"},
    {u"kwtWplOKAP", u" Kwota części wpłaty zaliczona odsetki  "},
    {u"kwtWplOds", u" Kwota części wpłaty zaliczona na odsetki  ustawowe za opóźnienie w zapłacie"},
    {u"kwtWplRozl", u" Kwota części  wpłaty zaliczona na: raty NG +odsetki+odsetki ustawowe, czyli "
                    "kwota wpłaty podlegająca rozliczeniu"},
    {u"kwtWplNad", u" Kwota części  wpłaty nie podlegająca rozliczeniu - jest to NADPŁATA"},
};
constexpr QStringView onInstalmentsHint =
    u"  Kwota odsetek kapitałowych (redykonta weksli) od kwoty raty należności głównej ";

struct Colour {
    QStringView columns;
    QColor colour;
};
constexpr Colour columnColours[] = {
    {u"kwt11 kwtWplRozl", QColor(0xFD, 0xDA, 0xB3)},
    {u"KAP", QColor(0xF0, 0xFF, 0xFF)},
    {u"odsKAP", QColor(0xEA, 0xFF, 0xF0)},
    {u"kwtR", QColor(0xCE, 0xFF, 0xD9)},
    {u"kwt2 kwt3 kwt4 kwtWplNG kwtWplOds kwtWplOKAP", QColor(0xE2, 0xE2, 0xEF)},
    {u"kwt8 kwt1", QColor(0xFF, 0xFF, 0x93)},
    {u"kwtWplNad", QColor(0xEA, 0xFB, 0xFB)},
    {u"kwt5 kwt6 kwt7 kwt9 kwt10", QColor(0xFE, 0xEB, 0xD6)},
};

QColor colourOf(const QString &column)
{
    for (const Colour &colour : columnColours)
        if (tokens(colour.columns).contains(column))
            return colour.colour;
    return {};
}

} // namespace

SnForm::SnForm(const CalculatorParts &parts)
    : CalculatorForm(
          parts, headerFields(),
          new EntryTable({.name = u"NALEŻNOŚCI"_s, .marked = u"Tabeli RAT"_s, .copied = u"RAT"_s},
                         typedColumns(), instalmentResultColumns(DebtKind::SN), parts),
          new EntryTable({.name = u"WPŁAT"_s, .marked = u"Tabeli WPŁAT"_s},
                         instalmentPaymentColumns(DebtKind::SN), paymentResultColumns, parts))
    , instalments_(instalmentFields(DebtFields::RealEstate), instalmentColumns(DebtKind::SN))
    , payments_(instalmentPaymentFields(), instalmentPaymentColumns(DebtKind::SN))
{
    ParDok_->OnFieldCheck = [this](_TRPar &panel) -> FieldVerdict {
        const int current = panel.CurrentField();
        const bool isAmount = NagDok_.GetDesc(current).ValueType == ValueType::ZD;
        return isAmount && !panel.IsFieldEmpty(current) && NagDok_.GetReal(current) < 0.01
                   ? wrongValue
                   : 0;
    };
    setUpTables();
}

void SnForm::setUpTables()
{
    owed().grid().setObjectName(u"TabN"_s);
    paid().grid().setObjectName(u"TabW"_s);
    owed().setTotalsLabel(u"TerZ", u" *** Suma"_s);
    paid().setTotalsLabel(u"OpisWpl", u" *** Suma"_s);
    paid().setWideColumn(u"OpisWpl");
    for (EntryTable *table : {&owed(), &paid()}) {
        _TTabela &grid = table->grid();
        std::vector<QColor> colours;
        for (int col = 1; col <= grid.FieldCount(); ++col)
            colours.push_back(colourOf(grid.FieldSet().GetName(col)));
        table->columnColour = [colours](int col) { return colours[size_t(col - 1)]; };
        grid.OnCellCheck = [](_TTabela &of) -> FieldVerdict {
            return of.FieldSet().GetReal(of.CurCol()) < 0 ? wrongValue : 0;
        };
    }
    owed().grid().OnRowCheck = [this](_TTabela &grid) { return checkInstalment(grid); };
    paid().grid().OnRowCheck = [this](_TTabela &grid) { return checkPayment(grid); };
}

// --- The calculation code

void SnForm::setHint(QStringView headerField, QStringView caption, QStringView hint)
{
    NagDok_.SetCaption(field(headerField), caption);
    ParDok_->SetFieldHint(field(headerField), hint.toString());
}

void SnForm::setCode(const SnCode &code)
{
    code_ = code;
    showCode(code.text());
    const bool isSale = code.kind == DebtKind::SN;
    const bool isLevy = code.kind == DebtKind::OA;
    setHint(u"NazDok", u"Dokument", u"Opis dokumentu - 40 znaków");
    setHint(u"DtBr", u"Rozliczenie na",
            u"Data na którą mają zostać naliczone odsetki ustawowe i przeprowadzone rozliczenie");
    setHint(u"StPrc", u"Stopa %",
            u"Stopa procentowa wg której mają zostać obliczone odsetki od należności głównej.");
    setHint(u"WspPrc", u"Współcz. %", u"Współczynnik procentowy  stopy procentowej");
    setHint(u"DtDC", u"Data decyzji", {});
    if (isSale) {
        setHint(u"DtUM", u"Data sprzedaży ",
                u"Termin zapłaty-Data uruchomienia kredytu - Data umowy/aktu notarialnego");
        setHint(u"kwtSR", u"Cena sprzedaży ",
                u"Kwota należności podlegającej rozłozeniu na raty (niezapłacona część ceny)");
    } else {
        setHint(u"DtUM", isLevy ? u"Termin zapłaty" : u"Data zwrotu odszkodowania ",
                isLevy ? u"Data powstania obowiązku wnoszenia opłaty adiacenckiej"
                       : u"Data wymagalności obowiązku zwrotu odszkodowania");
        setHint(u"kwtSR", isLevy ? u"Opłata" : u"Całkowita kwota zwrotu ",
                u"Kwota należności podlegającej rozłożeniu na raty)");
    }
    const bool isFixed = code.capitalInterest == InterestKind::UM;
    ParDok_->ShowField(field(u"DtDC"), isLevy);
    ParDok_->ShowField(field(u"StPrc"), isFixed);
    ParDok_->ShowField(field(u"WspPrc"), !isFixed);
    ParDok_->Relayout();

    owed().useColumns(instalmentColumns(code.kind));
    owed().setTitle(u"&1  Tabela R A T:"_s);
    paid().setTitle(u"&2  Tabela WPŁAT:"_s);
    for (EntryTable *table : {&owed(), &paid()}) {
        _TTabela &grid = table->grid();
        for (const Hint &hint : columnHints) {
            const int col = grid.FieldSet().FindField(hint.column);
            const bool isOther = !isSale && !hint.other.isEmpty();
            if (col > 0)
                grid.SetColHint(col, (isOther ? hint.other : hint.sale).toString());
        }
    }
    if (code.onInstalments)
        owed().grid().SetColHint(owed().grid().FieldSet().FindField(u"odsKAP"),
                                 onInstalmentsHint.toString());
}

// --- Document and form

void SnForm::showHeaderValues(const SnHeader &header)
{
    header_ = header;
    if (header_.WspPrc == 0)
        header_.WspPrc = 100;
    _TSetP record = instalmentFields(DebtFields::RealEstate);
    (void)toRecord(header_, {}, record);
    record.LoadSubSet(NagDok_);
    showHeader();
}

void SnForm::showDocument(const _DokSN &document)
{
    showHeaderValues(document.header);
    showRows(owed(), instalments_, document.instalments, Results::Hidden);
    showRows(paid(), payments_, document.payments, Results::Hidden);
}

void SnForm::showResults(const _DokSN &document)
{
    showRows(owed(), instalments_, document.instalments, Results::Shown);
    showRows(paid(), payments_, document.payments, Results::Shown);
}

void SnForm::showInstalments(const std::vector<Instalment> &instalments, const SnHeader &header)
{
    showHeaderValues(header);
    showRows(owed(), instalments_, instalments, Results::Hidden);
}

_DokSN SnForm::document()
{
    _TSetP record = instalmentFields(DebtFields::RealEstate);
    (void)toRecord(header_, {}, record);
    readHeader().StoreToLinked(record);
    _DokSN document;
    document.header = snHeaderFromRecord(record);
    document.header.NazDok = StripTrailingBlanks(document.header.NazDok);
    document.header.KWF = code_.text();
    document.instalments = typedRows(owed(), instalments_);
    document.payments = typedRows(paid(), payments_);
    return document;
}

// --- Checks

FieldVerdict SnForm::checkInstalment(_TTabela &grid)
{
    const _TSetP &row = grid.FieldSet();
    const int dueDate = row.FindField(u"TerZ");
    if (row.GetReal(row.FindField(u"kwtN")) == 0 && row.GetDate(dueDate) == 0)
        return 0;
    if (row.GetDate(dueDate) == 0)
        tell(u"Nie podano terminu zapłaty raty."_s);
    else if (row.GetDate(dueDate) < NagDok_.GetDate(field(u"DtUM")))
        tell(u"Termin raty jest wcześniejszy niż data uruchomienia kredytu."_s);
    else
        return 0;
    return {told, dueDate};
}

FieldVerdict SnForm::checkPayment(_TTabela &grid)
{
    const _TSetP &row = grid.FieldSet();
    const int date = row.FindField(u"dtWpl");
    const bool hasAmount = row.GetReal(row.FindField(u"kwtWpl")) != 0;
    return hasAmount && row.GetDate(date) == 0 ? FieldVerdict(missingValue, date) : 0;
}

bool SnForm::refuse(const QString &text, QStringView headerField)
{
    tell(text);
    goToField(headerField);
    return false;
}

bool SnForm::check()
{
    if (!CalculatorForm::check())
        return false;
    const _DokSN typed = document();
    const SnHeader &header = typed.header;
    if (header.DtBr == 0)
        return refuse(u"Nie podano daty: \"Rozliczenie na dzień\""_s, u"DtBr");
    if (header.DtUM > header.DtBr)
        return refuse(u"Data rozliczenia jest wcześniejsza niż data uruchomienia kredytu."_s,
                      u"DtUM");
    const QStringView rate = code_.capitalInterest == InterestKind::UM ? u"StPrc" : u"WspPrc";
    for (const QStringView amount : {QStringView(u"kwtSR"), rate}) {
        const int number = field(amount);
        if (NagDok_.GetReal(number) < 0.01)
            return refuse(fieldMessage(FieldWording::Panel, wrongValue,
                                       NagDok_.GetPlainCaption(number).trimmed(), {}),
                          amount);
    }
    if (typed.instalments.empty()) {
        tell(u"Nie podano terminu zapłaty raty."_s);
        goToCell(owed(), u"TerZ", 1);
        return false;
    }
    if (!owed().grid().CheckAllRows() || (paid().takesPart() && !paid().grid().CheckAllRows()))
        return false;
    double sum = 0;
    for (const Instalment &row : typed.instalments)
        sum = RoundKwota(sum + row.kwtN);
    return IsZeroAmount(header.kwtSR - sum) ||
           refuse(u"Niezgodność sumy rat z kwotą kredytu ."_s, u"kwtSR");
}
