// Record lists: walking and changing them, their order, and the texts that keep them.
#include "core/record_list.h"
#include "harness/harness.h"
#include "receivables.h"

#include <random>

using namespace Qt::StringLiterals;

class RecordListTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void walksBothWays();
    void deletesWhileWalking();
    void staysInOrderThroughChanges();
    void sorts_data();
    void sorts();
    void writesItsText();
    void refusesToWriteWhatWindowsLacks();
    void readsPlainTexts_data();
    void readsPlainTexts();
    void readsTextsWithDefinitions_data();
    void readsTextsWithDefinitions();
    void readsOtherLayoutsByName();
    void takesTheLayoutOfTheText();
    void leavesOffWhereTheNextListBegins();
};

namespace
{

/// A list of whole numbers from 1 to count.
struct Numbers {
    explicit Numbers(int count)
    {
        fields.AddField(u"Nr"_s, {}, ValueType::LI, 9);
        for (int i = 1; i <= count; ++i) {
            fields.SetLong(1, i);
            list.Append();
        }
    }
    std::vector<int> all()
    {
        std::vector<int> numbers;
        for (list.Rewind(); list.Next();)
            numbers.push_back(fields.GetLong(1));
        return numbers;
    }
    _TSetP fields;
    _TbZapDOK list{fields};
};

} // namespace

void RecordListTest::walksBothWays()
{
    Numbers numbers(3);
    auto &[fields, list] = numbers;
    QCOMPARE(numbers.all(), std::vector({1, 2, 3}));
    QCOMPARE(fields.GetLong(1), 0);
    QVERIFY(!list.Next());

    list.SeekEnd();
    for (int expected = 3; expected >= 1; --expected) {
        QVERIFY(list.Prior());
        QCOMPARE(fields.GetLong(1), expected);
    }
    QVERIFY(!list.Prior());
    QCOMPARE(list.cursor(), 1);

    QVERIFY(list.GoTo(2));
    QVERIFY(!list.GoTo(4));
    QVERIFY(!list.GoTo(0));
    QCOMPARE(list.cursor(), 2);
    QCOMPARE(fields.GetLong(1), 0);

    list.Clear();
    QVERIFY(!list.First());
}

void RecordListTest::deletesWhileWalking()
{
    Numbers numbers(9);
    auto &[fields, list] = numbers;
    for (list.Rewind(); list.Next();) {
        if (fields.GetLong(1) % 3 != 0)
            list.DeleteCurrent();
    }
    QCOMPARE(numbers.all(), std::vector({3, 6, 9}));

    list.Rewind();
    list.DeleteCurrent(); // there is none
    list.SeekEnd();
    list.DeleteCurrent();
    list.Replace();
    QCOMPARE(numbers.all(), std::vector({3, 6, 9}));
}

/// Whatever is done to a list in whatever order, a plain vector that goes through the same agrees.
void RecordListTest::staysInOrderThroughChanges()
{
    Numbers numbers(20);
    auto &[fields, list] = numbers;
    std::vector<int> expected = numbers.all();
    std::mt19937 random(1);
    for (int step = 100; step < 600; ++step) {
        const int count = int(expected.size());
        const int place = int(random() % (count + 1));
        switch (random() % 5) {
        case 0:
            fields.SetLong(1, step);
            list.Append();
            expected.push_back(step);
            break;
        case 1:
            fields.SetLong(1, step);
            list.Insert(place);
            expected.insert(expected.begin() + place, step);
            break;
        case 2:
            list.DeleteRange(place, 2);
            expected.erase(expected.begin() + place, expected.begin() + qMin(place + 2, count));
            break;
        case 3:
            if (list.GoTo(place)) {
                fields.SetLong(1, step);
                list.Replace();
                expected[place - 1] = step;
            }
            break;
        case 4:
            if (list.GoTo(place)) {
                list.DeleteCurrent();
                expected.erase(expected.begin() + place - 1);
                QCOMPARE(list.Next(), place <= int(expected.size()));
                QCOMPARE(fields.GetLong(1), list.cursor() == place ? expected[place - 1] : 0);
            }
        }
        QCOMPARE(list.Count(), int(expected.size()));
    }
    QCOMPARE(numbers.all(), expected);
}

void RecordListTest::sorts_data()
{
    QTest::addColumn<QString>("names");
    QTest::addColumn<bool>("ascending");
    QTest::addColumn<QString>("order");

    QTest::newRow("texts without regard to case") << u"opis"_s << true << u"4 1 5 2 3"_s;
    QTest::newRow("amounts by whole grosze") << u"Kwota"_s << true << u"3 2 1 4 5"_s;
    QTest::newRow("equal rows reversed") << u"Kwota"_s << false << u"5 4 1 2 3"_s;
    QTest::newRow("dates, then numbers") << u"Termin Nr"_s << true << u"5 4 3 2 1"_s;
    QTest::newRow("unknown names passed over") << u"Brak Nr"_s << true << u"5 4 3 2 1"_s;
    QTest::newRow("no known name") << u"Brak"_s << false << u"1 2 3 4 5"_s;
}

void RecordListTest::sorts()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    addRows(list, {u"ćma|0,29|2024.02.01|5|"_s, u"Łan|0,28|2024.02.01|4|"_s,
                   u"zając|-1 000,00|2024.01.31|3|"_s, u"Cma|10.005|2024.01.31|2|"_s,
                   u"ĆMA|10.001|2023.12.31|1|"_s});
    const QStringList rows = rowsOf(list);

    QFETCH(QString, names);
    QFETCH(bool, ascending);
    list.Sort(names, ascending);

    QFETCH(QString, order);
    QStringList expected;
    for (const QString &number : order.split(u' '))
        expected.append(rows.at(number.toInt() - 1));
    QCOMPARE(rowsOf(list), expected);
}

// --- Texts

void RecordListTest::writesItsText()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    addRows(list, {u"Czynsz za maj|1 234,50|2024.05.10|7|"_s, u"||||"_s});
    fields.SetText(1, u"  żółć |\nwoda"_s);
    fields.SetText(2, u"-0,5"_s);
    list.Append();

    QByteArray plain;
    QVERIFY(list.WriteText(plain, u"UPO"_s, {}));
    QCOMPARE(plain, testData("record_list.txt"));

    QByteArray withDefinitions;
    QVERIFY(list.WriteTextDefs(withDefinitions, u"KOSZTY"_s, u"Tabela kosztów|Stan na maj"_s,
                               u" Termin Nr "_s, u"Opis Źródło"_s));
    QCOMPARE(withDefinitions, testData("record_list.tbs"));

    _TSetP otherFields = receivableFields();
    _TbZapDOK other(otherFields);
    LineReader lines(plain);
    other.ReadText(lines);
    QStringList expected = rowsOf(list);
    QCOMPARE(rowsOf(other), expected);

    LineReader linesWithDefinitions(withDefinitions);
    const RecordText text = other.ReadTextDefs(linesWithDefinitions);
    QCOMPARE(linesWithDefinitions.badLine(), 0);
    QCOMPARE(rowsOf(other), expected);
    QCOMPARE(text.name, u"KOSZTY"_s);
    QCOMPARE(text.extra, u"Tabela kosztów|Stan na maj"_s);
    QCOMPARE(text.sortFields, u"Termin Nr"_s);
    QCOMPARE(text.comment, u"opis źródło"_s);
}

void RecordListTest::refusesToWriteWhatWindowsLacks()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    QByteArray out;
    QVERIFY(!list.WriteText(out, u"UPO"_s, u"日"_s));
    QVERIFY(!list.WriteTextDefs(out, u"UPO"_s, {}, {}, u"日"_s));
}

namespace
{

void addTextColumns()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QStringList>("rows");
    QTest::addColumn<int>("badLine");
}

/// What can be read of a text, and the first line that cannot.
void add(const char *what, const QString &text, const QStringList &rows, int badLine = 0)
{
    QTest::newRow(what) << text << rows << badLine;
}

} // namespace

void RecordListTest::readsPlainTexts_data()
{
    addTextColumns();
    const QString a = u"a|1,00||1|"_s;
    const QString b = u"b|2,00||2|"_s;
    add("no rows", u"UPO|0||\r\n"_s, {});
    add("lines that end in LF", u"UPO|1|\na|1,00||1|\n"_s, {a});
    add("fewer values, as in older files", u"UPO|2||\na|1,0|\nb|2,0|\n"_s,
        {u"a|1,00||0|"_s, u"b|2,00||0|"_s});
    add("more values, as in newer files", u"UPO|2||\na|1,0||1|x|\nb|2,0||2|y|\n"_s, {a, b});
    add("refused values", u"UPO|1||\na|x|2024.13.01|y|\n"_s, {u"a|0,00||0|"_s}, 2);
    add("no last line end", u"UPO|1||\na|1||1|"_s, {a});
    add("an empty line is no row", u"\n{x}\n\nUPO|2||\n\na|1||1|\n"_s, {a});
    add("an empty line hides no row", u"UPO|2||\na|1||1|\n\nb|2,00||2|\n"_s, {a, b});
    add("a row that was added", u"UPO|1||\na|1||1|\nb|2,00||2|\nTW|0||\n"_s, {a, b});
    add("a sum of earlier versions", u"{$SUMA:1f}\nUPO|1||\na|1||1|\n{$SUMA:1f}\n"_s, {a});

    add("nothing", {}, {}, 1);
    add("no header", u"{x}\r\n"_s, {}, 2);
    add("no count", u"UPO|x|\r\na|1,00||1|\r\n"_s, {a}, 1);
    add("too few rows", u"UPO|3||\r\na|1||1|\r\nb|2,00||2|\r\n"_s, {a, b}, 4);
    add("the next list in place of a row", u"UPO|1||\r\nTW|0||\r\n"_s, {}, 2);
    add("a section in place of a row", u"UPO|2||\r\na|1||1|\r\n<HRDok>\r\n"_s, {a}, 3);
    add("cut within a row", u"UPO|2||\r\na|1||1|\r\nb|2"_s, {a, u"b|2,00||0|"_s}, 3);
    add("cut after a value", u"UPO|2||\r\na|1||1|\r\nb|2|"_s, {a, u"b|2,00||0|"_s}, 3);
}

void RecordListTest::readsPlainTexts()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    addRows(list, {u"old|1||1|"_s});

    QFETCH(QString, text);
    const QByteArray bytes = text.toLatin1();
    LineReader lines(bytes);
    const RecordText read = list.ReadText(lines);
    QTEST(lines.badLine(), "badLine");
    QTEST(rowsOf(list), "rows");
    if (text.startsWith(u"\n{x}"))
        QCOMPARE(read.braceLines, QStringList{u"{x}"_s});
}

void RecordListTest::readsTextsWithDefinitions_data()
{
    addTextColumns();
    const QString seven = u"|0,00||7|"_s;
    add("no rows", u"X|0|T|\n{Nr|Nr| 5 I}\n"_s, {});
    add("no header", u"{Nr|Nr| 5 I}\n7|\n8|\n\n"_s, {seven, u"|0,00||8|"_s});
    add("no header and no definitions", u"a|1,50||7|\nb|2||8|\n"_s,
        {u"a|1,50||7|"_s, u"b|2,00||8|"_s});
    add("a row that begins like a definition", u"X|1||\n{Opis|Opis| 9 S}\n{a} b|\n"_s,
        {u"{a} b|0,00||0|"_s});
    add("other columns",
        u"X|1||\n{Nr|Nr| 9 LI}\n{Opis|Opis| 9 S}\n{Nowe|Nowe| 9 S}\n"
        u"{Kwota|Kwota|9 F 2}\n{Termin|Termin|10 DTW}\n7|a|x|1||\n"_s,
        {u"a|1,00||7|"_s});
    add("no definitions", u"X|1||\na|1||7|\n"_s, {u"a|1,00||7|"_s});
    add("rows that were added", u"X|0||\n{Nr|Nr| 5 I}\n7|\n8|\n"_s, {seven, u"|0,00||8|"_s});
    add("a definition like a header", u"{Nr|12| 5 I}\n7|\n"_s, {seven});
    add("a sum of earlier versions", u"X|1||\n{Nr|Nr| 5 I}\n7|\n{$SUMA:1f0c}\n"_s, {seven});

    add("nothing", {}, {}, 1);
    add("no count", u"X|z|T|\n{Nr|Nr| 5 I}\n7|\n"_s, {u"X|0,00||0|"_s}, 1);
    add("too few rows", u"X|2||\n{Nr|Nr| 5 I}\n7|\n"_s, {seven}, 4);
    add("more text than rows", u"X|1||\n{Nr|Nr| 5 I}\n7|\nx\n"_s, {seven}, 4);
    add("a definition is missing", u"X|1||\n{Nr|Nr| 5 I}\n7|a|\n"_s, {seven}, 3);
    add("a definition without its end", u"X|1||\n{Kwota|Kwota| 9 ZD \n7|\n"_s, {u"7|0,00||0|"_s},
        2);
    add("cut within a row", u"X|1||\n{Nr|Nr| 5 I}\n{Opis|Opis| 5 S}\n7|a"_s, {u"a|0,00||7|"_s}, 4);
    add("another kind of file", u"<html>\n<body>\n"_s, {}, 1);
}

void RecordListTest::readsTextsWithDefinitions()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    addRows(list, {u"old|1||1|"_s});

    QFETCH(QString, text);
    const QByteArray bytes = text.toLatin1();
    LineReader lines(bytes);
    list.ReadTextDefs(lines);
    QTEST(lines.badLine(), "badLine");
    QTEST(rowsOf(list), "rows");
}

void RecordListTest::readsOtherLayoutsByName()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    LineReader lines("X|3|T|\r\n"
                     "{NR|Nr| 8 LI}\r\n"
                     "{Inne|Inne| 9 S}\r\n"
                     "{termin|Data| 10 DTW}\r\n"
                     "{Kwota|Kwota| 9 F 1}\r\n"
                     "{Opis|Opis| 40 S}\r\n"
                     "{$sort:KWOTA brak NR }\r\n"
                     "12|x|31.12.2024|12.5|a text of more than 20 characters|\r\n"
                     "70000|x||||\r\n"
                     "8|x|||b|\r\n");
    const RecordText text = list.ReadTextDefs(lines);
    QCOMPARE(lines.badLine(), 9); // 70000 is no value of the list's field
    QCOMPARE(text.sortFields, u"Kwota NR"_s);
    const QStringList expected{u"a text of more than|12,50|2024.12.31|12|"_s, u"|0,00||0|"_s,
                               u"b|0,00||8|"_s};
    QCOMPARE(rowsOf(list), expected);
}

void RecordListTest::takesTheLayoutOfTheText()
{
    _TSetP fields;
    _TbZapDOK list(fields);
    LineReader lines("X|1||\r\n{Nr|Numer| 5 I}\r\n7|\r\n");
    list.ReadTextDefs(lines);
    QVERIFY(list.First());
    QCOMPARE(fields.GetCaption(1), u"Numer"_s);
    QCOMPARE(fields.GetLong(1), 7);
}

void RecordListTest::leavesOffWhereTheNextListBegins()
{
    _TSetP fields = receivableFields();
    _TbZapDOK list(fields);
    LineReader lines("A|1||\r\na|1||1|\r\nB|1||\r\nb|2,00||2|\r\n<Dluznik>\r\n");
    QCOMPARE(list.ReadText(lines).name, u"A"_s);
    QCOMPARE(list.ReadText(lines).name, u"B"_s);
    QCOMPARE(rowsOf(list), QStringList{u"b|2,00||2|"_s});
    QCOMPARE(lines.next(), "<Dluznik>");
    QCOMPARE(lines.lineNumber(), 5);
}

ADD_TESTS(RecordListTest)
#include "record_list_test.moc"
