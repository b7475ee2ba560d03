#include "printouts/amount_texts.h"

#include "core/amount_words.h"
#include "core/document_formats.h"
#include "print/canvas_job.h"

using namespace Qt::StringLiterals;

QString FormatKwotaZl(double amount, int width)
{
    return FormatKwota(amount, width) + u" zł"_s;
}

/// `fits` says of a text whether it has room on a line. A word that has none is broken.
template <typename Fits>
static QStringList splitWords(double amount, Fits fits)
{
    QStringList lines{QString()};
    for (const QString &word : AmountInWords(amount).split(u' ', Qt::SkipEmptyParts)) {
        if (fits(lines.last() + word)) {
            lines.last() += word;
            continue;
        }
        if (!lines.last().isEmpty())
            lines += QString();
        for (const QChar letter : word) {
            if (!lines.last().isEmpty() && !fits(lines.last() + letter))
                lines += QString();
            lines.last() += letter;
        }
    }
    return lines;
}

QStringList SplitAmountWords(int width, double amount)
{
    return splitWords(amount, [&](const QString &line) { return line.size() <= width; });
}

QStringList SplitAmountWordsMM(const PaperFont &font, double width, double amount)
{
    return splitWords(amount,
                      [&](const QString &line) { return font.widthOf(line) <= MMToDots(width); });
}
