// The way of rows, plain structs, into a calculator's table and back. A row that can be marked has
// `ZAZ`; beside it stands a function isTyped(row), which marks and results don't count for.
#pragma once

#include "calculator/entry_table.h"
#include "core/row_columns.h"

#include <optional>
#include <vector>

enum class Results { Hidden, Shown };

template <typename Row>
std::vector<EntryTable::Row> shownRows(const EntryTable &table, RowColumns<Row> columns,
                                       const std::vector<Row> &rows, Results results)
{
    std::vector<EntryTable::Row> shown;
    shown.reserve(rows.size());
    for (const Row &row : rows) {
        (void)columns.write(row);
        EntryTable::Row &added = shown.emplace_back();
        if constexpr (requires { row.ZAZ; })
            added.isMarked = row.ZAZ;
        for (int col = 1; col <= columns.fields.Count(); ++col)
            added.texts.append(!table.isResult(col)        ? columns.fields.GetNonZeroText(col)
                               : results == Results::Shown ? columns.fields.GetText(col)
                                                           : QString());
    }
    return shown;
}

/// In place of the rows that are there.
template <typename Row>
void showRows(EntryTable &table, const RowColumns<Row> &columns, const std::vector<Row> &rows,
              Results results)
{
    table.setRows(shownRows(table, columns, rows, results));
}

/// What the table has refused is empty, and so are results: they are known to the settlement, and a
/// narrow column may not even show them.
template <typename Row>
Row typedRow(EntryTable &table, RowColumns<Row> &columns, int number)
{
    const _TTabela &grid = table.grid();
    columns.fields.ClearValues();
    for (int col = 1; col <= columns.fields.Count(); ++col)
        if (!table.isResult(col))
            columns.fields.SetTextOfCell(col, grid.rows().cell(col, number),
                                         grid.rows().calendar());
    Row row = columns.read();
    if constexpr (requires { row.ZAZ; })
        row.ZAZ = grid.RowIsMarked(number);
    return row;
}

/// Those in which something was typed.
template <typename Row>
std::vector<Row> typedRows(EntryTable &table, RowColumns<Row> columns)
{
    std::vector<Row> rows;
    for (int number = 1; number <= table.grid().DataRows(); ++number)
        if (Row row = typedRow(table, columns, number); isTyped(row))
            rows.push_back(std::move(row));
    return rows;
}

/// The place of the current row among them; none where nothing was typed.
template <typename Row>
std::optional<size_t> currentTypedRow(EntryTable &table, RowColumns<Row> columns)
{
    const auto isThere = [&](int number) { return isTyped(typedRow(table, columns, number)); };
    const int current = table.grid().CurRow();
    if (!isThere(current))
        return {};
    size_t before = 0;
    for (int number = 1; number < current; ++number)
        before += isThere(number);
    return before;
}

/// The typed rows as a settlement gives them back, sorted by that date.
template <typename Row>
void showSettled(EntryTable &table, RowColumns<Row> columns, const std::vector<Row> &rows,
                 QStringView date)
{
    table.setSettled(shownRows(table, columns, rows, Results::Shown), date,
                     [&](int number) { return isTyped(typedRow(table, columns, number)); });
}
