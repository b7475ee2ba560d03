// The calculator of unduly paid benefits: what it does otherwise than the one for all receivables.
#include "attachments/document_texts.h"
#include "attachments/rn_document_file.h"
#include "harness/for_everyone.h"
#include "harness/modal_windows.h"
#include "rn/receivables_trial.h"
#include "rnp/windows/benefits_calculator.h"
#include "toolkit/parameter_dialog.h"

#include <QMenu>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTimer>

using namespace Qt::StringLiterals;

class BenefitsCalculatorTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ReceivablesTrial> trial_;

    ReceivablesTrial &user() { return *trial_; }
    ScriptedPrompter &prompter() { return user().program.prompter; }
    QString path(const QString &name) { return user().program.folder.filePath(name); }
    QString code() { return user().part<QLabel>("LabKWF")->text().remove(u"KWF: "_s); }

private Q_SLOTS:
    void init()
    {
        trial_ = std::make_unique<ReceivablesTrial>();
        user().open<TFYRT_RNP>();
    }
    void cleanup() { trial_.reset(); }

    void everyoneCanUseIt() { QCOMPARE(hindrances(*user().window), QString()); }

    void aClerksDay()
    {
        user().give("TMIWidokNPSR");
        user().typeRows("TabN", {u"95|2016.01.29|styczeń"_s, u"95|2016.02.29|luty"_s,
                                 u"11,60|2016.03.10|<KU>"_s});
        user().typeRows("TabW", {u"50|2016.04.15|<NZO>"_s}); // pays the costs first
        user().typeHeader(u"Nowak"_s, u"2017.04.05"_s);
        user().calculate();
        QVERIFY(user().window->result());
        QCOMPARE(user().cell("TabW", "kwtWplNPB", 1), u"11,60"_s);
        QVERIFY2(user().status().startsWith(u".. na: 2017.04.05 : Do zapłaty: "_s),
                 qPrintable(user().status()));

        const QStringList results = user().results();
        prompter().files = {path(u"nowak.vyc"_s)};
        user().give("TMISaveAsDokTxt");
        user().open<TFYRT_RNP>();
        QCOMPARE(code(), u"US1K03"_s);
        user().calculate();
        QCOMPARE(user().results(), results);
        QVERIFY(user().window->OpenFromIndex(path(u"nowak.vyc"_s)));
        QVERIFY(prompter().questions.isEmpty());
    }

    /// A reminder names the benefits and their months.
    void remindsOfBenefits()
    {
        InitDocTextTemplates(user().tables);
        user().give("TMIWidokNPSR");
        user().typeRows("TabN", {u"95|2016.01.29|styczeń"_s, u"95|2016.02.29|luty"_s});
        user().typeHeader(u"Nowak"_s, u"2017.04.05"_s);
        user().calculate();
        user().window->attachments().debtor.fields.ReadValuesLine(
            u"Imie|Ewa|Naz|Nowak|Mst|Opole|Ul|Krótka|Dom|1|");
        prompter().answers = {{2}, {2}, {2}}; // who writes is typed later
        QString shown;
        ModalWindows windows;
        windows.expect(
            {[](QDialog &terms) { dynamic_cast<TFRPAR1 &>(terms).ButWykonaj->click(); },
             [&](QDialog &viewer) { shown = partOf<QPlainTextEdit>(viewer)->toPlainText(); }});
        user().give("ACMkUPO");
        QVERIFY(windows.areDone());
        const QString benefit = BenefitKindName(BenefitKind::NPSR, user().tables);
        QVERIFY(!benefit.isEmpty());
        QVERIFY2(shown.contains(u"| 2 | "_s + benefit.left(20)) && shown.contains(u" 2016.02 "_s),
                 qPrintable(shown));
    }

    void documentsOfOtherCodesAreOpenedAfterAQuestion_data()
    {
        QTest::addColumn<QString>("shown");
        QTest::newRow("US1KC7") << u"US1KC7"_s;
        QTest::newRow("US1H02") << u"US1H02"_s;
        QTest::newRow("KL1K03") << u"US1K03"_s;
        QTest::newRow("US3K03") << u"US1K03"_s;
        QTest::newRow("US1K50") << u"US1K40"_s; // the maintenance fund, with write-offs
        QTest::newRow("US4K20") << u"US1K00"_s;
    }
    void documentsOfOtherCodesAreOpenedAfterAQuestion()
    {
        QFETCH(const QString, shown);
        const QString own = QString::fromLatin1(QTest::currentDataTag());
        _DokRN1 document;
        document.showsInstalments = own[3] == u'H';
        document.shown().header.KWF = own;
        document.shown().receivables.resize(1);
        document.shown().receivables[0].kwtN = 100;
        QCOMPARE(SaveToFile(document, path(u"a.vyc"_s)), QString());

        const bool isOther = own != shown;
        QCOMPARE(user().window->OpenFromIndex(path(u"a.vyc"_s)), !isOther);
        QCOMPARE(prompter().questions.size(), isOther ? 1 : 0);
        if (isOther) {
            QCOMPARE(code(), u"US1K00"_s);
            prompter().answers = {{1, {}}};
            QVERIFY(user().window->OpenFromIndex(path(u"a.vyc"_s)));
            QCOMPARE(user().part<QLabel>("LabIdentDok")->text(), u"...nowy NP"_s);
        }
        QCOMPARE(code(), shown);
        QCOMPARE(user().rows("TabN", {u"kwtN"_s}), QStringList{u"100,00"_s});
    }

    /// In the other calculator benefits are due on any day.
    void aDueDateOnASaturdayIsMoved()
    {
        user().give("TMIWidokNPSR");
        user().give("TMIAutoChangeTerz");
        user().typeRows("TabN", {u"95|2024.05.11|"_s});
        QCOMPARE(user().cell("TabN", "TerZ", 1), u"2024.05.13"_s);
    }

    void theExampleHasItsAttachments()
    {
        QTimer::singleShot(0, user().window.get(),
                           [] { QApplication::activeModalWidget()->close(); }); // its help
        user().give("TMIPrzyklad");
        QCOMPARE(user().status(), u"Pobrano dokument przykładowy NP - SR"_s);
        QVERIFY(user().action("AcPrintUPO")->isEnabled());
        QVERIFY(user().action("AcPrintDecUZ")->isEnabled());
        QCOMPARE(user().part<QMenu>("TMITW1Br")->title(),
                 u"TW-1(3) Nr SR/1708/001 z dnia 01.08.2017"_s);
        const _TW1 *title = user().window->attachments().titles.LastMainTitle();
        QCOMPARE(title->CalcSummary().total, 475.0);
        QCOMPARE(title->CalcSummary().reminderCosts, 11.6);
        user().calculate();
        QVERIFY2(user().status().contains(u"Do zapłaty: 0,00 zł"_s), qPrintable(user().status()));
        QVERIFY(!user().window->attachments().sources.empty()); // as after opening its file
    }

    void sevenViewsShareTheirCommands()
    {
        QStringList codes;
        for (const RnView &view : benefitViews()) {
            user().give(qPrintable(view.menuItem.toString()));
            codes += code();
        }
        QCOMPARE(codes.join(u' '), u"US1K00 US1K02 US1K03 US1K04 US1K05 US1K06 US1K07"_s);
    }
};

ADD_TESTS(BenefitsCalculatorTest)
#include "benefits_calculator_test.moc"
