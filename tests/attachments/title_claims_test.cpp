#include "attachments/title_claims.h"
#include "attachments/title_issue.h"
#include "core/money.h"
#include "harness/harness.h"
#include "rn/random_documents.h"
#include "rn/typed_rows.h"

using namespace Qt::StringLiterals;

/// An authority that computes the interest anew comes to what the title states.
class TitleClaimsTest : public QObject
{
    Q_OBJECT

    const InterestRates rates_{{{PackDate(2010, 1, 1), 8}, {PackDate(2018, 1, 1), 11.25}}};

    static TitleClaim claimOf(const Settlement &settled)
    {
        return claimsOf(settled.document, true).at(0);
    }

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
            interestStartOf(claimOf(settled), settled.document, settled.terms);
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
        const InterestStart start =
            interestStartOf(claimOf(settled), settled.document, settled.terms);
        QCOMPARE(RoundKwota(std::abs(start.interest - row.result.interestDue)), 0.04);
        QCOMPARE(start.day, NextDay(dueDate));
        QVERIFY(start.givesWhatIsDue);
    }

    /// One that followed from a due date follows from the corrected one.
    void onlyTypedPeriodsAreKept()
    {
        RnDocument document;
        document.header = {u"US1K00"_s, u"Nowak"_s, PackDate(2020, 6, 30), 0, 0};
        document.receivables = {owed(1200, PackDate(2019, 3, 31))};
        const auto settled = [&] { return settle(document, document.header.DtBr, rates_); };
        _TW1 before = *newTitle(basisOf({}, settled())).title;
        _DokRN1 kept;
        kept.sources[paperName(before)] = settled().document;
        const auto period = [&] {
            return updatedTitle(before, basisOf(kept, settled())).title->Positions[0].periodFrom;
        };
        document.receivables[0].TerZ = PackDate(2019, 5, 31);
        QCOMPARE(period(), PackDate(2019, 5, 31));
        before.Positions[0].periodFrom = PackDate(2019, 3, 1);
        QCOMPARE(period(), PackDate(2019, 3, 1));
        document.receivables = {owed(700, PackDate(2019, 4, 30), u"Czynsz"_s)};
        QCOMPARE(period(), PackDate(2019, 4, 30));
    }
};

ADD_TESTS(TitleClaimsTest)
#include "title_claims_test.moc"
