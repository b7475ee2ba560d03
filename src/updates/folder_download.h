// Fetches the files of a folder on the server: definitions of forms, and what enforcement titles
// need besides the program. Whoever asks for them saves them.
#pragma once

#include "updates/server_list.h"

#include <QStringList>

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
