#include "forms/windows/page_division.h"

#include "toolkit/look.h"
#include "toolkit/record_grid.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QSignalBlocker>

#include <algorithm>

using namespace Qt::StringLiterals;

static _TSetP lengths(const QStringList &captions)
{
    _TSetP fields;
    for (const QString &caption : captions)
        fields.AddField(u"p%1"_s.arg(fields.Count() + 1), caption, ValueType::F, 7, 2);
    return fields;
}

PageDivision::PageDivision(_TSetP_BitMap &form, const WindowServices &services, QWidget *parent)
    : QWidget(parent)
    , CBShowBlok(new QCheckBox(u"pokaż podział"_s))
    , CBShowPktPodzialu(new QCheckBox(u"pokaż podział"_s))
    , form_(form)
    , services_(services)
    , blockRow_(lengths({u"Start [mm]"_s, u"Stop  [mm]"_s}))
    , pointRow_(lengths({u"Wys.[mm]"_s}))
{
    CBShowBlok->setObjectName(u"CBShowBlok"_s);
    CBShowBlok->setToolTip(u"Pokaż punkty podziału bloków (linia kropkowana) niebieska"_s);
    CBShowPktPodzialu->setObjectName(u"CBShowPktPodzialu"_s);
    CBShowPktPodzialu->setToolTip(
        u"Pokaż punkty podziału bloków (linia kreskowo-kropkowana) czerwona"_s);
    auto *grid = new QGridLayout(this);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setVerticalSpacing(Look::gap / 2);
    blocks_ = addTable(*grid, u"Definicja bloków"_s, *CBShowBlok,
                       {u"_________________________"_s, Qt::blue}, blockRow_, u"blocks"_s);
    points_ = addTable(*grid, u"Definicja punktów podziału"_s, *CBShowPktPodzialu,
                       {u"-.-.-.-.-.-.-.-.-.-.-.-.-.-."_s, Qt::red}, pointRow_, u"splitPoints"_s);
}

/// In a column of its own; the line beside the box is the one that is drawn on the page.
_TTabela *PageDivision::addTable(QGridLayout &grid, const QString &title, QCheckBox &isDrawn,
                                 const Line &line, _TSetP &row, const QString &name)
{
    auto *table = new _TTabela(row, services_, this, 3);
    table->setObjectName(name);
    table->setAccessibleName(title);
    connect(&table->rows(), &GridModel::dataChanged, this, &PageDivision::changed);
    connect(&table->rows(), &GridModel::rowsRemoved, this, &PageDivision::changed);
    table->setMinimumWidth(table->TotalWidth());
    auto *sample = new QLabel(line.text);
    QPalette palette = sample->palette();
    palette.setColor(QPalette::WindowText, line.colour);
    sample->setPalette(palette);
    sample->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // as much as has room
    sample->hide();
    connect(&isDrawn, &QCheckBox::toggled, sample, &QLabel::setVisible);
    connect(&isDrawn, &QCheckBox::toggled, this, &PageDivision::changed);

    const int column = grid.columnCount() == 1 ? 0 : grid.columnCount();
    grid.addWidget(new QLabel(title), 0, column, 1, 2);
    grid.addWidget(&isDrawn, 1, column);
    grid.addWidget(sample, 1, column + 1);
    grid.addWidget(table, 2, column, 1, 2);
    return table;
}

void PageDivision::showPage(int page)
{
    const QSignalBlocker quiet(this);
    page_ = page;
    blocks_->ClearRows();
    points_->ClearRows();
    blocks_->setEnabled(page > 0);
    points_->setEnabled(page > 0);
    if (page == 0)
        return;
    for (const auto &[top, bottom] : form_.pages[size_t(page) - 1].blocks) {
        blockRow_.SetReal(1, top);
        blockRow_.SetReal(2, bottom);
        blocks_->AppendRow();
        blocks_->RecordToRow(blocks_->DataRows());
    }
    for (const double point : form_.pages[size_t(page) - 1].splitPoints) {
        pointRow_.SetReal(1, point);
        points_->AppendRow();
        points_->RecordToRow(points_->DataRows());
    }
}

void PageDivision::takeTyped()
{
    if (page_ == 0 || page_ > int(form_.pages.size()))
        return;
    FormPage &page = form_.pages[size_t(page_) - 1];
    page.blocks.clear();
    for (int row = 1; row <= blocks_->DataRows(); ++row) {
        blocks_->RowToRecordAt(row);
        if (!blocks_->RowIsEmpty(row))
            page.blocks.push_back({blockRow_.GetReal(1), blockRow_.GetReal(2)});
    }
    page.splitPoints.clear();
    for (int row = 1; row <= points_->DataRows(); ++row) {
        points_->RowToRecordAt(row);
        if (!points_->RowIsEmpty(row))
            page.splitPoints.push_back(pointRow_.GetReal(1));
    }
    std::ranges::sort(page.blocks, {}, &FormBlock::top);
    std::ranges::sort(page.splitPoints);
}
