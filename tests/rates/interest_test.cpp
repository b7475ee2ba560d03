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
};

ADD_TESTS(InterestTest)

#include "interest_test.moc"
