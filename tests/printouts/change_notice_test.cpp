#include "core/text_tools.h"
#include "harness/harness.h"
#include "parties/title_creditor.h"
#include "print/line_markup.h"
#include "printouts/change_notice.h"
#include "printouts/sample_statement.h"
#include "rn/settlement.h"
#include "rn/typed_rows.h"
#include "titles/title.h"

using namespace Qt::StringLiterals;

class ChangeNoticeTest : public QObject
{
    Q_OBJECT

    static PackedDate date(int year, int month, int day) { return PackDate(year, month, day); }

    /// Two benefits of one month, one of another, and costs; what was paid before the title is no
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
            paid(50, date(2024, 3, 31), u"<NG><#1>"_s), paid(60, date(2024, 6, 1), u"<NG><#1>"_s),
            paid(40, date(2024, 6, 20), u"<NG><#1>"_s), paid(200, date(2024, 6, 30), u"<NG><#2>"_s),
            paid(1.6, date(2024, 6, 10), u"<KU>"_s)};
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
    /// The title was made from the same document, on its day.
    static TitleChange changeOf(const _TW1 &title, const Settlement &now)
    {
        RnDocument document = now.document;
        document.header.DtBr = title.CalcSummary().date;
        const RnDocument source = sourceFrom(settle(document, document.header.DtBr, {}).document);
        return ::changeOf(title, now, {{paperName(title), source}});
    }
    static _TDokumentZaw::Terms june() { return {{}, date(2024, 6, 1), date(2024, 6, 30), {}}; }

private Q_SLOTS:
    void everyReceivableOnce()
    {
        const TitleChange change = changeOf(title(), settled());
        const PackedDate january = date(2024, 1, 1);
        QCOMPARE(change.rows,
                 (std::vector<NoticeRow>{
                     {january, 450, 350, {{date(2024, 6, 1), 60}, {date(2024, 6, 20), 40}}},
                     {january, 200, 0, {{date(2024, 6, 30), 200}}},
                     {date(2024, 2, 1), 300, 300}}));
        QCOMPARE(change.costs, (NoticeRow{0, 11.6, 10, {{date(2024, 6, 10), 1.6}}}));
        QVERIFY(!change.isExtinguished());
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
        QCOMPARE(changeOf(title, settle(document, document.header.DtBr, {})).rows,
                 (std::vector<NoticeRow>{{date(2024, 1, 1), 200, 150, {{date(2024, 6, 1), 50}}}}));
    }

    /// 500.00 are owed, beside what the columns say.
    void isExtinguishedWhenAllIsPaid_data()
    {
        QTest::addColumn<double>("interest"); // from before the due date
        QTest::addColumn<double>("costs");    // typed on the title
        QTest::addColumn<double>("received");
        QTest::addColumn<bool>("isExtinguished");
        QTest::newRow("all") << 0.0 << 0.0 << 500.0 << true;
        QTest::newRow("but interest") << 0.05 << 0.0 << 500.0 << false;
        QTest::newRow("but costs") << 0.0 << 16.0 << 500.0 << false;
        QTest::newRow("also costs") << 0.0 << 16.0 << 516.0 << true;
        QTest::newRow("and some costs") << 0.0 << 16.0 << 515.0 << false;
    }
    void isExtinguishedWhenAllIsPaid()
    {
        QFETCH(double, interest);
        QFETCH(double, costs);
        QFETCH(double, received);
        RnDocument document;
        document.header = {u"US1K03"_s, u"Kowalski"_s, date(2024, 6, 30), 0, 0};
        document.receivables = {owed(500, date(2024, 1, 31), {})};
        document.receivables[0].OdsP = interest;
        document.payments = {paid(received, date(2024, 6, 1), u"<NG>"_s)};
        _TW1 title = this->title();
        title.MainSet.SetReal(title.MainSet.FindField(u"DP12"), costs);
        title.Positions = {{.amount = 500, .periodFrom = date(2024, 1, 1)}};
        const TitleChange change = changeOf(title, settle(document, document.header.DtBr, {}));
        QTEST(change.isExtinguished(), "isExtinguished");
        const QString text = _TDokumentZaw(title, change, june()).PrintText({}, {}).join(u'\n');
        QCOMPARE(text.contains(u"częściowego"), !change.isExtinguished());
        QCOMPARE(text.contains(u"16,00 |"), costs > 0);
    }

    /// 11,60 were paid before the title, 100 stand in the table, and 16 were typed on the title.
    void typedCostsStandBesideReceivables()
    {
        RnDocument document;
        document.header = {u"US1K03"_s, u"Kowalski"_s, date(2024, 6, 30), 0, 0};
        document.receivables = {owed(11.6, date(2021, 2, 15), u"<KU>"_s),
                                owed(500, date(2024, 1, 31), {}),
                                owed(100, date(2024, 2, 15), u"<KS>"_s)};
        document.payments = {paid(11.6, date(2021, 3, 1), u"<KU>"_s),
                             paid(200, date(2024, 6, 1), {})};
        _TW1 title = this->title();
        title.MainSet.SetReal(title.MainSet.FindField(u"DP12"), 116);
        title.Positions = {{.amount = 500, .periodFrom = date(2024, 1, 1)}};
        const auto costs = [&] {
            return changeOf(title, settle(document, document.header.DtBr, {})).costs;
        };
        QCOMPARE(costs(), (NoticeRow{0, 116, 16, {{date(2024, 6, 1), 100}}}));
        document.payments.push_back(paid(410, date(2024, 6, 20), {}));
        QCOMPARE(costs(),
                 (NoticeRow{0, 116, 6, {{date(2024, 6, 1), 100}, {date(2024, 6, 20), 10}}}));
    }

    /// What the title knew has paid it, and no longer the receivable.
    void typedCostsGetTheirRowLater()
    {
        RnDocument document;
        document.header = {u"US1K03"_s, u"Kowalski"_s, date(2024, 6, 30), 0, 0};
        document.receivables = {owed(500, date(2024, 1, 31), {})};
        document.payments = {paid(100, date(2024, 3, 1), {})};
        _TW1 title = this->title();
        title.MainSet.SetReal(title.MainSet.FindField(u"DP12"), 16);
        title.Positions = {{.amount = 400, .periodFrom = date(2024, 1, 1)}};
        const RnDocument source = sourceFrom(settle(document, date(2024, 4, 15), {}).document);
        document.receivables.push_back(owed(16, date(2024, 2, 15), u"<KU>"_s));
        const TitleChange change = ::changeOf(title, settle(document, document.header.DtBr, {}),
                                              {{paperName(title), source}});
        QCOMPARE(change.costs.due + change.rows.at(0).due, 416.0);
    }

    void onlyPaymentsOfThePeriodStandThere()
    {
        const _TDokumentZaw::Terms terms{{}, date(2024, 6, 20), date(2024, 6, 29), {}};
        const _TDokumentZaw notice(title(), changeOf(title(), settled()), terms);
        const QStringList paid = notice.PrintText({}, {}).filter(u"(-)"_s);
        QCOMPARE(paid.size(), 1);
        QVERIFY2(paid.front().contains(u"20.06.2024 (-)      40,00       350,00"),
                 qPrintable(paid[0]));
    }

    /// Who must pay, and who asks for it, stand there whole.
    void namesAreWhole()
    {
        _TW1 title = this->title();
        title.setObligorKind(ObligorKind::Couple);
        title.setValue(u"Ime2", u"Anna"_s);
        title.setValue(u"Naz2", u"Nowak-Kowalska"_s);
        _WierzycielTW creditor;
        creditor.fields.ReadValuesLine(
            u"NazW1|Dyrektor Miejskiego Ośrodka Pomocy Społecznej w Żyrardowie|AdrW1|ul.Krótka 2|");
        const auto box = [&] {
            const _TDokumentZaw notice(title, changeOf(title, settled()), june());
            return notice.PrintText({}, creditor).filter(u" |  "_s).join(u' ').simplified();
        };
        const QString together = box();
        QVERIFY2(together.contains(u"Społecznej | | Jan Kowalski | | w Żyrardowie | | Anna "
                                   "Nowak-Kowalska | | ul.Krótka 2 | | ul.Polna 5 |"),
                 qPrintable(together));
        title.setValue(u"ul2", u"Generała Tadeusza Bora-Komorowskiego"_s);
        title.setValue(u"dom2", u"112"_s);
        const QString apart = box();
        QVERIFY2(apart.contains(u"ul.Generała Tadeusza Bora-Komorowskiego | | | | 112 |") &&
                     apart.contains(u"ul.Polna 5"),
                 qPrintable(apart));
    }

    /// Offices have numbers of their own, and the authority finds the title by them.
    void theTitleIsNamedWhole()
    {
        _TW1 title = this->title();
        title.setValue(u"NrTW", u"MOPS.DFA.5220.114.2024/TW"_s);
        const _TDokumentZaw notice(title, changeOf(title, settled()), june());
        const QStringList lines = notice.PrintText({}, {});
        for (const QString &label : {u"Tytuł: "_s, u"Tytuł wykonawczy:  "_s}) {
            const QStringList found = lines.filter(label + u"MOPS.DFA.5220.114.2024/TW z dnia  "_s);
            QVERIFY2(found.size() == 1, qPrintable(lines.join(u'\n')));
            QVERIFY(lines.value(lines.indexOf(found[0]) + 1).contains(u"  15.04.2024  "));
        }
    }

    void largeAmountsStandApart()
    {
        TitleChange change = changeOf(title(), settled());
        change.rows.front().due = 12'345'678.9;
        const QString text = _TDokumentZaw(title(), change, june()).PrintText({}, {}).join(u'\n');
        QVERIFY2(text.contains(u"(-)      40,00  12345678,90 |"), qPrintable(text));
    }

    void everyPageHasTheHeadingsOfTheColumns()
    {
        TitleChange change = changeOf(title(), settled());
        change.rows.resize(60, change.rows.front());
        const _TDokumentZaw notice(title(), change, june());
        const QStringList lines = notice.PrintText({}, {});
        const qsizetype pages = 1 + lines.filter(BreakMark.toString()).size();
        QVERIFY(pages > 1);
        QCOMPARE(lines.filter(u"Zaliczenia wpłat"_s).size(), pages);
    }

    /// They fill pages like any lines.
    void manyPaymentsOfAReceivableGoOnOnTheNextPage()
    {
        TitleChange change = changeOf(title(), settled());
        for (int day = 0; day < 100; ++day)
            change.rows.front().payments[DateAddDays(date(2024, 6, 1), day)] = 60;
        const _TDokumentZaw::Terms summer{{}, date(2024, 6, 1), date(2024, 9, 30), {}};
        const QStringList lines = _TDokumentZaw(title(), change, summer).PrintText({}, {});
        QCOMPARE(lines.filter(u"(-)      60,00"_s).size(), 100);
        QCOMPARE(lines.filter(BreakMark.toString()).size(), 1);
    }

    void isReadAsText()
    {
        _TDokumentZaw notice(title(), changeOf(title(), settled()),
                             {u"ZNAK/ABC.1.2024"_s, date(2024, 6, 1), date(2024, 6, 30),
                              u"od Komornika Sądowego"_s});
        notice.KindText = u"Nienależnie pobrane świadcz. rodzinne"_s; // longer than its column
        _WierzycielTW creditor;
        creditor.fields.ReadValuesLine(
            u"NazW1|Prezydent Miasta|NazW2|Wydział Świadczeń|AdrW1|ul.Krótka 2|AdrW2|20-002 Lublin|"
            "AdrW3|tel. 123|");
        QString text;
        for (const QString &line :
             notice.PrintText({u"Miejski Ośrodek"_s, u" "_s, u"20-002 Lublin"_s}, creditor)) {
            QVERIFY2(line.size() <= 107 || line.startsWith(u"&|"), qPrintable(line));
            text += StripTrailingBlanks(line) + u'\n';
        }
        QCOMPARE(text, QString::fromUtf8(testData("change_notice.txt")));
    }
};

ADD_TESTS(ChangeNoticeTest)
#include "change_notice_test.moc"
