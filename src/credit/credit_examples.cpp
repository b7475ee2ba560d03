#include "credit/credit_examples.h"

using namespace Qt::StringLiterals;

static CreditExample cashCredit()
{
    _Harmonogram schedule;
    schedule.terms = {.interestKind = InterestKind::UM,
                      .amounts = {.UKRED = 7513, .kwtPOKD = 262.96},
                      .DtUM = PackDate(2019, 3, 12),
                      .DtPR = PackDate(2019, 4, 12),
                      .lbR = 24,
                      .StPrc = 5.9,
                      .NazKred = u"Przykład: \"Robczyce DOBRY KREDYT\""_s,
                      .NrHR = 1,
                      .DtHR = PackDate(2019, 3, 12)};
    schedule.costs = {{u"OP"_s, PackDate(2019, 4, 12), 262.96, 0, u"Prowizja 3.5% ."_s}};
    return {
        u"Przykład 1  : Kredyt gotówkowy \"Dobry Kredyt\"   "_s,
        u"   Wstawiono przykładowe parametry tworzenia harmonogramu dla Przykład 1 --> OBLICZ !"_s,
        {u"VELT-YRT   Przykład 1:  Założenia do przykładu kredytu gotówkowego."_s,
         u"    Przykład  reprezentatywny dla kredytu gotówkowego (Dobry Kredyt),"_s,
         u"    względniający następujące założenia: całkowita kwota kredytu 7.513,00 zł"_s,
         u"    całkowita kwota do zapłaty 8.246,39 zł; oprocentowanie stałe 5,9 %"_s,
         u"    prowizja 3,5 %; całkowity koszt kredytu 733,39 zł (w tym: prowizja 262,96 zł, "_s,
         u"    odsetki 470,43 zł. Kredyt jest rozłożony na 24 miesięczne raty,"_s,
         u"    w tym 23 raty po 332,64 zł i ostatnia rata wyrównująca 332,71 zł."_s},
        schedule};
}

static CreditExample mortgageByDays(PackedDate today)
{
    _Harmonogram schedule;
    schedule.terms = {.interestKind = InterestKind::UM,
                      .byMonths = false,
                      .amounts = {.UKRED = 29000, .kwtPOKP = 145, .kwtPOKD = 7555},
                      .DtUM = PackDate(2007, 6, 1),
                      .DtPR = PackDate(2007, 7, 1),
                      .lbR = 358,
                      .StPrc = 6.58,
                      .NazKred = u"Przykład: \"Zrozumieć RRSO\" - UMOWA"_s,
                      .NrHR = 1,
                      .DtHR = today};
    const PackedDate start = schedule.terms.DtUM;
    schedule.costs = {{u"OR"_s, start, 6935.64, 29, u"Roczne ubezp.murów"_s},
                      {u"OP"_s, PackDate(2036, 6, 1), 219.36, 0, u"Ubezp.murów (10 mc)"_s},
                      {u"OP"_s, start, 400, 0, u"Koszt zabezpieczenia"_s}};
    return {u"Przykład 2  : Kredyt HIPOTECZNY \"Zrozumiec RRSO\"      "_s,
            u"   Wstawiono przykładowe parametry tworzenia harmonogramu. --> OBLICZ !"_s,
            {},
            schedule};
}

static CreditExample mortgageWithRates()
{
    _Harmonogram schedule;
    schedule.terms = {.interestKind = InterestKind::UZ,
                      .amounts = {.UKRED = 300000, .kwtPOKD = 17064.18},
                      .DtUM = PackDate(2019, 9, 12),
                      .DtPR = PackDate(2019, 10, 12),
                      .lbR = 420,
                      .NazKred = u"Przykład: \"Jesień w Twoim M\""_s,
                      .NrHR = 1,
                      .DtHR = PackDate(2019, 9, 12)};
    const PackedDate start = schedule.terms.DtUM;
    schedule.costs = {{u"OR"_s, start, 7322, 0, u"Ubezpieczenie nieruchomości"_s},
                      {u"OM"_s, PackDate(2019, 10, 12), 7923.18, 60, u"Ubezpieczenie na życie "_s},
                      {u"OP"_s, start, 1500, 0, u"Prowizja za udzielenie kredytu"_s},
                      {u"OP"_s, start, 300, 0, u"Za ocenę nieruchomości"_s},
                      {u"OP"_s, start, 19, 0, u"Pod.od czynności cyw.prawn.PCC"_s}};
    schedule.rates = {{PackDate(2019, 9, 1), 7.42}, {PackDate(2020, 3, 12), 5.92}};
    return {
        u"Przykład  3  Kredyt HIPOTECZNY \"Jesień w Twoim M\""_s,
        u"   Wstawiono przykładowe parametry tworzenia harmonogramu dla Przykład 3 --> OBLICZ !"_s,
        {u"VELT-YRT   Przykład 3:  Założenia do przykładu kredytu hipotecznego."_s,
         u"    Kwota kredytu   300 000 zł "_s,
         u"    Okres kredytu w miesiącach 420  "_s,
         u"    Rodzaj raty stała            "_s,
         u"    Marża 4,20% WIBOR 3M  1,72%  Oprocentowanie nominalne 5,92% "_s,
         u"    Potrzebny czas do ustanowienia hipoteki 6 miesięcy"_s,
         u"    Podwyższenie oprocentowania do czasu wpisu hipoteki o 1,5 p.p"_s,
         u"    Prowizja jednorazowa za udzielenie kredytu 0,5% czyli 1 500 zł"_s,
         u"    Stawki ubezpieczenie na życie liczona za okres pierwszych 5 lat"_s,
         u"    0,0450% od salda kredytu czyli kwota 7 923,18 zł "_s,
         u"    Opłata za ocenę nieruchomości 300 zł"_s,
         u"    "_s,
         u"    Wysokość składki za ubezpieczenie nieruchomości od ognia      "_s,
         u"    i innych zdarzeń losowych wyliczana jest indywidualnie w momencie"_s,
         u"    przystępowania do ubezpieczenia (przed uruchomieniem Kredytu). "_s,
         u"    Wysokość składki 7 322,00 zł "_s,
         u"    Stawka ubezpieczenia jest stała    w całym okresie kredytowania."_s,
         u"    Koszty podatku od czynności cywilno-prawnych (PCC) – jednorazowo 19 zł "_s,
         QString(70, u'-'),
         u"    "_s,
         u"    Z punktu widzenia kalkulatora  koszty pozaodsetkowe tego kredytu są opłatami"_s,
         u"    wnoszonymi osobno. Miesięczna składka ubezpieczenia na życie wnoszona jest"_s,
         u"    przez   60 miesięcy. Roczna opłata ubezpieczenia od zdarzeń losowych "_s,
         u"    jest stała w całym okresie kredytowania."_s},
        schedule};
}

std::array<CreditExample, 3> creditExamples(PackedDate today)
{
    return {cashCredit(), mortgageByDays(today), mortgageWithRates()};
}
