#include "credit/credit_fields.h"

using namespace Qt::StringLiterals;

namespace
{

template <RowOf<CreditTerms> Terms, typename Visitor>
void visitFields(Terms &terms, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    constexpr int amountOptions = WLD | 32;
    auto &amounts = terms.amounts;
    double credited = amounts.credited(); // it follows from the others
    field(Field{u"TbOds", u"Typ odsetek           ", OP, 36}, unused);
    field(Field{u"RodzRat", u"Rodzaj rat            ", OP, 24}, unused);
    field(Field{u"OdstCzR", u"Odstępy czasowe rat", OP, 18}, unused);
    field(Field{u"CzRat", u"Częstotliwość rat     ", OP, 36}, unused);
    field(Field{u"UKRED", u"Kwota udzielonego kredytu     ", ZD, 13, 2, 0, amountOptions},
          amounts.UKRED);
    field(Field{u"kwtPOKP", u"Pozaodsetkowe koszty potrącane", ZD, 13, 2, 0, amountOptions},
          amounts.kwtPOKP);
    field(Field{u"kwtPOKK", u"Pozaodset. koszty  kredytowane", ZD, 13, 2, 0, amountOptions},
          amounts.kwtPOKK);
    field(Field{u"kwtPOKD", u"Koszty opłacane osobno", ZD, 13, 2, 0, amountOptions},
          amounts.kwtPOKD);
    field(Field{u"kwtSR", u"Kwota kredytowana             ", ZD, 13, 2, 0, amountOptions},
          credited);
    field(Field{u"DtUM", u"Data uruchomienia kredytu ", DT, 10, 0, 0, NPT}, terms.DtUM);
    field(Field{u"DtPR", u"Data pierwszej raty spłaty", DT, 10, 0, 0, NPT}, terms.DtPR);
    field(Field{u"lbR", u"Liczba   rat  ", W, 3, 0, 0, NPT}, terms.lbR);
    field(Field{u"StPrc", u"Stopa %", ZD, 6, 2}, terms.StPrc);
    field(Field{u"MrPrc", u"Marża ", ZD, 6, 2}, terms.MrPrc);
    field(Field{u"NazKred", u"Nazwa harmonogramu", S, 54, 0, 0, NL}, terms.NazKred);
    field(Field{u"NrHR", u"Numer harmonogramu", B, 3, 0, 0, NPT | NL}, terms.NrHR);
    field(Field{u"DtHR", u"z dnia", DT, 10}, terms.DtHR);
    field(Field{u"kwtRR", u"Kwota raty równej", ZD, 13, 2, 0, amountOptions}, terms.kwtRR);
}

enum Choice { TbOds = 1, RodzRat, OdstCzR, CzRat };

} // namespace

_TSetP creditTermsFields()
{
    static const _TSetP layout = [] {
        _TSetP fields;
        const CreditTerms terms;
        visitFields(terms, LayOut{fields});
        for (const InterestKind kind : creditInterestKinds)
            fields.AddOption(TbOds, interestKindName(kind));
        for (const QString &kind :
             {u"raty stałej wysokości"_s, u"raty malejące"_s, u"raty rosnące"_s})
            fields.AddOption(RodzRat, kind);
        fields.AddOption(OdstCzR, u"w równych miesiącach"_s);
        fields.AddOption(OdstCzR, u"w rzeczywistej liczbie dni"_s);
        for (const InstalmentFrequency &frequency : instalmentFrequencies)
            fields.AddOption(CzRat, frequency.name.toString());
        return fields;
    }();
    return layout;
}

bool toRecord(const CreditTerms &terms, _TSetP &fields)
{
    bool ok = true;
    visitFields(terms, Store{fields, ok});
    const auto kind = std::ranges::find(creditInterestKinds, terms.interestKind);
    fields.SetOption(TbOds, int(kind - creditInterestKinds.begin()) + 1);
    fields.SetOption(RodzRat, int(terms.instalmentKind));
    fields.SetOption(OdstCzR, terms.byMonths ? 1 : 2);
    fields.SetOption(CzRat, terms.CzRat);
    return ok;
}

CreditTerms creditTermsFromRecord(const _TSetP &fields)
{
    CreditTerms terms;
    visitFields(terms, Load{fields});
    const auto choice = [&](Choice field) {
        const int count = int(fields.GetDesc(field).Choices.size());
        const int chosen = fields.GetOption(field);
        return chosen >= 1 && chosen <= count ? chosen : 1;
    };
    terms.interestKind = creditInterestKinds[choice(TbOds) - 1];
    terms.instalmentKind = InstalmentKind(choice(RodzRat));
    terms.byMonths = choice(OdstCzR) == 1;
    terms.CzRat = choice(CzRat);
    return terms;
}
