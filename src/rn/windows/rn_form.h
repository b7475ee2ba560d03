// What is typed of a receivables document. The form becomes a document and back, and knows what may
// be typed. It calculates nothing.
#pragma once

#include "calculator/calculator_form.h"
#include "core/row_columns.h"
#include "rn/entry_checks.h"
#include "rn/windows/rn_view.h"

class DueDateOptions;
class WorkCalendar;

class RnForm : public CalculatorForm
{
    Q_OBJECT

public:
    RnForm(const WorkCalendar &workDays, const CalculatorParts &parts,
           const DueDateOptions &dueDates);

    EntryTable &TabN() const { return owed(); }
    EntryTable &TabW() const { return paid(); }

    /// Columns and captions follow the code. What stands in columns that it doesn't have is kept.
    void setCode(const CalcCode &code, const RnTexts &texts, DueDateRule dueDates);
    void showDocument(const RnDocument &document);
    /// The rows of the document with what was calculated. The header stays.
    void showResults(const RnDocument &document);
    // For commands. The keyboard stays where it is.
    void addReceivable(const Receivable &row);
    void removeReceivable(const Receivable &row); ///< unless it was corrected
    double agreedRate();                          ///< as typed, in percent a year
    /// Without breaks and results.
    RnDocument document();
    /// The place of the current row among the document's receivables; none in an empty row.
    std::optional<size_t> currentReceivable();

    bool check() override;
    /// Instalments are settled from the beginning of their period, which stays.
    void setDate(PackedDate date) override;

private:
    void setUpTables();

    FieldVerdict verdict(const std::optional<EntryFault> &fault, const _TTabela &grid);
    FieldVerdict checkPaymentCell(_TTabela &grid);
    void moveDueDate(_TTabela &grid);

    const WorkCalendar &workDays_;
    const DueDateOptions &dueDates_;
    DueDateRule dueDateRule_ = DueDateRule::AnyDay;
    CalcCode code_;
    RowColumns<Receivable> receivables_;
    RowColumns<Payment> payments_;
    double coefficient_ = 0; ///< of the document; the header has no field for it
};
