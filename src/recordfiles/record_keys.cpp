/*
 * Builds the byte keys of an index and the patterns that typed texts make of them. Each field adds
 * a stretch of fixed length, so a segment begins at the same place in every key of an index.
 * entryKey joins these stretches for a record, while KeyPattern keeps only those that the texts
 * cover, with their places. A reader can start at prefix(), test keys with compare() and stop at
 * behindPrefix().
 */
#include "recordfiles/record_keys.h"

#include "core/value_order.h"
#include "core/value_table.h"
#include "core/windows1250.h"

#include <algorithm>
#include <cstring>

namespace
{

/// Words are texts like any other here.
ValueType orderedAs(ValueType type)
{
    return type == ValueType::AS ? ValueType::S : type;
}

// In these orders typedKey cuts a key to as many bytes as there are characters.
bool isText(ValueOrder order)
{
    return order == ValueOrder::ShortString || order == ValueOrder::Letters ||
           order == ValueOrder::Code || order == ValueOrder::CodeBytes;
}

struct TypedKey {
    QByteArray bytes; ///< the stretch of the key that is covered
    int size = 0;     ///< of the whole segment
    int badPosition = 0;
};

TypedKey typedKey(const PoleDesc &field, const QString &typed, KeyPattern::Match match)
{
    const ValueType type = orderedAs(field.ValueType);
    const ValueOrder order = valueTypeRow(type).order;
    const std::optional<QByteArray> text = Windows1250::fromText(typed);
    // The key of a zero value is built only to learn its length, which is needed even when the
    // segment covers nothing.
    QByteArray value(field.BinSize, '\0');
    TypedKey key;
    appendOrderKey(key.bytes, value.constData(), type, field.BinSize);
    key.size = int(key.bytes.size());
    key.bytes.clear();
    if (typed.isEmpty() && match != KeyPattern::Whole)
        return key;

    // It stays -1 for values that aren't texts, whose key is never cut: a typed 12 doesn't find
    // 120.
    int characters = -1; // of a beginning
    if (!text) {
        key.badPosition = 1;
    } else if (!hasRoomFor(field, typed)) {
        key.badPosition = field.Width + 1;
    } else if (const int error = TextToValue(field.format(), *text, value.data())) {
        // Only the whole of a code can be checked; its beginning stands for itself.
        QByteArray beginning = *text;
        // Dashes and blanks are dropped, so the beginning "526-10" covers the five bytes of
        // "52610". One that fills the field is no longer a beginning, and its error stands.
        beginning.replace('-', "").replace(' ', "");
        if (!isText(order) || match != KeyPattern::Beginning || beginning.size() >= field.BinSize) {
            key.badPosition = error;
        } else {
            std::ranges::copy(beginning, value.data());
            characters = int(beginning.size());
        }
    } else if (order == ValueOrder::ShortString) {
        // A short string has its length in the first byte. The others end at a zero, at the latest
        // the one that QByteArray keeps behind its data.
        characters = quint8(value[0]);
    } else if (isText(order)) {
        characters = int(std::strlen(value.constData()));
    }
    if (key.badPosition != 0)
        return key;
    appendOrderKey(key.bytes, value.constData(), type, field.BinSize);
    if (match == KeyPattern::Beginning && characters >= 0)
        key.bytes.truncate(characters);
    return key;
}

} // namespace

bool canBeKey(const PoleDesc &field)
{
    return valueTypeRow(orderedAs(field.ValueType)).order != ValueOrder::None;
}

bool hasRoomFor(const PoleDesc &field, QStringView text)
{
    // Blanks at the end don't count: with a width of 6, "ABC" and five blanks fit, but "ABCDEFG"
    // doesn't.
    while (text.endsWith(u' '))
        text.chop(1);
    return valueTypeRow(field.ValueType).sizeForWidth == 0 || text.size() <= field.Width;
}

QByteArray entryKey(const _TSetP &record, const KeySegments &segments)
{
    QByteArray key;
    // The value is taken from the record for every kind of segment, fixed and linked ones too.
    for (const KeySegment &segment : segments) {
        const PoleDesc &field = record.GetDesc(segment.field);
        appendOrderKey(key, record.GetBin(segment.field).data(), orderedAs(field.ValueType),
                       field.BinSize);
    }
    return key;
}

KeyPattern::KeyPattern(const _TSetP &layout, const KeySegments &segments, const QStringList &texts,
                       Match match)
{
    qsizetype from = 0;
    for (size_t i = 0; i < segments.size(); ++i) {
        // A missing text is read as an empty beginning and covers nothing, even for Whole, where
        // an empty text that is given stands for the empty value.
        const bool isGiven = qsizetype(i) < texts.size();
        const TypedKey key = typedKey(layout.GetDesc(segments[i].field), texts.value(qsizetype(i)),
                                      isGiven ? match : Beginning);
        if (key.badPosition != 0) {
            badSegment_ = int(i + 1);
            badPosition_ = key.badPosition;
            return;
        }
        if (!key.bytes.isEmpty())
            covered_.push_back({from, key.bytes});
        from += key.size;
    }
}

int KeyPattern::compare(QByteArrayView key) const
{
    if (badSegment_ != 0)
        return -1;
    // The first stretch that differs decides. Behind a segment left open, a result above 0 doesn't
    // mean that no later key matches.
    for (const auto &[from, bytes] : covered_) {
        if (const int order = std::memcmp(key.data() + from, bytes.constData(), bytes.size()))
            return order;
    }
    return 0;
}

QByteArray KeyPattern::prefix() const
{
    QByteArray prefix;
    for (const auto &[from, bytes] : covered_) {
        // Only stretches that join without a gap count. If "KO" covers 2 of 10 bytes, the next
        // segment begins at 10 and is left out.
        if (from == prefix.size())
            prefix += bytes;
    }
    return prefix;
}

QByteArray KeyPattern::behindPrefix() const
{
    QByteArray next = prefix();
    // A byte FF can't be raised, so it is dropped and the one before it goes up: 41 FF becomes 42.
    // If nothing is left, there is no upper bound.
    while (next.endsWith('\xFF'))
        next.chop(1);
    if (!next.isEmpty())
        next.back() = char(next.back() + 1);
    return next;
}
