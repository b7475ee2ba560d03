#include "folders/windows/folder_commands.h"

#include "folders/windows/index_window.h"
#include "folders/windows/summary_window.h"
#include "printouts/settlement_card.h"
#include "printouts/windows/printout_display.h"
#include "rn/rn_document_file.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/prompter.h"

#include <QFileInfo>
#include <QPointer>

using namespace Qt::StringLiterals;

/// The card of a document as it lies on disk, settled on that day.
static void showCardOf(const QString &file, PackedDate date, const Profile &profile, TPLOAG &tables,
                       const WindowServices &services, QWidget *owner)
{
    const LoadedDocument loaded = LoadFromFile(file);
    const auto settled =
        loaded.document ? settleOn(*loaded.document, date, profile, tables) : std::nullopt;
    if (!settled) {
        const QString problem = loaded.problem.isEmpty()
                                    ? u"Nie znaleziono tabeli stóp procentowych"_s
                                    : loaded.problem;
        services.prompter.MsgBoxError(problem, {}, u"Karta rozliczenia"_s);
        return;
    }
    const _DokRN_Out card(*settled, CardSide::Receivables, QFileInfo(file).fileName(), tables,
                          services.printouts);
    ShowPrintout(card.printout(), services, owner);
}

void addFolderCommands(ReceivablesWindow &window, const QString &title, BenefitKinds kinds,
                       const Profile &profile)
{
    const auto index = std::make_shared<QPointer<TFYRT_DIC>>();
    window.commands().setRoutine(u"TmiDIC"_s, [&window, title, kinds, profile, index] {
        if (!*index) {
            IndexedCalculator calculator{
                .title = title,
                .extension = u"vyc"_s,
                .describe = [kinds](const QString &file) { return describeReceivables(file, kinds); },
                .folder = [&window] { return window.session().currentFolder(); },
                .bookmarks = [&window] { return window.session().recentFolders.paths(); },
                .open = [&window](const QString &file, PackedDate date) {
                    return window.OpenFromIndex(file, date);
                },
                .showCard = [&window, profile](const QString &file, PackedDate date, QWidget *owner) {
                    showCardOf(file, date, profile, window.tables(), window.services(), owner);
                }};
            *index = new TFYRT_DIC(std::move(calculator), window.services(), &window);
        }
        (*index)->show();
        (*index)->raise();
        (*index)->activateWindow();
    });
    window.commands().setRoutine(u"TMiSumDok"_s, [&window, kinds, profile] {
        TFYRT_SUM summaries(window.session().currentFolder(), {u"vyc"_s, kinds, profile},
                            window.tables(), window.services(), &window);
        summaries.exec();
        summaries.Done();
    });
}
