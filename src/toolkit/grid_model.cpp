#include "toolkit/grid_model.h"

#include "core/money.h"
#include "core/text_tools.h"

#include <algorithm>
#include <cmath>

using namespace Qt::StringLiterals;

// --- The texts of a row

void RowTexts::setCell(int col, QStringView text)
{
    const int change = int(text.size()) - size(col);
    text_.replace(start(col), size(col), text.data(), text.size());
    std::for_each(ends_.begin() + col - 1, ends_.end(), [change](int &end) { end += change; });
}

void RowTexts::append(QStringView text)
{
    text_.append(text);
    ends_.push_back(int(text_.size()));
}

void RowTexts::squeeze()
{
    text_.squeeze();
    ends_.shrink_to_fit();
}

bool RowTexts::isBlank() const
{
    return !IsNotBlank(text_);
}

// --- The model

GridModel::GridModel(const _TSetP &fields, const Calendar &calendar, QObject *parent)
    : QAbstractTableModel(parent)
    , described_(fields)
    , calendar_(calendar)
    , fields_(fields)
    , rows_{{RowTexts(fields.Count())}}
    , isUnused_(size_t(fields.Count()))
    , totals_(size_t(fields.Count()))
    , markedTotals_(totals_)
{
    for (int col = 1; col <= FieldCount(); ++col) {
        const ValueType type = fields_.GetDesc(col).ValueType;
        if (type == ValueType::F || type == ValueType::ZF || type == ValueType::D ||
            type == ValueType::ZD)
            realColumns_.push_back(col);
    }
}

bool GridModel::hasCell(int col, int row) const
{
    return col >= 1 && col <= FieldCount() && row >= 1 && row <= DataRows();
}

void GridModel::setCell(int col, int row, QStringView text)
{
    if (cell(col, row) == text)
        return;
    Row &changed = rows_[size_t(row - 1)];
    const bool isReal = std::binary_search(realColumns_.begin(), realColumns_.end(), col);
    if (isReal)
        countCell(changed, col, -1);
    changed.texts.setCell(col, text);
    if (isReal)
        countCell(changed, col, +1);
    Q_EMIT dataChanged(index(row - 1, col - 1), index(row - 1, col - 1));
    if (isReal)
        Q_EMIT totalsChanged();
}

void GridModel::setTexts(int row, RowTexts texts)
{
    Row &changed = rows_[size_t(row - 1)];
    if (changed.texts == texts)
        return;
    count(changed, -1);
    changed.texts = std::move(texts);
    changed.texts.squeeze();
    count(changed, +1);
    Q_EMIT dataChanged(index(row - 1, 0), index(row - 1, FieldCount() - 1));
    Q_EMIT totalsChanged();
}

std::optional<QString> GridModel::shown(int col, QStringView text) const
{
    if (!IsNotBlank(text))
        return QString();
    if (!fields_.SetTextOfCell(col, text, calendar_))
        return {};
    return fields_.GetText(col);
}

// --- Rows

void GridModel::insertTexts(int row, std::vector<RowTexts> texts)
{
    if (texts.empty())
        return;
    beginInsertRows({}, row - 1, row - 2 + int(texts.size()));
    auto added = rows_.insert(rows_.begin() + row - 1, texts.size(), Row());
    for (RowTexts &cells : texts) {
        added->texts = std::move(cells);
        count(*added++, +1);
    }
    endInsertRows();
    Q_EMIT totalsChanged();
}

void GridModel::appendTexts(std::vector<RowTexts> added)
{
    if (!added.empty() && texts(DataRows()).isBlank()) {
        setTexts(DataRows(), std::move(added.front()));
        added.erase(added.begin());
    }
    insertTexts(DataRows() + 1, std::move(added));
}

void GridModel::remove(int row)
{
    if (DataRows() == 1) {
        setMarked(row, false);
        setTexts(row, RowTexts(FieldCount()));
        return;
    }
    setMarked(row, false);
    beginRemoveRows({}, row - 1, row - 1);
    count(rows_[size_t(row - 1)], -1);
    rows_.erase(rows_.begin() + row - 1);
    endRemoveRows();
    Q_EMIT totalsChanged();
}

void GridModel::move(int from, int to)
{
    if (from == to)
        return;
    beginMoveRows({}, from - 1, from - 1, {}, to > from ? to : to - 1);
    const auto row = rows_.begin() + from - 1;
    const auto target = rows_.begin() + to - 1;
    if (to > from)
        std::rotate(row, row + 1, target + 1);
    else
        std::rotate(target, row, row + 1);
    endMoveRows();
}

void GridModel::reorder(const std::vector<int> &order)
{
    Q_EMIT layoutAboutToBeChanged({}, VerticalSortHint);
    std::vector<Row> rows;
    rows.reserve(order.size());
    std::vector<int> newPlace(order.size());
    for (const int row : order) {
        newPlace[size_t(row - 1)] = int(rows.size());
        rows.push_back(std::move(rows_[size_t(row - 1)]));
    }
    rows_ = std::move(rows);

    const QModelIndexList before = persistentIndexList();
    QModelIndexList after;
    for (const QModelIndex &place : before)
        after += index(newPlace[size_t(place.row())], place.column());
    changePersistentIndexList(before, after);
    Q_EMIT layoutChanged({}, VerticalSortHint);
}

void GridModel::clear()
{
    beginResetModel();
    rows_.clear();
    rows_.push_back({RowTexts(FieldCount())});
    std::fill(totals_.begin(), totals_.end(), 0);
    std::fill(markedTotals_.begin(), markedTotals_.end(), 0);
    markedCount_ = 0;
    endResetModel();
    Q_EMIT totalsChanged();
    Q_EMIT marksChanged();
}

int GridModel::columnInUse(int from) const
{
    while (from <= FieldCount() && !isInUse(from))
        ++from;
    return from;
}

void GridModel::setMarked(int row, bool mark)
{
    Row &changed = rows_[size_t(row - 1)];
    if (changed.isMarked == mark)
        return;
    count(changed, -1);
    changed.isMarked = mark;
    count(changed, +1);
    markedCount_ += mark ? 1 : -1;
    Q_EMIT headerDataChanged(Qt::Vertical, row - 1, row - 1);
    Q_EMIT dataChanged(index(row - 1, 0), index(row - 1, FieldCount() - 1), {Qt::ForegroundRole});
    Q_EMIT marksChanged();
}

void GridModel::unmarkAll()
{
    for (int row = 1; row <= DataRows() && markedCount_ > 0; ++row)
        setMarked(row, false);
}

// --- Totals

static double unitsInOne(const PoleDesc &field)
{
    return std::pow(10, field.Decimals);
}

double GridModel::units(int col, QStringView text) const
{
    if (!IsNotBlank(text) || !fields_.SetTextOfCell(col, text, calendar_))
        return 0;
    return Grosze(fields_.GetReal(col) * unitsInOne(fields_.GetDesc(col)) / 100);
}

double GridModel::totalOf(const std::vector<double> &totals, int col) const
{
    return totals[size_t(col - 1)] / unitsInOne(fields_.GetDesc(col));
}

void GridModel::countCell(const Row &row, int col, int sign)
{
    const double amount = sign * units(col, row.texts.cell(col));
    totals_[size_t(col - 1)] += amount;
    if (row.isMarked)
        markedTotals_[size_t(col - 1)] += amount;
}

void GridModel::count(const Row &row, int sign)
{
    for (const int col : realColumns_)
        countCell(row, col, sign);
}

// --- For views

int GridModel::rowCount(const QModelIndex &parent) const
{
    return parent.isValid() ? 0 : DataRows();
}

int GridModel::columnCount(const QModelIndex &parent) const
{
    return parent.isValid() ? 0 : FieldCount();
}

QVariant GridModel::data(const QModelIndex &index, int role) const
{
    if (role != Qt::DisplayRole && role != Qt::EditRole)
        return {};
    return cell(index.column() + 1, index.row() + 1).toString();
}

Qt::ItemFlags GridModel::flags(const QModelIndex &index) const
{
    return QAbstractTableModel::flags(index) | Qt::ItemIsEditable | Qt::ItemNeverHasChildren;
}

bool GridModel::setHeaderData(int section, Qt::Orientation orientation, const QVariant &title,
                              int role)
{
    if (orientation != Qt::Horizontal || role != Qt::EditRole)
        return false;
    titles_[section] = title.toString();
    Q_EMIT headerDataChanged(Qt::Horizontal, section, section);
    return true;
}

/// A row's header is its number, four characters wide, and a "#" when it is marked.
QVariant GridModel::headerData(int section, Qt::Orientation orientation, int role) const
{
    if (role != Qt::DisplayRole)
        return {};
    if (orientation == Qt::Horizontal) {
        const auto title = titles_.find(section);
        return title == titles_.end() ? described_.GetPlainCaption(section + 1) : *title;
    }
    return u"%1%2"_s.arg(section + 1, 4).arg(QChar(isMarked(section + 1) ? u'#' : u' '));
}
