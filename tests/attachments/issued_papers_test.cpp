#include "attachments/issued_papers.h"
#include "attachments/rn_document_file.h"
#include "attachments/schedule_document.h"
#include "attachments/schedule_generation.h"
#include "attachments/title_data_issue.h"
#include "attachments/title_lacks.h"
#include "core/money.h"
#include "harness/harness.h"
#include "harness/test_services.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/random_documents.h"
#include "rn/typed_rows.h"

using namespace Qt::StringLiterals;

/// A paper says nothing as long as it fits, and tells what has changed.
class IssuedPapersTest : public QObject
{
    Q_OBJECT

    const TestCalendar clock_;
    TPLOAG tables_{clock_};

    /// All papers of one day, sent at once.
    void issue(_DokRN1 &document, PackedDate day, int version)
    {
        document.main.header.DtBr = day;
        const auto settled = settleDocument(document.main, tables_).settlement;
        if (!settled)
            return;
        const RnDocument source = sourceFrom(settled->document);
        const TitleBasis basis = basisOf(document, *settled);
        if (auto title = newTitle(basis, {}, version).title) {
            title->StatusSet.dates.DtWys = day;
            document.sources[paperName(*title)] = source;
            document.titles.Add(*std::move(title));
        }
        document.title = titleDataOf(basis);
        document.title.status.DtWys = day;
        document.sources[paperName(document.title)] = source;
        document.decision.DtDecUZ = day;
        document.decision.document = settled->document;
        document.decision.document.breaks.clear();
        ReminderRow letter;
        letter.dtUPO = day;
        letter.KU = 16;
        document.reminder = makeReminder(*settled, ReminderKind::Reminder, letter);
        letter.Kwt = 100; // older ones demanded also what could still be paid in time
        letter.terZ = day;
        document.reminder.rows.push_back(letter);
        document.sources[paperName(document.reminder)] = source;

        const ScheduledDebt debt{settled->document, settled->terms.rates};
        ScheduleTerms &terms = document.schedule.terms;
        terms = termsFor(debt.document);
        terms.typHR = version % 2 == 0 ? EqualInstalments : EqualPrincipal;
        terms.dtPR = DateAddDays(day, 40);
        takeDebt(terms, debt);
        terms.kwtRF = std::ceil(terms.KwtNG / 5);
        terms.lRat = version % 3 == 0 ? 3 : 0;
        makeInstalments(document.schedule, debt, clock_);
        keepSource(document.sources, document.schedule, debt.document);
        if (document.schedule.HasRows())
            document.instalments = scheduleDocument(document.schedule, debt.document, debt.rates);
    }

    QMap<QString, QStringList> changes(const _DokRN1 &document)
    {
        QMap<QString, QStringList> all;
        if (const _TW1 *title = document.titles.LastMainTitle())
            all[u"TW-1"_s] = changedAmounts(document, *title, tables_);
        all[u"TYT-2"_s] = changedAmounts(document, document.title, tables_);
        all[u"reminder"_s] = changedAmounts(document, document.reminder, tables_);
        all[u"schedule"_s] = changedAmounts(document, document.schedule, tables_);
        all[u"decision"_s] = changedAmounts(document, document.decision, tables_);
        return all;
    }

private Q_SLOTS:
    void initTestCase() { (void)tables_.LoadTables({}); }

    /// 1 000,00 and 500,00, without interest. The papers are of 10 May 2024, read a week later.
    void whatHasChangedIsTold_data()
    {
        QTest::addColumn<std::function<void(_DokRN1 &)>>("change");
        QTest::addColumn<QString>("titles");
        QTest::addColumn<QString>("others");
        QTest::addColumn<QString>("decision");
        using Change = std::function<void(_DokRN1 &)>;
        const auto pay = [](PackedDate day) -> Change {
            return [day](_DokRN1 &document) { document.main.payments.push_back(paid(200, day)); };
        };
        const QString less = u"należność główna: było 1 500,00, jest 1 300,00"_s;
        const QString otherCosts = u"koszty: było 0,00, jest 16,00"_s;
        const QString by = u"; wpłata 200,00 z 2024.05.%1 wprowadzona później"_s;
        const QString otherRows =
            u"należność główna: było 500,00 + 1 000,00, jest 450,00 + 1 050,00"_s;
        const QString rows = u"; termin 2024.03.31: było 1 000,00, jest 1 050,00"
                             "; termin 2024.03.31: było 500,00, jest 450,00"_s;
        QTest::newRow("a payment entered late")
            << pay(PackDate(2024, 5, 9)) << less + by.arg(u"09"_s) << less + by.arg(u"09"_s)
            << less + by.arg(u"09"_s);
        QTest::newRow("a payment since")
            << pay(PackDate(2024, 5, 14)) << QString() << QString() << QString();
        const Change notSent = [](_DokRN1 &document) {
            document.titles.LastMainTitle()->StatusSet.dates.DtWys = 0;
            document.title.status.DtWys = 0;
        };
        QTest::newRow("a payment since, before it is sent") << Change([=](_DokRN1 &document) {
            notSent(document);
            pay(PackDate(2024, 5, 14))(document);
        }) << less + by.arg(14) << QString() << QString();
        const auto writtenOff = [](_DokRN1 &document) {
            document.main.header.KWF = u"NO1KC0"_s;
            document.main.receivables[0].kwtODP = 200;
            document.main.receivables[0].dtODP = PackDate(2024, 5, 14);
        };
        QTest::newRow("a write-off since")
            << Change(writtenOff) << QString() << QString() << QString();
        QTest::newRow("a write-off since, before it is sent") << Change([=](_DokRN1 &document) {
            notSent(document);
            writtenOff(document);
        }) << less << QString() << QString();
        QTest::newRow("a planned payment") << Change([=](_DokRN1 &document) {
            notSent(document);
            pay(PackDate(2024, 6, 14))(document);
        }) << QString() << QString() << QString();
        QTest::newRow("a later debt") << Change([=](_DokRN1 &document) {
            notSent(document);
            document.main.receivables.push_back(document.main.receivables.front());
            document.main.receivables.back().TerZ = PackDate(2024, 5, 13);
        }) << QString() << QString() << QString();
        QTest::newRow("another description, beside a later debt") << Change([](_DokRN1 &document) {
            document.main.receivables.push_back(document.main.receivables.front());
            document.main.receivables.back().TerZ = PackDate(2024, 5, 13);
            document.main.receivables.front().OpisN = u"Czynsz"_s;
        }) << QString() << QString() << QString();
        QTest::newRow("another row") << Change([](_DokRN1 &document) {
            document.main.receivables[0].kwtN += 50;
            document.main.receivables[1].kwtN -= 50;
        }) << otherRows + rows << otherRows + rows
                                     << otherRows + rows;
        QTest::newRow("a debt entered twice, and left out once") << Change([](_DokRN1 &document) {
            document.main.receivables.insert(document.main.receivables.begin(),
                                             document.main.receivables.front());
            document.main.receivables.front().ZAZ = true;
        }) << QString() << QString() << QString();
        QTest::newRow("costs entered late") << Change([](_DokRN1 &document) {
            document.main.receivables.push_back(owed(16, PackDate(2024, 5, 2), u"<KU>"_s));
        }) << otherCosts << QString() << otherCosts;
    }
    void whatHasChangedIsTold()
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(1000, PackDate(2024, 3, 31)),
                                     owed(500, PackDate(2024, 3, 31))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        QFETCH(const std::function<void(_DokRN1 &)>, change);
        change(document);
        document.main.header.DtBr = clock_.today();
        const auto told = changes(document);
        QTEST(told[u"TW-1"_s].join(u"; "), "titles");
        QTEST(told[u"TYT-2"_s].join(u"; "), "titles");
        QTEST(told[u"reminder"_s].join(u"; "), "others");
        QTEST(told[u"decision"_s].join(u"; "), "decision");
    }

    /// All are moved: that of one debt is now what that of another was.
    void movedDueDates_data()
    {
        QTest::addColumn<std::vector<Receivable>>("receivables");
        QTest::addColumn<std::vector<Receivable>>("since");
        QTest::addColumn<int>("months");
        using Debts = std::vector<Receivable>;
        const auto due = [](int month, const QString &name = {}, double amount = 500) {
            return owed(amount, PackDate(2024, month, 10), name);
        };
        const auto leftOut = [](Receivable row) {
            row.ZAZ = true;
            return row;
        };
        const Debts named = {due(2, u"Luty"_s), due(3, u"Marzec"_s)};
        QTest::newRow("a month later") << named << Debts() << 1;
        QTest::newRow("earlier, with a debt that was entered since")
            << named << Debts{due(4, u"Kwiecień"_s)} << -1;
        QTest::newRow("without descriptions, and with different amounts")
            << Debts{due(1, {}, 350), due(2, {}, 350), due(3, {}, 279)} << Debts() << -1;
        QTest::newRow("beside a corrected row, and one that is claimed in another document")
            << Debts{leftOut(due(2, u"Luty"_s, 510)), due(2, u"Luty"_s),
                     leftOut(due(3, u"Marzec"_s)), due(4, u"Kwiecień"_s)}
            << Debts() << -1;
    }
    void movedDueDates()
    {
        QFETCH(const std::vector<Receivable>, receivables);
        QFETCH(const std::vector<Receivable>, since);
        QFETCH(const int, months);
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = receivables;
        document.main.payments = {paid(200, PackDate(2024, 4, 2))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        std::ranges::copy(since, std::back_inserter(document.main.receivables));
        const auto told = changes(document);
        QCOMPARE(told[u"TW-1"_s], QStringList());
        for (Receivable &row : document.main.receivables)
            row.TerZ = DateAddMonths(row.TerZ, months);
        QCOMPARE(changes(document), told);
    }

    /// The first of two equal debts is paid: a paper that claims the second one knows it again.
    void ofTwoEqualDebtsOneIsPaid()
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(100, PackDate(2024, 3, 31)),
                                     owed(100, PackDate(2024, 3, 31))};
        document.main.payments = {paid(100, PackDate(2024, 4, 2))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        _TW1 &title = *document.titles.LastMainTitle();
        title.StatusSet.dates.DtWys = 0;
        for (ReminderRow &row : document.reminder.rows)
            row.dtPUPO = PackDate(2024, 4, 20);
        document.main.payments.push_back(paid(30, PackDate(2024, 5, 13)));
        const auto settled = settleOn(document, PackDate(2024, 5, 10), tables_).settlement;
        const QString told = lacksOf(basisOf(document, *settled), title).join(u'\n');
        QVERIFY2(!told.contains(u"nie obejmuje"_s), qPrintable(told));
    }

    /// The debtor's dialog takes any number.
    void aTitleTellsOfAWrongPesel()
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(100, PackDate(2024, 3, 31))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        _TW1 &title = *document.titles.LastMainTitle();
        const auto settled = settleOn(document, PackDate(2024, 5, 10), tables_).settlement;
        for (const auto &[number, isWrong] :
             {std::pair(u"44051401359"_s, false), {u"44051401358"_s, true}}) {
            title.setValue(u"pesel", number);
            const QStringList told = lacksOf(basisOf(document, *settled), title);
            QCOMPARE(told.contains(u"Błędny numer PESEL: "_s + number), isWrong);
        }
    }

    /// Their rows weren't kept, or another program has brought the paper up to date and left them.
    void ofPapersOfOlderFilesNobodyCanTell()
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(1000, PackDate(2024, 3, 31))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        document.main.payments = {paid(200, PackDate(2024, 5, 9))};
        QVERIFY(!changes(document)[u"TW-1"_s].isEmpty());
        _DokRN1 updated = document;
        updated.titles.LastMainTitle()->Positions[0].amount = 900;
        QCOMPARE(changes(updated)[u"TW-1"_s], QStringList());
        updated.main.receivables.push_back(owed(500, PackDate(2024, 3, 31)));
        updated.titles.Clear();
        issue(updated, PackDate(2024, 5, 10), newestTitleVersion);
        updated.sources = document.sources;
        QCOMPARE(changes(updated)[u"schedule"_s], QStringList());
        document.sources.clear();
        QCOMPARE(changes(document)[u"TW-1"_s], QStringList());
    }

    /// Its papers are known from the day on which it is opened here.
    void aFileOfAnOlderProgram()
    {
        _DokRN1 document;
        document.main.header = {u"US1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(1000, PackDate(2024, 3, 31))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        document.sources.clear();
        document.main.receivables.push_back(owed(70, PackDate(2024, 5, 20)));
        document.main.header.DtBr = clock_.today();
        findSources(document, tables_);
        QCOMPARE(document.sources.size(), 4);
        document.main.payments = {paid(200, PackDate(2024, 5, 9), u"<NG>"_s)};
        document = readDocument(writeDocument(document).value()).document.value();
        findSources(document, tables_);
        const auto told = changes(document);
        for (const auto &[paper, texts] : told.asKeyValueRange())
            QVERIFY2(texts.value(0) == u"należność główna: było 1 000,00, jest 800,00",
                     qPrintable(paper + texts.join(u';')));
    }

    /// There, too, a bank's statement came when the papers were out.
    void aPaymentThatAnOlderProgramGotLate()
    {
        _DokRN1 document;
        document.main.header = {u"US1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(1000, PackDate(2024, 3, 31))};
        document.main.payments = {paid(50, PackDate(2024, 4, 30), u"<NG>"_s)};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        document.sources.clear();
        document.main.payments.push_back(paid(200, PackDate(2024, 5, 9), u"<NG>"_s));
        findSources(document, tables_);
        const QStringList told = changes(document)[u"TW-1"_s];
        QVERIFY2(told.value(0) == u"należność główna: było 950,00, jest 750,00",
                 qPrintable(told.join(u';')));
    }

    /// Of two papers of one day each knows its own receivables, and leaves no trace in the file.
    void rowsBelongToTheirPaper()
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(500, PackDate(2024, 3, 31), u"Woda"_s)};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        const _UPO reminder = document.reminder;
        const RnDocument source = document.sources[paperName(reminder)];
        document.titles.Clear();
        document.main.receivables.push_back(owed(500, PackDate(2024, 3, 31), u"Czynsz"_s));
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        document.reminder = reminder;
        document.sources[paperName(reminder)] = source;
        document.main.receivables[1].kwtN = 400;
        document = readDocument(writeDocument(document).value()).document.value();
        const auto told = changes(document);
        QCOMPARE(told[u"reminder"_s], QStringList());
        QVERIFY(told[u"TW-1"_s].contains(u"Czynsz: było 500,00, jest 400,00"_s));

        document.reminder.Clear();
        document.schedule.Clear();
        document.title.Clear();
        document.titles.Clear();
        QVERIFY(!writeDocument(document)->contains("ZrodloPism"));
    }

    /// Its receivables are dragged, and its date is typed.
    void anOlderTitleIsKnownAgain()
    {
        _DokRN1 document;
        document.main.header = {u"US1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(500, PackDate(2024, 1, 31)),
                                     owed(800, PackDate(2024, 2, 29))};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        _TYT &title = document.title;
        title.status.DtWys = 0;
        std::ranges::reverse(title.rows);
        QCOMPARE(changedAmounts(document, title, tables_), QStringList());
        title.positions.SetDate(title.positions.FindField(u"P6"), PackDate(2024, 5, 13));
        QVERIFY(changedAmounts(document, title, tables_).join(u';').startsWith(u"odsetki: było"));
        document.main.payments = {paid(200, PackDate(2024, 5, 14), u"<NG>"_s)};
        QVERIFY(changedAmounts(document, title, tables_)
                    .contains(u"należność główna: było 1 300,00, jest 1 100,00"_s));
    }

    /// The title claims the second debt alone: of the first, interest is left.
    void paymentsOfOtherDebtsChangeNoTitle()
    {
        _DokRN1 document;
        document.main.header = {u"US1K00"_s, u"Nowak"_s, 0, 0, 0};
        document.main.receivables = {owed(500, PackDate(2024, 1, 31)),
                                     owed(300, PackDate(2024, 2, 29))};
        document.main.payments = {paid(500, PackDate(2024, 4, 2), u"<NG>"_s)};
        issue(document, PackDate(2024, 5, 10), newestTitleVersion);
        _TW1 &title = *document.titles.LastMainTitle();
        title.StatusSet.dates.DtWys = 0;
        document.main.payments.push_back(paid(5, PackDate(2024, 5, 13)));
        QCOMPARE(changedAmounts(document, title, tables_), QStringList());
        document.main.payments.push_back(paid(20, PackDate(2024, 5, 14)));
        QVERIFY(!changedAmounts(document, title, tables_).isEmpty());
    }

    /// Its period began before the last write-off or refund that it knows.
    void aScheduleKnowsWhatItsDocumentDid_data()
    {
        QTest::addColumn<double>("refunded");
        QTest::addColumn<double>("writtenOff");
        QTest::addColumn<double>("owed");
        QTest::newRow("write-off") << 0.0 << 25.0 << 875.0;
        QTest::newRow("refund") << 10.0 << 0.0 << 910.0;
    }
    void aScheduleKnowsWhatItsDocumentDid()
    {
        QFETCH(double, refunded);
        QFETCH(double, writtenOff);
        _DokRN1 document;
        CalcCode code = CalcCode::of(u"NO1K00"_s);
        code.writeOffColumns = code.refundColumns = true;
        document.main.header = {code.text(), u"Nowak"_s, PackDate(2024, 5, 17), 0, 0};
        document.main.receivables = {owed(1000, PackDate(2024, 3, 31))};
        document.main.payments = {paid(100, PackDate(2024, 4, 2))};
        Receivable &row = document.main.receivables.front();
        row.kwtODP = writtenOff;
        row.dtODP = writtenOff > 0 ? PackDate(2024, 5, 14) : 0;
        Payment &payment = document.main.payments.front();
        payment.kwtZwrt = refunded;
        payment.dtZwrt = refunded > 0 ? PackDate(2024, 5, 14) : 0;
        const Settlement settled = settleDocument(document.main, tables_).settlement.value();
        _HR &schedule = document.schedule;
        schedule.terms.DtPSZ = PackDate(2024, 5, 10);
        schedule.terms.dtPR = PackDate(2024, 6, 10);
        schedule.terms.kwtRF = 200;
        makeInstalments(schedule, ScheduledDebt{settled.document, settled.terms.rates}, clock_);
        keepSource(document.sources, schedule, settled.document);
        QTEST(schedule.CalcSummary().RNG, "owed");
        QCOMPARE(changedAmounts(document, schedule, tables_), QStringList());
        document.main.receivables[0].kwtN = 800;
        document.instalments.payments = document.main.payments; // as when it is corrected
        const QString told = changedAmounts(document, schedule, tables_).join(u"; "_s);
        QVERIFY2(!told.isEmpty() && !told.contains(u"wpłata"_s), qPrintable(told));
    }

    void aPaperThatFitsSaysNothing_data()
    {
        QTest::addColumn<QString>("code");
        for (const char *code :
             {"US0K", "US1K", "PZ1K", "US2K", "US3K", "US4K", "NO1K", "PZ2K", "MX1K"})
            QTest::addRow("%s", code) << QString::fromLatin1(code);
    }
    void aPaperThatFitsSaysNothing()
    {
        QFETCH(QString, code);
        RandomDocuments documents(20261225);
        for (int i = 0; i < 100; ++i) {
            _DokRN1 document;
            document.main = documents.next(code);
            document.breaks = document.main.breaks;
            issue(document, DateAddDays(PackDate(2017, 1, 1), 33 * i), i % 7 + 1);
            // It is opened later.
            document = readDocument(writeDocument(document).value()).document.value();
            document.main.header.DtBr = PackDate(2024, 6, 30);
            const auto told = changes(document);
            for (const auto &[paper, texts] : told.asKeyValueRange())
                QVERIFY2(texts.isEmpty(),
                         qPrintable(u"%1, %2: %3"_s.arg(i).arg(paper, texts.join(u"; "_s))));
        }
    }
};

ADD_TESTS(IssuedPapersTest)
#include "issued_papers_test.moc"
