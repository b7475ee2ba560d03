// What the papers of a document share: their menu, their buttons, and the creditor whom they name.
#include "attachments/windows/attachment_commands.h"

#include "attachments/windows/attachment_command_state.h"
#include "attachments/windows/changed_papers.h"
#include "calculator/command_menu.h"
#include "calculator/document_bar.h"
#include "parties/windows/party_dialogs.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_command_state.h"

#include <QAction>
#include <QMenu>
#include <QToolBar>

using namespace Qt::StringLiterals;

void addCommand(ReceivablesWindow &window, const Command &command,
                void (*routine)(ReceivablesWindow &))
{
    window.commands().add(command, [&window, routine] { routine(window); });
}

static void editCreditor(ReceivablesWindow &window)
{
    _Wierzyciel creditor;
    Edit(creditor, creditorFile(window.services().dataPath), window.services(), &window);
}

static void editTitleCreditor(ReceivablesWindow &window)
{
    _WierzycielTW creditor;
    Edit(creditor, titleCreditorFile(window.services().dataPath), window.services(), &window);
}

static void editCreditorOfElectronicTitles(ReceivablesWindow &window)
{
    _WierzycielTW creditor;
    EditETW(creditor, titleCreditorFile(window.services().dataPath), window.services(), &window);
}

/// For a right click on the button of a paper. The menu may be another one each time, or none.
static void addPopUpMenu(ReceivablesWindow &window, const QString &button,
                         QMenu *(*menuOf)(ReceivablesWindow &))
{
    QAction *command = window.commands()[button];
    QWidget *place = window.documentBar().attachments().widgetForAction(command);
    place->setContextMenuPolicy(Qt::CustomContextMenu);
    QObject::connect(place, &QWidget::customContextMenuRequested, &window,
                     [&window, command, menuOf] {
                         if (QMenu *menu = menuOf(window))
                             popUp(*menu, *command);
                     });
}

static void refresh(ReceivablesWindow &window)
{
    const RnSituation is = window.situation();
    window.commands()[u"TBtnDec"_s]->setToolTip(is.code.funds == FundMode::CP
                                                    ? u"Pokaż NOTĘ ODSETKOWĄ od kwot zapłaconych"_s
                                                    : u"Pokaż załącznik do decyzji"_s);
    window.commands().apply(attachmentStates(is));
    window.documentBar().closeMenu(is.code.schedule ? u"Załączniki: najpierw wróć do dokumentu "
                                                      "przyciskiem \"Dokument\""_s
                                                    : QString());
}

void addAttachmentCommands(ReceivablesWindow &window)
{
    addCommand(window, {u"TMIAktWierz"_s, u"Dane wierzyciela"_s}, editCreditor);
    addCommand(window, {u"TMIWierzycielTW"_s, u"Oznaczenie wierzyciela"_s}, editTitleCreditor);
    const bool isOfBenefits = !window.offersInterest();
    addCommand(window,
               {u"OznaczWierzETW"_s,
                u"Oznaczenie Wierzyciela i %1 dla Elektroniczego tytułu wykonawczego"_s.arg(
                    isOfBenefits ? u"Beneficjenta"_s : u"Organu obsługującego"_s)},
               editCreditorOfElectronicTitles);
    window.addHelp({u"TMIZalHelp"_s, u"Pomoc"_s, u"HelpAttachments"_s});
    CommandSet &commands = window.commands();
    auto *menu = new QMenu(&window);
    commands.addTo(*menu, u"AcPlt AcDelPlt -");
    addReminder(window, *menu);
    addLiabilityDecision(window, *menu);
    addInstalments(window, *menu);
    addOlderTitles(window, *menu);
    addTitles(window, *menu);
    commands.addTo(*menu, u"- TMIZalHelp");
    addInterestNote(window);
    commands.addTo(window.documentBar().attachments(), u"TBtnDec TBtnHR TBtnUPO TBtnTyt");
    addPopUpMenu(window, u"TBtnHR"_s, menuOfSchedule);
    addPopUpMenu(window, u"TBtnUPO"_s, menuOfReminder);
    window.documentBar().setMenu(menu);
    QObject::connect(&window, &ReceivablesWindow::refreshed, &window,
                     [&window] { refresh(window); });
    QObject::connect(&window, &ReceivablesWindow::debtorChanged, &window,
                     [&window](const _Plt &before) { tellPapersOfDebtor(before, window); });
    refresh(window);
}
