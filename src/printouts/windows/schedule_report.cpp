#include "printouts/windows/schedule_report.h"

#include "attachments/schedule.h"
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "print/windows/report_display.h"
#include "toolkit/message_lines.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

static const QString caption = u"VELT-YRT   Harmonogram spłaty zadłużenia. "_s;

static void addHeader(_TMessSL &text, const _HR &schedule, const ScheduleReport &report)
{
    const ScheduleTerms &terms = schedule.terms;
    text.AddEmptyLine();
    text.AddText(caption + terms.NazDok);
    text.AddEmptyLine();
    text.AddText(
        terms.typHR == EqualInstalments
            ? u"           == Raty o stałej wysokości =="_s
            : u"           >> Raty rosnące (stała wysokość raty należn. głównej + odsetki) >>"_s);
    text.AddRule();
    text.AddBoxText(u"*  Zadłużenie:        "_s + FormatKwota12(terms.KwtNG) +
                        u"   Pocz.okresu ratalnego:  "_s + DateToText(terms.DtPSZ),
                    3);
    if (!report.interestName.isEmpty()) {
        text.AddBoxText(u"*  Odsetki początkowe:"_s + FormatKwota12(terms.OdsP) +
                            u"   na dzień początku okresu ratalnego"_s,
                        3);
        text.AddBoxText(u"*  Rodzaj odsetek:    "_s + report.interestName, 3);
    }
}

static QString columns(const QString &head, const _HR::Instalment &row)
{
    const QString text = head.leftJustified(18) + FormatKwota12(row.kwtR) + Blanks(5) +
                         FormatKwota12(row.RNG) + FormatKwota12(row.ROdsP) + Blanks(5) +
                         FormatKwota12(row.ROds);
    return row.RKU == 0 ? text : text + Blanks(3) + FormatKwota12(row.RKU);
}

QStringList scheduleLines(const _HR &schedule, const ScheduleReport &report)
{
    const _HR::Instalment sum = schedule.CalcSummary();
    const bool hasCosts = sum.RKU != 0;
    _TMessSL text(hasCosts ? 100 : 85);
    addHeader(text, schedule, report);
    if (hasCosts)
        text.AddBoxText(
            (report.areOtherCosts ? u"*  Koszty            :"_s : u"*  Koszty upomnienia :"_s) +
                FormatKwota12(schedule.terms.KwtKU),
            3);
    text.AddRule();
    const QString head1 = u" Numer|  Termin    |    Kwota    |   Spłata      |Spłata odsetek|"
                          " Odsetki od spłaty"_s;
    const QString head2 = u" raty |wpłaty raty |   raty[zł]  |należn.głównej | początkowych |"
                          "  należn. głównej "_s;
    text.AddBoxText(hasCosts ? head1 + u"|Spłata kosztów"_s : head1, 2);
    const QString ofReminder = report.areOtherCosts ? Blanks(14) : u"  upomnienia  "_s;
    text.AddBoxText(hasCosts ? head2 + u'|' + ofReminder : head2, 2);
    text.AddBoxRule();
    int number = 0;
    for (const _HR::Instalment &row : schedule.rows) {
        const QString head = QString::number(++number).rightJustified(3) + Blanks(2);
        text.AddBoxText(columns(head + DateToText(row.TerZR), row), 4);
    }
    text.AddBoxRule();
    text.AddBoxText(columns(u"  R a z e m :"_s, sum), 4);
    text.AddRule();
    return text;
}

void ShowText(const _HR &schedule, const ScheduleReport &report, const WindowServices &services,
              QWidget *owner)
{
    if (schedule.HasRows())
        _TDispPrintDok(services, owner)
            .Show(scheduleLines(schedule, report), caption + schedule.terms.NazDok);
    else
        services.prompter.MsgBoxError(u"Nie znaleziono danych harmonogramu."_s, {}, caption);
}
