#include "sn/windows/instalment_card_commands.h"

#include "calculator/command_menu.h"
#include "calculator/table_commands.h"
#include "printouts/instalment_card.h"
#include "printouts/instalment_statement.h"
#include "printouts/windows/printout_display.h"
#include "sn/windows/instalment_calculator.h"

using namespace Qt::StringLiterals;

static Printout statementOf(InstalmentCalculator &window)
{
    return _TDokumentSN(window.debt(), window.tables(), window.services().printouts).printout();
}

static Printout cardOf(InstalmentCalculator &window, CardSide side)
{
    return _DokSN_Out(window.debt(), side, window.tables(), window.services().printouts).printout();
}

void addInstalmentCards(InstalmentCalculator &window)
{
    struct Card {
        Command show;
        Command print;
        std::function<Printout()> make;
    };
    const Card cards[] = {
        {{.name = u"TMIDispRN"_s, .text = u"Wyświetl:  Kartę rozliczeń  dokumentu"_s},
         {.name = u"TMIPrintRN"_s, .text = u"Drukuj:      Kartę rozliczeń  dokumentu"_s},
         [&window] { return statementOf(window); }},
        {{.name = u"TMIDispKRN"_s,
          .text = u"Wyświetl:  Kartę szczegółowych rozliczeń należności dokumentu"_s,
          .icon = u"cards"_s},
         {.name = u"TMIPrintKRN"_s,
          .text = u"Drukuj:      Kartę szczegółowych rozliczeń należności dokumentu"_s},
         [&window] { return cardOf(window, CardSide::Receivables); }},
        {{.name = u"TmiDispRozlW"_s,
          .text = u"Wyświetl:  Kartę szczegółowych rozliczeń  wpłat dokumentu"_s,
          .icon = u"cards"_s},
         {.name = u"TMIPrintRozlW"_s,
          .text = u"Drukuj:      Kartę szczegółowych rozliczeń wpłat dokumentu"_s},
         [&window] { return cardOf(window, CardSide::Payments); }}};
    for (const Card &card : cards) {
        window.commands().add(card.show, [&window, make = card.make] {
            ShowPrintout(make(), window.services(), &window);
        });
        window.commands().add(card.print, [&window, make = card.make] {
            PrintPrintout(make(), window.services(), &window);
        });
    }
    window.commands().setRoutine(u"TBtnDispRDok"_s, [&window] {
        ShowPrintout(statementOf(window), window.services(), &window);
    });
    setMenu(window.commands(), u"TBtnTab"_s,
            u"TMIDispRN TMIPrintRN - TMIDispKRN TMIPrintKRN - TmiDispRozlW TMIPrintRozlW",
            u"PopupMenuKRN"_s, &window);
}

CommandStates instalmentCardStates(bool isCurrent)
{
    CommandStates states;
    for (const QString &name : {u"TMIDispRN"_s, u"TMIPrintRN"_s, u"TMIDispKRN"_s, u"TMIPrintKRN"_s,
                                u"TmiDispRozlW"_s, u"TMIPrintRozlW"_s})
        states[name] = {.isEnabled = isCurrent, .whyNot = calculateFirst};
    states[u"TBtnHTML"_s].isVisible = false; // only receivables have a web page
    return states;
}
