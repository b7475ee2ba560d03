// The rows of an index browser: the records of a table in the order of an index, those of a mask
// alone when there is one. Neighbours with equal group fields are one row with their sums, which
// can be opened to show them below it. Only the places are kept; a row is read when it is shown,
// and searches go through the file.
#pragma once

#include "recordfiles/record_table.h"

#include <QHash>

#include <functional>
#include <span>
#include <vector>

class BrowserRows
{
public:
    explicit BrowserRows(const TableDesc &table);

    const SkorowidzDef &definition() const { return table_.file()->description; }
    int index() const { return table_.index(); }

    /// Reads the places anew. The texts bound the range, one for each field of the index.
    void load(int index, const QStringList &bounds);
    /// The file has changed since then, here or in another program.
    bool isOutdated() const;
    /// A record could not be read, and none is read any more.
    bool isUnreadable() const { return isUnreadable_ || table_.file()->owner.YE_TOP; }

    using Positions = std::span<const qint64>;

    /// Rows are counted from 0.
    int count() const { return int(rows_.size()); }
    Positions records() const { return records_; }
    /// One, or those of a group.
    Positions records(int row) const;
    /// Of the first record of a row, which stands for it.
    qint64 position(int row) const { return records(row).front(); }
    /// The row that shows the record, in an open group its own; -1 without one.
    int rowOf(qint64 position) const;

    enum class Branch { None, Closed, Open, Part }; ///< Part: below an open group
    Branch branch(int row) const;
    /// Opens a group, or closes it.
    void toggle(int row);

    /// A column of the browser.
    QString text(int row, int column) const;
    /// Every field of the record; none when it can no longer be read.
    std::optional<_TSetP> record(int row) const;
    std::optional<_TSetP> recordAt(qint64 position) const;

    /// The record with these key texts, or the first behind them in that index; 0: none, -1: no
    /// such key can be.
    qint64 findKey(int index, const QStringList &texts) const;

    /// Called between records; true ends the search.
    using Stop = std::function<bool()>;
    struct Found {
        qint64 position = 0; ///< of the record; 0: none
        bool isStopped = false;
    };
    /// The first record from that row on in which a field holds the text, or the given field does.
    Found findText(const QString &text, int from, const Stop &stop, int field = 0) const;

private:
    struct Row {
        int first; ///< its place among the records
        int size = 1;
        std::vector<double> sums = {}; ///< of the amounts among the columns, in a group
        bool isPart = false;
    };

    void loadGroups();
    bool show(int row) const;

    mutable TableDesc table_;
    std::vector<qint64> records_; ///< their positions, in the order of the index
    std::vector<Row> rows_;
    qint64 changeMark_ = 0;
    mutable int shownRow_ = -1;              ///< the row whose values the fields of table_ hold
    mutable QHash<qint64, QByteArray> read_; ///< records that have been shown, or will be
    mutable bool isUnreadable_ = false;      ///< since the rows were loaded
};
