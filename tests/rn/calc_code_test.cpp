#include "harness/harness.h"
#include "rn/calc_code.h"

using namespace Qt::StringLiterals;

class CalcCodeTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void reads_data();
    void reads();
    void tooShort();
};

void CalcCodeTest::reads_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<QString>("meaning"); // interest, mode, schedule, columns, type, tax rounding

    QTest::newRow("usual") << u"US1K00"_s << u"US 1 - -- PP "_s;
    QTest::newRow("tax") << u"PZ1K00"_s << u"PZ 1 - -- PP  tax"_s;
    QTest::newRow("tax, another mode") << u"PZ2K00"_s << u"PZ 2 - -- PP "_s;
    QTest::newRow("tax, maintenance fund") << u"PZ1K10"_s << u"PZ 1 - -- FA DAFA"_s;
    QTest::newRow("five characters, no such mode") << u"US5H0"_s << u"US 1 H -- PP "_s;
    QTest::newRow("FA wins over CP") << u"UM0K30"_s << u"UM 0 - -- FA DAFA"_s;
    QTest::newRow("civil law") << u"us4h20"_s << u"US 4 H -- CP "_s;
    QTest::newRow("all columns") << u"US1KC3"_s << u"US 1 - OZ PP NPSR"_s;
    QTest::newRow("last benefit") << u"US1K07"_s << u"US 1 - -- PP NPSW"_s;
    QTest::newRow("no such benefit") << u"US1K08"_s << u"US 1 - -- PP "_s;
    QTest::newRow("no such interest") << u"XX1Kg0"_s << u"NO 1 - -- PP "_s;
}

void CalcCodeTest::reads()
{
    QFETCH(QString, code);
    const CalcCode read = CalcCode::parse(code).value();
    QString meaning =
        u"%1 %2 %3 %4%5 %6 %7"_s.arg(interestKindCode(read.interestKind))
            .arg(int(read.mode))
            .arg(read.schedule ? u"H"_s : u"-"_s, read.writeOffColumns ? u"O"_s : u"-"_s,
                 read.refundColumns ? u"Z"_s : u"-"_s, fundModeCode(read.funds),
                 benefitCode(read.benefitKind));
    if (read.taxInterest())
        meaning += u" tax"_s;
    QTEST(meaning, "meaning");
    QCOMPARE(CalcCode::parse(read.text())->text(), read.text());
}

void CalcCodeTest::tooShort()
{
    QVERIFY(!CalcCode::parse(u"US1K"));
}

ADD_TESTS(CalcCodeTest)
#include "calc_code_test.moc"
