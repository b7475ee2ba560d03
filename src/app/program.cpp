#include "app/program.h"

#include "app/start_options.h"
#include "attachments/document_texts.h"
#include "parties/obligor_kinds.h"
#include "parties/windows/party_dialogs.h"
#include "platform/folders.h"
#include "platform/program_info.h"
#include "print/unsaved_texts.h"

#include <QApplication>
#include <QDir>

using namespace Qt::StringLiterals;

static QString shown(const QString &path)
{
    return QDir::toNativeSeparators(path);
}

static QString userDataFile(const DataLocation &folders)
{
    return folders.DeskFolderPath() + u"/UserData.txt"_s;
}

Program::Program(std::unique_ptr<Prompter> prompterToOwn, const TRegistryVELT &settingsToUse,
                 const DataPlaces &places, bool traces)
    : prompter(std::move(prompterToOwn))
    , settings(settingsToUse)
    , folders(places)
    , tables(clock)
    , recordFiles(folders.tablesFolder())
    , dictionaries(recordFiles, services(), &tables.dictionaries)
    , traces_(traces)
{
    recordFiles.OnReport = [this](const QString &report) {
        // A table may find it while it is being drawn, when no box can open.
        QMetaObject::invokeMethod(
            qApp,
            [this, report] {
                prompter->MessQuestAskOwned(QApplication::activeWindow(), report,
                                            u"  ! Błąd bazy danych "_s, u"Dalej"_s, 1,
                                            MessageIcon::Error);
            },
            Qt::QueuedConnection);
    };
    TraceMessage(u"1. Start programu"_s);
    TraceMessage(u"2. Parametry systemu: \n    System_Data_Path: %1\n    System_Path: %1\n"
                 "    UserProfile: %2\n    LocalAppData: %3"_s.arg(
                     shown(folders.System_Path()), shown(QDir::homePath()),
                     qEnvironmentVariable("LOCALAPPDATA")));

    const QString dataSet = folders.dataSetFolder();
    TraceMessage(u"3.1 Sprawdzanie foldera: "_s + shown(dataSet));
    const bool isFirstStart = !CheckFolderExists(dataSet);
    if (const FileProblem problem = folders.CreateDataSetFolders()) {
        TraceMessage(u"3.4 Nie utworzono foldera: "_s + shown(problem.name));
        startProblems_ += u"Nie można utworzyć folderu danych, więc nic nie zostanie zapisane:"_s;
        startProblems_ += shown(problem.name);
    } else if (isFirstStart) {
        TraceMessage(u"3.2 Utworzono folder: "_s + shown(folders.System_Path()));
        TraceMessage(u"3.3 Utworzono folder: "_s + shown(dataSet));
    }

    startProblems_ += tables.LoadTables(folders.tablesFolder());
    RegisterObligorKindDictionary(tables.dictionaries);
    const auto takeDocumentTexts = [this] { InitDocTextTemplates(tables); };
    takeDocumentTexts();
    QObject::connect(&tables, &TPLOAG::tablesChanged, &tables, takeDocumentTexts);
    QObject::connect(&tables, &TPLOAG::changesDoubted, &tables, [this](const QStringList &told) {
        prompter->MsgBoxWarning(told.join(u'\n'), {}, programTitle());
    });
    TraceMessage(u"4. Utworzono tabele systemowe odsetek (TBS)"_s);

    TraceMessage(u"5. Sprawdzanie danych użytkownika"_s);
    const auto load = [this](auto &party, const QString &name) {
        KeptFile file(name);
        const FileProblem problem = party.Load(file);
        const QString told = problem ? problem.message() : file.warning;
        if (!told.isEmpty())
            startProblems_ += told;
    };
    load(userData, userDataFile(folders));
    userData.BuildStampLines(printouts);
    QObject::connect(&tables, &TPLOAG::newestWanted, &tables, [this] { readChangedUserData(); });
    // Whoever needs the creditor reads him; that it fails is told now.
    _Wierzyciel creditor;
    load(creditor, creditorFile(folders.path()));
    _WierzycielTW titleCreditor;
    load(titleCreditor, titleCreditorFile(folders.path()));

    TraceMessage(u"6. Sprawdzanie parametrów startowych w Rejestrze"_s);
    completeStartOptions(settings);
    for (const QString &file : takeUnsavedTexts(settings))
        startProblems_ +=
            u"Tekst, którego nie zapisano przed zamknięciem systemu, jest w pliku:\n\n    "_s +
            shown(file) + u'\n';
    // A table that was saved hides the rates that a later version brings.
    const QStringList missing = tables.missingRates();
    if (!missing.isEmpty() && readStartOption(settings, checkTablesOption))
        startProblems_ +=
            u"W tabelach, które zapisał użytkownik, brakuje stóp programu:\n\n    %1\n\n"
            "Odsetki naliczane są według tabel użytkownika. Dopisz do nich brakujące stopy, albo "
            "przywróć tabele programu:\n"
            "\"Opcje\" -> \"Tabele stóp procentowych i parametrów\".\n\n"
            "Jeśli tak ma być, wyłącz w menu \"Opcje\" sprawdzanie tabel przy uruchamianiu."_s.arg(
                missing.join(u"\n    "));
}

WindowServices Program::services()
{
    return {*prompter, tables.calendar(), settings, folders.path(), printouts, &dictionaries};
}

void Program::editUserData(QWidget *owner)
{
    if (Edit(userData, userDataFile(folders), services(), owner))
        userData.BuildStampLines(printouts);
}

/// A colleague who shares the folder may have another bank account for the next letter. What is
/// damaged or away leaves the present one.
void Program::readChangedUserData()
{
    KeptFile file(userDataFile(folders));
    _UserData saved;
    if (saved.Load(file) || !file.warning.isEmpty() || !CheckFileExists(file.name()))
        return;
    userData = std::move(saved);
    userData.BuildStampLines(printouts);
}

void Program::tellStartProblems(QWidget *owner)
{
    if (!startProblems_.isEmpty())
        prompter->MessQuestAskOwned(owner, startProblems_.join(u'\n'), programTitle(), u"Dalej"_s,
                                    1, MessageIcon::Warning);
}

void Program::TraceMessage(const QString &text)
{
    if (traces_)
        prompter->MessQuestAsk(text, programTitle(), u"Dalej"_s, 1, MessageIcon::Information);
}
