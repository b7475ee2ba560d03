#include "credit/instalment_plan.h"

#include "core/day_counts.h"
#include "core/document_formats.h"
#include "core/money.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

using namespace Qt::StringLiterals;

namespace
{

/// The days for which an instalment pays interest.
struct Period {
    PackedDate from = 0;
    PackedDate to = 0;
    double perPercent = 0; ///< interest on 1 zł at a yearly rate of 1 %
    QString text;

    double interest(double basis, double annualRate) const
    {
        return RoundKwota(basis * annualRate * perPercent);
    }
};

Period periodOf(const CreditTerms &terms, PackedDate from, PackedDate to)
{
    if (terms.byMonths) {
        const int months = CountDaysLeapSplit(from, to).wholeMonths + 1;
        return {from, to, months / 1200.0, u"%1mc"_s.arg(months)};
    }
    static const InterestRates onePercent = InterestRates::fixed(1);
    const Interest interest = onePercent.CalcCreditInterest(from, to, MaxPackedDate(), 1, 100, 0);
    return {from, to, interest.total, interest.dayText().leftJustified(16)};
}

CreditInstalment instalment(const Period &period, double principal, double interest,
                            double annualRate, double basis)
{
    constexpr int textWidth = 40; // of the records
    const QString text =
        FormatKwota(annualRate, rateWidth) + u"% ("_s + period.text + u')' + FormatKwota12(basis);
    return {.TerS = period.to,
            .kwtRNG = principal,
            .kwtRODS = interest,
            .kwtNGODS = RoundKwota(principal + interest),
            .POPRC = text.left(textWidth)};
}

/// Repays a debt in equal instalments, the last of which is what is left. `visit` gets the period,
/// the principal, the interest and the debt before it; the result is the last instalment.
template <typename Visit>
double repay(std::span<const Period> periods, double debt, double annualRate, double wanted,
             Visit visit)
{
    double last = 0;
    for (const Period &period : periods) {
        const double interest = period.interest(debt, annualRate);
        const bool isLast = &period == &periods.back();
        const double principal = isLast ? debt : std::max(0.0, RoundKwota(wanted - interest));
        visit(period, principal, interest, debt);
        debt = RoundKwota(debt - principal);
        last = RoundKwota(principal + interest);
    }
    return last;
}

/// From the estimate on, grosz by grosz, the first instalment with which the last one comes within
/// 9 grosze of the others or passes them; or the one before it when that comes as near.
double findEqualInstalment(std::span<const Period> periods, double debt, double annualRate,
                           double estimate)
{
    if (annualRate == 0)
        return estimate;
    struct Trial {
        qint64 step = 0;
        double excess = 0; ///< grosze that the last one lacks or has too many
    };
    int direction = 1;
    const auto wantedAt = [&](const Trial &trial) {
        return (Grosze(estimate) + double(direction * trial.step)) / 100;
    };
    const auto tryAt = [&](qint64 step) {
        const double wanted = wantedAt({step});
        const double last = repay(periods, debt, annualRate, wanted, [](auto &&...) {});
        return Trial{step, direction * Grosze(last - wanted)};
    };
    const auto isEnd = [](const Trial &trial) { return !(trial.excess > 9); };

    Trial before = tryAt(0);
    if (before.excess < 0) {
        direction = -1;
        before.excess = -before.excess;
    }
    if (isEnd(before))
        return estimate;
    // A larger instalment always leaves less for the last one, so the end can be closed in on; and
    // that nearly in proportion, so it can be guessed.
    Trial end = tryAt(1 + qint64(std::min(before.excess / double(periods.size()), 1e15)));
    while (!isEnd(end)) {
        before = end;
        end = tryAt(2 * end.step);
    }
    for (bool guesses = true; end.step - before.step > 1; guesses = !guesses) {
        const qint64 apart = end.step - before.step;
        const double part = guesses ? (before.excess - 9) / (before.excess - end.excess) : 0.5;
        const Trial trial =
            tryAt(before.step + std::clamp<qint64>(qint64(part * double(apart)), 1, apart - 1));
        (isEnd(trial) ? end : before) = trial;
    }
    return wantedAt(std::abs(end.excess) < before.excess ? end : before);
}

/// The yearly rate that a table charges for a period, on average when it changes within it.
double rateFor(const Period &period, const InterestRates &rates, double margin)
{
    constexpr double anyAmount = 1000;
    return rates.CalcCreditInterest(period.from, period.to, MaxPackedDate(), anyAmount, 100, margin)
        .averageRate;
}

/// As long as the rate stays, the instalment does.
CreditPlan planEqual(const CreditTerms &terms, const std::vector<PackedDate> &dueDates,
                     const InterestRates &rates, double margin,
                     std::span<const CreditInstalment> agreed)
{
    std::vector<Period> periods;
    PackedDate previous = terms.DtUM;
    for (const PackedDate due : dueDates) {
        periods.push_back(periodOf(terms, previous, due));
        previous = due;
    }

    CreditPlan plan;
    const double wanted = terms.interestKind == InterestKind::UM ? terms.kwtRR : 0;
    std::span<const Period> left = periods;
    while (!left.empty()) {
        const double rate = rateFor(left.front(), rates, margin);
        const auto change = std::find_if(left.begin() + 1, left.end(), [&](const Period &period) {
            return !IsZeroAmount(rateFor(period, rates, margin) - rate);
        });
        const auto periodsAtRate = std::size_t(change - left.begin());
        if (rate != 0 || !plan.rows.empty()) { // nothing is repaid before there are rates
            const double debt =
                plan.rows.empty() ? terms.amounts.credited() : plan.rows.back().kwtNCK;
            plan.estimate =
                AnnuityInstalment(int(left.size()), terms.frequency().months, debt, rate);
            const std::size_t end = plan.rows.size() + periodsAtRate;
            if (wanted != 0)
                plan.instalment = wanted;
            else if (agreed.size() > 1) // the last one balances
                plan.instalment = agreed[std::min(end, agreed.size() - 1) - 1].kwtNGODS;
            else
                plan.instalment = findEqualInstalment(left, debt, rate, plan.estimate);
            repay(left, debt, rate, plan.instalment,
                  [&](const Period &period, double principal, double interest, double basis) {
                      if (plan.rows.size() == end)
                          return;
                      plan.rows.push_back(instalment(period, principal, interest, rate, basis));
                      plan.rows.back().kwtNCK = RoundKwota(basis - principal);
                  });
        }
        left = left.subspan(periodsAtRate);
    }
    return plan;
}

/// Each repays an equal part of the debt. Instalments grow when each bears the interest on its own
/// part since the credit was paid out, and fall when each bears that on all that is owed.
CreditPlan planEqualPrincipal(const CreditTerms &terms, const std::vector<PackedDate> &dueDates,
                              const InterestRates &rates, double margin)
{
    const bool grow = terms.instalmentKind == InstalmentKind::Increasing;
    CreditPlan plan;
    double debt = terms.amounts.credited();
    const double part = RoundKwota(debt / terms.lbR);
    PackedDate previous = terms.DtUM;
    for (const PackedDate due : dueDates) {
        const bool isLast = int(plan.rows.size()) + 1 == terms.lbR;
        const double principal = isLast ? debt : part;
        const double basis = grow ? principal : debt;
        const Period period = periodOf(terms, grow ? terms.DtUM : previous, due);
        const Interest charged =
            rates.CalcCreditInterest(period.from, period.to, MaxPackedDate(), basis, 100, margin);
        // Days before the first rate bear that of the others, as in whole months.
        const bool isCovered =
            !rates.segments().empty() && rates.segments().front().first <= period.from;
        const double interest = terms.byMonths || !isCovered
                                    ? period.interest(basis, charged.averageRate)
                                    : RoundKwota(charged.total);
        plan.rows.push_back(instalment(period, principal, interest, charged.averageRate, basis));
        plan.rows.back().kwtNCK = debt;
        debt = RoundKwota(debt - principal);
        previous = due;
    }
    return plan;
}

} // namespace

double AnnuityInstalment(int count, int monthsPerPeriod, double amount, double annualRate)
{
    if (IsZeroAmount(amount))
        return 0;
    count = std::max(count, 1);
    if (annualRate == 0)
        return RoundKwota(amount / count);
    const double rate = monthsPerPeriod * annualRate / 1200;
    return RoundKwota(amount * rate / (1 - std::pow(1 + rate, -count)));
}

CreditPlan planInstalments(const CreditTerms &terms, const InterestRates &rates,
                           std::span<const CreditInstalment> agreed)
{
    const std::vector<PackedDate> dueDates =
        instalmentDueDates(terms.DtPR, terms.lbR, terms.frequency());
    const double margin = terms.interestKind == InterestKind::UM ? 0 : terms.MrPrc;
    return terms.instalmentKind == InstalmentKind::Equal
               ? planEqual(terms, dueDates, rates, margin, agreed)
               : planEqualPrincipal(terms, dueDates, rates, margin);
}
