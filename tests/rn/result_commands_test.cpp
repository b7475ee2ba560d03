#include "print/printed_pages.h"
#include "rn/receivables_trial.h"

#include <QTimer>

using namespace Qt::StringLiterals;

/// What the calculator shows and prints of a settled document.
class ResultCommandsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void showsAndPrintsTheStatement()
    {
        ReceivablesTrial user;
        user.open();
        QVERIFY(!user.action("TMIPrintRN")->isEnabled());
        user.typeRows("TabN", {u"1200|2021.03.31|Czynsz I"_s, u"800|2022.02.15|Media"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        user.calculate();

        QString shown;
        QTimer::singleShot(0, user.window.get(), [&] {
            shown = QApplication::activeModalWidget()->windowTitle();
            QApplication::activeModalWidget()->close();
        });
        user.give("TMIDispRN");
        QCOMPARE(shown, u"DokumentRN"_s);

        user.program.prompter.printTo = user.program.folder.filePath(u"a.pdf"_s);
        user.give("TMIPrintRN");
        const QStringList lines = printedPages(user.program.prompter.printTo).value(0).lines();
        QVERIFY(lines.contains(u"Dłużnik : Lokal 12"_s));
        QVERIFY(lines.join(u'\n').contains(u"2. Media"_s));

        QVERIFY(!user.action("AcPrintDecUZ")->isEnabled());
        _DecUZ &decision = user.window->attachments().decision;
        decision.NrDecUZ = u"GK 7/2024"_s;
        decision.DtDecUZ = PackDate(2024, 5, 20);
        decision.document = user.window->result()->document;
        user.window->refresh();
        user.give("AcPrintDecUZ");
        const PrintedPage page = printedPages(user.program.prompter.printTo).value(0);
        QVERIFY(page.lines().join(u'\n').contains(u"decyzji: GK 7/2024"_s));
    }
};

ADD_TESTS(ResultCommandsTest)
#include "result_commands_test.moc"
