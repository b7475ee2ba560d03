#include "attachments/schedule_document.h"
#include "attachments/schedule_generation.h"
#include "core/calendar.h"
#include "harness/harness.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/random_documents.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"
#include "rn/transcript.h"
#include "rn/typed_rows.h"

using namespace Qt::StringLiterals;

/// Debts, their terms and the schedules that come of them. See data/schedules.txt.
class ScheduleGenerationTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void schedules_data();
    void schedules();
    void anyDocument_data();
    void anyDocument();
    void laterCostsAreLeftOut();
    void amountForADocument_data();
    void amountForADocument();
    void dueDates();
    void amountAndNumber_data();
    void amountAndNumber();
    void neverRepaid();

private:
    void isInOrder(const _HR &schedule);
    void repaysWhatIsOwed(const _HR &schedule, const ScheduledDebt &debt);
    void owesWhatTheScheduleSays(const _HR &schedule, const ScheduledDebt &debt);
    void statesTheSameInterest(const _HR &schedule, const RnDocument &instalments);
    void isTheSameWhenCorrected(const _HR &schedule, const ScheduledDebt &debt);

    const SystemCalendar calendar_;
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

/// Otherwise instalments pay interest on what others repay, which no document of theirs can tell.
bool isPaidWithItsInterest(const _HR &schedule, const RnDocument &document)
{
    const CalcCode code = CalcCode::of(document.header.KWF);
    return code.mode == AllocationMode::ProportionalSingle && code.funds != FundMode::FA &&
           !code.taxInterest() && schedule.terms.DtPSZ == document.header.DtBr &&
           std::ranges::all_of(document.receivables, [](const Receivable &row) {
               const int kind = GetKindCode(row.OpisN);
               const bool isWriteOff = IsInterestWriteOff(row.OpisODP, row.kwtN);
               return row.ZAZ || (!isWriteOff && (!IsKindNG(kind) || IsKindInterestBearing(kind)));
           });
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
    const ScheduledDebt debt{test.document, test.rates};
    _HR schedule;
    schedule.terms = test.terms;
    if (schedule.terms.kwtRF == 0)
        schedule.terms.kwtRF = InstalmentForCount(test.terms, debt, calendar_).value();
    if (test.dates.empty())
        QVERIFY(makeInstalments(schedule, debt, calendar_));
    else
        makeInstalments(schedule, debt, test.dates);

    QStringList lines;
    for (const _HR::Instalment &instalment : schedule.rows)
        lines += row(DateToText(instalment.TerZR), instalment);
    lines += row(u"all"_s, schedule.CalcSummary());
    QCOMPARE(lines.join(u'\n'), answer);
}

void ScheduleGenerationTest::anyDocument_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<int>("type");
    for (const char *code : {"US0K", "US1K", "PZ1K", "US2K", "US3K", "US4K", "NO1K"}) {
        QTest::addRow("%s, equal", code) << QString::fromLatin1(code) << int(EqualInstalments);
        QTest::addRow("%s, equal principal", code)
            << QString::fromLatin1(code) << int(EqualPrincipal);
    }
}

/// Whatever a document owes, its schedule repays it, and the document of the instalments owes the
/// same: to the grosz, and instalment by instalment. Every second schedule begins before the last
/// payments.
void ScheduleGenerationTest::anyDocument()
{
    QFETCH(const QString, code);
    QFETCH(const int, type);
    const bool bearsInterest = !code.startsWith(u"NO");
    const InterestRates rates =
        bearsInterest ? InterestRates({{PackDate(2014, 1, 1), 13}, {PackDate(2024, 5, 1), 11.25}})
                      : InterestRates();
    RandomDocuments documents(1);
    for (int i = 0; i < documentsOfEach && !QTest::currentTestFailed(); ++i) {
        ScheduledDebt debt{documents.next(code), rates};
        debt.document.header.DtBr = PackDate(2024, 3, 31);
        _HR schedule;
        schedule.terms.typHR = type;
        schedule.terms.DtPSZ = i % 2 == 0 ? PackDate(2024, 3, 31) : PackDate(2023, 6, 20);
        schedule.terms.dtPR = PackDate(2024, 4, 30);
        std::erase_if(debt.document.receivables, [&](const Receivable &row) {
            return std::max(row.TerZ, GetDateMarker(row.OpisN, row.TerZ).date) >
                   schedule.terms.DtPSZ;
        });
        if (!HasData(debt.document))
            continue;
        const Settlement settled = settle(debt.document, debt.document.header.DtBr, rates);
        const DocumentTotals due = CalcTotals(settled.document);
        takeDebt(schedule.terms, debt);
        const ScheduleTerms owed = schedule.terms;
        QCOMPARE(owed.KwtNG, RoundKwota(due.principalDue));
        QCOMPARE(owed.KwtKU, RoundKwota(due.costsDue));
        if (owed.DtPSZ == settled.date)
            QCOMPARE(owed.OdsP, RoundKwota(due.interestDue));
        schedule.terms.kwtRF = std::min(400.0, owed.KwtNG);
        if (schedule.terms.kwtRF < 10)
            continue;
        QVERIFY(makeInstalments(schedule, debt, calendar_));
        // There is no interest on small tax debts, and a part of a debt may be one.
        const double forgiven = RoundKwota(owed.OdsP - schedule.terms.OdsP);
        // Where a break takes all later interest, rounding may leave its parts a grosz below it.
        const bool isRounded = schedule.CalcSummary().ROds == 0 && forgiven == 0.01;
        QVERIFY(settled.terms.tax ? forgiven >= 0 : forgiven == 0 || isRounded);
        isInOrder(schedule);
        repaysWhatIsOwed(schedule, debt);
        owesWhatTheScheduleSays(schedule, debt);
        isTheSameWhenCorrected(schedule, debt);
        if (type == EqualPrincipal) { // the last of a given number repays more than the others
            schedule.terms = owed;
            schedule.terms.kwtRF = 10;
            schedule.terms.lRat = 4;
            makeInstalments(schedule, debt, calendar_);
            owesWhatTheScheduleSays(schedule, debt);
        }
        if (QTest::currentTestFailed())
            qInfo().noquote() << i << Transcript::question(settled).join(u'\n');
    }
}

void ScheduleGenerationTest::isInOrder(const _HR &schedule)
{
    const ScheduleTerms &terms = schedule.terms;
    const _HR::Instalment sum = schedule.CalcSummary();
    QCOMPARE(std::tuple(sum.RNG, sum.ROdsP, sum.RKU),
             std::tuple(terms.KwtNG, terms.OdsP, terms.KwtKU));
    for (const _HR::Instalment &row : schedule.rows) {
        const bool isLast = &row == &schedule.rows.back();
        const double repaid = terms.typHR == EqualInstalments ? row.kwtR : row.RNG;
        QVERIFY(isLast ? repaid <= terms.kwtRF + 0.011 : repaid == terms.kwtRF);
        QVERIFY(row.kwtR > 0);
        QVERIFY(std::min({row.RNG, row.ROdsP, row.ROds, row.RKU}) >= 0);
        _HR::Instalment added = row;
        added.addUp();
        QCOMPARE(added, row);
    }
}

/// Interest that payments never pay is all that is left then, and paid it is, too.
void ScheduleGenerationTest::repaysWhatIsOwed(const _HR &schedule, const ScheduledDebt &debt)
{
    RnDocument document = debt.document;
    const size_t before = document.payments.size();
    std::ranges::copy(instalmentPayments(schedule), std::back_inserter(document.payments));
    const RnDocument paid = settle(document, schedule.rows.back().TerZR, debt.rates).document;
    double ahead = 0;
    for (size_t i = before; i < paid.payments.size(); ++i)
        ahead += paid.payments[i].result.overpayment;
    const DocumentTotals left = CalcTotals(paid);
    QCOMPARE(left.principalDue + left.costsDue, 0.0);
    QCOMPARE(RoundKwota(left.interestDue - ahead), 0.0);
    if (document.header.KWF[2] != u'3')
        QCOMPARE(ahead, 0.0);
}

void ScheduleGenerationTest::owesWhatTheScheduleSays(const _HR &schedule, const ScheduledDebt &debt)
{
    RnDocument instalments = scheduleDocument(schedule, debt.document, debt.rates);
    const auto due = [&] {
        const RnDocument settled =
            settle(instalments, instalments.header.DtBr, debt.rates).document;
        const DocumentTotals totals = CalcTotals(settled);
        return RoundKwota(totals.principalDue + totals.costsDue + totals.interestDue);
    };
    double left = schedule.CalcSummary().kwtR;
    QCOMPARE(due(), left);
    if (isPaidWithItsInterest(schedule, debt.document))
        statesTheSameInterest(schedule,
                              settle(instalments, instalments.header.DtBr, debt.rates).document);
    for (const Payment &payment : instalmentPayments(schedule)) {
        instalments.payments.push_back(payment);
        left = RoundKwota(left - payment.kwtWpl);
        QCOMPARE(due(), left);
    }
}

/// On each instalment, what was due when the period began, and what accrues since then. Both are
/// rounded, for the debt and again for each instalment.
void ScheduleGenerationTest::statesTheSameInterest(const _HR &schedule,
                                                   const RnDocument &instalments)
{
    double apart = 0;
    for (const _HR::Instalment &row : schedule.rows) {
        double initial = 0;
        double charged = 0;
        for (const Receivable &owed : instalments.receivables) {
            initial += owed.TerZ == row.TerZR ? owed.OdsP : 0;
            charged += owed.TerZ == row.TerZR ? owed.result.interestCharged : 0;
        }
        apart += std::abs(initial - row.ROdsP) + std::abs(charged - initial - row.ROds);
    }
    QVERIFY(Grosze(apart) <= 2 * double(schedule.rows.size()));
}

void ScheduleGenerationTest::isTheSameWhenCorrected(const _HR &schedule, const ScheduledDebt &debt)
{
    _HR corrected;
    corrected.terms = schedule.terms;
    RnDocument instalments = scheduleDocument(schedule, debt.document, debt.rates);
    PrepareCalc(instalments);
    makeInstalments(corrected, debt, instalmentDates(instalments));
    QVERIFY(corrected.rows == schedule.rows);
    corrected.terms.kwtRF = RoundKwota(3 * schedule.terms.kwtRF); // larger ones end sooner
    makeInstalments(corrected, debt, instalmentDates(instalments));
    isInOrder(corrected);
}

void ScheduleGenerationTest::laterCostsAreLeftOut()
{
    RnDocument document;
    document.header.DtBr = PackDate(2024, 5, 31);
    Receivable costs = owed(16, PackDate(2024, 4, 20));
    costs.OpisN = u"<KU>"_s;
    document.receivables = {owed(1000, PackDate(2024, 1, 31)), costs};
    const RnDocument settled = settle(document, document.header.DtBr, {}).document;
    for (const auto &[start, expected] :
         {std::pair(PackDate(2024, 4, 19), 0.0), {PackDate(2024, 4, 20), 16.0}}) {
        ScheduleTerms terms;
        terms.DtPSZ = start;
        takeDebt(terms, {settled, {}});
        QCOMPARE(terms.KwtKU, expected);
    }
}

void ScheduleGenerationTest::amountForADocument_data()
{
    QTest::addColumn<QString>("code");
    for (const char *code : {"US0K", "US1K", "PZ1K", "US2K", "US3K", "US4K"})
        QTest::addRow("%s", code) << QString::fromLatin1(code);
}

/// However its payments are spread, a year's instalments repay it, and the last is about as large
/// as the others.
void ScheduleGenerationTest::amountForADocument()
{
    QFETCH(const QString, code);
    RandomDocuments documents(1);
    for (int i = 0; i < documentsOfEach; ++i) {
        ScheduledDebt debt{documents.next(code), InterestRates::fixed(13)};
        debt.document.header.DtBr = PackDate(2024, 3, 31);
        ScheduleTerms terms = termsFor(debt.document);
        terms.dtPR = PackDate(2024, 4, 30);
        terms.lRat = 12;
        takeDebt(terms, debt);
        if (terms.KwtNG < 200)
            continue;
        terms.kwtRF = InstalmentForCount(terms, debt, calendar_).value();
        _HR schedule;
        schedule.terms = terms;
        QVERIFY(makeInstalments(schedule, debt, calendar_));
        QCOMPARE(schedule.rows.size(), 12u);
        const double more = schedule.rows.back().kwtR - terms.kwtRF;
        QVERIFY2(std::abs(more) < 12 + 0.1 * terms.kwtRF, qPrintable(QString::number(more)));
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
    QTest::addColumn<int>("type");
    QTest::addColumn<double>("total");
    QTest::addColumn<int>("number");
    QTest::addColumn<double>("amount");
    for (const int type : {EqualInstalments, EqualPrincipal}) {
        QTest::addRow("%d: whole złote", type) << type << 975.0 << 4 << 244.0;
        QTest::addRow("%d: one more", type) << type << 1000.0 << 3 << 334.0;
        QTest::addRow("%d: even", type) << type << 900.0 << 3 << 300.0;
    }
}

/// Each gives the other.
void ScheduleGenerationTest::amountAndNumber()
{
    QFETCH(const int, type);
    QFETCH(const double, total);
    QFETCH(const int, number);
    QFETCH(const double, amount);
    ScheduleTerms terms = {type, {},    PackDate(2024, 1, 1), total, 0, 0, PackDate(2024, 1, 31),
                           0,    number};
    QCOMPARE(InstalmentForCount(terms, {}, calendar_), amount);
    terms.kwtRF = amount;
    QCOMPARE(CountForInstalment(terms, {}, calendar_), number);
}

/// With interest above the instalments a debt outlives the dates that the program has.
void ScheduleGenerationTest::neverRepaid()
{
    _HR schedule;
    schedule.terms = {
        EqualInstalments, {}, PackDate(2024, 1, 1), 100000, 0, 0, PackDate(2024, 1, 31), 50, 0};
    const ScheduledDebt debt{{}, InterestRates::fixed(12)};
    QVERIFY(!CountForInstalment(schedule.terms, debt, calendar_));
    QVERIFY(!makeInstalments(schedule, debt, calendar_));
    QCOMPARE(schedule.rows.back().TerZR, PackDate(2054, 12, 31));
}

ADD_TESTS(ScheduleGenerationTest)
#include "schedule_generation_test.moc"
