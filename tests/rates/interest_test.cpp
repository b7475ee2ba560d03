#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rates/interest.h"

using namespace Qt::StringLiterals;

namespace
{

/// A question of interest.txt: "CalcInterest US 1000.00 2023.12.31 - 2024.01.31 multiplier=50".
struct Question {
    QString way;
    QString kind;
    double amount = 0;
    PackedDate from = 0;
    PackedDate to = 0;
    QMap<QString, QString> options;

    explicit Question(const QString &line)
    {
        QStringList words = line.split(u' ');
        while (words.last().contains(u'=')) {
            const QStringList option = words.takeLast().split(u'=');
            options[option[0]] = option[1];
        }
        way = words[0];
        kind = words[1];
        amount = words[2].toDouble();
        from = TextToDate(words[3]);
        to = TextToDate(words[5]);
    }

    double number(const QString &option, double otherwise) const
    {
        return options.contains(option) ? options[option].toDouble() : otherwise;
    }
    PackedDate cutoff() const
    {
        return options.contains(u"cutoff"_s) ? TextToDate(options[u"cutoff"_s]) : MaxPackedDate();
    }
    Breaks breaks() const
    {
        std::vector<Breaks::Period> periods;
        for (const QString &period : options[u"breaks"_s].split(u','))
            periods.push_back(
                {TextToDate(period.section(u'-', 0, 0)), TextToDate(period.section(u'-', 1))});
        return Breaks(periods);
    }
};

Interest compute(const Question &q)
{
    const InterestRates rates = q.options.contains(u"rate"_s)
                                    ? InterestRates::fixed(q.number(u"rate"_s, 0))
                                    : InterestRates(builtInRates(InterestKindByCode(q.kind)));
    const double multiplier = q.number(u"multiplier"_s, 100);
    if (q.way == u"CalcInterestMult")
        return rates.CalcInterestMult(q.from, q.to, q.amount, multiplier);
    if (q.way == u"CalcInterestCutoff")
        return rates.CalcInterestCutoff(q.from, q.to, q.cutoff(), q.amount, multiplier);
    if (q.way == u"CalcCreditInterest")
        return rates.CalcCreditInterest(q.from, q.to, q.cutoff(), q.amount, multiplier,
                                        q.number(u"margin"_s, 0));
    if (q.way == u"CalcInterestLeap")
        return rates.CalcInterestByType(q.from, q.to, q.amount, multiplier, DebtType::Arrears);
    if (q.way == u"CalcInterestBreaks")
        return rates.CalcInterestBreaks(q.from, q.to, q.amount, multiplier, q.breaks());
    if (q.way == u"CalcInterestLOP")
        return rates.CalcInterestLOP(q.from, q.to, q.amount, q.breaks());
    return rates.CalcInterest(q.from, q.to, q.amount);
}

QString number(double value, int decimals)
{
    return QString::number(value, 'f', decimals);
}

QStringList answer(const Question &q)
{
    const Interest interest = compute(q);
    const bool isPlain = q.way == u"CalcInterest" || q.way == u"CalcInterestMult";
    const bool hasBreaks = q.way == u"CalcInterestBreaks" || q.way == u"CalcInterestLOP";
    const bool isRounded =
        isPlain || q.way == u"CalcInterestCutoff" || q.way == u"CalcInterestBreaks";
    QStringList lines;
    for (std::size_t i = 0; i < interest.rows.size(); ++i) {
        const InterestRow &row = interest.rows[i];
        const QString days = q.way == u"CalcInterestBreaks"
                                 ? u"%1/%2"_s.arg(row.days).arg(row.segmentDays)
                                 : QString::number(row.days);
        lines += u"    %1 - %2%3%4 %%5"_s.arg(DateToText(row.first), DateToText(row.last))
                     .arg(days, 10)
                     .arg(number(row.rate, 2), 8)
                     .arg(number(row.interest, isRounded ? 2 : 4), 14);
        if (!interest.excludedRows.empty())
            lines += u"        of these in breaks   %1%2"_s.arg(interest.excludedRows[i].days, 10)
                         .arg(number(interest.excludedRows[i].interest, 4), 24);
    }
    QString last =
        u"    %1 in %2 days"_s.arg(number(interest.total, q.way == u"CalcCreditInterest" ? 4 : 2))
            .arg(interest.days);
    if (hasBreaks)
        last += u", without breaks %1, in them %2 in %3 days"_s
                    .arg(number(interest.netInterest, 2), number(interest.excludedInterest, 2))
                    .arg(interest.excludedDays);
    else if (!isPlain && interest.days > 0)
        last += u", %1, average %2 %"_s.arg(interest.dayText(), number(interest.averageRate, 4));
    return lines << last;
}

} // namespace

class InterestTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void transcript_data()
    {
        QTest::addColumn<QStringList>("expected");
        const QStringList lines = QString::fromUtf8(testData("interest.txt")).split(u'\n');
        for (qsizetype i = 0; i < lines.size(); ++i) {
            if (!lines[i].startsWith(u"Calc"))
                continue;
            QStringList expected = {lines[i]};
            while (lines[i + 1].startsWith(u' '))
                expected += lines[++i];
            QTest::addRow("%s", qPrintable(expected.first())) << expected;
        }
    }
    void transcript()
    {
        QFETCH(const QStringList, expected);
        const QStringList lines =
            QStringList{expected.first()} + answer(Question(expected.first()));
        QCOMPARE(lines.join(u'\n'), expected.join(u'\n'));
    }

    void ratesOfDays()
    {
        const InterestRates rates(builtInRates(InterestKind::US));
        QVERIFY(!rates.RateForDate(PackDate(1990, 7, 10)));
        const InterestRates::Segment *before = rates.RateForDate(PackDate(2025, 5, 7));
        const InterestRates::Segment *after = rates.RateForDate(PackDate(2025, 5, 8));
        QCOMPARE(before->annual, 11.25);
        QCOMPARE(before->last, PackDate(2025, 5, 7));
        QCOMPARE(after->annual, 10.75);
        QCOMPARE(after->daily(), 0.0294521);
        QCOMPARE(rates.segments().back().last, MaxPackedDate());
    }

    void rowsOutOfOrderGiveTheSameRates()
    {
        const PackedDate spring = PackDate(2024, 3, 1);
        const PackedDate autumn = PackDate(2024, 9, 1);
        const InterestRates rates({{autumn, 5}, {spring, 9}, {0, 99}, {spring, 10}});
        QCOMPARE(rates.segments().size(), std::size_t(2));
        QCOMPARE(rates.RateForDate(spring)->annual, 10.0); // the later of two for one day
        QCOMPARE(rates.RateForDate(autumn)->annual, 5.0);
    }

    void daysAtARateOfZeroBearNone()
    {
        const InterestRates rates(
            {{PackDate(2021, 1, 1), 10}, {PackDate(2022, 1, 1), 0}, {PackDate(2023, 1, 1), 10}});
        const Interest interest =
            rates.CalcInterest(PackDate(2020, 12, 31), PackDate(2023, 12, 31), 1000);
        QCOMPARE(interest.total, 200.0);
        QCOMPARE(interest.days, 730);
        QCOMPARE(interest.rows.size(), std::size_t(2));
    }

    void missingDatesBearNoInterest()
    {
        const InterestRates rates(builtInRates(InterestKind::US));
        const PackedDate today = PackDate(2025, 6, 1);
        QCOMPARE(rates.CalcInterest(0, today, 1000).days, 0);
        QCOMPARE(rates.CalcInterest(today, 0, 1000).days, 0);
        QCOMPARE(rates.CalcInterest(MaxPackedDate(), MaxPackedDate(), 1000).days, 0);
        QCOMPARE(InterestRates().CalcInterest(PackDate(2024, 1, 1), today, 1000).days, 0);
    }

    void breaksAreMerged()
    {
        const auto day = [](int d) { return PackDate(2024, 1, d); };
        const Breaks breaks({{day(20), day(25)},
                             {day(31), PackDate(2024, 2, 3)},
                             {day(9), day(3)},   // swapped
                             {day(5), day(6)},   // within another
                             {day(10), day(12)}, // right after one
                             {day(26), day(30)},
                             {0, day(18)}});
        const std::vector<Breaks::Period> expected = {{day(3), day(12)},
                                                      {day(20), PackDate(2024, 2, 3)}};
        QCOMPARE(breaks.periods(), expected);
        QCOMPARE(breaks.ExcludedDays(day(12), day(21)), 3);
    }

    void taxInterest_data()
    {
        QTest::addColumn<PackedDate>("date");
        QTest::addColumn<double>("interest");
        QTest::addColumn<double>("expected");
        const PackedDate before = PackDate(2014, 1, 31);
        const PackedDate after = PackDate(2014, 2, 1);
        QTest::newRow("at the old minimum") << before << 6.60 << 0.0;
        QTest::newRow("above the old minimum") << before << 6.61 << 7.0;
        QTest::newRow("the minimum rises") << after << 6.61 << 0.0;
        QTest::newRow("at the minimum") << after << 8.70 << 0.0;
        QTest::newRow("a sum at the minimum") << after << 0.73 + 3.10 + 3.72 + 1.15 << 0.0;
        QTest::newRow("above the minimum") << after << 8.71 << 9.0;
        QTest::newRow("half a złoty up") << after << 10.50 << 11.0;
        QTest::newRow("less than half down") << after << 10.49 << 10.0;
    }
    void taxInterest()
    {
        QFETCH(const PackedDate, date);
        QFETCH(const double, interest);
        QTEST(RoundTaxInterest(date, interest), "expected");
    }
};

ADD_TESTS(InterestTest)

#include "interest_test.moc"
