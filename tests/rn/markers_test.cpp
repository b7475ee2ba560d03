#include "harness/harness.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"

using namespace Qt::StringLiterals;

class MarkersTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void targets_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<int>("target");
        QTest::newRow("none") << u"wpłata <"_s << 0;
        QTest::newRow("principal, small letters") << u"wpłata <ng>"_s << 1;
        QTest::newRow("only the beginning counts") << u"<NGX"_s << 1;
        QTest::newRow("interest before costs") << u"<OD><KU>"_s << 2;
        QTest::newRow("principal with interest") << u"<NG> i <OD>"_s << 3;
        QTest::newRow("both in one mark") << u"<GO>"_s << 3;
        QTest::newRow("costs") << u"<KU>"_s << 4;
        QTest::newRow("unrounded") << u"<NZO>"_s << 7;
    }
    void targets()
    {
        QFETCH(const QString, description);
        QTEST(int(MarkerFlagsToTarget(GetMarkerFlags(description))), "target");
    }

    void numbers_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<int>("number"); // -1: none
        QTest::newRow("plain") << u"wpłata <#2>"_s << 2;
        QTest::newRow("blanks") << u"<# 2 >"_s << 2;
        QTest::newRow("leading zero") << u"<#02>"_s << 2;
        QTest::newRow("a letter") << u"<#a>"_s << -1;
        QTest::newRow("nothing") << u"<#>"_s << -1;
        QTest::newRow("not closed in time") << u"<#"_s + QString(20, u'1') + u">"_s << -1;
        QTest::newRow("no mark") << u"#2"_s << -1;
    }
    void numbers()
    {
        QFETCH(const QString, description);
        QTEST(GetMarkerNo(description).value_or(-1), "number");
    }

    void dates_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<QString>("found"); // "own": the row's date counts
        QTest::newRow("year first") << u"<2024.05.31> WB 12"_s << u"2024.05.31"_s;
        QTest::newRow("day first") << u"<NG> WB 12 <31.05.2024>"_s << u"2024.05.31"_s;
        QTest::newRow("not closed") << u"<5-6-2024"_s << u"2024.06.05"_s;
        QTest::newRow("none") << u"WB 12"_s << u"own"_s;
        QTest::newRow("days") << u"<30 dni>"_s << u"own"_s;
        QTest::newRow("other days") << u"<20 dni>"_s << u"own"_s;
        QTest::newRow("no such month")
            << u"<2024.13.31>"_s << u"own, refused: Błędna postać daty: 2024.13.31"_s;
        QTest::newRow("no such day")
            << u"<31.06.2024>"_s << u"own, Błędna postać daty: 31.06.2024"_s;
        QTest::newRow("a short year")
            << u"<20.06.24>"_s << u"2020.06.24, Podaj rok czterema cyframi: 20.06.24"_s;
        QTest::newRow("a short year behind")
            << u"<18.06.24>"_s << u"own, Podaj rok czterema cyframi: 18.06.24"_s;
        QTest::newRow("a number of a plot") << u"dz. nr <12/3/4>"_s << u"own"_s;
    }
    void dates()
    {
        QFETCH(const QString, description);
        const PackedDate own = PackDate(2024, 1, 31);
        const DateMarker mark = GetDateMarker(description, own);
        QString told = mark.date == own ? u"own"_s : DateToText(mark.date);
        if (!mark.error.isEmpty())
            told += (mark.isRefused ? u", refused: "_s : u", "_s) + mark.error;
        QTEST(told, "found");
    }

    void stripped()
    {
        QCOMPARE(StripMarkers(u"A <NG> B <#1> C"_s), u"A  B  C"_s);
        QCOMPARE(StripMarkers(u"A > B <NG>"_s), u"A > B <NG>"_s);
    }

    void kinds_data()
    {
        QTest::addColumn<QString>("description");
        QTest::addColumn<QString>("kind"); // on 2024.01.31, due a day later
        QTest::newRow("principal") << u"Czynsz"_s << u"801 NG Należność główna"_s;
        QTest::newRow("without interest") << u"Czynsz <no>"_s << u"800 NG Należność główna"_s;
        QTest::newRow("interest") << u"<OD>"_s << u"612  "_s;
        QTest::newRow("reminder, not due") << u"Opłata <KU>"_s << u"422  "_s;
        QTest::newRow("interest wins the tens") << u"<KU> <OD>"_s << u"412  "_s;
        QTest::newRow("a mark too far")
            << QString(79, u'x') + u"<KU>"_s << u"801 NG Należność główna"_s;
    }
    void kinds()
    {
        QFETCH(const QString, description);
        const int kind =
            GetKindCode(description, false, PackDate(2024, 2, 1), PackDate(2024, 1, 31));
        QTEST(u"%1 %2 %3"_s.arg(kind).arg(GetKindSymbol(kind), GetKindName(kind)), "kind");
    }
    void namesOfCosts()
    {
        const auto name = [](const QString &text) { return GetKindName(GetKindCode(text)); };
        QCOMPARE(name(u"<KU>"_s), u"Koszty upomnienia"_s);
        QCOMPARE(name(u"<KS>"_s), u"Koszty sądowe"_s);
        QCOMPARE(name(u"<KP>"_s), u"Koszty postępowania"_s);
        QCOMPARE(name(u"<NK>"_s), u"Należność komornika"_s);
    }
    void scheduleLooksBack()
    {
        const PackedDate start = PackDate(2024, 1, 31);
        QCOMPARE(GetKindCode(u"<KU>", true, PackDate(2024, 2, 1), start), 420);
        QCOMPARE(GetKindCode(u"<KU>", true, PackDate(2024, 1, 1), start), 422);
    }
};

ADD_TESTS(MarkersTest)

#include "markers_test.moc"
