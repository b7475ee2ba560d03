// How the form of a receivables document is built, and how it becomes a document and back.
#include "rn/windows/rn_form.h"

#include "core/text_tools.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"
#include "rn/windows/rn_columns.h"
#include "rn/windows/rn_view.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

enum HeaderField { NazDok = 1, DtBr, StPrc };

RnForm::RnForm(const WorkCalendar &workDays, const WindowServices &services,
               const ResultState &result, const DueDateOptions &dueDates, _TKomLineGOX &statusLine)
    : workDays_(workDays)
    , services_(services)
    , dueDates_(dueDates)
    , statusLine_(statusLine)
    , NagDok_(receivableFields().MakeSubSet(u"NazDok DtBr StPrc"))
    , LabHint_(new QLabel)
    , LabKWF_(new QLabel)
{
    makeHeader();
    makeTables(result);
    LabHint_->setObjectName(u"LabHint"_s);
    LabHint_->setTextFormat(Qt::PlainText);
    LabHint_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    LabKWF_->setObjectName(u"LabKWF"_s);
    for (QLabel *label : {LabHint_, LabKWF_})
        label->setStyleSheet(u"color: %1;"_s.arg(Look::quietText.name()));

    auto *bottom = new QHBoxLayout;
    bottom->addWidget(LabHint_, 1);
    bottom->addWidget(LabKWF_);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Look::gap / 2);
    layout->addWidget(ParDok_);
    layout->addWidget(tables_, 1);
    layout->addLayout(bottom);
    setCode(code_);
}

void RnForm::makeHeader()
{
    NagDok_.SetCaption(NazDok, u"Dokument");
    ParDok_ = new _TRPar(NagDok_, services_.calendar);
    ParDok_->setObjectName(u"ParDok"_s);
    ParDok_->setContentsMargins(0, Look::gap / 2, 0, 0);
    ParDok_->HintLabel = LabHint_;
    ParDok_->SetFieldHint(NazDok, u"Nagłówek dokumentu - opis dokumentu (40 znaków)"_s);
    ParDok_->OnStatusError = [this](int code, const QString &text) {
        statusLine_.ShowError(code, text);
    };
    ParDok_->OnFieldCheck = [this](_TRPar &panel) -> FieldVerdict {
        if (panel.CurrentField() != StPrc || panel.IsFieldEmpty(StPrc) ||
            NagDok_.GetReal(StPrc) >= 0.01)
            return 0;
        statusLine_.ShowError(0, u"Błędna wartość stawki procentowej."_s);
        return 1000;
    };
    for (const int field : {NazDok, DtBr, StPrc}) {
        const auto *box = qobject_cast<QLineEdit *>(ParDok_->input(field));
        connect(box, &QLineEdit::textEdited, this, [this, field] {
            if (field != NazDok)
                Q_EMIT basisChanged();
            Q_EMIT changed();
        });
    }
}

void RnForm::makeTables(const ResultState &result)
{
    auto *owed = new EntryTable(u"NALEŻNOŚCI"_s, allReceivableColumns(), services_, result);
    auto *paid = new EntryTable(u"WPŁAT"_s, allPaymentColumns(), services_, result);
    tables_ = new EntryTables(owed, paid, services_, statusLine_);
    owed->grid().setObjectName(u"TabN"_s);
    paid->grid().setObjectName(u"TabW"_s);
    owed->setTotalsLabel(u"OpisN", u" *** Suma"_s);
    paid->setTotalsLabel(u"OpisWpl", u" *** Suma"_s);
    owed->setWideColumn(u"OpisN");
    paid->setWideColumn(u"OpisWpl");
    for (EntryTable *table : {owed, paid}) {
        _TTabela &grid = table->grid();
        grid.HintLabel = LabHint_;
        grid.OnCellAccepted = [this](_TTabela &accepted) { cellAccepted(accepted); };
        std::vector<QColor> colours;
        for (int col = 1; col <= grid.FieldCount(); ++col)
            colours.push_back(columnColour(grid.FieldSet().GetName(col)));
        table->columnColour = [colours](int col) { return colours[size_t(col - 1)]; };
        connect(table, &EntryTable::changed, this, &RnForm::basisChanged);
        connect(table, &EntryTable::changed, this, &RnForm::changed);
    }

    owed->grid().OnCellCheck = [](_TTabela &grid) -> FieldVerdict {
        constexpr int wrongValue = 3;
        return grid.FieldSet().GetReal(grid.CurCol()) < 0 ? wrongValue : 0;
    };
    owed->grid().OnRowCheck = [this, record = receivableFields()](_TTabela &grid) mutable {
        grid.FieldSet().StoreToLinked(record);
        const Receivable row = receivableFromRecord(record);
        return isTyped(row) ? verdict(checkReceivable(row, code_), grid) : 0;
    };
    paid->grid().OnCellCheck = [this](_TTabela &grid) { return checkPaymentCell(grid); };
    paid->grid().OnRowCheck = [this, record = paymentFields()](_TTabela &grid) mutable {
        grid.FieldSet().StoreToLinked(record);
        const Payment row = paymentFromRecord(record);
        return isTyped(row) ? verdict(checkPayment(row, code_), grid) : 0;
    };

    ParDok_->NextControl = &owed->grid();
    owed->grid().AboveControl = ParDok_->input(NazDok);
}

// --- The calculation code

void RnForm::setHints(EntryTable &table)
{
    _TTabela &grid = table.grid();
    for (int col = 1; col <= grid.FieldCount(); ++col)
        grid.SetColHint(col, columnHint(grid.FieldSet().GetName(col), code_));
}

void RnForm::setCode(const CalcCode &code)
{
    code_ = code;
    LabKWF_->setText(code.text());
    const RnTexts texts = textsOf(code);
    TabN().useColumns(receivableColumns(code));
    TabW().useColumns(paymentColumns(code));
    TabN().setTitle(u"&1  "_s + texts.receivables);
    TabW().setTitle(u"&2  "_s + texts.payments);
    setHints(TabN());
    setHints(TabW());
    const DueDateRule rule = dueDateRule(code);
    TabN().setTotalsLabel(u"TerZ", rule == DueDateRule::AnyDay      ? QString()
                                   : rule == DueDateRule::NoHoliday ? u"  <UWOP>"_s
                                                                    : u"<UWOP+Sob>"_s);

    NagDok_.SetCaption(DtBr, texts.dateCaption);
    ParDok_->SetFieldHint(DtBr, texts.dateHint);
    ParDok_->ShowField(StPrc, code.interestKind == InterestKind::UM);
    ParDok_->Relayout();
}

// --- Document and form

/// The texts of the rows in the columns of a table.
template <typename Row, typename Store>
static std::vector<EntryTable::Row> textsOfRows(const std::vector<Row> &rows, _TSetP columns,
                                                bool withResults, Store store)
{
    std::vector<EntryTable::Row> texts;
    texts.reserve(rows.size());
    for (const Row &row : rows) {
        store(row, columns);
        EntryTable::Row &added = texts.emplace_back();
        added.isMarked = row.ZAZ;
        for (int col = 1; col <= columns.Count(); ++col) {
            const bool isResult = columns.GetDesc(col).State & FieldState::Locked;
            added.texts.append(!isResult     ? columns.GetNonZeroText(col)
                               : withResults ? columns.GetText(col)
                                             : QString());
        }
    }
    return texts;
}

void RnForm::showRows(const RnDocument &document, bool withResults)
{
    _TSetP receivable = receivableFields();
    TabN().setRows(textsOfRows(document.receivables, TabN().grid().FieldSet(), withResults,
                               [&](const Receivable &row, _TSetP &columns) {
                                   if (toRecord(document.header, row, receivable))
                                       receivable.LoadSubSet(columns);
                               }));
    _TSetP payment = paymentFields();
    TabW().setRows(textsOfRows(document.payments, TabW().grid().FieldSet(), withResults,
                               [&](const Payment &row, _TSetP &columns) {
                                   if (toRecord(row, payment))
                                       payment.LoadSubSet(columns);
                               }));
}

void RnForm::showDocument(const RnDocument &document)
{
    NagDok_.SetText(NazDok, document.header.NazDok);
    NagDok_.SetDate(DtBr, document.header.DtBr);
    NagDok_.SetReal(StPrc, document.header.StPrc);
    ParDok_->RecordToControlsNoZeros();
    coefficient_ = document.header.WspPrc;
    showRows(document, false);
}

void RnForm::showResults(const RnDocument &document)
{
    showRows(document, true);
}

/// The rows in which something was typed.
template <typename Row, typename Load>
static std::vector<Row> rowsOf(const _TTabela &grid, _TSetP record, Load load)
{
    std::vector<Row> rows;
    _TSetP columns = grid.FieldSet();
    for (int row = 1; row <= grid.DataRows(); ++row) {
        for (int col = 1; col <= columns.Count(); ++col)
            columns.SetText(col, grid.rows().cell(col, row));
        columns.StoreToLinked(record);
        Row typed = load(record);
        typed.ZAZ = grid.RowIsMarked(row);
        if (isTyped(typed))
            rows.push_back(std::move(typed));
    }
    return rows;
}

RnDocument RnForm::document()
{
    ParDok_->ControlsToRecord();
    RnDocument document;
    document.header.KWF = code_.text();
    document.header.NazDok = StripTrailingBlanks(NagDok_.GetText(NazDok));
    document.header.DtBr = NagDok_.GetDate(DtBr);
    document.header.StPrc = NagDok_.GetReal(StPrc);
    document.header.WspPrc = coefficient_;
    document.receivables =
        rowsOf<Receivable>(TabN().grid(), receivableFields(), receivableFromRecord);
    document.payments = rowsOf<Payment>(TabW().grid(), paymentFields(), paymentFromRecord);
    return document;
}

bool RnForm::isModified() const
{
    return ParDok_->Modified() || TabN().isModified() || TabW().isModified();
}

void RnForm::forgetChanges()
{
    ParDok_->ClearModified();
    TabN().forgetChanges();
    TabW().forgetChanges();
}

ResultSums RnForm::sums(bool hasBreaks) const
{
    const auto total = [](EntryTable &table, QStringView column) {
        return table.grid().rows().ColTotals(table.grid().FieldSet().FindField(column));
    };
    return {.principalDue = total(TabN(), u"kwt3"),
            .interestDue = total(TabN(), u"kwt4"),
            .totalDue = total(TabN(), u"kwt5"),
            .settled = total(TabW(), u"kwtWplRozl"),
            .interestPaid = total(TabW(), u"kwtWplOds"),
            .overpayment = total(TabW(), u"kwtWplNad"),
            .hasBreaks = hasBreaks};
}

void RnForm::setDate(PackedDate date)
{
    ParDok_->SetFieldText(DtBr, DateToText(date));
}

void RnForm::goToName()
{
    ParDok_->FocusField(NazDok);
}

void RnForm::goToDate()
{
    ParDok_->FocusField(DtBr);
}

void RnForm::goToFirstCell()
{
    TabW().grid().GoToCell(1, 1);
    TabN().grid().GoToCell(1, 1);
    TabN().grid().setFocus();
}
