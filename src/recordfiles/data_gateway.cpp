/*
 * Reads, writes and deletes entries of a table by key, and finds keys that are still free. The
 * list methods turn each entry into key bytes with keyOf() and do their work inside together();
 * only when that succeeds do they replace seen_, which notes position and version for each key.
 * readEntry() checks a noted record against these, so that one changed meanwhile isn't overwritten
 * or deleted. take() puts the result of a read into outcome_, which tells a missing record from a
 * failure.
 */
#include "recordfiles/data_gateway.h"

#include "core/calendar.h"
#include "core/polish_letters.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

constexpr QStringView stampNames[] = {u"Oper", u"DtKM", u"TmKM", u"OpKR",
                                      u"DtKR", u"TmKR", u"NrKR"};

bool isStamp(QStringView name)
{
    return std::ranges::any_of(stampNames, [&](QStringView stamp) {
        return stamp.compare(name, Qt::CaseInsensitive) == 0;
    });
}

/// Codes are identifiers whose letters say what they are of; only these are continued by them.
bool isCode(ValueType type)
{
    return type == ValueType::XA || type == ValueType::XB || type == ValueType::XC ||
           type == ValueType::XS;
}

bool isPlainNumber(ValueType type)
{
    return type == ValueType::LI || type == ValueType::W || type == ValueType::WL;
}

/// "KR0099" becomes "KR0100"; a text without digits at its end gets a 1.
QString increased(const QString &key)
{
    qsizetype digits = key.size();
    while (digits > 0 && Polish::isDigit(quint8(key.at(digits - 1).toLatin1())))
        --digits;
    const QString run = key.sliced(digits);
    bool isNumber = true;
    const qint64 number = run.isEmpty() ? 0 : run.toLongLong(&isNumber);
    // A run too large for 64 bits can't be counted, and the key comes back unchanged.
    if (!isNumber)
        return key;
    // Zeros keep the width, but a run of nines grows: "KR9999" becomes "KR10000", which checked()
    // refuses for a field of 6.
    return key.first(digits) + QString::number(number + 1).rightJustified(run.size(), u'0');
}

} // namespace

_TTransG::_TTransG(const TableDesc &table, const Calendar &calendar)
    : Table(table)
    , calendar_(calendar)
{
}

bool _TTransG::take(const TopStatus &status)
{
    switch (status.status) {
    case 0: outcome_ = Success; break;
    case TopStatus::NoRecord: outcome_ = NoRecord; break;
    case TopStatus::EndOfIndex: outcome_ = EndOfIndex; break;
    case TopStatus::ReadStopped: outcome_ = Stopped; break;
    default: outcome_ = Failed;
    }
    return outcome_ == Success;
}

// --- Stamps

void _TTransG::SetOperator(const QString &name)
{
    operator_ = name.left(12);
    // Until an operator is set, stamp() leaves records as they are.
    stamps_ = true;
}

QString _TTransG::FieldList() const
{
    QString names;
    for (int n = 1; n <= Table.Fields.Count(); ++n) {
        if (!isStamp(Table.Fields.GetName(n)))
            names += Table.Fields.GetName(n) + u' ';
    }
    return names;
}

/// An entry that was made before is being corrected.
void _TTransG::stamp()
{
    if (!stamps_)
        return;
    _TSetP &record = Record();
    // A filled DtKM marks an entry made before, so the stored values must be in Record() by now.
    // In a table without OpKR the fields of the first entry are written again.
    const bool isCorrection =
        record.HasText(record.FindField(u"DtKM")) && record.FindField(u"OpKR") > 0;
    record.SetText(record.FindField(isCorrection ? u"OpKR" : u"Oper"), operator_);
    record.SetDate(record.FindField(isCorrection ? u"DtKR" : u"DtKM"), calendar_.today());
    record.SetLong(record.FindField(isCorrection ? u"TmKR" : u"TmKM"), calendar_.timeOfDay());
}

bool _TTransG::InsertStamped()
{
    stamp();
    return Insert();
}

// --- Entries

/// Lays the fields of an entry over a record. Without what is fixed in the key it would not be
/// found again.
void _TTransG::lay(const _TSetP &entry, _TSetP &record) const
{
    record.CopyByName(entry);
    for (const KeySegment &segment : Table.keyFields()) {
        if (segment.kind == KeySegment::Fixed)
            record.SetText(segment.field, segment.text);
    }
}

QByteArray _TTransG::keyOf(const _TSetP &entry) const
{
    const KeySegments &segments = Table.keyFields();
    // An entry with a text that has no room in its key field gets no key. The callers differ on
    // that: hasEntry() finds nothing, InsertList() ends there, ReplaceList() fails and
    // DeleteList() passes the entry over.
    const bool hasRoom = std::ranges::all_of(segments, [&](const KeySegment &segment) {
        const PoleDesc &field = Table.Fields.GetDesc(segment.field);
        const int given = entry.FindField(field.Name);
        return given < 1 || hasRoomFor(field, entry.GetText(given));
    });
    if (!hasRoom)
        return {};
    _TSetP record = Table.Fields;
    // Table.Fields may still hold the record read last, and its values would get into the key
    // wherever the entry lacks a field.
    record.ClearValues();
    lay(entry, record);
    return entryKey(record, segments);
}

QString _TTransG::nameOf(const _TSetP &entry) const
{
    constexpr int longest = 80;
    QStringList texts;
    for (const KeySegment &segment : Table.keyFields())
        texts += segment.kind == KeySegment::Fixed
                     ? segment.text
                     : entry.GetTrimText(entry.FindField(Table.Fields.GetName(segment.field)));
    return texts.join(u'/').left(longest);
}

bool _TTransG::hasEntry(const _TSetP &entry) const
{
    TableDesc table = Table;
    const QByteArray key = keyOf(entry);
    return !key.isEmpty() && table.TopFirstOfKey(key).ok();
}

_TTransG::Seen _TTransG::seen(const _TSetP &entry) const
{
    const auto found = seen_.find(keyOf(entry));
    return found == seen_.end() ? Seen() : found->second;
}

/// Goes to the record that the user means. False when there is none, and when what stands there
/// isn't what he has seen, which is a failure.
bool _TTransG::readEntry(const QByteArray &key)
{
    const auto found = seen_.find(key);
    if (found == seen_.end())
        return take(Table.TopFirstOfKey(key));
    const Seen &seen = found->second;
    // Success needs the noted place and an equal version. Another version there, or some record
    // under the key after the noted one has gone, gives Failed. If the key has no record either,
    // outcome_ is NoRecord and ReplaceList() may insert.
    const bool isThere = seen.position > 0 && take(Table.TopReadAt(seen.position));
    if (isThere && Table.version() == seen.version)
        return true;
    // Another may have come in its place.
    if (isThere || take(Table.TopFirstOfKey(key)))
        outcome_ = Failed;
    return false;
}

// --- By the texts of keys

bool _TTransG::readByKeys(const QStringList &keys)
{
    Table.KeyTexts = keys;
    return take(Table.TopFirstMatch(KeyPattern::Whole));
}

bool _TTransG::ReadByKey(const QString &key)
{
    // An empty key counts as read, with Record() and outcome_ left as they were, whereas hasKey()
    // says false to it.
    return key.isEmpty() || readByKeys({key});
}

bool _TTransG::ReadByKey2(const QString &first, const QString &second)
{
    return readByKeys({first, second});
}

bool _TTransG::hasKey(const QString &key) const
{
    TableDesc table = Table;
    table.KeyTexts = {key};
    return !key.isEmpty() && table.TopFirstMatch(KeyPattern::Whole).ok();
}

bool _TTransG::ReadAllByKey(const QString &key, _TbZapDOK &list)
{
    const int before = list.Count();
    // Entries are added behind those already in the list. The loop ends with a read that didn't
    // succeed, so outcome_ then tells why it ended, even when every match was read.
    for (bool found = !key.isEmpty() && readByKeys({key}); found;
         found = take(Table.TopNextInRange(KeyPattern::Whole))) {
        list.fields().ClearValues();
        list.fields().CopyByName(Record());
        list.Append();
    }
    return list.Count() > before;
}

// --- Lists

int _TTransG::InsertList(const _TbZapDOK &list, const Progress &progress)
{
    if (!Table.file())
        return 0;
    int count = 0;
    std::map<QByteArray, Seen> written;
    _TSetP values = list.fields();
    const bool kept = Table.file()->store.together([&] {
        // A key that is taken gives up the whole list, while a failed insert keeps what was
        // written before it. If the third of 5 entries is taken the result is 0; if its insert
        // fails, it is 2.
        for (; count < list.Count(); ++count) {
            values.UnpackRecord(list.record(count + 1));
            // Another program may have been faster since the keys were checked.
            if (hasEntry(values)) {
                outcome_ = Taken;
                return false;
            }
            const QByteArray key = keyOf(values);
            // Otherwise the DtKM of the entry before could make stamp() take this one for a
            // correction.
            Record().ClearValues();
            lay(values, Record());
            if (key.isEmpty() || !InsertStamped())
                break;
            written[key] = {Table.position(), Table.version()};
            if (progress)
                progress();
        }
        return count > 0; // without one, why it failed is still known
    });
    if (!kept)
        return 0;
    // Done only now, as notes of writes that were given up would be wrong. The earlier notes are
    // replaced altogether.
    seen_ = std::move(written);
    return count;
}

_TTransG::Replaced _TTransG::ReplaceList(const _TbZapDOK &list, const Progress &progress)
{
    Replaced replaced;
    if (!Table.file())
        return replaced;
    std::map<QByteArray, Seen> written;
    _TSetP values = list.fields();
    replaced.ok = Table.file()->store.together([&] {
        for (int i = 1; i <= list.Count(); ++i) {
            values.UnpackRecord(list.record(i));
            const QByteArray key = keyOf(values);
            const bool isFound = !key.isEmpty() && readEntry(key);
            // Only NoRecord allows an insert. Any other outcome, such as Failed for a record
            // changed meanwhile, gives up the list.
            if (key.isEmpty() || (!isFound && outcome_ != NoRecord))
                return false;
            // A record that was found isn't cleared, so it keeps its values in fields that the
            // entry lacks.
            if (!isFound)
                Record().ClearValues();
            lay(values, Record());
            // Comes after lay(), so that the stamp goes over what the entry brings for these
            // fields.
            stamp();
            if (!(isFound ? Update() : Insert()))
                return false;
            written[key] = {Table.position(), Table.version()};
            replaced.found += isFound;
            ++replaced.written;
            if (progress)
                progress();
        }
        return true;
    });
    if (!replaced.ok)
        return {};
    seen_ = std::move(written);
    return replaced;
}

int _TTransG::DeleteList(const _TbZapDOK &list, const std::function<bool()> &prepare,
                         const Progress &progress)
{
    if (!Table.file())
        return 0;
    int count = 0;
    std::map<QByteArray, Seen> deleted;
    _TSetP values = list.fields();
    const bool kept = Table.file()->store.together([&] {
        for (int i = 1; i <= list.Count(); ++i) {
            values.UnpackRecord(list.record(i));
            const QByteArray key = keyOf(values);
            if (key.isEmpty() || deleted.contains(key))
                continue;
            outcome_ = NoRecord;
            // With a note for the key, only the noted record is deleted. Without one, the loop
            // takes one record of the key after another until readEntry() finds none, so count can
            // exceed the number of entries.
            for (bool isMore = true; isMore && readEntry(key); isMore = !seen_.contains(key)) {
                if ((prepare && !prepare()) || !Delete())
                    return false;
                ++count;
            }
            if (outcome_ != Success && outcome_ != NoRecord)
                return false;
            // The empty note makes a later readEntry() report Failed if a record has come under
            // this key since.
            deleted[key] = {};
            if (progress)
                progress();
        }
        return true;
    });
    if (!kept)
        return -1;
    seen_ = std::move(deleted);
    return count;
}

// --- Free identifiers

const PoleDesc &_TTransG::keyField() const
{
    return Table.Fields.GetDesc(Table.keyFields().front().field);
}

bool _TTransG::isFree(const QString &key) const
{
    return !key.isEmpty() && !hasKey(key);
}

/// Nothing when the key has outgrown its field, or is taken.
std::optional<QString> _TTransG::checked(const QString &key) const
{
    return key.size() <= keyField().Width && isFree(key) ? std::optional(key) : std::nullopt;
}

static QString filledWithZeros(const QString &typed, const PoleDesc &field)
{
    return isPlainNumber(field.ValueType) ? typed : typed.leftJustified(field.Width, u'0');
}

std::optional<QString> _TTransG::NextFreeKey(const QString &typed)
{
    const PoleDesc &field = keyField();
    const QString beginning = UpperCaseLong(typed.trimmed());
    QString candidate = filledWithZeros(beginning, field);
    // "KR" in a field of 6 is filled to "KR0000" and gives "KR0001"; "KR0099" gives "KR0100".
    // Exchanging a last 0 needs no counting, so it also works for digits beyond 64 bits.
    candidate = candidate.endsWith(u'0') && !isPlainNumber(field.ValueType)
                    ? candidate.chopped(1) + u'1'
                    : increased(candidate);
    if (isPlainNumber(field.ValueType) && isFree(candidate))
        return checked(candidate);

    TableDesc table = Table;
    const auto key = [&] { return table.Fields.GetTrimText(table.keyFields().front().field); };
    if (!table.TopLastRecord().ok())
        return checked(candidate);
    if (beginning.isEmpty() || !isCode(field.ValueType))
        return checked(increased(key()));
    if (beginning.size() >= field.Width)
        return checked(candidate);
    // Nines mark the end of the series. For "KR" the search looks before "KR9999", and if it meets
    // "KR0042" the next key is "KR0043". A record with another beginning means that the candidate
    // stands.
    table.KeyTexts = {beginning.leftJustified(field.Width, u'9')};
    const bool goesOn = table.TopFindBefore().ok() && UpperCaseLong(key()).startsWith(beginning);
    return checked(goesOn ? increased(key()) : candidate);
}

std::optional<QString> _TTransG::FirstFreeKey(const QString &typed)
{
    const PoleDesc &field = keyField();
    const QString beginning = UpperCaseLong(typed.trimmed());
    QString candidate = filledWithZeros(beginning, field);
    if (isPlainNumber(field.ValueType) && isFree(candidate))
        return checked(candidate);

    TableDesc table = Table;
    const auto key = [&] { return table.Fields.GetTrimText(table.keyFields().front().field); };
    if (!table.TopFirstRecord().ok())
        return checked(candidate.isEmpty() ? increased(candidate) : candidate);
    if (!beginning.isEmpty() && isCode(field.ValueType)) {
        // Starts at "KR0000" and takes the first gap: with "KR0000" and "KR0001" taken that is
        // "KR0002". A candidate wider than the field ends the loop, and checked() gives nothing
        // for it.
        while (candidate.size() <= field.Width && hasKey(candidate))
            candidate = increased(candidate);
        return checked(candidate);
    }
    // The walk starts at the first record, whatever was typed. With keys 1, 2 and 4 the candidate
    // 2 is the next key and is passed, and 3 is free and ends it. After the last record the
    // candidate is its key increased.
    for (bool isThere = true; isThere;) {
        candidate = increased(key());
        isThere = table.TopNext().ok();
        // Entries without a gap between them need no search.
        if (!(isThere && key() == candidate) && isFree(candidate))
            break;
    }
    return checked(candidate);
}
