// The indexation calculator: what an old amount is in later money, by the official price indices.
#pragma once

#include "rates/indexed_amount.h"
#include "rates/windows/small_calculator.h"
#include "toolkit/record_grid.h"

class CalculationHistory;
class TPLOAG;

class TFYRT_C2 : public SmallCalculator
{
    Q_OBJECT

public:
    TFYRT_C2(const WindowServices &services, TPLOAG &tables, QWidget *owner = nullptr);

public Q_SLOTS:
    void Clear_Obliczenia() override;

protected:
    void compute() override;
    void inputRefused(const ValueInput &input) override;

protected Q_SLOTS:
    void TBtnHelpClick() override;

private:
    QLayout *makeIndexLine();
    void showIndexed(const IndexedAmount &indexed);

    QLabel *LabLDni_;
    QLabel *LabWskGUS_;
    QLabel *LabWalor_;
    QLabel *LabErr_;
    QLabel *LabLastWskGUS_;
    _TSetP monthFields_;
    _TTabela monthGrid_;
    CalculationHistory *history_;
};
