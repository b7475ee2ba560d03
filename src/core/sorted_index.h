// The sorted index: records of any kind, kept in the order of a key that is made of named fields.
// Settlements gather their entries in one.
#pragma once

#include "core/field_set.h"

#include <QByteArray>
#include <QStringList>

#include <functional>
#include <map>

/// Bytes that `memcmp` puts in the order of the set's values, field by field.
QByteArray orderKey(const _TSetP &fields);

template <typename Record>
class _TREEC
{
public:
    /// Called for every insert: with a new, empty record, or with the one that stands under the key
    /// already. What it leaves in the record is what the index keeps.
    using InsertEvent = std::function<void(Record &record, bool isNew)>;

    /// Key names that the layout doesn't have are passed over.
    _TREEC(QStringView keyNames, const _TSetP &layout)
        : keyFields_(layout.MakeSubSet(keyNames))
    {
    }
    // The cursor points into the records.
    _TREEC(const _TREEC &) = delete;
    _TREEC &operator=(const _TREEC &) = delete;

    /// One text for each key field, in key order.
    QStringList keyTexts;

    int Count() const { return int(records_.size()); }

    /// A new record becomes the current one.
    void Insert(const InsertEvent &event)
    {
        const auto [place, isNew] = records_.try_emplace(buildKey());
        if (isNew) {
            place->second.key = keyFields_.PackRecord();
            current_ = place;
        }
        event(place->second.record, isNew);
    }

    /// The record under the key, made current; none when there is no such key.
    Record *Find()
    {
        const auto place = records_.find(buildKey());
        if (place == records_.end())
            return nullptr;
        current_ = place;
        return &place->second.record;
    }

    /// False when there is no such key. Afterwards no record is current.
    bool Delete()
    {
        current_ = records_.end();
        return records_.erase(buildKey()) > 0;
    }

    void Clear()
    {
        records_.clear();
        current_ = records_.end();
    }

    // The cursor: each gives the record, and its key in keyFields(). At an end there is none, the
    // key is cleared, and the cursor stays.

    Record *First() { return show(records_.begin()); }
    Record *Last() { return show(records_.empty() ? records_.end() : std::prev(records_.end())); }
    Record *Next() { return show(current_ == records_.end() ? current_ : std::next(current_)); }
    Record *Prior()
    {
        const bool none = current_ == records_.end() || current_ == records_.begin();
        return show(none ? records_.end() : std::prev(current_));
    }

    const _TSetP &keyFields() const { return keyFields_; }

private:
    struct Entry {
        QByteArray key; ///< as a record of the key fields
        Record record{};
    };
    using Records = std::map<QByteArray, Entry>; ///< by order key

    QByteArray buildKey()
    {
        keyFields_.ClearValues();
        for (int i = 1; i <= keyFields_.Count(); ++i)
            keyFields_.SetText(i, keyTexts.value(i - 1));
        return orderKey(keyFields_);
    }

    Record *show(typename Records::iterator place)
    {
        if (place == records_.end()) {
            keyFields_.ClearValues();
            return nullptr;
        }
        current_ = place;
        keyFields_.UnpackRecord(place->second.key);
        return &place->second.record;
    }

    _TSetP keyFields_;
    Records records_;
    typename Records::iterator current_ = records_.end();
};
