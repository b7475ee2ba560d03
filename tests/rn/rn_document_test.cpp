#include "harness/harness.h"
#include "rn/report_sums.h"
#include "rn/transcript.h"

using namespace Qt::StringLiterals;

class RnDocumentTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void hasData()
    {
        RnDocument document;
        QVERIFY(!HasData(document));
        document.receivables.resize(1);
        document.receivables[0].kwtN = 0.01;
        QVERIFY(!HasData(document));
        document.receivables[0].TerZ = PackDate(2024, 1, 31);
        QVERIFY(HasData(document));
        std::swap(document.receivables[0].kwtN, document.receivables[0].OdsP);
        QVERIFY(HasData(document));
        document.receivables = {{}, {}};
        QVERIFY(HasData(document));
    }

    /// Columns that the code doesn't have lose what was typed; marks stay.
    void preparing_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<double>("writtenOff");
        QTest::addColumn<double>("refunded");
        QTest::newRow("neither") << u"US1K00"_s << 0.0 << 0.0;
        QTest::newRow("write-offs") << u"US1K40"_s << 5.0 << 0.0;
        QTest::newRow("refunds") << u"US1K80"_s << 0.0 << 7.0;
        QTest::newRow("both") << u"US1KC0"_s << 5.0 << 7.0;
    }
    void preparing()
    {
        RnDocument document;
        QFETCH(QString, code);
        document.header.KWF = code;
        Receivable owed;
        owed.OpisN = u"<KU>"_s;
        owed.kwtODP = 5;
        owed.result.principalDue = 100;
        owed.ZAZ = true;
        document.receivables = {owed};
        Payment paid;
        paid.kwtZwrt = 7;
        paid.result.principal = 100;
        paid.ZAZ = true;
        document.payments = {paid};
        PrepareCalc(document);
        QTEST(document.receivables[0].kwtODP, "writtenOff");
        QTEST(document.payments[0].kwtZwrt, "refunded");
        QCOMPARE(document.receivables[0].kpr, 420);
        QCOMPARE(document.receivables[0].result, ReceivableResult());
        QCOMPARE(document.payments[0].result, PaymentResult());
        QVERIFY(document.receivables[0].ZAZ && document.payments[0].ZAZ);
    }

    void totalsAndReportSums()
    {
        const Transcript::Case test =
            Transcript::read(u"# a year\n"
                             "document US4K50 2023.12.31 at 2000.01.01=12\n"
                             "owed 1200.00 2023.01.31 \"\" written-off=200.00 on=2023.01.31\n"
                             "owed 11.60 2023.02.28 \"<KU>\"\n"
                             "owed 500.00 2023.12.31 \"\"\n"
                             "owed 700.00 2023.03.31 \"\" excluded\n"
                             "paid 311.60 2023.06.30 \"\"\n"
                             "paid 20.00 2023.12.31 \"<KU>\"\n"_s)
                .first();
        const RnDocument settled = settle(test.document, test.date, test.rates).document;

        const DocumentTotals totals = CalcTotals(settled);
        QCOMPARE(totals.principal, 1500.0);
        QCOMPARE(totals.principalDue, 1249.32);
        QCOMPARE(totals.interestDue, 45.33);
        QCOMPARE(totals.costsDue, 0.0);
        QCOMPARE(totals.period, u"2023.01 - 2023.12"_s);

        const ReportSums sums = CalcReportSums(settled, test.date);
        QCOMPARE(sums.principal, (DebCredAcc{2, 250.68, 1700}));
        QCOMPARE(sums.interest, (DebCredAcc{2, 49.32, 94.65}));
        QCOMPARE(sums.costs, (DebCredAcc{1, 11.6, 11.6}));
        // What is due on the day itself is not overdue.
        QCOMPARE(sums.overdue, (DebCredAcc{1, 45.33, 749.32}));
        QCOMPARE(sums.overdueBP, (DebCredAcc{1, 0, 449.6}));
        QCOMPARE(sums.payments, (DebCredAcc{2, 311.6, 331.6}));
        QCOMPARE(sums.overpayments, (DebCredAcc{2, 20, 0}));
    }

    void periodOfRowsWithADate()
    {
        RnDocument document;
        document.receivables.resize(2);
        QCOMPARE(CalcTotals(document).period, QString());
        document.receivables[1].TerZ = PackDate(2024, 1, 31);
        QCOMPARE(CalcTotals(document).period, u"2024.01 - 2024.01"_s);
    }

    void fundShares_data()
    {
        QTest::addColumn<double>("amount");
        QTest::addColumn<FundShares>("shares");
        QTest::newRow("less than a grosz") << 0.00999 << FundShares{};
        QTest::newRow("two grosze") << 0.02 << FundShares{0.02, 0, 0};
        QTest::newRow("rounded fifths") << 100.01 << FundShares{60.01, 20, 20};
    }
    void fundShares()
    {
        QFETCH(const double, amount);
        QTEST(SplitFundShares(u"", 0, PackDate(2015, 9, 17), amount), "shares");
    }
    void lastFundPayment()
    {
        const FundShares paid = {120, 80, 0};
        const FundShares receivable = {600, 200, 200};
        const FundShares before = {500, 150, 150};
        QCOMPARE(closeFundShares(paid, receivable, before), (FundShares{100, 50, 50}));
        QCOMPARE(closeLateFundShares(paid, receivable, before), (FundShares{100, 100, 0}));
        QCOMPARE(closeLateFundShares(paid, {800, 200, 0}, before), paid);
        QCOMPARE(closeFundShares({120, 81, 0}, receivable, before), (FundShares{120, 81, 0}));
    }
};

ADD_TESTS(RnDocumentTest)

#include "rn_document_test.moc"
