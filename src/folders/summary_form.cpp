#include "folders/summary_form.h"

const SummaryForm &summaryForm(SummaryKind kind)
{
    using enum Figure;
    static const SummaryForm::Text type{u"Typ", 8}, debtor{u"Dłużnik", 26}, file{u"Plik", 16};
    static const SummaryForm forms[summaryKindCount] = {
        {u"Wykaz dokumentów",
         false,
         {type, debtor, file, {u"Stan", 8}, {u"Opis dokumentu", 38}, {u"Adres", 44}},
         {}},
        {u"Stany rozliczeń",
         false,
         {type, debtor, file},
         {{u"Należność główna", PrincipalDue},
          {u"Odsetki", InterestDue},
          {u"Koszty", CostsDue},
          {u"Razem do zapłaty", AllDue},
          {u"Nadpłata", Overpaid}}},
        {u"Obroty i salda",
         true,
         {type, debtor, file},
         {{u"NG przypis", PrincipalCharged},
          {u"NG wpłaty", PrincipalPaid},
          {u"NG saldo", PrincipalDue},
          {u"Ods. przypis", InterestCharged},
          {u"Ods. wpłaty", InterestPaid},
          {u"Ods. saldo", InterestDue},
          {u"Koszty przypis", CostsCharged},
          {u"Koszty wpłaty", CostsPaid},
          {u"Koszty saldo", CostsDue}}},
        {u"Dane do sprawozdań Rb-27",
         true,
         {type, debtor, file},
         {{u"Należności", Claimed},
          {u"Dochody wykonane", Received},
          {u"Do zapłaty", AllDue},
          {u"w tym zaległości", Overdue},
          {u"Nadpłaty", Overpaid}}},
        {u"Wpłaty w okresie",
         true,
         {type, debtor, file, {u"Data wpłaty", 11, ValueType::DT}, {u"Opis wpłaty", 24}},
         {{u"Kwota wpłaty", Paid},
          {u"Zwrócono", Refunded},
          {u"Nal.główna", PrincipalPaid},
          {u"Odsetki", InterestPaid},
          {u"Koszty", CostsPaid},
          {u"Nadpłata", Overpaid}}},
    };
    return forms[size_t(kind)];
}
