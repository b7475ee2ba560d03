#include "core/amount_words.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class AmountWordsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void amountsAreSpelled_data()
    {
        QTest::addColumn<double>("amount");
        QTest::addColumn<QString>("words");
        const auto row = [](double amount, const QString &words) {
            QTest::addRow("%.2f", amount) << amount << words;
        };
        row(0, u"zero *00/100"_s);
        row(0.4, u"zero *40/100"_s);
        row(0.995, u"jeden *00/100"_s);
        row(10, u"dziesięć *00/100"_s);
        row(12.07, u"dwanaście *07/100"_s);
        row(1234.5, u"jeden tysiąc dwieście trzydzieści cztery *50/100"_s);
        row(21'000, u"dwadzieścia jeden tysięcy *00/100"_s);
        row(22'000, u"dwadzieścia dwa tysiące *00/100"_s);
        row(112'000, u"sto dwanaście tysięcy *00/100"_s);
        row(1'000'000, u"jeden milion *00/100"_s);
        row(5'002'000'019, u"pięć miliardów dwa miliony dziewiętnaście *00/100"_s);
        row(999'999'999'999.99,
            u"dziewięćset dziewięćdziesiąt dziewięć miliardów dziewięćset dziewięćdziesiąt "
            u"dziewięć milionów "
            u"dziewięćset dziewięćdziesiąt dziewięć tysięcy dziewięćset dziewięćdziesiąt dziewięć *99/100"_s);
        row(1'000'000'000'000, QString());
        row(-0.4, QString());
        row(-5, QString());
    }

    void amountsAreSpelled()
    {
        QFETCH(double, amount);
        QTEST(AmountInWords(amount), "words");
    }
};

ADD_TESTS(AmountWordsTest)
#include "amount_words_test.moc"
