// A page of a form as a drawing that can be shown in any size, printed and saved: official forms
// and the forms that users describe are both made of them.
#pragma once

#include "print/print_ui.h"

#include <QImage>
#include <QPicture>
#include <QSizeF>

#include <vector>

struct DrawnPage {
    QImage image = {};        ///< behind the drawing, as large as the page; most have none
    QPicture drawing;         ///< in dots of 1/600 inch from the corner of the paper
    QSizeF size = {210, 297}; ///< of the paper, in millimetres
};
using DrawnPages = std::vector<DrawnPage>;

/// The whole page, in the rectangle.
void paintPage(QPainter &painter, const DrawnPage &page, const QRectF &target);
QImage pageImage(const DrawnPage &page, int dpi);

/// Prints all copies, each whole. False when the user cancels or stops it, and when it fails, which
/// he is told.
bool printPages(PrintUi &ui, const DrawnPages &pages, PrintTarget &target, int copies = 1,
                bool ask = true);
