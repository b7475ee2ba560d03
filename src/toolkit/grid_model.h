// The content of a record grid: the texts of its cells, valid or not, the marks of its rows, and
// the totals of its amounts. It knows no window; grids show it, and tests use it by itself.
//
// Rows and columns are counted from 1 here; only what Qt asks for counts from 0. There is always at
// least one row.
#pragma once

#include "core/field_set.h"

#include <QAbstractTableModel>
#include <QHash>

#include <optional>
#include <vector>

/// The texts of one row, joined in one string: a large table then takes a tenth of the memory that
/// a string for each cell would.
class RowTexts
{
public:
    explicit RowTexts(int cells = 0)
        : ends_(size_t(cells))
    {
    }

    QStringView cell(int col) const { return QStringView(text_).sliced(start(col), size(col)); }
    void setCell(int col, QStringView text);
    /// Adds a cell after the last one.
    void append(QStringView text);
    /// Gives back the memory that filling the row has left over.
    void squeeze();
    bool isBlank() const;
    bool operator==(const RowTexts &) const = default;

private:
    int start(int col) const { return col > 1 ? ends_[size_t(col - 2)] : 0; }
    int size(int col) const { return ends_[size_t(col - 1)] - start(col); }

    QString text_;
    std::vector<int> ends_; ///< where each cell ends
};

class GridModel : public QAbstractTableModel
{
    Q_OBJECT

public:
    /// Has a column for each field that the set has now.
    /// The fields must outlive the model. The calendar is that of whoever types.
    GridModel(const _TSetP &fields, const Calendar &calendar, QObject *parent = nullptr);

    const Calendar &calendar() const { return calendar_; }

    int DataRows() const { return int(rows_.size()); }
    int FieldCount() const { return fields_.Count(); }
    /// As the window describes the column now: views lock and name columns.
    const PoleDesc &field(int col) const { return described_.GetDesc(col); }
    /// Of a column where no view has another word for it.
    QString ownTitle(int col) const { return fields_.GetPlainCaption(col); }
    bool hasCell(int col, int row) const;

    // --- Texts. Columns and rows must be there.

    QStringView cell(int col, int row) const { return texts(row).cell(col); }
    void setCell(int col, int row, QStringView text);
    const RowTexts &texts(int row) const { return rows_[size_t(row - 1)].texts; }
    void setTexts(int row, RowTexts texts);
    /// A text as its field shows it, blank when it is blank; nothing when the field cannot read it.
    std::optional<QString> shown(int col, QStringView text) const;
    /// The cell holds a text that its field cannot read.
    bool isRefused(int col, int row) const { return !shown(col, cell(col, row)); }

    // --- Rows, which take their marks along

    /// Before that row; DataRows() + 1 adds them at the end.
    void insertTexts(int row, std::vector<RowTexts> texts);
    void insertEmpty(int row) { insertTexts(row, {RowTexts(FieldCount())}); }
    /// At the end, where an empty row gives way.
    void appendTexts(std::vector<RowTexts> texts);
    /// The last row is cleared, not removed.
    void remove(int row);
    /// To where another row stands, which makes room.
    void move(int from, int to);
    /// The rows in a new order: their present numbers, each once.
    void reorder(const std::vector<int> &order);
    void clear();

    // --- Columns that the present view of a document has no use for. They are hidden, and passed
    //     over where the table is copied, pasted, saved or printed. Their cells keep their texts.

    void setInUse(int col, bool inUse) { isUnused_[size_t(col - 1)] = !inUse; }
    bool isInUse(int col) const { return !isUnused_[size_t(col - 1)]; }
    /// The first from that one on; FieldCount() + 1 when there is none.
    int columnInUse(int from) const;

    // --- Marks

    bool isMarked(int row) const { return rows_[size_t(row - 1)].isMarked; }
    void setMarked(int row, bool mark);
    void unmarkAll();
    int MarkedCount() const { return markedCount_; }

    // --- Totals of real numbers (F, ZF, D, ZD); they follow every change.

    double ColTotals(int col) const { return totalOf(totals_, col); }
    double MarkedTotals(int col) const { return totalOf(markedTotals_, col); }

    // --- What Qt's views ask for

    /// A title is the field's caption until another one is set.
    bool setHeaderData(int section, Qt::Orientation orientation, const QVariant &title,
                       int role = Qt::EditRole) override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    int rowCount(const QModelIndex &parent = {}) const override;
    int columnCount(const QModelIndex &parent = {}) const override;
    QVariant data(const QModelIndex &index, int role) const override;
    Qt::ItemFlags flags(const QModelIndex &index) const override;

Q_SIGNALS:
    void totalsChanged();
    void marksChanged();

private:
    struct Row {
        RowTexts texts;
        bool isMarked = false;
    };

    /// Totals are kept as whole numbers of a column's smallest unit, so no sum ever drifts.
    double units(int col, QStringView text) const;
    double totalOf(const std::vector<double> &totals, int col) const;
    void count(const Row &row, int sign);
    void countCell(const Row &row, int col, int sign);

    const _TSetP &described_; ///< the window's
    const Calendar &calendar_;
    mutable _TSetP fields_; ///< reads texts; its values mean nothing
    std::vector<Row> rows_;
    std::vector<bool> isUnused_; ///< the columns
    std::vector<int> realColumns_;
    std::vector<double> totals_;
    std::vector<double> markedTotals_;
    int markedCount_ = 0;
    QHash<int, QString> titles_; ///< those that were set
};
