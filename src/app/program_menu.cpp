#include "app/program_menu.h"

#include "app/program.h"
#include "app/start_options.h"
#include "help/windows/help_window.h"
#include "platform/folders.h"
#include "platform/program_info.h"
#include "rates/windows/table_menu.h"
#include "recordfiles/windows/dictionary_menu.h"

#include <QDesktopServices>
#include <QDir>
#include <QUrl>
#include <QUrlQuery>

using namespace Qt::StringLiterals;

ProgramMenu::ProgramMenu(Program &program, QWidget *window)
    : QMenu(window)
    , program_(program)
    , window_(window)
{
    setObjectName(u"PopOPCJE"_s);
    add(u"TMIUserData"_s, u"Dane użytkownika programu (pieczątka)"_s,
        &ProgramMenu::TMIUserDataClick);
    addSeparator();
    add(u"TMiMailToVelt"_s, u"Masz problem/zapytanie  wyślij EMail do VELT"_s,
        &ProgramMenu::TMiMailToVeltClick)
        ->setEnabled(!supportAddress().isEmpty());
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
    connect(this, &QMenu::aboutToShow, dictionaries, &DictionaryMenu::refresh);
    addSeparator();
    add(u"TMIFolderDanych"_s, u"Lokalizacja danych programu"_s, &ProgramMenu::TMIFolderDanychClick);
}

QAction *ProgramMenu::add(const QString &name, const QString &caption, void (ProgramMenu::*click)())
{
    QAction *action = addAction(caption);
    action->setObjectName(name);
    if (click)
        connect(action, &QAction::triggered, this, click);
    else
        action->setEnabled(false);
    return action;
}

/// There is no server yet that most of them could ask.
void ProgramMenu::addUpdateCommands()
{
    add(u"TMIHomePage"_s, u"Strona domowa programu \"Kalkulator odetkowy VELT\""_s,
        &ProgramMenu::TMIHomePageClick)
        ->setEnabled(!homePage().isEmpty());
    add(u"TMIDispHistUpdate"_s,
        u"Wyświetl historię zmian w programie \"Zudivazaro razaduzav VELT\""_s);
    add(u"TMICheckVersionNow"_s, u"Sprawdź teraz czy jest dostępna nowa wersja programu "
                                 "(wymagany jest dostęp do internetu)"_s);
    add(u"TMIDownloadAktVer"_s,
        u"Pobierz aktualną wersję programu \"Zudivazaro razaduzav VELT\""_s);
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
        {u"TMI_Check4TBS"_s, u"Check4TBS"_s,
         u"Sprawdzaj przy uruchamianiu programu czy są dostępne nowe tabele odsetkowe"_s},
    };
    for (const auto &[item, name, caption] : options) {
        QAction *action = addAction(caption);
        action->setObjectName(item);
        action->setCheckable(true);
        action->setChecked(readStartOption(program_.settings, name));
        connect(action, &QAction::toggled, this,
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
    QDesktopServices::openUrl(mail);
}

void ProgramMenu::TMIHomePageClick()
{
    QDesktopServices::openUrl(QUrl(homePage()));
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
            QDesktopServices::openUrl(QUrl::fromLocalFile(existingName(folder)));
            return;
        }
    }
}
