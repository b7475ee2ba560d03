// Fetches the files of a folder on the server, and saves them: definitions of forms, and what
// enforcement titles need besides the program.
#pragma once

#include "platform/files.h"
#include "updates/server_list.h"

#include <QStringList>

class Calendar;

/// What the signed list of the folder, "pliki.lf", names.
ListResult filesOfFolder(const Downloader &downloader, const UpdateServer &folder,
                         const TransferProgress &progress = {});

struct FetchedFile {
    QString name;
    QByteArray bytes;
};
struct FetchedFiles {
    TransferResult transfer = {};
    std::vector<FetchedFile> files = {}; ///< all, or none
};
/// With names given, these alone, and each must be there.
FetchedFiles fetchFolder(const Downloader &downloader, const UpdateServer &folder,
                         const QStringList &names = {}, const TransferProgress &progress = {});

/// A table or a definition of a form that the user has changed stays in a copy beside the new one.
FileProblem saveFetched(const FetchedFile &fetched, const QString &folder,
                        const Calendar &calendar);
