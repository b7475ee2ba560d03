#include "harness/harness.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"

using namespace Qt::StringLiterals;

class TableColumnsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void columns_data();
    void columns();
    void aRowPassesThroughTheCalculatorWhole();
    void whatNoColumnShowsIsNotCalculated();
};

void TableColumnsTest::columns_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<QString>("receivables"); // those beside the usual ones
    QTest::addColumn<QString>("payments");
    QTest::addColumn<QString>("amount"); // caption of the first column

    const QString writeOffs = u"kwtODP dtODP OpisODP kwt9 kwt10 "_s;
    const QString refunds = u"kwtZwrt dtZwrt OpisZwrt "_s;
    const QString shares = u"kwt11 kwt12 kwt13 "_s;
    const QString paidShares = u"kwtWpl1 kwtWpl2 kwtWpl3 "_s;
    QTest::newRow("usual") << u"US1K00"_s << QString() << QString() << u"Należność"_s;
    QTest::newRow("all") << u"US1KD0"_s << writeOffs + shares << refunds + paidShares
                         << u"Przypis"_s;
    QTest::newRow("schedule") << u"US1HD0"_s << shares << paidShares << u"Rata NG"_s;
}

void TableColumnsTest::columns()
{
    QFETCH(QString, code);
    const CalcCode read = CalcCode::parse(code).value();
    const auto beside = [](const TableColumns &columns, const QString &usual) {
        QString names;
        for (const TableColumn &column : columns)
            if (!usual.split(u' ').contains(column.field))
                names += column.field.toString() + u' ';
        return names;
    };
    const TableColumns receivables = receivableColumns(read);
    QTEST(
        beside(receivables, u"kwtN TerZ OpisN OdsP kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kpr"_s),
        "receivables");
    QTEST(beside(paymentColumns(read), u"kwtWpl dtWpl OpisWpl kwtWplOK kwtWplNG kwtWplOds "
                                       "kwtWplNPB kwtWplRozl kwtWplNad"_s),
          "payments");
    QTEST(columnsOf(receivableFields(), receivables).GetCaption(1), "amount");
}

static _TSetP filled(_TSetP record)
{
    for (int n = 1; n <= record.Count(); ++n)
        record.SetText(n, record.GetDesc(n).ValueType == ValueType::DT ? u"2024.05.17"_s : u"1"_s);
    return record;
}

template <typename Row>
static Row afterTheTable(const Row &row, const _TSetP &record, std::span<const TableColumn> columns)
{
    RowColumns<Row> table(record, columns);
    return table.write(row) ? table.read() : Row();
}

/// A stored field that has no column would be empty when its document is saved again.
void TableColumnsTest::aRowPassesThroughTheCalculatorWhole()
{
    Receivable receivable;
    fromRecord(filled(receivableFields()), receivable);
    receivable.ZAZ = false; // the grid marks rows itself
    QVERIFY(afterTheTable(receivable, receivableFields(), allReceivableColumns()) == receivable);
    Payment payment;
    fromRecord(filled(paymentFields()), payment);
    payment.ZAZ = false;
    QVERIFY(afterTheTable(payment, paymentFields(), allPaymentColumns()) == payment);
}

/// Something typed stays in the calculator when its column goes, but takes no part any more.
void TableColumnsTest::whatNoColumnShowsIsNotCalculated()
{
    RnDocument document;
    document.header.KWF = u"US1K00"_s;
    fromRecord(filled(receivableFields()), document.receivables.emplace_back());
    fromRecord(filled(paymentFields()), document.payments.emplace_back());
    PrepareCalc(document);
    const auto left = [](const auto &row, _TSetP record, const TableColumns &all,
                         const TableColumns &shown) {
        QStringList names;
        if (!toRecord(row, record))
            names += u"?"_s;
        for (const TableColumn &column : all)
            if (std::ranges::find(shown, column.field, &TableColumn::field) == shown.end() &&
                !record.IsEmptyOrZero(record.FindField(column.field)))
                names += column.field.toString();
        return names;
    };
    const CalcCode all = CalcCode::of(u"US1KD0"_s);
    QCOMPARE(left(document.receivables[0], receivableFields(), receivableColumns(all),
                  receivableColumns(CalcCode())),
             QStringList());
    QCOMPARE(left(document.payments[0], paymentFields(), paymentColumns(all),
                  paymentColumns(CalcCode())),
             QStringList());
}

ADD_TESTS(TableColumnsTest)
#include "table_columns_test.moc"
