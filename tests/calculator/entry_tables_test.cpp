// The two tables of a calculator and the commands on them.
#include "calculator/entry_tables.h"
#include "calculator/optional_warnings.h"
#include "calculator/table_commands.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "toolkit/command_set.h"
#include "toolkit/csv_file.h"
#include "toolkit/receivables.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QApplication>
#include <QClipboard>
#include <QLabel>

using namespace Qt::StringLiterals;

class EntryTablesTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<TestServices> program_;
    std::unique_ptr<ResultState> result_;
    std::unique_ptr<DocumentChanges> changes_;
    std::unique_ptr<_TKomLineGOX> statusLine_;
    std::unique_ptr<EntryTables> tables_;

    static constexpr TableColumn columns[] = {
        {u"kwota"}, {u"termin"}, {u"opis"}, {.field = u"odsetki", .isResult = true}};
    /// With the columns of receivables, and a calculated one.
    static EntryTable *table(const TableNames &names, const CalculatorParts &parts)
    {
        _TSetP fields = smallTableFields();
        fields.AddField(u"odsetki"_s, u"Odsetki"_s, ValueType::ZD, 12, 2);
        return new EntryTable(names, fields, columns, parts);
    }

    EntryTable &owed() { return tables_->owed(); }
    EntryTable &paid() { return tables_->paid(); }
    QStringList rows(EntryTable &table) { return rowsOf(table.grid()); }

private Q_SLOTS:
    void init()
    {
        program_ = std::make_unique<TestServices>();
        result_ = std::make_unique<ResultState>();
        statusLine_ = std::make_unique<_TKomLineGOX>();
        changes_ = std::make_unique<DocumentChanges>();
        const CalculatorParts parts{program_->services, *statusLine_, *result_, *changes_};
        tables_ =
            std::make_unique<EntryTables>(table({u"NALEŻNOŚCI"_s, u"Tabeli należności"_s}, parts),
                                          table({u"WPŁAT"_s, u"Tabeli wpłat"_s}, parts), parts);
        tables_->show();
        QVERIFY(QTest::qWaitForWindowActive(tables_.get()));
        appendRows(owed().grid(), {u"1000|2023.01.31|czynsz|50"_s, u"500|2023.04.28|media|10"_s});
        changes_->forget();
        owed().grid().setFocus();
    }
    void cleanup() { tables_.reset(); }

    void commandsMeanTheTableWithTheKeyboard()
    {
        tables_->AddRowClick();
        tables_->DelRowClick(); // the question is closed
        QCOMPARE(
            program_->prompter.asked(),
            QStringList{u"Aktualizacja tabeli.: Czy w TABELI NALEŻNOŚCI usunąć wiersz nr: \"1\" "
                        "[&Tak|&Nie]"_s});
        QCOMPARE(owed().grid().DataRows(), 3);
        program_->prompter.answers = {{1, {}}};
        tables_->DelRowClick();
        QCOMPARE(owed().grid().DataRows(), 2);
        QVERIFY(!changes_->areThere()); // empty rows are nothing

        paid().grid().setFocus();
        tables_->TMITabToClipClick(); // it is empty
        QCOMPARE(statusLine_->text(), QString());
        QApplication::clipboard()->setText(u"100\t2023.05.31\tWB 1\t7\r\n200\t2023.06.30\r\n"_s);
        tables_->TmiTabFromClipClick();
        QCOMPARE(rows(paid()),
                 (QStringList{u"100,00|2023.05.31|WB 1|"_s, u"200,00|2023.06.30||"_s}));
        QVERIFY(statusLine_->text().contains(u"Dane tabeli WPŁAT zostały pobrane ze schowka."_s));
        QApplication::clipboard()->clear();
        tables_->TmiTabFromClipClick();
        QVERIFY(statusLine_->text().contains(u"W schowku nie ma danych"_s));
    }

    void onlyCurrentResultsArePassedOn()
    {
        result_->set(ResultState::Current);
        tables_->TMITabToClipClick();
        QCOMPARE(QApplication::clipboard()->text(),
                 u"1 000,00\t2023.01.31\tczynsz\t50,00\r\n500,00\t2023.04.28\tmedia\t10,00\r\n"_s);
        result_->outdate();
        tables_->TMITabToClipClick();
        QCOMPARE(QApplication::clipboard()->text(),
                 u"1 000,00\t2023.01.31\tczynsz\r\n500,00\t2023.04.28\tmedia\r\n"_s);
        press(Qt::Key_A, Qt::ControlModifier);
        press(Qt::Key_C, Qt::ControlModifier);
        QCOMPARE(QApplication::clipboard()->text(),
                 u"1 000,00\t2023.01.31\tczynsz\r\n500,00\t2023.04.28\tmedia\r\n"_s);
        program_->prompter.files = {program_->folder.filePath(u"a.csv"_s)};
        owed().exportRows();
        QCOMPARE(
            readFile(program_->folder.filePath(u"a.csv"_s)).bytes,
            "Kwota;Termin;Opis;\r\n1000,00;2023-01-31;czynsz;\r\n500,00;2023-04-28;media;\r\n"_ba);
        owed().clearResults();
        QCOMPARE(rows(owed()),
                 (QStringList{u"1 000,00|2023.01.31|czynsz|"_s, u"500,00|2023.04.28|media|"_s}));
        QVERIFY(!changes_->areThere());
    }

    void tellsEveryChangeOfTheUser()
    {
        result_->set(ResultState::Current);
        press(Qt::Key_Home);
        press(Qt::Key_5);
        QVERIFY(changes_->areThere());
        QCOMPARE(result_->state(), ResultState::Stale);
        changes_->forget();
        owed().SBtnZazClick();
        QVERIFY(changes_->areThere());
        changes_->forget();
        owed().setRows({});
        QVERIFY(!changes_->areThere());
    }

    void whatIsTakenBackIsNoChange()
    {
        const auto isAsBefore = [this] {
            return !changes_->areThere() && result_->isCurrent() &&
                   owed().grid().cellText(1, 1).trimmed() == u"1 000,00";
        };
        result_->set(ResultState::Current);
        press(Qt::Key_Home);
        type(u"5"_s);
        press(Qt::Key_Escape);
        QVERIFY(isAsBefore());
        type(u"1000"_s);
        press(Qt::Key_Return);
        press(Qt::Key_Left);
        QVERIFY(isAsBefore());

        // The file has the other text by now, or something else is in none.
        for (const bool isSaved : {true, false}) {
            type(u"5"_s);
            isSaved ? changes_->forget() : changes_->note();
            press(Qt::Key_Escape);
            QVERIFY(changes_->areThere());
            changes_->forget();
        }
    }

    void aTableIsEmptiedAfterAQuestion()
    {
        owed().SBtnDelTabelaClick();
        QCOMPARE(owed().grid().DataRows(), 2);
        program_->prompter.answers = {{1, {}}};
        owed().SBtnDelTabelaClick();
        QCOMPARE(program_->prompter.questions.constLast().text,
                 u"Czy usunąć dane  TABELI NALEŻNOŚCI ?"_s);
        QVERIFY(owed().grid().IsEmpty());
        QVERIFY(changes_->areThere());
    }

    void withoutRoomForBothOnlyTheCurrentTableIsOpen()
    {
        const auto isOpen = [](EntryTable &table) { return table.grid().height() > 60; };
        tables_->resize(600, 600);
        QTRY_VERIFY(isOpen(owed()) && isOpen(paid()));
        tables_->resize(600, 230);
        QTRY_VERIFY(isOpen(owed()) && !isOpen(paid()));
        QTest::mouseClick(partOf<QLabel>(paid()), Qt::LeftButton);
        QTRY_VERIFY(!isOpen(owed()) && isOpen(paid()));
        QVERIFY(paid().grid().hasFocus());
    }

    void columnsThatAreNotInUseKeepTheirValues()
    {
        _TTabela &grid = owed().grid();
        grid.GoToCell(2, 1);
        owed().useColumns(std::array{columns[0], columns[2], columns[3]});
        QCOMPARE(grid.CurCol(), 1);
        grid.ShowAllCols();
        QVERIFY(grid.isColumnHidden(1));

        QCOMPARE(csvText(grid.rows(), true).left(41),
                 "Kwota;Opis;Odsetki;\r\n1000,00;czynsz;50,00"_ba);
        result_->set(ResultState::Current);
        grid.CopyTableToClipboard(false);
        QCOMPARE(QApplication::clipboard()->text().section(u'\r', 0, 0),
                 u"1 000,00\tczynsz\t50,00"_s);
        QApplication::clipboard()->setText(u"7\tinny\t8"_s);
        program_->prompter.answers = {{1, {}}};
        grid.PasteFromClipboard(1, 1);
        QVERIFY(appendCsv(grid.rows(), "9;trzeci;1").isEmpty());

        owed().useColumns(columns);
        QVERIFY(!grid.isColumnHidden(1));
        QCOMPARE(rows(owed()),
                 (QStringList{u"7,00|2023.01.31|inny|50,00"_s, u"500,00|2023.04.28|media|10,00"_s,
                              u"9,00||trzeci|"_s}));
    }

    /// Write-offs and refunds stand in such columns, and would be owed again.
    void copiedRowsBringWhatIsNotShown()
    {
        _TTabela &grid = owed().grid();
        const QStringList typed = {u"1 000,00|2023.01.31|czynsz|"_s,
                                   u"#500,00|2023.04.28|media|"_s};
        owed().clearResults();
        grid.Zaznacz(2, MarkMode::Mark);
        owed().useColumns(std::array{columns[0], columns[2], columns[3]});
        tables_->TMITabToClipClick();
        grid.ClearRows();
        tables_->TmiTabFromClipClick();
        QCOMPARE(rowsOf(grid), typed);

        grid.GoToCell(1, 1);
        press(Qt::Key_Right, Qt::ShiftModifier);
        press(Qt::Key_Down, Qt::ShiftModifier);
        press(Qt::Key_X, Qt::ControlModifier);
        QCOMPARE(rowsOf(grid), (QStringList{u"|||"_s, u"|||"_s}));
        press(Qt::Key_V, Qt::ControlModifier);
        QCOMPARE(rowsOf(grid), typed);
    }

    /// The table could not be calculated with, and nobody would see why.
    void whatIsRefusedIsNotPastedOutOfSight()
    {
        _TTabela &grid = owed().grid();
        grid.SetCellText(1, 2, u"2023.13.13");
        tables_->TMITabToClipClick();
        grid.ClearRows();
        owed().useColumns(std::array{columns[0], columns[2], columns[3]});
        tables_->TmiTabFromClipClick();
        QCOMPARE(rowsOf(grid).constFirst(), u"1 000,00||czynsz|"_s);
        QVERIFY2(statusLine_->text().contains(u"2023.13.13"), qPrintable(statusLine_->text()));
    }

    // --- Commands and warnings

    void commandsFollowTheTableAndTheResult()
    {
        const CommandStates none = tableCommandStates(false, {});
        QVERIFY(!none.at(u"SBtnUsunWiersz"_s).isEnabled && !none.at(u"TBtnHTML"_s).isEnabled);
        const CommandStates paid = tableCommandStates(true, u"WPŁAT"_s);
        QVERIFY(paid.at(u"SBtnUsunWiersz"_s).isEnabled && paid.at(u"TBtnHTML"_s).isEnabled);
        QCOMPARE(paid.at(u"TmiTabToClip"_s).text, u"<-- Kopiuj  tabelę  WPŁAT do schowka"_s);
    }

    void commandsWithoutARoutineStayDisabled()
    {
        QWidget window;
        CommandSet commands(&window);
        int given = 0;
        commands.add({.name = u"now"_s, .text = u"Teraz"_s}, [&] { ++given; });
        commands.add({.name = u"later"_s, .text = u"Potem"_s});
        commands.apply({{u"now"_s, {.text = u"Teraz: Kowalski"_s}}, {u"later"_s, {}}});
        commands[u"now"_s]->trigger();
        commands[u"later"_s]->trigger();
        QCOMPARE(given, 1);
        QCOMPARE(commands[u"now"_s]->text(), u"Teraz: Kowalski"_s);
        QVERIFY(!commands[u"later"_s]->isEnabled());
        commands.apply({{u"now"_s, {false, true}}});
        QVERIFY(!commands[u"now"_s]->isEnabled());
        QCOMPARE(commands[u"now"_s]->text(), u"Teraz"_s);

        commands.setRoutine(u"later"_s, [&] { given += 10; });
        commands[u"later"_s]->trigger();
        QCOMPARE(given, 11);
    }

    void aWarningIsSwitchedOffForGood()
    {
        const QString key = u"VELTYRT\\RN_Opcje"_s;
        const std::vector<OptionalWarning> warnings = {
            {u"WarnLOP"_s, u"TMIWarnLOP"_s, u"Ostrzegaj"_s, u"Uwaga"_s}};
        OptionalWarnings first(key, warnings, program_->services, nullptr);
        QVERIFY(!first.mayGoOn(u"WarnLOP"_s, u"?"_s)); // closed
        program_->prompter.answers = {{3, {}}, {1, {}}, {2, {}}};
        QVERIFY(!first.mayGoOn(u"WarnLOP"_s, u"?"_s));
        QVERIFY(first.mayGoOn(u"WarnLOP"_s, u"?"_s));
        QVERIFY(first.mayGoOn(u"WarnLOP"_s, u"?"_s));
        QCOMPARE(program_->settings.ReadStrValue(key, u"WarnLOP"_s), u"Nie"_s);

        OptionalWarnings second(key, warnings, program_->services, nullptr);
        QVERIFY(second.mayGoOn(u"WarnLOP"_s, u"?"_s));
        QCOMPARE(program_->prompter.questions.size(), 4);
        second.menuItems().constFirst()->trigger();
        QCOMPARE(program_->settings.ReadStrValue(key, u"WarnLOP"_s), u"Tak"_s);
    }
};

ADD_TESTS(EntryTablesTest)
#include "entry_tables_test.moc"
