#include "sn/windows/instalment_form.h"

#include "calculator/entry_rows.h"
#include "core/text_tools.h"
#include "sn/entry_checks.h"
#include "sn/instalment_columns.h"

using namespace Qt::StringLiterals;

namespace
{

/// An empty row is none, so nothing in it is missing.
_TSetP typedColumns(DebtKind kind)
{
    _TSetP columns = instalmentColumns(kind);
    for (const QStringView date : {u"TerZ", u"TerS"})
        if (const int col = columns.FindField(date))
            columns.ClearOptions(col, TextOption::NPT);
    return columns;
}

struct Colour {
    QStringView columns;
    QColor colour;
};
constexpr Colour resultColours[] = {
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
    for (const Colour &colour : resultColours)
        if (tokens(colour.columns).contains(column))
            return colour.colour;
    return {};
}

} // namespace

InstalmentForm::InstalmentForm(const CalculatorParts &parts, DebtKind kind, const _TSetP &header)
    : CalculatorForm(
          parts, header,
          new EntryTable({.name = u"NALEŻNOŚCI"_s, .marked = u"Tabeli RAT"_s, .copied = u"RAT"_s},
                         typedColumns(kind), instalmentResultColumns(kind), parts),
          new EntryTable({.name = u"WPŁAT"_s, .marked = u"Tabeli WPŁAT"_s},
                         instalmentPaymentColumns(kind), paymentResultColumns, parts))
    , fields_(kind == DebtKind::KK ? DebtFields::Credit : DebtFields::RealEstate)
    , instalments_(instalmentFields(fields_), instalmentColumns(kind))
    , payments_(instalmentPaymentFields(), instalmentPaymentColumns(kind))
{
    setUpTables();
}

void InstalmentForm::setUpTables()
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
            colours.push_back(table->isResult(col) ? colourOf(grid.FieldSet().GetName(col))
                                                   : QColor());
        table->columnColour = [colours](int col) { return colours[size_t(col - 1)]; };
        grid.OnCellCheck = [](_TTabela &of) -> FieldVerdict {
            return of.FieldSet().GetReal(of.CurCol()) < 0 ? FieldVerdict::WrongValue : 0;
        };
    }
    owed().grid().OnRowCheck = [this](_TTabela &grid) { return checkInstalment(grid); };
    paid().grid().OnRowCheck = [this](_TTabela &grid) { return checkPayment(grid); };
}

void InstalmentForm::useCode(const QString &code)
{
    code_ = code;
    showCode(code);
}

void InstalmentForm::setColumnHints(FieldHints hints)
{
    for (EntryTable *table : {&owed(), &paid()})
        table->grid().SetColHints(hints);
}

// --- Document and form

void InstalmentForm::showHeaderValues(const SnHeader &header)
{
    header_ = header;
    if (header_.WspPrc == 0 && fields_ == DebtFields::RealEstate)
        header_.WspPrc = 100;
    _TSetP record = instalmentFields(fields_);
    (void)toRecord(header_, {}, record);
    record.LoadSubSet(NagDok_);
    showHeader();
}

void InstalmentForm::showDocument(const _DokSN &document)
{
    showInstalments(document.instalments, document.header);
    showRows(paid(), payments_, document.payments, Results::Hidden);
}

void InstalmentForm::showResults(const _DokSN &document)
{
    showRows(owed(), instalments_, document.instalments, Results::Shown);
    showRows(paid(), payments_, document.payments, Results::Shown);
}

void InstalmentForm::showInstalments(const std::vector<Instalment> &instalments,
                                     const SnHeader &header)
{
    showHeaderValues(header);
    showRows(owed(), instalments_, instalments, Results::Hidden);
}

/// A field that the view hides says nothing, or a coefficient that nobody sees would be charged.
_DokSN InstalmentForm::document()
{
    _TSetP record = instalmentFields(fields_);
    (void)toRecord(header_, {}, record);
    _TSetP typed = readHeader();
    for (int n = 1; n <= typed.Count(); ++n)
        if (ParDok_->input(n)->isHidden())
            typed.ClearValue(n);
    typed.StoreToLinked(record);
    _DokSN document;
    fromRecord(record, document.header);
    document.header.NazDok = StripTrailingBlanks(document.header.NazDok);
    document.header.KWF = code_;
    document.instalments = typedRows(owed(), instalments_);
    document.payments = typedRows(paid(), payments_);
    return document;
}

// --- Checks

FieldVerdict InstalmentForm::refused(const QString &text, int field) const
{
    tell(text);
    return {FieldVerdict::AlreadyTold, field};
}

FieldVerdict InstalmentForm::checkInstalment(_TTabela &grid)
{
    const _TSetP &row = grid.FieldSet();
    const int dueDate = row.FindField(u"TerZ");
    if (row.GetReal(row.FindField(u"kwtN")) == 0 && row.GetDate(dueDate) == 0)
        return 0;
    const QString fault = checkDueDate(row.GetDate(dueDate), NagDok_.GetDate(field(u"DtUM")));
    return fault.isEmpty() ? 0 : refused(fault, dueDate);
}

FieldVerdict InstalmentForm::checkPayment(_TTabela &grid)
{
    const _TSetP &row = grid.FieldSet();
    const int date = row.FindField(u"dtWpl");
    const bool hasAmount = row.GetReal(row.FindField(u"kwtWpl")) != 0;
    return hasAmount && row.GetDate(date) == 0 ? FieldVerdict(FieldVerdict::MissingValue, date) : 0;
}

/// A date that is locked is right; then it is the day of the settlement that isn't.
bool InstalmentForm::refuse(const QString &text, QStringView headerField)
{
    tell(text);
    goToField(ParDok_->IsFieldEnabled(field(headerField)) ? headerField : u"DtBr");
    return false;
}

bool InstalmentForm::check()
{
    if (!CalculatorForm::check())
        return false;
    const _DokSN typed = document();
    if (const QString fault = checkSettlementDate(typed.header); !fault.isEmpty())
        return refuse(fault, typed.header.DtBr == 0 ? u"DtBr" : u"DtUM");
    if (!checkAmounts())
        return false;
    if (typed.instalments.empty()) {
        tell(u"Nie podano terminu zapłaty raty."_s);
        goToCell(owed(), u"TerZ", 1);
        return false;
    }
    if (!owed().grid().CheckAllRows() || (paid().takesPart() && !paid().grid().CheckAllRows()))
        return false;
    const QString fault = checkSum(document(), fields_); // the amount may have been filled in
    return fault.isEmpty() || refuse(fault, u"kwtSR");
}
