#include "calculator_trial.h"
#include "platform/files.h"
#include "rates/windows/calculation_history.h"
#include "rates/windows/handy_calculator.h"

#include <QCalendarWidget>
#include <QComboBox>

using namespace Qt::StringLiterals;

class HandyCalculatorTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        trial_ = std::make_unique<CalculatorTrial>();
        open();
    }
    void cleanup()
    {
        calculator_.reset();
        trial_.reset();
    }

    void computesOnEveryAcceptedValue()
    {
        trial_->enter({u"1250,5"_s});
        QCOMPARE(trial_->shown("LabOds"), u"0,38"_s); // from yesterday to today
        trial_->enter({u"2024.03.01"_s, u"2024.01.15"_s});
        QCOMPARE(trial_->typed("kwt"), u"1 250,50"_s);
        QCOMPARE(trial_->shown("LabLDni"), u"46 dni"_s);
        QCOMPARE(trial_->shown("LabOds"), u"17,68"_s);
        QCOMPARE(trial_->shown("LabRazem"), u"1 268,18"_s);
        QCOMPARE(trial_->shown("LabKom"), u"Odsetki:  17,68"_s);
        QCOMPARE(trial_->focus(), u"kwt"_s);

        auto *month = trial_->part<QWidget>("DtBr")->findChild<QCalendarWidget *>();
        Q_EMIT month->clicked(QDate(2024, 2, 1));
        QCOMPARE(trial_->shown("LabLDni"), u"17 dni"_s);
        QCOMPARE(trial_->typed("DtBr"), u"2024.02.01"_s);
    }

    /// Enter goes round the values; Tab comes to everything else, too.
    void isUsedWithTheKeyboardAlone()
    {
        trial_->click("SbtnOnOffPrzerwy");
        QCOMPARE(hindrances(*calculator_), QString());
        trial_->part<ValueInput>("kwt")->box()->setFocus();
        trial_->enter({u"100"_s, u"x"_s});
        QCOMPARE(trial_->focus(), u"TerZ"_s);
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        QCOMPARE(QApplication::focusWidget()->objectName(), u"SbtnOnOffPrzerwy"_s);
    }

    void leavesOutBreaks()
    {
        trial_->enter({u"1250,50"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        trial_->click("SbtnOnOffPrzerwy");
        trial_->click("CBoxZaw");
        QCOMPARE(trial_->shown("LabOds"), u"17,68"_s); // none is entered yet

        trial_->click("CBoxZaw");
        trial_->click("SbtnOnOffPrzerwy");
        trial_->click("SbtnOnOffPrzerwy");
        trial_->enter({u"2024.02.10"_s, u"2024.02.12"_s, u"2024.01.25"_s, u"2024.01.20"_s});
        QCOMPARE(trial_->shown("LabOds"), u"17,68"_s);
        trial_->click("CBoxZaw");
        QCOMPARE(trial_->shown("LabOds"), u"14,22"_s);
        QCOMPARE(trial_->shown("LabLDni"), u"37/46 dni"_s);

        for (const char *button : {"CBoxZaw", "SbtnOnOffPrzerwy", "SbtnOnOffPrzerwy"})
            trial_->click(button);
        press(Qt::Key_Return, Qt::ShiftModifier);
        trial_->enter({u"2024.02.20"_s, u"2024.02.22"_s});
        trial_->click("CBoxZaw");
        QCOMPARE(trial_->shown("LabLDni"), u"34/46 dni"_s);

        trial_->click("SBtnClear"); // the next debt has none of them
        trial_->enter({u"1250,50"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        trial_->click("SbtnOnOffPrzerwy");
        QCOMPARE(trial_->shown("LabOds"), u"17,68"_s);

        choose("CBTNOds", u"KREDYTY/POŻYCZKI"_s);
        QCOMPARE(trial_->shown("LabOds"), u"17,68"_s);
        QVERIFY(!trial_->part<QWidget>("SbtnOnOffPrzerwy")->isEnabled());
    }

    void leavesOutAHalfTypedBreak()
    {
        trial_->enter({u"1250,50"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        trial_->click("SbtnOnOffPrzerwy");
        trial_->enter({u"2024.13.40"_s});
        trial_->click("CBoxZaw");
        QVERIFY(!trial_->part<QAbstractButton>("CBoxZaw")->isChecked());
        typeOver(u"2024.02.10\n"_s);
        trial_->enter({u"2024.02.20"_s, u"2024.02.22"_s}); // and no end
        trial_->click("CBoxZaw");
        QCOMPARE(trial_->shown("LabLDni"), u"35/46 dni"_s);
        QCOMPARE(trial_->shown("LabEdycja"), u"  Pominięto okres z jedną datą  "_s);
    }

    void chargesNothingForReversedDates()
    {
        trial_->enter({u"1000"_s, u"2024.01.15"_s, u"2024.03.01"_s});
        QCOMPARE(trial_->shown("LabOds"), QString());
    }

    void chargesNothingWithoutACoefficient()
    {
        choose("CBTNOds", u"KREDYTY/POŻYCZKI"_s);
        typeOver(u"1-2\n"_s); // is none
        trial_->part<ValueInput>("kwt")->box()->setFocus();
        trial_->enter({u"1000"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        QCOMPARE(trial_->shown("LabOds"), QString());
    }

    /// Interest of 0,00 would look like an answer.
    void chargesNothingWithoutRates()
    {
        trial_->enter({u"1000"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        choose("CBTbOds", u"Odsetki umowne-zmienna stopa %"_s);
        QCOMPARE(trial_->shown("LabStopa"), u"Tabela jest pusta"_s);
        QCOMPARE(trial_->shown("LabKom"), QString());
        QVERIFY(!trial_->part<QWidget>("SBtnAddHist")->isEnabled());
    }

    void keepsBothRates()
    {
        trial_->enter({u"1000"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        choose("CBTbOds", u"Odsetki umowne-stała stopa %"_s);
        QCOMPARE(trial_->shown("LabOds"), QString()); // no rate yet
        QCOMPARE(trial_->focus(), u"WspStPrc"_s);
        trial_->enter({u"12"_s});
        QCOMPARE(trial_->shown("LabOds"), u"15,08"_s);
        QCOMPARE(trial_->focus(), u"TerZ"_s);

        choose("CBTNOds", u"KREDYTY/POŻYCZKI"_s);
        choose("CBTbOds", u"Odsetki ustawowe za opóźnienie"_s);
        QCOMPARE(trial_->shown("LabOds"), u"14,14"_s);
        trial_->enter({u"50"_s});
        QCOMPARE(trial_->shown("LabOds"), u"7,07"_s);
        choose("CBTbOds", u"Odsetki umowne-stała stopa %"_s);
        QCOMPARE(trial_->typed("WspStPrc"), u"12,00"_s);
        choose("CBTbOds", u"Odsetki podatkowe"_s);
        QCOMPARE(trial_->typed("WspStPrc"), u"50,00"_s);
    }

    void enterTakesTheChoiceThatStands()
    {
        trial_->part<QComboBox>("CBTbOds")->setFocus();
        press(Qt::Key_Return);
        QCOMPARE(trial_->focus(), u"TerZ"_s);
    }

    void roundsTaxes()
    {
        choose("CBTbOds", u"Ods.podatkowe-PODATKI"_s);
        trial_->enter({u"2024.01.14"_s, u"1250,50"_s, u"2024.03.01"_s});
        QCOMPARE(trial_->shown("LabKom"), u"Odsetki:  23,00 (23,28)"_s);
        QCOMPARE(trial_->shown("LabRazem"), u"1 273,50"_s);
    }

    void showsNothingOfARefusedValue()
    {
        trial_->enter({u"1000"_s, u"x"_s, u"2024.01.14"_s, u"0"_s});
        QCOMPARE(trial_->focus(), u"kwt"_s);
        QCOMPARE(trial_->shown("LabKom"), QString());

        trial_->enter({u"1000"_s, u"x"_s});
        QVERIFY(!trial_->shown("LabKom").isEmpty());
        trial_->enter({u"2024.13.14"_s});
        QCOMPARE(trial_->focus(), u"TerZ"_s);
        QCOMPARE(trial_->shown("LabKom"), QString());
        QCOMPARE(trial_->shown("LabDWoP"), QString()); // it was a Sunday

        typeOver(u"15.03.24\n"_s); // or 2015
        QCOMPARE(trial_->focus(), u"TerZ"_s);
        QCOMPARE(trial_->shown("LabDWoP"), u"Podaj rok czterema cyframi"_s);
        typeOver(u"15.03.2024\n"_s);
        QCOMPARE(trial_->shown("LabDWoP"), QString());
    }

    /// Whoever types the next amount and prints or registers it at once would have the last one's.
    void nothingIsLeftOfTheAmountBefore()
    {
        trial_->enter({u"1250,50"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        QVERIFY(trial_->part<QWidget>("SBtnAddHist")->isEnabled());
        type(u"9"_s);
        QCOMPARE(trial_->shown("LabKom"), QString());
        QVERIFY(calculator_->findChild<_TTabela *>()->IsEmpty());
        QVERIFY(!trial_->part<QWidget>("SBtnAddHist")->isEnabled());
        type(u"\n"_s);
        QVERIFY(!trial_->shown("LabKom").isEmpty());
        QVERIFY(trial_->part<QWidget>("SBtnAddHist")->isEnabled());
    }

    void registersComputations()
    {
        trial_->enter({u"1250,50"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        QCOMPARE(trial_->shown("LabIHist"), u"0"_s);
        const QString place = trial_->focus();
        auto *add = trial_->part<QWidget>("SBtnAddHist");
        QTest::mouseClick(add, Qt::LeftButton);
        QTest::mouseClick(add, Qt::LeftButton);
        QCOMPARE(trial_->shown("LabIHist"), u"1"_s);
        QCOMPARE(trial_->focus(), place); // the next one is typed at once

        trial_->click("SBtnOffAutoHist");
        choose("CBTbOds", u"Ods.podatkowe-PODATKI"_s);
        trial_->enter({u"2024.01.15"_s, u"1250,50"_s}); // the same again
        QCOMPARE(trial_->shown("LabIHist"), u"2"_s);
        choose("CBTNOds", u"KREDYTY/POŻYCZKI"_s);
        QCOMPARE(partOf<CalculationHistory>(*calculator_)->report().join(u'\n') + u'\n',
                 QString::fromUtf8(testData("handy_history.txt")));

        trial_->click("SBtnDelHist");
        QCOMPARE(trial_->shown("LabIHist"), u"0"_s);
    }

    void isThereAgainTheNextTime()
    {
        trial_->enter({u"1250,50"_s, u"2024.03.01"_s, u"2024.01.15"_s});
        choose("CBTbOds", u"Odsetki podatkowe"_s);
        trial_->click("SbtnOnOffPrzerwy");
        trial_->enter({u"2024.01.20"_s, u"2024.01.25"_s});
        trial_->click("CBoxZaw");
        const QString interest = trial_->shown("LabOds");
        QCOMPARE(interest, u"19,82"_s);
        calculator_.reset();
        open();
        QCOMPARE(trial_->shown("LabOds"), interest);
        trial_->enter({u"500"_s});
        QCOMPARE(trial_->typed("kwt"), u"500,00"_s);
    }

    /// The program stays open over night, or is started again. A date that was typed stays, too.
    void goesOnWithTheNewDay()
    {
        for (const auto &[typed, overNight, nextRun] :
             {std::tuple(u"2024.05.10"_s, u"2024.05.10"_s, u"2024.05.10"_s),
              {u"x"_s, u"2024.05.20"_s, u"2024.05.21"_s}}) {
            trial_->enter({u"1000"_s, typed});
            calculator_->hide();
            trial_->calendar.time = trial_->calendar.time.addDays(1);
            calculator_->show();
            QCOMPARE(trial_->typed("DtBr"), overNight);
            calculator_.reset();
            trial_->calendar.time = trial_->calendar.time.addDays(1);
            open();
            QCOMPARE(trial_->typed("DtBr"), nextRun);
        }
    }

    void startsAnewWithoutAUsableFile_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::newRow("empty") << QByteArray();
        QTest::newRow("cut off") << QByteArray("{OPIS_TABELI}\r\n{DtB1||10 DT||}\r\nZAW|3|10,00|");
        QTest::newRow("values that cannot be")
            << QByteArray("ZAW|1|abc|2024.05.16|2024.05.17|0,00|-5,00|7|12|0|\r\n|||||\r\n");
    }

    void startsAnewWithoutAUsableFile()
    {
        QFETCH(QByteArray, text);
        calculator_.reset();
        writeFile(trial_->folder.filePath(u"DeskDokC1.txt"_s), text);
        open();
        trial_->enter({u"1250,50"_s});
        QCOMPARE(trial_->shown("LabOds"), u"0,38"_s);
        choose("CBTNOds", u"KREDYTY/POŻYCZKI"_s);
        QCOMPARE(trial_->typed("WspStPrc"), u"100,00"_s);
    }

    void saysWhyADayIsOff()
    {
        trial_->enter({u"1000"_s, u"x"_s, u"2024.01.14"_s});
        QCOMPARE(trial_->shown("LabDWoP"), u"NIEDZIELA"_s);
        trial_->enter({u"1000"_s, u"x"_s, u"2024.01.15"_s});
        QCOMPARE(trial_->shown("LabDWoP"), QString());
    }

    void tellsDaysWithoutARate()
    {
        choose("CBTbOds", u"Odsetki ust.za opóźnienie w trans.handlowych"_s);
        trial_->enter({u"2015.11.10"_s, u"1000"_s, u"2016.01.10"_s});
        QCOMPARE(trial_->shown("LabDWoP"), u"Brak stóp % przed 2016.01.01"_s);
        trial_->enter({u"2015.12.31"_s}); // the first day of interest is the next one
        QCOMPARE(trial_->shown("LabOds"), u"2,60"_s);
        QCOMPARE(trial_->shown("LabDWoP"), QString());
    }

    void showsRatesAndHelp()
    {
        trial_->readReport([this] { press(Qt::Key_F1); });
        QCOMPARE(trial_->report.value(0), u"VELT-YRT Podręczny kalkulator odsetek"_s);
        QCOMPARE(trial_->report.value(1).trimmed(), u"Podręczny kalkulator odsetek."_s);
        trial_->readReport([this] { trial_->click("DispTabOds"); });
        QCOMPARE(trial_->report.value(0), u"VELT-YRT Tabela stóp procentowych"_s);
        QVERIFY(trial_->report.contains(u"   2025.05.08    10,75 "_s));
    }

    void goesWhenAnotherProgramIsUsed()
    {
        QWidget ours;
        ours.show();
        QVERIFY(QTest::qWaitForWindowActive(&ours));
        QVERIFY(calculator_->isVisible());
        Q_EMIT qApp->applicationStateChanged(Qt::ApplicationInactive);
        QTRY_VERIFY(!calculator_->isVisible());
    }

    void isDraggedByItsHeader()
    {
        auto *header = trial_->part<QWidget>("PanNagWin");
        const QPoint before = calculator_->pos();
        QTest::mousePress(header, Qt::LeftButton, {}, {20, 10});
        QTest::mouseMove(header, {50, 30});
        QTest::mouseRelease(header, Qt::LeftButton);
        QCOMPARE(calculator_->pos() - before, QPoint(30, 20));
    }

private:
    void open()
    {
        calculator_ =
            std::make_unique<TFYRT_C1>(trial_->services, trial_->tables, trial_->folder.path());
        trial_->open(*calculator_);
    }

    /// From the opened list, with the keyboard.
    void choose(const char *list, const QString &text)
    {
        auto *box = trial_->part<QComboBox>(list);
        box->setFocus();
        press(Qt::Key_Down);
        box->view()->setCurrentIndex(box->model()->index(box->findText(text), 0));
        press(Qt::Key_Return, box->view());
    }

    std::unique_ptr<CalculatorTrial> trial_;
    std::unique_ptr<TFYRT_C1> calculator_;
};

ADD_TESTS(HandyCalculatorTest)

#include "handy_calculator_test.moc"
