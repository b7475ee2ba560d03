// What is typed of a credit that is settled. Its header and its instalments can be locked against
// accidental changes; payments never are.
#pragma once

#include "sn/credit_code.h"
#include "sn/windows/instalment_form.h"

class CreditForm : public InstalmentForm
{
    Q_OBJECT

public:
    /// The working days must outlive the form.
    CreditForm(const CalculatorParts &parts, const Calendar &workDays);

    /// One agreed rate, or the margin on a table.
    void setCode(const CreditCode &code);
    void setLocked(bool isLocked);
    /// Instalments that are due on another day than the schedule says.
    int movedDueDates() const;

Q_SIGNALS:
    void headerAccepted(); ///< a field was left

private:
    void setUpHeader();
    void setUpInstalments(const Calendar &workDays);
    FieldVerdict checkField(_TRPar &panel);
    FieldVerdict checkHeader();
    FieldVerdict checkCell(_TTabela &grid);
    void completeRow(_TTabela &grid);
    void completeHeader() override;
};
