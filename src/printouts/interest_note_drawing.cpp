// The interest note as it is printed, on A4 in portrait.
#include "core/document_formats.h"
#include "printouts/amount_texts.h"
#include "printouts/framed_header.h"
#include "printouts/interest_note.h"
#include "printouts/row_blocks.h"
#include "printouts/signatures.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr HeaderCell columnHeader[] = {
    {0, 7.5, 0, 13, u"Lp."},
    {7.5, 78.5, 0, 6.5, u"Symbol i opis należności"},
    {7.5, 78.5, 6.5, 13, u"Opis wpłaty"},
    {78.5, 99.5, 0, 13, u"Kwota należności   (zł)"},
    {99.5, 118.5, 0, 6.5, u"Termin z."},
    {118.5, 137.5, 0, 6.5, u"Data wpłaty"},
    {137.5, 158.5, 0, 6.5, u"Kwota wpłaty"},
    {99.5, 143.5, 6.5, 13, u"Okres od - do"},
    {143.5, 158.5, 6.5, 13, u"stopa %"},
    {158.5, 170.5, 0, 13, u"Liczba dni opóźn."},
    {170.5, 190, 0, 13, u"Kwota odsetek   (zł)"},
};

const PaperFont &noteFont()
{
    static const PaperFont font(u"Tahoma"_s, 9);
    return font;
}

struct Cell {
    TextPlace place;
    QString text;
};

TextRow rowOf(std::initializer_list<Cell> cells)
{
    TextRow row(noteFont());
    for (const Cell &cell : cells)
        row.put(cell.place, cell.text);
    return row;
}

Cell daysCell(int days)
{
    return {{159, 9, atRight}, QString::number(days)};
}
Cell interestCell(double interest)
{
    return {{169, 20, atRight}, FormatKwota(interest, 13)};
}

void addPayment(std::vector<BlockRow> &rows, const LatePayment &payment)
{
    rows.push_back({.fields = rowOf({{{5, 6, atRight}, u"%1."_s.arg(payment.number)},
                                     {{11.5, 66.5}, payment.description},
                                     {{92, 20, atRight}, u"w p ł a t a"_s},
                                     {{119, 18, centred}, payment.date},
                                     {{138, 20, atRight}, FormatKwota(payment.amount, 14)},
                                     daysCell(payment.days),
                                     interestCell(payment.interest)})});
    for (const InterestRow &piece : payment.pieces) {
        const bool isFirst = &piece == &payment.pieces.front();
        rows.back().staysWithNext = true;
        if (isFirst)
            rows.back().below = {RuleKind::Hair, 75, 115};
        const QString period = DateToText(piece.first) + u" - "_s + DateToText(piece.last);
        rows.push_back({.fields = rowOf({{{79, 20}, isFirst ? u"w tym:"_s : QString()},
                                         {{101, 43}, period},
                                         {{143, 15, atRight}, FormatKwota(piece.rate, 6) + u" %"_s},
                                         daysCell(piece.days),
                                         interestCell(piece.interest)})});
    }
    rows.back().gapBelow = payment.pieces.empty() ? 0 : 2;
}

std::vector<BlockRow> rowsOf(const InterestNote &note)
{
    std::vector<BlockRow> rows;
    for (const NoteReceivable &receivable : note.receivables) {
        rows.push_back({.fields = rowOf({{{1, 6, atRight}, u"%1."_s.arg(receivable.number)},
                                         {{9, 68}, receivable.description},
                                         {{78, 20, atRight}, FormatKwota(receivable.amount, 14)},
                                         {{100, 18, centred}, receivable.date}}),
                        .beginsGroup = true});
        if (!receivable.payments.empty()) {
            rows.back().below = {RuleKind::Solid, 3, 187};
            rows.back().staysWithNext = true;
        }
        for (const LatePayment &payment : receivable.payments)
            addPayment(rows, payment);
        if (!receivable.payments.empty())
            rows.back().gapBelow = 2;
        if (receivable.forgiven > 0) {
            rows.back().staysWithNext = true;
            rows.push_back({.fields = rowOf({{{11.5, 66.5}, u"Odpis odsetek"_s},
                                             interestCell(-receivable.forgiven)}),
                            .gapBelow = 2});
        }
    }
    return rows;
}

void drawHeader(_OZE_Graphics &job, const InterestNote &note)
{
    constexpr double stampX = 10;
    constexpr double obligorX = 90;
    constexpr double partiesY = 25;
    constexpr double linesY = 33;
    constexpr double textWidth = 160;
    const PaperFont large = noteFont().resized(10);

    drawLine(job, 10,
             TextLine(50)
                 .add(u"NOTA ODSETKOWA   Nr:"_s, large.bold())
                 .add(note.terms.NoteNumber, large, 2));
    drawLine(
        job, 15,
        TextLine(142).add(u"Data wystawienia:"_s, noteFont()).add(note.date, noteFont().bold(), 2));
    drawLine(job, partiesY, TextLine(stampX).add(u"Wystawca noty:"_s, noteFont()));
    drawLine(job, partiesY, TextLine(obligorX).add(u"Odbiorca noty:"_s, noteFont()));
    job.SetYMM(linesY);
    drawStamp(job, note.stamp, stampX, obligorX - stampX - 5);
    const double stampEnd = job.GetYMM();
    job.SetYMM(linesY);
    for (const QString &line : note.obligor)
        drawLine(job, job.GetYMM(),
                 TextLine(obligorX).addCell(line, noteFont().bold(), job.TableWidth - obligorX));
    job.SetYMM(std::max(stampEnd, job.GetYMM()) + 4);
    PrintTemplateGraphic(job, note.HeaderText, note.variables, textWidth);
    job.SkipY(4);
}

void drawInterestDue(_OZE_Graphics &job, const InterestNote &note)
{
    constexpr double left = 5;
    constexpr double step = 4;
    const TextLine line = TextLine(left)
                              .add(u"Kwota odsetek do zapłaty:"_s, noteFont())
                              .add(FormatKwotaZl(note.interest, 13).trimmed(), noteFont().bold(), 2)
                              .add(u"(słownie:"_s, noteFont(), 4);
    const double y = job.GetYMM();
    drawLine(job, y, line);
    const double wordsX = line.end() + 1.5;
    QStringList words = SplitAmountWordsMM(noteFont(), job.TableWidth - wordsX - 2, note.interest);
    words.last() += u')';
    for (int n = 0; n < words.size(); ++n)
        drawLine(job, y + n * step, TextLine(wordsX).add(words[n], noteFont()));
    job.SetYMM(y + double(words.size()) * step + 2);
}

void drawTableSums(_OZE_Graphics &job, const InterestNote &note)
{
    job.DrawRule(RuleKind::Heavy);
    job.DrawRow(rowOf({{{8, 68, atRight}, u"Razem:  "_s},
                       {{78, 20, atRight}, FormatKwota(note.principal, 14)},
                       {{138, 20, atRight}, FormatKwota(note.paid, 14)},
                       interestCell(note.interest)}));
    job.SkipY(2);
}

void drawEnd(_OZE_Graphics &job, const InterestNote &note)
{
    constexpr double textWidth = 160;
    drawInterestDue(job, note);
    PrintTemplateGraphic(job, note.ClosingText, note.variables, textWidth);
    PrintSignaturesGraphic(job, 3);
    job.SkipY(3.5);
    drawNotes(job, {note.programNote});
}

} // namespace

void InterestNote::PrintNotaGraphic(_OZE_Graphics &job) const
{
    const BlockTable table = {[&] { drawFramedHeader(job, columnHeader, noteFont()); },
                              rowsOf(*this), [&] { drawTableSums(job, *this); }};
    job.TableTitle = u"Nota odsetkowa: %1 z dnia %2"_s.arg(terms.NoteNumber, date);
    printTables(
        job, [&] { drawHeader(job, *this); }, {table}, [&] { drawEnd(job, *this); });
}

Printout InterestNote::printout() const
{
    int rows = 0;
    for (const NoteReceivable &receivable : receivables) {
        ++rows;
        for (const LatePayment &payment : receivable.payments)
            rows += 1 + int(payment.pieces.size());
    }
    return {
        .caption = u"NotaOdsetkowa"_s,
        .lines = PrintNotaText(),
        .drawing = {.name = u"Nota odsetkowa nr:"_s + terms.NoteNumber.toUpper() + u' ' +
                            obligor.value(0),
                    .rows = rows,
                    .draw = [note = *this](_OZE_Graphics &job) { note.PrintNotaGraphic(job); }}};
}
