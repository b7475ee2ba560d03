#include "rn/windows/title_summary.h"

#include "core/document_formats.h"
#include "core/text_tools.h"
#include "print/windows/report_display.h"
#include "rn/title_data.h"
#include "toolkit/message_lines.h"

using namespace Qt::StringLiterals;

static constexpr int width = 120;
static constexpr QStringView caption = u"VELT-YRT   Dane dla tytułu wykonawczego. ";

static QString receivableLine(int number, const TitleReceivable &row)
{
    QString line(width - 2, u' '); // between the sides of the frame
    const auto put = [&line](const QString &text, int column) {
        PutAtColumn(text, line, column - 1);
    };
    put(u"%1"_s.arg(number, 3), 2);
    put(row.opis, 6);
    put(FormatPeriodYM(row.terZ), 42);
    put(FormatKwota12(row.Kwt), 52);
    put(DateToTextDMY(row.dtOds1), 70);
    put(FormatKwota12(row.KwtODS), 84);
    put(FormatKwota12(row.KwtODS2), 106);
    return line;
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
                     u"nalicza|Kwota odsetek naliczona| Odsetki wg."_s,
                     2);
    lines.AddBoxText(u"    |                                |         |należości głównej|  się od "
                     u"dnia  |na dzień wystawienia TW|  programu"_s,
                     2);
    lines.AddBoxRule();

    int number = 0;
    double pageSum = 0;
    for (const TitleReceivable &row : title.receivables) {
        lines.AddBoxText(receivableLine(++number, row), 2);
        pageSum += row.Kwt;
        if (number % _TYT::rowsOfPage == 0 || number == int(title.receivables.size())) {
            lines.AddBoxRule();
            lines.AddBoxText(FormatKwota12(std::exchange(pageSum, 0)), 50);
            lines.AddBoxRule();
        }
    }
    return lines;
}

void ShowSummary(const _TYT &title, bool print, const WindowServices &services, QWidget *owner)
{
    _TDispPrintDok display(services, owner);
    if (print)
        display.PrintList(summaryLines(title), caption.toString());
    else
        display.Show(summaryLines(title), caption.toString());
}
