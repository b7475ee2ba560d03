#include "core/field_set.h"
#include "harness/harness.h"
#include "platform/html_table.h"

using namespace Qt::StringLiterals;

class HtmlTableTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void writesAWholePage()
    {
        _TSetP row;
        row.AddField(u"Nazwa"_s, u"Dłużnik & <adres>"_s, ValueType::S, 20);
        row.AddField(u"Kwota"_s, u"Kwota"_s, ValueType::ZD, 12, 2);
        row.AddField(u"Stopa"_s, u"Stopa"_s, ValueType::ZF, 8, 2);
        row.SetText(1, u"Żak <script> \"A&B\""_s);
        row.SetText(2, u"1234,5"_s);
        row.SetText(3, u"11,25"_s);

        _HTML html;
        html.WriteHead(u"Należności € → zł"_s);
        html.WriteParagraph(u"Stan na 2024.05.01"_s);
        html.WriteHeaderRow(true, row);
        html.WriteRow(u"  1."_s, row, u"#FFFFFF"_s);
        html.WriteRow({}, row, {});
        html.EndTable();
        html.WriteHeaderRow(false, row);
        html.EndTable();
        html.WriteFooter(u"VELT"_s);
        QCOMPARE(html.page(), testData("table.htm"));
    }

    void givesThePageItsEnding()
    {
        QCOMPARE(_HTML::fileName(u"/tmp/a.htm"_s), u"/tmp/a.htm"_s);
        QCOMPARE(_HTML::fileName(u"/tmp/a.html"_s), u"/tmp/a.html.HTM"_s);
        QCOMPARE(_HTML::fileName(u"/tmp/a"_s), u"/tmp/a.HTM"_s);
    }
};

ADD_TESTS(HtmlTableTest)
#include "html_table_test.moc"
