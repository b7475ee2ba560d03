/*
 * Turns an index of a table into browser rows, holding positions instead of whole records. load()
 * fills records_ and rows_, where a Row is a stretch of records_, and toggle() adds or removes
 * part rows over the same stretch. text() goes through show(), which unpacks a record from the
 * cache read_ into the fields of table_ and notes the row in shownRow_. Those fields are shared,
 * so code that reads into them or renumbers rows must set shownRow_ back to -1.
 */
#include "recordfiles/browser_rows.h"

#include "core/polish_letters.h"
#include "recordfiles/selection.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

bool isAmount(const PoleDesc &field)
{
    return field.ValueType == ValueType::D || field.ValueType == ValueType::ZD;
}

bool haveEqual(const std::vector<int> &fields, const _TSetP &a, const _TSetP &b)
{
    return std::ranges::all_of(fields, [&](int field) {
        return a.GetBin(field) == b.GetBin(field) ||
               EqualNoCase(a.GetText(field), b.GetText(field));
    });
}

} // namespace

BrowserRows::BrowserRows(const TableDesc &table)
    : table_(table)
{
}

void BrowserRows::load(int index, const QStringList &bounds)
{
    records_.clear();
    rows_.clear();
    shownRow_ = -1;
    isUnreadable_ = false;
    read_.clear();
    table_.TopSetActiveIndex(index);
    table_.KeyTexts = bounds;
    // Taken before the reading, so that a change made while the places are read still makes the
    // rows outdated.
    changeMark_ = table_.file()->store.changeMark();

    if (definition().groups.empty()) {
        table_.TopReadPlaces([this](const EntryPlace &place) {
            rows_.push_back({int(records_.size())});
            records_.push_back(place.pos);
        });
    } else {
        loadGroups();
    }
}

void BrowserRows::loadGroups()
{
    const SkorowidzDef &dictionary = definition();
    _TSetP record = dictionary.fields;
    _TSetP before = record;
    const auto add = [&dictionary](std::vector<double> &sums, const _TSetP &values) {
        sums.resize(dictionary.shown.size());
        for (size_t i = 0; i < sums.size(); ++i)
            sums[i] += values.GetReal(dictionary.shown[i]);
    };
    table_.TopReadRange([&](const StoredRecord &entry) {
        record.UnpackRecord(entry.data);
        if (rows_.empty() || !haveEqual(dictionary.groups, before, record)) {
            rows_.push_back({int(records_.size())});
        } else {
            Row &group = rows_.back();
            // A lone record has no sums, so its amounts are added only when a second one joins it.
            // Amounts of 100, 50 and 25 give empty sums, then 150, then 175.
            if (group.size == 1)
                add(group.sums, before);
            add(group.sums, record);
            ++group.size;
        }
        records_.push_back(entry.place.pos);
        before = record;
        return RecordStore::Go::On;
    });
}

bool BrowserRows::isOutdated() const
{
    return table_.file()->store.changeMark() != changeMark_;
}

BrowserRows::Positions BrowserRows::records(int row) const
{
    // A view into records_, which the next load() makes invalid. The row must exist, as it isn't
    // checked.
    return Positions(records_).subspan(size_t(rows_[size_t(row)].first),
                                       size_t(rows_[size_t(row)].size));
}

int BrowserRows::rowOf(qint64 position) const
{
    const auto record = std::ranges::find(records_, position);
    if (record == records_.end())
        return -1;
    // An open group and its first part have the same first, and upper_bound passes both, so the
    // part is found. With firsts 0, 0, 1, 2 the record 0 leads to row 1.
    const auto behind =
        std::ranges::upper_bound(rows_, int(record - records_.begin()), {}, &Row::first);
    return int(behind - rows_.begin()) - 1;
}

BrowserRows::Branch BrowserRows::branch(int row) const
{
    const auto isPart = [this](int n) { return n < count() && rows_[size_t(n)].isPart; };
    if (isPart(row))
        return Branch::Part;
    return isPart(row + 1)               ? Branch::Open
           : rows_[size_t(row)].size > 1 ? Branch::Closed
                                         : Branch::None;
}

void BrowserRows::toggle(int row)
{
    // The rows below get other numbers, so the one in shownRow_ might no longer fit.
    shownRow_ = -1;
    const Row group = rows_[size_t(row)];
    const auto below = rows_.begin() + row + 1;
    if (branch(row) == Branch::Open) {
        rows_.erase(below, below + group.size);
    } else if (branch(row) == Branch::Closed) {
        std::vector<Row> parts;
        // Parts have no sums, so text() shows the amounts of each record itself. A group of 3 in
        // row 4 gets its parts in rows 5 to 7.
        for (int i = 0; i < group.size; ++i)
            parts.push_back({group.first + i, 1, {}, true});
        rows_.insert(below, parts.begin(), parts.end());
    }
}

std::optional<_TSetP> BrowserRows::recordAt(qint64 position) const
{
    shownRow_ = -1;
    // Told once: a table that is drawn again and again must not repeat it, nor wait for each row.
    if (isUnreadable())
        return {};
    const TopStatus status = table_.TopReadAt(position);
    // A status of isEnd() fails this record alone; any other failure stops the reading of records
    // until load().
    isUnreadable_ = !status.ok() && !status.isEnd();
    return status.ok() ? std::optional(table_.Fields) : std::nullopt;
}

std::optional<_TSetP> BrowserRows::record(int row) const
{
    return row >= 0 && row < count() ? recordAt(position(row)) : std::nullopt;
}

/// Reads a page at once, since the rows below are shown with this one.
bool BrowserRows::show(int row) const
{
    constexpr int page = 50;
    constexpr int kept = 20 * page;
    if (!read_.contains(position(row))) {
        if (!record(row))
            return false;
        // Looked at only when a row is missing from the cache, so read_ can outgrow 1000 records
        // by about a page before it is emptied.
        if (read_.size() > kept)
            read_.clear();
        read_[position(row)] = table_.Fields.PackRecord();
        int left = page;
        const auto keep = [&](const StoredRecord &stored) {
            read_[stored.place.pos] = stored.data;
            return --left > 0 ? RecordStore::Go::On : RecordStore::Go::Stop;
        };
        if (definition().groups.empty()) // otherwise the next row may be far away
            table_.TopReadRange(keep, TableDesc::From::Current);
    }
    table_.Fields.UnpackRecord(read_.value(position(row)));
    // Set last, because record() may just have put it back to -1.
    shownRow_ = row;
    return true;
}

QString BrowserRows::text(int row, int column) const
{
    if (row != shownRow_ && !show(row))
        return {};
    const int field = definition().shown[size_t(column)];
    const std::vector<double> &sums = rows_[size_t(row)].sums;
    // In a column that is no amount a group shows the text of its first record, although sums has
    // a figure for that column too.
    if (sums.empty() || !isAmount(table_.Fields.GetDesc(field)))
        return table_.Fields.GetText(field);
    // The sum goes into a copy, since table_.Fields must keep the record's own values for later
    // calls on the same row.
    _TSetP total = table_.Fields;
    total.SetReal(field, sums[size_t(column)]);
    return total.GetText(field);
}

// --- Searching

qint64 BrowserRows::findKey(int index, const QStringList &texts) const
{
    TableDesc table(table_.file(), index);
    if (KeyPattern(table.Fields, table.keyFields(), texts).badSegment() != 0)
        return -1;
    table.KeyTexts = texts;
    return table.TopFind(true).ok() ? table.position() : 0;
}

BrowserRows::Found BrowserRows::findText(const QString &text, int from, const Stop &stop,
                                         int field) const
{
    struct Wanted {
        int field;
        QString text;
    };
    std::vector<Wanted> wanted;
    for (int n = 1; n <= definition().fields.Count(); ++n) {
        const QString searched = SearchedText(text, definition().fields.GetDesc(n));
        if ((field == 0 || n == field) && !searched.isEmpty())
            wanted.push_back({n, searched});
    }
    const auto holdsAny = [&wanted](const _TSetP &record) {
        return std::ranges::any_of(wanted, [&](const Wanted &one) {
            return SearchedText(record.GetText(one.field), record.GetDesc(one.field))
                .contains(one.text);
        });
    };

    Found found;
    // record() also sets the place from which TopReadRange() goes on. Once the table is unreadable
    // it gives nothing for any row, and the search ends without a find.
    while (from < count() && !record(from)) // another user may have deleted it
        ++from;
    if (from >= count())
        return found;
    _TSetP entry = definition().fields;
    table_.TopReadRange(
        [&](const StoredRecord &stored) {
            // stop() is asked only after a record that is no hit, so a find isn't lost to it.
            entry.UnpackRecord(stored.data);
            // What another user has added meanwhile has no row yet.
            if (holdsAny(entry) && rowOf(stored.place.pos) >= 0)
                found.position = stored.place.pos;
            else
                found.isStopped = stop();
            return found.position > 0 || found.isStopped ? RecordStore::Go::Stop
                                                         : RecordStore::Go::On;
        },
        TableDesc::From::Current);
    return found;
}
