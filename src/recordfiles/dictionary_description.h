// What a dictionary consists of: the fields of its entries, the indexes that order them, and the
// columns of its index browser. It stands in a text file "NAME.DES", which users may write
// themselves:
//
//     KONTR|Kontrahenci|
//     {id|Identyfikator|6 XS|NP,WLD}
//     {naz|Nazwa|60 S}
//     {nip|NIP|13 NIP}
//     INDEKS|id|
//     INDEKS|naz id|
//     SKOROWIDZ|id naz|
//
// The first index is the key of the entries. In an index "rodzaj='K'" stands for one value of a
// field and "firma=>FIRMY" for the entry that is chosen in another dictionary. "GRUPY|rok|" joins
// neighbouring entries that have the same values of the fields into one line of the browser.
#pragma once

#include "core/field_set.h"
#include "recordfiles/record_keys.h"
#include "recordfiles/record_status.h"

#include <QByteArray>

#include <vector>

struct SkorowidzDef {
    QString name; ///< up to 12 characters
    QString title;
    _TSetP fields;
    std::vector<KeySegments> indexes; ///< at least one
    std::vector<int> shown;           ///< the columns of the browser
    std::vector<int> groups;

    const KeySegments &key() const { return indexes.front(); }
    /// The place in the key, from 0, of the first field that users type: the identifier.
    int identifier() const;
    /// The names of an index's fields, for people: "naz id".
    QString indexNames(size_t index) const;
};

/// Reads the text of such a file into the description; its name is that of the file.
TopStatus readDescription(QByteArrayView text, const QString &name, SkorowidzDef &description);
