// A table is a record file seen in one order: by one of its indexes, or as its records came. It
// stands on a record, whose values are in its fields, and goes from there. Each table has a place
// of its own, so that many can work on one file.
#pragma once

#include "recordfiles/open_files.h"

class TableDesc
{
public:
    using Match = KeyPattern::Match;

    /// Without a file every operation fails.
    explicit TableDesc(std::shared_ptr<RecordFile> file = {}, int index = 1);

    const std::shared_ptr<RecordFile> &file() const { return file_; }
    /// The fields that order the table; without an index those of the file's key.
    const KeySegments &keyFields() const;

    _TSetP Fields;        ///< the record read last, and the one to be written
    QStringList KeyTexts; ///< what is typed for the key fields; bounds the range

    int index() const { return index_; } ///< 0: in the order in which the records came
    /// The table stays on its record.
    void TopSetActiveIndex(int index);
    qint64 position() const { return place_ ? place_->pos : 0; } ///< of the current record
    qint64 version() const { return version_; }

    // --- Reading. Only a record that was found becomes the current one; where there is none, the
    //     table stays where it was.

    TopStatus TopFirstRecord();
    TopStatus TopLastRecord();
    TopStatus TopNext();
    TopStatus TopPrev();

    /// In the range of the key texts.
    TopStatus TopFirstMatch(Match match = Match::Beginning);
    /// With a key as entryKey makes it.
    TopStatus TopFirstOfKey(const QByteArray &key);
    TopStatus TopNextInRange(Match match = Match::Beginning);
    TopStatus TopPrevInRange();

    /// The first record behind the key texts, or with them.
    TopStatus TopFind(bool orEqual);
    /// The last record that isn't behind the key texts.
    TopStatus TopFindBefore();

    /// To an end; the next step, in either direction, gives that record once more. So a loop of
    /// steps begins with it.
    TopStatus TopFirstEntry();
    TopStatus TopLastEntry();

    // Both show the range of the key texts without leaving the current record. For tables with an
    // index.

    /// The places alone, which is far quicker. The visitor must not use the file.
    TopStatus TopReadPlaces(const std::function<void(const EntryPlace &place)> &visit) const;
    /// From an end, or with the current record and on from it, until the visitor stops. Others can
    /// write meanwhile.
    enum class From { End, Current };
    TopStatus TopReadRange(const RecordStore::Visitor &visit, From from = From::End) const;
    TopStatus TopReadAt(qint64 position);
    /// Places from 0 to 10000 in the order of the table.
    TopStatus TopGoPercent(int place);
    int TopFindPercent() const; ///< of the current record; -1 without one

    /// True when there is a record with exactly this identifier.
    bool TopSeekKey(const QString &key);
    qint64 recordCount() const;

    // --- Writing

    /// The new record becomes the current one.
    TopStatus TopInsert();
    /// Both refuse a record that another user has changed since it was read.
    TopStatus TopUpdate();
    TopStatus TopDelete();

private:
    enum class Take { Any, Matching, NotBefore, Behind, NotBehind };

    TopStatus go(Take take, RecordStore::Step step, From from, quint8 noneStatus,
                 Match match = Match::Beginning);
    TopStatus seek(const KeyPattern &pattern, Take take, RecordStore::Step step, From from,
                   quint8 noneStatus);
    TopStatus refusal(quint8 closed, quint8 stopped) const;
    TopStatus mayRead() const;
    TopStatus mayWrite() const;
    TopStatus afterReading() const;
    QByteArray currentKey() const;
    TopStatus show(const std::optional<StoredRecord> &record, quint8 noneStatus);

    std::shared_ptr<RecordFile> file_;
    int index_ = 1;
    std::optional<EntryPlace> place_; ///< of the current record
    qint64 version_ = 0;
    bool isAtEnd_ = false; ///< the next step gives the current record
};
