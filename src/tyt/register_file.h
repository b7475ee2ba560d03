// The import file by which a tax-collection system takes over enforcement titles, a register with
// its titles of four receivables each. TYT-2 and the older forms of TW-1 are exported to it.
#pragma once

#include "tyt/title_data.h"

#include <optional>

class _TW1;

/// What the register is told, in the fields of _TYT.
struct RegisterEntry {
    explicit RegisterEntry(const _TYT &title);
    /// Of a form that describes the receivables in part E.
    explicit RegisterEntry(const _TW1 &title);

    _TSetP fields;
    /// Surname and two first names, and the parents' first names: an element each.
    QStringList names, parents;
    std::vector<TitleRow> rows;
    bool tellsNumber = false; ///< of its titles

    QString text(QStringView field) const { return fields.GetTrimText(fields.FindField(field)); }
    PackedDate date(QStringView field) const { return fields.GetDate(fields.FindField(field)); }
};

struct RegisterFile {
    QByteArray content;
    QStringList cut; ///< names of the elements for which a text was too long
};
/// Nothing when a text has a character that Windows-1250 lacks.
std::optional<RegisterFile> registerFile(const RegisterEntry &entry, const _TSetP &creditor);
