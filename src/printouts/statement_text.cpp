// The settlement statement as text, in columns.
#include "core/text_tools.h"
#include "print/text_job.h"
#include "printouts/statement.h"
#include "printouts/text_table.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int numberColumn = 2;
constexpr int descriptionColumn = 7;
constexpr int descriptionWidth = 39;
constexpr int dateColumn = 63;
constexpr int amountColumns[StatementRow::amountCount] = {48, 75, 89, 103, 117, 131};
constexpr int separators[] = {1, 5, 47, 102, 144};
constexpr int lineWidth = 144;

// clang-format off
const QStringList receivablesHeader = {
    u"|   |                                         |          N  A  L  E  Ż  N  O  Ś  C  I   (zł)         |     Odsetki z tytułu opóźnienia (zł)    |"_s,
    u"|Lp.|       Symbol  /  rodzaj należności      |------------------------------------------------------|-----------------------------------------|"_s,
    u"|   |                                         |   Kwota     | Termin zapł.|   Wpłaty   | Do zapłaty  |    Kwota    |    Wpłaty   | Do zapłaty  |"_s,
};
const QStringList paymentsHeader = {
    u"|                                           R o z l i c z e n i e   w p ł a t                                                                  |"_s,
    u"|----------------------------------------------------------------------------------------------------------------------------------------------|"_s,
    u"|   |                                         |      W p ł a t a (zł)     |                     Podział  kwoty wpłaty (zł)                     |"_s,
    u"|Lp.|       Opis  wpłaty                      |---------------------------|--------------------------------------------------------------------|"_s,
    u"|   |                                         |   Kwota     | Data wpłaty | Nal.główna  |   Koszty   |   Odsetki    |  R a z e m  |  Nadpłata  |"_s,
};
const QString sumLine =
    u"    |                   R a z e m :           |                                                      |                                         |"_s;
// clang-format on

void clearTableLine(_OZE &job)
{
    job.ClearLine();
    for (const int column : separators)
        PutAtColumn(u"|", job.Line, column);
}

/// The first amounts of a row may have nothing to say.
void putAmounts(_OZE &job, const StatementRow &row)
{
    for (int n = 0; n < StatementRow::amountCount; ++n)
        PutAtColumn(row.amountText(n), job.Line, amountColumns[n]);
}

void printRow(_OZE &job, const StatementRow &row, int keepWith)
{
    const QStringList lines = wrapDescription(row.description, descriptionWidth);
    clearTableLine(job);
    const QString number = row.number == 0 ? u"- -"_s : u"%1"_s.arg(row.number, 2);
    PutAtColumn(number, job.Line, numberColumn);
    PutAtColumn(lines.first(), job.Line, descriptionColumn);
    PutAtColumn(row.date, job.Line, dateColumn);
    putAmounts(job, row);
    job.PrintLine(int(lines.size()) + keepWith);
    for (const QString &line : lines.mid(1)) {
        clearTableLine(job);
        PutAtColumn(line, job.Line, descriptionColumn);
        job.PrintLine(1);
    }
}

void printSums(_OZE &job, const StatementTable &table)
{
    job.PrintRule();
    job.Line = sumLine;
    putAmounts(job, {.amounts = table.sums});
    job.PrintLine(2);
    job.PrintRulePart(6, 1);
}

} // namespace

QStringList _TDokumentRN::PrintText() const
{
    if (isEmpty)
        return {u"Brak należności do rozliczenia !!!"_s};

    QStringList lines;
    _OZE job(lines, {}, lineWidth);
    job.RuleAtPageEnd = true;
    job.PageHeader = stamp;
    if (!decisionDate.isEmpty())
        job.PageHeader += Blanks(36) + u"Załącznik do decyzji: "_s +
                          (decisionNumber + u" z dnia "_s + decisionDate).trimmed();
    const QString name = u"DOKUMENT ROZLICZANIA: "_s + obligor();
    const QString enlarged = u"&|"_s + Blanks(11);
    job.PageHeader +=
        {enlarged, enlarged + name,
         enlarged + u"Rozliczenie należności  wg stanu na dzień: "_s + date, Blanks(25)};
    job.PageHeader += header;

    const QString pageLine = Blanks(65) + Blanks(65) + u"strona  $123"_s;
    job.ColumnHeader = columnHeader(pageLine, {}, receivablesHeader);
    constexpr int sumLines = 10;
    for (const StatementRow &row : receivables.rows) {
        if (&row != &receivables.rows.front())
            job.LineNo = 2; // on the screen no page ends within the table
        printRow(job, row, &row == &receivables.rows.back() ? sumLines : 1);
    }
    printSums(job, receivables);
    printSummary(job, receivablesSummary);

    if (!payments.rows.empty()) {
        job.ColumnHeader = columnHeader(pageLine, name.left(102), paymentsHeader);
        if (job.FitsOnPage(sumLines)) {
            job.PrintEmptyLine();
            for (const QString &line : job.ColumnHeader.mid(1)) // the page has its number
                job.EmitLine(line);
        } else {
            job.NewPage();
            job.PrintColumnHeader(true);
        }
        for (const StatementRow &row : payments.rows)
            printRow(job, row, 2);
        printSums(job, payments);
        printSummary(job, paymentsSummary);
    }

    job.PrintText(u" "_s, 3);
    for (const QString &note : notes)
        job.PrintText(note, 1);
    return lines;
}
