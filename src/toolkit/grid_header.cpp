#include "toolkit/grid_header.h"

#include "toolkit/look.h"

#include <QMouseEvent>
#include <QPainter>

static constexpr int padding = 5;

GridHeader::GridHeader(Qt::Orientation orientation, QWidget *parent)
    : QHeaderView(orientation, parent)
{
    setSectionsClickable(true);
    setHighlightSections(true);
    const bool isTitle = orientation == Qt::Horizontal;
    setFont(isTitle ? Look::textFont() : Look::fixedFont());
    setDefaultAlignment(isTitle ? Qt::AlignCenter : Qt::AlignRight | Qt::AlignVCenter);
}

QString GridHeader::text(int section) const
{
    return model()->headerData(section, orientation(), Qt::DisplayRole).toString();
}

QSize GridHeader::sectionSizeFromContents(int section) const
{
    const bool wraps = wrapsTexts && orientation() == Qt::Horizontal;
    const QRect room(0, 0, wraps ? sectionSize(section) - 2 * padding : 10000, 10000);
    const QRect needed =
        fontMetrics().boundingRect(room, wraps ? Qt::TextWordWrap : 0, text(section));
    return needed.size() + QSize(2 * padding, 2 * padding);
}

/// Near the edge of a row Qt would look for a handle that resizes it, and pass over the click.
void GridHeader::mousePressEvent(QMouseEvent *event)
{
    int row = orientation() == Qt::Vertical ? logicalIndexAt(event->position().toPoint()) : -1;
    if (row < 0) {
        QHeaderView::mousePressEvent(event);
        return;
    }
    if (beforePress)
        row = beforePress(row, event->modifiers());
    if (row < 0)
        return;
    const QPointF middle(event->position().x(),
                         sectionViewportPosition(row) + sectionSize(row) / 2.0);
    QMouseEvent press(event->type(), middle, event->globalPosition(), event->button(),
                      event->buttons(), event->modifiers());
    QHeaderView::mousePressEvent(&press);
}

void GridHeader::paintSection(QPainter *painter, const QRect &place, int section) const
{
    const bool isTitle = orientation() == Qt::Horizontal;
    const bool isCurrent = highlightSections() && currentSection && currentSection() == section;
    const QColor own = colourOf ? colourOf(section) : QColor();
    painter->fillRect(place, own.isValid() ? own : isCurrent ? Look::tint.darker(106) : Look::tint);
    painter->setPen(Look::border);
    painter->drawLine(place.topRight(), place.bottomRight());
    painter->drawLine(place.bottomLeft(), place.bottomRight());

    const QRect room = place.adjusted(padding, 0, -padding, 0);
    const QString words = text(section);
    painter->setPen(isCurrent ? Look::accent : Look::quietText);
    if (wrapsTexts && isTitle)
        painter->drawText(room, int(defaultAlignment()) | Qt::TextWordWrap, words);
    else
        painter->drawText(room, int(defaultAlignment()),
                          fontMetrics().elidedText(words, Qt::ElideRight, room.width()));
}
