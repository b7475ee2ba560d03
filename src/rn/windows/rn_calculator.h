// What tells the calculators of receivables documents apart. Their window asks here, and never
// which calculator it is.
#pragma once

#include "calculator/calculator_window.h"
#include "rn/settlement.h"
#include "rn/windows/examples.h"
#include "rn/windows/rn_view.h"

struct RnCalculator {
    QString name;    ///< of the window as an object: "TFYRT_RN"
    QString title;   ///< of the window
    QString options; ///< sub-key of its settings
    DocumentKind documents;

    /// To choose from. Those of public law have a menu of their own beside others.
    std::span<const RnView> views;
    bool offersInterest; ///< and ways of payments; otherwise they are always the same
    CalcCode (*inView)(CalcCode code, const RnView &view);
    CalcCode (*openedCode)(QStringView text);
    /// A document that would be shown by another code than its own is opened after a question, and
    /// as a new one.
    bool asksBeforeOtherCodes;
    DueDateRule (*dueDateRule)(const CalcCode &code);

    RnTexts (*texts)(const CalcCode &code);
    /// Which an attachment documents.
    QString decision = QStringLiteral("DECYZJA ustalająca zobowiązanie");
    QString allocationHelp;        ///< the topic that tells how payments are spread
    std::vector<HelpCommand> help; ///< of its own
    std::span<const RnExample> examples;
    /// As the warning names the table of rates that the user has changed: in its caption, in its
    /// text, and where it is chosen.
    struct {
        QString inCaption;
        QString inText;
        QString inMenu;
    } usersTable;
};
