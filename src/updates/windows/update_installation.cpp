// The way from a version on the server to the running program, and back to an earlier one.
#include "platform/program_info.h"
#include "platform/settings.h"
#include "toolkit/shell.h"
#include "updates/program_copies.h"
#include "updates/windows/beside.h"
#include "updates/windows/restore_dialog.h"
#include "updates/windows/update_commands.h"
#include "updates/windows/update_dialog.h"

#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace
{

const QString checking = u"Sprawdzanie uaktualnienia"_s;
const QString installing = u"Instalowanie nowej wersji programu"_s;
const QString downloading = u"Pobieranie nowej wersji programu"_s;
const QString restoring = u"Przywracanie poprzedniej wersji programu"_s;

// In the settings.
const QString updatePlace = u"VELTYRT\\Aktualizacja"_s;
const QString copiesName = u"Folder kopii programu"_s;
const QString downloadName = u"Plik do usunięcia"_s; ///< once a version of the next date runs
const QString downloadDate = u"Data pobranej wersji"_s;

} // namespace

/// The setup program cannot be removed while it runs, and it may have started this one.
void UpdateCommands::removeInstalledDownload()
{
    TRegistryVELT &settings = services_.settings;
    const QString file = RegReadStrAlt(settings, updatePlace, downloadName);
    if (file.isEmpty() ||
        places_.running.date < TextToDate(RegReadStrAlt(settings, updatePlace, downloadDate)))
        return;
    if (QFile::remove(file) || !QFile::exists(file))
        settings.RemoveValue(updatePlace, downloadName);
}

/// Of earlier versions; the user may have chosen another than is usual.
QString UpdateCommands::copiesFolder() const
{
    const QString chosen = RegReadStrAlt(services_.settings, updatePlace, copiesName);
    return chosen.isEmpty() ? savedVersionsFolder(places_.programFile) : chosen;
}

bool UpdateCommands::hasSavedVersions() const
{
    return !savedVersions(places_.programFile, copiesFolder()).empty();
}

void UpdateCommands::TMIDownloadAktVerClick()
{
    UpdateChoices choices{.downloads = places_.downloads, .copies = copiesFolder()};
    if (places_.canInstall) {
        _RParUpd dialog(choices, services_, window_);
        if (dialog.exec() != QDialog::Accepted)
            return;
        choices = dialog.choices();
        if (choices.makesCopy && choices.copies != copiesFolder())
            services_.settings.WriteStrValue(updatePlace, copiesName, choices.copies);
    }
    const ProgramUpdates::Check check = runBeside(
        window_, services_.prompter, u"Pobieranie informacji o aktualnej wersji programu"_s,
        [this](const TransferProgress &progress) { return updates_.check(progress); });
    const bool onlyChecks = choices.step == UpdateChoices::Check;
    if (check.transfer.state == TransferState::Stopped)
        return;
    if (!check)
        tell(check.transfer.message, onlyChecks ? checking : downloading, MessageIcon::Stop);
    else if (check.isOlder || (onlyChecks && !check.isNewer))
        tellCurrent();
    else if (onlyChecks)
        tell(u"Znaleziono nową wersję programu: %1\r\n\r\n"
             "Aktualna wersja programu     : %2\r\n\r\nDo pobrania wersja programu: %3"_s.arg(
                 program, ProgramVersionText(true), check.list.displayText()),
             checking, MessageIcon::Warning);
    else
        download(check.list, choices);
}

/// Fetches and checks it, and offers to run it when that was chosen.
void UpdateCommands::download(const ServerList &list, const UpdateChoices &choices)
{
    const QString start = u"Nowa wersja programu: %1   - %2"_s.arg(program, list.displayText());
    const ServerFile *setup = ProgramUpdates::setupProgram(list);
    if (!places_.canInstall || !setup) {
        if (places_.downloadPage.isValid())
            OpenInShell(services_.prompter, places_.downloadPage);
        else
            tell(start + u"\r\n\r\nnie może być pobrana. Na serwerze nie ma programu "
                         "instalacyjnego dla tego komputera."_s,
                 downloading, MessageIcon::Stop);
        return;
    }
    const QString folder = QDir::toNativeSeparators(choices.downloads);
    const QString file = QDir(choices.downloads).filePath(setup->name);
    const TransferResult result =
        runBeside(window_, services_.prompter, downloading, [&](const TransferProgress &progress) {
            return updates_.saveSetup(list, file, progress);
        });
    if (result.state == TransferState::Stopped)
        return;
    if (!result) {
        tell(u"%1\r\n\r\nnie może być pobrana i zapisana w folderze: %2\r\n\r\n%3"_s.arg(
                 start, folder, result.message),
             downloading, MessageIcon::Stop);
        return;
    }
    if (choices.step == UpdateChoices::Download) {
        tell(u"%1\r\n\r\nzostała pobrana i zapisana w folderze: %2"_s.arg(start, folder),
             downloading, MessageIcon::Information);
        return;
    }
    const int answer = services_.prompter.MessQuestAskOwned(
        window_,
        u"%1\r\nzostała pobrana i zapisana w folderze: %2\r\n\r\n\r\n"
        "Czy zainstalować pobraną wersję programu ?"_s.arg(start, folder),
        downloading, u"T a k|N i e"_s, 1, MessageIcon::Question, true);
    if (answer == 1)
        install(list, file, choices);
}

/// Without the copy that was wanted the setup program isn't started, nor while a window holds
/// something that cannot be kept. Questions have waited since it was checked, so it is
/// checked again.
void UpdateCommands::install(const ServerList &list, const QString &setupFile,
                             const UpdateChoices &choices)
{
    if (!mayEnd())
        return;
    const QString notInstalled =
        u"Nowa wersja programu: %1   - %2\r\nnie została zainstalowana !"_s.arg(program,
                                                                                list.displayText());
    if (choices.makesCopy &&
        keepProgram(places_.programFile, choices.copies, ProgramVersionText(), services_.calendar)
            .problem) {
        tell(notInstalled + u"\r\n\r\nNie można utworzyć kopii aktualnej wersji programu !"_s,
             installing, MessageIcon::Stop);
        return;
    }
    if (const TransferResult setup = ProgramUpdates::checkSetup(list, setupFile); !setup) {
        tell(notInstalled + u"\r\n\r\n"_s + setup.message, installing, MessageIcon::Stop);
        return;
    }
    if (!places_.startProgram(setupFile)) {
        tell(notInstalled, installing, MessageIcon::Stop);
        return;
    }
    if (choices.removesDownload) {
        services_.settings.WriteStrValue(updatePlace, downloadName, setupFile);
        services_.settings.WriteStrValue(updatePlace, downloadDate, DateToText(list.date));
    }
    Q_EMIT endRequested();
}

void UpdateCommands::RestorePreviousVersion()
{
    TSelectRestoreVersion list(places_.programFile, copiesFolder(), services_, window_);
    if (list.exec() != QDialog::Accepted || !list.selected())
        return;
    const SavedVersion version = *list.selected();
    const QString name = QFileInfo(version.file).fileName();
    const int answer = services_.prompter.MessQuestAskOwned(
        window_,
        u"Po naciśnięciu przycisku \"Dalej\" działanie programu: %1 wersja: %2\r\n"
        " zostanie zakończone.\r\n\r\n"
        "Następnie zostanie zainstalowana i ponownie uruchomiona wersja programu: %3"_s.arg(
            program, ProgramVersionText(true),
            version.versionText.isEmpty() ? name : version.versionText),
        restoring, u"Dalej|Anuluj"_s, 2, MessageIcon::Stop, true);
    if (answer != 1 || !mayEnd())
        return;
    if (replaceProgram(version.file, places_.programFile)) {
        if (places_.startProgram(places_.programFile)) {
            Q_EMIT endRequested();
            return;
        }
        returnReplacedProgram(places_.programFile);
    }
    tell(
        u"Wystąpił błąd podczas przywracania poprzedniej wersji programu: %1 !\r\n\r\n"
        "Plik %2 jest uszkodzony, nie można go uruchomić lub zapisać w folderze programu.\r\nPozostaje wersja: %3"_s
            .arg(program, name, ProgramVersionText(true)),
        restoring, MessageIcon::Stop);
}
