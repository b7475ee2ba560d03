#include "toolkit/grid_rows.h"

#include "core/text_tools.h"

#include <cstdlib>

GridRows::GridRows(_TSetP &fields, const Calendar &calendar)
    : fields_(fields)
    , rows_(fields, calendar)
{
}

// --- The cursor

bool GridRows::NextRow()
{
    cursor_ = cursor_ < DataRows() ? cursor_ + 1 : 0;
    return cursor_ > 0;
}

bool GridRows::PriorRow()
{
    cursor_ = cursor_ > 1 ? cursor_ - 1 : 0;
    return cursor_ > 0;
}

bool GridRows::SeekRow(int row)
{
    const bool isThere = row >= 0 && row <= DataRows();
    if (isThere)
        cursor_ = row;
    return isThere;
}

// --- Records

void GridRows::RowToRecordAt(int row)
{
    if (row < 1 || row > DataRows())
        return;
    fields_.ClearValues();
    for (int col = 1; col <= FieldCount(); ++col)
        fields_.SetTextOfCell(col, rows_.cell(col, row), rows_.calendar());
}

void GridRows::writeRecord(int row, TextOf text)
{
    if (row < 1 || row > DataRows())
        return;
    RowTexts texts;
    for (int col = 1; col <= FieldCount(); ++col)
        texts.append((fields_.*text)(col));
    rows_.setTexts(row, std::move(texts));
}

void GridRows::RecordToRow(int row)
{
    writeRecord(row, &_TSetP::GetText);
}

void GridRows::RecordToRowNoZeros(int row)
{
    writeRecord(row, &_TSetP::GetNonZeroText);
}

void GridRows::CellToField(int col, int row)
{
    if (!rows_.hasCell(col, row))
        return;
    fields_.ClearValue(col);
    fields_.SetTextOfCell(col, rows_.cell(col, row), rows_.calendar());
}

void GridRows::FieldToCell(int col, int row)
{
    if (rows_.hasCell(col, row))
        rows_.setCell(col, row, fields_.GetText(col));
}

QString GridRows::cellText(int col, int row) const
{
    return rows_.hasCell(col, row) ? rows_.cell(col, row).toString() : QString();
}

void GridRows::SetCellText(int row, int col, QStringView text)
{
    if (rows_.hasCell(col, row))
        rows_.setCell(col, row, rows_.shown(col, text).value_or(text.toString()));
}

// --- Adding and removing

void GridRows::AppendRow()
{
    if (!RowIsEmpty(DataRows()))
        rows_.insertEmpty(DataRows() + 1);
}

bool GridRows::AddRowAfter(int row)
{
    const int place = qBound(0, row, DataRows());
    if ((place > 0 && RowIsEmpty(place)) || (place < DataRows() && RowIsEmpty(place + 1)))
        return false;
    rows_.insertEmpty(place + 1);
    return true;
}

void GridRows::DeleteRow(int row)
{
    if (row < 1 || row > DataRows())
        return;
    TableModified = TableModified || !RowIsEmpty(row);
    const bool isOnlyRow = DataRows() == 1; // it stays, and a walk has been there
    rows_.remove(row);
    if (row <= cursor_ && !isOnlyRow)
        --cursor_;
}

void GridRows::DeleteEmptyRows()
{
    for (int row = DataRows(); row >= 1; --row)
        if (RowIsEmpty(row))
            DeleteRow(row);
}

void GridRows::DropEmptyLastRow()
{
    if (RowIsEmpty(DataRows()))
        DeleteRow(DataRows());
}

void GridRows::ClearRows()
{
    rows_.clear();
    fields_.ClearValues();
    cursor_ = 0;
    sortKey_ = 0;
    TableModified = false;
}

bool GridRows::RowIsEmpty(int row) const
{
    return row < 1 || row > DataRows() || rows_.texts(row).isBlank();
}

bool GridRows::CellIsEmpty(int col, int row) const
{
    return !rows_.hasCell(col, row) || !IsNotBlank(rows_.cell(col, row));
}

bool GridRows::RowIsMarked(int row) const
{
    return row >= 1 && row <= DataRows() && rows_.isMarked(row);
}

// --- Columns

void GridRows::CopyCellDown(int row, int col)
{
    const QString text = cellText(col, row);
    for (int below = row + 1; below <= DataRows() && CellIsEmpty(col, below); ++below) {
        SetCellText(below, col, text);
        TableModified = true;
    }
}

void GridRows::ClearColumnDown(int row, int col)
{
    if (!rows_.hasCell(col, row))
        return;
    fields_.ClearValue(col);
    for (; row <= DataRows(); ++row)
        FieldToCell(col, row);
    TableModified = true;
}

void GridRows::TakeColTitles(const _TSetP &fields)
{
    for (int col = 1; col <= FieldCount(); ++col) {
        const int source = fields.FindField(fields_.GetName(col));
        if (source < 1)
            continue;
        fields_.SetLongCaption(col, fields.GetCaption(source));
        rows_.setHeaderData(col - 1, Qt::Horizontal, fields_.GetPlainCaption(col));
    }
}

// --- Order

void GridRows::SortBy(QStringView names, bool ascending)
{
    _TSetP keys = fields_.MakeSubSet(names);
    if (keys.Count() == 0)
        return;
    DeleteEmptyRows();
    std::vector<QByteArray> records;
    records.reserve(size_t(DataRows()));
    for (int row = 1; row <= DataRows(); ++row) {
        keys.ClearValues();
        for (int i = 1; i <= keys.Count(); ++i)
            keys.SetText(i, rows_.cell(keys.GetDesc(i).LinkIndex, row));
        records.push_back(keys.PackRecord());
    }
    std::vector<int> order = sortedOrder(records, keys, names, ascending);
    for (int &row : order)
        ++row;
    rows_.reorder(order);
}

void GridRows::SortCol(int col)
{
    sortKey_ = std::abs(sortKey_) == col ? -sortKey_ : col;
    SortBy(fields_.GetName(col), sortKey_ > 0);
}

// --- Totals and files

void GridRows::SumsToRecord()
{
    fields_.ClearValues();
    for (int col = 1; col <= FieldCount(); ++col) {
        const ValueType type = fields_.GetDesc(col).ValueType;
        if (type == ValueType::D || type == ValueType::ZD)
            fields_.SetReal(col, rows_.ColTotals(col));
    }
}

bool GridRows::WriteToTextFile(QByteArray &out, const QString &name, const QStringList &extra) const
{
    _TSetP fields = fields_;
    _TbZapDOK records(fields);
    for (int row = 1; row <= DataRows(); ++row) {
        fields.ClearValues();
        for (int col = 1; col <= FieldCount(); ++col)
            fields.SetTextOfCell(col, rows_.cell(col, row), rows_.calendar());
        records.Append();
    }
    return writeTable(out, records, name, extra);
}

TableText GridRows::ReadFromTextFile(LineReader &lines)
{
    _TSetP fields = fields_;
    _TbZapDOK records(fields);
    const TableText table = readTable(lines, records);
    std::vector<RowTexts> added;
    for (records.Rewind(); records.Next();) {
        if (fields.IsAllEmpty())
            continue;
        RowTexts texts;
        for (int col = 1; col <= FieldCount(); ++col)
            texts.append(fields.GetText(col));
        added.push_back(std::move(texts));
    }
    ClearRows();
    rows_.appendTexts(std::move(added));
    return table;
}
