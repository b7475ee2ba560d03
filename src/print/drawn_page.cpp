#include "print/drawn_page.h"

#include <algorithm>

static double dots(double millimetres)
{
    return millimetres * PrintOutput::dpi / 25.4;
}

void paintPage(QPainter &painter, const DrawnPage &page, const QRectF &target)
{
    painter.save();
    if (!page.image.isNull())
        painter.drawImage(target, page.image);
    painter.translate(target.topLeft());
    painter.scale(target.width() / dots(page.size.width()),
                  target.height() / dots(page.size.height()));
    // A picture is played larger on a device of a higher resolution, which is accounted for here.
    QPicture picture = page.drawing;
    painter.scale(double(picture.logicalDpiX()) / painter.device()->logicalDpiX(),
                  double(picture.logicalDpiY()) / painter.device()->logicalDpiY());
    picture.play(&painter);
    painter.restore();
}

QImage pageImage(const DrawnPage &page, int dpi)
{
    const QSizeF size = page.size * (dpi / 25.4);
    QImage image(qRound(size.width()), qRound(size.height()), QImage::Format_RGB32);
    image.fill(Qt::white);
    image.setDotsPerMeterX(qRound(dpi / 0.0254));
    image.setDotsPerMeterY(qRound(dpi / 0.0254));
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    paintPage(painter, page, image.rect());
    return image;
}

/// Where a page stands on a sheet: in its own size with the same edges, and smaller only where the
/// printer leaves so much of the paper blank that something would be lost.
static QRectF placeOnSheet(const DrawnPage &page, const PrintOutput &output)
{
    constexpr double blankEdge = 8; // on which no form has anything, in millimetres
    const QRectF room = output.areaInside({blankEdge, blankEdge, blankEdge, blankEdge});
    const QSizeF whole(dots(page.size.width()), dots(page.size.height()));
    const QSizeF content = whole - 2 * QSizeF(dots(blankEdge), dots(blankEdge));
    const double scale =
        std::min({1.0, room.width() / content.width(), room.height() / content.height()});
    const QPointF edge(dots(blankEdge), dots(blankEdge));
    return {room.topLeft() - edge * scale, whole * scale};
}

bool printPages(PrintUi &ui, const DrawnPages &pages, PrintTarget &target, int copies, bool ask)
{
    if (!pages.empty())
        target.orientation = pages.front().size.width() > pages.front().size.height()
                                 ? QPageLayout::Landscape
                                 : QPageLayout::Portrait;
    const std::unique_ptr<PrintOutput> output = ui.open(target, ask);
    if (!output)
        return false;
    auto progress = ui.showProgress(target.documentName, int(pages.size()) * copies);
    for (int copy = 0; copy < copies; ++copy)
        for (size_t i = 0; i < pages.size(); ++i) {
            if (progress->aborted())
                return false;
            progress->step();
            QPainter *painter = target.includesPage(int(i) + 1) ? output->painter() : nullptr;
            if (!painter)
                continue;
            paintPage(*painter, pages[i], placeOnSheet(pages[i], *output));
            output->endSheet();
        }
    progress.reset();
    return ui.finish(*output, target);
}
