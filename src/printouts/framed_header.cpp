#include "printouts/framed_header.h"

#include "printouts/text_line.h"

#include <algorithm>

using namespace Qt::StringLiterals;

void drawPageLine(_OZE_Graphics &job)
{
    constexpr double numberWidth = 20;
    constexpr double height = 4;
    const double y = job.GetYMM();
    const double numberX = job.TableX + job.TableWidth - numberWidth;
    job.TextOutMM(u"strona: "_s + QString::number(job.PageNo).rightJustified(3), numberX, y,
                  numberWidth, job.DefaultFont, TextAlign::Right);
    if (job.PageNo > 1) {
        _TSetP title = _TSetP::CreateForPrint();
        addText(title, job.TableTitle, job.DefaultFont, {},
                {.X = job.TableX, .MaxW = numberX - job.TableX, .MaxH = height, .MinFS = 7});
        job.DrawRecord(title, 0, job.Y);
    }
    job.SkipY(height);
}

/// The largest in which all words stand in the cell, on as many lines as there is room for.
static PaperFont fontFor(const QString &text, PaperFont font, double width, double height)
{
    constexpr int smallest = 6;
    const auto fits = [&] {
        const QStringList lines = WrapText(text, font, MMToDots(width));
        const auto isWhole = [&](const QString &word) {
            return font.widthOf(word) <= MMToDots(width);
        };
        return lines.size() * font.lineHeight() <= MMToDots(height) &&
               std::ranges::all_of(text.split(u' '), isWhole);
    };
    while (font.points() > smallest && !fits())
        font = font.resized(font.points() - 1);
    return font;
}

void drawFramedCells(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font)
{
    constexpr double padding = 0.5;
    const double top = job.GetYMM();
    _TSetP texts = _TSetP::CreateForPrint();
    double height = 0;
    for (const HeaderCell &cell : cells) {
        job.DrawRect(cell.left, top + cell.top, cell.right, top + cell.bottom);
        const QString text = cell.text.toString();
        const PrintAttr place = {.X = cell.left + padding,
                                 .Y = cell.top,
                                 .MaxW = cell.right - cell.left - 2 * padding,
                                 .MaxH = cell.bottom - cell.top};
        addText(texts, text, fontFor(text, font, place.MaxW, place.MaxH), u">^^<"_s, place);
        height = std::max(height, cell.bottom);
    }
    job.DrawRecord(texts, 0, job.Y);
    job.SkipY(height + 1);
}

void drawFramedHeader(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font)
{
    drawPageLine(job);
    drawFramedCells(job, cells, font);
}

void drawSecondHeader(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font)
{
    if (job.Y == 0)
        drawPageLine(job);
    drawFramedCells(job, cells, font);
}
