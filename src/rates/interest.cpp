#include "rates/interest.h"

#include "core/money.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using namespace Qt::StringLiterals;

namespace
{

/// All days up to a date, and those of them in leap years.
InterestRates::DayCount daysThrough(PackedDate date)
{
    const YearMonthDay day = UnpackDate(date);
    const int number = dayNumber(day);
    const int yearsBefore = day.year - 1;
    const int leapYears = yearsBefore / 4 - yearsBefore / 100 + yearsBefore / 400;
    const int thisYear = isLeapYear(day.year) ? number - dayNumber({yearsBefore, 12, 31}) : 0;
    return {number, leapYears * 366 + thisYear};
}

InterestRates::DayCount daysBefore(PackedDate date)
{
    const auto [days, leapYearDays] = daysThrough(date);
    return {days - 1, leapYearDays - isLeapYear(UnpackDate(date).year)};
}

/// 0 for 1927; any packed date has one below 128.
int yearIndex(PackedDate date)
{
    return date >> 9;
}

double SegmentInterest(int days, double amount, double multiplier, double annual)
{
    return amount * annual * days * multiplier / 3650000;
}

double SegmentInterestLeap(int commonYearDays, int leapYearDays, double amount, double multiplier,
                           double annual)
{
    const double yearly = amount * annual * multiplier;
    return yearly * commonYearDays / 3650000 + yearly * leapYearDays / 3660000;
}

int daysOf(const Breaks::Period &period)
{
    return dayNumber(UnpackDate(period.last)) - dayNumber(UnpackDate(period.first)) + 1;
}

/// The part of the period that lies in one segment.
struct Piece {
    PackedDate first;
    PackedDate last;
    int days;
    int commonYearDays;
    int leapYearDays;
    double rate;
};

Interest period(PackedDate first, PackedDate last, double amount)
{
    Interest result;
    result.amount = amount;
    result.first = first;
    result.last = last;
    return result;
}

/// From a date through the day before another; one day when they are the same.
Interest periodBefore(PackedDate from, PackedDate to, double amount)
{
    return period(from, from == to ? to : DateMinusDays(to, 1), amount);
}

/// Sums of rounded pieces; rounding them once more changes no grosz, but takes away what adding
/// doubles leaves behind.
void roundSums(Interest &result)
{
    result.total = RoundKwota(result.total);
    result.netInterest = RoundKwota(result.netInterest);
    result.excludedInterest = RoundKwota(result.excludedInterest);
}

/// Pieces before the first grosz of interest are left out.
void addRow(Interest &result, const Piece &piece, double interest)
{
    if (result.total != 0)
        result.rows.push_back({piece.first, piece.last, piece.days, -1, piece.rate, interest});
}

} // namespace

Breaks::Breaks(std::vector<Period> periods)
{
    for (Period &period : periods) {
        if (period.first > period.last)
            std::swap(period.first, period.last);
    }
    std::sort(periods.begin(), periods.end(),
              [](const Period &a, const Period &b) { return a.first < b.first; });
    for (const Period &period : periods) {
        if (period.first == 0)
            continue;
        if (!periods_.empty() && DateMinusDays(period.first, 1) <= periods_.back().last)
            periods_.back().last = std::max(periods_.back().last, period.last);
        else
            periods_.push_back(period);
    }
    int days = 0;
    for (const Period &period : periods_) {
        daysBefore_.push_back(days);
        days += daysOf(period);
    }
}

int Breaks::daysThrough(PackedDate date) const
{
    const auto next =
        std::upper_bound(periods_.begin(), periods_.end(), date,
                         [](PackedDate d, const Period &period) { return d < period.first; });
    if (next == periods_.begin())
        return 0;
    const Period &period = *(next - 1);
    return daysBefore_[next - 1 - periods_.begin()] +
           daysOf({period.first, std::min(date, period.last)});
}

int Breaks::ExcludedDays(PackedDate first, PackedDate last) const
{
    return first > last ? 0 : daysThrough(last) - daysThrough(DateMinusDays(first, 1));
}

int Breaks::excludedLeapYearDays(PackedDate first, PackedDate last) const
{
    int days = 0;
    for (const Period &period : periods_) {
        const PackedDate from = std::max(first, period.first);
        const PackedDate to = std::min(last, period.last);
        if (from <= to)
            days += ::daysThrough(to).leapYearDays - daysBefore(from).leapYearDays;
    }
    return days;
}

QString Interest::dayText() const
{
    return u"%1[%2+%3]"_s.arg(days).arg(commonYearDays).arg(leapYearDays);
}

double InterestRates::Segment::daily() const
{
    return std::round(annual / 365 * 1e7) / 1e7;
}

InterestRates::InterestRates(std::vector<RateRow> rows)
{
    std::erase_if(rows, [](const RateRow &row) { return row.from == 0; });
    std::stable_sort(rows.begin(), rows.end(),
                     [](const RateRow &a, const RateRow &b) { return a.from < b.from; });
    segments_.reserve(rows.size());
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto [from, annual] = rows[i];
        const bool isLast = i + 1 == rows.size();
        const PackedDate last = isLast ? MaxPackedDate() : DateMinusDays(rows[i + 1].from, 1);
        if (from <= last)
            segments_.push_back({from, last, annual, daysThrough(last)});
    }
    for (const Segment &segment : segments_)
        ++firstOfYear_[yearIndex(segment.last) + 1];
    std::partial_sum(firstOfYear_.begin(), firstOfYear_.end(), firstOfYear_.begin());
}

InterestRates InterestRates::fixed(double annual)
{
    if (annual == 0)
        return {};
    return InterestRates({{PackDate(DateBaseYear, 1, 1), annual}});
}

/// The first segment that ends on a day or later: the one that holds it, or the first of all.
const InterestRates::Segment *InterestRates::segmentFrom(PackedDate day) const
{
    const int year = yearIndex(day);
    return std::lower_bound(segments_.data() + firstOfYear_[year],
                            segments_.data() + firstOfYear_[year + 1], day,
                            [](const Segment &segment, PackedDate d) { return segment.last < d; });
}

const InterestRates::Segment *InterestRates::RateForDate(PackedDate date) const
{
    if (segments_.empty() || date < segments_.front().first || date > MaxPackedDate())
        return nullptr;
    return segmentFrom(date);
}

/// Gives the pieces of the period, each at one rate, to `charge` in their order. After the cut-off
/// date no rate changes; where it lies before the first rate, that one counts.
template <typename Charge>
void InterestRates::walk(PackedDate first, PackedDate last, PackedDate cutoff, Charge charge) const
{
    last = std::min(last, MaxPackedDate());
    const Segment *segment = segmentFrom(std::min(first, cutoff));
    if (first == 0 || first > last || segments_.empty() || segment->first > last)
        return;

    if (first <= cutoff)
        first = std::max(first, segment->first);
    DayCount before = daysBefore(first);
    const DayCount throughLast = daysThrough(last);
    for (;;) {
        const bool isFrozen = first > cutoff || segment->last > cutoff;
        const bool isLastPiece = isFrozen || segment->last >= last;
        const DayCount through = isLastPiece ? throughLast : segment->through;
        if (segment->annual != 0) {
            const int days = through.days - before.days;
            const int leapYearDays = through.leapYearDays - before.leapYearDays;
            charge(Piece{first, isLastPiece ? last : segment->last, days, days - leapYearDays,
                         leapYearDays, segment->annual});
        }
        if (isLastPiece)
            return;
        before = through;
        if (segment->last == cutoff) {
            first = NextDay(cutoff); // at the same rate, but a piece of its own
        } else {
            ++segment;
            first = segment->first;
        }
    }
}

/// The same for an interest with its breakdown, which counts the pieces and their days.
template <typename Charge>
void InterestRates::breakDown(Interest &result, PackedDate cutoff, Charge charge) const
{
    const Segment *firstSegment = segmentFrom(std::min(result.first, cutoff));
    const Segment *lastSegment = segmentFrom(std::min(result.last, MaxPackedDate()));
    if (firstSegment < lastSegment)
        result.rows.reserve(lastSegment - firstSegment + 1);
    walk(result.first, result.last, cutoff, [&](const Piece &piece) {
        ++result.segments;
        result.days += piece.days;
        result.commonYearDays += piece.commonYearDays;
        result.leapYearDays += piece.leapYearDays;
        charge(piece);
    });
}

Interest InterestRates::CalcInterestMult(PackedDate from, PackedDate to, double amount,
                                         double multiplier) const
{
    Interest result = period(NextDay(from), to, amount);
    breakDown(result, MaxPackedDate(), [&](const Piece &piece) {
        const double interest =
            RoundKwota(SegmentInterest(piece.days, amount, multiplier, piece.rate));
        result.total += interest;
        addRow(result, piece, interest);
    });
    roundSums(result);
    return result;
}

Interest InterestRates::CalcInterestCutoff(PackedDate from, PackedDate to, PackedDate cutoff,
                                           double amount, double multiplier) const
{
    Interest result = periodBefore(from, to, amount);
    breakDown(result, cutoff, [&](const Piece &piece) {
        const double interest =
            RoundKwota(SegmentInterest(piece.days, amount, multiplier, piece.rate));
        result.total += interest;
        addRow(result, piece, interest);
        result.averageRate = piece.rate;
    });
    roundSums(result);
    if (result.segments > 1 && amount > leastAmount)
        result.averageRate = RoundKwota(36500 * result.total / (result.days * amount));
    return result;
}

Interest InterestRates::CalcCreditInterest(PackedDate from, PackedDate to, PackedDate cutoff,
                                           double amount, double multiplier, double margin) const
{
    Interest result = periodBefore(from, to, amount);
    breakDown(result, cutoff, [&](const Piece &piece) {
        const double interest = SegmentInterestLeap(piece.commonYearDays, piece.leapYearDays,
                                                    amount, multiplier, piece.rate + margin);
        result.total += interest;
        addRow(result, piece, interest);
        result.averageRate = piece.rate + margin;
    });
    if (result.segments > 1)
        result.averageRate =
            EffectiveAnnualRate(result.commonYearDays, result.leapYearDays, amount, result.total);
    return result;
}

Interest InterestRates::CalcInterestLeap(PackedDate from, PackedDate to, double amount,
                                         double multiplier) const
{
    Interest result = period(NextDay(from), to, amount);
    breakDown(result, MaxPackedDate(), [&](const Piece &piece) {
        const double interest = SegmentInterestLeap(piece.commonYearDays, piece.leapYearDays,
                                                    amount, multiplier, piece.rate);
        result.total += RoundKwota(interest);
        addRow(result, piece, interest);
        result.averageRate = piece.rate;
    });
    roundSums(result);
    if (result.segments > 1)
        result.averageRate =
            EffectiveAnnualRate(result.commonYearDays, result.leapYearDays, amount, result.total);
    return result;
}

Interest InterestRates::CalcInterestByType(PackedDate from, PackedDate to, double amount,
                                           double multiplier, DebtType type) const
{
    if (type == DebtType::Credit)
        return CalcCreditInterest(from, to, MaxPackedDate(), amount, multiplier, 0);
    return CalcInterestLeap(from, to, amount, multiplier);
}

/// Charges each piece as a whole, for its breaks and for the other days.
template <typename InterestOf>
Interest InterestRates::withoutBreaks(Interest result, const Breaks &breaks,
                                      InterestOf interestOf) const
{
    breakDown(result, MaxPackedDate(), [&](const Piece &piece) {
        const int excluded = breaks.ExcludedDays(piece.first, piece.last);
        const int excludedLeap = breaks.excludedLeapYearDays(piece.first, piece.last);
        const int excludedCommon = excluded - excludedLeap;
        const double net = RoundKwota(interestOf(piece.commonYearDays - excludedCommon,
                                                 piece.leapYearDays - excludedLeap, piece.rate));
        result.total +=
            RoundKwota(interestOf(piece.commonYearDays, piece.leapYearDays, piece.rate));
        result.excludedDays += excluded;
        result.excludedInterest += RoundKwota(interestOf(excludedCommon, excludedLeap, piece.rate));
        result.netInterest += net;
        result.rows.push_back(
            {piece.first, piece.last, piece.days - excluded, piece.days, piece.rate, net});
    });
    roundSums(result);
    return result;
}

Interest InterestRates::CalcInterestBreaks(PackedDate from, PackedDate to, double amount,
                                           double multiplier, const Breaks &breaks) const
{
    return withoutBreaks(period(NextDay(from), to, amount), breaks,
                         [&](int commonYearDays, int leapYearDays, double rate) {
                             return SegmentInterest(commonYearDays + leapYearDays, amount,
                                                    multiplier, rate);
                         });
}

Interest InterestRates::CalcInterestLeapBreaks(PackedDate from, PackedDate to, double amount,
                                               double multiplier, const Breaks &breaks) const
{
    return withoutBreaks(period(NextDay(from), to, amount), breaks,
                         [&](int commonYearDays, int leapYearDays, double rate) {
                             return SegmentInterestLeap(commonYearDays, leapYearDays, amount,
                                                        multiplier, rate);
                         });
}

Interest InterestRates::CalcInterestLOP(PackedDate from, PackedDate to, double amount,
                                        const Breaks &breaks) const
{
    Interest result = period(NextDay(from), to, amount);
    breakDown(result, MaxPackedDate(), [&](const Piece &piece) {
        const int excludedDays = breaks.ExcludedDays(piece.first, piece.last);
        const double gross = SegmentInterest(piece.days, amount, 100, piece.rate);
        const double excluded = SegmentInterest(excludedDays, amount, 100, piece.rate);
        result.total += RoundKwota(gross);
        result.excludedDays += excludedDays;
        result.excludedInterest += RoundKwota(excluded);
        result.netInterest += RoundKwota(gross - excluded);
        if (result.total == 0)
            return;
        result.rows.push_back({piece.first, piece.last, piece.days, piece.days, piece.rate, gross});
        result.excludedRows.push_back(
            {piece.first, piece.last, excludedDays, piece.days, piece.rate, excluded});
    });
    roundSums(result);
    return result;
}

InterestSum InterestRates::sumOfInterest(PackedDate from, PackedDate to, double amount,
                                         const Breaks &breaks) const
{
    InterestSum sum;
    walk(NextDay(from), to, MaxPackedDate(), [&](const Piece &piece) {
        const int excludedDays =
            breaks.isEmpty() ? 0 : breaks.ExcludedDays(piece.first, piece.last);
        const double gross = SegmentInterest(piece.days, amount, 100, piece.rate);
        const double excluded = SegmentInterest(excludedDays, amount, 100, piece.rate);
        sum.interest += RoundKwota(gross - excluded);
        sum.days += piece.days - excludedDays;
    });
    sum.interest = RoundKwota(sum.interest);
    return sum;
}

double EffectiveAnnualRate(int commonYearDays, int leapYearDays, double amount, double interest)
{
    const double years = commonYearDays / 36500.0 + leapYearDays / 36600.0;
    return years > 0 && amount > 0 ? interest / (amount * years) : 0;
}

double RoundTaxInterest(PackedDate date, double interest)
{
    const int minimum = date < PackDate(2014, 2, 1) ? 660 : 870; // grosze
    return Grosze(interest) > minimum ? RoundToUnit(interest, 1) : 0;
}
