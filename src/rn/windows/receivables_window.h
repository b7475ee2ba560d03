// The receivables calculator: what is owed and what was paid go in, "&OBLICZ" says what is due. Its
// parts stand beside it: the form, the breaks, the session of the document. The window says how a
// document is shown and settled, and what the commands do.
#pragma once

#include "calculator/command_set.h"
#include "calculator/result_state.h"
#include "rates/rate_table.h"
#include "rn/settlement.h"
#include "rn/whole_document.h"
#include "rn/windows/rn_view.h"
#include "toolkit/window_services.h"

#include <QWidget>

class BreaksPanel;
class CalculationBar;
class DocumentBar;
class DocumentMenu;
class DocumentSession;
class DueDateOptions;
class OptionalWarnings;
class QMenu;
class QMenuBar;
class QToolBar;
class RnForm;
class TPLOAG;
class _TKomLineGOX;

class TFYRT_RN : public QWidget
{
    Q_OBJECT

public:
    /// Opens another calculator by its name: "C1", "C2".
    using OpenCalculator = std::function<void(QStringView calculator)>;
    /// The tables must outlive the window. It begins with the document that was open last.
    TFYRT_RN(const WindowServices &services, TPLOAG &tables, const OpenCalculator &openCalculator);
    ~TFYRT_RN() override;

    /// As the index of documents opens one; with a date it is settled on that day.
    bool OpenFromIndex(const QString &file, PackedDate date = 0);
    /// None once something was changed after it.
    const Settlement *result() const { return result_.isCurrent() ? &*settlement_ : nullptr; }

public Q_SLOTS:
    void SBtnObliczClick();

protected:
    bool event(QEvent *event) override;
    void closeEvent(QCloseEvent *event) override;

private:
    static constexpr QStringView optionsKey = u"VELTYRT\\RN_Opcje";

    void makeCommands();
    OptionalWarnings *makeWarnings();
    QMenuBar *makeMenus();
    QMenu *makeViewMenu();
    QMenu *makeOptionsMenu();
    QMenu *makeAttachmentsMenu();
    QMenu *makeSubMenu(QMenu *menu, const QString &name, const QString &title,
                       QStringView commands);
    QToolBar *makeToolColumn();
    QWidget *makeHelpStrip();
    void fillBars();
    void addTo(QWidget *menuOrBar, QStringView names);
    void makeLayout();
    void connectParts();

    // --- The document
    _DokRN1 document();
    void showDocument(const _DokRN1 &document);
    bool isChanged() const;
    void forgetChanges();

    // --- What is shown of it
    void setCode(const CalcCode &code);
    void changeCode(const CalcCode &code);
    void refresh();
    void refreshResultLine();
    void refreshRates();
    _tabela_odsetek &TbOds();

    // --- Steps of "&OBLICZ"
    bool checkRate(const RnDocument &document);
    bool checkDate(const RnDocument &document);
    bool warn();

    // --- Commands
    void CBTbOdsChange(InterestKind kind);
    void ComboBoxSRozlChange(AllocationMode mode);
    void TMIWidokOdpClick();
    void TMIWidokZwrotyClick();
    void switchColumns(bool CalcCode::*columns, bool holdAmounts, void (RnForm::*remove)(),
                       const QString &warning, const QString &question, const QString &caption);
    void TMIWidokLOPClick();
    void SBtnHideColNalClick();
    void SBtnOffTabWplClick();
    void DispTabOdsClick();
    void AcPltExecute();
    void AcDelPltExecute();

    const WindowServices services_;
    TPLOAG &tables_;
    const OpenCalculator openCalculator_;

    ResultState result_;
    CalcCode code_;
    CalcCode savedCode_;
    _DokRN1 document_; ///< as it was opened, with its present attachments
    std::optional<Settlement> settlement_;
    _tabela_odsetek agreedRate_{InterestKind::UM};
    std::vector<RateRow> usedRates_; ///< by the last calculation

    DueDateOptions *dueDates_;
    OptionalWarnings *warnings_;
    CommandSet commands_;
    _TKomLineGOX *KomLine_;
    QWidget *PanHelp1_;
    RnForm *form_;
    BreaksPanel *PanLOP_;
    DocumentSession *session_;
    DocumentMenu *documentMenu_;
    DocumentBar *documentBar_;
    CalculationBar *bar_;
};
