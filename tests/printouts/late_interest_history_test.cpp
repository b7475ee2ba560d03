#include "harness/harness.h"
#include "printouts/windows/late_interest_history.h"

using namespace Qt::StringLiterals;

/// See data/late_interest_history.txt.
class LateInterestHistoryTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void tellsPeriodByPeriod()
    {
        constexpr PackedDate due = PackDate(2023, 1, 31);
        constexpr PackedDate date = PackDate(2023, 12, 31);
        const LateInterest unpaid{
            .amount = 1000,
            .from = due,
            .to = date,
            .parts = {{{}, 1000, due, date}},
            .terms = {InterestRates({{PackDate(2020, 1, 1), 12}, {PackDate(2023, 7, 1), 8}}), {}},
            .rates = u"Odsetki ustawowe za opóźnienie"_s};
        LateInterest withBreaks = unpaid;
        withBreaks.amount = withBreaks.parts[0].amount = 23456789;
        withBreaks.terms.breaks =
            Breaks({{PackDate(2023, 3, 1), PackDate(2023, 3, 31)}, {PackDate(2023, 7, 1), date}});
        LateInterest tax = unpaid;
        tax.terms.tax = true;
        tax.charged = 90;
        LateInterest paid = unpaid;
        paid.parts = {{u"Zapłacone 2023.03.15"_s, 292.36, due, PackDate(2023, 3, 15)},
                      {u"Zapłacone 2023.09.01"_s, 707.64, due, PackDate(2023, 9, 1)}};
        paid.initial = 12;
        LateInterest withoutInterest = unpaid;
        withoutInterest.parts.clear();

        QStringList lines;
        for (const LateInterest &interest : {unpaid, withBreaks, tax, paid, withoutInterest})
            lines += lateInterestHistory(interest);
        QCOMPARE(lines,
                 QString::fromUtf8(testData("late_interest_history.txt")).trimmed().split(u'\n'));
    }
};

ADD_TESTS(LateInterestHistoryTest)
#include "late_interest_history_test.moc"
