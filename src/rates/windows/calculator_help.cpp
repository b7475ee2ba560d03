#include "rates/windows/calculator_help.h"

#include "toolkit/message_lines.h"

#include <span>

namespace
{

// clang-format off
constexpr const char16_t *interest[] = {
    u" Podręczny kalkulator odsetek.              ",
    u" ------------------------------",
    u" ",
    u" Obliczenia wykonywane są automatycznie po zmianie jednej z dat lub kwoty    ",
    u" i naciśnięciu klawisza \"Enter\", co równocześnie powoduje przejście do    ",
    u" następnego pola danych.  Dla odsetek od zaległości obliczenia mogą być ",
    u" dokonywane z uwzględnianiem  \"OKRESóW PRZERW W NALICZANIU \".   ",
    u"     ",
    u" Określanie daty:     ",
    u"   - Wskazanie dnia w kalendarzu  ",
    u"   - Wpisanie z klawiatury daty w formacie: \"2010.01.01\"  ",
    u"     Wpisanie: \"x\" - data dzisiejsza, \"x-7\" -data sprzed 7-miu dni",
    u"     \"x14\"- data za 14 dni, \"4\"- czwart dzień bieżącego roku i miesiąca",
    u"     Po podaniu wartości pola danych należy nacisnąć klawisz \"Enter\"",
    u"     ",
    u" Odstępy czasu między datami używanymi w obliczeniach odsetek wyrażane są w ułamkach roku,",
    u" przy czym rok liczy 365 dni, a w przypadku lat przestępnych 366 dni.    ",
    u"     ",
    u" 1. Zaległości",
    u" ---------------",
    u" \"Termin zapłaty\"  - termin spełnienia świadczenia pieniężnego   ",
    u" \"Kwota\" - Kwota zaległości    ",
    u" \"Odsetki na\" -  Data zapłaty/Data spełnienia świadczenia pieniężnego   ",
    u" \"Okresy przerw -> <-\" - po kliknięciu zostanie wyświetlona tabela przerw w naliczaniu odsetek",
    u"                         do której należy wprowadzić daty określające te okresy. ",
    u"     ",
    u"  ! Dla zaległości podatkowych: \"Odsetki podatkowe - PODATKI\", odsetek nie nalicza się",
    u"       od dnia 2014.02.01 ,jeżeli wysokość odsetek nie przekracza kwoty 8.70 zł,",
    u"       a dla naliczeń dla dat wcześniejszych nie przekracza kwoty 6.60 zł.",
    u"  !    Naliczone odsetki podlegają zaokrągleniu do pełnych złotych.  ",
    u"     ",
    u" 2. Kredyty/pożyczki",
    u" --------------------",
    u" \"Data poż.\" - Data otrzymania kwoty pożyczki/Uruchomienia kredytu    ",
    u" \"Kwota\" - Kwota kredytu/pożyczki   ",
    u" \"Odsetki na\" - Data wpłaty kwoty kredytu/pożyczki    ",
    u"     ",
    u" \"Współczynnik\" - Współczynnik procentowy  stopy procentowej odsetek.    ",
    u"                  Podanie np. współczynnika w wysokości 50% dla odsetek ustawowych   ",
    u"                  spowoduje obliczenie odsetek od danej kwoty w wysokości 50% odsetek ustawowych.  ",
    u"     ",
    u"     ",
    u"  Kolejno wykonywane obliczenia podlegają  rejestracji która tworzy historię  obliczeń.   ",
    u"  Rejestracja  obliczeń może odbywać sie automatycznie po  wykonaniu każdego obliczenia   ",
    u"  lub manualnie po naciśnięciu przycisku \"+\".   ",
};

constexpr const char16_t *indexation[] = {
    u" Waloryzator kwot.              ",
    u" ------------------------------",
    u" ",
    u"   Waloryzacja  kwot  dokonywana  jest przy zastosowaniu  miesięcznych  wskaźników  cen ",
    u"towarów i usług konsumpcyjnych ogłaszanych przez Prezesa Głównego Urzędu Statystycznego.",
    u"  Podana kwota podlega waloryzacji dla  okresu określonego przez podanie daty początkowej",
    u"i końcowej okresu. Waloryzacja obejmuje miesiące całkowicie zawierające się w danym okresie. ",
    u"   Np. w przypadku gdy kwota jest równa wartości należności która powstała 2013.10.16 z terminem",
    u"   zapłaty 2014.01.12 to waloryzacja zostanie dokonana za miesiące: listopad 2013 i grudzień 2013.",
    u"   Do obliczenia kwoty zwaloryzowanej zostaną użyte odpowiednio miesięczne wskaźniki   ",
    u"   cen i usług konsumcyjnych: 99.8 i 100.1  Przyjmując kwotę poczatkową za 100, wskaźnik dla dwu",
    u"   miesiecznego okresu wyniesie: 99.899800",
    u"------------------------------------------------------------------------------------------ ",
    u"|    Kwota       Data od    L.m-cy  Wskaźnik      Data do           Kwota zwaloryzowana  | ",
    u"------------------------------------------------------------------------------------------ ",
    u"       1 000,00 2013.10.16     2    99.899800   2014.01.12                         999,00  ",
    u" ",
    u" Uwaga: Jeżeli dla danego miesiąca wskaźnik GUS nie został jeszcze opublikowany to do obliczeń ",
    u"        zostanie zastosowany wskaźnik = 100.0, który następnie zostanie wyróżniony znakiem \"?\" .",
    u" ",
    u" Obliczenia wykonywane są automatycznie po zmianie jednej z dat lub kwoty    ",
    u" i naciśnięciu klawisza \"Enter\", co równocześnie powoduje przejście do    ",
    u" następnego pola danych.  ",
    u"     ",
    u" Określanie daty:     ",
    u"   - Wskazanie dnia w kalendarzu  ",
    u"   - Wpisanie z klawiatury daty w formacie: \"2010.01.01\"  ",
    u"     Wpisanie: \"x\" - data dzisiejsza, \"x-7\" -data sprzed 7-miu dni",
    u"     \"x14\"- data za 14 dni, \"4\"- czwart dzień bieżącego roku i miesiąca",
    u"     Po podaniu wartości pola danych należy nacisnąć klawisz \"Enter\"",
    u"     ",
    u"     ",
    u"  Kolejno wykonywane obliczenia podlegają  rejestracji która tworzy historię  obliczeń.   ",
    u"  Rejestracja  obliczeń może odbywać sie automatycznie po  wykonaniu każdego obliczenia   ",
    u"  lub manualnie po naciśnięciu przycisku \"+\".   ",
};
// clang-format on

QStringList helpText(std::span<const char16_t *const> text)
{
    _TMessSL lines(80);
    for (const char16_t *line : text)
        lines.AddText(QString::fromUtf16(line));
    return lines;
}

} // namespace

QStringList handyCalculatorHelp()
{
    return helpText(interest);
}

QStringList indexationCalculatorHelp()
{
    return helpText(indexation);
}
