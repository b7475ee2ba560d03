// The commands that show and print the two tables of a calculator as listings.
#pragma once

#include "print/windows/grid_printing.h"

#include <functional>

class CalculatorForm;
class CalculatorWindow;
class EntryTable;

/// What stands above a table on paper, and which columns it has there.
using ListingOf = std::function<GridListing(const EntryTable &table)>;

/// With row numbers, marks and sums, without columns that the table lacks and results that are out
/// of date.
void listTable(EntryTable &table, GridListing listing, GridOutput output, CalculatorWindow &window);

/// Gives the commands "SBtnDispDok", "SBtnPrintDok", "SBtnDispTN" and "SBtnDispTW" their routines.
void addTableListings(CalculatorWindow &window, CalculatorForm &form, const ListingOf &listingOf);
