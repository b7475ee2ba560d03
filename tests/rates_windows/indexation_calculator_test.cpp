#include "calculator_trial.h"
#include "rates/windows/calculation_history.h"
#include "rates/windows/indexation_calculator.h"

using namespace Qt::StringLiterals;

class IndexationCalculatorTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        trial_ = std::make_unique<CalculatorTrial>();
        calculator_ = std::make_unique<TFYRT_C2>(trial_->services, trial_->tables);
        trial_->open(*calculator_);
    }
    void cleanup()
    {
        calculator_.reset();
        trial_.reset();
    }

    void showsTheAmountInLaterMoney()
    {
        trial_->enter({u"1000"_s, u"2014.01.12"_s, u"2013.10.16"_s});
        QCOMPARE(trial_->shown("LabKom"), u"Kwota zwaloryzowana:  999,00"_s);
        QCOMPARE(trial_->shown("LabLDni"), u"2 miesiące"_s);
        QCOMPARE(trial_->shown("LabWskGUS"), u"99,899800"_s);
        QCOMPARE(trial_->shown("LabWalor"), u"-1,00"_s);
        QCOMPARE(trial_->shown("LabErr"), QString());

        trial_->click("SBtnAddHist");
        QCOMPARE(calculator_->findChild<CalculationHistory *>()->report().join(u'\n') + u'\n',
                 QString::fromUtf8(testData("indexation_history.txt")));
    }

    void saysWhatIsWrong_data()
    {
        QTest::addColumn<QStringList>("typed"); ///< amount, end, beginning
        QTest::addColumn<QString>("error");
        QTest::addColumn<bool>("computes");
        QTest::newRow("no amount") << QStringList{u"0"_s} << u"Niepoprawna kwota"_s << false;
        QTest::newRow("no date") << QStringList{u"100"_s, u"2024.13.01"_s}
                                 << u"Niepoprawna data 2"_s << false;
        QTest::newRow("before the first index")
            << QStringList{u"100"_s, u"2024.05.17"_s, u"1988.12.31"_s} << u"Niepoprawna data 1"_s
            << false;
        QTest::newRow("begins tomorrow") << QStringList{u"100"_s, u"2025.05.17"_s, u"2024.05.18"_s}
                                         << u"Niepoprawna data 1"_s << false;
        QTest::newRow("ends too early")
            << QStringList{u"100"_s, u"1980.12.31"_s} << u"Niepoprawna data 2"_s << false;
        QTest::newRow("no index yet") << QStringList{u"100"_s, u"2025.08.17"_s}
                                      << u"? - brak wskaźnika w tabeli GUS"_s << true;
    }

    void saysWhatIsWrong()
    {
        QFETCH(QStringList, typed);
        trial_->enter({u"100"_s, u"x"_s, u"x-100"_s});
        QVERIFY(!trial_->shown("LabKom").isEmpty());
        trial_->enter(typed);
        QTEST(trial_->shown("LabErr"), "error");
        QTEST(!trial_->shown("LabKom").isEmpty(), "computes");
    }

private:
    std::unique_ptr<CalculatorTrial> trial_;
    std::unique_ptr<TFYRT_C2> calculator_;
};

ADD_TESTS(IndexationCalculatorTest)

#include "indexation_calculator_test.moc"
