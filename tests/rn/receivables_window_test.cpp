// The receivables calculator as its user drives it: keys and commands, and what the screen then
// shows.
#include "attachments/rn_document_file.h"
#include "attachments/sample_document.h"
#include "core/document_formats.h"
#include "core/windows1250.h"
#include "harness/for_everyone.h"
#include "platform/files.h"
#include "rn/receivables_trial.h"
#include "rn/typed_rows.h"
#include "toolkit/record_grid.h"

#include <QClipboard>
#include <QDesktopServices>

using namespace Qt::StringLiterals;

class ReceivablesWindowTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ReceivablesTrial> trial_;
    QList<Transcript::Case> cases_;

    ReceivablesTrial &user() { return *trial_; }
    ScriptedPrompter &prompter() { return user().program.prompter; }
    QString path(const QString &name) { return user().program.folder.filePath(name); }

    /// Two receivables and a payment, settled.
    void settleSomething()
    {
        user().typeRows("TabN", {u"1000|2023.01.31|czynsz"_s, u"500|2023.04.28|media"_s});
        user().typeRows("TabW", {u"300|2023.06.30|WB 1"_s});
        user().typeHeader(u"Kowalski"_s, u"2024.05.17"_s);
        user().calculate();
        QVERIFY(user().window->result());
    }

    Q_INVOKABLE void ignore(const QUrl &) {}

private Q_SLOTS:
    void init()
    {
        trial_ = std::make_unique<ReceivablesTrial>();
        user().open();
    }
    void cleanup() { trial_.reset(); }

    void greyButtonsSayWhy()
    {
        const QAction *print = user().window->commands()[u"SBtnPrintTN"_s];
        QVERIFY(print->toolTip().endsWith(u"najpierw OBLICZ"));
        settleSomething();
        QVERIFY(print->isEnabled() && !print->toolTip().contains(u"OBLICZ"));
        QCOMPARE(hindrances(*user().window), QString());
    }

    /// Who begins it on the last document is asked for a file, also the next day.
    void theNextDocumentLeavesTheFileOfTheLast()
    {
        settleSomething();
        user().typeHeader(u"Kowalski"_s, u"2024.05.17"_s);
        prompter().files = {path(u"Kowalski.vyc"_s)};
        QVERIFY(user().window->session().save());
        user().typeHeader(u"Nowak"_s, u"2024.05.17"_s);
        QVERIFY(!user().window->session().save());
        user().open();
        QCOMPARE(user().header(1)->text(), u"Nowak"_s);
        QVERIFY(!user().window->session().save());
    }

    /// Tomorrow, after a crash, a refused date isn't another one, and its user hears of it.
    void whatIsRefusedIsNotKeptAsSomethingElse()
    {
        user().typeRows("TabN", {u"100|2024.01.10|a"_s, u"200|2024.01.10|b"_s});
        user().grid("TabN").SetCellText(1, 2, u"15.13.24"_s);
        user().grid("TabN").SetCellText(2, 1, u"2.500"_s);
        user().window->session().keepAtSessionEnd();
        TPathVELT desk = user().program.dataPath;
        desk.SetLevel3(u"DSK"_s);
        const auto kept = readDocument(readFile(desk.GetPath(3) + u"/DeskDok.txt"_s).bytes);
        QVERIFY(kept.document);
        const std::vector<Receivable> &rows = kept.document->main.receivables;
        QCOMPARE(rows.size(), 2);
        QCOMPARE(rows[0].TerZ, PackedDate(0));
        QCOMPARE(rows[1].kwtN, 0.0);

        user().header(2)->setText(u"2024.13.4"_s);
        user().open();
        QVERIFY2(user().status().contains(u"\"2024.13.4\""_s) &&
                     user().status().contains(u"\"15.13.24\" (i dalsze, razem 2)"_s),
                 qPrintable(user().status()));
    }

    /// As if Enter had ended it.
    void whatIsBeingTypedIsSaved()
    {
        user().typeRows("TabN", {u"100|2024.01.10|a"_s});
        user().grid("TabN").GoToCell(2, 1);
        press(Qt::Key_F2);
        typeOver(u"14"_s);
        prompter().files = {path(u"a.vyc"_s)};
        QVERIFY2(user().window->session().saveAs(), qPrintable(user().status()));
        const auto saved = readDocument(readFile(path(u"a.vyc"_s)).bytes).document;
        QCOMPARE(DateToText(saved->main.receivables[0].TerZ).last(3), u".14"_s);
    }

    void aBreakNeedsBothItsDates()
    {
        user().give("TMIWidokLOP");
        user().grid("TabLOP").setFocus();
        user().type(u"2022.01.01\n"_s);
        auto *areApplied = user().part<QAbstractButton>("CBoxLOP");
        areApplied->click();
        QVERIFY(!areApplied->isChecked());
        user().type(u"2022.01.31\n2023.01.01\n"_s);
        areApplied->click();
        QVERIFY(areApplied->isChecked());
        QVERIFY2(user().status().contains(u"Okres przerwy 2 ma tylko jedną datę"),
                 qPrintable(user().status()));
    }

    void breaksAreTypedOneAfterTheOther()
    {
        user().give("TMIWidokLOP");
        user().type(u"2022.01.01\n2022.01.31\n"_s);
        QWidget *rows = user().grid("TabLOP").viewport();
        QTest::mouseClick(rows, Qt::LeftButton, {}, rows->rect().bottomLeft() + QPoint(9, -9));
        user().type(u"2022.03.01\n2022.03.31"_s);
        user().part<QAbstractButton>("CBoxLOP")->click();
        QVERIFY(user().part<QAbstractButton>("CBoxLOP")->isChecked());
        QCOMPARE(user().grid("TabLOP").DataRows(), 2);
    }

    // --- "&OBLICZ"

    void settlesWhatIsTyped_data()
    {
        QTest::addColumn<int>("number");
        cases_ = Transcript::read(QString::fromUtf8(testData("settlements.txt")));
        for (int i = 0; i < cases_.size(); ++i)
            if (cases_[i].isTyped)
                QTest::newRow(qPrintable(cases_[i].title)) << i;
    }
    void settlesWhatIsTyped()
    {
        QFETCH(const int, number);
        const Transcript::Case &test = cases_[number];
        std::vector<RateRow> rates;
        for (const InterestRates::Segment &segment : test.rates.segments())
            rates.push_back({segment.first, segment.annual});
        user().tables.rates(InterestKind::US).SetRates(rates);
        user().choose("ComboBoxSRozl", test.document.header.KWF.mid(2, 1).toInt());
        const auto line = [](double amount, PackedDate date, const QString &text) {
            return u"%1|%2|%3"_s.arg(QString::number(amount, 'f', 2), DateToText(date), text);
        };
        for (const Receivable &row : test.document.receivables)
            user().typeRows("TabN", {line(row.kwtN, row.TerZ, row.OpisN)});
        for (const Payment &row : test.document.payments)
            user().typeRows("TabW", {line(row.kwtWpl, row.dtWpl, row.OpisWpl)});
        user().typeHeader({}, DateToText(test.date));

        user().calculate();
        QVERIFY2(user().window->result(), qPrintable(user().status()));
        QCOMPARE(user().results().join(u'\n'), test.expected.join(u'\n'));
    }

    /// Rows are sorted, and empty ones go.
    void theKeyboardStaysInItsRow()
    {
        user().typeHeader(u"Nowak"_s, u"2024.05.17"_s);
        user().typeRows("TabN",
                        {u"300|2024.03.10|c"_s, u"100|2024.01.10|a"_s, u"400|2024.04.10|d"_s});
        user().grid("TabN").InsertRow(1);
        user().grid("TabN").GoToCell(3, 3);
        user().type(u"ab"_s);
        user().calculate();
        QCOMPARE(user().grid("TabN").CurRow(), 1);
        user().type(u"A\n"_s);
        const auto rows = [&] { return user().rows("TabN", {u"kwtN"_s, u"OpisN"_s}); };
        QCOMPARE(rows(), (QStringList{u"100,00|A"_s, u"300,00|c"_s, u"400,00|d"_s}));

        // Who is about to type a new row is still there.
        user().grid("TabN").GoToCell(1, 3);
        press(Qt::Key_Return, Qt::ShiftModifier);
        user().calculate();
        user().type(u"200\n2024.02.10\n"_s);
        QCOMPARE(rows(), (QStringList{u"100,00|A"_s, u"300,00|c"_s, u"400,00|d"_s, u"200,00|"_s}));
        user().header(2)->setFocus();
        user().calculate();
        user().type(u"2024.05.18"_s);
        QCOMPARE(user().header(2)->text(), u"2024.05.18"_s);
        QCOMPARE(rows(), (QStringList{u"100,00|A"_s, u"200,00|"_s, u"300,00|c"_s, u"400,00|d"_s}));
    }

    void aDaysWork()
    {
        user().give("TMIWidokOdp");
        user().typeRows("TabN", {u"1200|2021.03.31|Czynsz I"_s, u"800|2022.02.15|Media"_s,
                                 u"1350,50|2021.09.30|Czynsz III"_s, u"640,25|2022.11.14|"_s,
                                 u"1500|2023.04.28|Czynsz"_s, u"11,60|2023.05.10|<KU>"_s,
                                 u"900|2024.01.31|Czynsz"_s, u"1200|2021.06.30|Czynsz II"_s});
        user().typeCell("TabN", "kwtODP", 2, u"100\n2023.01.02\numorzenie"_s);
        user().typeRows("TabW",
                        {u"1000|2022.03.01|WB 44"_s, u"500|2021.08.10|WB 12"_s,
                         u"300|2022.12.20|<NG>"_s, u"750|2023.06.30|"_s, u"2000|2024.03.15|"_s});
        user().typeHeader(u"Kowalski Jan"_s, u"2024.05.17"_s);
        user().give("TMIWidokLOP");
        user().grid("TabLOP").setFocus();
        user().type(u"2022.01.01\n2022.03.31\n"_s);
        user().part<QAbstractButton>("CBoxLOP")->click();
        prompter().answers = {{1, {}}};
        user().calculate();
        QCOMPARE(prompter().questions.constLast().caption,
                 u"***  Uwaga zastosowano okresy przerw w naliczniu odsetek   ***"_s);
        QVERIFY(user().window->result());

        // What the engine gives for the same document.
        RnDocument document;
        document.header.KWF = u"US1K40"_s;
        document.receivables = {owed(1200, PackDate(2021, 3, 31)),
                                owed(1200, PackDate(2021, 6, 30)),
                                owed(1350.5, PackDate(2021, 9, 30)),
                                owed(800, PackDate(2022, 2, 15)),
                                owed(640.25, PackDate(2022, 11, 14)),
                                owed(1500, PackDate(2023, 4, 28)),
                                owed(11.6, PackDate(2023, 5, 10), u"<KU>"_s),
                                owed(900, PackDate(2024, 1, 31))};
        document.receivables[3].kwtODP = 100;
        document.receivables[3].dtODP = PackDate(2023, 1, 2);
        document.payments = {paid(500, PackDate(2021, 8, 10)), paid(1000, PackDate(2022, 3, 1)),
                             paid(300, PackDate(2022, 12, 20), u"<NG>"_s),
                             paid(750, PackDate(2023, 6, 30)), paid(2000, PackDate(2024, 3, 15))};
        document.breaks = {{PackDate(2022, 1, 1), PackDate(2022, 3, 31)}};
        const Settlement expected =
            settle(document, PackDate(2024, 5, 17), user().tables.rates(InterestKind::US));
        QCOMPARE(user().results(), Transcript::results(expected));
        const DocumentTotals totals = CalcTotals(expected.document);
        QVERIFY(user().status().startsWith(u"Do zapłaty: %1 zł"_s.arg(
            amountInText(totals.principalDue + totals.interestDue + totals.costsDue))));
        QVERIFY(user().status().contains(u"(-)odsetki: "_s));
        QCOMPARE(user().place("TabN"), u"kwt9,4"_s); // behind the write-off, which was typed last

        // Saved, closed and opened tomorrow.
        const QStringList shown = {u"kwtN"_s, u"TerZ"_s, u"OpisN"_s, u"kwtODP"_s, u"dtODP"_s};
        const QStringList owed = user().rows("TabN", shown);
        const QStringList paid = user().rows("TabW", {u"kwtWpl"_s, u"dtWpl"_s, u"OpisWpl"_s});
        const QStringList results = user().results();
        prompter().files = {path(u"kowalski.vyc"_s)};
        user().give("TMISaveDokTxt");
        user().give("TMISaveAsDokTxt");
        QCOMPARE(user().part<QLabel>("LabIdentDok")->text().left(24),
                 u"Zarejestrowany: KOWALSKI"_s);
        user().open();
        QCOMPARE(user().rows("TabN", shown), owed);
        QCOMPARE(user().rows("TabW", {u"kwtWpl"_s, u"dtWpl"_s, u"OpisWpl"_s}), paid);
        QCOMPARE(user().header(1)->text(), u"Kowalski Jan"_s);
        prompter().answers = {{1, {}}};
        user().calculate();
        QCOMPARE(user().results(), results);
    }

    void stopsAtWhatIsMissing_data()
    {
        QTest::addColumn<QStringList>("owed");
        QTest::addColumn<QStringList>("paid");
        QTest::addColumn<QString>("date");
        QTest::addColumn<QString>("message");
        QTest::addColumn<QString>("place"); // of the keyboard

        const QString date = u"2024.05.17"_s;
        const QStringList rent = {u"1000|2023.01.31|"_s};
        QTest::newRow("nothing is owed") << QStringList() << QStringList() << date
                                         << u"Nie podano terminu zapłaty."_s << u"TabN TerZ,1"_s;
        QTest::newRow("no due date")
            << QStringList{rent[0], u"500||media"_s} << QStringList() << date
            << u"Nie podano terminu zapłaty."_s << u"TabN TerZ,2"_s;
        QTest::newRow("no date of payment")
            << rent << QStringList{u"100||"_s} << date
            << u"Opuszczona wartość pola: \"Data wpłaty\""_s << u"TabW dtWpl,1"_s;
        QTest::newRow("no settlement date")
            << rent << QStringList() << QString() << u"Nie podano daty: \"Rozliczenie na dzień\""_s
            << u"ParDok"_s;
        QTest::newRow("settled before anything is due")
            << rent << QStringList() << u"2023.01.30"_s
            << u"Data rozliczania jest wcześniejsza niż terminy zapłat należności."_s
            << u"ParDok"_s;
        QTest::newRow("the first row falls due later")
            << QStringList{u"500|2024.11.30|"_s, rent[0], u"700|2024.12.31|"_s} << QStringList()
            << date << QString() << u"TabN OdsP,3"_s;
    }
    void stopsAtWhatIsMissing()
    {
        QFETCH(const QStringList, owed);
        QFETCH(const QStringList, paid);
        QFETCH(const QString, date);
        QFETCH(const QString, message);
        QFETCH(const QString, place);
        user().typeRows("TabN", owed);
        user().typeRows("TabW", paid);
        user().typeHeader({}, date);
        user().calculate();
        QCOMPARE(bool(user().window->result()), message.isEmpty());
        QVERIFY2(user().status().contains(message), qPrintable(user().status()));
        const QString where = user().focus();
        QCOMPARE(where == u"ParDok" ? where : where + u' ' + user().place(qPrintable(where)),
                 place);
        QCOMPARE(user().grid("TabN").DataRows(), qMax(1, int(owed.size())));
    }

    void warnsWhereTheUserWants()
    {
        user().typeRows("TabN", {u"1000|2023.01.31|"_s, u"500|2023.04.28|"_s, u"5|2023.05.28|"_s});
        user().typeRows("TabW", {u"300|2023.06.30|"_s});
        user().typeHeader({}, u"2024.05.17"_s);
        for (const int row : {1, 2}) {
            user().grid("TabN").GoToCell(1, row);
            user().give("SBtnZaz");
        }
        user().give("SBtnZazWpl");

        user().calculate(); // the question is closed
        QVERIFY(!user().window->result());
        const Question question = prompter().questions.constLast();
        QCOMPARE(
            question.text,
            u"W \"Tabeli należności\" zaznaczono 2 pozycje które zostaną wyłączone z obliczeń \n"
            "W \"Tabeli wpłat\" zaznaczono 1 pozycję która zostanie wyłączona z obliczeń \n\n"
            "Czy kontynuować obliczenia z uwzględnieniem \"wyłączenia z obliczeń\" pozycji "
            "zaznaczonych ?"_s);
        QCOMPARE(question.buttons, u"Tak|Tak (nie ostrzegaj następnym razem)|Nie"_s);

        for (const int answer : {1, 2}) { // one agrees each time, or for good
            const qsizetype asked = prompter().questions.size();
            prompter().answers = {{answer, {}}};
            user().calculate();
            QCOMPARE(prompter().questions.size(), asked + 1);
        }
        QCOMPARE(user().window->result()->excludedReceivables, 2);
        QCOMPARE(user().window->result()->excludedPayments, 1);
        QCOMPARE(user().cell("TabN", "kwt5", 1), u"0,00"_s);

        // Never again, also after a restart.
        QVERIFY(!user().action("TMIWarnZazn")->isChecked());
        user().open();
        const qsizetype asked = prompter().questions.size();
        user().calculate();
        QVERIFY(user().window->result());
        QCOMPARE(prompter().questions.size(), asked);
    }

    void warnsOfRatesThatTheUserHasChanged()
    {
        const QString folder = user().program.folder.path();
        QVERIFY(user().tables.LoadTables(folder).isEmpty());
        _opis_TBS &table = *user().tables.rates(InterestKind::US).table();
        QVERIFY(table.Save(table.rows(), {}, {}).isEmpty());
        QVERIFY(user().tables.Load(table).isEmpty());
        user().open();
        prompter().answers = {{3, {}}};
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeHeader({}, u"2024.01.31"_s);
        user().calculate();
        QCOMPARE(prompter().questions.constLast().caption,
                 u"***  Uwaga tabela odsetkowa zmodyfikowana przez użytkownika   ***"_s);
        QVERIFY(!user().window->result());
        QVERIFY(user().action("DispTabOds")->toolTip().contains(u"Uwaga !!!"_s));
    }

    void agreedInterestNeedsItsRate()
    {
        user().choose("CBTbOds", int(InterestKind::UM));
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeHeader({}, u"2024.01.31"_s);
        user().calculate();
        QVERIFY(user().status().contains(u"Niewłaściwa wartość stopy procentowej"_s));
        user().header(3)->setFocus();
        user().type(u"10\n"_s);
        user().calculate();
        QCOMPARE(user().cell("TabN", "kwt4", 1), u"100,00"_s);

        user().header(3)->setFocus();
        user().header(3)->selectAll();
        user().type(u"1-2"_s); // is no rate, and no obstacle where none is asked for
        user().choose("CBTbOds", int(InterestKind::US));
        user().calculate();
        QVERIFY2(user().window->result(), qPrintable(user().status()));
    }

    void anAgreedRateIsThatOfItsDocument()
    {
        _DokRN1 document;
        document.main.receivables.resize(1);
        document.main.receivables[0].kwtN = 1000;
        document.main.receivables[0].TerZ = PackDate(2023, 1, 31);
        for (const int rate : {5, 10}) {
            document.main.header = {u"UM1K00"_s, {}, PackDate(2024, 1, 31), double(rate), 0};
            QCOMPARE(SaveToFile(document, path(u"a.vyc"_s)), QString());
            QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s)));
            QCOMPARE(user().window->TbOds().GetFixedRateText(), u"%1,00 %"_s.arg(rate));
            user().calculate();
        }
    }

    /// Costs and what bears no interest count from their due date.
    void whatTheResultDoesNotHoldIsTold()
    {
        user().typeRows("TabN", {u"100|2024.01.31|"_s, u"1000|2024.06.28|"_s,
                                 u"11,60|2024.07.10|<KU>"_s, u"500|2024.08.30|<NO>"_s});
        user().typeRows("TabW", {u"400|2024.01.31|komornik <#2>"_s, u"20|2024.05.18|"_s,
                                 u"30,50|2024.06.03|"_s});
        user().typeHeader(u"Kowalski Jan"_s, u"2024.05.17"_s);
        user().give("TMIWidokLOP");
        user().grid("TabLOP").setFocus();
        user().type(u"2024.01.01\n2024.01.31\n"_s);
        user().calculate();
        QCOMPARE(user().status(), u"Do zapłaty: 0,00 zł      Nadpłata:      300,00 zł   "
                                  "Pominięto późniejsze należności: 3 (1 511,60 zł), "
                                  "wpłaty: 2 (50,50 zł)   Brak należności <#2>   "
                                  "Przerwy wyłączone"_s);
    }

    void daysWithoutARateAreTold()
    {
        user().choose("CBTbOds", int(InterestKind::TH));
        user().typeRows("TabN", {u"100|2015.12.31|"_s, u"1000|2015.06.30|"_s});
        user().typeRows("TabW", {u"1000|2015.06.30|<#2>"_s});
        user().typeHeader(u"Kowalski Jan"_s, u"2024.05.17"_s);
        user().calculate();
        QVERIFY2(!user().status().contains(u"Brak stóp"), qPrintable(user().status()));
        user().typeRows("TabN", {u"100|2015.12.30|"_s});
        user().calculate();
        QVERIFY2(user().status().contains(u"Brak stóp % dla dni przed 2016.01.01"),
                 qPrintable(user().status()));
    }

    /// Whatever a command changes in the document. The next one takes part whole.
    void aTableStaysSwitchedOff()
    {
        settleSomething();
        QCOMPARE(user().cell("TabW", "kwtWplRozl", 1), u"300,00"_s);
        user().give("SBtnOffTabWpl");
        user().calculate();
        QCOMPARE(user().cell("TabW", "kwtWplRozl", 1), QString());
        QVERIFY2(user().status().endsWith(u"Wpłaty wyłączone"), qPrintable(user().status()));
        user().window->showChanged(*user().window->typedDocument());
        QVERIFY(user().action("SBtnOffTabWpl")->isChecked());
        user().window->changes().forget();
        QVERIFY(user().window->session().newDocument());
        QVERIFY(!user().action("SBtnOffTabWpl")->isChecked());
    }

    /// However narrow the column that shows it.
    void theResultIsWhatWasSettled()
    {
        user().typeRows("TabN", {u"80000000|2018.01.31|"_s, u"1000|2023.01.31|"_s});
        user().typeHeader({}, u"2024.05.17"_s);
        user().calculate();
        QVERIFY2(user().status().startsWith(u"Do zapłaty: 121 803 562,59 zł"_s),
                 qPrintable(user().status()));
        QCOMPARE(user().cell("TabN", "kwt5", 1), u"121802410,95"_s);

        user().choose("CBTbOds", int(InterestKind::UM));
        user().header(3)->setFocus();
        user().type(u"500\n"_s);
        user().calculate();
        const std::vector<Receivable> &settled = user().window->result()->document.receivables;
        QVERIFY(settled[0].result.totalDue > 1e9);
        QVERIFY(user().window->document().main.receivables == settled);
    }

    /// As the document was saved, so it comes back, and the summaries read the same.
    void breaksStayOnOrOff()
    {
        user().typeRows("TabN", {u"1000|2023.12.29|"_s});
        user().typeHeader(u"Kowalski Jan"_s, u"2024.05.17"_s);
        user().give("TMIWidokLOP");
        user().grid("TabLOP").setFocus();
        user().type(u"2024.01.01\n2024.01.31\n"_s);
        for (const bool isOn : {true, false, true}) {
            user().part<QAbstractButton>("CBoxLOP")->click();
            QVERIFY(user().window->changes().areThere());
            const auto text = writeDocument(user().window->document());
            QCOMPARE(readDocument(*text).document->appliesBreaks(), isOn);
            user().open();
            QCOMPARE(user().part<QAbstractButton>("CBoxLOP")->isChecked(), isOn);
        }
    }

    // --- The state of the result

    void anyChangeOutdatesTheResult_data()
    {
        using Change = std::function<void(ReceivablesTrial &)>;
        QTest::addColumn<Change>("change");
        QTest::newRow("an amount, while it is typed") << Change([](ReceivablesTrial &user) {
            user.grid("TabN").setFocus();
            user.press(Qt::Key_Home);
            user.type(u"2"_s);
        });
        QTest::newRow("a payment is removed") << Change([](ReceivablesTrial &user) {
            user.program.prompter.answers = {{1, {}}};
            user.grid("TabW").setFocus();
            user.give("SBtnUsunWiersz");
        });
        QTest::newRow("a row is left out")
            << Change([](ReceivablesTrial &user) { user.give("SBtnZaz"); });
        QTest::newRow("all payments are left out")
            << Change([](ReceivablesTrial &user) { user.give("SBtnOffTabWpl"); });
        QTest::newRow("the settlement date") << Change([](ReceivablesTrial &user) {
            user.header(2)->setFocus();
            user.press(Qt::Key_Backspace);
        });
        QTest::newRow("the interest")
            << Change([](ReceivablesTrial &user) { user.choose("CBTbOds", 2); });
        QTest::newRow("the way of payments")
            << Change([](ReceivablesTrial &user) { user.choose("ComboBoxSRozl", 3); });
        QTest::newRow("the view") << Change(
            [](ReceivablesTrial &user) { user.give("TMIWidokCP"); });
        QTest::newRow("a break") << Change([](ReceivablesTrial &user) {
            user.give("TMIWidokLOP");
            user.grid("TabLOP").setFocus();
            user.type(u"2024.01.01\n2024.01.31\n"_s);
            user.part<QAbstractButton>("CBoxLOP")->click();
        });
        QTest::newRow("the table of rates") << Change([](ReceivablesTrial &user) {
            user.tables.rates(InterestKind::US).SetRates({{PackDate(2020, 1, 1), 5}});
            Q_EMIT user.tables.tablesChanged();
        });
    }
    void anyChangeOutdatesTheResult()
    {
        using Change = std::function<void(ReceivablesTrial &)>;
        QFETCH(const Change, change);
        settleSomething();
        change(user());
        QVERIFY(!user().window->result());
        QCOMPARE(user().status(), QString());
    }

    void walkingThroughTheTablesChangesNothing()
    {
        settleSomething();
        for (const char *table : {"TabN", "TabW"}) {
            user().grid(table).setFocus();
            user().grid(table).GoToCell(1, user().grid(table).DataRows());
            user().press(Qt::Key_Return, Qt::ShiftModifier);
            user().press(Qt::Key_Up);
        }
        QVERIFY(user().window->result());
        QCOMPARE(user().grid("TabN").DataRows(), 2);
    }

    // --- Views and columns

    void viewsChangeWithoutLosingAValue()
    {
        user().give("TMIWidokOdp");
        user().give("TMIWidokZwroty");
        user().typeRows("TabN", {u"1000|2023.01.31|czynsz"_s, u"500|2023.04.28|media"_s});
        user().typeCell("TabN", "kwtODP", 1, u"100\n2023.06.30\numorzenie"_s);
        user().typeRows("TabW", {u"300|2023.06.30|WB 1"_s});
        user().typeCell("TabW", "kwtZwrt", 1, u"20\n2023.07.31\nzwrot"_s);
        user().grid("TabN").GoToCell(1, 2);
        user().give("SBtnZaz");
        const QStringList names = {u"kwtN"_s,   u"TerZ"_s,  u"OpisN"_s,
                                   u"kwtODP"_s, u"dtODP"_s, u"OpisODP"_s};
        const QStringList owed = user().rows("TabN", names);
        QCOMPARE(owed, (QStringList{u"1 000,00|2023.01.31|czynsz|100,00|2023.06.30|umorzenie"_s,
                                    u"#500,00|2023.04.28|media|||"_s}));

        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US1KC0"_s);
        user().give("TMIWidokCP");
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US4KE0"_s);
        user().give("TMIWidokFA");
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US1KD0"_s);
        QVERIFY(user().columns("TabN").contains(u"kwt13"_s));
        user().choose("CBTbOds", int(InterestKind::PZ)); // owed to the public
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"PZ1KC0"_s);
        QVERIFY(!user().columns("TabN").contains(u"kwt13"_s));
        QCOMPARE(user().rows("TabN", names), owed);
        QCOMPARE(user().rows("TabW", {u"kwtWpl"_s, u"kwtZwrt"_s, u"dtZwrt"_s, u"OpisZwrt"_s}),
                 QStringList{u"300,00|20,00|2023.07.31|zwrot"_s});
    }

    void columnsWithAmountsAreRemovedAfterAQuestion()
    {
        user().give("TMIWidokOdp");
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeCell("TabN", "kwtODP", 1, u"100\n2023.06.30\n"_s);
        user().give("TMIWidokOdp"); // the question is closed
        QCOMPARE(prompter().questions.constLast().caption,
                 u"Usuwanie kolumn \"Odpisy\" z Tabeli N"_s);
        QVERIFY(user().action("TMIWidokOdp")->isChecked());
        QVERIFY(user().columns("TabN").contains(u"kwtODP"_s));
        QCOMPARE(user().cell("TabN", "kwtODP", 1), u"100,00"_s);

        user().grid("TabN").setFocus();
        user().give("TmiTabToClip");
        prompter().answers = {{1, {}}};
        user().give("TMIWidokOdp");
        QVERIFY(!user().columns("TabN").contains(u"kwtODP"_s));
        user().give("TMIWidokOdp");
        QCOMPARE(user().rows("TabN", {u"kwtODP"_s, u"dtODP"_s}), QStringList{u"|"_s});

        user().give("TMIWidokOdp");
        user().give("TmiTabFromClip"); // with the amounts, which must count
        QVERIFY(user().columns("TabN").contains(u"kwtODP"_s));
        QCOMPARE(user().rows("TabN", {u"kwtODP"_s, u"dtODP"_s}),
                 (QStringList{u"|"_s, u"100,00|2023.06.30"_s}));
    }

    void whatIsPastedShowsItsColumns_data()
    {
        QTest::addColumn<QByteArray>("column");
        QTest::addColumn<QString>("value");
        QTest::newRow("an amount") << QByteArray("kwtODP") << u"100,00"_s;
        QTest::newRow("a date") << QByteArray("dtODP") << u"2023.06.30"_s;
        QTest::newRow("a description") << QByteArray("OpisODP") << u"umorzenie"_s;
    }
    void whatIsPastedShowsItsColumns()
    {
        QFETCH(const QByteArray, column);
        QFETCH(const QString, value);
        const auto pasteAnew = [this](bool isSchedule) {
            user().window->changes().forget();
            QVERIFY(user().window->session().newDocument());
            if (isSchedule)
                user().give("SBtnHarmonogram");
            user().grid("TabN").setFocus();
            user().give("TmiTabFromClip");
        };
        user().give("TMIWidokOdp");
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeCell("TabN", column, 1, value);
        user().give("TmiTabToClip");
        pasteAnew(false);
        QVERIFY(user().columns("TabN").contains(u"kwtODP"_s));
        QCOMPARE(user().cell("TabN", column, 1), value);

        pasteAnew(true); // which has no such columns, and keeps what is in them
        QCOMPARE(user().cell("TabN", column, 1), value);
        QVERIFY(user().part<QLabel>("LabKWF")->text().startsWith(u"US1H4"));
    }

    void hidesWhatOnlyExplainsTheResult()
    {
        for (const auto &[view, hidden] :
             {std::pair("TMIWidokCP", 3), std::pair("TMIWidokFA", 8)}) {
            user().give(view);
            const qsizetype before = user().columns("TabN").size();
            user().give("SBtnHideColNal");
            QCOMPARE(user().columns("TabN").size(), before - hidden);
            user().give("SBtnHideColNal");
            QCOMPARE(user().columns("TabN").size(), before);
        }
    }

    void instalmentsBearInterestUntilTheyAreDue()
    {
        _DokRN1 schedule;
        schedule.showsInstalments = true;
        schedule.instalments.header = {u"US1H00"_s, u"Kowalski"_s, PackDate(2024, 1, 31), 0, 0};
        for (const int month : {2, 3}) {
            Receivable &row = schedule.instalments.receivables.emplace_back();
            row.kwtN = 1000;
            row.TerZ = PackDate(2024, month, 28);
        }
        QCOMPARE(SaveToFile(schedule, path(u"raty.vyc"_s)), QString());
        QVERIFY(user().window->OpenFromIndex(path(u"raty.vyc"_s)));
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US1H00"_s);
        user().calculate();
        const auto &rows = user().window->result()->document.receivables;
        QVERIFY(rows[0].result.interestDue > 0);
        QVERIFY(rows[1].result.interestDue > rows[0].result.interestDue);
        QVERIFY(user().status().contains(u"od zaległych rat nie liczą się odsetki"_s));

        user().typeHeader(u"Kowalski"_s, u"2024.03.01"_s);
        user().calculate();
        QVERIFY(user().status().contains(
            u"Data początku okresu ratalnego jest późniejsza niż terminy rat."_s));
    }

    /// The columns that the instalments are shown without are still those of the main document.
    void instalmentsTakeNoWriteOffAway()
    {
        _DokRN1 document;
        document.main.header = {u"US1KC0"_s, u"Kowalski"_s, PackDate(2024, 1, 31), 0, 0};
        Receivable &row = document.main.receivables.emplace_back();
        row.kwtN = 1000;
        row.TerZ = PackDate(2023, 1, 31);
        row.kwtODP = 100;
        row.dtODP = PackDate(2023, 6, 30);
        document.instalments.header = {u"US1H00"_s, u"Kowalski"_s, PackDate(2024, 1, 31), 0, 0};
        document.instalments.receivables.resize(1);
        document.instalments.receivables[0].kwtN = 900;
        document.instalments.receivables[0].TerZ = PackDate(2024, 2, 29);
        document.showsInstalments = true;
        QCOMPARE(SaveToFile(document, path(u"raty.vyc"_s)), QString());
        QVERIFY(user().window->OpenFromIndex(path(u"raty.vyc"_s)));
        user().give("SBtnHarmonogram");
        QVERIFY(user().columns("TabN").contains(u"kwtODP"_s));
        QVERIFY(user().columns("TabW").contains(u"kwtZwrt"_s));
        user().calculate();
        QCOMPARE(user().cell("TabN", "kwtODP", 1), u"100,00"_s);
        QCOMPARE(user().cell("TabN", "kwt3", 1), u"900,00"_s);
    }

    void paymentsTypedBesideInstalmentsStay()
    {
        settleSomething();
        user().give("SBtnHarmonogram");
        user().typeRows("TabW", {u"50|2024.06.30|rata"_s});
        user().give("SBtnHarmonogram");
        QCOMPARE(user().grid("TabW").DataRows(), 1);
        user().give("SBtnHarmonogram");
        QCOMPARE(user().rows("TabW", {u"kwtWpl"_s}), (QStringList{u"300,00"_s, u"50,00"_s}));
    }

    /// Where nobody sees it, it would keep the document from being calculated.
    void aTextThatIsNoValueGoesWithItsColumn()
    {
        user().give("TMIWidokOdp");
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeCell("TabN", "dtODP", 1, u"2023.13.45"_s);
        user().typeHeader({}, u"2024.05.17"_s);
        user().give("TMIWidokOdp");
        QVERIFY(!user().columns("TabN").contains(u"dtODP"_s));
        user().calculate();
        QVERIFY2(user().window->result(), qPrintable(user().status()));
    }

    void theKeyboardLeadsToListsAndPapers()
    {
        settleSomething();
        for (const auto &[letter, list] :
             {std::pair(Qt::Key_S, u"CBTbOds"_s), std::pair(Qt::Key_Z, u"ComboBoxSRozl"_s)}) {
            user().press(letter, Qt::AltModifier);
            QCOMPARE(placeOfKeyboard(), list);
        }
        user().header(1)->setFocus();
        user().press(Qt::Key_Backtab, Qt::ShiftModifier);
        const QWidget *papers = user().part<QWidget>("TbtnZalDok")->parentWidget();
        QVERIFY(papers->isAncestorOf(QApplication::focusWidget()));

        user().typeCell("TabN", "kwtN", 1, u"2000"_s);
        user().part<QAbstractButton>("SBtnOblicz")->setFocus();
        user().press(Qt::Key_Return);
        QVERIFY(user().window->result());
    }

    /// On the way to another interest stands one that belongs to another view.
    void onlyAnOpenListIsChosenFrom()
    {
        user().give("TMIWidokFA");
        auto *list = user().part<QComboBox>("CBTbOds");
        list->setFocus();
        for (int i = 0; i < 5; ++i)
            user().press(Qt::Key_Down);
        press(Qt::Key_Escape, list->view());
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US1K10"_s);
        user().choose("CBTbOds", int(InterestKind::UK));
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"UK1K10"_s);
    }

    void hiddenColumnsStayHiddenInAnotherWayOfPayments()
    {
        user().action("SBtnHideColNal")->trigger();
        QVERIFY(!user().columns("TabN").contains(u"kwt8"_s));
        user().choose("ComboBoxSRozl", 3);
        user().choose("CBTbOds", int(InterestKind::US)); // as it was
        QVERIFY(!user().columns("TabN").contains(u"kwt8"_s));
        QVERIFY(user().action("SBtnHideColNal")->isChecked());
    }

    // --- Typing

    void dueDatesOnDaysOff_data()
    {
        QTest::addColumn<QByteArray>("option");
        QTest::addColumn<QByteArray>("view");
        QTest::addColumn<int>("answer");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("date");
        QTest::addColumn<QString>("message");

        const QByteArray never = "TMINoChangeTerz";
        const QByteArray ask = "TMIAsk4ChangeTerZ";
        const QByteArray always = "TMIAutoChangeTerz";
        const QString holiday = u"2024.05.01"_s;
        const QString saturday = u"2024.05.11"_s;
        const QString why = u"dzień wolny od pracy: SOBOTA"_s;
        const QString moved = u"Termin zapłaty został zmieniony na: 2024.05.13"_s;
        QTest::newRow("told") << never << QByteArray("TMIWidokPP0") << 0 << saturday << saturday
                              << why;
        QTest::newRow("moved") << always << QByteArray("TMIWidokPP0") << 0 << saturday
                               << u"2024.05.13"_s << moved;
        QTest::newRow("moved after a question")
            << ask << QByteArray("TMIWidokPP0") << 1 << saturday << u"2024.05.13"_s << moved;
        QTest::newRow("kept after a question")
            << ask << QByteArray("TMIWidokPP0") << 2 << saturday << saturday << why;
        QTest::newRow("the question is closed")
            << ask << QByteArray("TMIWidokPP0") << 0 << saturday << saturday << why;
        QTest::newRow("civil law: a Saturday counted until 2016")
            << always << QByteArray("TMIWidokCP") << 0 << u"2016.12.17"_s << u"2016.12.17"_s
            << QString();
        QTest::newRow("civil law: not any more")
            << always << QByteArray("TMIWidokCP") << 0 << saturday << u"2024.05.13"_s << moved;
        QTest::newRow("civil law: a Sunday never did")
            << always << QByteArray("TMIWidokCP") << 0 << u"2016.12.18"_s << u"2016.12.19"_s
            << u"2016.12.19"_s;
        QTest::newRow("civil law: a holiday doesn't")
            << always << QByteArray("TMIWidokCP") << 0 << holiday << u"2024.05.02"_s
            << u"(pierwszy dzień roboczy po: 2024.05.01)"_s;
        QTest::newRow("benefits are due on any day")
            << always << QByteArray("TMIWidokNPSR") << 0 << holiday << holiday << QString();
    }
    void dueDatesOnDaysOff()
    {
        QFETCH(const QByteArray, option);
        QFETCH(const QByteArray, view);
        QFETCH(const int, answer);
        QFETCH(const QString, typed);
        QFETCH(const QString, date);
        QFETCH(const QString, message);
        user().give(view);
        user().give(option);
        prompter().answers = {{answer, {}}};
        user().grid("TabN").setFocus();
        user().type(u"1000\n"_s + typed + u'\n');
        QCOMPARE(user().cell("TabN", "TerZ", 1), date);
        QVERIFY2(user().status().contains(message), qPrintable(user().status()));

        user().open();
        QVERIFY(user().action(option)->isChecked());
    }

    /// A day of interest depends on it.
    void aDueDateIsMovedHoweverItCame_data()
    {
        QTest::addColumn<bool>("isPasted");
        QTest::newRow("pasted") << true;
        QTest::newRow("left for the payments") << false;
    }
    void aDueDateIsMovedHoweverItCame()
    {
        QFETCH(const bool, isPasted);
        user().give("TMIAutoChangeTerz");
        user().typeHeader({}, u"2024.05.17"_s);
        user().grid("TabN").setFocus();
        user().type(u"1000\n"_s);
        if (isPasted) {
            QApplication::clipboard()->setText(u"2024.05.01"_s);
            press(Qt::Key_V, Qt::ControlModifier);
        } else {
            user().type(u"2024.05.01"_s);
        }
        user().grid("TabW").setFocus();
        user().type(u"10\n2024.05.10\n"_s);
        user().calculate();
        QVERIFY2(user().window->result(), qPrintable(user().status()));
        QCOMPARE(user().cell("TabN", "TerZ", 1), u"2024.05.02"_s);
    }

    void cellsThatCannotBeRight()
    {
        user().typeRows("TabN", {u"-5"_s});
        QVERIFY(user().status().contains(u"Błędna wartość pola"_s));
        QCOMPARE(user().place("TabN"), u"kwtN,1"_s);
        user().type(u"\b"_s);
    }

    void anEmptiedAmountIsNothing()
    {
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeCell("TabN", "OdsP", 1, u"50"_s);
        user().typeCell("TabN", "OdsP", 1, {});
        QCOMPARE(user().cell("TabN", "OdsP", 1), u"0,00"_s);
    }

    void theTableBecomesAWebPage()
    {
        QVERIFY(!user().action("TBtnHTML")->isEnabled());
        settleSomething();
        QDesktopServices::setUrlHandler(u"file"_s, this, "ignore");
        prompter().files = {path(u"a.htm"_s)};
        user().give("TBtnHTML");
        QDesktopServices::unsetUrlHandler(u"file"_s);
        QCOMPARE(prompter().fileChoices.constLast().name, u"CLC"_s);
        const QString page = Windows1250::toText(readFile(path(u"a.htm"_s)).bytes);
        for (const QString &part : {u"Dokument: Kowalski"_s, u"na dzień: 2024.05.17"_s,
                                    u"Należności (NG+KU)...........1"_s, u"Kalkulator VELT"_s})
            QVERIFY2(page.contains(part), qPrintable(page.left(3000)));
    }

    /// What was owed, less what was written off and paid, is what is due.
    void theWebPageAddsUp()
    {
        user().give("TMIWidokOdp");
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        user().typeCell("TabN", "kwtODP", 1, u"100\n2023.06.30\numorzenie"_s);
        user().typeHeader(u"Kowalski"_s, u"2024.05.17"_s);
        user().calculate();
        QDesktopServices::setUrlHandler(u"file"_s, this, "ignore");
        prompter().files = {path(u"a.htm"_s)};
        user().give("TBtnHTML");
        QDesktopServices::unsetUrlHandler(u"file"_s);
        const QString page = Windows1250::toText(readFile(path(u"a.htm"_s)).bytes);
        const auto amount = [&](const QString &label) {
            static const QRegularExpression notDigits(u"[^0-9]"_s);
            const qsizetype place = page.indexOf(label);
            const QString text = page.mid(place, page.indexOf(u'<', place) - place);
            return QString(text).remove(notDigits).toInt();
        };
        QVERIFY2(amount(u"Ogółem odpisy"_s) >= 10000,
                 qPrintable(page.mid(page.indexOf(u"Ogółem"_s) - 300, 900)));
        QCOMPARE(amount(u"Ogółem należności"_s) - amount(u"Ogółem odpisy"_s) -
                     amount(u"Ogółem wpłaty"_s),
                 amount(u"Należności do zapłacenia"_s));
    }

    // --- Documents

    void anotherTextLeavesTheDocumentAlone()
    {
        settleSomething();
        QVERIFY(!writeFile(path(u"zły.vyc"_s), "Notatka\r\n"));
        prompter().files = {path(u"zły.vyc"_s)};
        prompter().answers = {{1, {}}};
        user().give("TMILoadDokTXT");
        QVERIFY2(user().status().contains(u"Nie można pobrać pliku"_s),
                 qPrintable(user().status()));
        QCOMPARE(user().grid("TabN").DataRows(), 2);
        QVERIFY(user().window->result());
    }

    void opensWhatTheFileHolds()
    {
        QVERIFY(!writeFile(path(u"a.vyc"_s), writeDocument(sampleDocument()).value()));
        QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s)));
        user().open();
        prompter().files = {path(u"b.vyc"_s)};
        user().give("TMISaveAsDokTxt");

        // All but the results, which are calculated anew.
        _DokRN1 expected = readDocument(writeDocument(sampleDocument()).value()).document.value();
        for (Receivable &row : expected.main.receivables) {
            row.result = {};
            row.kpr = 0;
        }
        for (Payment &row : expected.main.payments)
            row.result = {};
        QCOMPARE(readFile(path(u"b.vyc"_s)).bytes, writeDocument(expected).value());
    }

    void theMenuNamesTheDebtor()
    {
        _DokRN1 document = sampleDocument();
        document.debtor.fields.SetTextByName(u"Naz"_s, u"Kowalski & Syn"_s);
        QVERIFY(!writeFile(path(u"a.vyc"_s), writeDocument(document).value()));
        QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s)));
        QCOMPARE(user().action("AcPlt")->text(),
                 u"Edycja danych zobowiązanego: Jan Kowalski && Syn"_s);
    }

    void resultsThatAreOutOfDateAreNotSaved()
    {
        settleSomething();
        user().typeCell("TabN", "kwtN", 1, u"2000"_s);
        prompter().files = {path(u"a.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        const _DokRN1 saved = LoadFromFile(path(u"a.vyc"_s)).document.value();
        QCOMPARE(saved.main.receivables[0].kwtN, 2000.0);
        QCOMPARE(saved.main.receivables[0].result, ReceivableResult());
        QCOMPARE(saved.main.payments[0].result, PaymentResult());
    }

    void closingKeepsWhatHasNoFile()
    {
        settleSomething();
        QVERIFY(user().window->close());
        user().window->show();
        QVERIFY(user().window->result());
        user().open();
        QCOMPARE(user().grid("TabN").DataRows(), 2);
        prompter().files = {path(u"a.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        QVERIFY(user().window->close());
        QVERIFY(user().grid("TabN").IsEmpty());
        QVERIFY(prompter().questions.isEmpty());
    }

    void aDocumentMayBeginWithItsName()
    {
        user().typeHeader(u"Kowalski"_s, {});
        user().open();
        QCOMPARE(user().header(1)->text(), u"Kowalski"_s);
        prompter().files = {path(u"a.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        QCOMPARE(LoadFromFile(path(u"a.vyc"_s)).document->main.header.NazDok, u"Kowalski"_s);
    }

    void anEmptyDocumentKeepsItsColumnsUntilTheNextStart()
    {
        user().give("TMIWidokOPPZ");
        user().give("TMIWidokOdp");
        QVERIFY(user().window->close());
        user().open();
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US1K46"_s);
        QVERIFY(user().columns("TabN").contains(u"kwtODP"_s));
    }

    /// The index has the keyboard while it opens and settles one.
    void anotherDocumentBeginsWithItsReceivables()
    {
        settleSomething();
        prompter().files = {path(u"a.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        user().grid("TabW").setFocus();
        QWidget index;
        index.show();
        index.activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(&index));
        QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s), PackDate(2024, 5, 17)));
        QVERIFY(user().window->result());
        QVERIFY(user().window->focusWidget() == &user().grid("TabN"));
    }

    void paymentsTakePartAgainInAnotherDocument()
    {
        settleSomething();
        prompter().files = {path(u"a.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        const QStringList results = user().results();
        user().give("SBtnOffTabWpl");
        QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s), PackDate(2024, 5, 17)));
        QVERIFY(!user().action("SBtnOffTabWpl")->isChecked());
        QCOMPARE(user().results(), results);
    }

    void aNewDocumentHasTheUsualColumns()
    {
        user().give("TMIWidokOPPZ");
        user().give("TMIWidokOdp");
        user().give("SBtnOffTabWpl");
        user().typeRows("TabN", {u"1000|2023.01.31|"_s});
        prompter().answers = {{1, {}}};
        user().give("TMINowy");
        QCOMPARE(user().part<QLabel>("LabKWF")->text(), u"US1K06"_s);
        QVERIFY(user().grid("TabN").IsEmpty());
        QVERIFY(!user().columns("TabN").contains(u"kwtODP"_s));
        QVERIFY(!user().action("SBtnOffTabWpl")->isChecked());
        QCOMPARE(user().focus(), u"ParDok"_s);
    }

    void theDebtorIsRemovedAfterAQuestion()
    {
        _DokRN1 document;
        document.main.receivables.resize(1);
        document.main.receivables[0].kwtN = 100;
        document.debtor.fields.SetTextByName(u"Naz", u"Kowalski");
        QCOMPARE(SaveToFile(document, path(u"a.vyc"_s)), QString());
        QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s)));
        const auto isChanged = [this] { return user().part<QWidget>("LabDok_Y_Akt")->isVisible(); };
        user().give("AcDelPlt"); // the question is closed
        QVERIFY(user().action("TBtnPlt")->isVisible());
        QVERIFY(!isChanged());
        prompter().answers = {{1, {}}};
        user().give("AcDelPlt");
        QVERIFY(!user().action("TBtnPlt")->isVisible());
        QVERIFY(isChanged());
    }

    void theIndexOpensADocumentAndSettlesIt()
    {
        QVERIFY(!user().window->OpenFromIndex(path(u"none.vyc"_s), PackDate(2024, 5, 17)));
        QVERIFY(user().status().contains(u"Nie znaleziono pliku"_s));
        settleSomething();
        prompter().files = {path(u"a.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s), PackDate(2024, 1, 31)));
        QCOMPARE(user().window->result()->date, PackDate(2024, 1, 31));
    }
};

ADD_TESTS(ReceivablesWindowTest)
#include "receivables_window_test.moc"
