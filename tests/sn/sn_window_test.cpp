// The calculator of real-estate instalments, as its clerk uses it.
#include "harness/calculator_fixture.h"
#include "harness/harness.h"
#include "harness/parameter_dialogs.h"
#include "print/printed_pages.h"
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
    /// Answers the dialog of terms, field by field, and accepts it once.
    void fillDialog(const QStringList &texts)
    {
        QTimer::singleShot(0, this, [texts] {
            auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
            QVERIFY(dialog);
            for (int n = 0; n < texts.size(); ++n)
                if (auto *box = qobject_cast<QLineEdit *>(dialog->Panel->input(n + 1)))
                    box->setText(texts[n]);
                else
                    qobject_cast<QComboBox *>(dialog->Panel->input(n + 1))
                        ->setCurrentIndex(texts[n].toInt() - 1);
            dialog->ButWykonaj->click();
            if (dialog->isVisible())
                dialog->reject();
        });
    }

private Q_SLOTS:
    void init()
    {
        startProgram();
        open();
    }
    void cleanup() { endProgram(); }

    void whatTheHeaderSaysIsNotTypedAgain()
    {
        window_->form().goToField(u"DtUM");
        type({u"2023.03.15"_s, u"24000"_s});
        QStringList shown;
        QTimer::singleShot(0, this, [&shown] {
            auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
            QVERIFY(dialog);
            shown = {dialog->Panel->GetFieldText(2), dialog->Panel->GetFieldText(3).trimmed()};
            dialog->reject();
        });
        give(u"AcMkHR"_s);
        QCOMPARE(shown, (QStringList{u"2023.03.15"_s, u"24 000,00"_s}));
    }

    /// What was settled can be read and printed, in three cards.
    void theCards()
    {
        QVERIFY(!window_->commands()[u"TMIDispRN"_s]->isEnabled());
        give(u"TMIPrzyklad"_s);
        calculate();
        const QString file = program_->folder.filePath(u"a.pdf"_s);
        program_->prompter.printTo = file;
        for (const auto &[show, print, line] :
             {std::array{u"TMIDispRN"_s, u"TMIPrintRN"_s, u"KARTA ROZLICZEŃ"_s},
              std::array{u"TMIDispKRN"_s, u"TMIPrintKRN"_s, u"Rata"_s},
              std::array{u"TmiDispRozlW"_s, u"TMIPrintRozlW"_s, u"Wpłata"_s}}) {
            QString shown;
            QTimer::singleShot(0, this, [&shown] {
                QWidget *viewer = QApplication::activeModalWidget();
                shown = viewer->findChild<QPlainTextEdit *>()->toPlainText();
                viewer->close();
            });
            give(show);
            QVERIFY2(shown.contains(line, Qt::CaseInsensitive), qPrintable(shown));
            give(print);
            const QString printed = printedPages(file).value(0).lines().join(u'\n');
            QVERIFY2(printed.contains(line, Qt::CaseInsensitive), qPrintable(printed));
        }
    }

    /// A flat is sold: the clerk types the terms, the table comes out, payments are settled.
    void aSale()
    {
        fillDialog(
            {u"2"_s, u"2007.10.11"_s, u"35000"_s, u"20000"_s, u"2007.11.30"_s, u"13"_s, u"100"_s});
        give(u"AcMkHR"_s);
        QCOMPARE(cell(u"TerZ"_s, 1), u"2007.10.11"_s);
        QCOMPARE(cell(u"kwtN"_s, 1), u"20 000,00"_s);
        QCOMPARE(cell(u"TerZ"_s, 5), u"2008.02.29"_s);
        QCOMPARE(cell(u"kwtN"_s, 13), u"1 250,00"_s);

        window_->form().setDate(PackDate(2008, 3, 7));
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"kwt8"_s, 1), u"20 932,60"_s); // with late interest for 148 days
        QVERIFY2(status().startsWith(u"Do spłaty: "_s), qPrintable(status()));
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
        give(u"AcMkHR"_s);
        QCOMPARE(cell(u"TerZ"_s, 3), u"2012.03.01"_s);
        int reached = 0;
        QTimer::singleShot(0, this, [&] {
            auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
            QVERIFY(QTest::qWaitForWindowActive(dialog));
            dialog->Panel->FocusField(2);
            qobject_cast<QLineEdit *>(dialog->Panel->input(2))->clear();
            type({u"2011.08.28"_s});
            reached = dialog->Panel->CurrentField();
            dialog->reject();
        });
        give(u"AcMkHR"_s);
        QCOMPARE(reached, 3);
    }

    /// Months without a published index don't count as months without a change of prices.
    void aLevyWithoutAnIndexIsNotMadeUnasked()
    {
        give(u"TMIWidokOA"_s);
        inDialog([this](TFRPAR1 &dialog) {
            dialog.Panel->FocusField(2);
            type({u"2025.10.04"_s, u"2026.03.01"_s, {}, u"1000"_s, {}, u"2027.03.01"_s, u"3"_s});
            dialog.ButWykonaj->click();
            QVERIFY(dialog.StatusLine->text().contains(
                u"Nie można wyznaczyć wskaźnika GUS dla okresu: 2025.10.04 - 2026.03.01"_s));
            type({u"101.4"_s});
            dialog.ButWykonaj->click();
        });
        give(u"AcMkHR"_s);
        QCOMPARE(cell(u"kwtN"_s, 1), u"338,00"_s);
    }

    /// A coefficient belongs to a table of rates. Fifty days at 10 % on 15 000 zł: 205.48.
    void anAgreedRateIsChargedWhole()
    {
        give(u"TMIPrzyklad"_s);
        typeInHeader(u"WspPrc"_s, u"50"_s);
        auto *interest = part<QComboBox>(u"CBTbOds"_s);
        interest->setCurrentIndex(1);
        Q_EMIT interest->activated(1);
        give(u"TmiHR"_s); // asks for no terms before there is a rate
        QVERIFY2(status().endsWith(u"Niewłaściwa wartość stopy procentowej"), qPrintable(status()));
        typeInHeader(u"StPrc"_s, u"10"_s);
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"odsKAP"_s, 2), u"205,48"_s);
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
        program_->prompter.files = {program_->folder.filePath(u"umowa.dsn"_s)};
        part<QAction>(u"TMISaveAsDokTxt"_s)->trigger();
        QVERIFY(window_->close());
        open();
        calculate();
        QCOMPARE(status(), before);
    }

    void whatIsMissingIsTold_data()
    {
        QTest::addColumn<QString>("field");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("message");
        QTest::newRow("date") << u"DtBr"_s << u""_s
                              << u"Nie podano daty: \"Rozliczenie na dzień\""_s;
        QTest::newRow("settled before the sale")
            << u"DtUM"_s << u"2009.01.01"_s
            << u"Data rozliczenia jest wcześniejsza niż data uruchomienia kredytu."_s;
        QTest::newRow("due before the sale")
            << u"DtUM"_s << u"2007.10.12"_s
            << u"Termin raty jest wcześniejszy niż data uruchomienia kredytu."_s;
        QTest::newRow("another sum")
            << u"kwtSR"_s << u"35000,01"_s << u"Niezgodność sumy rat z kwotą kredytu ."_s;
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
