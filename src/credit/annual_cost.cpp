#include "credit/annual_cost.h"

#include "core/money.h"

#include <algorithm>
#include <cmath>

using namespace Qt::StringLiterals;

_RRSO::_RRSO(const QString &name, PackedDate start, int instalments, const CreditAmounts &amounts)
    : name_(name)
    , start_(start)
    , instalments_(instalments)
    , amounts_(amounts)
{
}

void _RRSO::AddRepayment(PackedDate date, double amount)
{
    const auto number = std::count_if(flows_.begin(), flows_.end(),
                                      [](const Flow &flow) { return flow.NrRaty != 0; });
    flows_.push_back(
        {.NrRaty = int(number) + 1, .TerZ = date, .kwtRS = amount, .Opis = u"Spłata"_s});
}

void _RRSO::AddCharge(PackedDate date, const QString &name, double amount)
{
    flows_.push_back({.TerZ = std::max(date, start_), .kwtOP = amount, .Opis = name.left(40)});
}

void _RRSO::addParts(PackedDate first, int count, int limit, int monthsApart, const QString &name,
                     double total)
{
    if (limit > 0)
        count = std::min(count, limit);
    if (count <= 0)
        return;
    const double part = RoundKwota(total / count);
    if (part < 0.1)
        return;
    PackedDate date = std::max(first, start_);
    double added = 0;
    for (int i = 1; i <= count; ++i) {
        const double amount = i == count ? RoundKwota(total - added) : part;
        if (amount > 0)
            AddCharge(date, name, amount);
        added = RoundKwota(added + amount);
        const PackedDate next = DateAddMonths(date, monthsApart);
        date = std::max(date, next); // after the last year there is no later date
    }
}

void _RRSO::AddYearlyCharges(PackedDate first, int limit, const InstalmentFrequency &frequency,
                             const QString &name, double total)
{
    const int years = (instalments_ + frequency.perYear() - 1) / frequency.perYear();
    addParts(first, years, limit, 12, name, total);
}

void _RRSO::AddMonthlyCharges(PackedDate first, int limit, const InstalmentFrequency &frequency,
                              const QString &name, double total)
{
    addParts(first, instalments_ * frequency.months, limit, 1, name, total);
}

void _RRSO::addCost(const CreditCost &cost, const InstalmentFrequency &frequency)
{
    const QString type = cost.Typ.toUpper();
    if (type == u"OR")
        AddYearlyCharges(cost.TerZ, cost.LOP, frequency, cost.NazKD, cost.kwtPOKD);
    else if (type == u"OM")
        AddMonthlyCharges(cost.TerZ, cost.LOP, frequency, cost.NazKD, cost.kwtPOKD);
    else if (type == u"OP")
        AddCharge(cost.TerZ, cost.NazKD, cost.kwtPOKD);
}

void _RRSO::SortByDate()
{
    std::stable_sort(flows_.begin(), flows_.end(),
                     [](const Flow &a, const Flow &b) { return a.TerZ < b.TerZ; });
}

double _RRSO::PresentValue(double rate) const
{
    const double growth = std::log1p(rate / 100);
    double sum = 0;
    for (const Flow &flow : flows_)
        sum += (flow.kwtRS + flow.kwtOP) * std::exp(-flow.Okres * growth);
    return sum;
}

std::optional<double> _RRSO::Compute(bool byMonths)
{
    byMonths_ = byMonths;
    rate_ = {};
    for (Flow &flow : flows_) {
        flow.days = CountDaysLeapSplit(start_, flow.TerZ);
        flow.LMCR = byMonths && flow.days.total > 0 ? flow.days.wholeMonths + 1 : 0;
        flow.Okres = byMonths ? flow.LMCR / 12.0
                              : flow.days.commonYearDays / 365.0 + flow.days.leapYearDays / 366.0;
    }
    const double paidOut = amounts_.paidOut();
    if (paidOut < 1)
        return {};

    constexpr int mostSteps = 100;
    constexpr double highest = 1e6;
    double low = 0;
    double high = 1000;
    while (high < highest && PresentValue(high) > paidOut) // a loan of some weeks can cost more
        high *= 10;
    const double accuracy = high > 1000 ? 0.000001 : 0.000999; // where a grosz is many a percent
    for (int step = 0; step <= mostSteps; ++step) {
        const double middle = (low + high) / 2;
        const double value = PresentValue(middle);
        if (std::abs(paidOut - value) < accuracy) {
            rate_ = middle;
            break;
        }
        (paidOut >= value ? high : low) = middle;
    }
    for (Flow &flow : flows_) {
        flow.POTG = std::pow(1 + rate_.value_or(0) / 100, flow.Okres);
        flow.SklS = (flow.kwtRS + flow.kwtOP) / flow.POTG;
    }
    return rate_;
}
