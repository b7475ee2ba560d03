// New versions of the program: whether there is one, what it changes, and its file. Every answer
// rests on the signed list of the update server. Blocks; windows let it run beside them.
#pragma once

#include "updates/server_list.h"

struct RunningVersion {
    VersionNumber version = {};
    PackedDate date = 0;

    /// That of this program.
    static RunningVersion ofThisProgram();
};

class ProgramUpdates
{
public:
    ProgramUpdates(UpdateServer server, RunningVersion running)
        : server_(std::move(server))
        , running_(running)
        , downloader_(server_.plainAllowed)
    {
    }

    struct Check {
        TransferResult transfer; ///< how the question went
        ServerList list = {};
        // Neither an older version nor an older date is ever offered.
        bool isNewer = false;
        bool isOlder = false;

        explicit operator bool() const { return bool(transfer); }
    };
    Check check(const TransferProgress &progress = {}) const;

    struct Notes {
        TransferResult transfer;
        QStringList lines = {};

        explicit operator bool() const { return bool(transfer); }
    };
    /// What the version of the list changes.
    Notes notes(const ServerList &list, const TransferProgress &progress = {}) const;
    /// Of all versions, the newest first. A file that cannot be read leaves its part out.
    Notes history(const TransferProgress &progress = {}) const;

    /// The setup program of the list; nothing when the server has none.
    static const ServerFile *setupProgram(const ServerList &list);
    TransferResult saveSetup(const ServerList &list, const QString &file,
                             const TransferProgress &progress = {}) const;
    /// Whether a file that was saved before is still the setup program of the list.
    static TransferResult checkSetup(const ServerList &list, const QString &file);

private:
    UpdateServer server_;
    RunningVersion running_;
    Downloader downloader_;
};
