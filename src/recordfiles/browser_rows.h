// The rows of an index browser: the records of a table in the order of an index, those of a mask
// alone when there is one, and neighbours with equal group fields as one row with their sums. Only
// the places are kept; a row is read when it is shown, and searches go through the file.
#pragma once

#include "recordfiles/record_table.h"

#include <functional>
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

    int count() const { return int(rows_.size()); }
    /// Of the first record of a row, which stands for it. Rows are counted from 0.
    qint64 position(int row) const { return rows_[size_t(row)].first; }
    /// -1 when no row has the record.
    int rowOf(qint64 position) const;
    /// A column of the browser.
    QString text(int row, int column) const;
    /// Every field of the record; none when it can no longer be read.
    std::optional<_TSetP> record(int row) const;
    std::optional<_TSetP> recordAt(qint64 position) const;

    /// The record with these key texts, or the first behind them; 0: none, -1: no such key can be.
    qint64 findKey(const QStringList &texts) const;

    /// Called between records; true ends the search.
    using Stop = std::function<bool()>;
    struct Found {
        int row = -1;
        bool isStopped = false;
    };
    /// The first row from that one on in which a field holds the text, or the given field does.
    Found findText(const QString &text, int from, const Stop &stop, int field = 0) const;

private:
    struct Row {
        qint64 first = 0;         ///< the position of its first record
        std::vector<double> sums; ///< of the amounts among the columns, when rows are grouped
    };

    void loadGroups();

    mutable TableDesc table_;
    std::vector<Row> rows_;
    qint64 changeMark_ = 0;
    mutable int shownRow_ = -1; ///< the row that table_ has read
};

/// The fields that a search for this text looks into: dates and numbers hold no letters.
bool isSearched(const PoleDesc &field, const QString &pattern);
