// Reading and writing a table: by index, within a range of typed keys, beside another program.
#include "harness/harness.h"
#include "recordfiles/dictionary_folder.h"

using namespace Qt::StringLiterals;

class RecordTableTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        folder = std::make_unique<DictionaryFolder>();
        TableDesc table = folder->table();
        for (const QString &line : {u"K10|Żak|2024|5|"_s, u"K1|ćma|2023|-7,5|5260250274"_s,
                                    u"K2|Cud|2024|-3|"_s, u"L1|Cud|2023|12|"_s, u"A|Łan|2024|0|"_s})
            add(table, line);
    }

    void ordersByIndex_data()
    {
        QTest::addColumn<int>("index");
        QTest::addColumn<QString>("ids");
        QTest::newRow("as they came") << 0 << u"K10 K1 K2 L1 A"_s;
        QTest::newRow("codes") << 1 << u"A K1 K10 K2 L1"_s;
        QTest::newRow("Polish names, equal ones by code") << 2 << u"K2 L1 K1 A K10"_s;
        QTest::newRow("numbers below zero") << 3 << u"K1 L1 K2 A K10"_s;
    }
    void ordersByIndex()
    {
        QFETCH(const int, index);
        TableDesc table = folder->table(index);
        QStringList ids;
        for (TopStatus status = table.TopFirstRecord(); status.ok(); status = table.TopNext())
            ids += id(table);
        QTEST(ids.join(u' '), "ids");
        // At the end the table still stands on the last record, and goes back from there.
        QStringList backwards = {id(table)};
        while (table.TopPrev().ok())
            backwards += id(table);
        std::ranges::reverse(backwards);
        QCOMPARE(backwards, ids);
        QCOMPARE(table.TopPrev().status, quint8(TopStatus::StartOfIndex));
    }

    void findsWhatBeginsWithTheTypedTexts_data()
    {
        QTest::addColumn<int>("index");
        QTest::addColumn<QStringList>("texts");
        QTest::addColumn<QString>("ids");
        QTest::newRow("beginning of a code") << 1 << QStringList{u"k1"_s} << u"K1 K10"_s;
        QTest::newRow("nothing typed") << 1 << QStringList{} << u"A K1 K10 K2 L1"_s;
        QTest::newRow("Polish letter") << 2 << QStringList{u"Ć"_s} << u"K1"_s;
        QTest::newRow("two texts") << 2 << QStringList{u"c"_s, u"L"_s} << u"L1"_s;
        QTest::newRow("only the second text") << 2 << QStringList{{}, u"K"_s} << u"K2 K1 K10"_s;
        QTest::newRow("number") << 3 << QStringList{u"2024"_s} << u"K2 A K10"_s;
        QTest::newRow("not in any index") << 0 << QStringList{u"K"_s} << u"K10 K1 K2"_s;
        QTest::newRow("none") << 1 << QStringList{u"K3"_s} << QString();
    }
    void findsWhatBeginsWithTheTypedTexts()
    {
        QFETCH(const int, index);
        TableDesc table = folder->table(index);
        QFETCH(const QStringList, texts);
        table.KeyTexts = texts;
        QStringList ids;
        TopStatus status = table.TopFirstMatch();
        for (; status.ok(); status = table.TopNextInRange())
            ids += id(table);
        QCOMPARE(status.status, quint8(TopStatus::NoRecord));
        QTEST(ids.join(u' '), "ids");

        // The table still stands on the last of them.
        QStringList backwards = ids.mid(ids.size() - 1);
        while (table.TopPrevInRange().ok())
            backwards.prepend(id(table));
        QCOMPARE(backwards, ids);
    }

    /// A delete after the end of a range must not take the record behind it.
    void staysOnItsRecordAtTheEndOfARange()
    {
        TableDesc table = folder->table();
        table.KeyTexts = {u"K"_s};
        QVERIFY(table.TopFirstMatch().ok());
        while (table.TopNextInRange().ok()) {
        }
        QCOMPARE(id(table), u"K2"_s);
        QVERIFY(table.TopDelete().ok());
        QCOMPARE(allIds(), u"A K1 K10 L1"_s);
        QVERIFY(table.TopNext().ok());
        QCOMPARE(id(table), u"L1"_s);
    }

    void seeksNeighboursOfAKey()
    {
        TableDesc table = folder->table();
        const auto found = [&](const TopStatus &status) {
            return status.ok() ? id(table) : QString();
        };
        table.KeyTexts = {u"K10"_s};
        QCOMPARE(found(table.TopFind(true)), u"K10"_s);
        QCOMPARE(found(table.TopFind(false)), u"K2"_s);
        QCOMPARE(found(table.TopFindBefore()), u"K10"_s);
        table.KeyTexts = {u"K9"_s};
        QCOMPARE(found(table.TopFindBefore()), u"K2"_s);
        table.KeyTexts = {u"Z"_s};
        QCOMPARE(found(table.TopFind(true)), QString());
        QCOMPARE(found(table.TopFindBefore()), u"L1"_s);

        QVERIFY(table.TopSeekKey(u"k1"_s));
        QVERIFY(!table.TopSeekKey(u"K"_s)); // only the beginning of some
        QVERIFY(!table.TopSeekKey(u" K1"_s));
    }

    void goesToRelativePlaces()
    {
        TableDesc table = folder->table();
        for (const auto &[place, wanted] : {std::pair(0, "A"), {5000, "K10"}, {10000, "L1"}}) {
            QVERIFY(table.TopGoPercent(place).ok());
            QCOMPARE(id(table), QLatin1StringView(wanted));
            QCOMPARE(table.TopFindPercent(), place);
        }
        QCOMPARE(table.TopGoPercent(10001).status, quint8(TopStatus::NoRecord));
        QVERIFY(table.TopLastEntry().ok());
        QVERIFY(table.TopPrev().ok());
        QCOMPARE(id(table), u"L1"_s); // once more, for loops of steps
        QVERIFY(table.TopPrev().ok());
        QCOMPARE(id(table), u"K2"_s);
    }

    void changedKeyIsFoundAtOnce()
    {
        TableDesc table = folder->table();
        QVERIFY(table.TopSeekKey(u"K10"_s));
        table.Fields.SetTextByName(u"id", u"B7"_s);
        QVERIFY(table.TopUpdate().ok());
        QVERIFY(!folder->table().TopSeekKey(u"K10"_s));
        QCOMPARE(allIds(), u"A B7 K1 K2 L1"_s);
        QVERIFY(table.TopNext().ok());
        QCOMPARE(id(table), u"K1"_s);
    }

    void changeOfAnotherProgramIsNotOverwritten()
    {
        _TbTop other(folder->folder.path());
        TableDesc mine = folder->table();
        TableDesc theirs(other.Open(u"KONTR"_s));
        QVERIFY(mine.TopSeekKey(u"K1"_s) && theirs.TopSeekKey(u"K1"_s));
        const qint64 mark = mine.file()->store.changeMark();
        theirs.Fields.SetTextByName(u"naz", u"Nowa nazwa"_s);
        QVERIFY(theirs.TopUpdate().ok());
        QVERIFY(mine.file()->store.changeMark() != mark);

        mine.Fields.SetTextByName(u"rok", u"2001"_s);
        QVERIFY(mine.TopUpdate().isConflict());
        QVERIFY(!mine.TopDelete().ok());
        QVERIFY(mine.TopSeekKey(u"K1"_s));
        QCOMPARE(mine.Fields.GetText(2), u"Nowa nazwa"_s);
        QVERIFY(!folder->top.YE_TOP);
    }

    void mistypedKeyIsToldAndStopsNothing()
    {
        TableDesc table = folder->table(3);
        table.KeyTexts = {u"2o24"_s};
        QCOMPARE(table.TopFirstMatch().status, quint8(TopStatus::BadKeyText));
        QCOMPARE(folder->reports.size(), 1);
        QVERIFY(folder->reports[0].contains(u"Błąd konwersji  pola:rok znak:  2"_s));
        QVERIFY(table.TopFirstRecord().ok());
    }

private:
    static QString id(const TableDesc &table) { return table.Fields.GetTrimText(1); }
    QString allIds()
    {
        TableDesc table = folder->table();
        QStringList ids;
        for (TopStatus status = table.TopFirstRecord(); status.ok(); status = table.TopNext())
            ids += id(table);
        return ids.join(u' ');
    }

    std::unique_ptr<DictionaryFolder> folder;
};

ADD_TESTS(RecordTableTest)
#include "record_table_test.moc"
