// The table of a credit's costs that are paid beside its instalments. The form of schedules has it.
#pragma once

#include "calculator/entry_table.h"
#include "credit/credit_terms.h"

class SeparateCosts : public EntryTable
{
    Q_OBJECT

public:
    explicit SeparateCosts(const CalculatorParts &parts);

    std::vector<CreditCost> costs();
    void setCosts(const std::vector<CreditCost> &costs);
    /// Every row is whole, and none is paid before that day. The first fault is told and gets the
    /// keyboard.
    bool check(PackedDate earliest);

private:
    void SbtnClearTabClick();
    void DelRowClick();
    FieldVerdict checkRow(const _TSetP &row, PackedDate earliest) const;

    const CalculatorParts parts_;
};
