#include "attachments/reminder.h"
#include "attachments/reminder_costs.h"
#include "attachments/schedule_document.h"
#include "core/line_reader.h"
#include "harness/harness.h"
#include "rn/settlement.h"
#include "rn/typed_rows.h"

using namespace Qt::StringLiterals;

/// Settled on 31 May 2024; the reminder is of 10 April and costs 16.00.
class ReminderCostsTest : public QObject
{
    Q_OBJECT

    static PackedDate date(int month, int day) { return PackDate(2024, month, day); }

    static RnDocument settled(const std::vector<Receivable> &costs, double paid)
    {
        RnDocument document;
        document.header = {u"US1K00"_s, {}, date(5, 31), 0, 0};
        document.receivables = costs;
        document.receivables.push_back(owed(1000, date(1, 31), u"Czynsz"_s));
        document.payments = {::paid(paid, date(5, 10), u"<KU>"_s)};
        return settle(document, document.header.DtBr, {}).document;
    }
    static _UPO reminder(PackedDate delivered)
    {
        _UPO reminder;
        ReminderRow row;
        row.dtUPO = date(4, 10);
        row.dtPUPO = delivered;
        row.KU = 16;
        reminder.rows = {row};
        return reminder;
    }

private Q_SLOTS:
    /// They are due once, wherever they stand, until they are paid.
    void areDueOnce_data()
    {
        QTest::addColumn<std::vector<Receivable>>("costs");
        QTest::addColumn<double>("paid");
        QTest::addColumn<PackedDate>("delivered");
        QTest::addColumn<double>("due");
        QTest::addColumn<bool>("areEntered"); // as a receivable
        const PackedDate delivery = date(4, 20);
        const std::vector<Receivable> entered = {owed(16, delivery, u"<KU>"_s)};
        const std::vector<Receivable> early = {owed(16, date(4, 10), u"<KU>"_s)};
        const std::vector<Receivable> earlier = {owed(11.6, date(3, 1), u"<KU>"_s)};
        const std::vector<Receivable> court = {owed(50, date(5, 2), u"<KS>"_s)};
        const std::vector<Receivable> later = {owed(50, date(6, 2), u"<KS>"_s)};
        std::vector<Receivable> excluded = entered;
        excluded[0].ZAZ = true;
        using None = std::vector<Receivable>;
        QTest::newRow("not delivered") << None() << 0.0 << PackedDate(0) << 0.0 << false;
        QTest::newRow("delivered") << None() << 0.0 << delivery << 16.0 << true;
        QTest::newRow("paid without a row") << None() << 20.0 << delivery << 0.0 << true;
        QTest::newRow("partly paid without a row") << None() << 6.0 << delivery << 10.0 << true;
        QTest::newRow("paid before") << None() << 16.0 << date(5, 11) << 16.0 << true;
        QTest::newRow("delivered later") << None() << 0.0 << date(6, 3) << 0.0 << true;
        QTest::newRow("entered") << entered << 0.0 << delivery << 16.0 << false;
        QTest::newRow("entered on the reminder's day") << early << 0.0 << delivery << 16.0 << false;
        QTest::newRow("a court's, due later") << later << 0.0 << PackedDate(0) << 0.0 << false;
        QTest::newRow("paid in part") << entered << 6.0 << delivery << 10.0 << false;
        QTest::newRow("paid") << entered << 16.0 << delivery << 0.0 << false;
        QTest::newRow("left out") << excluded << 0.0 << delivery << 0.0 << false;
        QTest::newRow("besides earlier ones") << earlier << 0.0 << delivery << 27.6 << true;
        QTest::newRow("earlier ones are paid") << earlier << 11.6 << delivery << 16.0 << true;
        QTest::newRow("besides a court's") << court << 0.0 << delivery << 66.0 << true;
    }
    void areDueOnce()
    {
        QFETCH(std::vector<Receivable>, costs);
        QFETCH(double, paid);
        QFETCH(PackedDate, delivered);
        const RnDocument document = settled(costs, paid);
        _UPO letter = reminder(delivered);
        const CostsDue due = costsDueOf(document, letter);
        QTEST(due.amount, "due");
        QCOMPARE(due.areKnown, due.amount + paid > 0);
        RnDocument entered = document;
        QTEST(enterCosts(entered, letter), "areEntered");
        entered = settle(entered, entered.header.DtBr, {}).document;
        QTEST(costsDueOf(entered, letter).amount, "due");
        QVERIFY(!enterCosts(entered, letter));
    }

    /// The table alone says them from then on, whatever is typed there, also when its document is
    /// opened again.
    void areNeverAddedToTheirRow()
    {
        _UPO letter = reminder(date(4, 20));
        RnDocument document = settled({}, 0);
        QVERIFY(enterCosts(document, letter));
        QByteArray text;
        QVERIFY(letter.write(text));
        LineReader lines(text);
        letter.read(lines);
        Receivable &row = document.receivables.back();
        QCOMPARE(row.kwtN, 16.0);
        row.TerZ = date(3, 1);
        const auto due = [&] {
            return costsDueOf(settle(document, document.header.DtBr, {}).document, letter);
        };
        QCOMPARE(due().amount, 16.0);
        row.OpisN = u"Koszty upomnienia"_s; // it is principal now
        QCOMPARE(due().amount, 0.0);
        QVERIFY(due().areKnown); // or a title would keep them when it is brought up to date
    }

    /// With those of a court, on its first instalment.
    void areRepaidWithASchedule()
    {
        _HR schedule;
        schedule.rows.push_back({.TerZR = date(6, 10), .kwtR = 366, .RNG = 300, .RKU = 66});
        const RnDocument debt = settled({owed(50, date(5, 2), u"<KS>"_s)}, 0);
        RnDocument instalments = scheduleDocument(schedule, debt, {});
        QVERIFY(hasOtherCosts(instalments));
        _UPO letter = reminder(date(4, 20));
        QVERIFY(!enterCosts(instalments, letter));
    }
};

ADD_TESTS(ReminderCostsTest)
#include "reminder_costs_test.moc"
