#include "attachments/windows/schedule_help.h"

namespace
{
// clang-format off
const char16_t *const newSchedule[] = {
    u"VELT-YRT   Harmonogram spłaty zadłużenia.",
    u" ",
    u"   Przykładowe dane:  ",
    u"  ------------------------------------------------  ",
    u"    Typ harmonogramu:           \"Stała wysokość całkowitej kwoty raty\"",
    u"                                Raty o stałej wysokości z ostatnią ratą  ",
    u"                                której wysokość należy obliczyć     ",
    u"                                bezpośrednio przed jej zapłatą.   ",
    u"    Typ harmonogramu:           \"Stała wysokość raty należn. głównej\"",
    u"                                Raty o zmiennej wysokości - rosnące  ",
    u"    Nazwa dokumentu:            Dłużnik przykładowy ",
    u"    Początek okresu ratalnego:  2009.10.10 (np.data decyzji,data wniosku)",
    u"    Kwota zadłużenia:               975.00 (wynikająca z należn.głównej) ",
    u"    Odsetki od zadłużenia:           59.40 (na dzień pocz.okr.ratalnego)",
    u"    Koszty  upomnienia:              11.60 (kwota wynikająca z wyst.upomnienia)",
    u"    Data pierwszej raty         2009.11.01  ",
    u"    Kwota raty:                     300.00 (raty w wysokości 300 zł )",
    u"                                      0.00 (kwota raty zostanie wyznaczona)",
    u"    Liczba rat:                          0 (liczba rat zostanie wyznaczona) ",
    u"  -----------------------------------------------   ",
    u"    \"Odsetki od zadłużenia\" - tj. odsetki naliczone na dzień początku okresu ratalnego.",
    u"    Gdy nie podano kwoty raty - należy podać liczbę rat",
    u"    Gdy nie podano liczby rat - należy podać kwotę raty",
    u"    ",
    u"    Po użyciu przycisku \"Wykonaj\" zostanie wyświetlony tabulogram  ",
    u"    zawierający harmonogram spłaty. ",
};

const char16_t *const correctedSchedule[] = {
    u"VELT-YRT  Tworzenie nowego harmonogramu spłaty zadłużenia.",
    u" ",
    u"   Przykładowe dane:  ",
    u"  ------------------------------------------------  ",
    u"    Typ harmonogramu:           Stała wysokość całkowitej kwoty raty",
    u"    Nazwa dokumentu:            Dłużnik przykładowy ",
    u"    Początek okresu ratalnego:  2009.10.10 (np.data decyzji,data wniosku)",
    u"    Kwota zadłużenia:               975.00 (wynikająca z należn.głównej) ",
    u"    Odsetki od zadłużenia:           59.40 (na dzień pocz.okr.ratalnego)",
    u"    Koszty  upomnienia:               8.80 (kwota wynikająca z wyst.upomnienia)",
    u"    Data pierwszej raty         2009.11.01  ",
    u"    Kwota raty:                     300.00 (raty w wysokości 300 zł",
    u"    Liczba rat:                          0 (liczba rat zostanie wyznaczona) ",
    u"  -----------------------------------------------   ",
    u"    Po użyciu przycisku \"Wykonaj\" zostanie wyświetlony tabulogram  ",
    u"    zawierający harmonogram spłaty. ",
};

const char16_t *const instalmentDecision[] = {
    u"VELT-YRT  Decyzja ratalnej spłaty zadłużenia.",
    u" ",
    u" Decyzja wydawana jest na wniosek dłużnika. Spłata  będzie   realizowana",
    u" wg wcześniej utworzonego harmonogramu spłaty. Harmonogram spłaty stanowi",
    u" załącznik Nr 1 do decyzji.",
    u" Początkiem okresu ratalnego powinna być data otrzymania wniosku lub data ",
    u" lub data wydania decyzji o rozłożeniu na raty.",
    u" ",
    u"   Przykładowe dane:  ",
    u" ------------------------------------------------  ",
    u" Nr wniosku     :  FAZ/Wn/2009/0001",
    u"                   Nr wniosku w ewidencji wniosków",
    u" Data  wniosku  :  2009.12.09",
    u"                   Data otrzymania wniosku",
    u" Nr decyzji     :  FAZ/DcR/2009/0012",
    u"                   Nr decyzji ",
    u" Data decyzji   :  2009.12.15  ",
    u"                   Data wydania decyzji",
    u" Nr decyzji UZ  :  FAZ/DcU/2009/0015 ",
    u"                   Nr decyzji ustalającej/określającej zobowiązanie",
    u" Data decyzji UZ:  2009.11.15 ",
    u"                   Data wydania decyzji; pusta, gdy takiej decyzji nie ma",
    u" -----------------------------------------------   ",
    u"    Po użyciu przycisku \"Wykonaj\" harmonogram zostanie dołączony",
    u"    do decyzji. W menu \"Edycja decyzji\" umożliwia  pod edytorem tekstu",
    u"    edycję tekstu decyzji. ",
    u"    ",
};
// clang-format on

template <size_t count>
QStringList linesOf(const char16_t *const (&texts)[count])
{
    QStringList lines;
    for (const char16_t *text : texts)
        lines += QString::fromUtf16(text);
    return lines;
}
} // namespace

QStringList newScheduleHelp()
{
    return linesOf(newSchedule);
}

QStringList correctedScheduleHelp()
{
    return linesOf(correctedSchedule);
}

QStringList instalmentDecisionHelp()
{
    return linesOf(instalmentDecision);
}
