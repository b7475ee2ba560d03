#include "rn/title_positions.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "rn/benefit_period.h"
#include "rn/calc_code.h"
#include "rn/receivable_kind.h"
#include "titles/title.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <tuple>

using namespace Qt::StringLiterals;

/// The days behind which interest may begin: the due date, then those of payments.
static std::vector<PackedDate> daysBeforeInterest(const Receivable &row, const RnDocument &settled)
{
    std::vector<PackedDate> days{row.TerZ};
    for (const Payment &payment : settled.payments)
        if (!payment.ZAZ && payment.dtWpl > row.TerZ)
            days.push_back(payment.dtWpl);
    return days;
}

InterestStart interestStartOf(const Receivable &row, const RnDocument &settled,
                              const InterestTerms &terms)
{
    // Parts of an amount are rounded one by one, their interest on taxes to whole złote.
    const double rounding = terms.tax ? 1 : 2 * oneGrosz;
    // Each payment rounds the interest on what it pays. Nobody is warned of that.
    const double mostAfterPayments = std::max(rounding, 10 * oneGrosz);
    InterestStart nearest;
    double least = std::numeric_limits<double>::max();
    for (const PackedDate day : daysBeforeInterest(row, settled)) {
        if (day > std::max(row.TerZ, settled.header.DtBr))
            continue; // it isn't paid yet
        const double interest =
            terms.CalcTableInterest(day, settled.header.DtBr, row.result.principalDue).interest;
        const double difference = RoundKwota(std::abs(interest - row.result.interestDue));
        if (difference >= least)
            continue;
        least = difference;
        nearest = {NextDay(day), interest, difference <= mostAfterPayments};
        if (difference <= rounding)
            break;
    }
    return nearest;
}

/// What was due of each receivable on a day before the settlement's.
static std::vector<double> dueOn(PackedDate day, const Settlement &settlement)
{
    std::vector<double> due;
    for (const Receivable &receivable : settlement.document.receivables)
        due.push_back(receivable.result.principalDue);
    for (const ZapRec &entry : settlement.ledger) {
        const bool isPaid =
            entry.kind == ZapKind::PrincipalPaid || entry.kind == ZapKind::Prepayment;
        if ((isPaid && entry.paid > day) ||
            (entry.kind == ZapKind::WriteOff && entry.receivableBooked > day))
            due[size_t(entry.IdN - 1)] += entry.amount;
    }
    return due;
}

/// A receivable that a position may claim, with what it is known by.
struct Candidate {
    size_t row;
    double due;
    PackedDate periodFrom;
    PackedDate interestFrom; ///< or later, since a payment
    bool bearsInterest;
};

static std::vector<Candidate> candidatesOf(PackedDate day, const Settlement &settlement)
{
    const std::vector<Receivable> &rows = settlement.document.receivables;
    const std::vector<double> due = dueOn(day, settlement);
    const int benefit = CalcCode::of(settlement.document.header.KWF).benefitKind;
    std::vector<Candidate> candidates;
    for (size_t i = 0; i < rows.size(); ++i) {
        const int kind = GetKindCode(rows[i].OpisN);
        if (IsKindNG(kind))
            candidates.push_back({i, due[i], GetBenefitPeriod(rows[i].TerZ, benefit).from,
                                  NextDay(rows[i].TerZ), IsKindInterestBearing(kind)});
    }
    return candidates;
}

/// Whether interest of a position may run since a payment.
static bool mayFollowPayment(const TitlePosition &position, const RnDocument &document)
{
    return position.interestFrom != 0 &&
           std::ranges::any_of(document.payments, [&](const Payment &payment) {
               return !payment.ZAZ && NextDay(payment.dtWpl) == position.interestFrom;
           });
}

/// How well a receivable fits a position, less is better; none when it isn't that of the position.
/// Several may bear interest since the same payment, and periods can be typed. Where a title names
/// days from which interest runs, a position without one bears none. Payments that were entered
/// late leave less due than the position has, not more.
using Fit = std::tuple<bool, bool, bool, double>;
static std::optional<Fit> fitOf(const Candidate &candidate, const TitlePosition &position,
                                bool followsPayment, bool areDaysNamed)
{
    constexpr double leastRounded = 0.1; // on older forms
    const bool isDated = position.interestFrom != 0;
    const bool isOfPeriod = candidate.periodFrom == position.periodFrom;
    const double difference = std::abs(candidate.due - position.amount);
    const bool fits = isDated
                          ? position.interestFrom == candidate.interestFrom ||
                                (followsPayment && position.interestFrom > candidate.interestFrom)
                          : isOfPeriod || difference < leastRounded;
    if (!fits)
        return {};
    const bool isMore = candidate.due - position.amount > leastRounded;
    return Fit(areDaysNamed && isDated != candidate.bearsInterest, !isOfPeriod, isMore, difference);
}

std::vector<int> receivablesOf(const _TW1 &title, const Settlement &settlement)
{
    const std::vector<Candidate> candidates = candidatesOf(title.CalcSummary().date, settlement);
    const bool areDaysNamed = std::ranges::any_of(
        title.Positions, [](const TitlePosition &position) { return position.interestFrom != 0; });
    // The best pairs first: what has changed since takes the receivable of no other position.
    std::vector<std::tuple<Fit, size_t, size_t>> pairs;
    for (size_t i = 0; i < title.Positions.size(); ++i) {
        const TitlePosition &position = title.Positions[i];
        const bool followsPayment = mayFollowPayment(position, settlement.document);
        for (const Candidate &candidate : candidates)
            if (const auto fit = fitOf(candidate, position, followsPayment, areDaysNamed))
                pairs.emplace_back(*fit, i, candidate.row);
    }
    std::ranges::sort(pairs);
    std::vector<int> numbers(title.Positions.size());
    std::vector<bool> isTaken(settlement.document.receivables.size());
    for (const auto &[fit, position, row] : pairs) {
        if (numbers[position] != 0 || isTaken[row])
            continue;
        numbers[position] = int(row) + 1;
        isTaken[row] = true;
    }
    return numbers;
}

static QString periodText(PackedDate from, PackedDate to)
{
    return to == 0 ? DateToText(from) : DateToText(from) + u" - "_s + DateToText(to);
}

KeptPeriods keepPeriods(_TW1 &title, const _TW1 &before, const Settlement &settlement)
{
    const int benefit = CalcCode::of(settlement.document.header.KWF).benefitKind;
    const auto isOf = [benefit](PackedDate dueDate, const TitlePosition &position) {
        const BenefitPeriod period = GetBenefitPeriod(dueDate, benefit);
        return position.periodFrom == period.from && position.periodTo == period.to;
    };
    const std::vector<int> numbers = receivablesOf(title, settlement);
    const std::vector<int> numbersBefore = receivablesOf(before, settlement);
    KeptPeriods periods;
    for (size_t i = 0; i < numbersBefore.size(); ++i) {
        const TitlePosition &old = before.Positions[i];
        const int number = numbersBefore[i];
        const PackedDate dueDate =
            number > 0 ? settlement.document.receivables[size_t(number - 1)].TerZ : 0;
        if (number > 0 && isOf(dueDate, old))
            continue;
        const QString amount = amountInText(old.amount);
        const QString typed = periodText(old.periodFrom, old.periodTo);
        const auto found = std::ranges::find(numbers, number);
        if (number == 0 || found == numbers.end()) {
            // One that is gone or has another due date bore interest since its old one.
            const bool isTyped =
                number > 0 ||
                !isOf(old.interestFrom == 0 ? 0 : DateAddDays(old.interestFrom, -1), old);
            if (isTyped)
                periods.lost += u"%1 zł: %2"_s.arg(amount, typed);
            continue;
        }
        TitlePosition &position = title.Positions[size_t(found - numbers.begin())];
        // It may also be that of a due date that was corrected since.
        if (old.interestFrom != NextDay(dueDate) && isOf(old.periodFrom, old))
            periods.doubtful += u"%1 zł: %2, a z terminu zapłaty wynika %3"_s.arg(
                amountInText(position.amount), typed,
                periodText(position.periodFrom, position.periodTo));
        position.periodFrom = old.periodFrom;
        position.periodTo = old.periodTo;
    }
    return periods;
}
