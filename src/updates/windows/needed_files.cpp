#include "updates/windows/needed_files.h"

#include "platform/files.h"
#include "toolkit/prompter.h"
#include "updates/folder_download.h"
#include "updates/windows/beside.h"

#include <QDir>

#include <algorithm>

using namespace Qt::StringLiterals;

bool NeededFiles::areHere() const
{
    return std::ranges::all_of(
        names, [this](const QString &name) { return CheckFileExists(localFolder + u'/' + name); });
}

std::optional<bool> fetchNeeded(const NeededFiles &files, const WindowServices &services,
                                QWidget *owner, const UpdateServer &server)
{
    Prompter &prompter = services.prompter;
    if (files.areHere()) {
        if (!prompter.MsgBoxYesNo(u"W folderze: "_s + QDir::toNativeSeparators(files.localFolder) +
                                      files.present,
                                  u"Czy pobrać ponownie pliki z serwera VELT ?"_s, files.caption))
            return {};
    } else if (!prompter.MsgBoxYesNo(files.question.section(u'\n', 0, 0),
                                     files.question.section(u'\n', 1), files.caption)) {
        return false;
    }
    UpdateServer folder = server;
    folder.folder = server.file(files.serverFolder);
    folder.memory = &services.settings;
    const Downloader downloader(server.plainAllowed);
    const FetchedFiles fetched =
        runBeside(owner, prompter, files.caption.trimmed(), [&](const TransferProgress &progress) {
            return fetchFolder(downloader, folder, files.names, progress);
        });
    if (!fetched.transfer) {
        prompter.MsgBoxError(fetched.transfer.message, {}, files.caption);
        return false;
    }
    QDir().mkpath(files.localFolder);
    return std::ranges::all_of(fetched.files, [&](const FetchedFile &file) {
        return prompter.ReportIOError(saveFetched(file, files.localFolder, services.calendar));
    });
}
