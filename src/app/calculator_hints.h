// What the main window says of each calculator while the mouse rests on it.
#pragma once

#include <QStringView>

constexpr QStringView hintRN =
    u"Windykacja i rozliczanie wykazu należności na podstawie wykazu wpłat.\n"
    u"  * Należności cywilnoprawne\n"
    u"      karty rozliczeń, wezwania do zapłaty\n"
    u"\n"
    u"  * Należności publicznoprawne (w tym: FA)\n"
    u"      karty rozliczeń, upomnienia, tytuły wykonawcze,\n"
    u"      zestawienia zbiorcze.\n"
    u"\n"
    u"  * Edytowalny formularz %1";
constexpr QStringView hintRNP = u"  * Rozliczanie należności publicznoprawnych z tytułu zwrotu\n"
                                u"    nienależnie wypłaconych przez OPS świadczeń pieniężnych.\n"
                                u"  * Karty rozliczeń, upomnienia, tytuły wykonawcze";
constexpr QStringView hintC2 = u"Waloryzacja kwot na podstawie miesięcznych wskaźników cen\n"
                               u"towarów i usług konsumpcyjnych GUS.";
constexpr QStringView hintC1 = u"Kalkulator odsetek dla pojedynczych zaległości i kredytów.\n"
                               u"  * Odsetki ustawowe za opóźnienie\n"
                               u"  * Odsetki maksymalne za opóźnienie\n"
                               u"  * Odsetki ustawowe (kapitałowe)\n"
                               u"  * Odsetki podatkowe \n"
                               u"  * Odsetki kredytu lombardowego \n"
                               u"  * Odsetki redyskonta weksli \n"
                               u"  * Odsetki umowne \n"
                               u"  --------------------------\n"
                               u"  ! Uwzględnia okresy zawieszenia w naliczaniu odsetek";
constexpr QStringView hintSN =
    u"Rozliczanie spłat na raty w gospodarce nieruchomościami\n"
    u"  *  bezprzetargowa sprzedaż nieruchomości,\n"
    u"  *  zwrot zwaloryzowanego odszkodowania  za wywłaszczoną nieruchomość,\n"
    u"  *  opłata adiacencka\n"
    u"  ----------------------------------------------\n"
    u"  *  Kalkulator gospodarki nieruchomościami. ";
constexpr QStringView hintKK = u"Rozliczanie należności z tytułu spłaty kredytu \n"
                               u"  *  kwoty spłat rozdzielane są na należności\n"
                               u"  *  z tyt. spłaty kapitału, odsetek kapitałowych \n"
                               u"  *  i odsetek za opóźnienie w zapłacie. \n"
                               u"  ----------------------------------------------\n"
                               u"  *  Kalkulator rozliczania spłat kredytu. ";
constexpr QStringView hintKK1 =
    u"Tworzenie harmonogramów spłat dla kredytów o stałej i zmiennej stopie procentowej.\n"
    u"  *  raty równe, raty malejące, raty rosnące,\n"
    u"  *  odstępy czasowe pomiędzy ratami w rzeczywistych dniach lub równych miesiącach,\n"
    u"  *  dla harmonogramu tworzony jest tabulogram dokumentujący obliczenia RRSO.\n"
    u"  ---------------------------------------------------------------------------------\n"
    u"  *  Generator harmonogramów i kalkulator RRSO   ";
constexpr QStringView hintTW1 =
    u"Generowanie i drukowanie pustych formularzy tytułu wykonawczego %1\n"
    u" Formularz do manulanego wypełnienia może zostać wygenerowany \n"
    u" wg określonych przez użytkownika potrzeb.\n"
    u"\n"
    u" Wystawianie tytułu wykonawczego %1 (edytowalny formularz) jest dostępne:\n"
    u" po podaniu: F5-Kalkulator..   Menu główne >> Narzędzia >> Wystawianie tytułu wykonawczego "
    u"%1";
