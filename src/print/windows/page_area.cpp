#include "print/windows/page_area.h"

#include "toolkit/look.h"

#include <QMouseEvent>
#include <QPainter>
#include <QScrollBar>

#include <algorithm>

static constexpr int edge = 20; ///< around the pages
static constexpr int smallestZoom = 5;
static constexpr int zoomStep = 5;
static constexpr int largestKept = 4000; ///< pixels; larger pages would take too much memory

PageArea::PageArea(QWidget *parent)
    : QAbstractScrollArea(parent)
{
    viewport()->setMouseTracking(true);
    verticalScrollBar()->setSingleStep(20);
    horizontalScrollBar()->setSingleStep(20);
    setFocusPolicy(Qt::StrongFocus);
}

void PageArea::setPages(DrawnPages pages)
{
    pages_ = std::move(pages);
    if (zoom_ == 0)
        fitFirstPages();
    arrange();
}

QSize PageArea::sizeOf(const DrawnPage &page, int percent) const
{
    const double pixels = logicalDpiX() / 25.4 * percent / 100;
    return (page.size * pixels).toSize();
}

void PageArea::fitFirstPages()
{
    if (pages_.empty() || !isVisible())
        return;
    int widest = 0;
    for (const DrawnPage &page : pages_)
        widest = std::max(widest, sizeOf(page, 100).width());
    int percent = 100;
    while (percent > smallestZoom && (widest + 2 * edge) * percent / 100 > viewport()->width())
        percent -= zoomStep;
    setZoom(percent);
}

/// What stands at the upper edge stays there.
void PageArea::setZoom(int percent)
{
    const int top = verticalScrollBar()->value();
    const auto first =
        std::ranges::find_if(places_, [top](const QRect &place) { return place.bottom() >= top; });
    const auto page = size_t(first - places_.begin());
    const double above = page < places_.size() ? double(top - first->top()) / first->height() : 0;

    zoom_ = std::max(smallestZoom, percent);
    arrange();
    if (top > 0 && page < places_.size())
        verticalScrollBar()->setValue(places_[page].top() + qRound(above * places_[page].height()));
    Q_EMIT zoomChanged(zoom_);
}

/// The page that needs the smallest size decides.
void PageArea::fit(bool wholePage)
{
    if (pages_.empty())
        return;
    const QSize room = maximumViewportSize() - QSize(2 * edge, 2 * edge);
    const int scrollBar = wholePage ? 0 : verticalScrollBar()->sizeHint().width();
    double factor = 1e9;
    for (const DrawnPage &page : pages_) {
        const QSizeF size = sizeOf(page, 100);
        factor = std::min(factor, (room.width() - scrollBar) / size.width());
        if (wholePage)
            factor = std::min(factor, room.height() / size.height());
    }
    setZoom(int(factor * 100));
    verticalScrollBar()->setValue(0);
}

/// Rows from the first page on, each with as many pages as have room, and the same gap between
/// them.
void PageArea::arrange()
{
    places_.clear();
    shown_.assign(pages_.size(), {});
    const int width = viewport()->width();
    int top = edge;
    int widest = 0;
    for (size_t first = 0; first < pages_.size();) {
        size_t end = first;
        int taken = 0;
        int height = 0;
        for (; end < pages_.size(); ++end) {
            const QSize size = sizeOf(pages_[end], zoom_);
            const int gaps = int(end - first) * edge / 2;
            if (end > first && taken + size.width() + gaps > width - edge)
                break;
            taken += size.width();
            height = std::max(height, size.height());
        }
        const int gap = std::max(edge / 2, (width - taken) / int(end - first + 1));
        int left = gap;
        for (; first < end; ++first) {
            places_.emplace_back(QPoint(left, top), sizeOf(pages_[first], zoom_));
            left += places_.back().width() + gap;
        }
        widest = std::max(widest, left);
        top += height + edge;
    }
    verticalScrollBar()->setPageStep(viewport()->height());
    verticalScrollBar()->setRange(0, std::max(0, top - viewport()->height()));
    horizontalScrollBar()->setPageStep(width);
    horizontalScrollBar()->setRange(0, std::max(0, widest - width));
    viewport()->update();
}

void PageArea::showPage(int page)
{
    if (page < 1 || page > int(places_.size()))
        return;
    verticalScrollBar()->setValue(places_[size_t(page) - 1].top() - edge / 2);
    horizontalScrollBar()->setValue(places_[size_t(page) - 1].left() - edge / 2);
}

void PageArea::markPlace(int page, QPointF millimetres)
{
    mark_ = {page, millimetres};
    viewport()->update();
}

QPoint PageArea::scrolled() const
{
    return {horizontalScrollBar()->value(), verticalScrollBar()->value()};
}

PageArea::Place PageArea::placeAt(QPoint point) const
{
    point += scrolled();
    for (size_t i = 0; i < places_.size(); ++i)
        if (places_[i].contains(point)) {
            const QPointF inside = point - places_[i].topLeft();
            const QSizeF size = pages_[i].size;
            return {int(i) + 1,
                    {inside.x() * size.width() / places_[i].width(),
                     inside.y() * size.height() / places_[i].height()}};
        }
    return {};
}

void PageArea::paintEvent(QPaintEvent *)
{
    QPainter painter(viewport());
    painter.fillRect(viewport()->rect(), Look::border);
    const QRect visible(scrolled(), viewport()->size());
    for (size_t i = 0; i < places_.size(); ++i) {
        if (!places_[i].intersects(visible)) {
            shown_[i] = {};
            continue;
        }
        const QRect place = places_[i].translated(-scrolled());
        painter.fillRect(place.translated(3, 3), Look::quietText);
        if (place.width() > largestKept || place.height() > largestKept) {
            painter.fillRect(place, Qt::white);
            painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
            paintPage(painter, pages_[i], place);
            continue;
        }
        if (shown_[i].isNull())
            shown_[i] = drawn(pages_[i], place.size());
        painter.drawPixmap(place.topLeft(), shown_[i]);
    }
    drawMark(painter);
}

/// A corner, as texts begin below it and to its right.
void PageArea::drawMark(QPainter &painter) const
{
    if (mark_.page < 1 || mark_.page > int(places_.size()))
        return;
    constexpr int length = 14;
    const QRect page = places_[size_t(mark_.page) - 1].translated(-scrolled());
    const QSizeF size = pages_[size_t(mark_.page) - 1].size;
    const QPointF corner =
        page.topLeft() + QPointF(mark_.millimetres.x() * page.width() / size.width(),
                                 mark_.millimetres.y() * page.height() / size.height());
    painter.setPen(QPen(Look::warningText, 2));
    painter.drawLine(corner, corner + QPointF(length, 0));
    painter.drawLine(corner, corner + QPointF(0, length));
}

QPixmap PageArea::drawn(const DrawnPage &page, QSize size) const
{
    QPixmap pixmap(size * devicePixelRatio());
    pixmap.setDevicePixelRatio(devicePixelRatio());
    pixmap.fill(Qt::white);
    QPainter painter(&pixmap);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    paintPage(painter, page, QRectF({}, size));
    return pixmap;
}

void PageArea::resizeEvent(QResizeEvent *event)
{
    QAbstractScrollArea::resizeEvent(event);
    if (zoom_ == 0)
        fitFirstPages();
    arrange();
}

void PageArea::mouseMoveEvent(QMouseEvent *event)
{
    const Place place = placeAt(event->position().toPoint());
    Q_EMIT pointed(place.page, place.millimetres);
}

void PageArea::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (const Place place = placeAt(event->position().toPoint()); place.page > 0)
        Q_EMIT doubleClicked(place.page, place.millimetres);
}

void PageArea::wheelEvent(QWheelEvent *event)
{
    if (event->modifiers() & Qt::ControlModifier)
        setZoom(zoom_ + (event->angleDelta().y() > 0 ? zoomStep : -zoomStep));
    else
        QAbstractScrollArea::wheelEvent(event);
}
