// The commands that show and print the two tables of a calculator as listings.
#pragma once

#include "print/windows/grid_printing.h"

#include <functional>

class CalculatorForm;
class CalculatorWindow;
class EntryTable;

/// What stands above a table on paper.
struct TableHeading {
    QString header; ///< on the first page: by what it is settled, and on what day
    QString title;  ///< on every page: the document, and what its settlement comes to
};
using HeadingOf = std::function<TableHeading(const EntryTable &table)>;

/// With the row numbers and marks, and without descriptions when there are none.
void listTable(EntryTable &table, const TableHeading &heading, GridOutput output,
               CalculatorWindow &window);

/// Gives the commands "SBtnDispDok", "SBtnPrintDok", "SBtnDispTN" and "SBtnDispTW" their routines.
void addTableListings(CalculatorWindow &window, CalculatorForm &form, const HeadingOf &headingOf);
