#include "updates/folder_download.h"

#include "platform/backup_copy.h"

using namespace Qt::StringLiterals;

ListResult filesOfFolder(const Downloader &downloader, const UpdateServer &folder,
                         const TransferProgress &progress)
{
    return fetchServerList(downloader, folder, u"pliki.lf"_s, progress);
}

FetchedFiles fetchFolder(const Downloader &downloader, const UpdateServer &folder,
                         const QStringList &names, const TransferProgress &progress)
{
    const ListResult listed = filesOfFolder(downloader, folder, progress);
    if (!listed)
        return {listed.transfer};
    std::vector<ServerFile> wanted;
    if (names.isEmpty())
        wanted = listed.list.files;
    for (const QString &name : names) {
        const ServerFile *file = listed.list.file(name);
        if (!file)
            return {{TransferState::NoFile, u"Na serwerze nie ma pliku: "_s + name}};
        wanted.push_back(*file);
    }
    FetchedFiles fetched;
    for (const ServerFile &file : wanted) {
        TransferResult result = fetchListed(downloader, folder, file, progress);
        if (!result)
            return {result};
        fetched.files.push_back({file.name, std::move(result.bytes)});
    }
    return fetched;
}

FileProblem saveFetched(const FetchedFile &fetched, const QString &folder, const Calendar &calendar)
{
    const QString file = existingName(folder + u'/' + fetched.name);
    const bool isUsers = file.endsWith(".tbs"_L1, Qt::CaseInsensitive) ||
                         file.endsWith(".frm"_L1, Qt::CaseInsensitive);
    if (isUsers && CheckFileExists(file) && readFile(file).bytes != fetched.bytes)
        if (const FileProblem problem = BackupCopy(file, folder, {}, calendar).problem)
            return problem;
    return writeFile(file, fetched.bytes);
}
