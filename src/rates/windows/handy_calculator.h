// The handy calculator: the interest on one amount, with breaks for arrears and at a part of the
// rates for credits. What it held is there again the next time.
#pragma once

#include "rates/handy_interest.h"
#include "rates/rate_table.h"
#include "rates/windows/small_calculator.h"
#include "toolkit/record_grid.h"

class BreakTable;
class CalculationHistory;
class TPLOAG;
class QComboBox;
class QPushButton;

class TFYRT_C1 : public SmallCalculator
{
    Q_OBJECT

public:
    TFYRT_C1(const WindowServices &services, TPLOAG &tables, const QString &deskFolder,
             QWidget *owner = nullptr);
    /// Saves what the window holds.
    ~TFYRT_C1() override;

public Q_SLOTS:
    void Clear_Obliczenia() override;

protected:
    void compute() override;

protected Q_SLOTS:
    void TBtnHelpClick() override;

private Q_SLOTS:
    void CBTbOdsChange();
    void CBTNOdsChange();
    void DispTabOdsClick();
    void AktTabOdsClick();
    void SBtnClearClick();

private:
    QLayout *makeKindLines();
    QLayout *makeBottomLine();

    InterestKind kind() const;
    DebtType type() const;
    const _tabela_odsetek &rates() const;
    void ApplyKind();
    /// Keeps the number of the rate box, which shows one of two.
    void takeRate();

    SingleAmount debt();
    void showInterest(const SingleAmount &debt, const HandyInterest &interest);
    void offerToHistory(const SingleAmount &debt, const HandyInterest &interest);

    void LoadDesk();
    FileProblem SaveDesk();

    QString deskFile_;
    _tabela_odsetek fixedRates_{InterestKind::UM};
    double coefficient_ = 100; ///< percent of the rates that a credit bears
    double fixedRate_ = 0;
    bool showsFixedRate_ = false;

    QComboBox *CBTbOds_;
    QComboBox *CBTNOds_;
    QLabel *LabStopa_;
    QPushButton *AktTabOds_;
    ValueInput *rate_;

    QLabel *LabLDni_;
    QLabel *LabKwt_;
    QLabel *LabOds_;
    QLabel *LabRazem_;

    BreakTable *breaks_;
    _TSetP resultFields_;
    _TTabela resultGrid_;
    CalculationHistory *history_;
};
