#include "attachments/reminder.h"
#include "core/calendar.h"
#include "harness/harness.h"
#include "rn/overdue.h"
#include "rn/random_documents.h"
#include "tyt/title_data.h"

#include <cmath>

using namespace Qt::StringLiterals;

class AttachmentsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void reminder();
    void costsOfAReminder_data();
    void costsOfAReminder();
    void aLetterDemandsAllThatIsOverdue();
    void titlePages();
};

void AttachmentsTest::reminder()
{
    _UPO reminder;
    QVERIFY(!reminder.HasReminder() && !reminder.ClearDeliveryDate());
    reminder.rows.resize(2);
    reminder.rows[0].NrUPO = u"12/2024"_s;
    reminder.rows[0].dtUPO = PackDate(2024, 3, 5);
    reminder.rows[0].KWF = u"US2K0"_s;
    reminder.rows[0].Kwt = 10;
    reminder.rows[1].Kwt = 5;
    QCOMPARE(reminder.GetTitle(), u"Upomnienie: 12/2024 z dnia 2024.03.05"_s);
    QCOMPARE(reminder.CalcSummary().Kwt, 15.0);
    QCOMPARE(reminder.code(CalcCode::of(u"NO1K03")), CalcCode::of(u"US2K03"));

    reminder.setDeliveryDate(PackDate(2024, 3, 9));
    QVERIFY(reminder.IsDelivered());
    QVERIFY(reminder.ClearDeliveryDate());
    QVERIFY(reminder.HasReminder() && !reminder.IsDelivered());
}

void AttachmentsTest::costsOfAReminder_data()
{
    QTest::addColumn<double>("costs");
    QTest::addColumn<int>("rows");
    QTest::newRow("usual") << 11.60 << 2;
    QTest::newRow("too small") << 0.99 << 1;
}

void AttachmentsTest::costsOfAReminder()
{
    QFETCH(double, costs);
    _UPO reminder;
    reminder.rows.resize(1);
    reminder.rows[0].Dluz = u"Nowak"_s;
    reminder.rows[0].dtUPO = PackDate(2024, 3, 5);
    reminder.rows[0].KU = costs;
    reminder.rows[0].describe(
        u"Rozliczenie wody i ogrzewania za sezon grzewczy 2020/2021, lokal 12"_s);
    reminder.AddCostsRow();
    QTEST(int(reminder.rows.size()), "rows");
    const ReminderRow &last = reminder.rows.back();
    if (reminder.rows.size() == 2) {
        QCOMPARE(last.description(), u"Koszty upomnienia"_s);
        QCOMPARE(last.Kwt, costs);
        QCOMPARE(last.terZ, PackDate(2024, 3, 5));
        QCOMPARE(last.Dluz, u"Nowak"_s);
    }
}

/// With its interest, whatever way payments are spread.
void AttachmentsTest::aLetterDemandsAllThatIsOverdue()
{
    RandomDocuments documents(20261226);
    ReminderRow letter;
    letter.dtUPO = PackDate(2022, 6, 30);
    const InterestRates rates({{PackDate(2010, 1, 1), 8}, {PackDate(2018, 1, 1), 11.25}});
    int letters = 0;
    for (int i = 0; i < 2000; ++i) {
        const RnDocument document = documents.next(u"US%1K"_s.arg(i % 5));
        const Settlement settled = settle(document, letter.dtUPO, rates);
        double due = 0;
        for (const Receivable &row : settled.document.receivables)
            due += isOverdue(row, letter.dtUPO) ? row.result.totalDue : 0;
        const _UPO demand = makeReminder(settled, ReminderKind::PaymentDemand, letter);
        double stated = 0;
        for (const ReminderRow &row : demand.rows)
            stated += row.Kwt + row.KwtODS;
        QVERIFY2(std::abs(stated - due) < 0.005,
                 qPrintable(u"document %1: %2 of %3"_s.arg(i).arg(stated).arg(due)));
        letters += demand.HasReminder();
    }
    QVERIFY(letters > 500);
}

void AttachmentsTest::titlePages()
{
    _TYT title;
    title.rows.resize(9);
    for (TitleRow &row : title.rows)
        row.P33 = 10;
    QCOMPARE(title.CalcSummary().pages, 3);
    QCOMPARE(title.CalcPageTotals().pages, std::vector<double>({40, 40, 10}));
    QCOMPARE(title.CalcPageTotals().total, 90.0);
    QCOMPARE(_TYT::PageOfRow(0), 1);
    QCOMPARE(_TYT::PageOfRow(8), 2);
    QCOMPARE(_TYT::PageOfRow(500), 100);
}

ADD_TESTS(AttachmentsTest)
#include "attachments_test.moc"
