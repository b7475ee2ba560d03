#include "harness/harness.h"
#include "sn/instalment_settlement.h"

#include <QMap>

using namespace Qt::StringLiterals;

namespace
{

/// A document of instalments.txt.
struct Case {
    _DokSN document;
    InstalmentRules rules = InstalmentRules::Sale;
    InstalmentRates rates;
    QStringList given; ///< its lines without the answers

    explicit Case(const QStringList &lines)
    {
        for (const QString &line : lines) {
            if (!line.startsWith(u' '))
                add(line);
        }
    }

    void add(const QString &line)
    {
        given += line;
        const QStringList words = line.split(u' ');
        const bool isMarked = words.contains(u"marked"_s);
        if (words[0] == u"owed") {
            Instalment &row = document.instalments.emplace_back();
            row.kwtN = words[1].toDouble();
            row.TerZ = TextToDate(words[2]);
            row.ZAZ = isMarked;
            if (!rules.computesCapitalInterest)
                row.odsKAP = words[3].toDouble();
        } else if (words[0] == u"paid") {
            InstalmentPayment &row = document.payments.emplace_back();
            row.kwtWpl = words[1].toDouble();
            row.dtWpl = TextToDate(words[2]);
            row.ZAZ = isMarked;
        } else {
            readTerms(words);
        }
    }

    void readTerms(const QStringList &words)
    {
        const QMap<QString, InstalmentRules> kinds = {
            {u"sale"_s, InstalmentRules::Sale},
            {u"levy"_s, InstalmentRules::Levy},
            {u"credit"_s, InstalmentRules::Credit},
            {u"credit-without-prepayment"_s, InstalmentRules::CreditWithoutPrepayment}};
        rules = kinds[words[0]];
        QMap<QString, QString> options;
        for (const QString &word : words)
            options[word.section(u'=', 0, 0)] = word.section(u'=', 1);
        document.header.DtUM = TextToDate(options[u"from"_s]);
        document.header.DtBr = TextToDate(options[u"on"_s]);
        document.header.WspPrc = options[u"percent"_s].toDouble();
        rates.capital = InterestRates::fixed(options[u"capital"_s].toDouble());
        rates.late = InterestRates::fixed(options[u"late"_s].toDouble());
        rates.onInstalments = options.contains(u"on-instalments"_s);
    }
};

QString amounts(std::initializer_list<double> values)
{
    QString text;
    for (const double value : values)
        text += QString::number(value, 'f', 2).rightJustified(9);
    return text;
}

QStringList answer(const Case &test)
{
    _DokSN document = test.document;
    for (const Instalment &row : document.instalments)
        document.header.kwtSR += row.kwtN;
    const InstalmentSettlement settled = settle(document, test.rules, test.rates);
    auto instalment = settled.document.instalments.begin();
    auto payment = settled.document.payments.begin();
    QStringList lines;
    for (const QString &line : test.given) {
        lines += line;
        if (line.startsWith(u"owed")) {
            const InstalmentResult &is = instalment->result;
            lines += u"   "_s + amounts({instalment->odsKAP}) + u" |"_s +
                     amounts({is.principalPaid, is.capitalInterestPaid, is.lateInterestPaid}) +
                     u" |"_s +
                     amounts({is.principalDue, is.capitalInterestDue, is.lateInterestDue}) +
                     u" |"_s + amounts({is.toPay});
            ++instalment;
        } else if (line.startsWith(u"paid")) {
            const InstalmentPaymentResult &is = payment->result;
            lines += u"   "_s + amounts({is.principal, is.capitalInterest, is.lateInterest}) +
                     u" |"_s + amounts({is.overpayment});
            ++payment;
        }
    }
    return lines;
}

} // namespace

class InstalmentSettlementTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void transcript_data()
    {
        QTest::addColumn<QStringList>("expected");
        QString title;
        for (const QString &part :
             QString::fromUtf8(testData("instalments.txt")).split(u"\n\n"_s)) {
            QStringList lines = part.split(u'\n', Qt::SkipEmptyParts);
            while (!lines.isEmpty() && lines[0].startsWith(u'#'))
                title = lines.takeFirst();
            if (!lines.isEmpty())
                QTest::addRow("%s", qPrintable(title)) << lines;
        }
    }
    void transcript()
    {
        QFETCH(const QStringList, expected);
        QCOMPARE(answer(Case(expected)).join(u'\n'), expected.join(u'\n'));
    }

    /// The interest on the capital has a table of its own.
    void tellsDaysWithoutARate()
    {
        _DokSN document;
        document.header.kwtSR = 1000;
        document.header.DtBr = PackDate(2004, 5, 17);
        document.instalments.resize(1);
        document.instalments[0].kwtN = 1000;
        document.instalments[0].TerZ = PackDate(2001, 6, 30);
        const PackedDate firstRate = PackDate(2001, 3, 1);
        const InstalmentRates rates = {.late = InterestRates::fixed(10),
                                       .capital = InterestRates({{firstRate, 20}})};
        for (const auto &[begin, told] :
             {std::pair(PackDate(2000, 1, 31), firstRate), {firstRate, PackedDate(0)}}) {
            document.header.DtUM = begin;
            QCOMPARE(settle(document, InstalmentRules::Sale, rates).withoutRate.before, told);
        }
    }
};

ADD_TESTS(InstalmentSettlementTest)
#include "instalment_settlement_test.moc"
