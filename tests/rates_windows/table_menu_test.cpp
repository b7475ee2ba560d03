// The tables menu of the main window: editing, and the way back to the tables of the program.
#include "program_with_tables.h"
#include "rates/built_in_tables.h"
#include "rates/windows/table_menu.h"

#include <QSignalSpy>
#include <QTimer>

using namespace Qt::StringLiterals;

// Drives the menu as a user would and checks what is left on disk and in the loaded tables. init()
// gives each test a fresh program, window and menu. Tests that begin with copies on disk write
// them and call load() so that they count, then work through restoring(), restore() and edit().
// The prompter is given its answers beforehand and keeps the questions for the checks. Of one
// table, a .tbs file is the user's copy, .vtbs the system's, and .prev what a restore sets aside.
class TableMenuTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ProgramWithTables> program_;
    std::unique_ptr<QWidget> window_;
    // Not owned here: it is created with window_ as its parent and goes with it.
    TableMenu *menu_ = nullptr;

    /// The commands of the restore menu, as the user finds them when the menu opens.
    QList<QAction *> restoring()
    {
        // The menu is really opened and closed before its commands are read, so that a list that
        // changes on opening is up to date after each edit or restore.
        menu_->popup({});
        menu_->close();
        return partOf<QMenu>(*menu_)->actions();
    }
    /// Chooses one of them and says yes.
    void restore(const QString &command)
    {
        // Cleared so that questions.last() and questions.size() afterwards speak of this restore
        // alone.
        program_->prompter.questions.clear();
        program_->prompter.answers = {{1}};
        for (QAction *action : restoring()) {
            // The whole text has to match, with the blank in front of "Tabela:". A command that
            // isn't offered ends in QFAIL, which leaves only this helper and not the calling test.
            if (action->text() == command) {
                action->trigger();
                return;
            }
        }
        QFAIL(qPrintable(command));
    }
    /// Types into the first cell of a table and saves it, though a row of the program is gone then.
    void edit(const QString &table, const QString &typed)
    {
        program_->prompter.answers = {{1}};
        // Queued before the command is triggered, because the editor is modal: trigger() returns
        // only once it is closed, so the keys have to come from inside its event loop. That also
        // keeps the captured references alive while the lambda runs.
        QTimer::singleShot(0, this, [&] {
            QWidget *editor = QApplication::activeModalWidget();
            QVERIFY(QTest::qWaitForWindowActive(editor));
            press(Qt::Key_Home, Qt::ControlModifier); // to the oldest row
            type(typed);
            press(Qt::Key_F2, Qt::ControlModifier);
            editor->close();
        });
        for (QAction *action : menu_->actions())
            if (action->text() == u" Tabela: "_s + table)
                action->trigger();
    }

    /// The system's or the user's copy of a table with one row.
    void writeCopy(const QString &name, const QByteArray &columns, const QByteArray &row)
    {
        // The first line names the table without the file's ending: "ODSETKIU1.tbs" gives
        // "ODSETKIU1|1|Tabela|".
        const QByteArray header = name.section(u'.', 0, 0).toUtf8() + "|1|Tabela|\r\n";
        program_->write(name, header + columns + "\r\n" + row + "\r\n");
    }
    void writeRate(const QString &name)
    {
        // A single rate of 5.00 from 2020 on, easy to tell from the program's own rows.
        writeCopy(name, "{prcR|Oprocentowanie|6 F 2}\r\n{dtOd|od dnia|10 DT}", "5.00|2020.01.01|");
    }

    // Only the title, so the tests put " Tabela: " in front of it to get the command. The two
    // texts below are whole commands.
    const QString statutory_ = u"Stawki odsetek ustawowych za opóźnienie"_s;
    const QString allTables_ = u"Przywróć wszystkie tabele systemowe"_s;
    const QString codes_ = u"Usuń tabelę kodów podstaw prawnych dla elektroniczego tytułu "
                           "wykonawczego utworzoną przez użytkownika"_s;

private Q_SLOTS:
    void init()
    {
        program_ = std::make_unique<ProgramWithTables>();
        window_ = std::make_unique<QWidget>();
        window_->show();
        menu_ = new TableMenu(program_->tables, program_->services, window_.get());
    }
    void cleanup()
    {
        // The window goes first and takes the menu with it, while the tables and services the menu
        // was built with still exist.
        window_.reset();
        program_.reset();
    }

    void editedRatesAreRestored()
    {
        QSignalSpy changes(&program_->tables, &TPLOAG::tablesChanged);
        QCOMPARE(shown(restoring()), QString());
        program_->write(u"ODSETKIU1.vtbs"_s, "of no use once the user has his own");
        QCOMPARE(program_->interest(), 17.73);
        edit(statutory_, u"58\n\n\n\n\n"_s);
        // The spy counts from the start of the test: one signal for the edit, and a second one
        // after the restore makes 2.
        QCOMPARE(changes.size(), 1);
        // Saving leaves only the user's copy; the .vtbs written above is gone from the list.
        QCOMPARE(program_->files(), u"ODSETKIU1.tbs"_s);
        QCOMPARE(program_->tables.rates(InterestKind::US).GetRates().front().annual, 58.0);

        const QString command = u" Tabela: "_s + statutory_;
        // shown() gives the texts without the blank in front, hence trimmed().
        QCOMPARE(shown(restoring()), command.trimmed());
        restore(command);
        QCOMPARE(changes.size(), 2);
        QCOMPARE(program_->prompter.questions.last().text,
                 u"Przywrócono systemową tabelę: \"%1\""_s.arg(statutory_));
        // The user's copy is not thrown away but kept under the ending .prev, and the oldest rate
        // goes from 58 back to 59.
        QCOMPARE(program_->files(), u"ODSETKIU1.prev"_s);
        QCOMPARE(program_->tables.rates(InterestKind::US).GetRates().front().annual, 59.0);
        QCOMPARE(program_->tables.rates(InterestKind::US).GetRateLabel().left(4), u"    "_s);
        QCOMPARE(shown(restoring()), QString());
    }

    void allTablesAreRestoredButForTheUsersOwn()
    {
        writeRate(u"ODSETKIU1.tbs"_s);
        // This row makes Saturdays working days. 18 May 2024, a Saturday, shows below which
        // calendar is in force.
        writeCopy(u"DNIWOLNE.tbs"_s, "{data|Data|13 S}\r\n{Stat|Status|1 XC}", "*SOBOTA|R|");
        writeCopy(u"eTW_KPP.tbs"_s, "{kod_pp|Kod|20 XS}", "0001|");
        program_->load();
        QVERIFY(program_->tables.calendar().IsWorkDayText(PackDate(2024, 5, 18)).isWorkDay);
        QCOMPARE(shown(restoring()),
                 u"Tabela: %1 | Tabela: Wykaz dni wolnych od pracy | %2 | %3"_s.arg(
                     statutory_, codes_, allTables_));

        restore(allTables_);
        // One question covers all the tables, although two of them are restored.
        QCOMPARE(program_->prompter.questions.size(), 1);
        QVERIFY(!program_->tables.calendar().IsWorkDayText(PackDate(2024, 5, 18)).isWorkDay);
        QCOMPARE(program_->interest(), 17.73);
        // The codes have no rows in the program to go back to, so restoring everything leaves them
        // alone. Their own command empties the table instead.
        QCOMPARE(shown(restoring()), codes_);

        restore(codes_);
        QCOMPARE(program_->table(u"eTW_KPP").rows().Count(), 0);
        QVERIFY(program_->prompter.questions.last().text.startsWith(u"Usunięto dane z tabeli: "));
        QCOMPARE(shown(restoring()), QString());
    }

    /// Behind the user's copy stands the system's, and behind that the program's own rows.
    void systemCopiesAreRestoredOneByOne()
    {
        writeRate(u"ODSETKIP1.vtbs"_s);
        writeRate(u"ODSETKIKL1.tbs"_s);
        writeCopy(u"eTW_KPP.vtbs"_s, "{kod_pp|Kod|20 XS}", "0001|");
        program_->load();
        QVERIFY(!shown(restoring()).contains(codes_)); // which the user hasn't made
        const _opis_TBS &table = program_->table(u"ODSETKIP1");
        restore(allTables_);
        // Restoring everything doesn't reach behind a system's copy: this table still comes from
        // its .vtbs file. Only its own command, used next, brings back the built-in rows.
        QCOMPARE(program_->prompter.questions.last().text,
                 u"UWAGA !!! Nie przywrócono wszystkich tabel systemowych."_s);
        QVERIFY(table.isFromSystemCopy());

        restore(u" Tabela: "_s + table.title);
        QVERIFY(!table.isFromSystemCopy());
        QCOMPARE(table.rows().Count(), int(builtInRates(InterestKind::PD).size()));
        QVERIFY(program_->files().contains(u"ODSETKIP1.prev"));
    }

    void aRefusedOrFailedRestoreChangesNothing()
    {
        writeRate(u"ODSETKIU1.tbs"_s);
        program_->load();
        const QString command = u" Tabela: "_s + statutory_;
        // Triggered directly, since restore() would answer yes. The 2 refuses, and the user's file
        // stays as it was.
        QAction *action = restoring().first();
        program_->prompter.answers = {{2}};
        action->trigger();
        QCOMPARE(program_->files(), u"ODSETKIU1.tbs"_s);

        // A folder of that name keeps the old copy from being set aside. The restore has to stop
        // there, with the user's table still loaded and still on disk.
        QDir(program_->folder.path()).mkdir(u"ODSETKIU1.prev"_s); // in the way of the copy
        restore(command);
        QCOMPARE(program_->prompter.questions.last().caption, u"  ! Błąd Wejścia/Wyjścia "_s);
        QCOMPARE(program_->table(u"ODSETKIU1").state(), _opis_TBS::User);
        QVERIFY(program_->files().contains(u"ODSETKIU1.tbs"));
    }
};

ADD_TESTS(TableMenuTest)

#include "table_menu_test.moc"
