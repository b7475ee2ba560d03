#include "calculator/table_commands.h"

using namespace Qt::StringLiterals;

std::span<const Command> resultCommands()
{
    static const Command commands[] = {
        {.name = u"SBtnDispDok"_s, .text = u"Pokaż tabelę na ekranie"_s, .icon = u"show"_s},
        {.name = u"SBtnPrintDok"_s,
         .text = u"Drukowanie tabeli"_s,
         .icon = u"print"_s,
         .keys = QKeySequence::Print},
        {.name = u"SBtnDispTN"_s, .text = u"Wyświetl tabelę należności"_s, .icon = u"show"_s},
        {.name = u"SBtnDispTW"_s, .text = u"Wyświetl tabelę wplat"_s, .icon = u"show"_s},
        {.name = u"TBtnDispRDok"_s,
         .text = u"Karta rozliczeń"_s,
         .hint = u"Wyświetl kartę rozliczeń dokumentu"_s},
        {.name = u"TBtnTab"_s, .text = u"Tabulogramy  rozliczeń należności"_s, .icon = u"cards"_s},
        {.name = u"TBtnHist"_s,
         .text = u"Historia obliczania odsetek dla wskazanej należności."_s,
         .icon = u"history"_s,
         .keys = Qt::CTRL | Qt::Key_I},
        {.name = u"TBtnHTML"_s,
         .text = u"Zapisz tabelę należności w postaci pliku HTML"_s,
         .icon = u"html"_s},
    };
    return commands;
}

CommandStates tableCommandStates(bool hasResult, const QString &table)
{
    CommandStates states;
    for (const QString &name : {u"TBtnTab"_s, u"TBtnHTML"_s, u"SBtnDispTN"_s, u"SBtnDispTW"_s})
        states[name] = {.isEnabled = hasResult, .whyNot = calculateFirst};
    states[u"TBtnDispRDok"_s] = {hasResult, hasResult};

    for (const QString &name : {u"TmiTabToClip"_s, u"TmiTabFromClip"_s, u"TBtnToClip"_s,
                                u"SBtnWstawWiersz"_s, u"SBtnUsunWiersz"_s})
        states[name] = {.isEnabled = !table.isEmpty(),
                        .whyNot = u"najpierw wejdź do tabeli należności lub wpłat"};
    if (!table.isEmpty()) {
        states[u"TmiTabToClip"_s].text = u"<-- Kopiuj  tabelę  %1 do schowka"_s.arg(table);
        states[u"TmiTabFromClip"_s].text = u"--> Wklej dane ze schowka do tabeli  %1"_s.arg(table);
    }
    return states;
}
