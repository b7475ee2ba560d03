// The interest note as text, in columns.
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "print/text_job.h"
#include "printouts/amount_texts.h"
#include "printouts/interest_note.h"
#include "printouts/signatures.h"
#include "printouts/text_table.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int lineWidth = 128;
constexpr int amountColumn = 52; ///< of receivables
constexpr int paidColumn = 92;
constexpr int daysColumn = 108;
constexpr int interestColumn = 114;
constexpr int amountWidth = 14;
constexpr int interestWidth = 13;

// clang-format off
const QStringList columnTexts = {
    u"|   |       Symbol  i  opis należności             |    Kwota     | Termin z. | Data wpł. |  Kwota wpł.   |Liczba|    Kwota    |"_s,
    u"|Lp.|- - - - - - - - - - - - - - - - - - - - - - - |  należnosci  |---------------------------------------| dni  |   odsetek   |"_s,
    u"|   |             Opis wpłaty                      |     (zł)     |     Okres od - do            stopa %  |opóźn.|     (zł)    |"_s,
};
const QString partiesTitle =
    u" ----- Wystawca noty ---------------------------------------------   ---- Odbiorca noty -------------------------------------- "_s;
const QString piecesEnd =
    u" - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - - -  - - - - - - - - - - - - - "_s;
// clang-format on

/// Both parties in boxes beside each other.
QStringList partiesBox(const InterestNote &note)
{
    constexpr int stampColumn = 3;
    constexpr int obligorColumn = 72;
    constexpr qsizetype leastLines = 5;
    QStringList obligor;
    for (const QString &line : note.obligor)
        obligor += wrapDescription(line, lineWidth - obligorColumn - 1);
    QStringList box{partiesTitle};
    for (qsizetype i = -1; i < std::max(leastLines, obligor.size() + 1); ++i) {
        QString line(lineWidth, u' ');
        PutAtColumn(note.stamp.value(i), line, stampColumn);
        PutAtColumn(obligor.value(i), line, obligorColumn);
        for (const int column : {1, 67, 69, lineWidth})
            PutAtColumn(u"|", line, column);
        box += line;
    }
    return box << u' ' + QString(65, u'-') + u"   "_s + QString(57, u'-') + u' ';
}

QStringList pageHeader(const InterestNote &note)
{
    return QStringList{Blanks(12),
                       u"&|"_s + Blanks(11) + u"NOTA ODSETKOWA    Nr: "_s + note.terms.NoteNumber,
                       Blanks(70) + Blanks(27) + u"Data wystawienia: "_s + note.date, Blanks(25)} +
           partiesBox(note) + templateText(note.HeaderText, note.variables);
}

struct Text {
    int column;
    QString text;
};

void printBordered(_OZE &job, int keep, std::initializer_list<Text> texts)
{
    job.ClearLine();
    PutAtColumn(u"|", job.Line, 1);
    PutAtColumn(u"|", job.Line, lineWidth);
    for (const Text &text : texts)
        PutAtColumn(text.text, job.Line, text.column);
    job.PrintLine(keep);
}

void printMore(_OZE &job, const QStringList &lines, int column)
{
    for (const QString &line : lines.mid(1))
        printBordered(job, 1, {{column, line}});
}

QStringList textOf(const NoteReceivable &receivable)
{
    constexpr int width = 45;
    return wrapDescription(receivable.description, width);
}

QStringList textOf(const LatePayment &payment)
{
    constexpr int width = 50;
    return wrapDescription(payment.description, width);
}

/// How many lines a payment takes, with the rules around its pieces.
int linesOf(const LatePayment &payment)
{
    return int(textOf(payment).size() + (payment.pieces.empty() ? 0 : payment.pieces.size() + 2));
}

/// A receivable stays on one page with its payments, or with the first when no page holds them all.
void printReceivable(_OZE &job, const NoteReceivable &receivable, int closing)
{
    constexpr int textColumn = 6;
    const QStringList text = textOf(receivable);
    const int heading = int(text.size()) + 1;
    int keep = heading + (receivable.forgiven > 0 ? 1 : 0) + closing;
    for (const LatePayment &payment : receivable.payments)
        keep += linesOf(payment);
    if (receivable.payments.size() > 1 && keep >= job.LinesPerPage - job.ColumnHeader.size())
        keep = heading + linesOf(receivable.payments.front()) + 1;
    printBordered(job, keep,
                  {{2, u"%1."_s.arg(receivable.number, 3)},
                   {textColumn, text.first()},
                   {amountColumn, FormatKwota(receivable.amount, amountWidth)},
                   {68, receivable.date}});
    printMore(job, text, textColumn);
    job.PrintRulePart(2, 2);
}

void printPieces(_OZE &job, const LatePayment &payment)
{
    job.PrintRulePart(50, 2);
    for (const InterestRow &piece : payment.pieces)
        printBordered(job, 1,
                      {{53, &piece == &payment.pieces.front() ? u"w tym:"_s : QString()},
                       {68, DateToText(piece.first) + u" - "_s + DateToText(piece.last)},
                       {97, FormatKwota(piece.rate, 6) + u" %"_s},
                       {daysColumn, u"%1"_s.arg(piece.days, 4)},
                       {interestColumn, FormatKwota(piece.interest, interestWidth)}});
    printBordered(job, 1, {{6, piecesEnd}});
}

void printPayment(_OZE &job, const LatePayment &payment, int keepWith)
{
    constexpr int textColumn = 9;
    const QStringList text = textOf(payment);
    printBordered(job, linesOf(payment) + keepWith,
                  {{5, u"%1."_s.arg(payment.number, 3)},
                   {textColumn, text.first()},
                   {64, u"w p ł a t a"_s},
                   {80, payment.date},
                   {paidColumn, FormatKwota(payment.amount, amountWidth)},
                   {daysColumn, u"%1"_s.arg(payment.days, 4)},
                   {interestColumn, FormatKwota(payment.interest, interestWidth)}});
    printMore(job, text, textColumn);
    if (!payment.pieces.empty())
        printPieces(job, payment);
}

/// The amount in words goes on below its beginning.
QStringList interestInWords(const InterestNote &note)
{
    const QString text = Blanks(3) + u"Kwota odsetek do zapłaty: "_s +
                         FormatKwotaZl(note.interest, 13).trimmed() + u" (słownie: "_s;
    const int room = lineWidth - int(text.size()) - 1;
    QStringList lines = SplitAmountWords(room, note.interest);
    for (QString &line : lines)
        line.prepend(&line == &lines.front() ? text : QString(text.size(), u' '));
    lines.last() += u')';
    return lines;
}

} // namespace

QStringList InterestNote::PrintNotaText() const
{
    if (receivables.empty())
        return {};
    QStringList lines;
    _OZE job(lines, {}, lineWidth);
    job.RuleAtPageEnd = true;
    job.PageHeader = pageHeader(*this);
    const QString pageLine = Blanks(60) + Blanks(55) + u"strona  $123"_s;
    job.ColumnHeader =
        columnHeader(pageLine, u"Nota: %1 z dnia %2"_s.arg(terms.NoteNumber, date), columnTexts);

    constexpr int signatureLines = 3;
    const QStringList words = interestInWords(*this);
    const int closing =
        5 + int(words.size()) + int(ClosingText.size()) + SignatureKeepCount(signatureLines);
    for (const NoteReceivable &receivable : receivables) {
        const bool isLast = &receivable == &receivables.back();
        const auto keepWith = [&](size_t paymentsLeft) {
            return isLast && paymentsLeft == 0 ? closing : 1;
        };
        size_t left = receivable.payments.size();
        printReceivable(job, receivable, keepWith(0));
        for (const LatePayment &payment : receivable.payments)
            printPayment(job, payment, keepWith(--left));
        if (receivable.forgiven > 0)
            printBordered(job, keepWith(0),
                          {{9, u"Odpis odsetek"_s},
                           {interestColumn, FormatKwota(-receivable.forgiven, interestWidth)}});
        if (!isLast)
            job.PrintRulePart(2, 2);
    }

    job.PrintRule();
    job.ClearLine();
    for (const Text &text :
         {Text{30, u"|    Razem:  "_s}, Text{amountColumn, FormatKwota(principal, amountWidth)},
          Text{paidColumn, FormatKwota(paid, amountWidth)},
          Text{interestColumn, FormatKwota(interest, interestWidth)}, Text{lineWidth, u"|"_s}})
        PutAtColumn(text.text, job.Line, text.column);
    job.PrintLine(1);
    job.PrintRulePart(30, 0);
    job.PrintEmptyLine();
    for (const QString &line : words)
        job.PrintText(line, 1);
    PrintTemplate(job, ClosingText, variables);
    PrintSignatures(job, signatureLines);
    return lines;
}
