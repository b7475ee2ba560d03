// The titles and the row numbers of a grid: flat and quiet, with marked rows that stand out.
#pragma once

#include <QHeaderView>

#include <functional>

class GridHeader : public QHeaderView
{
    Q_OBJECT

public:
    GridHeader(Qt::Orientation orientation, QWidget *parent);

    // Sections are counted from 0.

    /// An invalid colour leaves the header's own.
    std::function<QColor(int section)> colourOf;
    std::function<int()> currentSection;
    /// Called when a row is about to be pressed. Gives the place that it has then; -1: it isn't.
    std::function<int(int section, Qt::KeyboardModifiers held)> beforePress;
    bool wrapsTexts = false;

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void paintSection(QPainter *painter, const QRect &place, int section) const override;
    QSize sectionSizeFromContents(int section) const override;

private:
    QString text(int section) const;
};
