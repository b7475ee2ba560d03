// The titles and the row numbers of a grid: flat and quiet, with marked rows that stand out.
#pragma once

#include <QHeaderView>

#include <functional>

class GridHeader : public QHeaderView
{
    Q_OBJECT

public:
    GridHeader(Qt::Orientation orientation, QWidget *parent);

    /// Of a section, counted from 0; an invalid colour leaves the header's own.
    std::function<QColor(int section)> colourOf;
    bool wrapsTexts = false;

protected:
    void paintSection(QPainter *painter, const QRect &place, int section) const override;
    QSize sectionSizeFromContents(int section) const override;

private:
    QString text(int section) const;
};
