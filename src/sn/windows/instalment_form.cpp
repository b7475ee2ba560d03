#include "sn/windows/instalment_form.h"

#include "calculator/entry_rows.h"
#include "core/text_tools.h"
#include "sn/credit_document.h"
#include "sn/instalment_columns.h"

using namespace Qt::StringLiterals;

/// An empty row is none, so nothing in it is missing.
static _TSetP typedFields(DebtKind kind)
{
    _TSetP fields =
        instalmentFields(kind == DebtKind::KK ? DebtFields::Credit : DebtFields::RealEstate);
    for (const QStringView date : {u"TerZ", u"TerS"})
        if (const int n = fields.FindField(date); n > 0)
            fields.ClearOptions(n, TextOption::NPT);
    return fields;
}

InstalmentForm::InstalmentForm(const CalculatorParts &parts, DebtKind kind, const _TSetP &header)
    : CalculatorForm(
          parts, header,
          new EntryTable({.name = u"NALEŻNOŚCI"_s, .marked = u"Tabeli RAT"_s, .copied = u"RAT"_s},
                         typedFields(kind), instalmentColumns(kind), parts),
          new EntryTable({.name = u"WPŁAT"_s, .marked = u"Tabeli WPŁAT"_s},
                         instalmentPaymentFields(), instalmentPaymentColumns(kind), parts))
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
        table->grid().OnCellCheck = [](_TTabela &of) -> FieldVerdict {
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
    showSettled(owed(), instalments_, document.instalments, u"TerZ");
    if (paid().takesPart())
        showSettled(paid(), payments_, document.payments, u"dtWpl");
}

void InstalmentForm::showInstalments(const std::vector<Instalment> &instalments,
                                     const SnHeader &header)
{
    showHeaderValues(header);
    showRows(owed(), instalments_, instalments, Results::Hidden);
}

/// A field that the view hides says nothing, or a coefficient that nobody sees would be charged.
SnHeader InstalmentForm::header()
{
    _TSetP record = instalmentFields(fields_);
    (void)toRecord(header_, {}, record);
    _TSetP typed = readHeader();
    for (int n = 1; n <= typed.Count(); ++n)
        if (ParDok_->input(n)->isHidden())
            typed.ClearValue(n);
    typed.StoreToLinked(record);
    SnHeader header;
    fromRecord(record, header);
    header.NazDok = StripTrailingBlanks(header.NazDok);
    header.KWF = code_;
    return header;
}

_DokSN InstalmentForm::document()
{
    _DokSN document;
    document.header = header();
    document.instalments = typedRows(owed(), instalments_);
    document.payments = typedRows(paid(), payments_);
    return document;
}

std::optional<size_t> InstalmentForm::currentInstalment()
{
    return currentTypedRow(owed(), instalments_);
}

// --- Checks

FieldVerdict InstalmentForm::refused(const QString &text, int field) const
{
    tell(text);
    return {FieldVerdict::AlreadyTold, field};
}

FieldVerdict InstalmentForm::verdict(const std::optional<EntryFault> &fault,
                                     const _TTabela &grid) const
{
    return fault ? refused(fault->text, grid.FieldSet().FindField(fault->field)) : 0;
}

FieldVerdict InstalmentForm::checkInstalment(_TTabela &grid)
{
    RowColumns<Instalment> columns = instalments_;
    columns.fields = grid.FieldSet();
    Instalment row = columns.read();
    if (fields_ == DebtFields::Credit)
        complete(row); // as it will be settled
    return verdict(::checkInstalment(row, NagDok_.GetDate(field(u"DtUM")), fields_), grid);
}

FieldVerdict InstalmentForm::checkPayment(_TTabela &grid)
{
    RowColumns<InstalmentPayment> columns = payments_;
    columns.fields = grid.FieldSet();
    return verdict(::checkPayment(columns.read(), fields_), grid);
}

/// Tells why, and leads the keyboard to the field. A date that is locked is right; then it is the
/// day of the settlement that isn't.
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
    completeHeader();
    const _DokSN typed = document();
    if (const auto fault = checkHeader(typed.header, fields_)) {
        const QString caption = NagDok_.GetPlainCaption(field(fault->field)).trimmed();
        return refuse(fieldMessage(FieldWording::Panel, fault->code, caption, fault->text),
                      fault->field);
    }
    if (typed.instalments.empty()) {
        tell(u"Nie podano terminu zapłaty raty."_s);
        goToWrongCell(owed(), u"TerZ", 1);
        return false;
    }
    if (!owed().grid().CheckAllRows() || (paid().takesPart() && !paid().grid().CheckAllRows()))
        return false;
    const QString fault = checkSum(typed, fields_);
    return fault.isEmpty() || refuse(fault, u"kwtSR");
}
