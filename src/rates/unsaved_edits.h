// What stood in the editor of a table when the system ended the user's session: kept beside the
// table, as NAME.edycja, until the editor opens again.
#pragma once

#include "platform/files.h"

#include <QStringList>

#include <optional>

class _opis_TBS;

struct UnsavedEdits {
    QByteArray copy; ///< KeptFile::asLine of the one that they change
    QString subtitle;
    QString sortKey;
    QStringList columns;     ///< their names
    QList<QStringList> rows; ///< texts as they were typed, valid or not

    bool operator==(const UnsavedEdits &) const = default;
};

[[nodiscard]] FileProblem keepEdits(const _opis_TBS &table, const UnsavedEdits &edits);
std::optional<UnsavedEdits> keptEdits(const _opis_TBS &table);
void forgetEdits(const _opis_TBS &table);
