#include "app/program_menu.h"

#include "app/program.h"
#include "app/start_options.h"
#include "forms/windows/form_designer.h"
#include "help/windows/help_window.h"
#include "platform/folders.h"
#include "platform/program_info.h"
#include "rates/windows/table_menu.h"
#include "recordfiles/windows/dictionary_menu.h"
#include "toolkit/shell.h"
#include "updates/windows/update_commands.h"

#include <QDir>
#include <QUrl>
#include <QUrlQuery>

using namespace Qt::StringLiterals;

ProgramMenu::ProgramMenu(Program &program, UpdateCommands &updates, QWidget *window)
    : QMenu(window)
    , program_(program)
    , updates_(updates)
    , window_(window)
{
    setObjectName(u"PopOPCJE"_s);
    add(u"TMIUserData"_s, u"Dane użytkownika programu (pieczątka)"_s,
        &ProgramMenu::TMIUserDataClick);
    addSeparator();
    add(u"TMiMailToVelt"_s, u"Masz problem/zapytanie  wyślij EMail do VELT"_s,
        &ProgramMenu::TMiMailToVeltClick, supportAddress());
    addSeparator();
    addUpdateCommands();
    addSeparator();
    addStartOptions();
    addSeparator();
    auto *tables = new TableMenu(program.tables, program.services(), window);
    addMenu(tables);
    connect(tables->Info1, &QAction::triggered, this, &ProgramMenu::Info1Click);
    auto *dictionaries = new DictionaryMenu(program.dictionaries, window);
    addMenu(dictionaries);
    add(u"TMIFormDefinitions"_s, u"Definicje formularzy"_s, &ProgramMenu::TMIFormDefinitionsClick);
    connect(this, &QMenu::aboutToShow, dictionaries, &DictionaryMenu::refresh);
    addSeparator();
    add(u"TMIFolderDanych"_s, u"Lokalizacja danych programu"_s, &ProgramMenu::TMIFolderDanychClick);
}

void ProgramMenu::add(const QString &name, const QString &caption, void (ProgramMenu::*click)(),
                      const std::optional<QString> &address)
{
    QAction *action = addAction(caption);
    action->setObjectName(name);
    connect(action, &QAction::triggered, this, click);
    if (address && address->isEmpty()) {
        action->setEnabled(false);
        action->setToolTip(u"Niedostępne: w tej wersji programu nie podano tego adresu."_s);
    }
}

void ProgramMenu::addUpdateCommands()
{
    add(u"TMIHomePage"_s, u"Strona domowa programu \"Kalkulator odetkowy VELT\""_s,
        &ProgramMenu::TMIHomePageClick, homePage());
    const bool hasServer = updates_.hasServer();
    addUpdateCommand(u"TMIDispHistUpdate"_s,
                     u"Wyświetl historię zmian w programie \"Zudivazaro razaduzav VELT\""_s,
                     hasServer, &UpdateCommands::TMIDispHistUpdateClick);
    addUpdateCommand(u"TMICheckVersionNow"_s,
                     u"Sprawdź teraz czy jest dostępna nowa wersja programu "
                     "(wymagany jest dostęp do internetu)"_s,
                     hasServer, &UpdateCommands::TMICheckVersionNowClick);
    addUpdateCommand(u"TMIDownloadAktVer"_s,
                     u"Pobierz aktualną wersję programu \"Zudivazaro razaduzav VELT\""_s, hasServer,
                     &UpdateCommands::TMIDownloadAktVerClick);
    if (updates_.hasSavedVersions()) {
        addUpdateCommand(u"TMIRestoreVersion"_s, u"Przywracanie poprzedniej wersji programu"_s,
                         true, &UpdateCommands::RestorePreviousVersion);
    }
}

void ProgramMenu::addUpdateCommand(const QString &name, const QString &caption, bool isEnabled,
                                   void (UpdateCommands::*click)())
{
    QAction *action = addAction(caption);
    action->setObjectName(name);
    action->setEnabled(isEnabled);
    if (!isEnabled)
        action->setToolTip(noServerHint());
    connect(action, &QAction::triggered, &updates_, click);
}

void ProgramMenu::addStartOptions()
{
    struct StartOption {
        QString item;
        QString name;
        QString caption;
    };
    const StartOption options[] = {
        {u"TMICheck4Update"_s, u"Check4Update"_s,
         u"Sprawdź przy uruchamianiu programu \"Zudivazaro razaduzav VELT\" czy jest dostępna nowa "
         "wersja"_s},
        {u"TMIShowVerInfOnStart"_s, u"ShowVerInfOnStart"_s,
         u"Wyświetl na starcie informacje jakie zmiany zawiera nowa wersja (jeśli jest dostępna)"_s},
        {u"TMIShowSystemMessage"_s, u"SystemMessage"_s,
         u"Wyświetl na starcie informacje systemowe ze strony internetowej programu"_s},
        {u"TMI_Check4TBS"_s, checkTablesOption,
         u"Sprawdzaj przy uruchamianiu programu czy są dostępne nowe tabele odsetkowe"_s},
    };
    const bool hasServer = updates_.hasServer() || newsAddress().isValid();
    for (const auto &[item, name, caption] : options) {
        QAction *action = addAction(caption);
        action->setObjectName(item);
        action->setCheckable(true);
        if (!hasServer && name != checkTablesOption) {
            action->setEnabled(false);
            action->setToolTip(noServerHint());
        }
        // The boxes at the start change them, too.
        connect(this, &QMenu::aboutToShow, action, [this, action, name] {
            action->setChecked(readStartOption(program_.settings, name));
        });
        connect(action, &QAction::triggered, this,
                [this, name](bool on) { writeStartOption(program_.settings, name, on); });
    }
}

void ProgramMenu::TMIUserDataClick()
{
    program_.editUserData(window_);
}

void ProgramMenu::TMiMailToVeltClick()
{
    QUrl mail;
    mail.setScheme(u"mailto"_s);
    mail.setPath(supportAddress());
    QUrlQuery query;
    query.addQueryItem(u"subject"_s, u"VELT-YRT Kalkulator"_s);
    mail.setQuery(query);
    OpenInShell(*program_.prompter, mail);
}

void ProgramMenu::TMIHomePageClick()
{
    OpenInShell(*program_.prompter, QUrl(homePage()));
}

void ProgramMenu::TMIFormDefinitionsClick()
{
    const WindowServices services = program_.services();
    FormDesigner(services, window_).exec();
}

void ProgramMenu::Info1Click()
{
    ShowHelp(u"HelpRateTables"_s, program_.services(), window_);
}

void ProgramMenu::TMIFolderDanychClick()
{
    const DataLocation &folders = program_.folders;
    const int answer = program_.prompter->MessQuestAskOwned(
        window_,
        u"Ścieżka folderów danych: \n\n    %1\n\n"
        "Ścieżka foldera dokumentów kalkulatora (folder DOMOWY):\n\n    %2"_s.arg(
            QDir::toNativeSeparators(folders.dataSetFolder()),
            QDir::toNativeSeparators(folders.homeFolder())),
        u"Lokalizacja danych programu VELT-YRT"_s,
        u"Powrót|Informacja o lokalizacji danych|Przejdź do foldera dokumentów"_s, 1,
        MessageIcon::Information);
    if (answer == 2)
        ShowHelp(u"DataFolderInfo"_s, program_.services(), window_);
    if (answer != 3)
        return;
    for (const QString &folder :
         {folders.homeFolder(), folders.dataSetFolder(), folders.System_Path()}) {
        if (CheckFolderExists(folder)) {
            OpenInShell(*program_.prompter, QUrl::fromLocalFile(existingName(folder)));
            return;
        }
    }
}
