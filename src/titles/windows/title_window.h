// The editor of an enforcement title, for all versions of the form. It works on the title of a
// document, which its owner saves.
#pragma once

#include "titles/title_editor.h"
#include "titles/windows/title_dialog.h"

class PartBar;
class QCheckBox;
class QMenu;
class QMenuBar;
class QToolBar;
class QToolButton;
class TitleHeader;

/// How an export ended, for the status line.
struct ExportReport {
    QString text = {};
    bool isWarning = false;
};

/// What the editor needs besides the title. What is drawn or exported is another's part.
struct TitleSurroundings {
    WindowServices services;
    TPLOAG &tables;
    std::function<void(const _TW1 &title, QWidget *owner)> display = {};
    std::function<void(const _TW1 &title, QWidget *owner)> print = {};
    std::function<ExportReport(const _TW1 &title, QWidget *owner)> exportFile = {};
    TitleDocument document = {};
    /// Gives the title that day, and what its document owes then. Says why when that cannot be.
    std::function<QString(PackedDate date)> changeDate = {};
};

class TFYRT_TWN : public TitleDialog
{
    Q_OBJECT

public:
    TFYRT_TWN(_TW1 &title, const TitleSurroundings &surroundings, QWidget *owner = nullptr);
    ~TFYRT_TWN() override;

    /// Those of the panel.
    const _TSetP &fields() const { return editor_.form.fields; }
    /// Typed values stay in the title, also those that the other form doesn't show.
    void changeKind(ObligorKind kind);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    // --- What this form adds to the editor
    std::function<void()> store() override;
    QStringList missing() override;
    bool isComplete() override;
    void takeOffice(const TaxOffice &office) override;
    void refresh() override;
    void refreshHeader() override;

    // --- Making the window
    static Form formOf(const _TW1 &title);
    void makeCommands();
    QMenuBar *makeMenus();
    QToolBar *makeToolColumn();
    TitleHeader *makeHeader() const;
    QWidget *makePositions();
    void makePositionsGrid();
    void makeLayout();
    void connectPartBar();

    // --- The title and its form
    void showTitle();
    void makePanel();
    void makePartners();
    void makeFieldButtons();
    void placeInPanel();
    std::vector<TitlePosition> typedPositions();
    std::vector<_TSetP> typedPartners();
    void goToPart(int part);

    // --- Checks
    FieldVerdict refused(const std::optional<TitleFault> &fault);
    /// An empty field whose value follows from what is typed elsewhere.
    void fillFromOthers(int n);
    FieldVerdict checkField(_TRPar &panel);
    FieldVerdict checkWholeTitle();
    FieldVerdict checkPosition(_TTabela &grid, bool wholeRow);
    FieldVerdict checkPartner(_TTabela &grid);

    // --- What is shown of it
    void refreshSum();
    void refreshParts();
    void refreshLocks();
    void refreshState();
    void refreshMarks();
    int firstTypedField() const;
    int leastPositions() const;
    void setVisiblePositions(int rows);
    void changeTableSize();

    // --- Commands
    void changeOption(const PartOption &option, bool on);
    void allowPeriods(bool on);
    void TMIRepDtWClick();
    void SBtnTBS_KPPClick();
    void SBtnSearchKPPClick();
    void fieldAccepted(_TRPar &panel);
    QString officeField() const;
    void findLegalBasis(const QString &code);
    void takeLegalBasis(const _opis_TBS &table, bool isTyped);
    void SBtnDelTabNalClick();
    void editCreditor();
    void output(const std::function<void(const _TW1 &, QWidget *)> &routine);
    void exportTitle();
    void addExportOptions();
    void showHelp();
    /// After the form has got values from elsewhere.
    void showFields(QStringView names);

    const TitleSurroundings surroundings_;
    TitleEditor editor_;
    _TSetP positionSet_;
    _TSetP partnerSet_;

    TitleHeader *header_;
    PartBar *partBar_;
    std::vector<int> barParts_;    ///< of the form, by their place on the bar
    _TTabela *partners_ = nullptr; ///< within the panel, when the form has them
    QLabel *partnersTitle_ = nullptr;
    struct FieldButton {
        int field;
        QToolButton *button;
    };
    std::vector<FieldButton> fieldButtons_;
    _TTabela *positions_;
    int visiblePositions_ = 0;
    QCheckBox *CBEditTabNal_;
    QAction *editPeriods_ = nullptr; ///< shows that box
    QMenu *kindMenu_ = nullptr;
    QMenu *optionMenu_ = nullptr;
    QMenu *exportMenu_ = nullptr; ///< within it; a form without exports has none
    bool isLoading_ = false;
};

/// Returns when the window is closed. `Modified` of the title tells whether it was changed.
void EditTW1(_TW1 &title, const TitleSurroundings &surroundings, QWidget *owner);
