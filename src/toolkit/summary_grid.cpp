#include "toolkit/summary_grid.h"

#include "toolkit/grid_delegate.h"
#include "toolkit/grid_header.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"

#include <QPainter>
#include <QScrollBar>

using namespace Qt::StringLiterals;

/// One row with the totals of the amounts, read from the table whenever it is drawn.
class SummaryGrid::Totals : public QAbstractTableModel
{
public:
    Totals(_TTabela &table, QObject *parent)
        : QAbstractTableModel(parent)
        , table_(table)
    {
        connect(&table.rows(), &GridModel::totalsChanged, this,
                [this] { Q_EMIT dataChanged(index(0, 0), index(0, columnCount() - 1)); });
    }

    void setLabel(int col, const QString &label)
    {
        labels_[col] = label;
        Q_EMIT dataChanged(index(0, col - 1), index(0, col - 1));
    }
    QString label(int col) const { return labels_.value(col); }

    int rowCount(const QModelIndex &parent = {}) const override { return parent.isValid() ? 0 : 1; }
    int columnCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : table_.FieldCount();
    }

    QVariant data(const QModelIndex &index, int role) const override
    {
        if (role != Qt::DisplayRole)
            return {};
        const int col = index.column() + 1;
        const ValueType type = table_.FieldSet().GetDesc(col).ValueType;
        if (labels_.contains(col) || (type != ValueType::D && type != ValueType::ZD))
            return label(col);
        _TSetP sums = table_.FieldSet();
        sums.SetReal(col, table_.rows().ColTotals(col));
        return sums.GetText(col);
    }

    QVariant headerData(int, Qt::Orientation orientation, int role) const override
    {
        return role == Qt::DisplayRole && orientation == Qt::Vertical ? u"SUMA"_s : QVariant();
    }

private:
    _TTabela &table_;
    QHash<int, QString> labels_;
};

namespace
{

class TotalsDelegate : public QStyledItemDelegate
{
public:
    explicit TotalsDelegate(_TTabela &table, QObject *parent)
        : QStyledItemDelegate(parent)
        , table_(table)
    {
    }

    void paint(QPainter *painter, const QStyleOptionViewItem &option,
               const QModelIndex &index) const override
    {
        const int col = index.column() + 1;
        const QColor own = table_.OnCellColour ? table_.OnCellColour(col, 0) : QColor();
        const QColor text = table_.OnTextColour ? table_.OnTextColour(col, 0) : QColor();
        drawGridCell(*painter, option.rect, own.isValid() ? own : option.palette.base().color());
        painter->setFont(option.font);
        painter->setPen(text.isValid() ? text : Look::text);
        drawGridText(*painter, option.rect, table_.FieldSet().GetDesc(col),
                     index.data().toString());
    }

private:
    _TTabela &table_;
};

/// Always takes its room, so that the columns of table and totals end at the same place, but shows
/// a handle only when there is something to scroll.
class SteadyBar : public QScrollBar
{
    void paintEvent(QPaintEvent *event) override
    {
        if (minimum() < maximum())
            QScrollBar::paintEvent(event);
    }
};

} // namespace

SummaryGrid::SummaryGrid(_TTabela &table, QWidget *parent)
    : QTableView(parent)
    , totals_(new Totals(table, this))
{
    QFont bold = table.font();
    bold.setBold(true);
    setFont(bold);
    setModel(totals_);
    setItemDelegate(new TotalsDelegate(table, this));
    setShowGrid(false);
    setFocusPolicy(Qt::NoFocus);
    setSelectionMode(NoSelection);
    setEditTriggers(NoEditTriggers);
    setHorizontalScrollMode(ScrollPerPixel);

    setVerticalHeader(new GridHeader(Qt::Vertical, this));
    horizontalHeader()->hide();
    verticalHeader()->setDefaultSectionSize(table.verticalHeader()->defaultSectionSize());
    setVerticalScrollBar(new SteadyBar);
    setHorizontalScrollBar(new SteadyBar);
    table.setVerticalScrollBar(new SteadyBar);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    table.setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    table.setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);

    const auto follow = [this](int section, int, int size) {
        horizontalHeader()->resizeSection(section, size);
    };
    for (int section = 0; section < table.FieldCount(); ++section)
        follow(section, 0, table.horizontalHeader()->sectionSize(section));
    connect(table.horizontalHeader(), &QHeaderView::sectionResized, this, follow);
    connect(horizontalScrollBar(), &QScrollBar::valueChanged, table.horizontalScrollBar(),
            &QScrollBar::setValue);
    connect(table.horizontalScrollBar(), &QScrollBar::valueChanged, horizontalScrollBar(),
            &QScrollBar::setValue);
}

void SummaryGrid::setLabel(int col, const QString &label)
{
    totals_->setLabel(col, label);
}

QString SummaryGrid::label(int col) const
{
    return totals_->label(col);
}

void SummaryGrid::updateGeometries()
{
    QTableView::updateGeometries();
    const bool scrolls = horizontalScrollBar()->maximum() > 0;
    setFixedHeight(verticalHeader()->defaultSectionSize() + 2 * frameWidth() +
                   (scrolls ? horizontalScrollBar()->sizeHint().height() : 0));
}
