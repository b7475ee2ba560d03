// The calculator of real-estate instalments, as its clerk uses it.
#include "harness/calculator_fixture.h"
#include "harness/for_everyone.h"
#include "harness/harness.h"
#include "harness/modal_windows.h"
#include "harness/parameter_dialogs.h"
#include "print/printed_pages.h"
#include "rates/program_tables.h"
#include "sn/debt_settlement.h"
#include "sn/windows/sn_form.h"
#include "sn/windows/sn_window.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QComboBox>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTimer>

using namespace Qt::StringLiterals;

class SnWindowTest : public QObject, private CalculatorFixture<TFYRT_sn>
{
    Q_OBJECT

    void open()
    {
        openWindow([](QStringView) {});
    }
    /// After the dialog of terms the window gets the keyboard back.
    void makeInstalments()
    {
        give(u"AcMkHR"_s);
        window_->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
    }
    /// Answers the dialog of terms, field by field, and accepts it once. What has no text stays.
    void fillDialog(const QStringList &texts)
    {
        inDialog([&texts](TFRPAR1 &dialog) {
            for (int n = 0; n < texts.size(); ++n) {
                QWidget *input = dialog.Panel->input(n + 1);
                if (auto *list = qobject_cast<QComboBox *>(input); list && !texts[n].isEmpty())
                    list->setCurrentIndex(texts[n].toInt() - 1);
                else if (!texts[n].isEmpty())
                    qobject_cast<QLineEdit *>(input)->setText(texts[n]);
            }
            dialog.ButWykonaj->click();
        });
        makeInstalments();
    }
    /// What the dialog says when it opens. It is cancelled, perhaps with other terms in it.
    QString offered(const QStringList &typed = {})
    {
        QStringList texts;
        inDialog([&](TFRPAR1 &dialog) {
            for (int n = 2; auto *box = qobject_cast<QLineEdit *>(dialog.Panel->input(n)); ++n) {
                texts += box->text().trimmed();
                if (n <= typed.size() && !typed[n - 1].isEmpty())
                    box->setText(typed[n - 1]);
            }
        });
        makeInstalments();
        return texts.join(u'|');
    }
    QString inHeader(const QString &field)
    {
        window_->form().goToField(field);
        return qobject_cast<QLineEdit *>(window_->focusWidget())->text().trimmed();
    }

private Q_SLOTS:
    void init()
    {
        startProgram();
        open();
    }
    void cleanup() { endProgram(); }

    void everyoneCanUseIt() { QCOMPARE(hindrances(*window_), QString()); }

    /// The header comes first, then what was typed there last; never another's amounts and dates.
    void theDialogOffersTheTermsOfItsDocument()
    {
        window_->form().goToField(u"DtUM");
        type({u"2023.03.15"_s, u"24000"_s});
        QCOMPARE(offered({{}, {}, u"77"_s, u"4000"_s, u"2023.04.15"_s, u"5"_s}),
                 u"2023.03.15|24 000,00|||10|100,00"_s);
        fillDialog({});
        QCOMPARE(cell(u"kwtN"_s, 5), u"5 000,00"_s);
        typeInHeader(u"DtUM"_s, u"2023.03.16"_s);
        QCOMPARE(offered(), u"2023.03.16|24 000,00|4 000,00|2023.04.15|5|100,00"_s);
        window_->changes().forget();
        QVERIFY(window_->session().newDocument());
        QCOMPARE(offered(), u"||||5|100,00"_s);
    }

    /// The day of the sale would take its place.
    void aDateThatCannotBeReadIsLeftAlone()
    {
        window_->form().goToField(u"DtBr");
        auto *date = qobject_cast<QLineEdit *>(window_->focusWidget());
        date->setText(u"2023.13.40"_s);
        window_->form().owed().grid().setFocus();
        give(u"AcMkHR"_s);
        QCOMPARE(date->text(), u"2023.13.40"_s);
        QVERIFY(date->hasFocus());
    }

    /// It would be charged as the whole rate.
    void aCoefficientThatIsRefusedIsNotCharged()
    {
        give(u"TMIPrzyklad"_s);
        window_->form().goToField(u"WspPrc");
        typeOver(u"-50"_s);
        window_->form().goToField(u"DtBr");
        calculate();
        QVERIFY(!window_->result());
        QCOMPARE(inHeader(u"WspPrc"_s), u"-50"_s);
    }

    /// Also of who never was in its field.
    void theDialogRefusesWhatNobodyCharges()
    {
        fillDialog(
            {u"2"_s, u"2007.10.11"_s, u"35000"_s, u"20000"_s, u"2007.11.30"_s, u"13"_s, u"-5"_s});
        QVERIFY(window_->form().owed().grid().IsEmpty());
        give(u"TMIWidokOA"_s);
        fillDialog(
            {{}, u"2010.01.04"_s, u"2010.03.01"_s, u"5"_s, u"1000"_s, {}, u"2011.03.01"_s, u"3"_s});
        QVERIFY(window_->form().owed().grid().IsEmpty());
    }

    /// What was settled can be read and printed, in three cards.
    void theCards()
    {
        QVERIFY(!window_->commands()[u"TMIDispRN"_s]->isEnabled());
        give(u"TMIPrzyklad"_s);
        calculate();
        QWidget *name = window_->findChild<_TRPar *>(u"ParDok"_s)->input(1);
        name->setFocus();
        QTest::keyClick(name, Qt::Key_Home);
        QTest::keyClicks(name, u"7"_s);
        const QString corrected = u"7Umowa GM/U0001/2007"_s;
        const QString file = program_->folder.filePath(u"a.pdf"_s);
        program_->prompter.printTo = file;
        for (const auto &[show, print, line] :
             {std::array{u"TMIDispRN"_s, u"TMIPrintRN"_s, u"KARTA ROZLICZEŃ"_s},
              std::array{u"TMIDispKRN"_s, u"TMIPrintKRN"_s, u"Rata"_s},
              std::array{u"TmiDispRozlW"_s, u"TMIPrintRozlW"_s, u"Wpłata"_s}}) {
            const QString shown = textShownBy([&] { give(show); }).text;
            QVERIFY2(shown.contains(line, Qt::CaseInsensitive), qPrintable(shown));
            QVERIFY2(shown.contains(corrected), qPrintable(shown));
            give(print);
            const QString printed = printedPages(file).value(0).lines().join(u'\n');
            QVERIFY2(printed.contains(line, Qt::CaseInsensitive), qPrintable(printed));
        }
    }

    /// A flat is sold: the clerk types the terms, the table comes out, payments are settled.
    void aSale()
    {
        typeInHeader(u"DtBr"_s, u"2008.03.07"_s);
        fillDialog(
            {u"2"_s, u"2007.10.11"_s, u"35000"_s, u"20000"_s, u"2007.11.30"_s, u"13"_s, u"100"_s});
        QCOMPARE(cell(u"TerZ"_s, 1), u"2007.10.11"_s);
        QCOMPARE(cell(u"kwtN"_s, 1), u"20 000,00"_s);
        QCOMPARE(cell(u"TerZ"_s, 5), u"2008.02.29"_s);
        QCOMPARE(cell(u"kwtN"_s, 13), u"1 250,00"_s);

        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"kwt8"_s, 1), u"20 932,60"_s); // with late interest for 148 days
        QVERIFY2(status().startsWith(u"Do spłaty: "_s), qPrintable(status()));
        // Five instalments are due, 25 000 zł, with interest on the capital and for being late.
        QCOMPARE(window_->resultLines().owed,
                 u"Zaległości: 26 283,66 zł    (w tym odsetki: 1 014,53 zł)"_s);
    }

    /// Behind the decision on the next levy still stands the due date of the last one.
    void aLaterDecisionCanBeTyped()
    {
        give(u"TMIWidokOA"_s);
        fillDialog({u"5"_s,
                    u"2010.01.04"_s,
                    u"2010.03.01"_s,
                    u"100"_s,
                    u"1000"_s,
                    {},
                    u"2011.03.01"_s,
                    u"3"_s,
                    u"100"_s});
        QCOMPARE(cell(u"TerZ"_s, 3), u"2012.03.01"_s);
        int reached = 0;
        inDialog([this, &reached](TFRPAR1 &dialog) {
            dialog.Panel->FocusField(2);
            qobject_cast<QLineEdit *>(dialog.Panel->input(2))->clear();
            type({u"2011.08.28"_s});
            reached = dialog.Panel->CurrentField();
        });
        makeInstalments();
        QCOMPARE(reached, 3);
    }

    void aLevyWithoutAnIndexStaysAsItWasDecided()
    {
        give(u"TMIWidokOA"_s);
        inDialog([this](TFRPAR1 &dialog) {
            type(
                {{}, u"2025.10.04"_s, u"2026.03.01"_s, {}, u"1000"_s, {}, u"2027.03.01"_s, u"3"_s});
            dialog.ButWykonaj->click();
        });
        give(u"AcMkHR"_s);
        QCOMPARE(cell(u"kwtN"_s, 1), u"333,33"_s);
    }

    /// In February 2010 prices rose by 0.2 %. The clerk may know better. The document has only what
    /// came out, so its amount isn't indexed again.
    void aLevyIsIndexedOnce()
    {
        give(u"TMIWidokOA"_s);
        const QString decided = u"2010.01.04"_s;
        const QString due = u"2010.03.01"_s;
        fillDialog({{}, decided, due, {}, u"12000"_s, {}, u"2011.03.01"_s, u"3"_s});
        QCOMPARE(inHeader(u"kwtSR"_s), u"12 024,00"_s);
        inDialog([this](TFRPAR1 &dialog) {
            auto *index = qobject_cast<QLineEdit *>(dialog.Panel->input(4));
            index->setText(u"1O2"_s);
            dialog.Panel->FocusField(2);
            type({{}});
            QCOMPARE(index->text(), u"1O2"_s); // waits to be mended
        });
        makeInstalments();
        program_->prompter.answers = {{1, {}}}; // the instalments are made anew
        fillDialog({{}, {}, {}, u"102"_s});
        QCOMPARE(inHeader(u"kwtSR"_s), u"12 240,00"_s);

        const QString file = program_->folder.filePath(u"oplata.dsn"_s);
        program_->prompter.files = {file};
        QVERIFY(window_->session().saveAs());
        open();
        QVERIFY(window_->session().open(file));
        QCOMPARE(offered(), u"2010.01.04|2010.03.01|100.200000||||10|100,00"_s);
        program_->prompter.answers = {{1, {}}};
        fillDialog({{}, {}, {}, {}, u"12000"_s, {}, u"2011.03.01"_s, u"3"_s});
        QCOMPARE(inHeader(u"kwtSR"_s), u"12 024,00"_s);

        typeInHeader(u"DtDC"_s, u"2010.02.01"_s); // no month lies between
        QVERIFY2(offered().startsWith(u"2010.02.01|2010.03.01|100.000000|12 000,00|"),
                 qPrintable(offered()));
    }

    /// Two programs work in one folder, and prices are known there by now.
    void aLevyIsIndexedByWhatOthersHaveSaved()
    {
        window_.reset();
        tables_ = std::make_unique<TPLOAG>(program_->calendar);
        QCOMPARE(tables_->LoadTables(program_->folder.path()), QStringList());
        open();
        TPLOAG theirs(program_->calendar);
        QCOMPARE(theirs.LoadTables(program_->folder.path()), QStringList());
        _opis_TBS &indices = *theirs.tables.Find(u"GUSMWCTU");
        _TSetP year = indices.rows().fields();
        _TbZapDOK rows(year);
        year.SetText(1, u"2011");
        year.SetReal(1 + 9, 102);
        rows.Append();
        QCOMPARE(indices.Save(rows, {}, {}), QString());
        give(u"TMIWidokOA"_s);
        fillDialog(
            {{}, u"2011.08.28"_s, u"2011.10.20"_s, {}, u"1000"_s, {}, u"2012.10.30"_s, u"3"_s});
        QCOMPARE(inHeader(u"kwtSR"_s), u"1 020,00"_s);
    }

    /// A coefficient belongs to a table of rates. Fifty days at 10 % on 15 000 zł: 205.48.
    void anAgreedRateIsChargedWhole()
    {
        give(u"TMIPrzyklad"_s);
        typeInHeader(u"WspPrc"_s, u"50"_s);
        auto *interest = part<QComboBox>(u"CBTbOds"_s);
        interest->setCurrentIndex(1);
        Q_EMIT interest->activated(1);
        give(u"TmiHR"_s); // a schedule would have no interest
        QVERIFY2(status().endsWith(u"Niewłaściwa wartość stopy procentowej"), qPrintable(status()));
        typeInHeader(u"StPrc"_s, u"10"_s);
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"odsKAP"_s, 2), u"205,48"_s);
        window_->changes().forget();
        QVERIFY(window_->session().newDocument());
        QVERIFY(window_->TbOds().segments().empty()); // it was another's
    }

    void examplesAreSettledAndKept_data()
    {
        QTest::addColumn<QString>("command");
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("told");
        QTest::addColumn<QStringList>("instalments"); // what their debtors paid for them
        QTest::newRow("sale") << u"TMIPrzyklad"_s << u"RW1K3"_s
                              << u"Do spłaty: 10 220,96 zł     (w tym zaległości: 3,95 zł )"_s
                              << QStringList{u"20 000,00"_s, u"1 352,84"_s, u"1 311,31"_s,
                                             u"1 305,74"_s, u"1 299,24"_s};
        QTest::newRow("levy") << u"TMIPrzyklad_OA"_s << u"RW0K5"_s << u"Do spłaty: 9 283,13 zł"_s
                              << QStringList{u"1 124,52"_s, u"1 148,23"_s, u"1 200,82"_s};
    }
    void examplesAreSettledAndKept()
    {
        QFETCH(const QString, command);
        // The example of a levy is explained first.
        QTimer::singleShot(0, this, [] {
            if (QWidget *help = QApplication::activeModalWidget())
                help->close();
        });
        give(command);
        calculate();
        QTEST(window_->code().text(), "code");
        QTEST(status(), "told");
        QFETCH(const QStringList, instalments);
        for (int row = 1; row <= instalments.size(); ++row)
            QCOMPARE(cell(u"kwtR"_s, row), instalments[row - 1]);

        const QString before = status();
        const QString file = program_->folder.filePath(u"umowa.dsn"_s);
        program_->prompter.files = {file};
        part<QAction>(u"TMISaveAsDokTxt"_s)->trigger();
        open();
        QVERIFY(window_->session().open(file));
        calculate();
        QCOMPARE(status(), before);
    }

    /// Line by line: the interest that the table has, over the days that it was charged for. It is
    /// told before, too.
    void theHistoryExplainsTheTable()
    {
        give(u"TMIPrzyklad"_s);
        const auto historyOf = [this](int row) {
            window_->form().owed().grid().GoToCell(1, row);
            give(u"TBtnHist"_s);
            return program_->prompter.questions.last().text.simplified();
        };
        const QString before = historyOf(3);
        calculate();
        QCOMPARE(historyOf(3), before);
        for (int row = 1; row <= 13; ++row) {
            const QString text = historyOf(row);
            QVERIFY2(text.endsWith(u' ' + cell(u"odsKAP"_s, row)), qPrintable(text));
            if (row == 3) // from the due date of the second to the day before its own
                QVERIFY2(text.contains(u"Kapitał: 13 750,00 Okres: 2007.11.30 - 2007.12.30 |"),
                         qPrintable(text));
        }
    }

    void whatIsMissingIsTold_data()
    {
        QTest::addColumn<QString>("field");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("message");
        QTest::newRow("date") << u"DtBr"_s << u""_s
                              << u"Nie podano daty: \"Rozliczenie na dzień\""_s;
        QTest::newRow("first day")
            << u"DtUM"_s << u""_s << u"Nie podano daty: \"Data sprzedaży\""_s;
        QTest::newRow("settled before the sale")
            << u"DtUM"_s << u"2009.01.01"_s
            << u"Data rozliczenia jest wcześniejsza niż data uruchomienia kredytu."_s;
        QTest::newRow("due before the sale")
            << u"DtUM"_s << u"2007.10.12"_s
            << u"Termin raty jest wcześniejszy niż data uruchomienia kredytu."_s;
        QTest::newRow("no amount")
            << u"kwtSR"_s << u""_s << u"Błędna wartość pola : \"Cena sprzedaży\""_s;
        QTest::newRow("another sum")
            << u"kwtSR"_s << u"34999,99"_s << u"Niezgodność sumy rat z kwotą kredytu ."_s;
    }
    void whatIsMissingIsTold()
    {
        QFETCH(const QString, field);
        QFETCH(const QString, text);
        QFETCH(const QString, message);
        give(u"TMIPrzyklad"_s);
        typeInHeader(field, text);
        calculate();
        QVERIFY2(status().endsWith(message), qPrintable(status()));
        QVERIFY(!window_->result());
        const _DokSN1 document = window_->document(); // the index refuses it, too
        const SettledDebt settled = settleDebt(document.main, document.fields, *tables_);
        QVERIFY(!settled.settlement);
    }

    /// In a document that is opened, too.
    void noCoefficientMeansTheWholeRates()
    {
        give(u"TMIPrzyklad"_s);
        calculate();
        const QString whole = cell(u"odsKAP"_s, 2);
        typeInHeader(u"WspPrc"_s, {});
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"odsKAP"_s, 2), whole);
        QCOMPARE(inHeader(u"WspPrc"_s), u"100,00"_s);
    }

    void anotherViewKeepsTheDocumentAndItsFile()
    {
        give(u"TMIPrzyklad"_s);
        program_->prompter.files = {program_->folder.filePath(u"umowa.dsn"_s)};
        QVERIFY(window_->session().saveAs());
        part<QComboBox>(u"CBTbOds"_s)->setCurrentIndex(1);
        Q_EMIT part<QComboBox>(u"CBTbOds"_s)->activated(1);
        give(u"TMIWidokOA"_s);
        QVERIFY(!window_->session().currentFile().isEmpty());
        QCOMPARE(cell(u"kwtN"_s, 1), u"20 000,00"_s);
    }

    /// The rows travel from view to view; a sale bears interest on all that is unpaid.
    void views()
    {
        give(u"TMIPrzyklad"_s);
        calculate();
        give(u"TMIWidokZO"_s);
        QVERIFY(!window_->result());
        QCOMPARE(cell(u"kwtN"_s, 1), u"20 000,00"_s);
        QVERIFY(part<QComboBox>(u"CBOdsKAP"_s)->isEnabled());
        give(u"TMIWidokSN"_s);
        QVERIFY(!part<QComboBox>(u"CBOdsKAP"_s)->isEnabled());
        QCOMPARE(window_->code().text(), u"RW1K3"_s);
    }
};

ADD_TESTS(SnWindowTest)
#include "sn_window_test.moc"
