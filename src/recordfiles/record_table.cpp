/*
 * Moves a cursor through a record file in the order of an index or of arrival, and writes records
 * at it. A move usually passes through go(), which checks access and turns KeyTexts into a
 * pattern, then seek(), which walks the store, and show(), which makes a found record the current
 * one. place_ is where the next step starts, version_ goes back to the store with an update or a
 * deletion, and isAtEnd_ makes one step repeat the current record. Errors of the store are asked
 * for after each walk, as the walk itself gives none back here.
 */
#include "recordfiles/record_table.h"

#include <algorithm>

using Go = RecordStore::Go;
using Step = RecordStore::Step;

TableDesc::TableDesc(std::shared_ptr<RecordFile> file, int index)
    : file_(std::move(file))
    , index_(index)
{
    // Gives Fields the layout of the file's records; without a file they stay as they were made.
    if (file_)
        Fields = file_->description.fields;
}

const KeySegments &TableDesc::keyFields() const
{
    static const KeySegments none;
    // Index numbers begin at 1 and the vector at 0, so index 2 is indexes[1]. Index 0 is raised to
    // 1 and gives the first index, which the file must therefore have.
    return file_ ? file_->description.indexes[size_t(std::max(index_, 1) - 1)] : none;
}

void TableDesc::TopSetActiveIndex(int index)
{
    // A number beyond the last index falls back to 0: with two indexes, 3 gives the order of
    // arrival.
    index_ = file_ && index <= int(file_->description.indexes.size()) ? index : 0;
    // The position stays and only the key is made anew, so that the next step starts from the same
    // record in the new order. The key comes from Fields, which must still hold the values of that
    // record.
    if (place_)
        place_->key = currentKey();
}

QByteArray TableDesc::currentKey() const
{
    return index_ > 0 ? entryKey(Fields, keyFields()) : QByteArray();
}

/// Success when the file may be used.
TopStatus TableDesc::refusal(quint8 closed, quint8 stopped) const
{
    // Comes first, because the next line already reads through file_.
    if (!file_)
        return {closed};
    return file_->owner.YE_TOP ? file_->TopReport({stopped}) : TopStatus();
}

TopStatus TableDesc::mayRead() const
{
    return refusal(TopStatus::ReadClosed, TopStatus::ReadStopped);
}

TopStatus TableDesc::mayWrite() const
{
    return refusal(TopStatus::WriteClosed, TopStatus::WriteStopped);
}

/// Makes a record the current one, if there is one.
TopStatus TableDesc::show(const std::optional<StoredRecord> &record, quint8 noneStatus)
{
    // Asked before looking for the record: a failed walk leaves it empty too, and would pass for a
    // plain "no such record".
    if (const int error = file_->store.error())
        return file_->TopReport({TopStatus::ReadFailed, error});
    if (!record)
        return {noneStatus};
    Fields.UnpackRecord(record->data);
    place_ = record->place;
    // A record read by its position can come without a key. The key is built from Fields, so this
    // must follow UnpackRecord; in the order of arrival it stays empty.
    if (place_->key.isEmpty())
        place_->key = currentKey();
    version_ = record->version;
    return {};
}

/// Looks in the range of the key texts. One that its field cannot hold is told while people search
/// by its beginning; as a whole key it is simply nobody's.
TopStatus TableDesc::go(Take take, Step step, From from, quint8 noneStatus, Match match)
{
    if (const TopStatus status = mayRead(); !status.ok())
        return status;
    KeyPattern pattern;
    // With Take::Any the pattern stays empty and KeyTexts don't matter, so a bad text there cannot
    // hinder TopNext or TopLastRecord.
    if (take != Take::Any) {
        pattern = KeyPattern(Fields, keyFields(), KeyTexts, match);
        const int bad = pattern.badSegment();
        if (bad != 0 && match != Match::Beginning)
            return {noneStatus};
        // badSegment() counts from 1 and 0 means that all is well; a bad segment 2 is named by
        // keyFields()[1].
        if (bad != 0)
            return file_->TopReport({TopStatus::BadKeyText, bad, pattern.badPosition(),
                                     Fields.GetName(keyFields()[size_t(bad - 1)].field)});
    }
    return seek(pattern, take, step, from, noneStatus);
}

/// Walks from an end of the range, or from the current record, to the first record to be taken.
TopStatus TableDesc::seek(const KeyPattern &pattern, Take take, Step step, From from,
                          quint8 noneStatus)
{
    // The exchange stands before the && so that the flag is cleared by every walk, also by one
    // from an end. When it was set, a step from the current record reads nothing: it only tests
    // whether Fields lie in the range.
    if (std::exchange(isAtEnd_, false) && from == From::Current)
        return pattern.compare(entryKey(Fields, keyFields())) == 0 ? TopStatus()
                                                                   : TopStatus{noneStatus};

    const QByteArray prefix = pattern.prefix();
    std::optional<EntryPlace> start;
    // The walk gives what lies beyond its start, not the start itself; otherwise TopNext would
    // find the current record again.
    if (from == From::Current)
        start = place_;
    else if (const QByteArray end = step == Step::Forward ? prefix : pattern.behindPrefix();
             index_ > 0 && !end.isEmpty())
        start = EntryPlace{end, 0};

    // Stays empty when the walk ends without a match, and show() then answers with noneStatus.
    std::optional<StoredRecord> found;
    // Candidates are unpacked into a copy, so that Fields keep the current record when nothing is
    // found.
    _TSetP record = Fields;
    file_->store.walk(index_, step, start, [&](const StoredRecord &candidate) {
        QByteArray key = candidate.place.key;
        // In the order of arrival the places carry no key to compare, so it is made from the
        // candidate's own values.
        if (index_ == 0 && take != Take::Any) {
            record.UnpackRecord(candidate.data);
            key = entryKey(record, keyFields());
        }
        const int order = pattern.compare(key);
        // The first candidate that fits ends the walk, so the direction decides which one it is:
        // NotBehind walked backward gives the last record that isn't behind the key texts.
        const bool isTaken = take == Take::Any || (take == Take::Matching && order == 0) ||
                             (take == Take::NotBefore && order >= 0) ||
                             (take == Take::Behind && order > 0) ||
                             (take == Take::NotBehind && order <= 0);
        if (isTaken)
            found = candidate;
        // In an index the keys with one prefix lie together, so the first key without it ends the
        // range. In the order of arrival matches can lie anywhere, and the walk goes on to the
        // end. The other kinds of Take look beyond the prefix and cannot stop here.
        const bool isPast = take == Take::Matching && index_ > 0 && !key.startsWith(prefix);
        return isTaken || isPast ? Go::Stop : Go::On;
    });
    return show(found, noneStatus);
}

// --- Reading

TopStatus TableDesc::TopFirstRecord()
{
    return go(Take::Any, Step::Forward, From::End, TopStatus::NoRecord);
}

TopStatus TableDesc::TopLastRecord()
{
    return go(Take::Any, Step::Backward, From::End, TopStatus::NoRecord);
}

TopStatus TableDesc::TopNext()
{
    return go(Take::Any, Step::Forward, From::Current, TopStatus::EndOfIndex);
}

TopStatus TableDesc::TopPrev()
{
    return go(Take::Any, Step::Backward, From::Current, TopStatus::StartOfIndex);
}

TopStatus TableDesc::TopFirstMatch(Match match)
{
    return go(Take::Matching, Step::Forward, From::End, TopStatus::NoRecord, match);
}

// Takes the range from the given key instead of KeyTexts, which are neither read nor changed.
TopStatus TableDesc::TopFirstOfKey(const QByteArray &key)
{
    const TopStatus status = mayRead();
    return status.ok() ? seek(KeyPattern(key), Take::Matching, Step::Forward, From::End,
                              TopStatus::NoRecord)
                       : status;
}

TopStatus TableDesc::TopNextInRange(Match match)
{
    return go(Take::Matching, Step::Forward, From::Current, TopStatus::NoRecord, match);
}

TopStatus TableDesc::TopPrevInRange()
{
    return go(Take::Matching, Step::Backward, From::Current, TopStatus::NoRecord);
}

TopStatus TableDesc::TopFind(bool orEqual)
{
    return go(orEqual ? Take::NotBefore : Take::Behind, Step::Forward, From::End,
              TopStatus::NoRecord);
}

TopStatus TableDesc::TopFindBefore()
{
    return go(Take::NotBehind, Step::Backward, From::End, TopStatus::NoRecord);
}

TopStatus TableDesc::TopFirstEntry()
{
    const TopStatus status = TopFirstRecord();
    // Set after the move, since seek() clears the flag, and only when there is a record to give
    // again.
    isAtEnd_ = status.ok();
    return status;
}

TopStatus TableDesc::TopLastEntry()
{
    const TopStatus status = TopLastRecord();
    isAtEnd_ = status.ok();
    return status;
}

// Needs a file, so callers must have passed mayRead() first.
TopStatus TableDesc::afterReading() const
{
    const int error = file_->store.error();
    return file_->TopReport(error == 0 ? TopStatus() : TopStatus{TopStatus::ReadFailed, error});
}

TopStatus TableDesc::TopReadPlaces(const std::function<void(const EntryPlace &place)> &visit) const
{
    if (const TopStatus status = mayRead(); !status.ok())
        return status;
    const KeyPattern pattern(Fields, keyFields(), KeyTexts);
    const QByteArray prefix = pattern.prefix();
    file_->store.walkPlaces(index_, {prefix, 0}, [&](const StoredRecord &record) {
        // The prefix only narrows the walk; keys that share it can still fail the whole pattern
        // and are passed over.
        if (pattern.compare(record.place.key) == 0)
            visit(record.place);
        return record.place.key.startsWith(prefix) ? Go::On : Go::Stop;
    });
    return afterReading();
}

TopStatus TableDesc::TopReadRange(const RecordStore::Visitor &visit, From from) const
{
    // A file on another computer takes its time for each question, however much is asked for. But
    // many visitors want no more than a few records.
    constexpr size_t mostAtOnce = 1000;
    // Grows fourfold up to the limit: 50, 200, 800, then 1000, as 4 * 800 = 3200 is cut. A visitor
    // that stops early costs one small portion.
    size_t atOnce = 50;
    const KeyPattern pattern(Fields, keyFields(), KeyTexts);
    const QByteArray prefix = pattern.prefix();
    EntryPlace last{prefix, 0};
    // A walk leaves out its start, so one position less, 41 for a record at 42, brings the current
    // record in.
    if (from == From::Current && place_)
        last = {place_->key, place_->pos - 1};
    for (bool isMore = true; isMore;) {
        // Asked again for each portion, as the state of the files can change while visitors run.
        if (const TopStatus status = mayRead(); !status.ok())
            return status;
        // Records are gathered first and shown after the walk has ended, so that the visitor
        // doesn't run inside it.
        std::vector<StoredRecord> records;
        isMore = false;
        file_->store.walk(index_, Step::Forward, last, [&](const StoredRecord &record) {
            if (!record.place.key.startsWith(prefix))
                return Go::Stop;
            records.push_back(record);
            // Only a full portion means that there may be more. With exactly 50 records in the
            // range a second walk follows and finds none.
            isMore = records.size() == atOnce;
            return isMore ? Go::Stop : Go::On;
        });
        if (const TopStatus status = afterReading(); !status.ok())
            return status;
        for (const StoredRecord &record : records) {
            if (pattern.compare(record.place.key) == 0 && visit(record) == Go::Stop)
                return {};
        }
        // The next portion starts behind the last record read, whether or not it fitted the
        // pattern.
        if (isMore)
            last = records.back().place;
        atOnce = std::min(4 * atOnce, mostAtOnce);
    }
    return {};
}

TopStatus TableDesc::TopReadAt(qint64 position)
{
    if (const TopStatus status = mayRead(); !status.ok())
        return status;
    // Cleared before reading, so that the next step leaves this record instead of repeating it.
    isAtEnd_ = false;
    return show(file_->store.read(position), TopStatus::NoRecord);
}

static constexpr int wholeTable = 10000;

TopStatus TableDesc::TopGoPercent(int place)
{
    if (const TopStatus status = mayRead(); !status.ok())
        return status;
    isAtEnd_ = false;
    const qint64 count = recordCount();
    if (place < 0 || place > wholeTable || count == 0)
        return {TopStatus::NoRecord};
    // Places are spread over the numbers 0 to count - 1. With 201 records, 5000 gives 200 * 5000 /
    // 10000 = 100, and 10000 gives 200, the last one.
    return show(file_->store.readNth(index_, (count - 1) * place / wholeTable),
                TopStatus::NoRecord);
}

int TableDesc::TopFindPercent() const
{
    const qint64 count = place_ ? recordCount() : 0;
    if (count == 0)
        return -1;
    const qint64 before = file_->store.countBefore(index_, *place_);
    // The reverse of TopGoPercent: 100 records before this one of 201 give 100 * 10000 / 200 =
    // 5000. A single record would divide by 0, hence the least divisor of 1.
    return int(before * wholeTable / std::max<qint64>(1, count - 1));
}

bool TableDesc::TopSeekKey(const QString &key)
{
    if (key.trimmed().isEmpty() || key.startsWith(u' ') || !file_ || file_->owner.YE_TOP)
        return false;
    // The texts typed before are lost, and the new ones go on bounding the range after the call.
    KeyTexts.clear();
    // Each segment before the typed one adds a text, even an empty one, so that texts and segments
    // stay in step. A fixed "A" followed by a typed segment gives "A" and the key; segments behind
    // that get none.
    for (const KeySegment &segment : keyFields()) {
        if (segment.kind == KeySegment::Typed) {
            KeyTexts += key;
            break;
        }
        KeyTexts += segment.kind == KeySegment::Fixed ? segment.text : QString();
    }
    return TopFirstMatch(Match::Given).ok();
}

qint64 TableDesc::recordCount() const
{
    return file_ ? file_->store.count() : 0;
}

// --- Writing

TopStatus TableDesc::TopInsert()
{
    if (const TopStatus status = mayWrite(); !status.ok())
        return status;
    isAtEnd_ = false;
    const qint64 position = file_->store.insert(Fields.PackRecord());
    // Position 0 stands for failure; place_ and version_ then stay with the record that was
    // current before.
    if (position == 0)
        return file_->TopReport({TopStatus::InsertFailed, file_->store.error()});
    place_ = {currentKey(), position};
    version_ = 1;
    return {};
}

TopStatus TableDesc::TopUpdate()
{
    if (const TopStatus status = mayWrite(); !status.ok())
        return status;
    isAtEnd_ = false;
    // Needs a current record, since without one position() is 0. The version tells the store which
    // state of the record was read.
    if (!file_->store.update(position(), version_, Fields.PackRecord()))
        return file_->TopReport({TopStatus::UpdateFailed, file_->store.error()});
    // The update may have changed key fields, so the next step starts from the new key. version_
    // is counted on as well, so that the same record can be written again without being read anew.
    place_->key = currentKey();
    ++version_;
    return {};
}

TopStatus TableDesc::TopDelete()
{
    if (const TopStatus status = mayWrite(); !status.ok())
        return status;
    isAtEnd_ = false;
    if (!file_->store.remove(position(), version_))
        return file_->TopReport({TopStatus::DeleteFailed, file_->store.error()});
    // place_ and Fields are kept, so that TopNext goes on from where the deleted record stood.
    return {};
}
