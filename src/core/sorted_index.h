// The sorted index: records kept in the order of a key that is made of named fields. Settlements
// gather their entries in one.
#pragma once

#include "core/field_set.h"

#include <QByteArray>
#include <QStringList>

#include <functional>
#include <map>

class _TREEC
{
public:
    /// Called for every insert: with a new, zero-filled record, or with the one that stands under the
    /// key already. What it leaves in the record is what the index keeps.
    using InsertEvent = std::function<void(QByteArray &record, bool isNew)>;

    /// Key names that the layout doesn't have are passed over.
    _TREEC(QStringView keyNames, const _TSetP &layout, int recordLength);

    /// One text for each key field, in key order.
    QStringList keyTexts;

    int Count() const { return int(records_.size()); }
    void Insert(const InsertEvent &event);
    /// The record under the key, made current; none when there is no such key.
    QByteArray *Find();
    bool Delete();
    void Clear();

    // The cursor: each gives the record, and its key in keyFields(), or none at the end.
    QByteArray *First();
    QByteArray *Last();
    QByteArray *Next();
    QByteArray *Prior();

    const _TSetP &keyFields() const { return keyFields_; }

private:
    struct Entry {
        QByteArray key;
        QByteArray record;
    };
    using Records = std::map<QByteArray, Entry>; ///< by order key

    QByteArray buildKey();
    QByteArray *show(Records::iterator place);

    _TSetP keyFields_;
    int recordLength_;
    Records records_;
    Records::iterator current_ = records_.end();
};
