#include "harness/modal_windows.h"
#include "print/printed_pages.h"
#include "rn/receivables_trial.h"
#include "rn/windows/examples.h"

#include <QMenu>
#include <QTimer>

using namespace Qt::StringLiterals;

/// What the calculator shows and prints of a settled document.
class ResultCommandsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    /// Their routines read the settlement, and there is none yet. That of the note tells so.
    void papersWaitForACalculation()
    {
        ReceivablesTrial user;
        user.open();
        const auto *papers = partOf<QMenu>(*user.window, u"PopupMenuKRN"_s);
        for (const QAction *paper : papers->actions()) {
            const bool isNote = paper->objectName().endsWith(u"NODS");
            QVERIFY2(paper->isSeparator() || paper->isEnabled() == isNote,
                     qPrintable(paper->text()));
        }
    }

    void showsAndPrints_data()
    {
        QTest::addColumn<QString>("show");
        QTest::addColumn<QString>("print");
        QTest::addColumn<QString>("title");
        QTest::addColumn<QString>("line");

        QTest::newRow("statement")
            << u"TMIDispRN"_s << u"TMIPrintRN"_s << u"DokumentRN"_s << u"Dłużnik : Lokal 13"_s;
        QTest::newRow("statement, beside the document and in the menus of its tables")
            << u"TBtnDispRDok"_s << u"MenuItem13"_s << u"DokumentRN"_s << u"Dłużnik : Lokal 13"_s;
        QTest::newRow("card of receivables")
            << u"TMIDispKRN"_s << u"TMIPrintKRN"_s
            << u"VELT-YRT  Rozliczanie należności.  Dokument: Lokal 13"_s
            << u"2. Należność: 800,00 zł    Termin zapł.: 2022.02.15 Media"_s;
        QTest::newRow("card of payments")
            << u"TmiDispRozlW"_s << u"TMIPrintRozlW"_s
            << u"VELT-YRT  Rozliczanie wpłat.  Dokument: Lokal 13"_s
            << u"1. Wpłata: 500,00 zł    z dnia: 2022.03.01    zaksięgowana: 2022.03.01 Przelew"_s;
    }
    /// With the name that the document has by then; to correct it costs no result.
    void showsAndPrints()
    {
        QFETCH(QString, show);
        QFETCH(QString, print);
        ReceivablesTrial user;
        user.open();
        QVERIFY(!user.action(qPrintable(print))->isEnabled());
        settle(user);
        user.header(1)->setFocus();
        user.press(Qt::Key_End);
        user.press(Qt::Key_Backspace);
        user.type(u"3"_s);

        QString shown;
        QTimer::singleShot(0, user.window.get(), [&] {
            shown = QApplication::activeModalWidget()->windowTitle();
            QApplication::activeModalWidget()->close();
        });
        user.give(qPrintable(show));
        QTEST(shown, "title");

        user.program.prompter.printTo = user.program.folder.filePath(u"a.pdf"_s);
        user.give(qPrintable(print));
        const QStringList lines = printedPages(user.program.prompter.printTo).value(0).lines();
        QFETCH(QString, line);
        QVERIFY2(lines.contains(line), qPrintable(lines.join(u'\n')));
    }
    void listsTheTables()
    {
        ReceivablesTrial user;
        user.open();
        settle(user);
        const int rows = user.grid("TabN").DataRows();
        const QString text = textShownBy([&] { user.give("SBtnDispTN"); }).text;
        const QStringList shown = text.split(u'\n');
        QVERIFY2(
            text.contains(u"VELT-YRT    Odsetki ustawowe za opóźnienie * Rozliczenie należności "
                          "na dzień: 2024.05.17\n"_s),
            qPrintable(text));
        QVERIFY(text.contains(u"\nDokument: Lokal 12  Do zapłaty: "_s));
        QVERIFY(text.contains(u"\n|   1      1 200,00  2021.03.31  Czynsz I"_s));
        QVERIFY(text.contains(u"\n|   2        800,00  2022.02.15  Media"_s));
        QVERIFY(text.contains(u"\n|SUMA      2 000,00 "_s));
        QCOMPARE(user.grid("TabN").DataRows(), rows);

        // Results that are out of date aren't listed.
        user.grid("TabN").SetCellText(1, 1, u"1300");
        const QString typed = textShownBy([&] { user.give("SBtnDispDok"); }).text;
        QVERIFY2(typed.contains(u"\n|SUMA      2 100,00 "_s), qPrintable(typed));
        QVERIFY2(!typed.contains(u"Do zapłaty"_s, Qt::CaseInsensitive), qPrintable(typed));
    }
    /// What was paid, with what was deducted from it, comes to what was settled, and so do the
    /// parts of that. Most payments have neither deductions nor costs, and no columns for them.
    void listsAllPartsOfPayments()
    {
        ReceivablesTrial user;
        user.open();
        user.typeRows("TabN", {u"16|2022.02.28|<KU>"_s});
        user.typeRows("TabW", {u"100|2022.02.25|Komornik|10"_s});
        settle(user);
        const QString text = textShownBy([&] { user.give("SBtnDispTW"); }).text;
        QVERIFY2(text.contains(
                     QRegularExpression(u"\\|SUMA +600,00 +10,00 .* 16,00 +610,00 +0,00\\|"_s)),
                 qPrintable(text));
    }
    /// The break from 1 to 20 January takes 20 of the 31 days after the due date.
    void tellsTheHistoryOfInterest()
    {
        ReceivablesTrial user;
        user.open();
        user.typeRows("TabN", {u"1000|2020.12.31|Czynsz"_s, u"500|2024.05.30|Później"_s});
        user.typeHeader(u"Lokal 12"_s, u"2021.01.31"_s);
        user.give("TMIWidokLOP");
        user.grid("TabLOP").setFocus();
        user.type(u"2021.01.01\n2021.01.20\n"_s);
        user.part<QAbstractButton>("CBoxLOP")->click();
        user.program.prompter.answers = {{1, {}}};
        user.calculate();
        user.grid("TabN").GoToCell(1, 1);
        const QString told = textShownBy([&] { user.give("TBtnHist"); }).text;
        QVERIFY2(told.contains(
                     u"2021.01.01  2021.01.31     11/31          5,60               1,69 / 4,76"_s),
                 qPrintable(told));
        QCOMPARE(user.cell("TabN", "kwt4", 1), u"1,69"_s);
    }
    /// A whole tax would bear none that is so small.
    void tellsTheInterestOnWhatIsLeftOfATax()
    {
        ReceivablesTrial user;
        user.open();
        user.window->changeCode({.interestKind = InterestKind::PZ});
        user.typeRows("TabN", {u"1000|2024.01.31|Podatek"_s});
        user.typeRows("TabW", {u"950|2024.06.28|<NG>"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.07.31"_s);
        user.calculate();
        user.grid("TabN").GoToCell(1, 1);
        const QString told = textShownBy([&] { user.give("TBtnHist"); }).text;
        const QString charged = user.cell("TabN", "kwt6", 1);
        QCOMPARE(charged, u"4,00"_s);
        QCOMPARE(told.section(u"od podatków:"_s, 1).section(u'\n', 0, 0).trimmed(), charged);
    }
    /// The history is told before "OBLICZ", too. No letter is made of rates that are no more.
    void othersRatesAreHeeded()
    {
        ReceivablesTrial user;
        const QString folder = user.program.folder.path();
        QCOMPARE(user.tables.LoadTables(folder), QStringList());
        user.open();
        user.typeRows("TabN", {u"1000|2024.01.31|Czynsz"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        TPLOAG theirs(user.program.calendar);
        QCOMPARE(theirs.LoadTables(folder), QStringList());
        const auto saveRate = [&](double rate) {
            _tabela_odsetek &rates = theirs.rates(InterestKind::US);
            rates.SetRates({{PackDate(2020, 1, 1), rate}});
            QCOMPARE(rates.table()->Save(rates.table()->rows(), {}, {}), QString());
        };
        saveRate(12.25);
        user.grid("TabN").GoToCell(1, 1);
        const QString told = textShownBy([&] { user.give("TBtnHist"); }).text;
        QVERIFY2(told.contains(u" 12,25 "_s), qPrintable(told));

        user.program.prompter.answers = {{1, {}}}; // of the users' table
        user.calculate();
        QVERIFY(user.window->result());
        saveRate(13);
        user.give("ACMkUPO");
        QVERIFY2(user.status().contains(u"po uprzednim wykonaniu operacji \"Oblicz\""_s),
                 qPrintable(user.status()));
    }
    /// Its lines come to the interest in the table, but for grosze of rounding. Tax is rounded
    /// more.
    void explainsTheInterestOfEveryExample()
    {
        ReceivablesTrial user;
        user.open();
        for (const RnExample &example : rnExamples()) {
            user.window->changes().forget();
            user.program.prompter.answers.clear();
            user.give(example.command.toLatin1().constData());
            user.calculate();
            const Settlement *settled = user.window->result();
            QVERIFY2(settled, qPrintable(example.command.toString()));
            for (int row = 1; row <= int(settled->document.receivables.size()); ++row) {
                user.grid("TabN").GoToCell(1, row);
                const QString told = textShownBy([&] { user.give("TBtnHist"); }).text;
                const PackedDate due = settled->document.receivables[size_t(row - 1)].TerZ;
                QVERIFY2(told.contains(u"Termin zapłaty:  "_s + DateToText(due)), qPrintable(told));
                const QStringList days = told.section(u"obliczone na dzień: "_s, 1)
                                             .split(QRegularExpression(u"[^0-9.]+"_s))
                                             .filter(QRegularExpression(u"^\\d{4}[.]"_s));
                QVERIFY2(days.first() == *std::ranges::max_element(days), qPrintable(told));
                const auto amountAfter = [&](const QString &words) {
                    const QString amount = told.section(words, 1).section(u'\n', 0, 0);
                    return amount.section(u"  "_s, -1).remove(u' ').replace(u',', u'.').toDouble();
                };
                const ReceivableResult &result =
                    settled->document.receivables[size_t(row - 1)].result;
                const double charged =
                    result.principalDue > 0 ? result.interestOnUnpaid : result.interestCharged;
                const double allowed = settled->terms.tax ? 1.0 : 0.03;
                QVERIFY2(std::abs(amountAfter(u"R a z e m:"_s) - charged) < allowed,
                         qPrintable(u"%1, %2\n%3"_s.arg(example.command).arg(charged).arg(told)));
            }
        }
    }
    void offersPrintoutsInMenus()
    {
        ReceivablesTrial user;
        user.open();
        settle(user);
        user.give("TBtnTab");
        auto *menu = user.part<QMenu>("PopupMenuKRN");
        QVERIFY(menu->isVisible());
        for (const QAction *printout : menu->actions())
            QVERIFY(printout->isSeparator() || !printout->isVisible() || printout->isEnabled());
    }

private:
    static void settle(const ReceivablesTrial &user)
    {
        user.typeRows("TabN", {u"1200|2021.03.31|Czynsz I"_s, u"800|2022.02.15|Media"_s});
        user.typeRows("TabW", {u"500|2022.03.01|Przelew"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        user.calculate();
    }
};

ADD_TESTS(ResultCommandsTest)
#include "result_commands_test.moc"
