#include "sn/instalment_generation.h"

#include "core/money.h"

InstalmentTerms indexed(InstalmentTerms terms, double percent)
{
    terms.kwtSR = RoundKwota(terms.kwtSR * percent * 0.01);
    terms.kwtR = RoundKwota(terms.kwtR * percent * 0.01);
    return terms;
}

std::vector<Instalment> generateInstalments(const InstalmentTerms &terms,
                                            const InstalmentRates &rates)
{
    if (terms.lbR < 1)
        return {};
    const double first = terms.startsAtOnce && IsZeroAmount(terms.kwtR)
                             ? RoundKwota(terms.kwtSR / terms.lbR)
                             : terms.kwtR;
    const bool hasFirst = first > 1 && terms.lbR > 1;
    const int others = terms.lbR - hasFirst;
    const double left = hasFirst ? RoundKwota(terms.kwtSR - first) : terms.kwtSR;
    const std::vector<PackedDate> dates =
        instalmentDueDates(terms.DtR, others, instalmentFrequency(terms.typHR));
    if (int(dates.size()) < others)
        return {};

    _DokSN document;
    document.header.DtUM = terms.DtUM;
    document.header.kwtSR = terms.kwtSR;
    document.header.WspPrc = terms.WspPrc;
    const auto add = [&](double principal, PackedDate dueDate) {
        Instalment &row = document.instalments.emplace_back();
        row.kwtN = principal;
        row.TerZ = dueDate;
    };
    if (hasFirst)
        add(first, terms.DtUM);
    const double part = RoundKwota(left / others);
    for (const PackedDate date : dates) // the last one is what is left
        add(date == dates.back() ? RoundKwota(left - (others - 1) * part) : part, date);

    const std::vector<Interest> interest = CalcCapitalInterest(document, rates, terms.DtUM);
    for (std::size_t i = 0; i < interest.size(); ++i)
        document.instalments[i].odsKAP = interest[i].total;
    return std::move(document.instalments);
}
