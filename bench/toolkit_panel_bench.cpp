// Opening a parameter panel of a hundred fields, as the longest documents have, and fitting it to a
// window that is being resized.
#include "core/calendar.h"
#include "offscreen_application.h"
#include "toolkit/parameter_panel.h"

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace
{

_TSetP hundredFields()
{
    _TSetP set;
    for (int i = 0; i < 20; ++i) {
        for (const QString &line :
             {u"{NrDok|Numer dokumentu|20 S}"_s, u"{DtWys|Wystawiono|10 DT}"_s,
              u"{Kwota|Kwota|14 ZD 2}"_s, u"{Rodz|Rodzaj|3 OP}"_s, u"{Opis|Opis|40 S}"_s})
            set.AddFieldDef(line);
        for (const QString &choice : {u"za zwłokę"_s, u"ustawowe"_s, u"umowne"_s})
            set.AddOption(set.Count() - 1, choice);
    }
    return set;
}

void openPanel(benchmark::State &state)
{
    makeApplication();
    _TSetP set = hundredFields();
    const SystemCalendar calendar;
    for (auto _ : state) {
        _TRPar panel(set, calendar);
        panel.RecordToControls();
        panel.resize(900, panel.heightForWidth(900));
        panel.show();
        QApplication::processEvents();
    }
}
BENCHMARK(openPanel)->Unit(benchmark::kMillisecond);

void resizePanel(benchmark::State &state)
{
    makeApplication();
    _TSetP set = hundredFields();
    const SystemCalendar calendar;
    _TRPar panel(set, calendar);
    panel.show();
    int width = 0;
    for (auto _ : state) {
        width = (width + 37) % 600;
        panel.resize(500 + width, panel.heightForWidth(500 + width));
        QApplication::processEvents();
    }
}
BENCHMARK(resizePanel)->Unit(benchmark::kMillisecond);

} // namespace
