// The row of totals below a record grid. It follows the grid's amounts by itself, and the two share
// their column widths and their place when they are scrolled to the side.
#pragma once

#include <QTableView>

class _TTabela;

class SummaryGrid : public QTableView
{
    Q_OBJECT

public:
    SummaryGrid(_TTabela &table, QWidget *parent);

    /// What stands in a column that has no total, or in place of one that means nothing.
    void setLabel(int col, const QString &label);
    QString label(int col) const;

protected:
    void updateGeometries() override;

private:
    class Totals;

    Totals *totals_;
};
