// Where new versions, news and forms come from, and whose signature they must bear. These are build
// options without a value: then nothing is contacted, and whatever needs a server is disabled.
#pragma once

#include "core/dates.h"

#include <QByteArray>
#include <QString>
#include <QUrl>

class TRegistryVELT;

struct UpdateServer {
    QUrl folder = {};          ///< on the server, with the list of what it has
    QByteArray publicKey = {}; ///< Ed25519, 32 bytes
    bool plainAllowed = false; ///< http, as tests have it on their own machine

    /// Keeps the dates of the lists that have come. Versions of the program need none: they are
    /// compared with the one that runs.
    TRegistryVELT *memory = nullptr;

    bool isConfigured() const { return folder.isValid() && publicKey.size() == 32; }
    QUrl file(const QString &name) const;
    /// False for a signed list that is older than one that has come before: what it names was
    /// replaced since. One without a date is older than any that has one.
    bool isCurrent(const QString &list, PackedDate date) const;
};

/// The server of program versions.
UpdateServer updateServer();
/// The server of form definitions and form pages; signed with the same key.
UpdateServer formServer();
/// The text with news that is shown at the start; invalid while there is none.
QUrl newsAddress();

/// Why a command that needs a server is disabled.
QString noServerHint();
