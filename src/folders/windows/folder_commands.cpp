#include "folders/windows/folder_commands.h"

#include "attachments/rn_document_file.h"
#include "folders/document_remarks.h"
#include "folders/instalment_files.h"
#include "folders/windows/index_window.h"
#include "folders/windows/summary_window.h"
#include "printouts/instalment_card.h"
#include "printouts/settlement_card.h"
#include "printouts/windows/printout_display.h"
#include "rates/program_tables.h"
#include "rn/windows/receivables_window.h"
#include "sn/windows/instalment_calculator.h"
#include "toolkit/status_line.h"

#include <QFileInfo>
#include <QPointer>

using namespace Qt::StringLiterals;

/// The card of a document as it lies on disk, settled on that day.
static void showCardOf(const QString &file, PackedDate date, TPLOAG &tables,
                       const WindowServices &services, QWidget *owner, _TKomLineGOX &line)
{
    tables.readChanged();
    const LoadedDocument loaded = LoadFromFile(file);
    const SettledDocument settled = loaded.document ? settleOn(*loaded.document, date, tables)
                                                    : SettledDocument{{}, {.text = loaded.problem}};
    if (!settled.settlement) {
        line.ShowError(0, settled.fault.whole());
        return;
    }
    line.ShowWarnings(QStringList(loaded.problem) +
                      remarksOn(*loaded.document, *settled.settlement, date));
    _DokRN_Out card(*settled.settlement, CardSide::Receivables, QFileInfo(file).fileName(), tables,
                    services.printouts);
    card.date = DateToText(date); // instalments are settled on the first day of their period
    ShowPrintout(card.printout(), services, owner);
}

static QString unsavedFile(CalculatorWindow &window)
{
    return window.changes().areThere() ? window.session().currentFile() : QString();
}

/// As all calculators have it; what their files hold is added.
static IndexedCalculator indexed(CalculatorWindow &window, const QString &title,
                                 const QString &extension)
{
    return {.title = title,
            .extension = extension,
            .describe = {},
            .folder = [&window] { return window.session().currentFolder(); },
            .bookmarks = [&window] { return window.session().recentFolders.paths(); },
            .unsaved = [&window] { return unsavedFile(window); },
            .open = [&window](const QString &file,
                              PackedDate date) { return window.OpenFromIndex(file, date); }};
}

/// The index is made when it is first wanted, and kept.
static void addIndex(CalculatorWindow &window, const IndexedCalculator &calculator)
{
    const auto index = std::make_shared<QPointer<TFYRT_DIC>>();
    window.commands().setRoutine(u"TmiDIC"_s, [&window, calculator, index] {
        if (!*index)
            *index = new TFYRT_DIC(calculator, window.services(), &window);
        (*index)->show();
        (*index)->raise();
        (*index)->activateWindow();
    });
}

void addFolderCommands(ReceivablesWindow &window, const QString &title, BenefitKinds kinds)
{
    IndexedCalculator calculator = indexed(window, title, u"vyc"_s);
    calculator.describe = [kinds](const QString &file) { return describeReceivables(file, kinds); };
    calculator.showCard = [&window](const QString &file, PackedDate date, QWidget *owner,
                                    _TKomLineGOX &line) {
        showCardOf(file, date, window.tables(), window.services(), owner, line);
    };
    addIndex(window, calculator);
    window.commands().setRoutine(u"TMiSumDok"_s, [&window, kinds] {
        TFYRT_SUM summaries(window.session().currentFolder(),
                            {u"vyc"_s, kinds, unsavedFile(window)}, window.tables(),
                            window.services(), &window);
        summaries.exec();
        summaries.Done();
    });
}

void addFolderCommands(InstalmentCalculator &window, DebtFields fields)
{
    const bool isCredit = fields == DebtFields::Credit;
    IndexedCalculator calculator =
        indexed(window, u"Skorowidz dokumentów"_s, isCredit ? u"dkk"_s : u"dsn"_s);
    calculator.describe = [fields](const QString &file) { return describeDebt(file, fields); };
    calculator.showCard = [&window, fields](const QString &file, PackedDate date, QWidget *owner,
                                            _TKomLineGOX &line) {
        window.tables().readChanged();
        const LoadedDebt loaded = loadDebt(file, fields);
        const SettledDebt settled = loaded.document
                                        ? settleOn(*loaded.document, date, window.tables())
                                        : SettledDebt{{}, loaded.problem};
        if (!settled.settlement) {
            line.ShowError(0, settled.problem);
            return;
        }
        line.ShowWarnings(QStringList(loaded.problem) +
                          remarksOn(loaded.document->main, *settled.settlement));
        const InstalmentDebt debt = debtOf(*settled.settlement, loaded.document->debtor, fields);
        const _DokSN_Out card(debt, CardSide::Receivables, window.tables(),
                              window.services().printouts);
        ShowPrintout(card.printout(), window.services(), owner);
    };
    addIndex(window, calculator);
}
