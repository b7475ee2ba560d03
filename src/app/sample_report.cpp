#include "app/sample_report.h"

#include "core/calendar.h"
#include "core/text_tools.h"
#include "platform/program_info.h"
#include "print/windows/report_display.h"

using namespace Qt::StringLiterals;

static QStringList sampleReport(const WindowServices &services)
{
    constexpr int width = 90;
    QStringList lines;
    _OZE job(lines, u"Wpłaty"_s, width,
             {{u"Ośrodek Pomocy Społecznej"_s, u"ul. Żółta 12"_s, u"34-560 Ćmielów"_s},
              u"Wykaz wpłat dłużników"_s,
              u"za rok 2024"_s,
              u"Należności"_s,
              TodayText(services.calendar)});
    job.RuleAtPageEnd = true;
    job.AddHeaderLine(
        u"| Lp. |    Data    | Wpłacający                                  |     Kwota |"_s);
    const QStringList names{u"Żółkiewska Łucja"_s, u"Gżegżółka Józef"_s, u"Świątek Bożena"_s};
    for (int i = 1; i <= 150; ++i) {
        const QString row = u"| %1 | 2024.%2.15 | %3 | %4,00 |"_s.arg(i, 3)
                                .arg(i % 12 + 1, 2, 10, QChar(u'0'))
                                .arg(names[i % names.size()], -43)
                                .arg(i * 10, 6);
        job.PrintText(i % 10 == 0 ? u"&^%1^&"_s.arg(row) : row, 1);
    }
    job.PrintRule();
    job.PrintText(u"2&|Razem: 113 250,00 zł"_s, 3);
    job.PrintText(u"Kwoty &/nie obejmują/& &~odsetek~&, które nalicza się &^2^osobno^&."_s, 2);
    job.PrintText(programLine() + TodayStamp(services.calendar), 1);
    return lines;
}

void showSampleReport(const WindowServices &services, QWidget *owner)
{
    ShowTextList(services, owner, sampleReport(services), u"Wykaz wpłat 2024/12"_s);
}
