#include "harness/harness.h"
#include "rn/windows/interest_history.h"

using namespace Qt::StringLiterals;

/// See data/interest_history.txt.
class InterestHistoryTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void tellsPeriodByPeriod()
    {
        const InterestRates rates({{PackDate(2020, 1, 1), 12}, {PackDate(2023, 7, 1), 8}});
        const QString name = u"Odsetki ustawowe za opóźnienie"_s;
        const PackedDate due = PackDate(2023, 1, 31);
        const PackedDate date = PackDate(2023, 12, 31);
        const Breaks breaks(
            {{PackDate(2023, 3, 1), PackDate(2023, 3, 31)}, {PackDate(2023, 7, 1), date}});
        const QStringList texts = interestHistory({1000, due, date}, rates, name, {}) +
                                  interestHistory({100000, due, date}, rates, name, breaks) +
                                  interestHistory({1000, due, date, true}, rates, name, {});
        QCOMPARE(texts, QString::fromUtf8(testData("interest_history.txt")).trimmed().split(u'\n'));
    }
};

ADD_TESTS(InterestHistoryTest)
#include "interest_history_test.moc"
