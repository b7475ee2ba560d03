/*
 * Checks the file name suggested for a printed document and the choice of a printer by name. Both
 * have to give something usable for odd input: a title of blanks still names a file, and an
 * unknown printer falls back to the default one.
 */
#include "harness/harness.h"
#include "print/print_target.h"

using namespace Qt::StringLiterals;

class PrintTargetTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void namesFiles_data();
    void namesFiles();
    void findsPrinters_data();
    void findsPrinters();
};

void PrintTargetTest::namesFiles_data()
{
    QTest::addColumn<QString>("document");
    QTest::addColumn<QString>("file");
    QTest::newRow("Polish letters") << u"Upomnienie żółte"_s << u"Upomnienie żółte.pdf"_s;
    // Most forbidden characters become an underscore, but the colon is dropped and the tab turns
    // into a blank.
    QTest::newRow("forbidden") << u"Nota NODS/12: \"a\\b\" <c>|*?\t1"_s
                               << u"Nota NODS_12 _a_b_ _c____ 1.pdf"_s;
    QTest::newRow("title without a name")
        << u"Karta rozliczeń wpłat: "_s << u"Karta rozliczeń wpłat.pdf"_s;
    // Points and blanks go from both ends, before the extension is added.
    QTest::newRow("points") << u"..nota.. "_s << u"nota.pdf"_s;
    QTest::newRow("none") << u" "_s << u"Wydruk.pdf"_s;
}

void PrintTargetTest::namesFiles()
{
    QFETCH(QString, document);
    QTEST(suggestedFileName(document, u"pdf"_s), "file");
}

void PrintTargetTest::findsPrinters_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QStringList>("printers");
    QTest::addColumn<bool>("isFound");
    QTest::addColumn<QString>("chosen");
    const QStringList printers{u"Biuro"_s, u"Źródło"_s};
    // Blanks around the name and case are ignored, Polish letters included.
    QTest::newRow("by name") << u" źRÓDŁO "_s << printers << true << u"Źródło"_s;
    // The default printer is chosen all the same; only the result tells that the name was not
    // found.
    QTest::newRow("unknown") << u"Inna"_s << printers << false << u"Biuro"_s;
    QTest::newRow("no name") << QString() << printers << true << u"Biuro"_s;
    QTest::newRow("no printers") << QString() << QStringList() << false << QString();
}

void PrintTargetTest::findsPrinters()
{
    QFETCH(QString, name);
    QFETCH(QStringList, printers);
    // The first printer is the default. value(0) gives an empty string for an empty list, where an
    // index would fail.
    const PrinterList list{printers, printers.value(0)};
    PrintTarget target;
    QTEST(SelectPrinterByName(target, name, list), "isFound");
    QTEST(target.printer, "chosen");
    QCOMPARE(GetDefaultPrinterName(list),
             printers.isEmpty() ? u"brak zainstalowanych drukarek"_s : u"Biuro"_s);
}

ADD_TESTS(PrintTargetTest)
#include "print_target_test.moc"
