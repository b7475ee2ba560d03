// The bar at the top of the calculator: whose claims are settled, with which interest, how payments
// are spread, and the button that calculates.
#pragma once

#include "rn/calc_code.h"

#include <QWidget>

class QAction;
class QComboBox;
class QLabel;
class QPushButton;
class QToolButton;
class _tabela_odsetek;

class CalculationBar : public QWidget
{
    Q_OBJECT

public:
    /// Their buttons stand behind the lists that they belong to.
    struct Actions {
        QAction *rates;      ///< shows the table of rates
        QAction *allocation; ///< explains the ways of payments
        QAction *schedule;   ///< changes between the document and its repayment schedule
    };
    explicit CalculationBar(const Actions &actions);

    void showCode(const CalcCode &code, const _tabela_odsetek &rates);
    /// The button stands out while there is something to calculate.
    void setResultIsCurrent(bool isCurrent);

Q_SIGNALS:
    void interestChosen(InterestKind kind);
    void modeChosen(AllocationMode mode);
    void SBtnObliczClick();

private:
    QLabel *LabWidok_;
    QLabel *LabWidok1_;
    QLabel *LabStopa_;
    QComboBox *CBTbOds_;
    QToolButton *DispTabOds_;
    QComboBox *ComboBoxSRozl_;
    QPushButton *SBtnOblicz_;
};
