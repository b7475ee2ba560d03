// The window that all calculators are: a document above, its two tables below, and "&OBLICZ". It
// holds the parts together and knows what every calculator does. What is only one calculator's own
// stands in the class that derives from it: see TFYRT_RN.
//
// A derived class makes its form, lists and commands in its constructor and ends it with start().
#pragma once

#include "calculator/calculator_document.h"
#include "calculator/calculator_parts.h"
#include "calculator/document_session.h"
#include "core/dates.h"
#include "toolkit/command_set.h"

#include <QWidget>

class CalculatorBar;
class CalculatorForm;
class DocumentBar;
class DocumentMenu;
class EntryTable;
class OptionalWarnings;
class QMenuBar;
class QToolBar;
class TPLOAG;
class _TKomLineGOX;
class _tabela_odsetek;
struct RateRow;

/// What a settlement comes to, in words.
struct ResultLines {
    QString owed;  ///< above the upper table
    QString paid;  ///< above the lower one
    QString whole; ///< both in one line
    QString told;  ///< on the status line
};

/// A command that shows a text of help/texts.
struct HelpCommand {
    QString name;
    QString text;
    QString topic;
};

class CalculatorWindow : public QWidget, protected CalculatorDocument
{
    Q_OBJECT

public:
    /// Opens another calculator by its name: "C1", "C2".
    using OpenCalculator = std::function<void(QStringView calculator)>;

    ~CalculatorWindow() override;

    /// As the index of documents opens one; with a date it is settled on that day.
    bool OpenFromIndex(const QString &file, PackedDate date = 0);

    // --- For commands that stand in files of their own
    CommandSet &commands() { return commands_; }
    DocumentBar &documentBar() { return *documentBar_; }
    QMenu &tools() { return *tools_; } ///< "Narzędzia"
    void addHelp(const HelpCommand &help);
    const WindowServices &services() const { return services_; }
    TPLOAG &tables() { return tables_; }
    _TKomLineGOX &KomLine() { return *KomLine_; }
    DocumentSession &session() { return *session_; }
    DocumentChanges &changes() { return changes_; }
    /// Of the last calculation; empty without one.
    virtual ResultLines resultLines() = 0;
    /// After an attachment was changed, for one.
    void refresh();

public Q_SLOTS:
    void SBtnObliczClick();

Q_SIGNALS:
    /// Commands that other rooms have added take their state then.
    void refreshed();

protected:
    struct Kind {
        QString name;  ///< as an object: "TFYRT_RN"
        QString title; ///< without the version
        DocumentKind documents;
    };
    /// The tables must outlive the window.
    CalculatorWindow(const Kind &kind, const WindowServices &services, TPLOAG &tables,
                     const OpenCalculator &openCalculator);

    /// What the window is put together from. Commands are named, with blanks between them.
    struct Arrangement {
        CalculatorForm *form = nullptr;
        QWidget *side = nullptr; ///< right of the tables, where there is room for more
        QMenu *view = nullptr;
        QStringView besideMenus = {}; ///< commands that stand in the menu bar itself
        QStringView tools = {};       ///< in the menu "Narzędzia", after what all calculators have
        QMenu *options = nullptr;
        QStringView help = {};         ///< in the menu "Pomoc"
        QStringView attached = {};     ///< beside the name of the document
        QMenu *attachments = nullptr;  ///< of the button "Załączniki"
        QStringView owedCommands = {}; ///< above the upper table, after what all tables have
        QStringView paidCommands = {};
    };
    /// Shows the document that was open last.
    void start(const Arrangement &arrangement);

    // --- What a calculator supplies, beside its document

    /// Settles what is typed. False when a fault was told, or the user stops at a warning; the
    /// settlement before stays then.
    virtual bool makeSettlement() = 0;
    /// Shows in the tables what it comes to.
    virtual void showResults() = 0;
    /// Of its own commands, and of those of all calculators what differs.
    virtual CommandStates commandStates() = 0;
    /// The tables of rates that the settlement charges by. The first is named in the bar.
    virtual std::vector<_tabela_odsetek *> rateTables() = 0;
    /// As the bar states the rate in force.
    virtual QString rateText(const QString &rate) { return rate; }
    /// Of the upper table, when only the essential ones are wanted.
    virtual QString columnsToHide() = 0;

    // --- For them
    /// A new one is the result from now on. It is told, too.
    void showSettlement();
    CalculatorBar &bar() { return *bar_; }
    const CalculatorParts &parts() const { return parts_; }
    void openCalculator(QStringView calculator) { openCalculator_(calculator); }
    /// It hasn't been settled, and the keyboard begins in it.
    void documentShown();
    /// What was calculated is no result any more, and goes from the tables.
    void dropResult();
    /// After another kind of interest was chosen; the window does it when a table has changed.
    void refreshRates();
    void setColumnsHidden(bool areHidden);

    QString heading() const override;
    QString leftOut() const override;
    void closeEvent(QCloseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void addCommands();
    void makeLayout(const Arrangement &arrangement);
    QMenuBar *makeMenus(const Arrangement &arrangement);
    QToolBar *makeToolColumn();
    QWidget *makeHelpStrip();
    void connectParts();
    std::vector<std::vector<RateRow>> presentRates();

    const WindowServices services_;
    TPLOAG &tables_;
    const OpenCalculator openCalculator_;
    ResultState result_;
    DocumentChanges changes_;
    _TKomLineGOX *KomLine_;
    const CalculatorParts parts_;
    CommandSet commands_;
    DocumentSession *session_;
    DocumentMenu *documentMenu_;
    DocumentBar *documentBar_;
    QMenu *tools_ = nullptr;
    CalculatorBar *bar_;
    QWidget *PanHelp1_;
    CalculatorForm *form_ = nullptr;
    std::vector<std::vector<RateRow>> usedRates_; ///< by the last calculation
};
