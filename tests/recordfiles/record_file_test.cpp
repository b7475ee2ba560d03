// Record files in trouble: damaged, foreign or changed ones, a full disk, other programs, a program
// that is killed. Every finished change stays, and none is there by half.
#include "harness/harness.h"
#include "recordfiles/dictionary_folder.h"

#include <QDir>
#include <QFile>

#ifdef Q_OS_UNIX
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#endif

using namespace Qt::StringLiterals;

// Puts record files into states that users and machines bring about, and checks what is refused,
// what is reported and what is still there. Most tests write a description or a data file, open it
// through top and compare the reports and the bytes on disk. A second _TbTop on the same folder
// plays another program or a later start, since it reads description and file anew. The Unix tests
// use real limits and child processes, because only those show what a broken-off write leaves
// behind.
class RecordFileTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    // Each row has one fault and a piece of the report it must cause. An empty description means
    // that no .DES file is written at all.
    void refusesWhatItCannotRead_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<QByteArray>("data");
        QTest::addColumn<QString>("report");
        const QString fields = u"X|Tytuł|\n{id|Kod|4 XS}\n{uwagi|Uwagi|4 U}\n"_s;
        const QString good = fields + u"INDEKS|id|"_s;
        QTest::newRow("no description") << QString() << QByteArray() << u"Zbioru nie znaleziono!"_s;
        QTest::newRow("no index") << fields << QByteArray()
                                  << u"Błędny w etykiecie zbioru.\r\n   Brak wiersza: INDEKS|"_s;
        QTest::newRow("other text")
            << u"Lista zakupów"_s << QByteArray() << u"Wiersz 1 powinien mieć postać: X|Tytuł|"_s;
        QTest::newRow("misspelt word")
            << good + u"\nSKOROWDZ|id|"_s << QByteArray() << u"Wiersz 5: SKOROWDZ|id|"_s;
        // The place is counted from 1 within the key: in "id nazwa" the unknown name begins at
        // character 4.
        QTest::newRow("unknown key") << fields + u"INDEKS|id nazwa|"_s << QByteArray()
                                     << u"Kod powrotu: 11 znak:  4\r\n"
                                        "   Błędny identyfikator pola klucza: \"nazwa\"!"_s;
        // The field exists, but its type U can't be sorted by.
        QTest::newRow("key without an order") << fields + u"INDEKS|uwagi|"_s << QByteArray()
                                              << u"Błędny identyfikator pola klucza: \"uwagi\"!"_s;
        QTest::newRow("bad key") << fields + u"INDEKS|id='A|"_s << QByteArray()
                                 << u"Niedopuszczalny znak w opisie pól klucza !"_s;
        QTest::newRow("unknown column")
            << good + u"\nSKOROWIDZ|id naz|"_s << QByteArray()
            << u"Błędny identyfikator pola danych wyjściowych: \"naz\"!"_s;
        // The key refers to a further dictionary, which here is X itself.
        QTest::newRow("leads back to itself")
            << fields + u"INDEKS|id=>X|"_s << QByteArray()
            << u"Dodatkowa tablica TOP - błędny znak w opisie klucza"_s;
        // Names are compared without regard to case, so ID repeats id.
        QTest::newRow("field named twice")
            << good + u"\n{ID|Inny|2 W}"_s << QByteArray() << u"Pole powtórzone: ID"_s;
        QTest::newRow("width behind the type")
            << good + u"\n{naz|Nazwa|S 40}"_s << QByteArray() << u"Pole bez długości: naz"_s;
        QTest::newRow("foreign file") << good << QByteArray(5000, 'x')
                                      << u"Zbiór nie jest prawidłowym zbiorem menedżera rekordów"_s;
    }
    void refusesWhatItCannotRead()
    {
        QFETCH(const QString, description);
        QFETCH(const QByteArray, data);
        QFETCH(const QString, report);
        DictionaryFolder folder;
        if (!description.isEmpty())
            folder.describe(u"X"_s, description);
        if (!data.isEmpty())
            write(folder, u"X.DAT"_s, data);

        QVERIFY(!folder.top.Open(u"X"_s));
        QCOMPARE(folder.reports.size(), 1);
        QVERIFY2(folder.reports[0].contains(report), qPrintable(folder.reports[0]));
        // A refused file keeps its bytes. Where there was none, read() gives an empty array too,
        // so this also shows that nothing was written to a new one.
        QCOMPARE(read(folder, u"X.DAT"_s), data);
        QVERIFY(folder.table().TopFirstRecord().isEnd()); // the other dictionaries go on
    }

    /// It had records once; a new dictionary in its place would hide that.
    void emptyFileIsNoNewDictionary()
    {
        DictionaryFolder folder;
        write(folder, u"KONTR.DAT"_s, {});
        // A file of length zero is treated differently from a missing one: it is refused, and the
        // user has to delete it before a new dictionary is made.
        QVERIFY(!folder.top.Open(u"KONTR"_s));
        QVERIFY2(folder.reports.value(0).contains(u"Zbiór pusty"_s) &&
                     folder.reports.value(0).contains(u"usuń ten plik: KONTR.DAT"_s),
                 qPrintable(folder.reports.value(0)));
        QVERIFY(QFile::remove(folder.folder.filePath(u"KONTR.DAT"_s)));
        QVERIFY(folder.top.Open(u"KONTR"_s));
        // Beside the description there is just the one data file, with no helper files left over.
        QCOMPARE(QDir(folder.folder.path()).entryList(QDir::Files),
                 QStringList({u"KONTR.DAT"_s, u"KONTR.DES"_s}));
    }

    void descriptionMayBeUtf8()
    {
        DictionaryFolder folder;
        const QString text = u"X|Tytuł|\n{imię|Imię|4 XS}\nINDEKS|imię|"_s;
        // Written byte by byte, since describe() would turn the text into Windows-1250.
        write(folder, u"X.DES"_s, text.toUtf8());
        const std::shared_ptr<RecordFile> file = folder.top.Open(u"X"_s);
        QVERIFY(file);
        QCOMPARE(file->description.title, u"Tytuł"_s);
        QCOMPARE(file->description.fields.GetName(1), u"imię"_s);
    }

    /// Records that were described with a fault which is refused today.
    void oldRecordsStillOpen_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<QStringList>("fields");
        // The two UTF-8 bytes of "ę" were once read as two characters, and the file remembers the
        // field under that name.
        QTest::newRow("UTF-8 taken for Windows-1250")
            << u"X|X|\n{imię|Imię|4 XS}\nINDEKS|imię|"_s
            << QStringList(Windows1250::toText("IMI\xC4\x99 XS 4 0"));
        // The same description is refused for a new dictionary, but here the records already have
        // both fields.
        QTest::newRow("field named twice") << u"X|X|\n{id|Kod|4 XS}\n{id|Kod|4 XS}\nINDEKS|id|"_s
                                           << QStringList({u"ID XS 4 0"_s, u"ID XS 4 0"_s});
    }
    void oldRecordsStillOpen()
    {
        QFETCH(const QString, description);
        QFETCH(const QStringList, fields);
        DictionaryFolder folder;
        write(folder, u"X.DES"_s, description.toUtf8());
        // Makes the file with the old layout first. The store is a temporary and is gone before
        // top opens the file.
        QVERIFY(RecordStore().open(folder.folder.filePath(u"X.DAT"_s), {fields, {}, {}}));
        QVERIFY2(folder.top.Open(u"X"_s), qPrintable(folder.reports.join(u'\n')));
    }

    void refusesRecordsOfAnotherLayout()
    {
        DictionaryFolder folder;
        folder.describe(u"X"_s, u"X|Tytuł|\n{id|Kod|4 XS}\nINDEKS|id|"_s);
        TableDesc table = folder.table(1, u"X"_s);
        add(table, u"AB|"_s);

        folder.describe(u"X"_s, u"X|Inny tytuł|\n{ID|Inny opis|4 XS|NP}\nINDEKS|id|"_s);
        // Title, field description, options and the case of the name may change without touching
        // the records. The width may not: the report sets the stored layout, 4 places, against the
        // described one, 5.
        QVERIFY(_TbTop(folder.folder.path()).Open(u"X"_s));
        folder.describe(u"X"_s, u"X|Tytuł|\n{id|Kod|5 XS}\nINDEKS|id|"_s);
        _TbTop top(folder.folder.path());
        QString report;
        top.OnReport = [&](const QString &text) { report = text; };
        QVERIFY(!top.Open(u"X"_s));
        QVERIFY2(report.contains(u"ID XS 4 0\r\n"_s) && report.contains(u"ID XS 5 0\r\n"_s),
                 qPrintable(report));
    }

    void browserShowsAllFieldsUnlessColumnsAreNamed()
    {
        DictionaryFolder folder;
        // KONTR has no SKOROWIDZ line, so all five fields are shown in their order.
        QCOMPARE(folder.top.Open(u"KONTR"_s)->description.shown, std::vector<int>({1, 2, 3, 4, 5}));
    }

    void newIndexHoldsTheOldRecords()
    {
        DictionaryFolder folder;
        TableDesc before = folder.table();
        add(before, u"K1|Żak|"_s);
        add(before, u"K2|Ala|"_s);
        folder.describe(u"KONTR"_s, u"KONTR|Kontrahenci|\n{id||6 XS}\n{naz||40 S}\n{rok||4 W}\n"
                                    "{kwota||12 ZD 2}\n{nip||13 NIP}\nINDEKS|naz|\n"_s);
        _TbTop top(folder.folder.path());
        TableDesc after(top.Open(u"KONTR"_s));
        QVERIFY(after.TopFirstRecord().ok());
        // The only index is now the one by name, and it has been filled from the existing records:
        // Ala comes before Żak, hence K2 first.
        QCOMPARE(after.Fields.GetTrimText(1), u"K2"_s);
        QCOMPARE(after.recordCount(), 2);

        // A program that knows only the old indexes would leave the new ones behind.
        before.Fields.SetTextByName(u"id"_s, u"K3"_s);
        QVERIFY(!before.TopInsert().ok());
        QCOMPARE(after.recordCount(), 2);
    }

    void damagedPageIsToldAndStopsAllWork()
    {
        DictionaryFolder folder;
        {
            // The block closes the file before its bytes are read and changed.
            _TbTop top(folder.folder.path());
            TableDesc table(top.Open(u"KONTR"_s));
            // 300 long names fill well over three pages; together() writes them in one go instead
            // of one by one.
            table.file()->store.together([&] {
                for (int i = 100; i < 400; ++i)
                    add(table, u"K%1|%2|"_s.arg(i).arg(QString(35, u'x')));
                return true;
            });
        }
        QByteArray data = read(folder, u"KONTR.DAT"_s);
        constexpr int page = 4096;
        // Keeps the first three pages and overwrites everything behind them. The length stays the
        // same, so only the contents can give the damage away.
        data.replace(page * 3, data.size() - page * 3, QByteArray(data.size() - page * 3, '\x77'));
        write(folder, u"KONTR.DAT"_s, data);

        TableDesc table = folder.table();
        // The file still opens, with a report, so that what is readable can be saved. The walk
        // then goes on until it meets a bad page.
        QVERIFY(table.file());
        QVERIFY(folder.reports.last().contains(u"Zbiór jest uszkodzony"_s));
        TopStatus status = table.TopFirstRecord();
        while (status.ok())
            status = table.TopNext();
        QCOMPARE(status.status, quint8(TopStatus::ReadFailed));
        QVERIFY(folder.reports.last().contains(u"zbiór jest uszkodzony"_s));
        // A failed read stops everything opened through this top: inserting is refused, and so is
        // opening the sound dictionary X.
        QVERIFY(folder.top.YE_TOP);
        QCOMPARE(table.TopInsert().status, quint8(TopStatus::WriteStopped));
        QVERIFY(folder.reports.last().contains(u"Należy zakończyć pracę systemu !!!"_s));
        folder.describe(u"X"_s, u"X|Tytuł|\n{id|Kod|4 XS}\nINDEKS|id|"_s);
        QVERIFY(!folder.top.Open(u"X"_s));
        // Neither the check nor the refused insertion may write to the damaged file.
        QCOMPARE(read(folder, u"KONTR.DAT"_s), data);
    }

    /// A flipped bit in a key or in an entry of an index: the record would not be found.
    void hiddenRecordsAreTold()
    {
        DictionaryFolder folder;
        {
            _TbTop top(folder.folder.path());
            TableDesc table(top.Open(u"KONTR"_s));
            for (int i = 100; i < 200; ++i)
                add(table, u"K%1|Nazwa|"_s.arg(i));
        }
        QByteArray data = read(folder, u"KONTR.DAT"_s);
        const qsizetype place = data.lastIndexOf("K150");
        QVERIFY(place > 0);
        // Turns the '5' into a '7', so K150 becomes K170 and stands in the wrong place of the
        // order. The page itself remains readable.
        data[place + 2] = char(data[place + 2] ^ 2);
        write(folder, u"KONTR.DAT"_s, data);

        TableDesc table = folder.table();
        QCOMPARE(folder.reports.size(), 1);
        QVERIFY(folder.reports[0].contains(u"można przeglądać i kopiować"_s));
        // Milder than a damaged page: the records can be read, but nothing may be added to this
        // file.
        QVERIFY(table.TopFirstRecord().ok());
        QVERIFY(!table.TopInsert().ok());
        QVERIFY(!folder.top.YE_TOP); // the other dictionaries go on
        QCOMPARE(read(folder, u"KONTR.DAT"_s), data);
    }

    void keepsDocumentsWhole()
    {
        DictionaryFolder folder;
        RecordStore &store = folder.top.Open(u"KONTR"_s)->store;
        // Large enough to spread over many pages, with every byte value in it, zeros included.
        QByteArray document(3'000'000, '\0');
        for (int i = 0; i < document.size(); ++i)
            document[i] = char(i * 31);
        // The second call replaces the first document under the same identifier.
        QVERIFY(store.attach(u"K1"_s, "old") && store.attach(u"K1"_s, document));
        QVERIFY(store.attachment(u"K1"_s) == document);
        // Identifiers count whole: neither the beginning K nor the longer K10 finds the document
        // of K1.
        QVERIFY(!store.hasAttachment(u"K"_s) && !store.attachment(u"K10"_s));
        // One that is too long leaves what is there.
        const QByteArray tooLong(1'000'000'001, Qt::Uninitialized);
        QVERIFY(!store.attach(u"K1"_s, tooLong));
        QCOMPARE(store.error(), int(StoreError::TooLong));
        QVERIFY(store.attachment(u"K1"_s) == document);
        QVERIFY(store.detach(u"K1"_s));
        QVERIFY(!store.hasAttachment(u"K1"_s));
    }

#ifdef Q_OS_UNIX
    void fullDiskKeepsWhatWasThere()
    {
        DictionaryFolder folder;
        TableDesc table = folder.table();
        add(table, u"K1|Pierwszy|"_s);
        const QByteArray before = read(folder, u"KONTR.DAT"_s);

        // Without this the signal would end the test program at the limit; ignored, the write
        // fails with an error like any other.
        signal(SIGXFSZ, SIG_IGN);
        rlimit usual{};
        getrlimit(RLIMIT_FSIZE, &usual);
        // The file may not grow beyond its present size. Only the soft limit is lowered, so that
        // it can be raised again.
        const rlimit small{rlim_t(before.size()), usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
        const bool attached =
            table.file()->store.attach(u"K1"_s, QByteArray(before.size() * 2, 'p'));
        // Lifted before the first check, because a failing QVERIFY returns at once and would leave
        // the limit to the tests that follow.
        setrlimit(RLIMIT_FSIZE, &usual);

        QVERIFY(!attached);
        QVERIFY(table.file()->store.error() != StoreError::None);
        // Opened anew, the file still has its one record. The table that met the error can go on
        // writing afterwards, without being reopened.
        QVERIFY(_TbTop(folder.folder.path()).Open(u"KONTR"_s)->store.count() == 1);
        add(table, u"K2|Drugi|"_s); // there is room again
        QCOMPARE(table.recordCount(), 2);
    }

    void killedProgramLeavesNoHalfRecord()
    {
        DictionaryFolder folder;
        // Stays open through all the runs and sees the records that the other programs add.
        TableDesc watched = folder.table();
        for (int run = 0; run < 3; ++run) {
            const qint64 before = watched.recordCount();
            const pid_t child = fork();
            if (child == 0) {
                // The child opens the file for itself instead of using what it inherited from the
                // parent.
                _TbTop top(folder.folder.path());
                TableDesc table(top.Open(u"KONTR"_s));
                for (int i = 0; i < 100'000; ++i) {
                    add(table, u"%1|nazwa %2|2024|"_s.arg(run).arg(i));
                    usleep(300); // lets the other one look at the file
                }
                // Leaves without running destructors, which would delete the temporary folder that
                // the parent still uses.
                _exit(0);
            }
            // Waits for a different number of records each time, at least 1, 3 and 5 more than
            // before, so that the kill falls at different moments.
            QTRY_VERIFY(watched.recordCount() > before + 2 * run);
            kill(child, SIGKILL);
            // The child has to be gone before the file is opened and counted, or the count could
            // still move.
            waitpid(child, nullptr, 0);

            _TbTop top(folder.folder.path());
            const std::shared_ptr<RecordFile> file = top.Open(u"KONTR"_s);
            QVERIFY(file);
            const auto walked = [&](int index) {
                int count = 0;
                file->store.walk(index, RecordStore::Step::Forward, {}, [&](const StoredRecord &) {
                    ++count;
                    return RecordStore::Go::On;
                });
                return count;
            };
            // Walk 0 is the count to compare with. An index with more or fewer entries would mean
            // that a record was written by half.
            QVERIFY(walked(0) > before);
            for (const int index : {1, 2, 3})
                QCOMPARE(walked(index), walked(0));
        }
    }

    void twoProgramsWriteAtOnce()
    {
        DictionaryFolder folder;
        // Creates the file beforehand, so that both programs find it there and compete only in
        // writing.
        folder.table();
        constexpr int each = 25;
        const pid_t child = fork();
        const auto write = [&](const QString &letter) {
            // Opened after the fork, so each program has its own access to the file. The letters A
            // and B keep their identifiers apart.
            _TbTop top(folder.folder.path());
            TableDesc table(top.Open(u"KONTR"_s));
            for (int i = 0; i < each; ++i)
                add(table, u"%1%2|"_s.arg(letter).arg(i));
        };
        if (child == 0) {
            write(u"A"_s);
            _exit(0);
        }
        write(u"B"_s);
        int state = 0;
        waitpid(child, &state, 0);
        // add() ends the program if an insertion fails, so 0 shows that the child got all its
        // records in. Together with the parent's that makes 50.
        QCOMPARE(state, 0);
        QCOMPARE(folder.table().recordCount(), 2 * each);
    }
#endif

private:
    // Puts the bytes down as they are, with no conversion and past the record store, to make files
    // that it would not write itself.
    static void write(const DictionaryFolder &folder, const QString &name, const QByteArray &bytes)
    {
        QFile file(folder.folder.filePath(name));
        QVERIFY(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }
    // A missing file and an empty one both give an empty array.
    static QByteArray read(const DictionaryFolder &folder, const QString &name)
    {
        QFile file(folder.folder.filePath(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }
};

ADD_TESTS(RecordFileTest)
#include "record_file_test.moc"
