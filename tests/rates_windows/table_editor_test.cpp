// The window of a table as its user drives it.
#include "harness/for_everyone.h"
#include "program_with_tables.h"
#include "rates/windows/table_editor.h"
#include "toolkit/status_line.h"

#include <QClipboard>
#include <QLineEdit>
#include <QMenuBar>

#include <algorithm>

using namespace Qt::StringLiterals;

class TableEditorTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ProgramWithTables> program_;
    std::unique_ptr<TFTBS> window_;

    void open(QStringView table)
    {
        window_ =
            std::make_unique<TFTBS>(program_->tables, program_->table(table), program_->services);
        window_->show();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
    }
    void edit(QStringView table)
    {
        open(table);
        window_->OnEdit();
    }
    _TTabela &grid() { return *partOf<_TTabela>(*window_); }
    QLineEdit *box(const QString &name) { return partOf<QLineEdit>(*window_, name); }
    QString status() { return partOf<_TKomLineGOX>(*window_)->text().trimmed(); }
    QString cell(int col, int row) { return grid().cellText(col, row).trimmed(); }
    QStringList column(int col)
    {
        QStringList texts;
        for (int row = 1; row <= grid().DataRows(); ++row)
            texts += cell(col, row);
        return texts;
    }

    void choose(const QString &command)
    {
        auto *action = partSaying<QAction>(*window_, command);
        QVERIFY2(action->isEnabled(), qPrintable(command));
        action->trigger();
    }

private Q_SLOTS:
    void init() { program_ = std::make_unique<ProgramWithTables>(); }
    void cleanup()
    {
        window_.reset();
        program_.reset();
    }

    void aSavedRateIsUsedAtOnce()
    {
        QCOMPARE(program_->interest(), 17.73);
        edit(u"ODSETKIU1");
        QCOMPARE(hindrances(*window_), QString());
        type(u"20\n2024.02.01"_s);
        QCOMPARE(program_->interest(), 17.73);
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(status(), u"--> Tabela została zarejestrowana."_s);
        QStringList dates = column(2);
        QCOMPARE(dates.takeLast(), QString()); // where the next rate is typed
        QVERIFY(dates.contains(u"2024.02.01"_s));
        QVERIFY(std::ranges::is_sorted(dates));
        QCOMPARE(program_->interest(), 26.73);
        QVERIFY(window_->wasSaved());

        program_->load();
        QCOMPARE(program_->interest(), 26.73);
        press(Qt::Key_Escape);
        QVERIFY(!window_->isVisible());
        QCOMPARE(program_->prompter.asked(), QStringList());
    }

    /// Whoever types on after saving saves the next rate, too.
    void ratesAreSavedOneAfterTheOther()
    {
        edit(u"ODSETKIU1");
        for (const QString &rate : {u"9\n2026.07.01\n"_s, u"8,75\n2027.01.08\n"_s}) {
            type(rate);
            press(Qt::Key_F2, Qt::ControlModifier);
        }
        const std::vector<RateRow> saved = program_->tables.rates(InterestKind::US).GetRates();
        QCOMPARE(saved.end()[-2], (RateRow{PackDate(2026, 7, 1), 9}));
        QCOMPARE(saved.back(), (RateRow{PackDate(2027, 1, 8), 8.75}));
        window_->close();
        QVERIFY(!window_->isVisible());
        QCOMPARE(program_->prompter.asked(), QStringList());
    }

    /// The next key would begin another row, and be saved with it.
    void whoeverCorrectsARowStaysThereWhenItIsSaved()
    {
        edit(u"PRAWO");
        grid().GoToCell(2, 2);
        for (const QString &text : {u"x"_s, u"y"_s}) {
            press(Qt::Key_F2);
            type(text);
            press(Qt::Key_F2, Qt::ControlModifier);
        }
        QVERIFY2(cell(2, 2).endsWith(u"xy"), qPrintable(cell(2, 2)));
    }

    /// So does whoever saves now and then while he types one.
    void aRowThatIsSavedHalfTypedGoesOn()
    {
        edit(u"PRAWO");
        for (const QString &text : {u"NOWA\nopis\nArt. 5\n"_s, u"Dz. U. poz. 12\n"_s}) {
            type(text);
            press(Qt::Key_F2, Qt::ControlModifier);
        }
        const int row = grid().DataRows() - 1; // behind it the next one is typed
        QCOMPARE(cell(1, row), u"NOWA"_s);
        QCOMPARE(cell(4, row), u"Dz. U. poz. 12"_s);
    }

    void badTablesChangeNothing_data()
    {
        QTest::addColumn<QString>("table");
        QTest::addColumn<int>("col");
        QTest::addColumn<int>("row");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("told");
        QTest::newRow("a rate of 0")
            << u"ODSETKIU1"_s << 1 << 3 << u"0"_s << u"Błędna wartość pola : \"Oprocentowanie\""_s;
        QTest::newRow("no rate") << u"ODSETKIU1"_s << 1 << 3 << QString()
                                 << u"Opuszczona wartość pola: \"Oprocentowanie\""_s;
        QTest::newRow("no such date") << u"ODSETKIU1"_s << 2 << 3 << u"2024.02.30"_s
                                      << u"Błędna wartość pola : \"od dnia\""_s;
        QTest::newRow("a date twice") << u"ODSETKIU1"_s << 2 << 3 << u"1990.12.01"_s
                                      << u"Błąd tabeli stóp procentowych odsetek.: Wiersz: 3\n"
                                         "Nieprawidłowa/powtórzona data : 1990.12.01 [OK]"_s;
        QTest::newRow("the rate before") << u"ODSETKIU1"_s << 1 << 3 << u"92"_s
                                         << u"Błąd tabeli stóp procentowych odsetek.: Wiersz: 3\n"
                                            "Powtórzona stopa oprocentowania :  92.00 [OK]"_s;
    }
    void badTablesChangeNothing()
    {
        QFETCH(const QString, table);
        QFETCH(const int, col);
        QFETCH(const int, row);
        QFETCH(const QString, typed);
        QFETCH(const QString, told);
        edit(table);
        grid().GoToCell(col, row);
        press(Qt::Key_F2);
        typeOver(typed);
        press(Qt::Key_F2, Qt::ControlModifier);
        const QString answer = program_->prompter.asked().value(0, status());
        QVERIFY2(answer.endsWith(told), qPrintable(answer));
        QCOMPARE(program_->files(), QString());
        QCOMPARE(program_->table(table).state(), _opis_TBS::System);

        // The user stands at the fault, and is not rid of the window by saying yes.
        program_->prompter.answers = {{1}};
        window_->close();
        QVERIFY(window_->isVisible());
        QCOMPARE(program_->files(), QString());
    }

    void everyChangeIsAskedAboutOnClosing_data()
    {
        QTest::addColumn<QString>("change");
        for (const char *change : {"a typed character", "Usuń wskazany wiersz",
                                   "Usuń  wszystkie wiersze tabeli", "the subtitle", "a paste"})
            QTest::newRow(change) << QString::fromUtf8(change);
    }
    void everyChangeIsAskedAboutOnClosing()
    {
        QFETCH(const QString, change);
        edit(u"PRAWO");
        program_->prompter.answers = {{1}}; // of "Czy usunąć wszystkie wiersze"
        grid().GoToCell(4, 2);
        if (change == u"a typed character") {
            press(Qt::Key_F2);
            type(u"x"_s);
        } else if (change == u"the subtitle") {
            box(u"EditOpisTBS"_s)->setFocus();
            type(u"Wykaz"_s);
        } else if (change == u"a paste") {
            QApplication::clipboard()->setText(u"x"_s);
            press(Qt::Key_Up);
            press(Qt::Key_V, Qt::ControlModifier);
        } else {
            choose(change);
        }
        program_->prompter.questions.clear();

        constexpr int notAnswered = 0;
        constexpr int no = 2;
        program_->prompter.answers = {{notAnswered}, {no}};
        window_->close();
        QVERIFY(window_->isVisible());
        press(Qt::Key_Escape); // out of the cell
        if (window_->isVisible())
            window_->close();
        QVERIFY(!window_->isVisible());
        QCOMPARE(program_->prompter.asked().first(),
                 u" ? ? ? : Stosowane podstawy prawne\n\nTabela została przez użytkownika  "
                 u"zaktualizowana. \n"
                 "Czy zapisać zmienioną tabelę do pliku dyskowego ? [&Tak|&Nie]"_s);
        QCOMPARE(program_->files(), QString());
        QCOMPARE(program_->table(u"PRAWO").rows().Count(), 24);
    }

    void whatIsTypedIsSaved_data()
    {
        QTest::addColumn<QString>("table");
        QTest::addColumn<QString>("typed"); // in a new row
        QTest::newRow("a rate of 925 %") << u"ODSETKIU1"_s << u"925\n2027.01.01\n"_s;
        QTest::newRow("an index of 10") << u"GUSMWCTU"_s << u"2027\n10,3\n"_s;
        QTest::newRow("a legal basis twice") << u"PRAWO"_s << u"UPEA\n"_s;
        QTest::newRow("a day that never comes") << u"DNIWOLNE"_s << u"****.13.01\n"_s;
    }
    void whatIsTypedIsSaved()
    {
        QFETCH(const QString, table);
        QFETCH(const QString, typed);
        edit(table);
        const int rows = program_->table(table).rows().Count();
        type(typed);
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->prompter.asked(), QStringList());
        QCOMPARE(program_->files(), table + u".tbs"_s);
        QCOMPARE(program_->table(table).rows().Count(), rows + 1);
    }

    void theEndOfTheSystemsSessionLosesNothingAndAsksNothing()
    {
        edit(u"ODSETKIU1");
        const int rows = grid().DataRows();
        type(u"20\n2024.13"_s); // not a date yet
        window_->keepAtSessionEnd();
        window_->close();
        QVERIFY(!window_->isVisible());

        open(u"ODSETKIU1"); // who only reads sees the rates that are charged
        QCOMPARE(grid().DataRows(), rows - 1);
        edit(u"ODSETKIU1");
        QCOMPARE(cell(1, rows) + u' ' + cell(2, rows), u"20.00 2024.13"_s);
        QCOMPARE(program_->prompter.asked(), QStringList());

        constexpr int no = 2;
        program_->prompter.answers = {{no}};
        window_->close();
        QCOMPARE(program_->prompter.questions.size(), 1);
        edit(u"ODSETKIU1");
        QCOMPARE(grid().DataRows(), rows);
        QCOMPARE(program_->files(), QString());
    }

    void aRateThatOthersHaveSavedIsReplacedOnlyByAYes_data()
    {
        QTest::addColumn<bool>("isNextSession");
        QTest::newRow("while the table is edited") << false;
        QTest::newRow("between two sessions of the system") << true;
    }
    void aRateThatOthersHaveSavedIsReplacedOnlyByAYes()
    {
        edit(u"ODSETKIU1");
        type(u"20\n2024.02.01\n"_s);
        QFETCH(const bool, isNextSession);
        if (isNextSession) {
            window_->keepAtSessionEnd();
            window_->close();
        }
        _opis_TBS theirs(program_->folder.path(), u"ODSETKIU1"_s, {},
                         program_->table(u"ODSETKIU1").rows().fields());
        _TbZapDOK rows = program_->table(u"ODSETKIU1").rows();
        rows.DeleteRange(rows.Count() - 1, 1);
        QCOMPARE(theirs.Save(rows, {}, {}), QString());
        program_->tables.readChanged(); // something was computed meanwhile
        if (isNextSession)
            edit(u"ODSETKIU1");
        const QByteArray saved = readFile(theirs.fileName()).bytes;
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->prompter.questions.size(), 1);
        QCOMPARE(readFile(theirs.fileName()).bytes, saved);
        program_->prompter.answers = {{1}};
        press(Qt::Key_F2, Qt::ControlModifier);
        QVERIFY(readFile(theirs.fileName()).bytes != saved);
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->prompter.questions.size(), 2);
    }

    /// Whoever made the table can still find his rows in it.
    void aDamagedTableIsReplacedOnlyByAYes()
    {
        const QByteArray damaged = "eTW_KPP|9|Kody|\r\n{kod_pp|Kod|20 XS}\r\n0001|\r\n";
        program_->write(u"eTW_KPP.tbs"_s, damaged);
        QVERIFY(!program_->tables.Load(program_->table(u"eTW_KPP")).isEmpty());
        edit(u"eTW_KPP");
        type(u"0002\nArt. 2\nZwrot świadczenia\n"_s);
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->prompter.questions.size(), 1);
        QCOMPARE(readFile(program_->path(u"eTW_KPP.tbs"_s)).bytes, damaged);
        program_->prompter.answers = {{1}};
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->table(u"eTW_KPP").rows().Count(), 1);
    }

    void reloadingReadsTheFile()
    {
        edit(u"DNIWOLNE");
        type(u"2024.05.02\n"_s);
        program_->write(u"DNIWOLNE.tbs"_s, "DNIWOLNE|1|Dni|Urzędu|\r\n{data|Data|13 S}\r\n"
                                           "{Stat|Status|1 XC}\r\n2024.05.17|W|\r\n");
        program_->prompter.answers = {{2}, {1}, {1}};
        press(Qt::Key_F1, Qt::ControlModifier);
        QCOMPARE(cell(1, grid().DataRows()), u"2024.05.02"_s);
        press(Qt::Key_F1, Qt::ControlModifier);
        QCOMPARE(column(1), (QStringList{u"2024.05.17"_s, QString()}));
        QVERIFY(!grid().TableModified);
        QVERIFY(!program_->tables.calendar().IsWorkDayText(PackDate(2024, 5, 17)).isWorkDay);

        program_->write(u"DNIWOLNE.tbs"_s,
                        "DNIWOLNE|2|Dni|\r\n{data|Data|13 S}\r\n2024.05.16|\r\n");
        press(Qt::Key_F1, Qt::ControlModifier);
        QVERIFY(program_->prompter.asked().last().contains(u"Uszkodzony plik"));
        QCOMPARE(cell(1, 1), u"2024.05.17"_s);
        QVERIFY(!program_->tables.calendar().IsWorkDayText(PackDate(2024, 5, 17)).isWorkDay);
    }

    void markedRowsAreDeletedOrKept()
    {
        edit(u"ODSETKITHL1");
        QVERIFY(column(1).startsWith(u"9.50"_s));
        grid().GoToCell(1, 2);
        const int rows = grid().DataRows();
        press(Qt::Key_Down, Qt::ShiftModifier);
        press(Qt::Key_M, Qt::ControlModifier);
        program_->prompter.answers = {{2}, {1}};
        choose(u"Usuń wiersze niezaznaczone"_s);
        QCOMPARE(grid().DataRows(), rows);
        choose(u"Usuń wiersze niezaznaczone"_s);
        QCOMPARE(column(1), (QStringList{u"8.10"_s, u"9.75"_s}));
        QCOMPARE(program_->prompter.questions.last().text,
                 u"Czy usunąć niezaznaczone wiersze tabeli  ?"_s);

        grid().GoToCell(1, 1);
        press(Qt::Key_M, Qt::ControlModifier);
        program_->prompter.answers = {{1}, {1}};
        choose(u"Usuń wiersze zaznaczone"_s);
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->tables.rates(InterestKind::TL).GetRates().size(), 1U);
    }

    void anEmptiedTableChargesNothing()
    {
        edit(u"ODSETKIU1");
        program_->prompter.answers = {{1}};
        choose(u"Usuń  wszystkie wiersze tabeli"_s);
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->prompter.asked().size(), 1);
        QCOMPARE(program_->interest(), 0.0);
    }

    void sortKeysAreMadeOfColumns_data()
    {
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("key");
        QTest::newRow("other case") << u"OPIS"_s << u"Opis"_s;
        QTest::newRow("twice") << u"opis nic OPIS "_s << u"Opis Opis"_s;
        QTest::newRow("no column") << u"nic"_s << QString();
    }
    void sortKeysAreMadeOfColumns()
    {
        QFETCH(const QString, typed);
        QFETCH(const QString, key);
        edit(u"DNIWOLNE");
        choose(u"Klucz sortowania tabeli"_s);
        type(typed + u'\n');
        press(Qt::Key_F2, Qt::ControlModifier);
        QCOMPARE(program_->table(u"DNIWOLNE").sortKey, key);
        QCOMPARE(cell(3, 1), key.isEmpty() ? u"Nowy Rok"_s : u"Boże Ciało"_s);
        if (key.isEmpty())
            return;
        choose(u"malejąco    wg: \"%1\""_s.arg(key.toLower()));
        QCOMPARE(cell(3, 1), u"Zielone Świątki"_s);
    }

    void everyModeHasItsCommands_data()
    {
        QTest::addColumn<QString>("mode");
        QTest::addColumn<QString>("menus");
        QTest::addColumn<QString>("boxes");
        const QString all = u"&Tabela | &Edycja | Przeczytaj to | &Wyjście"_s;
        QTest::newRow("OnEdit") << u"E"_s << all << u"EditOpisTBS"_s;
        QTest::newRow("OffEdit") << u""_s << u"&Wyjście"_s << u"EditOpisTBS"_s;
        QTest::newRow("OnSel") << u"S"_s << u"&Wyjście"_s << u"EditSel"_s;
        QTest::newRow("OnEditSel") << u"ES"_s << all << u"EditSel"_s;
    }
    void everyModeHasItsCommands()
    {
        QFETCH(const QString, mode);
        open(u"PRAWO");
        if (mode == u"E")
            window_->OnEdit();
        else if (mode == u"S")
            window_->OnSel(u"&Opis"_s, u"Opis");
        else if (mode == u"ES")
            window_->OnEditSel(u"&Opis"_s, u"Opis");
        QTEST(shown(partOf<QMenuBar>(*window_)->actions()), "menus");
        QStringList boxes;
        for (const QString &name : {u"EditOpisTBS"_s, u"EditSel"_s, u"EditSortKey"_s})
            if (box(name)->isVisible())
                boxes += name;
        QTEST(boxes.join(u' '), "boxes");

        grid().setFocus();
        press(Qt::Key_Home);
        type(u"x"_s);
        QCOMPARE(cell(1, grid().CurRow()) == u"x", mode.startsWith(u'E'));
    }

    void aRowIsPickedForAnotherWindow()
    {
        open(u"PRAWO");
        window_->OnSel(u"&Objaśnienie"_s, u"Opis");
        type(u"inna\n\n"_s);
        QCOMPARE(grid().CurRow(), 8); // the second of them
        type(u"nic takiego\n"_s);
        QCOMPARE(status(), u"Błąd:   Nie znaleziono: innanic takiego"_s);
        press(Qt::Key_Down);
        press(Qt::Key_Down);
        press(Qt::Key_F1);
        QCOMPARE(window_->result(), int(QDialog::Accepted));
        QCOMPARE(program_->table(u"PRAWO").GetFieldText(u"Ident").trimmed(), u"NPSR0"_s);
    }

    void aRowIsEditedAndPicked()
    {
        open(u"eTW_KPP");
        window_->OnEditSel(u"&Rodzaj należności"_s, u"RodzNal");
        press(Qt::Key_F1);
        QVERIFY(window_->isVisible()); // there is nothing to pick yet
        grid().setFocus();
        type(u"0001\nArt. 1\nZwrot świadczenia\n0002\nArt. 2\nNienależne świadczenie\n"_s);
        box(u"EditSel"_s)->setFocus();
        type(u"ŚWIADCZENIA\n"_s);
        program_->prompter.answers = {{1}};
        press(Qt::Key_F1);
        QVERIFY(!window_->isVisible());
        QCOMPARE(program_->table(u"eTW_KPP").GetFieldText(u"kod_pp").trimmed(), u"0001"_s);
        QCOMPARE(program_->table(u"eTW_KPP").rows().Count(), 2);
    }

    void theTableDescribesItself()
    {
        edit(u"ODSETKITHL1");
        const int count = grid().DataRows() - 1; // the last one is empty
        const auto elements = [](int n) { return QString::number(n) + _opis_TBS::elementWord(n); };
        choose(u"Informacje o tabeli"_s);
        QVERIFY(program_->prompter.questions.last().text.startsWith(
            u"Tabela: \"Stawki ods.ust.od tr.handl.dłużnik podm.leczniczy\" nie jest zapisana  w "
            "pliku dyskowym \r\n\r\nAktualnie edytowana tabela zawiera: %1\r\n\r\nOpis"_s.arg(
                elements(count))));

        press(Qt::Key_F2, Qt::ControlModifier);
        choose(u"Informacje o tabeli"_s);
        QVERIFY(program_->prompter.questions.last().text.contains(
            u"ODSETKITHL1.tbs\r\n\r\nTabela zapisana na dysku zawiera: %1\r\n"
            "Aktualnie edytowana tabela zawiera również: %1\r\n"_s.arg(elements(count))));
        choose(u"Usuń wskazany wiersz"_s);
        choose(u"Informacje o tabeli"_s);
        QVERIFY(program_->prompter.questions.last().text.contains(
            u"Aktualnie edytowana tabela zawiera : %1\r\n"_s.arg(elements(count - 1))));
    }

    void tablesAreExported()
    {
        edit(u"ODSETKITHL1");
        const QString name = program_->path(u"stawki.csv"_s);
        program_->prompter.files = {program_->path(u"stawki"_s)};
        choose(u"Zapisz w formacie CSV"_s);
        QVERIFY(status().startsWith(u"Tabelę zapisano do pliku: "));
        QCOMPARE(program_->files(), u"stawki.csv"_s);
        QFile file(name);
        QVERIFY(file.open(QIODevice::ReadOnly));
        QCOMPARE(file.readLine(), QByteArray("Oprocentowanie;od dnia;\r\n"));
        QCOMPARE(file.readLine(), QByteArray("9.50;2016-01-01;\r\n"));
        QVERIFY(!file.readAll().contains("\n;;"));

        choose(u"Zapisz do schowka"_s);
        QVERIFY(QApplication::clipboard()->text().startsWith(u"Oprocentowanie\tod dnia"));
    }

    void aShownTableGivesWayToOtherWindows()
    {
        QWidget other;
        other.show();
        ShowTable(program_->tables, program_->table(u"ODSETKIU1"), program_->services, &other);
        QPointer<TFTBS> table = other.findChild<TFTBS *>();
        QVERIFY(QTest::qWaitForWindowActive(table));
        other.activateWindow();
        QTRY_VERIFY(!table);
    }
};

ADD_TESTS(TableEditorTest)

#include "table_editor_test.moc"
