#include "core/windows1250.h"
#include "harness/harness.h"
#include "rn/rn_document_fields.h"

using namespace Qt::StringLiterals;

class RnDocumentFieldsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void receivableLine();
    void paymentLine();
    void unknownCharacter();
};

void RnDocumentFieldsTest::receivableLine()
{
    const QByteArray line = "US1K00|Kowalski|2024.12.31|8.00|100.00|801|*A|1 000.00|2023.01.31"
                            "|2023.02.01|Czynsz|50.00|200.00|2024.01.02|2024.01.03|umorzenie"
                            "|1.00|2.00|3.00|4.00|5.00|6.00|7.00|8.00|9.00|10.00|11.00|12.00"
                            "|13.00||1|";
    _TSetP fields = receivableFields();
    fields.LineToTexts(line);
    RnHeader header;
    fromRecord(fields, header);
    Receivable row;
    fromRecord(fields, row);
    QCOMPARE(header.DtBr, PackDate(2024, 12, 31));
    QCOMPARE(row.OdsP, 50.0);
    QCOMPARE(row.result.interestWrittenOff, 10.0);
    QVERIFY(row.ZAZ);

    _TSetP written = receivableFields();
    QVERIFY(toRecord(header, row, written));
    QCOMPARE(written.TextsToLine(), fields.TextsToLine());
    QCOMPARE(written.Count(), 31);
}

void RnDocumentFieldsTest::paymentLine()
{
    const QByteArray line = "*A|300.00|2023.05.10|2023.05.11|<NG> WB 12|1.00|20.00|2023.06.01"
                            "|zwrot|1.00|2.00|3.00||4.00|5.00|6.00|7.00|8.00|1|";
    _TSetP fields = paymentFields();
    fields.LineToTexts(line);
    Payment row;
    fromRecord(fields, row);
    QCOMPARE(row.OpisWpl, u"<NG> WB 12"_s);
    QCOMPARE(row.result.overpayment, 5.0);

    _TSetP written = paymentFields();
    QVERIFY(toRecord(row, written));
    QCOMPARE(written.TextsToLine(), fields.TextsToLine());
    QCOMPARE(written.Count(), 19);
}

void RnDocumentFieldsTest::unknownCharacter()
{
    _TSetP fields = paymentFields();
    Payment row;
    row.OpisWpl = u"\u0416"_s;
    QVERIFY(!toRecord(row, fields));
}

ADD_TESTS(RnDocumentFieldsTest)
#include "rn_document_fields_test.moc"
