// The table of an index browser: a column for the marks, and the columns that the dictionary's
// description names.
#pragma once

#include "core/text_tools.h"
#include "recordfiles/windows/index_browser.h"

#include <QAbstractTableModel>
#include <QFontMetrics>

// Shows the rows of a browser as a flat Qt table, with marks in column 0 and shown[n - 1] of the
// definition in column n. It only refers to the rows and the marked positions, so both must
// outlive it and it cannot notice their changes. Whoever changes the rows must do so inside
// reload(), and after a change of marks must call showMarks().
class TFDic::Model : public QAbstractTableModel
{
public:
    Model(const BrowserRows &rows, const std::set<qint64> &marked, QObject *parent)
        : QAbstractTableModel(parent)
        , rows_(rows)
        , marked_(marked)
    {
    }

    void reload(const std::function<void()> &load)
    {
        // Views drop their indexes and row counts between these calls, so the rows may change only
        // within load().
        beginResetModel();
        load();
        endResetModel();
    }
    void showMarks()
    {
        // Without rows the last index would be that of row -1.
        if (rows_.count() > 0)
            Q_EMIT dataChanged(index(0, 0), index(rows_.count() - 1, 0));
    }

    static constexpr int firstText = 1; ///< shows the branches of the groups

    /// With all its records.
    bool isMarked(int row) const
    {
        // A row can stand for several records, and one that isn't marked is enough to leave out
        // the sign. A row without records would count as marked.
        return std::ranges::all_of(rows_.records(row),
                                   [this](qint64 position) { return marked_.contains(position); });
    }

    int rowCount(const QModelIndex &parent) const override
    {
        // A valid parent is a cell, and cells have no rows beneath them.
        return parent.isValid() ? 0 : rows_.count();
    }
    int columnCount(const QModelIndex &parent) const override
    {
        return parent.isValid() ? 0 : int(rows_.definition().shown.size()) + 1;
    }
    QVariant data(const QModelIndex &cell, int role) const override
    {
        if (!cell.isValid()) // the view asks for the current cell when there is none
            return {};
        if (role == Qt::DisplayRole && cell.column() == 0)
            return isMarked(cell.row()) ? QStringLiteral("#") : QString();
        if (role == Qt::DisplayRole)
            return (cell.column() == firstText ? branchText(cell.row()) : QString()) +
                   rows_.text(cell.row(), cell.column() - 1).trimmed();
        // With groups the first text column stays at the left even for numbers, so that the branch
        // signs stand in line.
        const bool isBranch = cell.column() == firstText && !rows_.definition().groups.empty();
        // The column is tested before field() is called, which for column 0 would look at
        // shown[-1].
        if (role == Qt::TextAlignmentRole && cell.column() > 0 && !isBranch &&
            isNumber(field(cell.column()).ValueType))
            return int(Qt::AlignRight | Qt::AlignVCenter);
        return {};
    }
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override
    {
        if (orientation == Qt::Vertical || section == 0)
            return {};
        if (role == Qt::DisplayRole)
            return title(section);
        return role == Qt::ToolTipRole ? QVariant(field(section).Name) : QVariant();
    }

    int width(int column, const QFontMetrics &font) const
    {
        constexpr int widest = 30; // characters
        constexpr int edge = 16;
        if (column == 0)
            return font.horizontalAdvance(QLatin1Char('#')) + edge;
        // Room is made for at most 30 digits: a field 50 wide is measured as 30 zeros, unless its
        // title is wider.
        const QString sample(std::min<int>(field(column).Width, widest), QLatin1Char('0'));
        return std::max(font.horizontalAdvance(sample), font.horizontalAdvance(title(column))) +
               edge;
    }
    /// The column that takes what room is left.
    int longestText() const
    {
        // Goes from right to left and prefers a text to a number, then the greater width. Equal
        // widths leave the one further right: texts of 20, 40 and 40 give column 3. If all are
        // numbers it is the last column, and without columns 0.
        int longest = columnCount({}) - 1;
        for (int column = longest; column > 0; --column) {
            if (!isNumber(field(column).ValueType) &&
                (isNumber(field(longest).ValueType) || field(column).Width > field(longest).Width))
                longest = column;
        }
        return longest;
    }

private:
    QString branchText(int row) const
    {
        if (rows_.definition().groups.empty())
            return {};
        switch (rows_.branch(row)) {
        case BrowserRows::Branch::Closed: return QStringLiteral("\u25B8 ");
        case BrowserRows::Branch::Open: return QStringLiteral("\u25BE ");
        case BrowserRows::Branch::Part: return QString(8, QLatin1Char(' '));
        case BrowserRows::Branch::None: break;
        }
        // Rows without a branch are moved in as well, so that their text doesn't start where the
        // signs do.
        return QString(4, QLatin1Char(' '));
    }
    const PoleDesc &field(int column) const
    {
        // Callers must pass a column from 1 on.
        return rows_.definition().fields.GetDesc(rows_.definition().shown[size_t(column - 1)]);
    }
    QString title(int column) const
    {
        const int n = rows_.definition().shown[size_t(column - 1)];
        const QString caption = rows_.definition().fields.GetPlainCaption(n);
        return IsNotBlank(caption) ? caption : field(column).Name.toUpper();
    }

    const BrowserRows &rows_;
    const std::set<qint64> &marked_;
};
