#include "credit/instalment_plan.h"
#include "harness/harness.h"

#include <QMap>

#include <numeric>

using namespace Qt::StringLiterals;

namespace
{

/// A question of schedules.txt:
/// "equal months monthly 12000 rate=12 from=2024.01.15 first=2024.02.15 count=12 summary".
struct Question {
    CreditTerms terms;
    std::vector<RateRow> rates;
    bool isSummary = false;

    explicit Question(const QString &line)
    {
        const QStringList words = line.split(u' ');
        QMap<QString, QString> options;
        for (const QString &word : words)
            options[word.section(u'=', 0, 0)] = word.section(u'=', 1);
        const QStringList kinds = {u"equal"_s, u"decreasing"_s, u"increasing"_s};
        const QStringList frequencies = {u"monthly"_s,       u"month-ends"_s, u"quarterly"_s,
                                         u"quarter-ends"_s,  u"yearly"_s,     u"half-yearly"_s,
                                         u"half-year-ends"_s};
        terms.instalmentKind = InstalmentKind(kinds.indexOf(words[0]) + 1);
        terms.byMonths = words[1] == u"months";
        terms.CzRat = int(frequencies.indexOf(words[2])) + 1;
        terms.amounts.UKRED = words[3].toDouble();
        terms.DtUM = TextToDate(options[u"from"_s]);
        terms.DtPR = TextToDate(options[u"first"_s]);
        terms.lbR = options[u"count"_s].toInt();
        terms.kwtRR = options[u"wanted"_s].toDouble();
        terms.MrPrc = options[u"margin"_s].toDouble();
        isSummary = options.contains(u"summary"_s);
        for (const QString &rate : options[u"rate"_s].split(u',')) {
            if (rate.contains(u':')) {
                terms.interestKind = InterestKind::UZ;
                rates.push_back(
                    {TextToDate(rate.section(u':', 0, 0)), rate.section(u':', 1).toDouble()});
            } else {
                rates.push_back({PackDate(1927, 1, 1), rate.toDouble()});
            }
        }
    }
};

QString number(double value, int width = 0)
{
    return QString::number(value, 'f', 2).rightJustified(width);
}

QStringList answer(const Question &question)
{
    const CreditPlan plan = planInstalments(question.terms, InterestRates(question.rates));
    QStringList lines;
    double interest = 0;
    for (const CreditInstalment &row : plan.rows) {
        interest += row.kwtRODS;
        if (!question.isSummary)
            lines += u"    "_s + DateToText(row.TerS) + number(row.kwtRNG, 12) +
                     number(row.kwtRODS, 11) + number(row.kwtNGODS, 12) + number(row.kwtNCK, 13);
    }
    lines += u"    interest "_s + number(interest);
    if (question.terms.instalmentKind == InstalmentKind::Equal)
        lines.last() += u", instalment %1, last %2"_s.arg(number(plan.instalment),
                                                          number(plan.rows.back().kwtNGODS));
    return lines;
}

} // namespace

class InstalmentPlanTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void transcript_data()
    {
        QTest::addColumn<QStringList>("expected");
        const QStringList lines = QString::fromUtf8(testData("schedules.txt")).split(u'\n');
        for (qsizetype i = 0; i < lines.size(); ++i) {
            if (lines[i].isEmpty() || lines[i].startsWith(u'#'))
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

    void basisOfInterest_data()
    {
        QTest::addColumn<QString>("question");
        QTest::addColumn<QString>("text");
        QTest::newRow("months") << u"equal months monthly 60000 rate=8 from=2024.05.31 "
                                   "first=2024.07.05 count=24"_s
                                << u"   8,00% (2mc)   60 000,00"_s;
        QTest::newRow("days") << u"equal days monthly 1000 rate=8 from=2023.12.16 "
                                 "first=2024.01.15 count=24"_s
                              << u"   8,00% (30[16+14]       )    1 000,00"_s;
    }
    void basisOfInterest()
    {
        QFETCH(const QString, question);
        const Question credit(question);
        QTEST(planInstalments(credit.terms, InterestRates(credit.rates)).rows[0].POPRC, "text");
    }

    void withoutRatesOrDates_data()
    {
        QTest::addColumn<QString>("question");
        QTest::addColumn<int>("rows");
        const QString credit = u" 1000 from=2024.01.15 first=2024.02.15 "_s;
        QTest::newRow("rates begin too late")
            << u"equal months monthly"_s + credit + u"count=12 rate=2024.05.15:8"_s << 8;
        QTest::newRow("no dates after 2054")
            << u"equal months yearly"_s + credit + u"count=99 rate=8"_s << 31;
        QTest::newRow("no instalments") << u"decreasing days monthly"_s + credit + u"rate=8"_s << 0;
    }
    void withoutRatesOrDates()
    {
        QFETCH(const QString, question);
        const Question credit(question);
        const CreditPlan plan = planInstalments(credit.terms, InterestRates(credit.rates));
        QTEST(int(plan.rows.size()), "rows");
    }
};

ADD_TESTS(InstalmentPlanTest)
#include "instalment_plan_test.moc"
