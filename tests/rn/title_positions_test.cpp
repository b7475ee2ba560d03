#include "core/money.h"
#include "harness/harness.h"
#include "rn/random_documents.h"
#include "rn/title_claims.h"
#include "rn/title_issue.h"
#include "rn/title_positions.h"
#include "rn/typed_rows.h"

using namespace Qt::StringLiterals;

/// An authority that computes the interest anew comes to what the title states.
class TitlePositionsTest : public QObject
{
    Q_OBJECT

    const InterestRates rates_{{{PackDate(2010, 1, 1), 8}, {PackDate(2018, 1, 1), 11.25}}};

private Q_SLOTS:
    /// 1 000.00 due on 30 April 2015 bears 80.00 a year, until 2018. The title is of 30 April 2017.
    void interestRunsFromTheDayThatGivesIt_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<double>("paid"); // on 30 April 2016, after 80.22
        QTest::addColumn<QString>("start");
        QTest::addColumn<double>("interest"); // from then on
        QTest::addColumn<bool>("givesWhatIsDue");
        const auto add = [](const char *name, const QString &code, double paid,
                            const QString &start, double interest, bool givesWhatIsDue = true) {
            QTest::newRow(name) << code << paid << start << interest << givesWhatIsDue;
        };
        add("in proportion", u"US1K00"_s, 540.11, u"2015.05.01"_s, 80.11);
        add("interest first", u"US2K00"_s, 80.22, u"2016.05.01"_s, 80);
        add("interest first, and principal", u"US2K00"_s, 580.22, u"2016.05.01"_s, 40);
        add("less than the interest", u"US2K00"_s, 60, u"2016.05.01"_s, 80, false);
        add("much less", u"US2K00"_s, 20, u"2015.05.01"_s, 160.22, false);
        add("on taxes", u"PZ1K00"_s, 540, u"2015.05.01"_s, 80);
        add("on taxes, interest alone", u"PZ1K00"_s, -80, u"2016.05.01"_s, 80);
    }
    void interestRunsFromTheDayThatGivesIt()
    {
        QFETCH(QString, code);
        QFETCH(double, paid);
        RnDocument document;
        document.header = {code, u"Nowak"_s, PackDate(2017, 4, 30), 0, 0};
        document.receivables = {owed(1000, PackDate(2015, 4, 30))};
        document.payments = {
            ::paid(std::abs(paid), PackDate(2016, 4, 30), paid < 0 ? u"<OD>"_s : QString())};
        const Settlement settled = settle(document, document.header.DtBr, rates_);
        const InterestStart start =
            interestStartOf(settled.document.receivables[0], settled.document, settled.terms);
        QTEST(DateToText(start.day), "start");
        QTEST(start.interest, "interest");
        QTEST(start.givesWhatIsDue, "givesWhatIsDue");
    }

    /// Who pays each month leaves some grosze between what is due and what one computes anew.
    void roundingOfManyPaymentsIsNoFault()
    {
        const PackedDate dueDate = PackDate(2015, 4, 30);
        std::vector<RateRow> rates;
        for (int month = 0; month < 24; month += 2)
            rates.push_back({DateAddMonths(NextDay(dueDate), month), 8 + month / 4.0});
        RnDocument document;
        document.header = {u"US1K00"_s, u"Nowak"_s, PackDate(2017, 4, 30), 0, 0};
        document.receivables.resize(1);
        document.receivables[0].kwtN = 1000;
        document.receivables[0].TerZ = dueDate;
        for (int month = 1; month <= 20; ++month) {
            Payment &payment = document.payments.emplace_back();
            payment.kwtWpl = 24;
            payment.dtWpl = DateAddMonths(dueDate, month);
        }
        const Settlement settled = settle(document, document.header.DtBr, InterestRates(rates));
        const Receivable &row = settled.document.receivables[0];
        const InterestStart start = interestStartOf(row, settled.document, settled.terms);
        QCOMPARE(RoundKwota(std::abs(start.interest - row.result.interestDue)), 0.04);
        QCOMPARE(start.day, NextDay(dueDate));
        QVERIFY(start.givesWhatIsDue);
    }

    /// Whatever was paid before the title or since.
    void positionsAreFoundAgain()
    {
        RandomDocuments documents(20261225);
        const PackedDate day = PackDate(2020, 6, 30);
        int sinceAPayment = 0;
        for (int i = 0; i < 2000; ++i) {
            RnDocument document = documents.next(u"US%1K"_s.arg(i % 5));
            document.header.DtBr = day;
            const Settlement settled = settle(document, day, rates_);
            const std::optional<_TW1> title = newTitle(basisOf({}, settled)).title;
            if (!title)
                continue;
            std::vector<int> rows;
            for (const TitleClaim &claim : claimsOf(settled.document, true)) {
                const Receivable &row = claim.receivable;
                rows.push_back(int(&row - settled.document.receivables.data()) + 1);
                sinceAPayment += title->Positions[rows.size() - 1].interestFrom > NextDay(row.TerZ);
            }
            document.header.DtBr = PackDate(2024, 6, 30);
            QCOMPARE(receivablesOf(*title, settle(document, document.header.DtBr, rates_)), rows);
        }
        QVERIFY(sinceAPayment > 100);
    }

    /// Of a receivable whose due date was corrected, only a typed period is lost.
    void onlyTypedPeriodsAreMissed()
    {
        RnDocument document;
        document.header = {u"US1K00"_s, u"Nowak"_s, PackDate(2020, 6, 30), 0, 0};
        document.receivables = {owed(1200, PackDate(2019, 3, 31))};
        _TW1 before = *newTitle(basisOf({}, settle(document, document.header.DtBr, rates_))).title;
        document.receivables[0].TerZ = PackDate(2019, 5, 31);
        const Settlement settled = settle(document, document.header.DtBr, rates_);
        _TW1 title = *newTitle(basisOf({}, settled)).title;
        QCOMPARE(keepPeriods(title, before, settled).lost, QStringList());
        QCOMPARE(title.Positions[0].periodFrom, PackDate(2019, 5, 31));
        before.Positions[0].periodFrom = PackDate(2019, 3, 1);
        QCOMPARE(keepPeriods(title, before, settled).lost.size(), 1);
    }

    /// Interest on both receivables runs since one payment, so that no day tells the old due date.
    /// The next payment leaves the first with an amount that is nearer to the second's.
    void aPeriodOfACorrectedDueDateIsTold()
    {
        RnDocument document;
        document.header.KWF = u"US2K00"_s;
        document.receivables = {owed(1000, PackDate(2024, 1, 15)), owed(834, PackDate(2024, 2, 2))};
        document.payments = {paid(292, PackDate(2024, 3, 1))};
        const auto settledOn = [&](PackedDate day) {
            document.header.DtBr = day;
            return settle(document, day, rates_);
        };
        const _TW1 before = *newTitle(basisOf({}, settledOn(PackDate(2024, 3, 1)))).title;
        document.receivables[0].TerZ = PackDate(2024, 1, 5);
        const Settlement settled = settledOn(PackDate(2024, 4, 2));
        _TW1 title = *newTitle(basisOf({}, settled)).title;
        const KeptPeriods periods = keepPeriods(title, before, settled);
        QCOMPARE(periods.lost, QStringList());
        QCOMPARE(periods.doubtful.size(), 1);
        QVERIFY2(periods.doubtful[0].contains(u"2024.01.15, a z terminu zapłaty wynika 2024.01.05"),
                 qPrintable(periods.doubtful[0]));
        document.payments.push_back(paid(359.28, PackDate(2024, 4, 2)));
        QCOMPARE(receivablesOf(title, settledOn(PackDate(2024, 4, 2))), (std::vector{1, 2}));
    }

    /// In civil law, where positions have no period, and a payment of before the title came in
    /// late.
    void whatWasPaidLateIsFoundAgain_data()
    {
        QTest::addColumn<Receivable>("first");
        QTest::addColumn<Receivable>("second");
        QTest::addColumn<double>("paid");
        const PackedDate march = PackDate(2019, 3, 31);
        QTest::newRow("without interest, before another")
            << owed(1200, march, u"<NO>"_s) << owed(1210, PackDate(2019, 4, 30)) << 500.0;
        QTest::newRow("without interest on the other of the same day")
            << owed(1000, march) << owed(1050, march, u"<NO>"_s) << 60.0;
        QTest::newRow("that leaves the other with about as much")
            << owed(96, march) << owed(540, march) << 500.0;
    }
    void whatWasPaidLateIsFoundAgain()
    {
        QFETCH(Receivable, first);
        QFETCH(Receivable, second);
        QFETCH(double, paid);
        RnDocument document;
        document.header = {u"US1K20"_s, u"Nowak"_s, PackDate(2020, 6, 30), 0, 0};
        document.receivables = {first, second};
        const _TW1 title =
            *newTitle(basisOf({}, settle(document, document.header.DtBr, rates_))).title;
        document.payments = {::paid(paid, PackDate(2019, 5, 31))};
        QCOMPARE(receivablesOf(title, settle(document, document.header.DtBr, rates_)),
                 (std::vector{1, 2}));
    }
};

ADD_TESTS(TitlePositionsTest)
#include "title_positions_test.moc"
