// The reminder and the payment demand as text, in columns.
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "print/text_job.h"
#include "printouts/payment_letter.h"
#include "printouts/signatures.h"
#include "printouts/template_text.h"
#include "printouts/text_table.h"

using namespace Qt::StringLiterals;

namespace
{

/// Where the table of a letter has its texts. Columns are counted from 1.
struct Table {
    QString pageNo; ///< the line above the header, which the page number ends
    QStringList header;
    int descriptionWidth;
    int amount;
    int dueDate;
    int interestTo; ///< 0: the header says it
    int interest;
    QString rowRule;
    QString lastRule;
    QString sums;
    int sumRule; ///< where the rule below the sums begins
    int sumRuleIndent;

    int width() const { return int(header.first().size()); }
};

constexpr int numberColumn = 2;
constexpr int descriptionColumn = 7;
constexpr int emptyLinesBeforeSignature = 3;

// clang-format off
Table demandTable()
{
    const QString rule(108, u'-');
    return {
        .pageNo = Blanks(60) + Blanks(35) + u"Strona  $123"_s,
        .header = {
            u"|   |                        N  A  L  E  Ż  N  O  Ś  C  I                 | | Odsetki  za  czas opóźnienia |"_s,
            u"|Lp.|---------------------------------------------------------------------| |------------------------------|"_s,
            u"|   |       Symbol i opis należności          |  Kwota (zł)  |Termin zapł.| |   do  dnia    |  Kwota (zł)  |"_s},
        .descriptionWidth = 40,
        .amount = 48, .dueDate = 64, .interestTo = 80, .interest = 94,
        .rowRule = rule, .lastRule = rule,
        .sums = u"                          |    Razem:         |                           | |                              |"_s,
        .sumRule = 27, .sumRuleIndent = 0};
}

Table reminderTable(const _TDokumentUPO &letter)
{
    QStringList header = {
        u"|   |                     N A L E Ż N O Ś Ć     P I E N I Ę Ż N A                | Odsetki ustawowe za opóźnie- |"_s,
        u"|   |----------------------------------------------------------------------------|  nie z tytułu niezapłacenia  |"_s,
        u"|Lp.|       Rodzaj i okres którego dotyczy            |    Kwota    |   Termin   |  należności w terminie nali- |"_s,
        u"|   |                                                 |    (zł)     |  zapłaty   |  czone na dzień:             |"_s};
    constexpr int interestHeading = 83;
    constexpr int headingWidth = 30;
    if (!letter.showsInterest()) {
        for (QString &line : header)
            PutAtColumn(Blanks(headingWidth), line, interestHeading);
    } else {
        PutAtColumn(letter.date, header[3], 100);
        if (letter.code.interestKind != InterestKind::US) {
            const QString name = u"     Odsetki "_s + letter.interestName();
            PutAtColumn(name.leftJustified(headingWidth), header[0], interestHeading);
            PutAtColumn(u"   z tytułu niezapłacenia     ", header[1], interestHeading);
        }
    }
    const QString dashes(111, u'-');
    return {
        .pageNo = Blanks(60) + Blanks(41) + u"strona  $123"_s,
        .header = header,
        .descriptionWidth = 48,
        .amount = 56, .dueDate = 71, .interestTo = 0, .interest = 87,
        .rowRule = u'|' + dashes + u'|', .lastRule = u' ' + dashes + u'|',
        .sums = u"                                  |    Razem(zł):                                |                              |"_s,
        .sumRule = 36, .sumRuleIndent = 1};
}
// clang-format on

QString stampLine(const QStringList &stamp, int n)
{
    return stamp.value(n).leftJustified(52);
}

QStringList reminderHeader(const _TDokumentUPO &letter)
{
    const QString enlarged = u"&|"_s + Blanks(28);
    QStringList lines;
    for (int n = 0; n < letter.stamp.size(); ++n)
        lines += stampLine(letter.stamp, n);
    lines += {u"&|"_s + Blanks(12), enlarged + u"U P O M N I E N I E    Nr: "_s + letter.number,
              enlarged + u"z dnia: "_s + letter.date, Blanks(25)};

    constexpr int creditorWidth = 50;
    constexpr int obligorWidth = 54;
    QStringList creditor;
    for (const QString &line : letter.creditor)
        creditor += wrapDescription(line, creditorWidth - 1);
    const QString pesel = letter.pesel.isEmpty() ? QString() : u"Nr PESEL: "_s + letter.pesel;
    QStringList obligor = {QString()};
    for (const QString &line : letter.obligor)
        obligor += wrapDescription(line, obligorWidth - 1);
    obligor += {{}, pesel};
    lines += u" ----- W i e r z y c i e l -------------------------   ----- Z o b o w i ą z a n y "
             "--------------------------- "_s;
    for (qsizetype n = 0; n < std::max(creditor.size(), obligor.size()); ++n)
        lines += u"| %1| | %2|"_s.arg(creditor.value(n).leftJustified(creditorWidth),
                                      obligor.value(n).leftJustified(obligorWidth));
    lines += u' ' + QString(creditorWidth + 1, u'-') + Blanks(3) + QString(obligorWidth + 1, u'-') +
             u' ';
    return lines;
}

QStringList demandHeader(const _TDokumentUPO &letter)
{
    QStringList lines;
    constexpr int stampLines = 5;
    for (int n = 0; n < stampLines; ++n)
        lines += stampLine(letter.stamp, n);
    lines +=
        {u"&|"_s + Blanks(12),
         u"&|"_s + Blanks(19) + u"W E Z W A N I E  D O  Z A P Ł A T Y   Nr: "_s + letter.number,
         u"&|"_s + Blanks(75),
         Blanks(80) + u"Data wystawienia: "_s + letter.date,
         {},
         {}};

    constexpr int boxWidth = 57;
    const QString margin = Blanks(50);
    const auto boxLine = [&](const QString &text) {
        lines += margin + u"|  "_s + text.leftJustified(boxWidth - 2) + u'|';
    };
    lines += margin + u' ' + u"----- Zobowiązany "_s.leftJustified(boxWidth, u'-');
    boxLine({});
    for (const QString &line : letter.obligor)
        for (const QString &part : wrapDescription(line, boxWidth - 3))
            boxLine(part);
    boxLine({});
    lines += margin + u' ' + QString(boxWidth, u'-');
    return lines;
}

QString amountText(double amount)
{
    return FormatKwota(amount, 13);
}

} // namespace

QStringList _TDokumentUPO::PrintText() const
{
    if (rows.empty())
        return {};
    const Table table = isDemand ? demandTable() : reminderTable(*this);
    QStringList lines;
    _OZE job(lines, {}, table.width());
    job.RuleAtPageEnd = true;
    job.PageHeader =
        (isDemand ? demandHeader(*this) : reminderHeader(*this)) + templateText(opening, {});
    job.ColumnHeader = columnHeader(table.pageNo, {}, table.header);
    const QString name =
        (isDemand ? u" Nr ewd.: "_s : u"U P O M N I E N I E    Nr: "_s) + number + Blanks(2) + date;

    int count = 0;
    for (const Row &row : rows) {
        const bool isLast = ++count == int(rows.size());
        if (count > 1) {
            job.LineNo = 2; // on the screen no page ends within the table
            job.ColumnHeader = columnHeader(table.pageNo, name, table.header);
        }
        const QStringList description = wrapDescription(row.description, table.descriptionWidth);
        job.Line = emptyRow(table.header);
        PutAtColumn(u"%1"_s.arg(count, 2), job.Line, numberColumn);
        PutAtColumn(description.first(), job.Line, descriptionColumn);
        PutAtColumn(amountText(row.amount), job.Line, table.amount);
        PutAtColumn(row.dueDate, job.Line, table.dueDate);
        if (table.interestTo > 0)
            PutAtColumn(row.interestTo, job.Line, table.interestTo);
        if (showsInterest())
            PutAtColumn(amountText(row.interest), job.Line, table.interest);
        constexpr int closingLines = 16; // the sums, the signatures and the room between them
        job.PrintLine(int(description.size()) + (isLast ? int(closing.size()) + closingLines : 1));
        for (const QString &line : description.mid(1)) {
            job.Line = emptyRow(table.header);
            PutAtColumn(line, job.Line, descriptionColumn);
            job.PrintLine(2);
        }
        job.EmitLine(isLast ? table.lastRule : table.rowRule);
    }

    job.Line = table.sums;
    PutAtColumn(amountText(amount), job.Line, table.amount);
    if (showsInterest())
        PutAtColumn(amountText(interest), job.Line, table.interest);
    job.PrintLine(2);
    job.PrintRulePart(table.sumRule, table.sumRuleIndent);

    if (isDemand) {
        constexpr int column = 22;
        const QString text =
            (namesInterest ? u"Łącznie z odsetkami do zapłaty: "_s : u"Suma do zapłaty: "_s) +
            amountText(toPay()) + u" zł"_s;
        job.PrintEmptyLine();
        job.ClearLine();
        PutAtColumn(text, job.Line, column);
        job.PrintLine(2);
        job.PrintRulePart(column, table.width() - column - int(text.size()) + 1);
    }
    PrintTemplate(job, closing);
    if (isDemand)
        PrintSignatures(job, emptyLinesBeforeSignature);
    else
        PrintSigner(job, emptyLinesBeforeSignature);
    return lines;
}
