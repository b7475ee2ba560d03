// Whatever stands in a record grid, shown in the viewer or printed: all of it, or the selected
// cells when there are several.
#pragma once

#include "print/table_listing.h"
#include "toolkit/window_services.h"

class QWidget;
class _TTabela;

struct GridListing {
    QString header = {}; ///< above the table on the first page
    QString title = {};  ///< heads every page
    /// Names of the columns in their order; without any, all that the present view uses. "#" in
    /// front adds the row numbers with their marks, "%" columns that are as narrow as on the
    /// screen.
    QString fields = {};
    bool sums = false; ///< of the listed rows, below them
};

/// As the viewer shows it.
QStringList gridLines(const _TTabela &grid, const GridListing &listing, const QDateTime &now);

enum class GridOutput { Viewer, Printer };

/// A table that stands in no record grid.
void PrintTable(const ListedTable &table, GridOutput output, const WindowServices &services,
                QWidget *owner);
void PrintFields(const _TTabela &grid, const GridListing &listing, GridOutput output,
                 const WindowServices &services, QWidget *owner);
