#include "core/calendar.h"
#include "harness/harness.h"
#include "titles/title_list.h"

using namespace Qt::StringLiterals;

class TitleTest : public QObject
{
    Q_OBJECT

    static _TW1 numbered(int idTW)
    {
        _TW1 title;
        title.StatusSet.idTW = idTW;
        return title;
    }

private Q_SLOTS:
    void labels_data()
    {
        QTest::addColumn<int>("version");
        QTest::addColumn<int>("marks");
        QTest::addColumn<QString>("label");
        QTest::newRow("new") << 7 << 0 << u"TW-1(7) Nr A/1 z dnia 17.05.2024"_s;
        QTest::newRow("changed") << 1 << 1 << u"ZTW-1 Nr A/1 z dnia 17.05.2024"_s;
        QTest::newRow("further of a changed one")
            << 7 << 5 << u"ZTW-1D(7) Nr A/1 z dnia 17.05.2024"_s;
    }
    void labels()
    {
        QFETCH(int, version);
        QFETCH(int, marks);
        _TW1 title(version);
        title.setValue(u"NrTW", u"A/1"_s);
        title.setValue(u"DtTW", u"17.05.2024"_s);
        title.mark(marks);
        QTEST(title.GetListLabel(), "label");
    }

    void numbers_data()
    {
        QTest::addColumn<QList<int>>("titles");
        QTest::addColumn<int>("lastMain");
        QTest::addColumn<int>("next");
        QTest::addColumn<int>("nextFurther");
        QTest::newRow("none") << QList<int>{} << 0 << 1 << 0;
        QTest::newRow("the first") << QList{100} << 100 << 2 << 1;
        QTest::newRow("changed, with a further one") << QList{100, 200, 201} << 200 << 3 << 2;
        QTest::newRow("further ones alone") << QList{101} << 0 << 0 << 2;
        QTest::newRow("all numbers taken") << QList{100, 199} << 100 << 2 << 0;
    }
    void numbers()
    {
        QFETCH(QList<int>, titles);
        _TbTW list;
        for (const int id : titles)
            list.Add(numbered(id));
        const _TW1 *last = list.LastMainTitle();
        QTEST(last ? last->StatusSet.idTW : 0, "lastMain");
        QTEST(list.NextNr(), "next");
        QTEST(list.NextFurtherNr(), "nextFurther");
    }

    void furtherTitlesBelongToTheirs()
    {
        _TbTW list;
        for (const int id : {100, 101, 200, 201, 202})
            list.Add(numbered(id));
        QCOMPARE(list.furtherTitlesOf(*list.FindById(200)).size(), 2);
        QVERIFY(list.Remove(list.FindById(101)));
        QVERIFY(!list.HasFurtherTitles(*list.FindById(100)));
        QVERIFY(!list.Remove(list.FindById(101)));
    }

    void statusDates()
    {
        struct : SystemCalendar {
            QDateTime now() const override { return QDate(2024, 5, 17).startOfDay(); }
        } calendar;
        using enum TitleStatus::Date;
        TitleStatus status;
        status.SetStatusDate(Approved, 0, calendar);
        QCOMPARE(status.DtZatw, PackDate(2024, 5, 17));
        status.SetStatusDate(Remark, PackDate(2024, 5, 20), calendar, QString(40, u'x'));
        QCOMPARE(status.Uwagi.size(), 32);
        status.ClearStatusDate(Remark);
        status.ClearStatusDate(Approved);
        QCOMPARE(status, TitleStatus());
    }
};

ADD_TESTS(TitleTest)
#include "title_test.moc"
