// How the form of a receivables document is built, and how it becomes a document and back.
#include "rn/windows/rn_form.h"

#include "calculator/entry_rows.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"
#include "toolkit/look.h"

using namespace Qt::StringLiterals;

enum HeaderField { NazDok = 1, DtBr, StPrc };

RnForm::RnForm(const WorkCalendar &workDays, const CalculatorParts &parts,
               const DueDateOptions &dueDates)
    : CalculatorForm(parts, receivableFields().MakeSubSet(u"NazDok DtBr StPrc"),
                     new EntryTable({.name = u"NALEŻNOŚCI"_s, .marked = u"Tabeli należności"_s},
                                    receivableFields(), allReceivableColumns(), parts),
                     new EntryTable({.name = u"WPŁAT"_s, .marked = u"Tabeli wpłat"_s},
                                    paymentFields(), allPaymentColumns(), parts))
    , workDays_(workDays)
    , dueDates_(dueDates)
    , receivables_(receivableFields(), allReceivableColumns())
    , payments_(paymentFields(), allPaymentColumns())
{
    ParDok_->SetFieldHint(NazDok, u"Nagłówek dokumentu - opis dokumentu (do 46 znaków)"_s);
    ParDok_->OnFieldCheck = [this](_TRPar &panel) -> FieldVerdict {
        if (panel.CurrentField() != StPrc || panel.IsFieldEmpty(StPrc) ||
            NagDok_.GetReal(StPrc) > leastAmount)
            return 0;
        tell(u"Błędna wartość stawki procentowej."_s);
        return FieldVerdict::AlreadyTold;
    };
    setUpTables();
}

void RnForm::setUpTables()
{
    TabN().grid().setObjectName(u"TabN"_s);
    TabW().grid().setObjectName(u"TabW"_s);
    TabN().setTotalsLabel(u"OpisN", u" *** Suma"_s);
    TabW().setTotalsLabel(u"OpisWpl", u" *** Suma"_s);
    TabN().setWideColumn(u"OpisN", 12); // a receivable is known by it
    TabW().setWideColumn(u"OpisWpl");

    TabN().onCellChanged = [this](_TTabela &grid) { moveDueDate(grid); };
    TabN().grid().OnCellCheck = [](_TTabela &grid) -> FieldVerdict {
        constexpr int wrongValue = 3;
        return grid.FieldSet().GetReal(grid.CurCol()) < 0 ? wrongValue : 0;
    };
    TabN().grid().OnRowCheck = [this, columns = receivables_](_TTabela &grid) mutable {
        columns.fields = grid.FieldSet();
        const Receivable row = columns.read();
        return isTyped(row) ? verdict(checkReceivable(row, code_), grid) : 0;
    };
    TabW().grid().OnCellCheck = [this](_TTabela &grid) { return checkPaymentCell(grid); };
    TabW().grid().OnRowCheck = [this, columns = payments_](_TTabela &grid) mutable {
        columns.fields = grid.FieldSet();
        const Payment row = columns.read();
        return isTyped(row) ? verdict(checkPayment(row, code_), grid) : 0;
    };
}

// --- The calculation code

void RnForm::setCode(const CalcCode &code, const RnTexts &texts, DueDateRule dueDates)
{
    code_ = code;
    dueDateRule_ = dueDates;
    showCode(texts.code);
    TabN().useColumns(receivableColumns(code));
    TabW().useColumns(paymentColumns(code));
    TabN().setTitle(u"&1  "_s + texts.receivables);
    TabW().setTitle(u"&2  "_s + texts.payments);
    TabN().setTotalsLabel(u"TerZ", dueDates == DueDateRule::AnyDay     ? QString()
                                   : dueDates == DueDateRule::CivilLaw ? u"  <UWOP>"_s
                                                                       : u"<UWOP+Sob>"_s);

    NagDok_.SetCaption(NazDok, texts.name);
    NagDok_.SetCaption(DtBr, texts.dateCaption);
    ParDok_->SetFieldHint(DtBr, texts.dateHint);
    ParDok_->ShowField(StPrc, code.interestKind == InterestKind::UM);
    ParDok_->Relayout();
}

// --- Document and form

void RnForm::showDocument(const RnDocument &document)
{
    NagDok_.SetText(NazDok, document.header.NazDok);
    NagDok_.SetDate(DtBr, document.header.DtBr);
    NagDok_.SetReal(StPrc, document.header.StPrc);
    showHeader();
    coefficient_ = document.header.WspPrc;
    showRows(TabN(), receivables_, document.receivables, Results::Hidden);
    showRows(TabW(), payments_, document.payments, Results::Hidden);
}

void RnForm::setDate(PackedDate date)
{
    if (!code_.schedule)
        CalculatorForm::setDate(date);
}

void RnForm::showResults(const RnDocument &document)
{
    showSettled(TabN(), receivables_, document.receivables, u"TerZ");
    if (TabW().takesPart())
        showSettled(TabW(), payments_, document.payments, u"dtWpl");
}

void RnForm::addReceivable(const Receivable &row)
{
    TabN().addRow(shownRows(TabN(), receivables_, {row}, Results::Hidden).front().texts);
}

void RnForm::removeReceivable(const Receivable &row)
{
    for (int number = TabN().grid().DataRows(); number >= 1; --number)
        if (typedRow(TabN(), receivables_, number) == row)
            TabN().grid().DeleteRow(number);
}

double RnForm::agreedRate()
{
    return readHeader().GetReal(StPrc);
}

std::optional<size_t> RnForm::currentReceivable()
{
    return currentTypedRow(TabN(), receivables_);
}

RnDocument RnForm::document()
{
    readHeader();
    RnDocument document;
    document.header.KWF = code_.text();
    document.header.NazDok = StripTrailingBlanks(NagDok_.GetText(NazDok));
    document.header.DtBr = NagDok_.GetDate(DtBr);
    document.header.StPrc = NagDok_.GetReal(StPrc);
    document.header.WspPrc = coefficient_;
    document.receivables = typedRows(TabN(), receivables_);
    document.payments = typedRows(TabW(), payments_);
    return document;
}
