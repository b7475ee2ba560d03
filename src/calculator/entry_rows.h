// The way of rows, plain structs, into a calculator's table and back. A row that can be marked has
// `ZAZ`; beside it stands a function isTyped(row), which marks and results don't count for.
#pragma once

#include "calculator/entry_table.h"
#include "core/row_columns.h"

#include <vector>

enum class Results { Hidden, Shown };

/// In place of the rows that are there.
template <typename Row>
void showRows(EntryTable &table, RowColumns<Row> columns, const std::vector<Row> &rows,
              Results results)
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
    table.setRows(std::move(shown));
}

/// Those in which something was typed. What the table has refused is empty, and so are results:
/// they are known to the settlement, and a narrow column may not even show them.
template <typename Row>
std::vector<Row> typedRows(EntryTable &table, RowColumns<Row> columns)
{
    std::vector<Row> rows;
    const _TTabela &grid = table.grid();
    columns.fields.ClearValues();
    for (int number = 1; number <= grid.DataRows(); ++number) {
        for (int col = 1; col <= columns.fields.Count(); ++col)
            if (!table.isResult(col))
                columns.fields.SetTextOfCell(col, grid.rows().cell(col, number),
                                             grid.rows().calendar());
        Row row = columns.read();
        if constexpr (requires { row.ZAZ; })
            row.ZAZ = grid.RowIsMarked(number);
        if (isTyped(row))
            rows.push_back(std::move(row));
    }
    return rows;
}
