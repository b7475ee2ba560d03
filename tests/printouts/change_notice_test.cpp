#include "core/text_tools.h"
#include "harness/harness.h"
#include "parties/title_creditor.h"
#include "printouts/change_notice.h"
#include "printouts/sample_statement.h"
#include "titles/title.h"

using namespace Qt::StringLiterals;

class ChangeNoticeTest : public QObject
{
    Q_OBJECT

    static PackedDate date(int year, int month, int day) { return PackDate(year, month, day); }

    static Receivable owed(double amount, PackedDate dueDate, const QString &description)
    {
        Receivable row;
        row.kwtN = amount;
        row.TerZ = dueDate;
        row.OpisN = description;
        return row;
    }
    static Payment paid(double amount, PackedDate day, const QString &description)
    {
        Payment row;
        row.kwtWpl = amount;
        row.dtWpl = day;
        row.OpisWpl = description;
        return row;
    }
    /// Two benefits of one month, one of another, and costs; what was paid before the period is no
    /// news.
    Settlement settled() const
    {
        RnDocument document;
        document.header = {u"US1K03"_s, u"Kowalski"_s, date(2024, 6, 30), 0, 0};
        document.receivables = {owed(500, date(2024, 1, 31), u"<#1> <NO>"_s),
                                owed(200, date(2024, 1, 31), u"<#2> <NO>"_s),
                                owed(300, date(2024, 2, 29), u"<#3> <NO>"_s),
                                owed(11.6, date(2024, 3, 15), u"<KU>"_s)};
        document.payments = {
            paid(50, date(2024, 5, 31), u"<NG><#1>"_s), paid(100, date(2024, 6, 1), u"<NG><#1>"_s),
            paid(200, date(2024, 6, 30), u"<NG><#2>"_s), paid(1.6, date(2024, 6, 10), u"<KU>"_s)};
        return settle(document, document.header.DtBr, {});
    }
    static _TW1 title()
    {
        _TW1 title;
        title.MainSet.ReadValuesLine(
            u"NrTW|T/1|DtTW|15.04.2024|OE1|Naczelnik Urzędu Skarbowego, Pierwszy Urząd|"
            "OE2|ul.Długa "
            "1|Ime|Jan|Naz|Kowalski|ul|Polna|dom|5|mst|Lublin|kodP|20-001|DP12|11,60|");
        title.Positions = {{.amount = 450, .periodFrom = date(2024, 1, 1)},
                           {.amount = 200, .periodFrom = date(2024, 1, 1)},
                           {.amount = 300, .periodFrom = date(2024, 2, 1)}};
        return title;
    }

private Q_SLOTS:
    void everyReceivableOnce()
    {
        const _TDokumentZaw notice(title(), settled(),
                                   {{}, date(2024, 6, 1), date(2024, 6, 30), {}});
        const PackedDate january = date(2024, 1, 1);
        QCOMPARE(notice.Rows, (std::vector<NoticeRow>{{january, 450, 350, 100, date(2024, 6, 1)},
                                                      {january, 200, 0, 200, date(2024, 6, 30)},
                                                      {date(2024, 2, 1), 300, 300, 0, 0}}));
        QCOMPARE(notice.costs, (NoticeRow{0, 11.6, 10, 1.6, date(2024, 6, 10)}));
        QVERIFY(!notice.FullyExtinguished());
    }

    /// It was due on the same day, but the title was made without it.
    void whatWasPaidBeforeTheTitleIsNotInIt()
    {
        RnDocument document;
        document.header = {u"US1K03"_s, u"Kowalski"_s, date(2024, 6, 30), 0, 0};
        document.receivables = {owed(500, date(2024, 1, 31), u"<#1>"_s),
                                owed(200, date(2024, 1, 31), u"<#2>"_s)};
        document.payments = {paid(500, date(2024, 3, 1), u"<NG><#1>"_s),
                             paid(50, date(2024, 6, 1), u"<NG><#2>"_s)};
        _TW1 title = this->title();
        title.Positions = {
            {.amount = 200, .interestFrom = date(2024, 2, 1), .periodFrom = date(2024, 1, 1)}};
        const _TDokumentZaw notice(title, settle(document, document.header.DtBr, {}),
                                   {{}, date(2024, 6, 1), date(2024, 6, 30), {}});
        QCOMPARE(notice.Rows,
                 (std::vector<NoticeRow>{{date(2024, 1, 1), 200, 150, 50, date(2024, 6, 1)}}));
    }

    void isReadAsText()
    {
        _TDokumentZaw notice(title(), settled(),
                             {u"ZNAK/ABC.1.2024"_s, date(2024, 6, 1), date(2024, 6, 30),
                              u"od Komornika Sądowego"_s});
        notice.KindText = u"Nienależnie pobrane świadcz. rodzinne"_s; // longer than its column
        _WierzycielTW creditor;
        creditor.fields.ReadValuesLine(
            u"NazW1|Prezydent Miasta|NazW2|Wydział Świadczeń|AdrW1|ul.Krótka 2|AdrW2|20-002 Lublin|"
            "AdrW3|tel. 123|");
        QString text;
        for (const QString &line :
             notice.PrintText({u"Miejski Ośrodek"_s, u"20-002 Lublin"_s}, creditor)) {
            QVERIFY2(line.size() <= 107 || line.startsWith(u"&|"), qPrintable(line));
            text += StripTrailingBlanks(line) + u'\n';
        }
        QCOMPARE(text, QString::fromUtf8(testData("change_notice.txt")));
    }
};

ADD_TESTS(ChangeNoticeTest)
#include "change_notice_test.moc"
