// Interest on an amount over a period. Settlements, schedules, printouts and the quick calculator
// compute here: the rates in force are a sorted list of segments, every way of charging them is one
// walk over that list, and each gives its result with its breakdown as a value.
#pragma once

#include "core/dates.h"

#include <QString>

#include <array>
#include <vector>

/// A row of a rate table: from a day on, until the next row's, a yearly rate in percent.
struct RateRow {
    PackedDate from = 0;
    double annual = 0;
    bool operator==(const RateRow &) const = default;
};

/// Periods in which no interest accrues, their first and last days included.
class Breaks
{
public:
    struct Period {
        PackedDate first = 0;
        PackedDate last = 0;
        bool operator==(const Period &) const = default;
    };

    Breaks() = default;
    /// In any order; what overlaps or touches becomes one period, so that no day counts twice. The
    /// two dates of a period may be swapped; without both it is none.
    explicit Breaks(std::vector<Period> periods);

    const std::vector<Period> &periods() const { return periods_; }
    bool isEmpty() const { return periods_.empty(); }
    int ExcludedDays(PackedDate first, PackedDate last) const;
    /// Those of them that lie in leap years.
    int excludedLeapYearDays(PackedDate first, PackedDate last) const;

private:
    /// All days of the periods up to a date.
    int daysThrough(PackedDate date) const;

    std::vector<Period> periods_;
    std::vector<int> daysBefore_; ///< in all periods before each, in step with them
};

/// A line of a breakdown: days of the period that were charged at one rate.
struct InterestRow {
    PackedDate first = 0;
    PackedDate last = 0;
    int days = 0;
    int segmentDays = -1; ///< with breaks: the days from first to last; without them -1
    double rate = 0;      ///< yearly, in percent, as the table has it
    double interest = 0;
    bool operator==(const InterestRow &) const = default;
};

struct Interest {
    double amount = 0;
    PackedDate first = 0; ///< the first and the last day that were to bear interest
    PackedDate last = 0;
    double total = 0;
    double averageRate = 0; ///< yearly, in percent; not with CalcInterest and not with breaks
    int segments = 0;       ///< how many pieces at one rate each
    int days = 0;
    int commonYearDays = 0; ///< of these days, those in years of 365 days
    int leapYearDays = 0;
    // Only with breaks. `total` and `days` are those without regard to them.
    double netInterest = 0;
    double excludedInterest = 0;
    int excludedDays = 0;
    std::vector<InterestRow> rows;
    std::vector<InterestRow> excludedRows; ///< of CalcInterestLOP, in step with `rows`

    /// "91[31+60]": all days, those in common years and those in leap years.
    QString dayText() const;
};

/// Interest without its breakdown.
struct InterestSum {
    double interest = 0;
    int days = 0;
    bool operator==(const InterestSum &) const = default;
};

enum class DebtType { Arrears = 1, Credit = 2 };

/// Yearly rates over time. Without any, or before the first, there is no interest.
class InterestRates
{
public:
    struct DayCount {
        int days = 0;
        int leapYearDays = 0;
    };
    /// A rate, and the days through which it is in force.
    struct Segment {
        PackedDate first = 0;
        PackedDate last = 0;
        double annual = 0;
        DayCount through; ///< all days up to the last: what lies between two dates is a subtraction
        /// Percent for a day, with the 7 decimals that are shown of it.
        double daily() const;
    };

    InterestRates() = default;
    /// Rows in any order; of two for the same day the later one counts.
    explicit InterestRates(std::vector<RateRow> rows);
    /// One rate for all days; none when it is 0.
    static InterestRates fixed(double annual);

    const std::vector<Segment> &segments() const { return segments_; }
    /// The segment that holds a day, or none.
    const Segment *RateForDate(PackedDate date) const;

    // The ways of charging. They differ in the days that bear interest, in the length of a year, in
    // what is rounded and in the rows that are kept. The multiplier scales the rates: 100 charges
    // them as they are, 50 by half. Days before the first rate, and days at a rate of 0, bear none.

    /// From the day after `from` through `to`; a year has 365 days; each piece is rounded.
    Interest CalcInterest(PackedDate from, PackedDate to, double amount) const
    {
        return CalcInterestMult(from, to, amount, 100);
    }
    Interest CalcInterestMult(PackedDate from, PackedDate to, double amount,
                              double multiplier) const;

    /// From `from` through the day before `to`, and one day when they are the same; a year has 365
    /// days; each piece is rounded. The rate of the cut-off date stays in force after it.
    Interest CalcInterestCutoff(PackedDate from, PackedDate to, PackedDate cutoff, double amount,
                                double multiplier) const;

    /// The days and the cut-off as above, at the rate plus a margin; days in leap years are 366ths
    /// of a year; nothing is rounded.
    Interest CalcCreditInterest(PackedDate from, PackedDate to, PackedDate cutoff, double amount,
                                double multiplier, double margin) const;

    /// From the day after `from` through `to`; days in leap years are 366ths of a year; pieces are
    /// rounded in the total but not in the breakdown.
    Interest CalcInterestLeap(PackedDate from, PackedDate to, double amount,
                              double multiplier) const;

    /// Arrears with CalcInterestLeap, credits with CalcCreditInterest without margin and cut-off.
    Interest CalcInterestByType(PackedDate from, PackedDate to, double amount, double multiplier,
                                DebtType type) const;

    /// As CalcInterestMult; the breakdown shows for every piece, also one without interest, the
    /// days outside the breaks and their interest.
    Interest CalcInterestBreaks(PackedDate from, PackedDate to, double amount, double multiplier,
                                const Breaks &breaks) const;
    /// The same, but days in leap years are 366ths of a year, as with CalcInterestLeap.
    Interest CalcInterestLeapBreaks(PackedDate from, PackedDate to, double amount,
                                    double multiplier, const Breaks &breaks) const;

    /// As CalcInterest; the breakdown shows the whole pieces, and a second one what the breaks take
    /// away from each, both before rounding.
    Interest CalcInterestLOP(PackedDate from, PackedDate to, double amount,
                             const Breaks &breaks) const;

    /// What CalcInterest gives or, with breaks, the net interest and days of CalcInterestLOP, for
    /// settlements, which ask for it once for every receivable and payment.
    InterestSum sumOfInterest(PackedDate from, PackedDate to, double amount,
                              const Breaks &breaks) const;

private:
    const Segment *segmentFrom(PackedDate day) const;
    template <typename Charge>
    void walk(PackedDate first, PackedDate last, PackedDate cutoff, Charge charge) const;
    template <typename Charge>
    void breakDown(Interest &result, PackedDate cutoff, Charge charge) const;
    template <typename InterestOf>
    Interest withoutBreaks(Interest result, const Breaks &breaks, InterestOf interestOf) const;

    std::vector<Segment> segments_;
    /// For each year the first segment that ends in it or later, so that a search is short.
    std::array<int, LastPackedYear - DateBaseYear + 2> firstOfYear_ = {};
};

/// The yearly rate, in percent, at which an amount bears that interest in so many days.
double EffectiveAnnualRate(int commonYearDays, int leapYearDays, double amount, double interest);

/// Interest on taxes is charged in whole złote, and only above 8.70 zł, before 2014.02.01
/// above 6.60. The date is the last day of the interest.
double RoundTaxInterest(PackedDate date, double interest);
