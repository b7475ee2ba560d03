// CSV files, in which tables go to spreadsheets and come back.
#pragma once

#include "toolkit/grid_model.h"

/// Every value followed by ";", in Windows-1250. A value that holds ";", a quotation mark or a line
/// break is quoted; amounts and dates are written as every spreadsheet reads them. Of the columns
/// in use only those up to `lastCol`; 0 means all.
QByteArray csvText(const GridModel &rows, bool titles, int lastCol = 0);

/// Appends a row for each line of the text. The answer names what a field has refused, which stands
/// in its cell as it came, and a column that the table lacks; it is empty when all was taken. The
/// text may be in Windows-1250, Latin-2 or any form of Unicode, its values separated by ";", tabs
/// or commas. They stand in the order of the table's columns, or below their titles.
[[nodiscard]] QString appendCsv(GridModel &rows, const QByteArray &text);
