// Shows drawn pages in any size, side by side where there is room. Previews of forms and the
// designer of form definitions show their pages in it.
#pragma once

#include "print/drawn_page.h"

#include <QAbstractScrollArea>
#include <QPixmap>

class PageArea : public QAbstractScrollArea
{
    Q_OBJECT

public:
    explicit PageArea(QWidget *parent = nullptr);

    /// Zoom and place stay. The first pages are as large as the width allows, but no larger than on
    /// paper.
    void setPages(DrawnPages pages);
    const DrawnPages &pages() const { return pages_; }

    /// In percent; at 100 a page is as large as on paper.
    int zoom() const { return zoom_; }
    /// Never below 5.
    void setZoom(int percent);
    void fitPage() { fit(true); }
    void fitWidth() { fit(false); }
    /// Counted from 1.
    void showPage(int page);
    /// Points at a place, in millimetres from the corner of the page; page 0: at none.
    void markPlace(int page, QPointF millimetres);

Q_SIGNALS:
    void zoomChanged(int percent);
    /// The mouse is there, in millimetres from the corner of the page; page 0: on none.
    void pointed(int page, QPointF place);
    void doubleClicked(int page, QPointF place);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    struct Place {
        int page = 0;
        QPointF millimetres;
    };
    QSize sizeOf(const DrawnPage &page, int percent) const;
    void fit(bool wholePage);
    void fitFirstPages();
    void arrange();
    Place placeAt(QPoint point) const;
    QPixmap drawn(const DrawnPage &page, QSize size) const;
    QPoint scrolled() const;
    void drawMark(QPainter &painter) const;

    DrawnPages pages_;
    std::vector<QRect> places_;  ///< of the pages, not scrolled
    std::vector<QPixmap> shown_; ///< the pages in their present size, as far as they were seen
    Place mark_;
    int zoom_ = 0; ///< 0 before the first pages were fitted
};
