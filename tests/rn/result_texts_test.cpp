#include "harness/harness.h"
#include "rn/result_texts.h"
#include "rn/typed_rows.h"

using namespace Qt::StringLiterals;

class ResultTextsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void texts_data()
    {
        QTest::addColumn<ResultSums>("sums");
        QTest::addColumn<QString>("receivables");
        QTest::addColumn<QString>("whole");
        QTest::addColumn<QString>("payments");

        const QString nothingPaid = u" Rozliczone wpłaty: 0,00 zł   "_s;
        QTest::newRow("no interest")
            << ResultSums{.principalDue = 1200, .totalDue = 1200} << u"Do zapłaty: 1 200,00 zł   "_s
            << u"Do zapłaty: 1 200,00 zł   "_s << nothingPaid;
        const ResultSums all = {.principalDue = 800,
                                .interestDue = 93.15,
                                .totalDue = 893.15,
                                .settled = 280,
                                .interestPaid = 12.5,
                                .overpayment = 0.01};
        const QString rest = u"odsetki: 93,15 zł)   Nadpłata:        0,01 zł"_s;
        const QString paid = u" Rozliczone wpłaty: 280,00 zł    (w tym odsetki: 12,50 zł)"_s;
        QTest::newRow("all there is")
            << all << u"Do zapłaty: 893,15 zł    (w tym odsetki: 93,15 zł)"_s
            << u"Do zapłaty: 893,15 zł    (w tym:  nal.główne: 800,00 zł ,  "_s + rest << paid;
        ResultSums withBreaks = all;
        withBreaks.hasBreaks = true;
        QTest::newRow("with breaks")
            << withBreaks << u"Do zapłaty: 893,15 zł    (w tym odsetki: 93,15 zł)"_s
            << u"Do zapłaty: 893,15 zł    (w tym:  nal.główne: 800,00 zł ,  (-)"_s + rest << paid;
        QTest::newRow("more than a column holds")
            << ResultSums{.totalDue = 1234567890} << u"Do zapłaty: 1 234 567 890,00 zł   "_s
            << u"Do zapłaty: 1 234 567 890,00 zł   "_s << nothingPaid;
        QTest::newRow("less than a grosz too much")
            << ResultSums{.overpayment = 0.009} << u"Do zapłaty: 0,00 zł   "_s
            << u"Do zapłaty: 0,00 zł   "_s << nothingPaid;
    }
    void texts()
    {
        QFETCH(const ResultSums, sums);
        const ResultTexts texts = resultTexts(sums);
        QTEST(texts.receivables, "receivables");
        QTEST(texts.whole, "whole");
        QTEST(texts.payments, "payments");
    }

    void tellsMarksThatAreIgnored_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("mark");
        QTest::addColumn<bool>("isIgnored");
        QTest::newRow("interest where principal alone is paid") << u"US3K00"_s << u"<OD>"_s << true;
        QTest::newRow("principal there") << u"US3K00"_s << u"<NG>"_s << false;
        QTest::newRow("costs in proportion") << u"US0K00"_s << u"<KU>"_s << true;
        QTest::newRow("a number in proportion") << u"US0K00"_s << u"<#1>"_s << true;
        QTest::newRow("principal after all interest") << u"US2K00"_s << u"<NG>"_s << true;
        for (const char *mark : {"<NG>", "<OD>", "<GO>", "<KU>", "<#1>"})
            QTest::addRow("one by one %s", mark)
                << u"US1K00"_s << QString::fromLatin1(mark) << false;
    }
    void tellsMarksThatAreIgnored()
    {
        QFETCH(QString, code);
        QFETCH(QString, mark);
        RnDocument document;
        document.header.KWF = code;
        document.receivables = {owed(1000, PackDate(2023, 1, 31), u"<#1>"_s),
                                owed(16, PackDate(2023, 2, 28), u"<KU>"_s)};
        document.payments = {paid(1200, PackDate(2023, 12, 1), mark + u"Nota 1/2023"_s)};
        const Settlement settled =
            settle(document, PackDate(2023, 12, 31), InterestRates({{PackDate(2020, 1, 1), 12}}));
        const QString told = resultTexts(sumsOf(settled)).told;
        QTEST(told.contains(u"   Ten sposób zaliczania wpłat pomija "_s + mark), "isIgnored");
    }

    /// In any description. The rows count on their own dates.
    void tellsMarksThatHoldNoDate()
    {
        const PackedDate date = PackDate(2023, 1, 31);
        RnDocument document;
        document.header.KWF = u"US1KC0"_s;
        document.receivables = {owed(1000, date, u"<31.02.2023>"_s)};
        document.receivables[0].kwtODP = 10;
        document.receivables[0].dtODP = date;
        document.receivables[0].OpisODP = u"<31.04.2023>"_s;
        document.payments = {paid(1200, date, u"<31.06.2023>"_s)};
        document.payments[0].kwtZwrt = 10;
        document.payments[0].dtZwrt = date;
        document.payments[0].OpisZwrt = u"<2023.13.01>"_s;
        const QString told = resultTexts(sumsOf(settle(document, date, {}))).told;
        for (const auto &day : {u"31.02.2023"_s, u"31.04.2023"_s, u"31.06.2023"_s, u"2023.13.01"_s})
            QVERIFY2(told.contains(u"   Błędna postać daty: "_s + day), qPrintable(told));
    }
};

ADD_TESTS(ResultTextsTest)
#include "result_texts_test.moc"
