// Settlements ask for interest without its breakdown; it must be what the breakdowns add up to.
#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rates/interest.h"

#include <random>

class InterestSumTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void agreesWithBreakdowns()
    {
        std::mt19937 random(1);
        const auto date = [&] { return PackDate(1985 + random() % 45, 1 + random() % 12, 15); };
        const InterestRates rates(builtInRates(InterestKind::US));
        for (int i = 0; i < 3000; ++i) {
            const PackedDate from = date();
            const PackedDate to = DateAddDays(date(), random() % 3);
            const double amount = double(random() % 1000000) / 100;
            const Breaks breaks({{date(), date()}, {date(), date()}, {date(), date()}});
            const Interest plain = rates.CalcInterest(from, to, amount);
            const Interest broken = rates.CalcInterestLOP(from, to, amount, breaks);
            QCOMPARE(rates.sumOfInterest(from, to, amount, Breaks()),
                     (InterestSum{plain.total, plain.days}));
            QCOMPARE(rates.sumOfInterest(from, to, amount, breaks),
                     (InterestSum{broken.netInterest, broken.days - broken.excludedDays}));
        }
    }
};

ADD_TESTS(InterestSumTest)

#include "interest_sum_test.moc"
