// A listed table as a drawn one: as large as the paper allows, with its captions on every page, and
// on several sheets when it is wider than the paper.
#pragma once

#include "print/drawing.h"
#include "print/table_fitting.h"
#include "print/table_listing.h"

/// Asked when the table doesn't fit the paper. True: every page is cut into so many sheets; false:
/// the user chooses other paper. The formats are wide enough; without sheets there is no other way.
using AskSplit = std::function<bool(const QString &formats, int sheets)>;

Drawing drawingOf(const ListedTable &table, const QDateTime &now, const AskSplit &askSplit);
