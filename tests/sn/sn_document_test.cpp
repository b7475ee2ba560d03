#include "core/calendar.h"
#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "sn/credit_document.h"
#include "sn/instalment_generation.h"
#include "sn/sn_code.h"
#include "sn/sn_document_file.h"

using namespace Qt::StringLiterals;

namespace
{

QString lines(const std::vector<Instalment> &rows)
{
    QStringList text;
    for (const Instalment &row : rows)
        text += u"%1 %2 %3"_s.arg(DateToText(row.TerZ), QString::number(row.kwtN, 'f', 2),
                                  QString::number(row.odsKAP, 'f', 2));
    return text.join(u'\n');
}

/// The sale of a plot, paid late in part.
_DokSN1 sale()
{
    _DokSN1 document;
    document.main.header.KWF = u"RW1K3"_s;
    document.main.header.NazDok = u"Sprzedaż działki 12/4"_s;
    document.main.header.DtBr = PackDate(2008, 3, 7);
    document.main.header.DtUM = PackDate(2007, 10, 11);
    document.main.header.kwtSR = 3000;
    document.main.header.WspPrc = 100;
    for (const PackedDate due : {PackDate(2007, 10, 11), PackDate(2007, 11, 30)}) {
        Instalment &row = document.main.instalments.emplace_back();
        row.kwtN = 1500;
        row.TerZ = due;
    }
    InstalmentPayment &payment = document.main.payments.emplace_back();
    payment.kwtWpl = 1600;
    payment.dtWpl = PackDate(2007, 10, 15);
    payment.OpisWpl = u"WB 211"_s;
    InstalmentPayment &marked = document.main.payments.emplace_back();
    marked.kwtWpl = 10;
    marked.dtWpl = PackDate(2007, 10, 16);
    marked.ZAZ = true;
    document.debtor.fields.SetTextByName(u"Naz", u"Kowalski");
    const InstalmentRates rates{InterestRates(builtInRates(InterestKind::US)),
                                InterestRates(builtInRates(InterestKind::RW))};
    document.main = settle(document.main, InstalmentRules::Sale, rates).document;
    return document;
}

_DokSN1 credit()
{
    _DokSN1 document(DebtFields::Credit);
    SnHeader &header = document.main.header;
    header.KWF = u"UM2K61"_s;
    header.UKRED = header.kwtSR = 1000;
    header.POKP = 50;
    header.TypHR = u"WM"_s;
    Instalment &row = document.main.instalments.emplace_back();
    row.kwtN = 1000;
    row.odsKAP = 10;
    row.TerS = PackDate(2024, 6, 1);
    row.TerZ = PackDate(2024, 6, 3);
    document.debtor.fields.SetTextByName(u"Kontkt", u"600 100 200"_s);
    document.schedule.terms.DtUM = PackDate(2024, 5, 1);
    document.schedule.terms.NazKred = u"Kowalski"_s;
    document.schedule.costs = {{u"OP"_s, PackDate(2024, 5, 1), 20, 0, u"Prowizja"_s}};
    return document;
}

/// What decides an amount; the rest is computed from it.
_DokSN typed(const _DokSN1 &document)
{
    _DokSN typed = document.main;
    typed.header.NazDok.clear();
    typed.header.Cena = 0;
    for (Instalment &row : typed.instalments) {
        const Instalment whole = std::exchange(row, {});
        row.kwtN = whole.kwtN;
        row.TerZ = whole.TerZ;
        row.TerS = whole.TerS;
        if (document.fields == DebtFields::Credit)
            row.odsKAP = whole.odsKAP;
    }
    for (InstalmentPayment &row : typed.payments) {
        const InstalmentPayment whole = std::exchange(row, {});
        row.kwtWpl = whole.kwtWpl;
        row.dtWpl = whole.dtWpl;
    }
    return typed;
}

} // namespace

class SnDocumentTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void codes_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("writtenAs");
        QTest::newRow("a sale bears interest on all that is unpaid") << u"RW0K3"_s << u"RW1K3"_s;
        QTest::newRow("compensation") << u"RW0K4"_s << u"RW0K4"_s;
        QTest::newRow("levy at one rate") << u"UM1K5"_s << u"UM1K5"_s;
        QTest::newRow("another kind of interest") << u"KL0K5"_s << u"RW0K5"_s;
        QTest::newRow("too short") << u"RW"_s << u"RW1K3"_s;
        QTest::newRow("none") << QString() << u"RW1K3"_s;
    }
    void codes()
    {
        QFETCH(const QString, code);
        QTEST(SnCode::of(code).text(), "writtenAs");
    }

    void generation_data()
    {
        QTest::addColumn<InstalmentTerms>("terms");
        QTest::addColumn<QString>("expected");
        const InstalmentTerms thousand{
            .DtUM = PackDate(2024, 1, 1), .kwtSR = 1000, .DtR = PackDate(2024, 1, 31), .lbR = 3};
        InstalmentTerms terms = thousand;
        QTest::newRow("the last is what is left")
            << terms << u"2024.01.31 333.33 8.22\n2024.02.29 333.33 5.30\n2024.03.31 333.34 2.83"_s;
        terms.kwtR = 400;
        QTest::newRow("with a first one")
            << terms << u"2024.01.01 400.00 0.00\n2024.01.31 300.00 4.93\n2024.02.29 300.00 2.38"_s;
        terms.lbR = 1;
        QTest::newRow("a single one is the whole amount") << terms << u"2024.01.31 1000.00 8.22"_s;
        terms = thousand;
        terms.startsAtOnce = true;
        terms.typHR = 5;
        terms.WspPrc = 50;
        QTest::newRow("a levy")
            << terms
            << u"2024.01.01 333.33 0.00\n2024.01.31 333.34 2.74\n2025.01.31 333.33 16.71"_s;
        terms.lbR = 255;
        QTest::newRow("no dates for so many") << terms << QString();
        terms.lbR = 0;
        QTest::newRow("none") << terms << QString();
    }
    void generation()
    {
        QFETCH(const InstalmentTerms, terms);
        const InstalmentRates rates{
            {}, InterestRates({{PackDate(2024, 1, 1), 10}, {PackDate(2024, 1, 15), 99}})};
        QTEST(lines(generateInstalments(terms, rates)), "expected");
    }

    void indexedLevy()
    {
        const InstalmentTerms levy = indexed({.kwtSR = 11234, .kwtR = 2234}, 100.1);
        QCOMPARE(levy.kwtSR, 11245.23);
        QCOMPARE(levy.kwtR, 2236.23);
    }

    void files_data()
    {
        QTest::addColumn<QString>("name");
        QTest::newRow("sale") << u"sale.dsn"_s;
        QTest::newRow("credit") << u"credit.dkk"_s;
    }
    void files()
    {
        QFETCH(const QString, name);
        const _DokSN1 document = name == u"sale.dsn" ? sale() : credit();
        const auto text = writeSnDocument(document);
        QVERIFY(text);
        const QByteArray expected = testData(qPrintable(name));
        QCOMPARE(*text, expected);
        const SnDocumentText read = readSnDocument(*text, document.fields);
        QVERIFY(read.document);
        QCOMPARE(read.warning, QString());
        QCOMPARE(*writeSnDocument(*read.document), expected);
    }

    /// They end the file.
    void unknownSectionsStay()
    {
        const QByteArray known = testData("sale.dsn");
        const QByteArray ofReceivables = "<HRDok>\r\nHR|1||\r\na|b|\r\n";
        const QByteArray ofNobody = "<Nowa>\r\n1|2|\r\n";
        const QByteArray text =
            QByteArray(known).replace("<MainDok>", ofReceivables + "<MainDok>") + ofNobody;
        const SnDocumentText read = readSnDocument(text, DebtFields::RealEstate);
        QCOMPARE(read.warning, QString());
        QCOMPARE(*writeSnDocument(*read.document), known + ofReceivables + ofNobody);
    }

    /// What comes before the damage is there, and its line is told.
    void damagedFiles()
    {
        const QByteArray text = testData("sale.dsn");
        const SnDocumentText cut = readSnDocument(text.chopped(9), DebtFields::RealEstate);
        QCOMPARE(cut.warning, u"Uszkodzony wiersz pliku: %1."_s.arg(text.count('\n')));
        QCOMPARE(typed(cut.document.value()), typed(sale()));
        const SnDocumentText letter =
            readSnDocument("Dear Sir or Madam,\r\n", DebtFields::RealEstate);
        QVERIFY(!letter.document);
        QCOMPARE(letter.warning, u"Uszkodzony wiersz pliku: 1."_s);
    }

    void copiesForOthersNameNobody()
    {
        const QByteArray file = testData("credit.dkk") + "<Nowa>\r\nKowalski|\r\n";
        const QByteArray text =
            *writeSnDocument(Anonymized(*readSnDocument(file, DebtFields::Credit).document));
        QVERIFY(!text.contains("Kowalski"));
        QVERIFY(!text.contains("600 100 200"));
    }

    void aScheduleWithoutANameLeavesTheDocumentItsOwn()
    {
        _DokSN1 document = credit();
        for (const QString &name : {u"Kowalski"_s, QString()}) {
            document.schedule.terms.NazKred = name;
            takeSchedule(document.main, document.schedule, SystemCalendar());
            QCOMPARE(document.main.header.NazDok, u"Kowalski"_s);
        }
    }

    void indexStatus()
    {
        _DokSN1 document = sale();
        QCOMPARE(document.StatusText(), u"SN N  P   "_s);
        document.debtor.Clear();
        document.main.instalments.clear();
        QCOMPARE(document.StatusText(), u"SN ?      "_s);
    }
};

ADD_TESTS(SnDocumentTest)
#include "sn_document_test.moc"
