#include "core/calendar.h"
#include "harness/harness.h"
#include "rn/random_documents.h"
#include "rn/schedule_document.h"
#include "rn/schedule_generation.h"
#include "rn/schedule_settlement.h"
#include "rn/transcript.h"

using namespace Qt::StringLiterals;

/// Debts, their terms and the schedules that come of them. See data/schedules.txt.
class ScheduleGenerationTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void schedules_data();
    void schedules();
    void paidInTime_data();
    void paidInTime();
    void anyDocument_data();
    void anyDocument();
    void amountForADocument_data();
    void amountForADocument();
    void dueDates();
    void amountAndNumber_data();
    void amountAndNumber();
    void neverRepaid();

private:
    void repaysWhatIsOwed(const _HR &schedule, RnDocument document, const InterestRates &rates);
    void owesWhatTheScheduleSays(const _HR &schedule, const RnDocument &main,
                                 const InterestRates &rates);
};

namespace
{
constexpr int documentsOfEach = 40;

struct ScheduleCase : Transcript::Case {
    ScheduleTerms terms;
    std::vector<PackedDate> dates;
};

/// "equal 300.00 from 2009.10.10 ..."
void addTerms(ScheduleCase &test, const QString &text)
{
    const Transcript::Line line(text);
    ScheduleTerms &terms = test.terms;
    terms.typHR = line.words[0] == u"equal" ? EqualInstalments : EqualPrincipal;
    terms.KwtNG = line.words[1].toDouble();
    terms.OdsP = line.amount(u"interest"_s);
    terms.KwtKU = line.amount(u"costs"_s);
    terms.DtPSZ = line.date(u"from"_s);
    terms.dtPR = line.date(u"first"_s);
    terms.kwtRF = line.amount(u"each"_s);
    terms.lRat = int(line.amount(u"number"_s));
    for (const QString &date : line.more.value(u"on"_s).split(u',', Qt::SkipEmptyParts))
        test.dates.push_back(TextToDate(date));
}

QString row(const QString &name, const _HR::Instalment &row)
{
    QString text = name.leftJustified(10);
    for (const double amount : {row.kwtR, row.RNG, row.ROdsP, row.ROds, row.RKU})
        text += QString::number(amount, 'f', 2).rightJustified(10);
    return text;
}
} // namespace

void ScheduleGenerationTest::schedules_data()
{
    QTest::addColumn<QString>("question");
    QTest::addColumn<QString>("answer");
    for (const QString &block :
         QString::fromUtf8(testData("schedules.txt")).split(u"\n\n"_s, Qt::SkipEmptyParts)) {
        if (block.count(u"->"_s) == 0)
            continue;
        const QString question = block.section(u"\n->\n"_s, 0, 0);
        QTest::newRow(qPrintable(question.section(u'\n', 0, 0).mid(2)))
            << question << block.section(u"\n->\n"_s, 1).trimmed();
    }
}

void ScheduleGenerationTest::schedules()
{
    QFETCH(const QString, question);
    QFETCH(const QString, answer);
    ScheduleCase test;
    for (const QString &line : question.split(u'\n')) {
        if (line.startsWith(u"equal") || line.startsWith(u"principal"))
            addTerms(test, line);
        else if (!line.startsWith(u'#'))
            Transcript::addLine(test, line);
    }

    test.document.header.DtBr = test.date;
    _HR schedule;
    schedule.terms = test.terms;
    if (test.dates.empty())
        QVERIFY(makeInstalments(schedule, test.document, test.rates, SystemCalendar()));
    else
        schedule.rows = generateInstalments(test.terms, {test.rates, {}}, test.dates);

    QStringList lines;
    for (const _HR::Instalment &instalment : schedule.rows)
        lines += row(DateToText(instalment.TerZR), instalment);
    lines += row(u"all"_s, schedule.CalcSummary());
    QCOMPARE(lines.join(u'\n'), answer);
}

void ScheduleGenerationTest::paidInTime_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("code");
    QTest::newRow("equal") << int(EqualInstalments) << u"US1K00"_s;
    QTest::newRow("equal, taxes") << int(EqualInstalments) << u"PZ1K00"_s;
    QTest::newRow("equal, all together") << int(EqualInstalments) << u"US0K00"_s;
    QTest::newRow("equal, all interest first") << int(EqualInstalments) << u"US2K00"_s;
    QTest::newRow("equal, maintenance fund") << int(EqualInstalments) << u"US1K10"_s;
    QTest::newRow("equal principal") << int(EqualPrincipal) << u"US1K00"_s;
    QTest::newRow("equal principal, taxes") << int(EqualPrincipal) << u"PZ1K00"_s;
}

/// Who pays every instalment on its day owes nothing in the end, and has paid no grosz too much:
/// neither on the receivables nor on the schedule that has taken their place.
void ScheduleGenerationTest::paidInTime()
{
    QFETCH(const int, type);
    QFETCH(const QString, code);
    ScheduleCase test;
    Transcript::addLine(test, u"document %1 2024.03.15 at 2023.01.01=12.25"_s.arg(code));
    Transcript::addLine(test, u"owed 600.00 2023.01.10 interest=20.00"_s);
    Transcript::addLine(test, u"owed 11.60 2023.05.02 \"<KU>\""_s);
    Transcript::addLine(test, u"owed 700.00 2023.02.10"_s);
    addTerms(test, u"equal 1300.00 from=2024.03.15 interest=180.00 costs=11.60"
                   " first=2024.04.10 each=250.00"_s);
    _HR schedule;
    schedule.terms = test.terms;
    schedule.terms.typHR = type;
    QVERIFY(makeInstalments(schedule, test.document, test.rates, SystemCalendar()));

    const std::vector<Payment> payments = instalmentPayments(schedule);
    RnDocument main = test.document;
    main.payments = payments;
    RnDocument instalments = scheduleDocument(schedule, main, test.rates);
    instalments.payments = payments;
    const PackedDate end = schedule.rows.back().TerZR;
    for (const auto &[document, date] :
         {std::pair(main, end), std::pair(instalments, instalments.header.DtBr)}) {
        const RnDocument settled = settle(document, date, test.rates).document;
        for (const Receivable &row : settled.receivables)
            QCOMPARE(row.result.totalDue, 0.0);
        for (const Payment &row : settled.payments)
            QCOMPARE(row.result.overpayment, 0.0);
    }
}

void ScheduleGenerationTest::anyDocument_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<int>("type");
    for (const char *code : {"US0K", "US1K", "PZ1K", "US2K", "US3K", "US4K"}) {
        QTest::addRow("%s, equal", code) << QString::fromLatin1(code) << int(EqualInstalments);
        QTest::addRow("%s, equal principal", code)
            << QString::fromLatin1(code) << int(EqualPrincipal);
    }
}

/// A schedule repays whatever a document owes, and its own document owes the same: to the grosz,
/// and instalment by instalment. Where interest is never paid, it is all that is left.
void ScheduleGenerationTest::anyDocument()
{
    QFETCH(const QString, code);
    QFETCH(const int, type);
    const InterestRates rates({{PackDate(2014, 1, 1), 13}, {PackDate(2024, 5, 1), 11.25}});
    RandomDocuments documents(1);
    for (int i = 0; i < documentsOfEach && !QTest::currentTestFailed(); ++i) {
        RnDocument document = documents.next(code);
        document.header.DtBr = PackDate(2024, 3, 31);
        Receivable booked;
        booked.kwtN = 500;
        booked.TerZ = PackDate(2024, 4, 20);
        booked.OpisN = u"<2024.03.28>"_s;
        document.receivables.push_back(booked);
        const Settlement settled = settle(document, document.header.DtBr, rates);
        _HR schedule;
        schedule.terms = SchedulePresets(settled.document);
        schedule.terms.typHR = type;
        schedule.terms.dtPR = PackDate(2024, 4, 30);
        schedule.terms.kwtRF = type == EqualPrincipal ? std::min(400.0, schedule.terms.KwtNG) : 400;
        if (schedule.terms.KwtNG == 0)
            continue;
        QVERIFY(makeInstalments(schedule, document, rates, SystemCalendar()));
        if (type == EqualInstalments)
            QVERIFY(schedule.rows.back().kwtR <= schedule.terms.kwtRF);
        repaysWhatIsOwed(schedule, document, rates);
        if (!QTest::currentTestFailed())
            owesWhatTheScheduleSays(schedule, document, rates);
        std::vector<PackedDate> dates;
        for (const _HR::Instalment &row : schedule.rows)
            dates.push_back(row.TerZR);
        _HR corrected;
        corrected.terms = schedule.terms;
        makeInstalments(corrected, document, rates, dates);
        QVERIFY(corrected.rows == schedule.rows);
        if (QTest::currentTestFailed())
            qInfo().noquote() << Transcript::question(settled).join(u'\n');
    }
}

void ScheduleGenerationTest::repaysWhatIsOwed(const _HR &schedule, RnDocument document,
                                              const InterestRates &rates)
{
    QCOMPARE(schedule.CalcSummary().RNG, schedule.terms.KwtNG);
    QCOMPARE(schedule.CalcSummary().RKU, schedule.terms.KwtKU);
    const std::vector<Payment> payments = instalmentPayments(schedule);
    document.payments.insert(document.payments.end(), payments.begin(), payments.end());
    const RnDocument paid = settle(document, schedule.rows.back().TerZR, rates).document;
    const bool paysInterest = document.header.KWF[2] != u'3';
    for (const Receivable &row : paid.receivables)
        QCOMPARE(paysInterest ? row.result.totalDue : row.result.principalDue, 0.0);
    if (paysInterest)
        QCOMPARE(paid.payments.back().result.overpayment, 0.0);
}

void ScheduleGenerationTest::owesWhatTheScheduleSays(const _HR &schedule, const RnDocument &main,
                                                     const InterestRates &rates)
{
    RnDocument instalments = scheduleDocument(schedule, main, rates);
    const auto due = [&] {
        return settle(instalments, instalments.header.DtBr, rates).ledger.totals;
    };
    const auto sum = [](const _TREE_ZAP::Totals &totals) {
        return RoundKwota(totals.principal.due + totals.interest.due + totals.KU.due);
    };
    QCOMPARE(sum(due()), schedule.CalcSummary().kwtR);
    for (const Payment &payment : instalmentPayments(schedule)) {
        const double before = sum(due());
        instalments.payments.push_back(payment);
        const _TREE_ZAP::Totals after = due();
        if (main.header.KWF[2] != u'3')
            QCOMPARE(sum(after), RoundKwota(before - payment.kwtWpl));
    }
    const _TREE_ZAP::Totals left = due();
    QCOMPARE(RoundKwota(left.principal.due + left.KU.due), 0.0);
}

void ScheduleGenerationTest::amountForADocument_data()
{
    QTest::addColumn<QString>("code");
    for (const char *code : {"US0K", "US1K", "PZ1K", "US2K", "US4K"})
        QTest::addRow("%s", code) << QString::fromLatin1(code);
}

/// However its payments are spread, a year's instalments repay it, and the last is the smallest.
void ScheduleGenerationTest::amountForADocument()
{
    QFETCH(const QString, code);
    const InterestRates rates = InterestRates::fixed(13);
    const SystemCalendar calendar;
    RandomDocuments documents(1);
    for (int i = 0; i < documentsOfEach; ++i) {
        RnDocument document = documents.next(code);
        document.header.DtBr = PackDate(2024, 3, 31);
        _HR schedule;
        schedule.terms.DtPSZ = document.header.DtBr;
        schedule.terms.dtPR = PackDate(2024, 4, 30);
        schedule.terms.lRat = 12;
        takeDebt(schedule.terms, document, rates);
        if (schedule.terms.KwtNG < 200)
            continue;
        schedule.terms.kwtRF = instalmentFor(schedule.terms, document, rates, calendar).value();
        QVERIFY(makeInstalments(schedule, document, rates, calendar));
        QCOMPARE(schedule.rows.size(), size_t(12));
        QVERIFY(schedule.rows.back().kwtR <= schedule.terms.kwtRF);
    }
}

void ScheduleGenerationTest::dueDates()
{
    struct LongHoliday : SystemCalendar {
        bool isWorkDay(DateRec day) const override { return day < SetDateRec(2024, 12, 20); }
    };
    const LongHoliday calendar;
    QCOMPARE(InstalmentDueDate(PackDate(2024, 1, 31), 1), PackDate(2024, 2, 29));
    QCOMPARE(InstalmentDueDate(PackDate(2024, 1, 31), 2), PackDate(2024, 3, 31));
    QCOMPARE(MoveToWorkDay(PackDate(2024, 12, 19), calendar), PackDate(2024, 12, 19));
    QCOMPARE(MoveToWorkDay(PackDate(2024, 12, 24), calendar), PackDate(2024, 12, 30));
}

void ScheduleGenerationTest::amountAndNumber_data()
{
    QTest::addColumn<double>("total");
    QTest::addColumn<InstalmentPlan>("asked");
    QTest::addColumn<InstalmentPlan>("solved");
    QTest::newRow("number") << 975.0 << InstalmentPlan{300, 0} << InstalmentPlan{300, 4};
    QTest::newRow("number, even") << 900.0 << InstalmentPlan{300, 0} << InstalmentPlan{300, 3};
    QTest::newRow("whole złote") << 975.0 << InstalmentPlan{0, 4} << InstalmentPlan{244, 4};
    QTest::newRow("one more") << 1000.0 << InstalmentPlan{0, 3} << InstalmentPlan{334, 3};
    QTest::newRow("more than is owed") << 975.0 << InstalmentPlan{976, 0} << InstalmentPlan();
    QTest::newRow("neither") << 975.0 << InstalmentPlan() << InstalmentPlan();
}

void ScheduleGenerationTest::amountAndNumber()
{
    QFETCH(const double, total);
    QFETCH(const InstalmentPlan, asked);
    QFETCH(const InstalmentPlan, solved);
    QCOMPARE(SolveInstalmentCount(asked, total).value_or(InstalmentPlan()), solved);
}

/// With interest above the instalments a debt outlives the dates that the program has.
void ScheduleGenerationTest::neverRepaid()
{
    _HR schedule;
    schedule.terms = {
        EqualInstalments, {}, PackDate(2024, 1, 1), 100000, 0, 0, PackDate(2024, 1, 31), 50, 0};
    const InterestRates rates = InterestRates::fixed(12);
    QVERIFY(!CountForInstalment(schedule.terms, {rates, {}}));
    QVERIFY(!makeInstalments(schedule, {}, rates, SystemCalendar()));
    QCOMPARE(schedule.rows.back().TerZR, PackDate(2054, 12, 31));
}

ADD_TESTS(ScheduleGenerationTest)
#include "schedule_generation_test.moc"
