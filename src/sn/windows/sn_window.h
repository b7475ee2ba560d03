// The calculator of debts that are repaid in instalments to a municipality: the price of real
// estate, a compensation to be returned, a betterment levy.
#pragma once

#include "calculator/calculator_window.h"
#include "rates/rate_table.h"
#include "sn/instalment_settlement.h"
#include "sn/sn_code.h"
#include "sn/sn_document_file.h"
#include "sn/windows/instalment_terms_dialog.h"

class QComboBox;
class SnForm;

class TFYRT_sn : public CalculatorWindow
{
    Q_OBJECT

public:
    TFYRT_sn(const WindowServices &services, TPLOAG &tables, const OpenCalculator &openCalculator);

    /// None once something was changed after it.
    const InstalmentSettlement *result() const;
    /// What is shown, with all attachments.
    _DokSN1 document();
    const SnCode &code() const { return code_; }
    /// By which the interest on the capital is charged.
    _tabela_odsetek &TbOds();
    SnForm &form() { return *form_; }
    ResultLines resultLines() override;

private:
    // --- The document
    std::optional<QByteArray> write(WriteFor purpose) override;
    Showing load(QByteArrayView text, const QString &fileName) override;
    void clear() override;
    bool isEmpty() override;
    bool isReadable() override;
    void showCopy(const QStringList &lines, const QString &caption) override;
    void showDocument(const _DokSN1 &document);

    // --- Its settlement
    bool mayCalculate() override;
    void calculate() override;
    CommandStates commandStates() override;
    std::vector<_tabela_odsetek *> rateTables() override;
    QString columnsToHide() override;
    bool warn();
    InstalmentRates rates();

    // --- The view
    void setCode(const SnCode &code);
    void changeCode(const SnCode &code);
    QMenu *makeViewMenu();
    QMenu *makeOptionsMenu();
    QMenu *makeAttachmentsMenu();
    OptionalWarnings *makeWarnings();
    void addCommands();
    void addLists();

    // --- Commands
    void AcMkHRExecute(bool withPreview);
    bool ConfirmReplaceInstalments();
    void InsertSchedule(const std::vector<Instalment> &instalments, const InstalmentTerms &terms);
    void TMIPrzykladClick(const _DokSN &example);
    void TBtnHistClick();
    void AcPltExecute();

    SnCode code_;
    _DokSN1 document_; ///< as it was opened, with its present attachments
    std::optional<InstalmentSettlement> settlement_;
    _tabela_odsetek agreedRate_{InterestKind::UM};
    TypedInstalments typedInstalments_;

    OptionalWarnings *warnings_;
    SnForm *form_;
    QComboBox *CBTbOds_ = nullptr;
    QComboBox *CBOdsKAP_ = nullptr;
};
