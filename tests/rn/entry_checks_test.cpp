#include "harness/harness.h"
#include "rn/calc_code.h"
#include "rn/entry_checks.h"
#include "rn/markers.h"

using namespace Qt::StringLiterals;

class EntryChecksTest : public QObject
{
    Q_OBJECT

    static QString told(const std::optional<EntryFault> &fault)
    {
        if (!fault)
            return {};
        return u"%1 %2 %3"_s.arg(fault->field).arg(fault->code).arg(fault->text).trimmed();
    }

private Q_SLOTS:
    void receivables_data()
    {
        QTest::addColumn<Receivable>("row");
        QTest::addColumn<QString>("fault");
        const PackedDate date = PackDate(2024, 5, 17);
        const auto row = [&](auto change) {
            Receivable receivable;
            receivable.kwtN = 100;
            receivable.TerZ = date;
            change(receivable);
            return receivable;
        };
        QTest::newRow("right") << row([](Receivable &) {}) << QString();
        QTest::newRow("no due date")
            << row([](Receivable &r) { r.TerZ = 0; }) << u"TerZ 99 Nie podano terminu zapłaty."_s;
        QTest::newRow("below zero") << row([](Receivable &r) { r.OdsP = -1; }) << u"OdsP 3"_s;
        QTest::newRow("a mark without a date")
            << row([](Receivable &r) { r.OpisN = u"<2024.13.45>"_s; })
            << u"OpisN 99 "_s + GetDateMarker(u"<2024.13.45>", 0).error;
        QTest::newRow("a write-off without a date")
            << row([](Receivable &r) { r.kwtODP = 10; }) << u"dtODP 1"_s;
        QTest::newRow("what may be a text")
            << row([](Receivable &r) { r.OpisN = u"<31.06.2024>"_s; }) << QString();
    }
    void receivables()
    {
        QFETCH(const Receivable, row);
        QTEST(told(checkReceivable(row, {.writeOffColumns = true})), "fault");
    }

    void payments_data()
    {
        QTest::addColumn<Payment>("row");
        QTest::addColumn<QString>("fault");
        const PackedDate date = PackDate(2024, 5, 17);
        const auto refund = [&](double amount, PackedDate refunded) {
            Payment payment;
            payment.kwtWpl = 100;
            payment.dtWpl = date;
            payment.kwtZwrt = amount;
            payment.dtZwrt = refunded;
            return payment;
        };
        Payment negative;
        negative.kwtWpl = -100;
        negative.dtWpl = date;
        QTest::newRow("all of it is refunded") << refund(100, date) << QString();
        QTest::newRow("a grosz too much")
            << refund(100.01, date) << u"kwtZwrt 99 Nieprawidłowa kwota zwrotu"_s;
        QTest::newRow("no date of the refund") << refund(10, 0) << u"dtZwrt 1"_s;
        QTest::newRow("refunded before it was paid")
            << refund(10, date - 1) << u"dtZwrt 99 Data zwrotu jest wcześniejsza niż data wpłaty"_s;
        QTest::newRow("below zero") << negative << u"kwtWpl 3"_s;
    }
    void payments()
    {
        QFETCH(const Payment, row);
        QTEST(told(checkPayment(row, {.refundColumns = true})), "fault");
        QCOMPARE(checkPayment(row, {}).has_value(), row.kwtWpl < 0);
    }

    void settlementDate_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("first"); // description of the row that falls due first
        QTest::addColumn<PackedDate>("date");
        QTest::addColumn<bool>("isRight");
        QTest::newRow("on the day") << u"US1K00"_s << QString() << PackDate(2024, 1, 31) << true;
        QTest::newRow("before it") << u"US1K00"_s << QString() << PackDate(2024, 1, 30) << false;
        QTest::newRow("costs that are not yet due")
            << u"US1K00"_s << u"<KU>"_s << PackDate(2024, 1, 30) << true;
        QTest::newRow("a schedule begins on the day")
            << u"US1H00"_s << QString() << PackDate(2024, 1, 31) << true;
        QTest::newRow("a schedule begins after it")
            << u"US1H00"_s << QString() << PackDate(2024, 2, 1) << false;
    }
    void settlementDate()
    {
        QFETCH(const QString, code);
        QFETCH(const QString, first);
        QFETCH(const PackedDate, date);
        RnDocument document;
        document.header.KWF = code;
        document.header.DtBr = date;
        document.receivables.resize(3);
        document.receivables[0].TerZ = PackDate(2024, 6, 30); // the order is the user's
        document.receivables[1].TerZ = PackDate(2024, 1, 31);
        document.receivables[1].OpisN = first;
        document.receivables[2].TerZ = PackDate(2023, 1, 31);
        document.receivables[2].ZAZ = true;
        QTEST(checkSettlementDate(document).isEmpty(), "isRight");
    }
};

ADD_TESTS(EntryChecksTest)
#include "entry_checks_test.moc"
