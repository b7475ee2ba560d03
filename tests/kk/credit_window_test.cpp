// The calculator of credits, as its clerk uses it.
#include "harness/calculator_fixture.h"
#include "harness/for_everyone.h"
#include "harness/harness.h"
#include "harness/modal_windows.h"
#include "help/help_texts.h"
#include "kk/windows/credit_form.h"
#include "kk/windows/credit_window.h"
#include "toolkit/parameter_panel.h"

#include <QAction>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QTimer>

using namespace Qt::StringLiterals;

class CreditWindowTest : public QObject, private CalculatorFixture<TFYRT_KK>
{
    Q_OBJECT

    void open()
    {
        openWindow([](QStringView) {});
    }
    _TTabela &instalments() { return window_->form().owed().grid(); }
    QWidget *scheduleWindow()
    {
        give(u"TmiHR"_s);
        for (QWidget *window : QApplication::topLevelWidgets())
            if (window->objectName() == u"TFYRT_KKHR")
                return window;
        return nullptr;
    }
    /// With its first example calculated.
    QWidget *makeSchedule()
    {
        QWidget *window = scheduleWindow();
        partOf<QAction>(*window, u"Przyk1"_s)->trigger();
        partOf<QPushButton>(*window, u"SBtnOblicz"_s)->click();
        return window;
    }

private Q_SLOTS:
    void init()
    {
        startProgram();
        open();
    }
    void cleanup() { endProgram(); }

    void everyoneCanUseIt() { QCOMPARE(hindrances(*window_), QString()); }

    /// The screen of a small laptop on which everything is shown at twice its size.
    void aSmallScreenHasRoomForWork()
    {
        give(u"Przyk1"_s);
        window_->showNormal();
        window_->setFixedSize(683, 374);
        for (EntryTable *table : {&window_->form().paid(), &window_->form().owed()}) {
            table->grid().setFocus();
            const QWidget *rows = table->grid().viewport();
            QTRY_VERIFY(rows->visibleRegion().boundingRect().height() >=
                        5 * table->grid().rowHeight(0));
        }
        window_->form().goToField(u"NazDok");
        const QWidget *box = window_->focusWidget();
        QTRY_COMPARE(box->visibleRegion().boundingRect(), box->rect());
    }

    /// The rows that the help shows are those of the example.
    void theHelpShowsTheExample()
    {
        give(u"Przyk1"_s);
        const QString help = helpText(u"HelpKK"_s, {}).join(u' ').simplified();
        const auto rowOf = [](const _TTabela &grid, int row, int columns) {
            QStringList texts;
            for (int col = 1; col <= columns; ++col)
                texts += grid.cellText(col, row).trimmed();
            return texts.join(u' ');
        };
        for (const QString &row : {rowOf(instalments(), 1, 5), rowOf(instalments(), 2, 5),
                                   rowOf(window_->form().paid().grid(), 1, 3)})
            QVERIFY2(help.contains(row), qPrintable(row));
    }

    /// The first instalment was paid on its day, but for a grosz.
    void theHistoryIgnoresPayments()
    {
        give(u"Przyk1"_s);
        const auto historyOf = [this](int row) {
            instalments().GoToCell(1, row);
            return textShownBy([this] { give(u"TBtnHist"_s); }).text;
        };
        const auto total = [](const QString &history) {
            return history.section(u"R a z e m:"_s, 1).section(u"  "_s, -1).trimmed();
        };
        QCOMPARE(total(historyOf(1)), u"16,15"_s); // 212 days at 8 % on all of it
        calculate();
        QCOMPARE(total(historyOf(1)), u"16,15"_s);
    }

    void aLockedScheduleSaysHowItIsChanged()
    {
        give(u"Przyk1"_s);
        give(u"TmiEditH"_s);
        calculate();
        ::type(u"5"_s);
        QCOMPARE(
            status().simplified(),
            u"Błąd: Harmonogram odblokuje przycisk \"Zablokowany\", a do wpłat prowadzi Alt+2"_s);

        give(u"SBtnZaz"_s);
        calculate();
        QVERIFY2(status().endsWith(u"Wyłączone wiersze: 1"), qPrintable(status()));
    }

    /// Their title heads every page and names the file.
    void listedTablesBearTheNameOfTheDocument()
    {
        give(u"Przyk1"_s);
        calculate();
        for (const QString &command : {u"SBtnDispTN"_s, u"SBtnDispTW"_s}) {
            const QString title = textShownBy([&] { give(command); }).title;
            QVERIFY2(title.contains(u"Wzorowa Anna"), qPrintable(title));
        }
    }

    /// Both orders of covering; the yearly rate follows from the equation of its directive.
    void theExampleIsSettled()
    {
        give(u"Przyk1"_s);
        QCOMPARE(window_->code().text(), u"UM2K61"_s);
        QCOMPARE(cell(u"kwtN"_s, 48), u"493,88"_s);
        QCOMPARE(cell(u"TerZ"_s, 4), u"2015.05.04"_s); // after a Saturday and a holiday
        calculate();
        QCOMPARE(status(),
                 u"Na 2015.09.02  Do spłaty: 20 918,66 zł     (w tym zaległości: 509,07 zł )"_s);
        QCOMPARE(part<QAction>(u"SBtnRRSO"_s)->text(), u"RRSO: 10,56%"_s);

        // What is paid too much is an overpayment, or pays the next instalments.
        EntryTable &payments = window_->form().paid();
        payments.grid().SetCellText(5, payments.grid().FieldSet().FindField(u"kwtWpl"), u"5000");
        calculate();
        QCOMPARE(payments.total(u"kwtWplNad"), 2995.58);
        auto *order = part<QComboBox>(u"CBSpRozl"_s);
        order->setCurrentIndex(0);
        Q_EMIT order->activated(0);
        QVERIFY(!window_->result());
        calculate();
        QCOMPARE(payments.total(u"kwtWplNad"), 0.0);
    }

    /// A bank's schedule is typed, and what follows from the parts comes by itself.
    void aScheduleIsTyped()
    {
        typeInHeader(u"DtBr"_s, u"2024.04.01"_s);
        typeInHeader(u"DtUM"_s, u"2024.01.15"_s);
        typeInHeader(u"UKRED"_s, u"2000"_s);
        typeInHeader(u"POKK"_s, u"400"_s);
        typeInHeader(u"kwtSR"_s, u"2500"_s);
        QVERIFY2(status().endsWith(u"Powinno być:     2 400,00"_s), qPrintable(status()));
        typeInHeader(u"kwtSR"_s, u"2400"_s);

        instalments().setFocus();
        instalments().GoToCell(1, 1);
        type({u"2024.02.15"_s, {}, u"1200"_s, u"24"_s, {}});
        QCOMPARE(cell(u"TerZ"_s, 1), u"2024.02.15"_s);
        QCOMPARE(cell(u"kwtR"_s, 1), u"1 224,00"_s);
        instalments().AddRowAtEnd();
        instalments().GoToCell(1, 2);
        type({u"2024.03.16"_s, u"2024.03.18"_s, u"1200"_s, u"12"_s, {}}); // after a Saturday
        QCOMPARE(cell(u"TerZ"_s, 2), u"2024.03.18"_s);
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"kwt5"_s, 1), u"1 200,00"_s);
        QCOMPARE(cell(u"kwt6"_s, 1), u"24,00"_s);
    }

    /// What follows from it does so, too.
    void whatIsTypedCountsWithoutEnter()
    {
        give(u"Przyk1"_s);
        instalments().GoToCell(4, 1);
        press(Qt::Key_F2);
        typeOver(u"160"_s);
        window_->form().paid().grid().setFocus();
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"kwtR"_s, 1), u"507,63"_s);

        window_->form().goToField(u"UKRED");
        typeOver(u"20100"_s);
        window_->form().goToField(u"DtBr");
        calculate();
        QVERIFY(!window_->result()); // the instalments repay another sum
        QCOMPARE(window_->document().main.header.kwtSR, 20100.0);
    }

    /// It would be closed away unasked.
    void whatIsPickedFromAListIsAChange()
    {
        give(u"Przyk1"_s);
        window_->changes().forget();
        window_->form().goToField(u"TypHR");
        press(Qt::Key_L, Qt::ControlModifier);
        auto *types = partOf<QListWidget>(*window_);
        press(Qt::Key_Home, types);
        press(Qt::Key_Return, types);
        QCOMPARE(window_->document().main.header.TypHR, u"WD"_s);
        QVERIFY(window_->changes().areThere());
    }

    /// Some type only the day of payment.
    void onlyPlannedDatesAreMoved()
    {
        const auto note = [this] {
            for (const QLabel *label : window_->findChildren<QLabel *>())
                if (label->text().startsWith(u"Przesunięte"))
                    return label->text();
            return QString();
        };
        instalments().setFocus();
        instalments().GoToCell(2, 1);
        type({u"2024.02.15"_s, u"1200"_s});
        QCOMPARE(cell(u"TerZ"_s, 1), u"2024.02.15"_s);
        QCOMPARE(note(), QString());
        instalments().GoToCell(1, 1);
        type({u"2024.02.14"_s});
        QCOMPARE(note(), u"Przesunięte terminy zapłaty: 1"_s);
    }

    void aDueDateFollowsTheSchedule()
    {
        give(u"Przyk1"_s);
        press(Qt::Key_Home);
        type({u"2015.02.03"_s});
        QCOMPARE(cell(u"TerZ"_s, 1), u"2015.02.03"_s);
    }

    /// A bank's table has neither due dates on working days nor totals.
    void whatACopiedTableLeavesOutFollows()
    {
        typeInHeader(u"DtBr"_s, u"2026.05.04"_s);
        typeInHeader(u"DtUM"_s, u"2026.01.15"_s);
        typeInHeader(u"UKRED"_s, u"2000"_s);
        instalments().setFocus();
        QApplication::clipboard()->setText(u"2026.02.15\t\t1000\t20\r\n2026.03.15\t\t1000\t10"_s);
        give(u"TmiTabFromClip"_s);
        for (const QLabel *label : window_->findChildren<QLabel *>())
            QVERIFY(!label->text().startsWith(u"Przesunięte"));
        const QString history = textShownBy([this] { give(u"TBtnHist"_s); }).text;
        QVERIFY2(history.contains(u"2026.02.16"_s), qPrintable(history));
        calculate();
        QVERIFY2(window_->result(), qPrintable(status()));
        QCOMPARE(cell(u"TerZ"_s, 2), u"2026.03.15"_s);
        QCOMPARE(cell(u"kwtR"_s, 2), u"1 010,00"_s);
        QVERIFY(window_->annualCost()->rate());
        QCOMPARE(window_->annualCost()->flows().back().TerZ, PackDate(2026, 3, 15));
    }

    void aScheduleIsInserted()
    {
        typeInHeader(u"NazDok"_s, u"Kowalska"_s);
        QWidget *schedule = makeSchedule();
        QVERIFY(schedule);
        QVERIFY(QTest::qWaitForWindowActive(schedule));
        constexpr int name = 15; // a schedule without one leaves the document its own
        qobject_cast<QLineEdit *>(partOf<_TRPar>(*schedule, u"ParHR"_s)->input(name))->clear();
        press(Qt::Key_W, Qt::AltModifier, schedule); // "&Wstaw harmonogram"
        QVERIFY(!schedule->isVisible());
        window_->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
        QCOMPARE(instalments().DataRows(), 24);
        QCOMPARE(cell(u"kwtR"_s, 1), u"332,64"_s);
        QCOMPARE(cell(u"kwtR"_s, 24), u"332,71"_s);
        QCOMPARE(window_->document().main.header.TypHR, u"WM"_s);
        QCOMPARE(window_->document().main.header.NazDok, u"Kowalska"_s);

        // It is locked; what is typed then goes nowhere, and unlocking shows what was there.
        QVERIFY(!part<QAction>(u"TmiEditH"_s)->isChecked());
        instalments().setFocus();
        instalments().GoToCell(3, 1);
        type({u"9"_s});
        QCOMPARE(cell(u"kwtN"_s, 1), u"295,70"_s);
        give(u"TmiEditH"_s);
        QVERIFY(part<QAction>(u"TmiEditH"_s)->isChecked());
        instalments().GoToCell(3, 1);
        press(Qt::Key_F2);
        typeOver(u"9\n"_s);
        QCOMPARE(cell(u"kwtN"_s, 1), u"9,00"_s);
        give(u"TmiEditH"_s);
        QCOMPARE(cell(u"kwtN"_s, 1), u"9,00"_s);

        // Its file has its costs, but no other credit has them.
        program_->prompter.files = {program_->folder.filePath(u"kredyt.dkk"_s)};
        QVERIFY(window_->session().saveAs());
        give(u"Przyk1"_s);
        QVERIFY(window_->document().schedule.costs.empty());
        window_->changes().forget();
        QVERIFY(window_->session().open(program_->folder.filePath(u"kredyt.dkk"_s)));
        QCOMPARE(window_->document().schedule.costs.size(), 1U);
        QVERIFY(!part<QAction>(u"TmiEditH"_s)->isChecked());
    }

    /// Whoever tries out another frequency, or is typing the next cost, has the same credit. So has
    /// who opens it again.
    void theYearlyCostIsThatOfAWholeSchedule()
    {
        QWidget *schedule = makeSchedule();
        partOf<_TTabela>(*schedule, u"TabKD"_s)->SetCellText(1, 1, u"OM"_s);
        partOf<QPushButton>(*schedule, u"SBtnOblicz"_s)->click();
        partOf<QAction>(*schedule, u"SBtnWstawHR"_s)->trigger();
        typeInHeader(u"DtBr"_s, u"2019.05.01"_s);
        const auto yearlyCost = [this] {
            calculate();
            return window_->result() ? part<QAction>(u"SBtnRRSO"_s)->text() : status();
        };
        const QString monthly = u"RRSO: 9,45%"_s;
        QCOMPARE(yearlyCost(), monthly);
        auto *terms = partOf<_TRPar>(*schedule, u"ParHR"_s);
        qobject_cast<QComboBox *>(terms->input(4))->setCurrentIndex(2);
        QCOMPARE(yearlyCost(), monthly);
        const QString file = program_->folder.filePath(u"kredyt.dkk"_s);
        program_->prompter.files = {file};
        QVERIFY(window_->session().saveAs());
        QVERIFY(window_->session().open(file));
        QCOMPARE(yearlyCost(), monthly);

        auto *costs = partOf<_TTabela>(*scheduleWindow(), u"TabKD"_s);
        costs->SetCellText(1, 1, {});
        QCOMPARE(yearlyCost(), monthly);
        costs->SetCellText(1, 1, u"OP"_s);
        QCOMPARE(yearlyCost(), u"RRSO: 9,77%"_s);
    }

    /// Somebody asks what another credit would cost.
    void aTrialLeavesTheScheduleOfItsDocument()
    {
        QWidget *schedule = makeSchedule();
        partOf<QAction>(*schedule, u"SBtnWstawHR"_s)->trigger();
        constexpr int amount = 5;
        partOf<_TRPar>(*scheduleWindow(), u"ParHR"_s)->SetFieldText(amount, u"5000"_s);
        schedule->close();
        const QString file = program_->folder.filePath(u"kredyt.dkk"_s);
        program_->prompter.files = {file};
        QVERIFY(window_->session().saveAs());
        QVERIFY2(status().contains(u"innego kredytu"), qPrintable(status()));
        QVERIFY(window_->session().open(file));
        QCOMPARE(window_->document().schedule.terms.amounts.UKRED, 7513.0);
    }

    /// The next one is another customer's, and must not be saved over it.
    void aScheduleFileStaysWithItsDocument()
    {
        const auto isRegistered = [this] {
            return partOf<QLabel>(*scheduleWindow(), u"LabIdentDok"_s)->text() != u"...nowy";
        };
        for (const QString &next : {u"TMINowy"_s, u"Przyk1"_s}) {
            QWidget *schedule = makeSchedule();
            program_->prompter.files = {program_->folder.filePath(u"Zielinski %1.hkk"_s.arg(next))};
            partOf<QAction>(*schedule, u"TMISaveAsDokTxt"_s)->trigger();
            QVERIFY(isRegistered());
            window_->changes().forget();
            part<QAction>(next)->trigger();
            QVERIFY2(!isRegistered(), qPrintable(next));
        }
    }

    /// Instalments come last, and so do the dates of a schedule.
    void whatWasBegunIsKept_data()
    {
        QTest::addColumn<bool>("isSchedule");
        QTest::newRow("a header") << false;
        QTest::newRow("a schedule") << true;
    }
    void whatWasBegunIsKept()
    {
        QFETCH(const bool, isSchedule);
        if (isSchedule) {
            QVERIFY(QTest::qWaitForWindowActive(scheduleWindow()));
            type({u"12000"_s, u"12"_s});
        } else {
            typeInHeader(u"UKRED"_s, u"12000"_s);
        }
        QVERIFY(window_->close());
        open();
        QVERIFY(program_->prompter.questions.isEmpty());
        const _DokSN1 kept = window_->document();
        QCOMPARE(isSchedule ? kept.schedule.terms.amounts.UKRED : kept.main.header.UKRED, 12000.0);
    }

    /// It would be saved as nothing.
    void aHalfTypedScheduleIsNotSaved()
    {
        give(u"Przyk1"_s);
        auto *terms = partOf<_TRPar>(*scheduleWindow(), u"ParHR"_s);
        qobject_cast<QLineEdit *>(terms->input(13))->setText(u"2024.13.40"_s);
        program_->prompter.files = {program_->folder.filePath(u"kredyt.dkk"_s)};
        QVERIFY(!window_->session().saveAs());
        QVERIFY(terms->isVisible());
    }

    /// The commands would show nothing in its place, or count with today.
    void whatCannotBeReadIsLeftAlone()
    {
        give(u"Przyk1"_s);
        window_->form().goToField(u"DtBr"_s);
        auto *date = qobject_cast<QLineEdit *>(window_->focusWidget());
        date->setText(u"2015.13.40"_s);
        for (const QString &command : {u"TmiPrzesTerZ"_s, u"TBtnHist"_s}) {
            instalments().setFocus();
            give(command);
            QCOMPARE(date->text(), u"2015.13.40"_s);
            QVERIFY(date->hasFocus());
        }
        date->setText(u"2015.09.02"_s);
        instalments().SetCellText(2, 3, u"25O,00"_s);
        give(u"TmiPrzesTerZ"_s);
        QCOMPARE(instalments().cellText(3, 2), u"25O,00"_s);
    }

    void whatIsWrongIsTold_data()
    {
        QTest::addColumn<QString>("field");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("message");
        QTest::newRow("date") << u"DtBr"_s << u""_s
                              << u"Nie podano daty: \"Rozliczenie na dzień\""_s;
        QTest::newRow("settled before it is paid out")
            << u"DtUM"_s << u"2016.01.01"_s
            << u"Data rozliczenia jest wcześniejsza niż data uruchomienia kredytu."_s;
        QTest::newRow("due before it is paid out")
            << u"DtUM"_s << u"2015.02.03"_s
            << u"Termin raty jest wcześniejszy niż data uruchomienia kredytu."_s;
        QTest::newRow("another sum")
            << u"UKRED"_s << u"20000,01"_s
            << u"Niezgodność sumy kwot rat kapitałowych z kwotą kredytu ."_s;
    }
    void whatIsWrongIsTold()
    {
        QFETCH(const QString, field);
        QFETCH(const QString, text);
        QFETCH(const QString, message);
        give(u"Przyk1"_s);
        typeInHeader(field, text);
        calculate();
        QVERIFY2(status().endsWith(message), qPrintable(status()));
        QVERIFY(!window_->result());
    }

    /// Without the payments all that was due is owed; with them the due dates move the interest.
    void whatTheSettlementReads()
    {
        give(u"Przyk1"_s);
        calculate();
        for (const QString &command :
             {u"SBtnOffTabWpl"_s, u"TmiOffPrzesTerZ"_s, u"TmiPrzesTerZ"_s}) {
            QVERIFY(window_->result());
            give(command);
            QVERIFY2(!window_->result(), qPrintable(command));
            calculate();
        }
    }
};

ADD_TESTS(CreditWindowTest)
#include "credit_window_test.moc"
