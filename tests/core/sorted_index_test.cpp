// Sorted indexes keep records in the order of their keys and remember a place among them.
#include "core/sorted_index.h"
#include "harness/harness.h"
#include "receivables.h"

using namespace Qt::StringLiterals;

class SortedIndexTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void gathersRecordsUnderTheirKeys();
    void walksInKeyOrder();
    void losesItsPlaceWhenARecordGoes();
};

namespace
{

/// Sums of amounts by due date and text.
class Sums : public _TREEC<int>
{
public:
    Sums()
        : _TREEC(u"Termin Brak Opis", receivableFields())
    {
    }
    /// Whether the key was new.
    bool add(const QString &date, const QString &text, int amount)
    {
        bool wasNew = false;
        keyTexts = {date, text};
        Insert([&](int &sum, bool isNew) {
            wasNew = isNew;
            sum += amount;
        });
        return wasNew;
    }
};

int valueOf(const int *record)
{
    return record ? *record : -1;
}

} // namespace

void SortedIndexTest::gathersRecordsUnderTheirKeys()
{
    Sums sums;
    QVERIFY(sums.add(u"2024.05.01"_s, u"żyto"_s, 1));
    QVERIFY(sums.add(u"2024.05.01"_s, u"len"_s, 10));
    QVERIFY(!sums.add(u"2024.05.01"_s, u"ŻYTO"_s, 2));
    QCOMPARE(sums.Count(), 2);

    sums.keyTexts = {u"2024.05.01"_s, u"Żyto"_s};
    QCOMPARE(valueOf(sums.Find()), 3);
    sums.keyTexts = {u"2024.05.02"_s, u"Żyto"_s};
    QCOMPARE(sums.Find(), nullptr);
}

void SortedIndexTest::walksInKeyOrder()
{
    Sums sums;
    QCOMPARE(sums.First(), nullptr);
    QCOMPARE(sums.Last(), nullptr);
    QCOMPARE(sums.Next(), nullptr);
    sums.add(u"2024.05.02"_s, u"a"_s, 3);
    sums.add(u"2023.12.31"_s, u"z"_s, 1);
    sums.add(u"2024.05.01"_s, u"z"_s, 2);
    sums.add({}, u"z"_s, 0);

    QCOMPARE(valueOf(sums.First()), 0);
    QCOMPARE(valueOf(sums.Next()), 1);
    QCOMPARE(valueOf(sums.Next()), 2);
    QCOMPARE(sums.keyFields().GetText(1), u"2024.05.01"_s);
    QCOMPARE(valueOf(sums.Next()), 3);
    QCOMPARE(sums.Next(), nullptr);
    QVERIFY(sums.keyFields().IsAllEmpty());
    // The place stays at the last record, so that a look ahead can be taken back.
    QCOMPARE(valueOf(sums.Prior()), 2);

    sums.First();
    QCOMPARE(sums.Prior(), nullptr);
    sums.add(u"2024.01.01"_s, {}, 9);
    QCOMPARE(valueOf(sums.Next()), 2);
}

void SortedIndexTest::losesItsPlaceWhenARecordGoes()
{
    Sums sums;
    for (int day = 1; day <= 3; ++day)
        sums.add(u"2024.05.0%1"_s.arg(day), {}, day);
    sums.keyTexts = {u"2024.05.02"_s};
    QVERIFY(sums.Delete());
    QVERIFY(!sums.Delete());
    QCOMPARE(sums.Next(), nullptr);
    QCOMPARE(valueOf(sums.First()), 1);
    QCOMPARE(valueOf(sums.Next()), 3);
    sums.Clear();
    QCOMPARE(sums.Prior(), nullptr);
}

ADD_TESTS(SortedIndexTest)
#include "sorted_index_test.moc"
