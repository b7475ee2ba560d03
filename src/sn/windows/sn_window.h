// The calculator of debts that are repaid in instalments to a municipality: the price of real
// estate, a compensation to be returned, a betterment levy.
#pragma once

#include "rates/rate_table.h"
#include "sn/sn_code.h"
#include "sn/windows/instalment_calculator.h"
#include "sn/windows/instalment_terms_dialog.h"

class QComboBox;
class SnForm;

class TFYRT_sn : public InstalmentCalculator
{
    Q_OBJECT

public:
    TFYRT_sn(const WindowServices &services, TPLOAG &tables, const OpenCalculator &openCalculator);

    SnCode code() const;
    /// By which the interest on the capital is charged.
    _tabela_odsetek &TbOds();
    InstalmentForm &form() const override;

private:
    // --- Its settlement
    CommandStates commandStates() override;
    std::vector<_tabela_odsetek *> rateTables() override;
    bool warn() override;
    InstalmentRates rates();
    /// As papers name those of the capital.
    QString ratesTitle() const;

    // --- The view
    void showCodeOf(const SnHeader &header) override;
    void showDocument(const _DokSN1 &document) override;
    void setCode(const SnCode &code);
    void changeCode(const SnCode &code);
    QMenu *makeViewMenu();
    QMenu *makeOptionsMenu();
    QMenu *makeAttachmentsMenu();
    OptionalWarnings *makeWarnings();
    void addCommands();
    void addLists();

    // --- Commands
    TypedInstalments offeredInstalments(const SnHeader &header) const;
    void AcMkHRExecute(bool withPreview);
    void InsertSchedule(Typed &document, const InstalmentTerms &terms);
    void TBtnHistClick();

    _tabela_odsetek rates_{InterestKind::NO};
    TypedInstalments typedInstalments_; ///< last; amounts and dates for this document

    OptionalWarnings *warnings_;
    SnForm *form_;
    QComboBox *CBTbOds_ = nullptr;
    QComboBox *CBOdsKAP_ = nullptr;
};
