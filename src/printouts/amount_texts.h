// Amounts as documents print them: with "zł", and in words on several lines. The words are run
// together, so that nothing can be written between them.
#pragma once

#include <QString>
#include <QStringList>

class PaperFont;

/// Right-aligned in the width, "zł" behind it.
QString FormatKwotaZl(double amount, int width);

/// In lines of at most so many characters.
QStringList SplitAmountWords(int width, double amount);
/// In lines that are at most so many millimetres wide.
QStringList SplitAmountWordsMM(const PaperFont &font, double width, double amount);
