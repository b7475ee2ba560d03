// What the calculator offers, by the state of its document.
#include "attachments/sample_document.h"
#include "attachments/windows/attachment_command_state.h"
#include "harness/harness.h"
#include "rn/windows/rn_command_state.h"

using namespace Qt::StringLiterals;

static CommandStates statesOf(const RnSituation &situation)
{
    CommandStates states = commandStates(situation);
    states.merge(attachmentStates(situation));
    return states;
}

class CommandStateTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void states_data()
    {
        using Change = std::function<void(_DokRN1 &, RnSituation &)>;
        QTest::addColumn<Change>("change");   // of an empty document that was never calculated
        QTest::addColumn<QString>("enabled"); // commands that are so then, and only then
        QTest::addColumn<QString>("disabled");
        QTest::addColumn<QString>("caption"); // "command: text"

        const _DokRN1 sample = sampleDocument();
        const QString cards =
            u"TMIDispKRN TMIPrintKRN MenuItem4 TmiDispRozlW TMIPrintRozlW MenuItem3 "
            "SBtnPrintTN SBtnPrintTW"_s;
        const QString results = cards + u" TMIDispRN TMIPrintRN MenuItem13 TBtnDispRDok"_s;
        QTest::newRow("calculated")
            << Change([](_DokRN1 &, RnSituation &is) { is.result = ResultState::Current; })
            << results << QString() << QString();
        QTest::newRow("civil law, calculated")
            << Change([](_DokRN1 &, RnSituation &is) {
                   is.result = ResultState::Current;
                   is.code.funds = FundMode::CP;
               })
            << results + u" TBtnDec"_s
            << u"AcMkDUZ AcMkHR AcMkDecHR AcMkTYT AcTYT AcMkTW1V7 "
               "AcTW1V7 AcMkTW1V7D AcMkZTW1V7"_s
            << u"TBtnDec: Nota odsetkowa"_s;
        QTest::newRow("a schedule, calculated") << Change([](_DokRN1 &, RnSituation &is) {
            is.result = ResultState::Current;
            is.code.schedule = true;
        }) << cards + u" TBtnHR AcKorHR AcDelHR TMIInsWplHR"_s
                                                << u"AcMkDUZ AcMkHR TMIWidokOdp TMIWidokZwroty"_s
                                                << QString();
        QTest::newRow("saved") << Change([](_DokRN1 &, RnSituation &is) { is.hasFile = true; })
                               << QString() << u"SBtnHarmonogram"_s << QString();
        QTest::newRow("with breaks")
            << Change([](_DokRN1 &, RnSituation &is) { is.hasBreaks = true; }) << u"TBtnLOP"_s
            << QString() << QString();
        QTest::newRow("debtor") << Change([sample](_DokRN1 &document, RnSituation &) {
            document.debtor = sample.debtor;
        }) << u"TBtnPlt AcDelPlt"_s
                                << QString()
                                << u"AcPlt: Edycja danych zobowiązanego: Jan Kowalski"_s;
        QTest::newRow("reminder") << Change([sample](_DokRN1 &document, RnSituation &) {
            document.reminder = sample.reminder;
        }) << u"TBtnUPO AcDelUpo ACDispUPO AcPrintUPO AcPotwUPO"_s
                                  << u"ACMkUPO"_s << u"TMIUpo: UPOMNIENIE   2024.03.05"_s;
        QTest::newRow("payment demand") << Change([sample](_DokRN1 &document, RnSituation &is) {
            document.reminder = sample.reminder;
            is.code.funds = FundMode::CP;
        }) << u"TBtnUPO AcDelUpo ACDispUPO AcPrintUPO AcPotwUPO TBtnDec"_s
                                        << u"ACMkUPO AcMkDUZ AcMkHR AcMkDecHR AcMkTYT AcTYT "
                                           "AcMkTW1V7 AcTW1V7 AcMkTW1V7D AcMkZTW1V7"_s
                                        << u"TMIUpo: WEZWANIE DO ZAPŁATY   2024.03.05"_s;
        QTest::newRow("reminder, delivered")
            << Change([sample](_DokRN1 &document, RnSituation &) {
                   document.reminder = sample.reminder;
                   document.reminder.setDeliveryDate(PackDate(2024, 3, 12));
               })
            << u"TBtnUPO AcDelUpo ACDispUPO AcPrintUPO AcDelPotwUPO"_s << u"ACMkUPO"_s
            << u"TMIUpo: UPOMNIENIE   2024.03.05  Potw.: 2024.03.12"_s;
        QTest::newRow("liability decision")
            << Change([sample](_DokRN1 &document, RnSituation &is) {
                   document.decision = sample.decision;
                   is.decision = u"DECYZJA ustalająca zobowiązanie"_s;
               })
            << u"TBtnDec AcDispDecUZ AcPrintDecUZ AcDelDecUZ"_s << u"AcMkDUZ"_s
            << u"TMIDecUZ: DECYZJA ustalająca zobowiązanie   2024.02.01"_s;
        QTest::newRow("schedule") << Change([sample](_DokRN1 &document, RnSituation &) {
            document.schedule = sample.schedule;
            document.schedule.DeleteDecision();
            document.instalments = sample.instalments;
        }) << u"TBtnHR AcDelHR TMIInsWplHR AcDispHR AcKorHR AcPrintHR AcEditHR TMiDecHR"_s
                                  << u"AcMkHR"_s
                                  << u"TMIRaty: HARMONOGRAM spłaty: (2024.06.01 - 2024.07.01)"_s;
        QTest::newRow("schedule without its instalments")
            << Change([sample](_DokRN1 &document, RnSituation &) {
                   document.schedule = sample.schedule;
               })
            << u"TBtnHR AcDelHR TMIInsWplHR AcDispHR AcKorHR AcDelDecHR AcEditDecHR"_s
            << u"AcMkHR AcMkDecHR"_s
            << u"TMiDecHR: Decyzja rozłożenia spłaty zadłużenia na raty: 2024.06.01"_s;
        QTest::newRow("title") << Change([sample](_DokRN1 &document, RnSituation &) {
            document.title = sample.title;
        }) << u"TBtnTyt AcDelTyt AcAktTYT"_s
                               << u"AcMkTYT"_s << QString();
        QTest::newRow("TW-1") << Change([sample](_DokRN1 &document, RnSituation &) {
            document.titles = sample.titles;
        }) << u"TBtnTyt TMITW1Br AcAktTW1 AcDelTW1 TMIAktTW1"_s
                              << QString() << u"TMITW1Br: TW-1(7) Nr T/1 z dnia 17.05.2024"_s;
        QTest::newRow("TW-1, approved") << Change([sample](_DokRN1 &document, RnSituation &) {
            document.titles = sample.titles;
            document.titles.LastMainTitle()->StatusSet.dates.DtZatw = 1;
        }) << u"TBtnTyt TMITW1Br AcAktTW1 AcDelTW1 TMiMk_Zaw"_s
                                        << QString() << QString();
        QTest::newRow("TW-1, typed and approved")
            << Change([sample](_DokRN1 &document, RnSituation &) {
                   document.titles = sample.titles;
                   document.titles.LastMainTitle()->mark(TitleMark::ManualNal);
                   document.titles.LastMainTitle()->StatusSet.dates.DtZatw = 1;
               })
            << u"TBtnTyt TMITW1Br AcAktTW1 AcDelTW1 TMiMk_Zaw"_s << QString() << QString();
    }
    void states()
    {
        using Change = std::function<void(_DokRN1 &, RnSituation &)>;
        QFETCH(const Change, change);
        QFETCH(const QString, enabled);
        QFETCH(const QString, disabled);
        QFETCH(const QString, caption);
        _DokRN1 document;
        RnSituation is = {.document = document};
        const CommandStates before = statesOf(is);
        change(document, is);
        const CommandStates after = statesOf(is);

        QStringList nowEnabled;
        QStringList nowDisabled;
        for (const auto &[name, state] : after) {
            if (state.isEnabled != before.at(name).isEnabled)
                (state.isEnabled ? nowEnabled : nowDisabled) += name;
        }
        const auto sorted = [](const QString &names) {
            QStringList list = names.split(u' ', Qt::SkipEmptyParts);
            list.sort();
            return list;
        };
        QCOMPARE(nowEnabled, sorted(enabled));
        QCOMPARE(nowDisabled, sorted(disabled));
        if (!caption.isEmpty())
            QCOMPARE(after.at(caption.section(u": "_s, 0, 0)).text, caption.section(u": "_s, 1));
    }

    /// But what a document has is within reach.
    void civilLawKnowsNoSchedules()
    {
        _DokRN1 document;
        RnSituation is = {.document = document};
        is.code.funds = FundMode::CP;
        for (const bool isThere : {false, true}) {
            if (isThere)
                document = sampleDocument();
            for (const char16_t *menu : {u"TMIDecUZ", u"TMIRaty", u"TMITyt", u"TMITW1"})
                QCOMPARE(statesOf(is).at(QString::fromUtf16(menu)).isVisible, isThere);
        }
    }

    void anIncompleteScheduleIsSaid()
    {
        _DokRN1 document;
        QVERIFY(!statesOf({.document = document}).at(u"TMIHRNonComplet"_s).isVisible);
        document.instalments = sampleDocument().instalments;
        QVERIFY(statesOf({.document = document}).at(u"TMIHRNonComplet"_s).isVisible);
    }
};

ADD_TESTS(CommandStateTest)
#include "command_state_test.moc"
