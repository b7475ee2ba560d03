/*
 * Checks how a long report is split into pages. Each line beginning with "@" opens a new page and
 * should repeat title and column header, while no row is lost or doubled; a broad report fits more
 * lines on a page.
 */
#include "harness/harness.h"
#include "print/report_pages.h"

using namespace Qt::StringLiterals;

class ReportPagesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    /// A credit of ten years: who reads its third page sees what the columns are.
    void everyPageHasTheColumnHeader()
    {
        const QString rule(40, u'-');
        QStringList report = {{}, u"  Kredyt"_s, rule, u"| Nr | Termin"_s, rule};
        // Pads the number to three places, so all rows are equally wide.
        for (int n = 1; n <= 140; ++n)
            report += u"| %1 | 2024.01.31"_s.arg(n, 3);
        report += {rule, u"| Razem"_s, rule};
        const QStringList pages = withColumnHeader(report, 3, 2, u"Kredyt"_s);
        QStringList begins;
        for (qsizetype line = 0; line < pages.size(); ++line) {
            if (pages[line].startsWith(u'@'))
                begins += pages.mid(line, 4).join(u'\n');
        }
        // The first page has no mark, so two marks make three pages.
        QCOMPARE(begins.size(), 2);
        // The mark takes 2 of the 30 characters and the page number 12 more, so 40 remain visible:
        // as wide as the rule.
        QCOMPARE(begins[1], u"@|  Kredyt"_s.leftJustified(30) + u"strona     3\n"_s + rule +
                                u"\n| Nr | Termin\n"_s + rule);
        QCOMPARE(pages.filter(u"2024.01.31"_s).size(), 140);
        QCOMPARE(pages.last(), rule);
    }

    /// Its letters are small: a third of each sheet would stay empty.
    void aBroadReportHasMoreLinesOnAPage()
    {
        const QString rule(128, u'-');
        const QStringList report =
            QStringList{{}, u"  Kredyt"_s, rule, u"| Nr"_s, rule} + QStringList(80, u"|"_s);
        // These 85 lines stay on one page, while the narrow report of 148 lines breaks twice.
        QCOMPARE(withColumnHeader(report, 3, 2, u"Kredyt"_s).filter(u"@"_s), QStringList());
    }
};

ADD_TESTS(ReportPagesTest)

#include "report_pages_test.moc"
