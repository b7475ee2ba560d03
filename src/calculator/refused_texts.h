// Texts in a window that are no values: an unfinished date, a red cell after an import. Documents
// hold values alone, so whoever finds his work again at the next start hears of them.
#pragma once

#include <QString>

class QWidget;

/// Where they stand; empty when there are none.
QString refusedTexts(const QWidget &window);
