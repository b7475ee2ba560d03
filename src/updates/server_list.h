// The signed list of what a folder on a server has. It comes first: names, sizes and hashes of all
// other files are taken from it, so that nothing the program fetches can be altered on the way.
//
//     7.6                      the version that the files belong to
//     2026.01.12               its date
//     12:30                    its time; may be empty
//     VELTYRT.7.6.inf|812|9f86d081884c7d65...|      name, bytes, SHA-256
#pragma once

#include "core/dates.h"
#include "updates/downloader.h"
#include "updates/update_server.h"
#include "updates/version_number.h"

#include <vector>

struct ServerFile {
    QString name; ///< a plain file name, never a path
    ExpectedFile content;
};

struct ServerList {
    QString versionText = {}; ///< "7.6"
    VersionNumber version = {};
    PackedDate date = 0;
    QString time = {};
    std::vector<ServerFile> files = {};

    /// "7.6 (2026.01.12 12:30)"
    QString displayText() const;
    /// None when the server doesn't have it; case makes no difference.
    const ServerFile *file(const QString &name) const;
};

/// Nothing when a line cannot be read, or a name might lead out of its folder.
std::optional<ServerList> readServerList(const QByteArray &text);

/// What is said of a list that isn't the server's newest.
TransferResult outdated(const QUrl &list);

/// Fetches "NAME" and "NAME.sig", and gives the text only when the signature is right.
TransferResult fetchSigned(const Downloader &downloader, const UpdateServer &server,
                           const QString &name, const TransferProgress &progress = {});

struct ListResult {
    TransferResult transfer;
    ServerList list = {};

    explicit operator bool() const { return bool(transfer); }
};
ListResult fetchServerList(const Downloader &downloader, const UpdateServer &server,
                           const QString &name, const TransferProgress &progress = {});

/// One file of the list, whole and as it was announced.
TransferResult fetchListed(const Downloader &downloader, const UpdateServer &server,
                           const ServerFile &file, const TransferProgress &progress = {});
