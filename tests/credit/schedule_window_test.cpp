#include "calculator/document_session.h"
#include "core/document_formats.h"
#include "core/windows1250.h"
#include "credit/credit_examples.h"
#include "credit/windows/credit_reports.h"
#include "credit/windows/schedule_window.h"
#include "harness/calculator_fixture.h"
#include "harness/for_everyone.h"
#include "harness/harness.h"
#include "harness/modal_windows.h"
#include "rates/windows/table_editor.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/record_grid.h"
#include "toolkit/scrolled_page.h"

#include <QAction>
#include <QComboBox>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QTimer>
#include <QToolButton>

using namespace Qt::StringLiterals;

class ScheduleWindowTest : public QObject, private CalculatorFixture<TFYRT_KKHR>
{
    Q_OBJECT

    void example(int number) { part<QAction>(u"Przyk%1"_s.arg(number))->trigger(); }
    void saveAs(const QString &name)
    {
        program_->prompter.files = {program_->folder.filePath(name)};
        part<QAction>(u"TMISaveAsDokTxt"_s)->trigger();
    }
    void open(const QString &name)
    {
        program_->prompter.files = {program_->folder.filePath(name)};
        part<QAction>(u"TMILoadDokTXT"_s)->trigger();
    }
    void typeInField(int field, const QString &text)
    {
        part<_TRPar>(u"ParHR"_s)->FocusField(field);
        qobject_cast<QLineEdit *>(window_->focusWidget())->clear();
        type({text});
    }
    QString firstInstalment() { return part<_TTabela>(u"TabHR"_s)->cellText(4, 1).trimmed(); }
    bool isResult() { return part<QToolButton>(u"SBtnDispHR"_s)->isEnabled(); }

private Q_SLOTS:
    void init()
    {
        startProgram();
        openWindow();
    }
    void cleanup() { endProgram(); }

    void aCreditIsTypedAndComesBack()
    {
        type({u"12000"_s, u"12"_s, u"12"_s, {}, {}, {}, {}, u"2024.01.15"_s, u"2024.02.15"_s});
        calculate();
        QCOMPARE(hindrances(*window_), QString());
        QCOMPARE(status(), u"Utworzono harmonogram.    --> RRSO: 12,71%"_s);
        QCOMPARE(part<QLabel>(u"LabOds"_s)->text(), u"Odsetki: 794,23"_s);
        QCOMPARE(part<_TTabela>(u"TabHR"_s)->cellText(4, 1).trimmed(), u"1 066,19"_s);
        part<_TTabela>(u"TabHR"_s)->setFocus();
        QCOMPARE(part<QLabel>(u"LabHint"_s)->text(), u"Termin spł. - Termin spłaty raty"_s);

        const QString file = program_->folder.filePath(u"kredyt.hkk"_s);
        program_->prompter.files = {file};
        part<QAction>(u"TMISaveAsDokTxt"_s)->trigger();
        QVERIFY2(QFile::exists(file), qPrintable(status()));
        openWindow();
        QCOMPARE(part<QLabel>(u"LabOds"_s)->text(), u"Odsetki: 794,23"_s);
        QVERIFY(part<QToolButton>(u"SBtnRRSO"_s)->isEnabled());
    }

    /// Its name tells whose it is.
    void theNextScheduleLeavesTheFileOfTheLast()
    {
        constexpr int name = 15;
        const auto saveAsked = [this] {
            program_->prompter.fileChoices.clear();
            part<QAction>(u"TMISaveDokTxt"_s)->trigger();
            return !program_->prompter.fileChoices.isEmpty();
        };
        typeInField(name, u"Kowalska"_s);
        saveAs(u"kredyt.hkk"_s);
        QVERIFY(!saveAsked());
        typeInField(name, u"Nowak"_s);
        QVERIFY(saveAsked());
    }

    /// What is missing is no wrong value.
    void anUnfinishedScheduleComesBack()
    {
        type({u"12000"_s});
        auto *costs = part<_TTabela>(u"TabKD"_s);
        costs->setFocus();
        type({u"OP"_s, u"50"_s});
        openWindow();
        QCOMPARE(part<_TRPar>(u"ParHR"_s)->GetFieldText(5).trimmed(), u"12 000,00"_s);
        QCOMPARE(part<_TTabela>(u"TabKD"_s)->cellText(2, 1).trimmed(), u"50,00"_s);
    }

    /// Whoever looks at the yearly cost in between goes on with the next row.
    void costsAreTypedOneAfterTheOther()
    {
        type({u"12000"_s, u"12"_s, u"12"_s, {}, {}, u"50"_s, {}, u"2024.01.15"_s, u"2024.02.15"_s});
        auto *costs = part<_TTabela>(u"TabKD"_s);
        costs->setFocus();
        type({u"OP"_s, u"50"_s, u"1"_s, u"2024.02.15"_s, {}});
        calculate();
        QVERIFY2(status().startsWith(u"Utworzono harmonogram"), qPrintable(status()));
        costs->setFocus(); // in a narrow window the instalments have it
        type({u"OP"_s, u"20"_s});
        QCOMPARE(costs->cellText(2, 2).trimmed(), u"20,00"_s);
    }

    /// Today would take its place.
    void aDateThatCannotBeReadIsLeftAlone()
    {
        example(1);
        calculate();
        auto *terms = part<_TRPar>(u"ParHR"_s);
        auto *date = qobject_cast<QLineEdit *>(terms->input(13));
        date->setText(u"2024.13.40"_s);
        calculate();
        QCOMPARE(date->text(), u"2024.13.40"_s);
        QVERIFY(date->hasFocus());
    }

    /// As long as it can stay, it does. Whoever only looks at another frequency loses no date that
    /// he has typed.
    void theFirstDueDateFollowsTheOthers()
    {
        type({u"12000"_s, u"12"_s, u"12"_s, {}, {}, {}, {}, u"2024.01.15"_s, u"2024.02.20"_s});
        auto *terms = part<_TRPar>(u"ParHR"_s);
        const auto typeStart = [&](const QString &date) {
            terms->FocusField(13);
            qobject_cast<QLineEdit *>(window_->focusWidget())->clear();
            type({date});
            return terms->GetFieldText(14);
        };
        QCOMPARE(typeStart(u"2024.01.18"_s), u"2024.02.20"_s);
        QCOMPARE(typeStart(u"2024.04.02"_s), u"2024.05.02"_s);
        QCOMPARE(typeStart(u"2024.03.31"_s), u"2024.04.30"_s); // possible before, too
        QCOMPARE(status(), u"Data pierwszej raty spłaty: 2024.04.30"_s);
        qobject_cast<QComboBox *>(terms->input(4))->setCurrentIndex(2); // quarters
        QCOMPARE(terms->GetFieldText(14), u"2024.06.30"_s);
        typeInField(14, u"2024.07.10"_s);
        for (const int frequency : {0, 2})
            qobject_cast<QComboBox *>(terms->input(4))->setCurrentIndex(frequency);
        QCOMPARE(terms->GetFieldText(14), u"2024.07.10"_s);
        calculate();
        QVERIFY2(status().startsWith(u"Utworzono harmonogram"), qPrintable(status()));
    }

    /// What follows from it does so, as after Enter.
    void whatIsTypedCountsWithoutEnter_data()
    {
        QTest::addColumn<int>("field");
        QTest::addColumn<QString>("text");
        QTest::addColumn<int>("follower");
        QTest::addColumn<QString>("follows");
        QTest::newRow("amount") << 5 << u"8000"_s << 12 << u"8 000,00"_s;
        QTest::newRow("start") << 13 << u"2019.03.31"_s << 14 << u"2019.04.30"_s;
        QTest::newRow("rate") << 7 << u"6,10"_s << 1 << u"Odsetki umowne-stała stopa %   6,10 %"_s;
    }
    void whatIsTypedCountsWithoutEnter()
    {
        example(1);
        calculate();
        auto *terms = part<_TRPar>(u"ParHR"_s);
        QFETCH(const int, field);
        QFETCH(const QString, text);
        terms->FocusField(field);
        typeOver(text);
        calculate();
        QVERIFY2(status().startsWith(u"Utworzono harmonogram"), qPrintable(status()));
        QFETCH(const int, follower);
        const auto *list = qobject_cast<QComboBox *>(terms->input(follower));
        QTEST(list ? list->currentText() : terms->GetFieldText(follower).trimmed(), "follows");
    }

    /// Whoever clicks from field to field has agreed on both dates.
    void aFirstDueDateThatIsTypedWithItsStartIsNotReplaced()
    {
        example(1);
        auto *terms = part<_TRPar>(u"ParHR"_s);
        for (const auto &[start, first, told] :
             {std::tuple(u"2024.01.15"_s, u"2024.05.15"_s, u"<2024.02.12..2024.03.06>"_s),
              {u"2024.02.15"_s, u"2024.03.01"_s, u"Niepoprawna data"_s}}) {
            for (const auto &[field, date] : {std::pair(13, start), {14, first}}) {
                terms->FocusField(field);
                typeOver(date);
            }
            calculate();
            QVERIFY2(status().contains(told), qPrintable(status()));
            QCOMPARE(terms->GetFieldText(14), first);
        }
    }

    void whatIsMissingIsTold_data()
    {
        QTest::addColumn<QStringList>("typed");
        QTest::addColumn<QString>("message");
        QTest::newRow("amount") << QStringList()
                                << u"Nie podano kwoty udzielonego kredytu/błędna kwota"_s;
        QTest::newRow("count") << QStringList{u"1000"_s}
                               << u"Nie podano liczby rat spłaty kredytu"_s;
        QTest::newRow("rate") << QStringList{u"1000"_s, u"12"_s} << u"Nie podano stopy %"_s;
        QTest::newRow("first date")
            << QStringList{u"1000"_s, u"12"_s,         u"5"_s,         {}, {}, {},
                           {},        u"2024.01.15"_s, u"2024.05.15"_s}
            << u"Niepoprawny termin pierwszej raty: <2024.02.12..2024.03.06>"_s;
        QTest::newRow("instalments that repay more than the credit")
            << QStringList{u"1000"_s,       u"12"_s, u"5"_s, {}, {}, {},      {},
                           u"2024.01.15"_s, {},      {},     {}, {}, u"200"_s}
            << u"Utworzony harmonogram zawiera błędy. Zmniejsz kwotę raty równej"_s;
        QTest::newRow("charges without a table")
            << QStringList{u"1000"_s, u"12"_s, u"5"_s, {}, {}, u"50"_s}
            << u"Niezgodność kwoty \"kosztów opłacanych osobno\" z danymi tabeli ich specyfikacji"_s;
    }
    void whatIsMissingIsTold()
    {
        QFETCH(const QStringList, typed);
        type(typed);
        calculate();
        QFETCH(const QString, message);
        QVERIFY2(status().endsWith(message), qPrintable(status()));
        QVERIFY(!part<QToolButton>(u"SBtnRRSO"_s)->isEnabled());
    }

    /// One rate is agreed, or a margin on those of a table.
    void theKindOfInterestDecidesWhichRateIsTyped()
    {
        constexpr int rate = 7;
        constexpr int margin = 8;
        auto *terms = part<_TRPar>(u"ParHR"_s);
        auto *kinds = qobject_cast<QComboBox *>(terms->input(1));
        type({u"12000"_s, u"12"_s, u"5"_s});
        QVERIFY(!terms->IsFieldEnabled(margin));
        kinds->setCurrentIndex(2);
        QVERIFY(!terms->IsFieldEnabled(rate));
        QCOMPARE(terms->GetFieldText(rate).trimmed(), u"0,00"_s);
        typeInField(margin, u"2"_s);
        kinds->setCurrentIndex(0);
        QCOMPARE(terms->GetFieldText(margin).trimmed(), u"0,00"_s);
    }

    /// What was wanted of equal instalments says nothing of others.
    void aWantedInstalmentCountsOnlyAmongEqualOnes()
    {
        auto *kinds = qobject_cast<QComboBox *>(part<_TRPar>(u"ParHR"_s)->input(2));
        type({u"10000"_s, u"12"_s, u"12"_s});
        typeInField(18, u"900"_s);
        kinds->setCurrentIndex(1);
        typeInField(5, u"1000"_s);
        calculate();
        QVERIFY2(status().startsWith(u"Utworzono harmonogram"), qPrintable(status()));
        kinds->setCurrentIndex(0);
        calculate();
        QVERIFY2(status().endsWith(u"Niepoprawna kwota raty."), qPrintable(status()));
    }

    /// Its rate has more digits than that of a bank's credit.
    void aDearLoanHasItsRateInTheReport()
    {
        _RRSO cost({}, PackDate(2024, 1, 15), 1, {.UKRED = 1000});
        cost.AddRepayment(PackDate(2024, 2, 15), 1606.67);
        (void)cost.Compute(false);
        const QString report = annualCostReport(cost, {}).join(u'\n');
        QVERIFY2(report.contains(u"268.93"), qPrintable(report));
    }

    void examplesAreReadyToCalculate()
    {
        for (const auto &[number, rate] :
             {std::pair{1, u"9,78%"_s}, {2, u"8,13%"_s}, {3, u"6,51%"_s}}) {
            program_->prompter.answers = {{1}, {1}}; // the document before it may go
            example(number);
            calculate();
            QVERIFY2(status().endsWith(rate), qPrintable(status()));
        }
    }

    /// On the screen of a laptop nothing scrolls but the instalments.
    void allColumnsAreSeen()
    {
        window_->showNormal();
        window_->setFixedSize(1366, 745);
        for (const int number : {1, 2, 3}) {
            program_->prompter.answers = {{1}, {1}};
            example(number);
            calculate();
            QTRY_COMPARE(part<_TTabela>(u"TabHR"_s)->horizontalScrollBar()->maximum(), 0);
            QTRY_COMPARE(partOf<ScrolledPage>(*window_)->verticalScrollBar()->maximum(), 0);
        }
    }

    /// Rates of one schedule are not charged anywhere else.
    void ratesStayInTheSchedule()
    {
        const std::vector<RateRow> before = tables_->rates(InterestKind::UZ).GetRates();
        example(3);
        calculate();
        QCOMPARE(tables_->rates(InterestKind::UZ).GetRates(), before);
    }

    /// They are listed, and mended in a table of their own.
    void aScheduleShowsItsOwnRates()
    {
        const std::vector<RateRow> before = tables_->rates(InterestKind::UZ).GetRates();
        example(3);
        QString listing;
        QTimer::singleShot(0, this, [&listing] {
            QWidget *viewer = QApplication::activeModalWidget();
            listing = partOf<QPlainTextEdit>(*viewer)->toPlainText().simplified();
            viewer->close();
        });
        part<QToolButton>(u"SBtnDispTabOds"_s)->click();
        QVERIFY2(listing.endsWith(u"2019.09.01 7,42 2020.03.12 5,92"_s), qPrintable(listing));

        QTimer::singleShot(0, this, [] {
            auto *editor = qobject_cast<TFTBS *>(QApplication::activeModalWidget());
            QVERIFY(editor);
            auto *grid = partOf<_TTabela>(*editor);
            QCOMPARE(grid->DataRows(), 3); // the last one waits for the next rate
            grid->SetCellText(2, 1, u"6,50"_s);
            grid->TableModified = true;
            editor->close(); // the first answer saves it
        });
        program_->prompter.answers = {{1}};
        part<QToolButton>(u"SBtnAktTabOds"_s)->click();
        calculate();
        QVERIFY(part<_TTabela>(u"TabHR"_s)->cellText(5, 7).trimmed() == u"6,50");
        QCOMPARE(tables_->rates(InterestKind::UZ).GetRates(), before);
    }

    /// They are in no file, but the schedule has them.
    void readingItsRatesAgainBringsThemBack()
    {
        example(3);
        QTimer::singleShot(0, this, [this] {
            auto *editor = qobject_cast<TFTBS *>(QApplication::activeModalWidget());
            QVERIFY(editor);
            auto *grid = partOf<_TTabela>(*editor);
            grid->SetCellText(2, 1, u"6,50"_s);
            program_->prompter.answers = {{1}};
            partSaying<QAction>(*editor, u"Wczytaj z pliku dyskowego"_s)->trigger();
            const QString read = grid->cellText(1, 2).trimmed();
            editor->close();
            QCOMPARE(read, u"5.92"_s);
        });
        part<QToolButton>(u"SBtnAktTabOds"_s)->click();
        calculate();
        QVERIFY(part<_TTabela>(u"TabHR"_s)->cellText(5, 7).trimmed() == u"5,92");
    }

    /// They wait for their schedule, which comes back, too, and for no other one.
    void ratesThatAreBeingTypedOutliveTheSystemsSession()
    {
        const auto inEditor = [this](const std::function<void(TFTBS &, _TTabela &)> &work) {
            QTimer::singleShot(0, this, [work] {
                auto *editor = qobject_cast<TFTBS *>(QApplication::activeModalWidget());
                QVERIFY(editor);
                work(*editor, *partOf<_TTabela>(*editor));
            });
            part<QToolButton>(u"SBtnAktTabOds"_s)->click();
        };
        const auto latestRate = [&] {
            QString rate;
            inEditor([&rate](TFTBS &editor, _TTabela &grid) {
                rate = grid.cellText(1, 2).trimmed();
                editor.close();
            });
            return rate;
        };
        example(3);
        inEditor([](TFTBS &editor, _TTabela &grid) {
            grid.SetCellText(2, 1, u"6,50"_s);
            grid.TableModified = true;
            editor.keepAtSessionEnd();
            editor.close();
        });
        openWindow();
        const QString amount = part<_TRPar>(u"ParHR"_s)->GetFieldText(5);
        typeInField(5, u"7600"_s);
        QCOMPARE(latestRate(), u"5.92"_s);
        typeInField(5, amount.trimmed());
        program_->prompter.answers = {{2}};
        QCOMPARE(latestRate(), u"6.50"_s);
        QCOMPARE(latestRate(), u"5.92"_s); // they were given up
        TPathVELT desk = program_->dataPath;
        desk.SetLevel3(u"DSK"_s);
        QCOMPARE(QDir(desk.GetFullPath()).entryList(QDir::Dirs | QDir::NoDotAndDotDot),
                 QStringList());
    }

    /// Those that it has when they are charged, also if the schedule was begun before.
    void interestThatChangesHasTheRatesOfTheProgram()
    {
        auto *kinds = qobject_cast<QComboBox *>(part<_TRPar>(u"ParHR"_s)->input(1));
        type({u"1000"_s, u"12"_s, u"5"_s});
        kinds->setCurrentIndex(1);
        calculate();
        QCOMPARE(status().section(u"  "_s, -1).trimmed(), u"Nie podano stopy %"_s);

        const auto setRate = [this](double rate) {
            tables_->rates(InterestKind::UZ).SetRates({{PackDate(2020, 1, 1), rate}});
        };
        setRate(7);
        QVERIFY(window_->close());
        window_->show();
        for (const double rate : {8.0, 8.5}) {
            setRate(rate);
            calculate();
            QVERIFY2(status().startsWith(u"Utworzono harmonogram"), qPrintable(status()));
            QCOMPARE(part<_TTabela>(u"TabHR"_s)->cellText(5, 1).trimmed(),
                     FormatKwota12(rate).trimmed());
        }
    }

    /// The next run begins with instalments that wait for "OBLICZ", and keep no rates.
    void aCorrectedRateStaysCorrected()
    {
        _tabela_odsetek &rates = tables_->rates(InterestKind::UZ);
        rates.SetRates({{PackDate(2020, 1, 1), 95}});
        qobject_cast<QComboBox *>(part<_TRPar>(u"ParHR"_s)->input(1))->setCurrentIndex(1);
        type({u"1000"_s, u"12"_s});
        calculate();
        typeInField(5, u"2000"_s);
        rates.SetRates({{PackDate(2020, 1, 1), 9.5}});
        openWindow();
        calculate();
        QCOMPARE(part<_TTabela>(u"TabHR"_s)->cellText(5, 1).trimmed(), u"9,50"_s);
    }

    /// What was changed since it was saved stays in the window.
    void closingAsksNothing()
    {
        typeInField(5, u"12000"_s);
        saveAs(u"kredyt.hkk"_s);
        typeInField(5, u"13000"_s);
        QVERIFY(window_->close());
        QVERIFY(program_->prompter.questions.isEmpty());
        window_->show();
        QCOMPARE(part<_TRPar>(u"ParHR"_s)->GetFieldText(5).trimmed(), u"13 000,00"_s);
    }

    void daysWithoutARateAreTold()
    {
        tables_->rates(InterestKind::UZ).SetRates({{PackDate(2024, 2, 1), 8}});
        QVERIFY(window_->close());
        openWindow();
        qobject_cast<QComboBox *>(part<_TRPar>(u"ParHR"_s)->input(1))->setCurrentIndex(1);
        type({u"1000"_s, u"12"_s, {}, {}, {}, {}, {}, u"2024.01.15"_s, u"2024.02.15"_s});
        calculate();
        QVERIFY2(status().endsWith(u"%   Brak stóp % dla dni przed 2024.02.01"),
                 qPrintable(status()));
    }

    /// Whatever a table says later, until they are calculated again.
    void agreedInstalmentsOutliveATable_data()
    {
        QTest::addColumn<int>("choice");
        QTest::newRow("UZ") << 1;
        QTest::newRow("RW") << 3;
    }
    void agreedInstalmentsOutliveATable()
    {
        QFETCH(const int, choice);
        _tabela_odsetek &rates = tables_->rates(creditInterestKinds[size_t(choice)]);
        rates.SetRates({{PackDate(2020, 1, 1), 7.5}});
        qobject_cast<QComboBox *>(part<_TRPar>(u"ParHR"_s)->input(1))->setCurrentIndex(choice);
        type({u"12000"_s, u"12"_s, {}, {}, {}, {}, {}, u"2024.03.12"_s, u"2024.04.12"_s});
        calculate();
        const QString agreed = firstInstalment();
        QVERIFY2(!agreed.isEmpty(), qPrintable(status()));
        saveAs(u"kredyt.hkk"_s);

        rates.SetRates(
            {{PackDate(2019, 1, 1), 6}, {PackDate(2020, 1, 1), 7.5}, {PackDate(2024, 4, 1), 9.75}});
        Q_EMIT tables_->tablesChanged();
        open(u"kredyt.hkk"_s);
        QCOMPARE(firstInstalment(), agreed);
        QVERIFY(isResult());

        calculate();
        QVERIFY(!firstInstalment().isEmpty());
        QVERIFY(firstInstalment() != agreed);
        QVERIFY(part<QToolButton>(u"LabDok_Y_Akt"_s)->isVisible()); // they are in no file yet
    }

    /// Another search found 2 723,63 zł, and the last instalment 200 zł larger. So it was signed.
    void agreedInstalmentsOutliveTheWayTheyWereFound()
    {
        _Harmonogram agreed;
        agreed.terms = {.amounts = {.UKRED = 60000},
                        .DtUM = PackDate(2024, 5, 31),
                        .DtPR = PackDate(2024, 7, 5),
                        .lbR = 24,
                        .StPrc = 8,
                        .kwtRR = 2723.63};
        QVERIFY(agreed.Generate(*tables_));
        agreed.terms.kwtRR = 0;
        QByteArray text;
        QVERIFY(agreed.SaveToFile(text));
        QFile file(program_->folder.filePath(u"lis.hkk"_s));
        QVERIFY(file.open(QIODevice::WriteOnly) && file.write(text) == text.size());
        file.close();
        open(u"lis.hkk"_s);
        QCOMPARE(firstInstalment(), u"2 723,63"_s);
        QVERIFY(isResult());
    }

    /// Its name, number and date outdate nothing; other terms do, but nothing is lost.
    void savingKeepsTheInstalments_data()
    {
        QTest::addColumn<int>("field");
        QTest::addColumn<QString>("text");
        QTest::addColumn<bool>("staysResult");
        QTest::newRow("amount") << 5 << u"7600"_s << false;
        QTest::newRow("rate") << 7 << u"6,10"_s << false;
        QTest::newRow("name") << 15 << u"Nowak Jan"_s << true;
        QTest::newRow("number") << 16 << u"2"_s << true;
        QTest::newRow("date") << 17 << u"2019.03.13"_s << true;
    }
    void savingKeepsTheInstalments()
    {
        example(1);
        calculate();
        QFETCH(const int, field);
        QFETCH(const QString, text);
        typeInField(field, text);
        for (const bool isOpenedAgain : {false, true}) {
            if (isOpenedAgain) {
                saveAs(u"kredyt.hkk"_s);
                QVERIFY(window_->close());
                openWindow();
                open(u"kredyt.hkk"_s);
            }
            QCOMPARE(firstInstalment(), u"332,64"_s);
            QTEST(isResult(), "staysResult");
        }
    }

    /// What was changed after the calculation is no result when it is opened again, either.
    void halfTypedIsNoResultLater_data()
    {
        QTest::addColumn<bool>("isCost");
        QTest::newRow("cost") << true;
        QTest::newRow("frequency") << false;
    }
    void halfTypedIsNoResultLater()
    {
        example(1);
        auto *terms = part<_TRPar>(u"ParHR"_s);
        qobject_cast<QComboBox *>(terms->input(1))->setCurrentIndex(3); // a table of the program
        calculate();
        QVERIFY2(part<QToolButton>(u"SBtnRRSO"_s)->isEnabled(), qPrintable(status()));
        QFETCH(const bool, isCost);
        if (isCost)
            part<_TTabela>(u"TabKD"_s)->SetCellText(1, 2, u"100"_s);
        else
            qobject_cast<QComboBox *>(terms->input(4))->setCurrentIndex(2);
        saveAs(u"kredyt.hkk"_s);
        open(u"kredyt.hkk"_s);
        QVERIFY(!firstInstalment().isEmpty());
        QVERIFY(!part<QToolButton>(u"SBtnRRSO"_s)->isEnabled());
    }

    void aChangeOutdatesTheResult()
    {
        example(1);
        calculate();
        QVERIFY(part<QToolButton>(u"SBtnRRSO"_s)->isEnabled());
        part<QWidget>(u"ParHR"_s)->findChild<QComboBox *>()->setCurrentIndex(2);
        QVERIFY(!part<QToolButton>(u"SBtnRRSO"_s)->isEnabled());
    }

    void otherFilesAreRefused()
    {
        const QString file = program_->folder.filePath(u"list.hkk"_s);
        QFile letter(file);
        QVERIFY(letter.open(QIODevice::WriteOnly));
        letter.write("Dear Sir or Madam,\r\n");
        letter.close();
        program_->prompter.files = {file};
        part<QAction>(u"TMILoadDokTXT"_s)->trigger();
        QVERIFY2(status().contains(u"Nie można pobrać pliku"_s), qPrintable(status()));
    }

    /// Their files are called so, too.
    void reportsBearTheNameOfTheCredit()
    {
        example(1);
        calculate();
        typeInField(15, u"Nowak Jan"_s);
        for (const QString &report : {u"SBtnDispHR"_s, u"SBtnRRSO"_s}) {
            const QString title = textShownBy([&] { part<QToolButton>(report)->click(); }).title;
            QVERIFY2(title.endsWith(u" Nowak Jan"), qPrintable(title));
        }
    }

    void reports_data()
    {
        QTest::addColumn<int>("example");
        QTest::newRow("schedule.txt") << 1;
        QTest::newRow("annual_cost.txt") << 1;
    }
    void reports()
    {
        _Harmonogram schedule = creditExamples(0)[0].schedule;
        schedule.terms.lbR = 3;
        schedule.terms.amounts.kwtPOKP = 100;
        QVERIFY(schedule.Generate(*tables_));
        _RRSO cost = schedule.annualCost();
        (void)cost.Compute(false);
        const ReportFrame frame{{u"Urząd Gminy"_s, u"Długa 5"_s}, PackDate(2024, 5, 17)};
        const QString name = QString::fromLatin1(QTest::currentDataTag());
        const QStringList lines = name == u"schedule.txt" ? scheduleReport(schedule, frame)
                                                          : annualCostReport(cost, frame);
        QCOMPARE(lines.join(u'\n') + u'\n', QString::fromUtf8(testData(qPrintable(name))));
    }
};

ADD_TESTS(ScheduleWindowTest)
#include "schedule_window_test.moc"
