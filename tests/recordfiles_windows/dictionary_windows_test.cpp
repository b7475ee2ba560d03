// Entries are typed, changed and deleted, one at a time and as a table; beside other users; with
// their PDF documents.
#include "core/dictionary.h"
#include "dictionary_trial.h"
#include "harness/harness.h"
#include "platform/files.h"
#include "recordfiles/windows/dictionary_menu.h"
#include "recordfiles/windows/entries_window.h"
#include "recordfiles/windows/entry_window.h"
#include "recordfiles/windows/record_lock.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/record_grid.h"

#include <QClipboard>
#include <QTableView>
#include <QToolButton>

using namespace Qt::StringLiterals;

class DictionaryWindowsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        trial = std::make_unique<DictionaryTrial>();
        TableDesc table = trial->folder.table();
        for (const QString &line : {u"K1|Zakład Jan Nowak|2024|5|526-025-02-74"_s,
                                    u"K10|Jan Zakład|2023|7,50|5260250274"_s, u"K201|Cud|2024|3|"_s,
                                    u"K211|Cud|2024|4|"_s})
            add(table, line);
    }

    void insertsReplacesAndDeletesAnEntry()
    {
        EntryWindow window(trial->dictionaries, trial->dictionary(), u"K1"_s, nullptr);
        auto *panel = partOf<_TRPar>(window);
        QCOMPARE(hindrances(window), QString());
        QCOMPARE(panel->GetFieldText(2), u"Zakład Jan Nowak"_s);
        QVERIFY(!trial->canChoose(window, u"Wprowadź do słownika"_s));

        panel->SetFieldText(2, u"Nowak i syn"_s);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QCOMPARE(trial->status(window), u"W słowniku zastąpiono: (1/1 poz.) !"_s);
        QCOMPARE(entry(u"K1"_s), u"K1|Nowak i syn|2024|5,00|526-025-02-74|"_s);

        // With the identifier of another entry it takes neither its place nor it away.
        panel->SetFieldText(1, u"K10"_s);
        for (const QString &command : {u"Zastąp w słowniku"_s, u"Usuń ze słownika"_s})
            trial->choose(window, command);
        QVERIFY(entry(u"K10"_s).contains(u"Jan Zakład"_s));

        panel->ClearModified();
        trial->choose(window, u"Nowy"_s);
        panel->SetFieldText(1, u"K10"_s);
        trial->choose(window, u"Wprowadź do słownika"_s);
        QVERIFY(trial->status(window).contains(u"Pozycja jest już zarejestrowana"_s));
        panel->SetFieldText(1, u"K3"_s);
        trial->choose(window, u"Wprowadź do słownika"_s);
        QCOMPARE(trial->status(window), u"Do słownika wprowadzono: (1 poz.) !"_s);
        QCOMPARE(entry(u"K3"_s), u"K3|||||"_s);

        answer(1);
        trial->choose(window, u"Usuń ze słownika"_s);
        QCOMPARE(trial->status(window), u"Ze słownika usunięto: (1 poz.) !"_s);
        QCOMPARE(entry(u"K3"_s), QString());
        QCOMPARE(trial->folder.table().recordCount(), 4);
    }

    void onlyMoreThanAnIdentifierIsAskedAbout()
    {
        EntryWindow window(trial->dictionaries, trial->dictionary(), {}, nullptr);
        auto *panel = partOf<_TRPar>(window);
        type(u"K1"_s, panel->input(1)); // to look for it
        trial->choose(window, u"Nowy"_s);
        QVERIFY(trial->program.prompter.questions.isEmpty());
        QCOMPARE(panel->GetFieldText(1).trimmed(), QString());

        type(u"Nowak"_s, panel->input(2));
        answer(2);
        trial->choose(window, u"Nowy"_s);
        QCOMPARE(trial->program.prompter.questions.size(), 1);
        QCOMPARE(panel->GetFieldText(2), u"Nowak"_s);
    }

    void menuHasWhatIsDescribed()
    {
        QWidget window;
        DictionaryMenu menu(trial->dictionaries, &window);
        QCOMPARE(menu.actions().size(), 1);
        QCOMPARE(menu.actions().front()->text(), u"Kontrahenci"_s);
        QVERIFY(QFile::remove(trial->folder.folder.filePath(u"KONTR.DES"_s)));
        menu.refresh();
        QVERIFY(!menu.menuAction()->isVisible());
    }

    void entryOfAnotherUserIsOnlyRead()
    {
        EntryWindow theirs(trial->dictionaries, trial->dictionary(), u"K1"_s, nullptr);
        EntryWindow mine(trial->dictionaries, trial->dictionary(), u"K1"_s, nullptr);
        QVERIFY(trial->status(mine).contains(
            u"Dokument: K1 jest blokowany przez innego użytkownika"_s));
        for (const QString &command : {u"Zastąp w słowniku"_s, u"Usuń ze słownika"_s}) {
            QVERIFY(trial->canChoose(theirs, command));
            QVERIFY(!trial->canChoose(mine, command));
        }
        trial->choose(theirs, u"Nowy"_s);
        trial->choose(mine, u"Nowy"_s);
        EntryWindow again(trial->dictionaries, trial->dictionary(), u"K1"_s, nullptr);
        QVERIFY(trial->canChoose(again, u"Zastąp w słowniku"_s));
    }

    /// A table reserves nothing, so a change may come between reading and writing.
    void changeOfAnotherUserIsNotLost()
    {
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        select(window, {});
        TableDesc other = trial->folder.table();
        QVERIFY(other.TopSeekKey(u"K10"_s));
        other.Fields.SetTextByName(u"naz"_s, u"Zmieniony"_s);
        QVERIFY(other.TopUpdate().ok());
        for (const QString &command : {u"Zastąp w słowniku"_s, u"Usuń ze słownika"_s}) {
            answer(1);
            trial->choose(window, command);
            QVERIFY(trial->status(window).endsWith(u"Konflikt - zmieniono rekord: K10"_s));
            QVERIFY(entry(u"K10"_s).contains(u"Zmieniony"_s));
            QCOMPARE(other.recordCount(), 4); // nor have the others gone
        }
    }

    void entryThatAnotherUserDeletedComesBack()
    {
        const auto deleteK10 = [this](bool makesItAnew) {
            TableDesc other = trial->folder.table();
            QVERIFY(other.TopSeekKey(u"K10"_s) && other.TopDelete().ok());
            if (makesItAnew)
                add(other, u"K10|Ktoś inny|||"_s);
        };
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        select(window, {});
        deleteK10(false);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QCOMPARE(trial->status(window), u"W słowniku zastąpiono: (3/4 poz.) !"_s);

        deleteK10(true);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QVERIFY(trial->status(window).endsWith(u"Konflikt - zmieniono rekord: K10"_s));

        select(window, {});
        for (const QString &command : {u"Usuń ze słownika"_s, u"Zastąp w słowniku"_s}) {
            answer(1);
            trial->choose(window, command);
        }
        QCOMPARE(trial->status(window), u"W słowniku zastąpiono: (0/4 poz.) !"_s);
    }

    /// What is fixed in the key isn't typed, in neither window.
    void fixedPartOfTheKeyIsFilledIn()
    {
        trial->folder.describe(u"F"_s, u"F|F|\n{rodz||1 XS}\n{id||4 XS}\n{naz||9 S}\n"
                                       "INDEKS|rodz='K' id|"_s);
        SkorowidzDesc &dictionary = trial->dictionary(u"F"_s);
        EntryWindow entry(trial->dictionaries, dictionary, u"A1"_s, nullptr);
        trial->choose(entry, u"Wprowadź do słownika"_s);
        EntriesWindow entries(trial->dictionaries, dictionary, nullptr);
        partOf<_TTabela>(entries)->SetCellText(1, 1, u"A2"_s);
        trial->choose(entries, u"Wprowadź do słownika"_s);
        entries.show();
        press(Qt::Key_Escape, partOf<_TRPar>(entries)->input(1));
        QVERIFY(!entries.isVisible());
        for (const QString &key : {u"A1"_s, u"A2"_s})
            QVERIFY2(trial->folder.table(1, u"F"_s).TopSeekKey(key), qPrintable(key));
    }

    void fieldTakesTheEntryThatWasMadeForIt()
    {
        EntryWindow window(trial->dictionaries, trial->dictionary(), u"N"_s, nullptr);
        window.TakesOnOK = true;
        partSaying<QToolButton>(window, u"&Identyfikator"_s)->click();
        window.show();
        trial->choose(window, u"Wprowadź do słownika"_s);
        QCOMPARE(window.result(), int(QDialog::Accepted));
        QCOMPARE(window.takenKey(), u"N00001"_s);
        QVERIFY(!entry(u"N00001"_s).isEmpty());
    }

    void fieldsOfEntriesHaveTheCodesOfTheProgram()
    {
        _TSetP key;
        key.AddField(u"k"_s, {}, ValueType::XC, 2);
        _TPOWl codes;
        QVERIFY(codes.Register(u"Typ"_s, key.GetDesc(1))->AddPOWlEntry(u"AB"_s, u"Opis"_s));
        trial->folder.describe(u"X"_s, u"X|X|\n{id||4 XS}\n{typ||2 XC}\n{inne||2 S}\nINDEKS|id|"_s);
        TSLVELT dictionaries(trial->folder.top, trial->program.services, &codes);
        EntryWindow window(dictionaries, *dictionaries.OpenBrowser(u"X"_s), u"1"_s, nullptr);
        auto *panel = partOf<_TRPar>(window);
        panel->SetFieldText(2, u"CD"_s);
        QVERIFY(!panel->CheckAllFields());
        panel->SetFieldText(2, u"AB"_s);
        QVERIFY(panel->CheckAllFields());
    }

    void documentStaysInTheArchiveWhenItsEntryGoes()
    {
        const QByteArray document = "%PDF-1.4 \x01\x02\x03";
        const QString source = trial->program.folder.filePath(u"umowa.pdf"_s);
        QVERIFY(!writeFile(source, document));
        EntryWindow window(trial->dictionaries, trial->dictionary(), u"K10"_s, nullptr);
        QVERIFY(!trial->canChoose(window, u"P D F"_s));
        trial->program.prompter.files = {source};
        trial->choose(window, u"Dolącz dokument w formacie PDF"_s);
        QVERIFY(trial->canChoose(window, u"P D F"_s));
        const QString copy = trial->program.folder.filePath(u"kopia.pdf"_s);
        trial->program.prompter.files = {copy};
        trial->choose(window, u"Zapisz dołączony dokument w formacie PDF na dysku"_s);
        QCOMPARE(readFile(copy).bytes, document);

        answer(1);
        trial->choose(window, u"Usuń ze słownika"_s);
        QVERIFY(trial->program.prompter.questions.last().text.contains(
            u"razem z dołączonym dokumentem PDF"_s));
        QCOMPARE(readFile(trial->folder.folder.filePath(u"PDF/K10.pdf"_s)).bytes, document);
        QVERIFY(!trial->folder.top.Open(u"KONTR"_s)->store.hasAttachment(u"K10"_s));
    }

    /// Whatever its identifier looks like, an entry is changed and deleted, and no other is.
    void entryIsKnownByItsWholeIdentifier_data()
    {
        const QString tail(80, u'x');
        QTest::addColumn<QString>("typ"); // of two fields of the key
        QTest::addColumn<QString>("id");
        QTest::addColumn<QString>("otherTyp");
        QTest::addColumn<QString>("otherId");
        QTest::newRow("beginning in common") << u"T"_s << tail + u'A' << u"T"_s << tail + u'B';
        QTest::newRow("a blank in front") << u"T"_s << u" K1"_s << u"T"_s << u"K1"_s;
        QTest::newRow("no first field") << QString() << u"K1"_s << QString() << u"K2"_s;
        QTest::newRow("sign between the fields") << u"T"_s << u"U/V"_s << u"T/U"_s << u"V"_s;
        QTest::newRow("equal keys") << u"T"_s << u"K1"_s << u"T"_s << u"K1"_s;
    }
    void entryIsKnownByItsWholeIdentifier()
    {
        QFETCH(const QString, typ);
        QFETCH(const QString, id);
        QFETCH(const QString, otherTyp);
        QFETCH(const QString, otherId);
        trial->folder.describe(u"X"_s,
                               u"X|X|\n{typ||3 S}\n{id||90 S}\n{naz||9 S}\nINDEKS|typ id|"_s);
        TableDesc table = trial->folder.table(1, u"X"_s);
        add(table, u"%1|%2|inna"_s.arg(otherTyp, otherId));
        const qint64 other = table.position();
        add(table, u"%1|%2|stara"_s.arg(typ, id));
        const qint64 position = table.position();
        // A document of an older version, under the beginning of both identifiers.
        RecordStore &store = table.file()->store;
        const auto oldPlace = [](const QString &first, const QString &second) {
            return (first.trimmed() + u'/' + second.trimmed()).left(80).toUpper();
        };
        const bool isShared = oldPlace(typ, id) == oldPlace(otherTyp, otherId);
        QVERIFY(store.attach(oldPlace(otherTyp, otherId), "%PDF"));

        const auto fetch = [&](EntryWindow &into, qint64 wanted) {
            trial->choose(into, u"Skorowidz"_s);
            TFDic *browser = trial->dictionary(u"X"_s).GetBrowser(&into);
            auto *rows = partOf<QTableView>(*browser);
            for (int row = 0; row < 2; ++row) {
                const bool isOther = rows->model()->index(row, 3).data().toString() == u"inna"_s;
                if (isOther == (wanted == other))
                    rows->selectRow(row);
            }
            trial->choose(*browser, u"Pobierz"_s);
        };
        // Each can be edited by another user.
        EntryWindow theirs(trial->dictionaries, trial->dictionary(u"X"_s), {}, nullptr);
        fetch(theirs, other);
        EntryWindow window(trial->dictionaries, trial->dictionary(u"X"_s), {}, nullptr);
        fetch(window, position);
        auto *panel = partOf<_TRPar>(window);
        QCOMPARE(panel->GetFieldText(3).trimmed(), u"stara"_s);
        QCOMPARE(trial->canChoose(window, u"P D F"_s), isShared);
        panel->SetFieldText(3, u"nowa"_s);
        if (id != otherId) {
            // Under the identifier of the other it takes neither its place nor it away.
            panel->SetFieldText(1, otherTyp);
            panel->SetFieldText(2, otherId);
            for (const QString &command : {u"Zastąp w słowniku"_s, u"Usuń ze słownika"_s})
                trial->choose(window, command);
            QVERIFY(trial->program.prompter.questions.isEmpty());
            panel->SetFieldText(1, typ);
            panel->SetFieldText(2, id);
        }
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QCOMPARE(trial->status(window), u"W słowniku zastąpiono: (1/1 poz.) !"_s);
        QVERIFY(table.TopReadAt(position).ok());
        QCOMPARE(table.Fields.GetText(3), u"nowa"_s);

        answer(1);
        trial->choose(window, u"Usuń ze słownika"_s);
        QCOMPARE(trial->status(window), u"Ze słownika usunięto: (1 poz.) !"_s);
        QVERIFY(!table.TopReadAt(position).ok());
        QVERIFY(table.TopReadAt(other).ok());
        QCOMPARE(table.Fields.GetText(3), u"inna"_s);
        fetch(window, other);
        QVERIFY(trial->canChoose(window, u"P D F"_s));
    }

    void browserOpensAtTheEntryThatIsShown()
    {
        trial->folder.describe(u"X"_s, u"X|X|\n{id||60 S}\nINDEKS|id|"_s);
        TableDesc table = trial->folder.table(1, u"X"_s);
        const QStringList names = {u"Opłata d'Arc"_s, u"Opłata d'Zyga"_s,
                                   u"Opłata za użytkowanie 2023"_s,
                                   u"Opłata za użytkowanie 2024"_s};
        for (const QString &id : names)
            add(table, id);
        for (const QString &id : names) {
            EntryWindow window(trial->dictionaries, trial->dictionary(u"X"_s), id, nullptr);
            trial->choose(window, u"Skorowidz"_s);
            QCOMPARE(trial->dictionary(u"X"_s).currentKey(), id);
        }
    }

    void lettersOfAnIdentifierAreCorrected()
    {
        trial->folder.describe(u"X"_s, u"X|X|\n{id||9 S}\nINDEKS|id|"_s);
        TableDesc table = trial->folder.table(1, u"X"_s);
        add(table, u"nowak"_s);
        EntryWindow window(trial->dictionaries, trial->dictionary(u"X"_s), u"nowak"_s, nullptr);
        partOf<_TRPar>(window)->SetFieldText(1, u"Nowak"_s);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QVERIFY(table.TopFirstRecord().ok());
        QCOMPARE(table.Fields.GetText(1), u"Nowak"_s);
        QCOMPARE(table.recordCount(), 1);
    }

    /// A new index can find entries with equal keys.
    void tableDeletesOnlyWhatItShows()
    {
        trial->folder.describe(u"X"_s, u"X|X|\n{id||4 XS}\n{naz||9 S}\nINDEKS|id|"_s);
        TableDesc table = trial->folder.table(1, u"X"_s);
        for (const QString &line : {u"K1|a"_s, u"K1|b"_s, u"K2|c"_s})
            add(table, line);
        EntriesWindow window(trial->dictionaries, trial->dictionary(u"X"_s), nullptr);
        select(window, {});
        QCOMPARE(ids(window), QStringList({u"K1"_s, u"K2"_s}));
        QVERIFY(trial->status(window).contains(u"Nie pokazano: (1 poz.)"_s));
        answer(1);
        trial->choose(window, u"Usuń ze słownika"_s);
        QCOMPARE(trial->status(window), u"Ze słownika usunięto: (2 poz.) !"_s);
        answer(1);
        trial->choose(window, u"Usuń ze słownika"_s); // the rows are still there
        QCOMPARE(table.recordCount(), 1);
        QVERIFY(table.TopFirstRecord().ok());
        QCOMPARE(table.Fields.GetText(2), u"b"_s);
    }

    void selectsEntriesIntoTheTable_data()
    {
        QTest::addColumn<QStringList>("typed"); // key, three words of names, tax number
        QTest::addColumn<QString>("command");
        QTest::addColumn<QString>("ids");
        const QString select;
        QTest::newRow("all") << QStringList() << select << u"K1 K10 K201 K211"_s;
        QTest::newRow("mask") << QStringList(u"k2*1"_s) << select << u"K201 K211"_s;
        QTest::newRow("word") << QStringList({{}, u"zakład"_s}) << select << u"K1 K10"_s;
        QTest::newRow("part of a tax number")
            << QStringList({{}, {}, u"26-0"_s}) << select << u"K1 K10"_s;
        QTest::newRow("no tax number")
            << QStringList() << u"Selekcja \"Brak NIP\""_s << u"K201 K211"_s;
        QTest::newRow("wrong tax number")
            << QStringList() << u"Selekcja \"Blędny NIP\""_s << QString();
        QTest::newRow("tax number used twice")
            << QStringList() << u"Selekcja \"Powtórzony NIP\""_s << u"K1 K10"_s;
    }
    void selectsEntriesIntoTheTable()
    {
        QFETCH(const QStringList, typed);
        QFETCH(const QString, command);
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        for (int i = 0; i < typed.size(); ++i)
            partOf<_TRPar>(window)->SetFieldText(i + 1, typed[i]);
        select(window, command);
        QStringList found = ids(window);
        found.sort();
        QTEST(found.join(u' '), "ids");
    }

    void writesTheTableBackTogether()
    {
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        auto *grid = partOf<_TTabela>(window);
        QCOMPARE(window.focusWidget(), grid);
        select(window, {});
        grid->SetCellText(1, 2, u"Pierwszy"_s);
        grid->SetCellText(3, 1, u"K10"_s);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QVERIFY(trial->status(window).contains(u"Pozycja powtórzona w TABELI"_s));
        QVERIFY(entry(u"K1"_s).contains(u"Nowak"_s));

        grid->SetCellText(3, 1, u"N1"_s);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QCOMPARE(trial->status(window), u"W słowniku zastąpiono: (3/4 poz.) !"_s);
        QCOMPARE(entry(u"K1"_s), u"K1|Pierwszy|2024|5,00|526-025-02-74|"_s);
        QCOMPARE(trial->folder.table().recordCount(), 5);

        trial->choose(window, u"Wprowadź do słownika"_s);
        QVERIFY(trial->status(window).contains(u"Pozycja jest już zarejestrowana"_s));
        answer(1);
        trial->choose(window, u"Usuń ze słownika"_s);
        QCOMPARE(trial->status(window), u"Ze słownika usunięto: (4 poz.) !"_s);
        QCOMPARE(trial->folder.table().recordCount(), 1);
    }

    void pastedEntriesReplaceThoseOfTheDictionary()
    {
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        QGuiApplication::clipboard()->setText(u"K1\tNowak\r\nN1\tNowy\r\n"_s);
        partOf<_TTabela>(window)->PasteFromClipboard(1, 1);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QCOMPARE(trial->status(window), u"W słowniku zastąpiono: (1/2 poz.) !"_s);
        QCOMPARE(entry(u"K1"_s), u"K1|Nowak||||"_s);
    }

    /// Cut to the room of its field, it would be the identifier of another entry.
    void pastedIdentifierThatIsTooLongReplacesNoOther()
    {
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        TableDesc table = trial->folder.table();
        add(table, u"K10001|Stara|"_s);
        QGuiApplication::clipboard()->setText(u"K1000177\tNowa\r\n"_s);
        partOf<_TTabela>(window)->PasteFromClipboard(1, 1);
        answer(1);
        trial->choose(window, u"Zastąp w słowniku"_s);
        QVERIFY(trial->status(window).contains(u"Błędna wartość pola"_s));
        QCOMPARE(entry(u"K10001"_s), u"K10001|Stara||||"_s);
    }

    void takesEachEntryFromTheBrowserOnce()
    {
        EntriesWindow window(trial->dictionaries, trial->dictionary(), nullptr);
        for (const QString &key : {u"K10"_s, u"K201"_s, u"K10"_s}) {
            trial->choose(window, u"Skorowidz"_s);
            TFDic *browser = trial->dictionary().GetBrowser(&window);
            browser->Open(key, true);
            trial->choose(*browser, u"Pobierz"_s);
        }
        QCOMPARE(ids(window), QStringList({u"K10"_s, u"K201"_s}));
    }

    /// A damaged file can only be read, like one of others.
    void saysWhyNothingIsInserted()
    {
        trial->folder.describe(u"X"_s, u"X|X|\n{id||4 XS}\nINDEKS|id|"_s);
        {
            _TbTop top(trial->folder.folder.path());
            TableDesc table(top.Open(u"X"_s));
            add(table, u"AB12"_s);
        }
        const QString file = trial->folder.folder.filePath(u"X.DAT"_s);
        QByteArray data = readFile(file).bytes;
        data.replace(data.lastIndexOf("AB12"), 4, "AB13");
        QVERIFY(!writeFile(file, data));
        EntryWindow window(trial->dictionaries, trial->dictionary(u"X"_s), u"N7"_s, nullptr);
        trial->choose(window, u"Wprowadź do słownika"_s);
        QVERIFY2(trial->status(window).contains(u"Błąd praw dostępu"_s),
                 qPrintable(trial->status(window)));
    }

    void refusesWhoHasNoRight_data()
    {
        QTest::addColumn<QString>("rights");
        QTest::addColumn<bool>("mayUpdate");
        QTest::newRow("both") << u"0000011"_s << true;
        QTest::newRow("other dictionaries only") << u"000001"_s << false;
    }
    void refusesWhoHasNoRight()
    {
        QFETCH(const QString, rights);
        const UserRights user{u"anna"_s, {}, rights};
        EntryWindow window(trial->dictionaries, trial->dictionary(), u"N7"_s, nullptr);
        window.Rights = &user;
        trial->choose(window, u"Wprowadź do słownika"_s);
        QTEST(!entry(u"N7"_s).isEmpty(), "mayUpdate");
    }

private:
    void answer(int button) { trial->program.prompter.answers += Answer{button, {}}; }
    QString entry(const QString &key)
    {
        TableDesc table = trial->folder.table();
        if (!table.TopSeekKey(key))
            return {};
        QString line;
        for (int n = 1; n <= table.Fields.Count(); ++n)
            line += (n == 3 || n == 4 ? table.Fields.GetNonZeroText(n) : table.Fields.GetText(n))
                        .trimmed() +
                    u'|';
        return line;
    }
    static void select(EntriesWindow &window, const QString &command)
    {
        if (!command.isEmpty()) {
            DictionaryTrial::choose(window, command);
            return;
        }
        partSaying<QToolButton>(window, u"&Selekcja"_s)->click();
    }
    static QStringList ids(const EntriesWindow &window)
    {
        const auto *grid = partOf<_TTabela>(window);
        QStringList ids;
        for (int row = 1; row <= grid->DataRows(); ++row)
            ids += grid->cellText(1, row).trimmed();
        ids.removeAll(QString());
        return ids;
    }

    std::unique_ptr<DictionaryTrial> trial;
};

ADD_TESTS(DictionaryWindowsTest)
#include "dictionary_windows_test.moc"
