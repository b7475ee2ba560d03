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

/// A text in its column: "<" stands on the right, "><" in the middle.
struct Cell {
    double x;
    double width;
    QString caption;
    QString text;
};

_TSetP rowOf(std::initializer_list<Cell> cells)
{
    _TSetP row = _TSetP::CreateForPrint();
    for (const Cell &cell : cells)
        addText(row, cell.text, noteFont(), cell.caption, {.X = cell.x, .MaxW = cell.width});
    return row;
}

Cell daysCell(int days)
{
    return {159, 9, u"<"_s, QString::number(days)};
}
Cell interestCell(double interest)
{
    return {169, 20, u"<"_s, FormatKwota(interest, 13)};
}

void addPayment(std::vector<BlockRow> &rows, const LatePayment &payment)
{
    rows.push_back({.fields = rowOf({{5, 6, u"<"_s, u"%1."_s.arg(payment.number)},
                                     {11.5, 66.5, {}, payment.description},
                                     {92, 20, u"<"_s, u"w p ł a t a"_s},
                                     {119, 18, u"><"_s, payment.date},
                                     {138, 20, u"<"_s, FormatKwota(payment.amount, 14)},
                                     daysCell(payment.days),
                                     interestCell(payment.interest)})});
    for (const InterestRow &piece : payment.pieces) {
        const bool isFirst = &piece == &payment.pieces.front();
        rows.back().staysWithNext = true;
        if (isFirst)
            rows.back().below = {RuleKind::Hair, 75, 115};
        const QString period = DateToText(piece.first) + u" - "_s + DateToText(piece.last);
        rows.push_back({.fields = rowOf({{79, 20, {}, isFirst ? u"w tym:"_s : QString()},
                                         {101, 43, {}, period},
                                         {143, 15, u"<"_s, FormatKwota(piece.rate, 5) + u" %"_s},
                                         daysCell(piece.days),
                                         interestCell(piece.interest)})});
    }
    rows.back().gapBelow = payment.pieces.empty() ? 0 : 2;
}

std::vector<BlockRow> rowsOf(const InterestNote &note)
{
    std::vector<BlockRow> rows;
    for (const NoteReceivable &receivable : note.receivables) {
        rows.push_back({.fields = rowOf({{1, 6, u"<"_s, u"%1."_s.arg(receivable.number)},
                                         {9, 68, {}, receivable.description},
                                         {78, 20, u"<"_s, FormatKwota(receivable.amount, 14)},
                                         {100, 18, u"><"_s, receivable.date}})});
        if (!receivable.payments.empty()) {
            rows.back().below = {RuleKind::Solid, 3, 187};
            rows.back().staysWithNext = true;
        }
        for (const LatePayment &payment : receivable.payments)
            addPayment(rows, payment);
        if (receivable.forgiven > 0) {
            rows.back().staysWithNext = true;
            rows.push_back({.fields = rowOf({{11.5, 66.5, {}, u"Odpis odsetek"_s},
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

void drawClosing(_OZE_Graphics &job, const InterestNote &note)
{
    constexpr double textWidth = 160;
    job.DrawRule(RuleKind::Heavy);
    job.DrawRow(rowOf({{8, 68, u"<"_s, u"Razem:  "_s},
                       {78, 20, u"<"_s, FormatKwota(note.principal, 14)},
                       {138, 20, u"<"_s, FormatKwota(note.paid, 14)},
                       interestCell(note.interest)}));
    job.SkipY(2);
    drawInterestDue(job, note);
    PrintTemplateGraphic(job, note.ClosingText, note.variables, textWidth);
    PrintSignaturesGraphic(job, 3);
    job.SkipY(3.5);
    job.PrintSmallNote(note.programNote);
    job.SkipY(2);
}

} // namespace

void InterestNote::PrintNotaGraphic(_OZE_Graphics &job) const
{
    job.OnDocHeader = [&] { drawHeader(job, *this); };
    job.OnColumnHeader = [&] { drawFramedHeader(job, columnHeader, noteFont()); };
    job.TableTitle = u"Nota odsetkowa: %1 z dnia %2"_s.arg(terms.NoteNumber, date);
    printBlocks(job, rowsOf(*this), [&] { drawClosing(job, *this); });
    job.OnDocHeader = {};
    job.OnColumnHeader = {};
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
        .drawing = {.name = u"Nota odsetkowa nr:"_s + terms.NoteNumber.toUpper(),
                    .rows = rows,
                    .draw = [note = *this](_OZE_Graphics &job) { note.PrintNotaGraphic(job); }}};
}
