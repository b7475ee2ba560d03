// Fetches files from a server: whole, within a limit of size and time, and never over what is there
// before all of it has arrived and been checked. Knows nothing of windows; it blocks, so windows
// let it run beside them and stop it through its progress.
#pragma once

#include <QByteArray>
#include <QString>
#include <QUrl>

#include <functional>

/// How a transfer ended. Callers tell by it what to say.
enum class TransferState {
    Done = 0,
    NotStarted = 10, ///< the system's library refused
    NoConnection = 20,
    UnknownServer = 21,
    Refused = 22, ///< the server wants a login, or isn't who it says it is
    NoFile = 32,
    Stopped = 41, ///< by the user
    Damaged = 42, ///< cut short, too large, or not what was announced
    NotWritten = 43,
};

struct TransferResult {
    TransferState state = TransferState::Done;
    QString message = {}; ///< a sentence for the user; empty when all went well
    QByteArray bytes = {};

    explicit operator bool() const { return state == TransferState::Done; }
};

/// Bytes that have come, and of how many: 0 while that isn't known. False stops the transfer.
using TransferProgress = std::function<bool(qint64 done, qint64 total)>;

/// What a file must be; without a hash it may be anything of at most that size.
struct ExpectedFile {
    qint64 size = 0;
    QByteArray sha256 = {};
};

class Downloader
{
public:
    /// Plain http is for tests on their own machine.
    explicit Downloader(bool plainAllowed = false)
        : plainAllowed_(plainAllowed)
    {
    }

    /// A server that sends nothing for so long has given up.
    int patience = 20; ///< seconds

    /// The whole content, at most `limit` bytes.
    TransferResult read(const QUrl &url, qint64 limit, const TransferProgress &progress = {}) const;
    /// Into a file, which is replaced only by one of exactly that size and hash.
    TransferResult save(const QUrl &url, const QString &file, const ExpectedFile &expected,
                        const TransferProgress &progress = {}) const;

private:
    using Sink = std::function<bool(QByteArrayView)>;
    TransferResult transfer(const QUrl &url, qint64 limit, const Sink &sink,
                            const TransferProgress &progress) const;

    bool plainAllowed_;
};
