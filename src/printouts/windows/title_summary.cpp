#include "printouts/windows/title_summary.h"

#include "core/document_formats.h"
#include "core/text_tools.h"
#include "print/windows/report_display.h"
#include "titles/title.h"
#include "toolkit/message_lines.h"
#include "tyt/title_data.h"

using namespace Qt::StringLiterals;

static constexpr int width = 120;
static constexpr QStringView caption = u"VELT-YRT   Dane dla tytułu wykonawczego. ";

/// A long description goes on below.
static QStringList receivableLines(int number, const TitleReceivable &row)
{
    constexpr int room = 35;
    QStringList lines;
    const auto put = [&lines](const QString &text, int column) {
        PutAtColumn(text, lines.last(), column - 1);
    };
    for (const QString &text : wrapDescription(row.opis, room)) {
        lines += QString(width - 2, u' '); // between the sides of the frame
        put(text, 6);
        if (lines.size() > 1)
            continue;
        put(u"%1"_s.arg(number, 3), 2);
        put(FormatPeriodYM(row.terZ), 42);
        put(FormatKwota12(row.Kwt), 52);
        put(DateToTextDMY(row.dtOds1), 70);
        put(FormatKwota12(row.KwtODS), 84);
    }
    return lines;
}

QStringList summaryLines(const _TYT &title)
{
    const _TYT::Summary summary = title.CalcSummary();
    _TMessSL lines(width);
    lines.AddText(caption.toString());
    lines.AddEmptyLine();
    lines.AddText(u"Dokument: "_s + summary.first.Dluz);
    lines.AddRule();
    lines.AddBoxText(u"*  6.Data wystawienia tytułu: "_s + DateToTextDMY(summary.date), 3);
    lines.AddBoxText(
        u"* 78.Kwota należnych kosztów upomnienia: "_s + FormatKwota12(summary.first.KU), 3);
    lines.AddBoxText(
        u"* 79.Upomnienie doręczono w dniu       :   "_s + DateToTextDMY(summary.first.dtPUPO), 3);
    lines.AddRule();
    lines.AddBoxText(u"    |       Rodzaj należności        |Rok/Okres|      Kwota      |Odsetki "
                     u"nalicza|Kwota odsetek naliczona|"_s,
                     2);
    lines.AddBoxText(u"    |                                |         |należości głównej|  się od "
                     u"dnia  |na dzień wystawienia TW|"_s,
                     2);
    lines.AddBoxRule();

    int number = 0;
    double pageSum = 0;
    for (const TitleReceivable &row : title.receivables) {
        for (const QString &line : receivableLines(++number, row))
            lines.AddBoxText(line, 2);
        pageSum += row.Kwt;
        if (number % _TYT::rowsOfPage == 0 || number == int(title.receivables.size())) {
            lines.AddBoxRule();
            lines.AddBoxText(FormatKwota12(std::exchange(pageSum, 0)), 50);
            lines.AddBoxRule();
        }
    }
    return lines;
}

QStringList summaryLines(const _TW1 &title)
{
    const _TW1::Summary summary = title.CalcSummary();
    _TMessSL lines(width);
    lines.AddText(caption.toString());
    lines.AddEmptyLine();
    lines.AddText(u"Dokument: "_s + title.DocName);
    lines.AddRule();
    lines.AddBoxText(u"* Data wystawienia tytułu             : "_s + DateToTextDMY(summary.date),
                     3);
    lines.AddBoxText(
        u"* Kwota należnych kosztów upomnienia  : "_s + FormatKwota12(summary.reminderCosts), 3);
    lines.AddBoxText(u"* Upomnienie doręczono / podstawa     : "_s + summary.reminder, 3);
    lines.AddRule();
    lines.AddBoxText(u"Blok |  Okres od  |  Okres do  | Kwota należności | Odsetki od dnia | Kwota "
                     u"odsetek na dzień wystawienia TW"_s,
                     2);
    lines.AddBoxRule();
    int number = 0;
    for (const TitlePosition &position : title.Positions) {
        const QString block = title.version().receivablesPart + QString::number(++number);
        lines.AddBoxText(u"%1 | %2 | %3 |   %4   |   %5    | %6"_s.arg(block, -4)
                             .arg(DateToTextDMY(position.periodFrom), 10)
                             .arg(DateToTextDMY(position.periodTo), 10)
                             .arg(FormatKwota12(position.amount))
                             .arg(DateToTextDMY(position.interestFrom), 10)
                             .arg(FormatKwota12(position.interest)),
                         2);
    }
    lines.AddBoxRule();
    lines.AddBoxText(
        u"Razem                          |   %1   |"_s.arg(FormatKwota12(summary.total)), 2);
    lines.AddBoxRule();
    return lines;
}

void ShowSummary(const _TYT &title, const WindowServices &services, QWidget *owner)
{
    _TDispPrintDok(services, owner).Show(summaryLines(title), caption.toString());
}

void ShowSummary(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    _TDispPrintDok(services, owner).Show(summaryLines(title), caption.toString());
}
