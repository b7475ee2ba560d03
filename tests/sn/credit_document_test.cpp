// Credits among the documents in instalments: their code, their schedule and their yearly cost.
#include "harness/harness.h"
#include "harness/test_services.h"
#include "sn/credit_code.h"
#include "sn/credit_document.h"

using namespace Qt::StringLiterals;

class CreditDocumentTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void codes_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("read");
        const auto row = [](const char *code, const char *read) {
            QTest::newRow(code) << QString::fromLatin1(code) << QString::fromLatin1(read);
        };
        row("UM2K61", "UM2K61");
        row("RW1K63", "RW1K63");
        row("UM0K3", "UM1K61");
        row("KL2K3", "KL2K62"); // a table of rates goes with decreasing instalments
        row("PD2K62", "UM2K62");
        row("", "UM1K61");
    }
    void codes()
    {
        QFETCH(const QString, code);
        QTEST(CreditCode::of(code).text(), "read");
    }

    /// 1000 for 1100 a year later: 10 %. 100 more make it 20 % when they are paid with them, and
    /// 22.2222 % on the first day.
    void yearlyCost_data()
    {
        QTest::addColumn<double>("separateCosts");
        QTest::addColumn<_Harmonogram>("schedule");
        QTest::addColumn<double>("rate");
        _Harmonogram schedule;
        QTest::newRow("no costs") << 0.0 << schedule << 10.0;
        QTest::newRow("without a schedule") << 100.0 << schedule << 22.2222;
        schedule.terms.DtUM = PackDate(2023, 1, 1);
        schedule.terms.amounts.UKRED = 1000;
        schedule.costs = {{u"OP"_s, PackDate(2024, 1, 1), 100, 0, u"Opłata"_s}};
        QTest::newRow("in the schedule") << 100.0 << schedule << 20.0;
        _Harmonogram halfTyped = schedule;
        halfTyped.costs[0].Typ.clear();
        QTest::newRow("half typed") << 100.0 << halfTyped << 22.2222;
        schedule.terms.amounts.UKRED = 7;
        QTest::newRow("in the schedule of another credit") << 100.0 << schedule << 22.2222;
    }
    void yearlyCost()
    {
        QFETCH(const double, separateCosts);
        QFETCH(const _Harmonogram, schedule);
        _DokSN document;
        document.header.DtUM = PackDate(2023, 1, 1);
        document.header.UKRED = document.header.kwtSR = 1000;
        document.header.POKD = separateCosts;
        Instalment &row = document.instalments.emplace_back();
        row.kwtN = 1000;
        row.odsKAP = 100;
        row.TerZ = PackDate(2024, 1, 1);
        _RRSO cost = annualCost(document, schedule);
        QFETCH(const double, rate);
        const auto found = cost.Compute(false);
        QVERIFY(found);
        QVERIFY2(std::abs(*found - rate) < 0.001, qPrintable(QString::number(*found, 'f', 4)));
    }

    /// Its yearly and monthly costs are paid as long as its instalments, whatever is between these.
    void anInsertedScheduleCostsWhatItsWindowSays()
    {
        for (int frequency = 1; frequency <= int(instalmentFrequencies.size()); ++frequency) {
            _Harmonogram schedule;
            CreditTerms &terms = schedule.terms;
            terms.CzRat = frequency;
            terms.amounts = {.UKRED = 10000, .kwtPOKD = 1000};
            terms.DtUM = PackDate(2023, 1, 1);
            terms.lbR = 7;
            terms.StPrc = 6;
            terms.DtPR = DateAddMonths(terms.DtUM, terms.frequency().months);
            schedule.costs = {{u"OR"_s, terms.DtUM, 600, 0, u"Ubezpieczenie"_s},
                              {u"OM"_s, terms.DtUM, 400, 0, u"Rachunek"_s}};
            schedule.plan = planInstalments(terms, InterestRates::fixed(terms.StPrc));
            _DokSN document;
            takeSchedule(document, schedule, SystemCalendar());
            for (Instalment &row : document.instalments)
                row.TerZ = row.TerS; // also on a day off
            const auto told = schedule.annualCost().Compute(false);
            QVERIFY(told);
            QCOMPARE(annualCost(document, schedule).Compute(false), told);
        }
    }
};

ADD_TESTS(CreditDocumentTest)
#include "credit_document_test.moc"
