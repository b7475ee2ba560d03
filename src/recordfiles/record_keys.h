// The keys by which an index orders records, and the part of them that typed texts cover: a
// beginning of a text finds every record that goes on from it.
#pragma once

#include "core/field_set.h"

#include <QByteArray>
#include <QStringList>

#include <vector>

/// A field of an index, with what stands in its place while the index is read.
struct KeySegment {
    enum Kind {
        Typed,
        Fixed, ///< always this text
        Linked ///< the key that is current in another dictionary
    };
    int field = 0;
    Kind kind = Typed;
    QString text = {}; ///< or the name of the other dictionary
};
using KeySegments = std::vector<KeySegment>;

/// False for a field whose values have no order.
bool canBeKey(const PoleDesc &field);
/// False for a text that is longer than its field. Cut, it would be the identifier of another.
bool hasRoomFor(const PoleDesc &field, QStringView text);

/// Bytes that `memcmp` puts in the order of the index; all keys of an index have one length.
QByteArray entryKey(const _TSetP &record, const KeySegments &segments);

class KeyPattern
{
public:
    enum Match {
        Beginning,
        Whole,
        Given ///< the whole of each text, but any value for an empty one
    };

    /// Nothing typed: every key matches.
    KeyPattern() = default;
    /// The whole key of an entry.
    explicit KeyPattern(const QByteArray &key)
        : covered_({{0, key}})
    {
    }
    /// A text for each segment; missing ones cover nothing, and neither does an empty beginning.
    KeyPattern(const _TSetP &layout, const KeySegments &segments, const QStringList &texts,
               Match match = Beginning);

    /// The first text that its field cannot hold, so that no key matches; 0: none.
    int badSegment() const { return badSegment_; }
    int badPosition() const { return badPosition_; }

    /// Below 0 for a key before those that match, 0 for one that matches.
    int compare(QByteArrayView key) const;
    /// All keys that match begin with it.
    QByteArray prefix() const;
    /// Behind all keys that begin with the prefix; empty when nothing can be.
    QByteArray behindPrefix() const;

private:
    struct Stretch {
        qsizetype from;
        QByteArray bytes;
    };
    std::vector<Stretch> covered_;
    int badSegment_ = 0;
    int badPosition_ = 0;
};
