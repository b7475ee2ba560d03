// Entries by key, lists of them, stamps, and free identifiers.
#include "core/calendar.h"
#include "harness/harness.h"
#include "recordfiles/data_gateway.h"
#include "recordfiles/dictionary_folder.h"

using namespace Qt::StringLiterals;

namespace
{

// Checks the gateway against small dictionaries in a temporary folder: the search for free keys,
// reading and deleting by key, writing whole lists, and the stamps of operator and time. Each test
// builds its table, fills it with add() and hands it to a gateway together with this clock, which
// stands still so that stamps can be compared as text. Lists are built over a set of fields: the
// texts are put into the set first, then Append() or Insert() takes them up as a row.
class Noon : public SystemCalendar
{
public:
    QDateTime now() const override { return QDateTime(QDate(2024, 5, 17), QTime(12, 0)); }
};

} // namespace

class DataGatewayTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    // "next" counts on from the highest key with the typed beginning, "first" takes the lowest
    // gap. With AB0001, AB0002 and AB0007, "ab" gives AB0008 and AB0000. An empty expectation
    // means that no key is free.
    void findsFreeIdentifiers_data()
    {
        QTest::addColumn<QString>("format");
        QTest::addColumn<QString>("keys");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("next");
        QTest::addColumn<QString>("first");
        const QString codes = u"6 XS"_s;
        const QString some = u"AB0001 AB0002 AB0007 KR0001"_s;
        QTest::newRow("prefix") << codes << some << u"ab"_s << u"AB0008"_s << u"AB0000"_s;
        QTest::newRow("new prefix") << codes << some << u"C"_s << u"C00001"_s << u"C00000"_s;
        // With nothing typed, "next" follows the last key of all, KR0001, while "first" looks for
        // the gap behind the first key, AB0001.
        QTest::newRow("nothing typed") << codes << some << QString() << u"KR0002"_s << u"AB0003"_s;
        // A key of full width is itself the starting point: AB0002 leads to AB0003, not to AB0008.
        QTest::newRow("whole key") << codes << some << u"AB0002"_s << u"AB0003"_s << u"AB0003"_s;
        // Behind AB9999 the digits are used up, and the prefix isn't changed to make room.
        QTest::newRow("full") << codes << u"AB9999"_s << u"AB"_s << QString() << u"AB0000"_s;
        QTest::newRow("empty table")
            << codes << QString() << QString() << u"000001"_s << u"000000"_s;
        const QString numbers = u"5 LI"_s;
        // Numbers start at 1, where codes start at zeros.
        QTest::newRow("numbers") << numbers << u"1 2 4"_s << QString() << u"5"_s << u"3"_s;
        QTest::newRow("number typed") << numbers << u"1 2 4"_s << u"2"_s << u"3"_s << u"3"_s;
        QTest::newRow("first number") << numbers << QString() << QString() << u"1"_s << u"1"_s;
        QTest::newRow("text") << u"4 S"_s << u"0001 0009"_s << QString() << u"0010"_s << u"0002"_s;
    }
    void findsFreeIdentifiers()
    {
        QFETCH(const QString, format);
        QFETCH(const QString, keys);
        QFETCH(const QString, typed);
        DictionaryFolder folder;
        folder.describe(u"X"_s, u"X|X|\n{id|Kod|%1}\nINDEKS|id|"_s.arg(format));
        TableDesc table = folder.table(1, u"X"_s);
        for (const QString &key : keys.split(u' ', Qt::SkipEmptyParts))
            add(table, key + u'|');
        _TTransG gateway(table, calendar);
        // Both searches use the same gateway, so the first must not disturb the second. A missing
        // key becomes an empty text for the comparison.
        QTEST(gateway.NextFreeKey(typed).value_or(QString()), "next");
        QTEST(gateway.FirstFreeKey(typed).value_or(QString()), "first");
    }

    /// "K1" is not "K10".
    void deletesOnlyTheWholeKey()
    {
        DictionaryFolder folder;
        TableDesc table = folder.table();
        for (const QString &id : {u"K1"_s, u"K1"_s, u"K10"_s, u"K"_s})
            add(table, id + u"|nazwa|"_s);
        _TTransG gateway(table, calendar);
        // Case doesn't matter in a key, and an empty key finds an entry as long as there is one.
        QVERIFY(gateway.ReadByKey(u"k10"_s) && gateway.ReadByKey({}));
        QVERIFY(!gateway.ReadByKey(u"K100"_s));
        QCOMPARE(gateway.outcome(), _TTransG::NoRecord);
        _TSetP names = gateway.Record().MakeSubSet(u"naz");
        _TbZapDOK list(names);
        QVERIFY(gateway.ReadAllByKey(u"K1"_s, list));
        QCOMPARE(list.Count(), 2);

        _TSetP keys = gateway.Record().MakeSubSet(u"id");
        _TbZapDOK named(keys);
        keys.SetText(1, u"K1"_s);
        named.Append();
        // One row in the list removes both entries K1. Of the four entries K10 and K remain.
        QCOMPARE(gateway.DeleteList(named), 2);
        QCOMPARE(table.recordCount(), 2);
        QVERIFY(gateway.hasKey(u"K10"_s) && gateway.hasKey(u"K"_s));
    }

    void replacesOnlyTheFieldsOfTheList()
    {
        DictionaryFolder folder;
        TableDesc table = folder.table();
        add(table, u"K1|Stara|2020|15,5|"_s);
        _TTransG gateway(table, calendar);
        _TSetP columns = gateway.Record().MakeSubSet(u"id naz");
        _TbZapDOK list(columns);
        for (const QByteArray &line : {QByteArray("K1|Nowa|"), QByteArray("K2|Druga|")}) {
            columns.LineToTexts(line);
            list.Append();
        }
        const _TTransG::Replaced replaced = gateway.ReplaceList(list);
        QVERIFY(replaced.ok);
        // K1 was there and is changed, K2 is new and is added: one found, two written.
        QCOMPARE(replaced.found, 1);
        QCOMPARE(replaced.written, 2);
        QVERIFY(gateway.ReadByKey(u"K1"_s));
        // Year and amount aren't in the list and keep their values. The identifier is filled up to
        // its 6 places, and 15,5 is shown with two decimals.
        QCOMPARE(gateway.Record().TextsToLine(), "K1    |Nowa|2020|15,50||");

        // One entry has changed since it was shown: none of the list is written.
        QVERIFY(table.TopSeekKey(u"K2"_s) && table.TopUpdate().ok());
        columns.LineToTexts("K3|Trzecia|");
        // K3 goes in front of the changed K2, so that writing row by row would already have added
        // it before the conflict is met. The count of 2 shows that it wasn't.
        list.Insert(0);
        QVERIFY(!gateway.ReplaceList(list).ok);
        QCOMPARE(table.recordCount(), 2);
    }

    /// "K1000177" is not "K10001", though its field would take no more of it.
    void longerIdentifierIsAnother()
    {
        DictionaryFolder folder;
        TableDesc table = folder.table();
        add(table, u"K10001|Stara|"_s);
        // Blanks at the end don't count, but further characters do, even beyond the 6 places of
        // the field.
        QVERIFY(table.TopSeekKey(u"K10001  "_s));
        QVERIFY(!table.TopSeekKey(u"K1000177"_s));
        _TTransG gateway(table, calendar);
        QVERIFY(!gateway.ReadByKey(u"K1000177"_s));
        _TSetP columns;
        // The list's field is 8 wide and holds K1000177 whole. Cut to 6 places it would become
        // K10001 and hit the wrong entry.
        columns.AddField(u"id"_s, {}, ValueType::XS, 8);
        columns.AddField(u"naz"_s, {}, ValueType::S, 40);
        _TbZapDOK list(columns);
        columns.LineToTexts("K1000177|Nowa|");
        list.Append();
        QVERIFY(!gateway.ReplaceList(list).ok);
        QCOMPARE(gateway.InsertList(list), 0);
        QCOMPARE(gateway.DeleteList(list), 0);
        QVERIFY(table.TopFirstRecord().ok());
        QCOMPARE(table.Fields.GetText(2), u"Stara"_s);
        QCOMPARE(table.recordCount(), 1);
        // These refusals are told by the return values alone, not by a report.
        QVERIFY(folder.reports.isEmpty());
    }

    void stampsWhoWroteAnEntry()
    {
        DictionaryFolder folder;
        folder.describe(u"X"_s, u"X|X|\n{id|Kod|4 XS}\n{Oper|O|12 S}\n{DtKM|D|10 DTW}\n"
                                "{TmKM|T|8 TM}\n{OpKR|O|12 S}\n{DtKR|D|10 DTW}\nINDEKS|id|"_s);
        _TTransG gateway(folder.table(1, u"X"_s), calendar);
        gateway.SetOperator(u"anna"_s);
        // The stamp fields are left out of the list of fields: they are filled by the gateway, not
        // by the user.
        QCOMPARE(gateway.FieldList(), u"id "_s);
        gateway.Record().SetText(1, u"A1"_s);
        QVERIFY(gateway.InsertStamped());
        // A new entry gets Oper, DtKM and TmKM; OpKR and DtKR stay empty until it is changed.
        QCOMPARE(gateway.Record().TextsToLine(), "A1  |anna|17.05.2024|12:00:00|||");

        gateway.SetOperator(u"jan"_s);
        _TSetP columns = gateway.Record().MakeSubSet(u"id");
        _TbZapDOK list(columns);
        columns.SetText(1, u"A1"_s);
        list.Append();
        QVERIFY(gateway.ReplaceList(list).ok);
        // The change by jan fills only the last two fields. The stamp of anna's insertion is kept.
        QCOMPARE(gateway.Record().TextsToLine(), "A1  |anna|17.05.2024|12:00:00|jan|17.05.2024|");
    }

private:
    Noon calendar;
};

ADD_TESTS(DataGatewayTest)
#include "data_gateway_test.moc"
