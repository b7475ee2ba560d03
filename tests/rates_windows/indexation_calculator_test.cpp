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
        QCOMPARE(hindrances(*calculator_), QString());
        trial_->enter({u"1000"_s, u"2014.01.12"_s, u"2013.10.16"_s});
        QCOMPARE(trial_->shown("LabKom"), u"Kwota zwaloryzowana:  999,00"_s);
        QCOMPARE(trial_->shown("LabLDni"), u"2 miesiące"_s);
        QCOMPARE(trial_->shown("LabWskGUS"), u"99,899800"_s);
        QCOMPARE(trial_->shown("LabWalor"), u"-1,00"_s);
        QCOMPARE(trial_->shown("LabErr"), QString());

        trial_->click("SBtnAddHist");
        QCOMPARE(partOf<CalculationHistory>(*calculator_)->report().join(u'\n') + u'\n',
                 QString::fromUtf8(testData("indexation_history.txt")));
    }

    void saysWhatIsWrong_data()
    {
        QTest::addColumn<QStringList>("typed"); ///< amount, end, beginning
        QTest::addColumn<QString>("error");
        QTest::addColumn<QString>("result");
        QTest::newRow("no amount") << QStringList{u"0"_s} << u"Niepoprawna kwota"_s << QString();
        QTest::newRow("no date") << QStringList{u"100"_s, u"2024.13.01"_s}
                                 << u"Niepoprawna data 2"_s << QString();
        QTest::newRow("before the first index")
            << QStringList{u"100"_s, u"2024.05.17"_s, u"1988.12.31"_s} << u"Niepoprawna data 1"_s
            << QString();
        QTest::newRow("begins tomorrow") << QStringList{u"100"_s, u"2025.05.17"_s, u"2024.05.18"_s}
                                         << u"Niepoprawna data 1"_s << QString();
        QTest::newRow("ends too early")
            << QStringList{u"100"_s, u"1980.12.31"_s} << u"Niepoprawna data 2"_s << QString();
        QTest::newRow("ends before it begins")
            << QStringList{u"100"_s, u"2010.01.01"_s, u"2011.01.01"_s} << QString() << QString();
        QTest::newRow("no index yet")
            << QStringList{u"100"_s, u"2050.08.17"_s} << u"? - brak wskaźnika w tabeli GUS"_s
            << u"Kwota zwaloryzowana:  "_s;
    }

    void saysWhatIsWrong()
    {
        QFETCH(QStringList, typed);
        trial_->enter({u"100"_s, u"x"_s, u"x-100"_s});
        QVERIFY(!trial_->shown("LabKom").isEmpty());
        trial_->enter(typed);
        QTEST(trial_->shown("LabErr"), "error");
        QFETCH(const QString, result);
        QVERIFY(trial_->shown("LabKom").startsWith(result));
        QCOMPARE(trial_->shown("LabKom").isEmpty(), result.isEmpty());
    }

    /// A new index comes in while the window is open.
    void followsTheTable()
    {
        trial_->enter({u"1000"_s, u"2014.01.12"_s, u"2013.10.16"_s});
        trial_->write(u"GUSMWCTU.tbs"_s, "GUSMWCTU|1|Wskaźniki|\r\n{rok|Rok|4 XB}\r\n"
                                         "{m11|XI|5 F 1}\r\n{m12|XII|5 F 1}\r\n"
                                         "2013|150.0|200.0|\r\n");
        QCOMPARE(trial_->tables.Load(trial_->table(u"GUSMWCTU")), QStringList());
        QCOMPARE(trial_->shown("LabKom"), u"Kwota zwaloryzowana:  3 000,00"_s);
    }

private:
    std::unique_ptr<CalculatorTrial> trial_;
    std::unique_ptr<TFYRT_C2> calculator_;
};

ADD_TESTS(IndexationCalculatorTest)

#include "indexation_calculator_test.moc"
