#include "harness/harness.h"
#include "rn/transcript.h"

using namespace Qt::StringLiterals;

class SettlementTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void transcript_data()
    {
        QTest::addColumn<int>("number");
        cases_ = Transcript::read(QString::fromUtf8(testData("settlements.txt")));
        for (int i = 0; i < cases_.size(); ++i)
            QTest::newRow(qPrintable(cases_[i].title)) << i;
    }
    void transcript()
    {
        QFETCH(const int, number);
        const Transcript::Case &test = cases_[number];
        const Settlement settlement = settle(test.document, test.date, test.rates);
        QCOMPARE(Transcript::results(settlement).join(u'\n'), test.expected.join(u'\n'));
    }

private:
    QList<Transcript::Case> cases_;
};

ADD_TESTS(SettlementTest)

#include "settlement_test.moc"
