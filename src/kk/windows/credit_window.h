// The calculator of credits that are repaid in instalments: what is overdue, the late interest on
// it, and what the credit costs a year.
#pragma once

#include "credit/annual_cost.h"
#include "sn/credit_code.h"
#include "sn/windows/instalment_calculator.h"

#include <memory>

class CreditForm;
class QComboBox;
class TFYRT_KKHR;

class TFYRT_KK : public InstalmentCalculator
{
    Q_OBJECT

public:
    TFYRT_KK(const WindowServices &services, TPLOAG &tables, const OpenCalculator &openCalculator);
    ~TFYRT_KK() override;

    CreditCode code() const;
    /// Of what was settled; none without a result.
    std::optional<_RRSO> annualCost() const;
    _DokSN1 document() const override;
    InstalmentForm &form() const override;
    ResultLines resultLines() override;

private:
    // --- The document
    Showing load(QByteArrayView text, const QString &fileName) override;
    void showDocument(const _DokSN1 &document) override;
    bool isReadable() override;
    QString leftOut() const override;
    void showCodeOf(const SnHeader &header) override;
    void changeCode(const CreditCode &code);
    void showAgreedRate();

    // --- Its settlement
    CommandStates commandStates() override;
    std::vector<_tabela_odsetek *> rateTables() override;
    _tabela_odsetek &lateRates();

    // --- The lock of header and instalments
    void setLocked(bool isLocked);
    void TmiEditHClick();
    void followTyping();

    // --- The schedule
    void tellSchedule();
    void EnsureScheduleWindow();
    void AcMkHRExecute();
    bool InsertSchedule(const _Harmonogram &schedule);
    void moveDueDates(bool toWorkDays);

    void addCommands();
    void addLists();
    QMenu *makeAttachmentsMenu();
    void SBtnRRSOClick();
    void TBtnHistClick();

    bool isLocked_ = false;
    std::unique_ptr<TFYRT_KKHR> scheduleWindow_; ///< of this document, made on first use

    CreditForm *form_;
    QComboBox *CBTbOds_ = nullptr;
    QComboBox *CBSpRozl_ = nullptr;
};
