// The rows of a grid as windows work with them: a cursor walks them, and a row becomes a record of
// the grid's field set only when it is asked for. _TTabela adds to this what a user sees and does.
//
// Rows and columns are counted from 1. A table has at least one row, and never an empty row beside
// another: an empty one is where the next record goes.
#pragma once

#include "core/table_text.h"
#include "toolkit/grid_model.h"

class GridRows
{
public:
    /// The field set is the window's view of a row; it must outlive the rows.
    GridRows(_TSetP &fields, const Calendar &calendar);

    _TSetP &FieldSet() const { return fields_; }
    GridModel &rows() { return rows_; }
    const GridModel &rows() const { return rows_; }
    int FieldCount() const { return rows_.FieldCount(); }
    int DataRows() const { return rows_.DataRows(); }

    // --- The cursor: Rewind, then NextRow until it is false. It keeps its place when rows before
    //     it are deleted, so a walk may delete as it goes.

    int RowCursor() const { return cursor_; } ///< 0: before the first row
    void Rewind() { cursor_ = 0; }
    void SeekLast() { cursor_ = DataRows(); }
    /// Both go back to 0 when there is no further row.
    bool NextRow();
    bool PriorRow();
    bool SeekRow(int row);

    // --- Rows and records. What a field refuses reads as nothing; places that are not there are
    //     passed over.

    void RowToRecord() { RowToRecordAt(cursor_); }
    void RowToRecordAt(int row);
    void RecordToRow(int row);
    /// Numbers that are 0 leave their cells blank.
    void RecordToRowNoZeros(int row);
    void CellToField(int col, int row);
    void FieldToCell(int col, int row);
    QString cellText(int col, int row) const;
    /// The text as the field shows it, or as it stands when the field refuses it.
    void SetCellText(int row, int col, QStringView text);

    // --- Adding and removing

    /// Makes sure that the last row is empty; the caller writes the record into it.
    void AppendRow();
    /// False beside an empty row.
    bool AddRowAfter(int row);
    bool AddRowAtEnd() { return AddRowAfter(DataRows()); }
    /// The only row is cleared.
    void DeleteRow(int row);
    void DeleteEmptyRows();
    void DropEmptyLastRow();
    void ClearRows();
    /// Also true where there is no such row.
    bool RowIsEmpty(int row) const;
    bool IsEmpty() const { return DataRows() == 1 && RowIsEmpty(1); }
    bool CellIsEmpty(int col, int row) const;
    bool RowIsMarked(int row) const;

    // --- Columns

    /// Every empty cell below takes the text of this one, up to the first that has its own.
    void CopyCellDown(int row, int col);
    void ClearColumnDown(int row, int col);
    /// Same-named fields give their captions.
    void TakeColTitles(const _TSetP &fields);

    // --- Order

    /// By the named fields, separated by blanks. Equal rows keep their order, and come out reversed
    /// when descending. Empty rows go.
    void SortBy(QStringView names, bool ascending = true);
    void SortAsc(QStringView names) { SortBy(names); }
    /// By one column; the same column again turns the order round.
    void SortCol(int col);
    int SortKeyCol() const { return sortKey_; } ///< negative when descending; 0: none

    // --- Totals and files

    /// The totals of the amounts (D and ZD) as a record.
    void SumsToRecord();

    /// Appends the table to a text, without what fields refuse. False when a character has no place
    /// there; the text is then of no use.
    [[nodiscard]] bool WriteToTextFile(QByteArray &out, const QString &name,
                                       const QStringList &extra = {}) const;
    /// Takes the rows of a table in such a text in place of its own. Values are matched by the
    /// names of their fields.
    TableText ReadFromTextFile(LineReader &lines);

    /// The user has changed something since this was last set to false. Loading and sorting leave
    /// it alone.
    bool TableModified = false;

protected:
    ~GridRows() = default;

private:
    using TextOf = QString (_TSetP::*)(int) const;
    void writeRecord(int row, TextOf text);

    _TSetP &fields_;
    GridModel rows_;
    int cursor_ = 0;
    int sortKey_ = 0;
};
