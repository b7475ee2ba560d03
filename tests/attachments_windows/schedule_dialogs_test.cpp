#include "attachments/liability_decision.h"
#include "attachments/windows/schedule_dialogs.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/modal_windows.h"
#include "harness/test_services.h"
#include "print/windows/report_edit.h"
#include "rates/rate_table.h"
#include "rn/rn_document.h"
#include "rn/settlement.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

using namespace Qt::StringLiterals;

class ScheduleDialogsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase() { rates_.SetFixedRate(13); }
    void init();

    void freeSchedule();
    void amountAndNumberFollow();
    void amountOfEachType();
    void refuses_data();
    void refuses();
    void refusesInstalmentsThatNeverRepay();
    void asksAgainAfterNo();
    void correctsSchedule();
    void decision();
    void refusesDecision_data();
    void refusesDecision();

private:
    using Work = ModalWindows::Work;

    void inWindows(const std::vector<Work> &works) { windows_.expect(works); }
    /// What the user does in the dialog of the terms, or of the decision.
    static Work typing(const std::function<void(TFRPAR1 &)> &work)
    {
        return [work](QDialog &window) { work(dynamic_cast<TFRPAR1 &>(window)); };
    }
    static void type(const QStringList &texts)
    {
        for (const QString &text : texts)
            typeOver(text + u'\n');
    }
    static void type(TFRPAR1 &dialog, int field, const QString &text)
    {
        dialog.Panel->FocusField(field);
        type({text});
    }
    static QString shown(const TFRPAR1 &dialog, int field)
    {
        return qobject_cast<QLineEdit *>(dialog.Panel->input(field))->text();
    }
    static void ignore(QDialog &) {}
    QString helpOf(TFRPAR1 &dialog)
    {
        dialog.ButPomoc->click();
        const Question help = program_.prompter.questions.takeLast();
        return help.caption.trimmed() + u'\n' + help.text;
    }

    enum Field { Type = 1, Name, Start, Principal, Interest, Costs, First, Amount, Number };

    /// 975.00 since October 2009, with 59.40 interest and 11.60 costs.
    ScheduleTerms debt_;
    TestServices program_;
    _tabela_odsetek rates_{InterestKind::UM};
    ScheduleOwner owner_{program_.services};
    ScheduledDebt typedDebt() const { return {{}, rates_}; }
    ModalWindows windows_;
};

void ScheduleDialogsTest::init()
{
    debt_ = {.NazDok = u"Kowalski Jan"_s,
             .DtPSZ = PackDate(2009, 10, 10),
             .KwtNG = 975,
             .OdsP = 59.4,
             .KwtKU = 11.6,
             .dtPR = PackDate(2009, 11, 1)};
    program_.prompter.answers.clear();
    program_.prompter.questions.clear();
}

/// Typed from the name to the last field, without a mouse.
void ScheduleDialogsTest::freeSchedule()
{
    _HR schedule;
    TypedTerms typed;
    inWindows({typing([this](TFRPAR1 &dialog) {
                   QVERIFY(helpOf(dialog).startsWith(u"VELT-YRT   Harmonogram spłaty zadł"));
                   type({u"kowalski Jan"_s,
                         u"2009.10.10"_s,
                         u"975"_s,
                         u"59,4"_s,
                         u"11,6"_s,
                         u"2009.11.01"_s,
                         {},
                         u"4"_s});
                   QCOMPARE(shown(dialog, Amount), u"267,00"_s);
                   QCOMPARE(QApplication::focusWidget(), dialog.ButWykonaj);
                   press(Qt::Key_Return, dialog.ButWykonaj);
               }),
               [](QDialog &viewer) {
                   const QStringList lines = partOf<ReportEdit>(viewer)->lines();
                   QCOMPARE(lines.join(u'\n') + u'\n',
                            QString::fromUtf8(testData("schedule_report.txt")));
               }});
    QVERIFY(MakeSchedule(schedule, typed, typedDebt(), rates_.name(), owner_));
    QCOMPARE(schedule.rows.size(), size_t(4));
    QCOMPARE(schedule.terms.NazDok, u"Kowalski Jan"_s);
}

void ScheduleDialogsTest::amountAndNumberFollow()
{
    _HR schedule;
    TypedTerms typed{debt_};
    inWindows({typing([](TFRPAR1 &dialog) {
        type(dialog, Amount, u"300"_s);
        type(dialog, Number, {});
        QCOMPARE(shown(dialog, Number), u"4"_s);
        type(dialog, Principal, u"1975"_s);
        QCOMPARE(shown(dialog, Number), u"8"_s);
        type(dialog, Amount, {});
        QCOMPARE(shown(dialog, Amount), u"267,00"_s);
        type(dialog, Number, u"4"_s);
        QCOMPARE(shown(dialog, Amount), u"522,00"_s);
        type(dialog, Number, u"999"_s);
        QVERIFY(dialog.StatusLine->text().contains(u"Nie można wyznaczyć kwoty raty"));
        QCOMPARE(QApplication::focusWidget(), dialog.Panel->input(Number));
        type({u"4"_s});
        type(dialog, Amount, u"500"_s);
        type(dialog, Principal, u"975"_s);
        QCOMPARE(shown(dialog, Amount), u"500,00"_s);
        QCOMPARE(shown(dialog, Number), u"4"_s);
        qobject_cast<QLineEdit *>(dialog.Panel->input(Amount))->setText(u"5OO"_s);
        type(dialog, Number, u"3"_s);
        QCOMPARE(shown(dialog, Amount), u"5OO"_s); // waits to be mended
        type(dialog, Amount, u"500"_s);
    })});
    QVERIFY(!MakeSchedule(schedule, typed, typedDebt(), rates_.name(), owner_));
    QVERIFY(!schedule.HasRows());
    QCOMPARE(typed.terms.kwtRF, 500.0); // the next dialog begins with it
}

void ScheduleDialogsTest::amountOfEachType()
{
    _HR schedule;
    TypedTerms typed{debt_};
    inWindows({typing([](TFRPAR1 &dialog) {
                   const auto hasCaption = [&](const QString &text) {
                       const auto labels = dialog.Panel->findChildren<QLabel *>();
                       return std::ranges::any_of(
                           labels, [&](QLabel *label) { return label->text() == text; });
                   };
                   type(dialog, Amount, u"300"_s);
                   QVERIFY(hasCaption(u"Całkowita kwota raty:"_s));
                   dialog.Panel->FocusField(Type);
                   press(Qt::Key_Space, dialog.Panel->input(Type));
                   QVERIFY(hasCaption(u"Kwota raty należn. gł.:"_s));
                   QCOMPARE(shown(dialog, Amount), u"0,00"_s);
                   type(dialog, Number, u"4"_s);
                   QCOMPARE(shown(dialog, Amount), u"244,00"_s);
                   dialog.ButWykonaj->click();
               }),
               ignore});
    QVERIFY(MakeSchedule(schedule, typed, typedDebt(), rates_.name(), owner_));
    QCOMPARE(schedule.rows[0].RNG, 244.0);
    QCOMPARE(schedule.rows[3].RNG, 243.0);
}

void ScheduleDialogsTest::refuses_data()
{
    QTest::addColumn<int>("field");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("message"); // none: accepted
    QTest::addColumn<int>("fault");       // found with "&Wykonaj"
    const QString wrong = u"Błędna wartość pola"_s;
    const QString unusual = u"Niepoprawna kwota raty"_s;
    QTest::newRow("no debt") << int(Principal) << u"0"_s << wrong << 0;
    QTest::newRow("negative interest") << int(Interest) << u"-1"_s << wrong << 0;
    QTest::newRow("small amount") << int(Amount) << u"9,99"_s << unusual << 0;
    QTest::newRow("least amount") << int(Amount) << u"10"_s << QString() << 0;
    QTest::newRow("all at once") << int(Amount) << u"1034,40"_s << QString() << 0;
    QTest::newRow("more than all") << int(Amount) << u"1034,41"_s << unusual << 0;
    QTest::newRow("neither amount nor number")
        << int(Amount) << QString() << u"Nie podano kwoty raty lub liczby rat"_s << int(Amount);
    QTest::newRow("before the beginning")
        << int(First) << u"2009.10.09"_s
        << u"Data pierwszej raty jest wcześniejsza niż pocz.okresu ratalnego."_s << int(First);
    QTest::newRow("no date") << int(First) << QString() << u"Opuszczona wartość pola"_s
                             << int(First);
}

/// A fault of a field is told when it is left, that of the whole dialog with "&Wykonaj".
void ScheduleDialogsTest::refuses()
{
    QFETCH(const int, field);
    QFETCH(const QString, text);
    QFETCH(const QString, message);
    QFETCH(const int, fault);
    _HR schedule;
    debt_.kwtRF = 300;
    TypedTerms typed{debt_};
    inWindows({typing([&](TFRPAR1 &dialog) {
        type(dialog, field, text);
        if (fault != 0)
            dialog.ButWykonaj->click();
        QVERIFY2(dialog.StatusLine->text().contains(message),
                 qPrintable(dialog.StatusLine->text()));
        QCOMPARE(dialog.StatusLine->text().isEmpty(), message.isEmpty());
        if (!message.isEmpty())
            QCOMPARE(QApplication::focusWidget(), dialog.Panel->input(fault ? fault : field));
    })});
    QVERIFY(!MakeSchedule(schedule, typed, typedDebt(), rates_.name(), owner_));
    if (field != Amount) // what was typed below the fault is still there
        QCOMPARE(typed.terms.kwtRF, 300.0);
}

void ScheduleDialogsTest::refusesInstalmentsThatNeverRepay()
{
    _HR schedule;
    debt_.KwtNG = 100000;
    debt_.kwtRF = 50;
    TypedTerms typed{debt_};
    inWindows({typing([](TFRPAR1 &dialog) {
        dialog.ButWykonaj->click();
        QVERIFY(dialog.StatusLine->text().contains(u"Należy zwiększyć kwotę raty."));
        QCOMPARE(QApplication::focusWidget(), dialog.Panel->input(Amount));
    })});
    QVERIFY(!MakeSchedule(schedule, typed, typedDebt(), rates_.name(), owner_));
}

/// A tenant who owes 1000.00 since January and a reminder.
static RnDocument settledDocument(const InterestRates &rates)
{
    RnDocument document;
    document.header = {u"UM1K00"_s, u"Nowak Ewa"_s, PackDate(2024, 3, 15), 0, 0};
    document.receivables.resize(2);
    document.receivables[0].kwtN = 1000;
    document.receivables[0].TerZ = PackDate(2024, 1, 10);
    document.receivables[1].kwtN = 11.6;
    document.receivables[1].TerZ = PackDate(2024, 2, 10);
    document.receivables[1].OpisN = u"<KU>"_s;
    return settle(document, document.header.DtBr, rates).document;
}

void ScheduleDialogsTest::asksAgainAfterNo()
{
    const RnDocument document = settledDocument(rates_);
    program_.prompter.answers = {{2}, {1}};
    inWindows({typing([](TFRPAR1 &dialog) {
                   QCOMPARE(shown(dialog, Name), u"Nowak Ewa"_s);
                   QCOMPARE(shown(dialog, Principal), u"1 000,00"_s);
                   QCOMPARE(shown(dialog, Interest), u"23,15"_s);
                   QCOMPARE(shown(dialog, Costs), u"11,60"_s);
                   type(dialog, First, u"2024.04.10"_s);
                   type(dialog, Amount, u"300"_s);
                   dialog.ButWykonaj->click();
               }),
               [](QDialog &report) { // and so is its file called
                   QVERIFY(report.windowTitle().endsWith(u"zadłużenia. Nowak Ewa"));
               },
               typing([](TFRPAR1 &dialog) {
                   QCOMPARE(shown(dialog, First), u"2024.04.10"_s);
                   QCOMPARE(shown(dialog, Amount), u"300,00"_s);
                   type(dialog, Amount, u"400"_s);
                   dialog.ButWykonaj->click();
               }),
               ignore});
    const auto schedule = offerSchedule({document, rates_}, u"nowak.vyc"_s, owner_);
    QVERIFY(schedule);
    QCOMPARE(schedule->rows.size(), size_t(3));
    QCOMPARE(schedule->rows[0].kwtR, 400.0);
    QCOMPARE(program_.prompter.asked(),
             QStringList(2,
                         u"Harmonogram spłaty: Czy utworzony HARMONOGRAM dołączyć do dokumentu:\n"
                         "nowak.vyc? [&Tak|&Nie]"_s));

    inWindows({ignore});
    QVERIFY(!offerSchedule({document, rates_}, u"nowak.vyc"_s, owner_));
}

/// The next schedule keeps the dates of the one before, and the decision that granted them.
void ScheduleDialogsTest::correctsSchedule()
{
    _HR schedule;
    schedule.terms.typHR = EqualPrincipal;
    schedule.decision.NrDecHR = u"DR/3"_s;
    RnDocument instalments;
    instalments.header = {u"UM1H00"_s, u"Nowak Ewa"_s, PackDate(2024, 3, 15), 0, 0};
    for (const int month : {4, 6, 9}) {
        Receivable row;
        row.kwtN = 300;
        row.OdsP = 10;
        row.TerZ = PackDate(2024, month, 10);
        instalments.receivables.push_back(row);
    }
    program_.prompter.answers = {{1}, {1}}; // to the help, and to the question
    inWindows({typing([this](TFRPAR1 &dialog) {
                   QVERIFY(helpOf(dialog).startsWith(u"VELT-YRT  Tworzenie nowego harm"));
                   QVERIFY(dialog.LabNag->text().endsWith(u"Parametry nowego harmonogramu Nr 2"_s));
                   QCOMPARE(shown(dialog, Principal), u"900,00"_s);
                   QCOMPARE(shown(dialog, Interest), u"30,00"_s);
                   QCOMPARE(shown(dialog, First), u"2024.04.10"_s);
                   QVERIFY(!dialog.Panel->input(First)->isEnabled());
                   QVERIFY(!dialog.Panel->input(Number));
                   type(dialog, Amount, u"200"_s);
                   type(dialog, Start, u"2024.04.11"_s);
                   dialog.ButWykonaj->click();
                   QVERIFY(dialog.StatusLine->text().contains(u"jest wcześniejsza"_s));
                   QCOMPARE(dialog.Panel->CurrentField(), int(Start));
                   type({u"2024.03.15"_s});
                   dialog.ButWykonaj->click();
               }),
               ignore});
    const auto corrected =
        offerCorrectedSchedule(schedule, instalments, typedDebt(), u"nowak.vyc"_s, owner_);
    QVERIFY(corrected);
    QCOMPARE(corrected->rows.size(), size_t(3));
    QCOMPARE(corrected->rows[1].TerZR, PackDate(2024, 6, 10));
    QCOMPARE(corrected->rows[1].RNG, 200.0);
    QCOMPARE(corrected->CalcSummary().RNG, 900.0);
    QCOMPARE(corrected->NrHR, 2);
    QCOMPARE(corrected->DtHR, PackDate(2024, 5, 17));
    QCOMPARE(corrected->decision, schedule.decision);
}

// --- The decision

enum DecisionField { NrWnHR = 1, DtWnHR, NrDecHR, DtDecHR, NrDecUZ, DtDecUZ };

void ScheduleDialogsTest::decision()
{
    _HR schedule;
    schedule.terms = debt_;
    schedule.rows.resize(1);
    _DecUZ liability;
    liability.NrDecUZ = u"UZ/1"_s;
    liability.DtDecUZ = PackDate(2009, 9, 1);
    inWindows({typing([this](TFRPAR1 &dialog) {
        QVERIFY(helpOf(dialog).startsWith(u"VELT-YRT  Decyzja ratalnej"));
        type({u"2009.10.10"_s, u"dr/3"_s, u"2009.10.12"_s});
        type(dialog, NrWnHR, u"wn/2"_s);
        dialog.ButWykonaj->click();
    })});
    QVERIFY(MakeDecision(schedule, liability, owner_));
    QCOMPARE(schedule.decision,
             (InstalmentDecision{u"UZ/1"_s, PackDate(2009, 9, 1), u"WN/2"_s, PackDate(2009, 10, 10),
                                 u"DR/3"_s, PackDate(2009, 10, 12)}));
}

void ScheduleDialogsTest::refusesDecision_data()
{
    QTest::addColumn<QStringList>("dates"); // of application, decision and liability
    QTest::addColumn<QString>("message");
    QTest::addColumn<int>("fault");
    QTest::newRow("not at the beginning")
        << QStringList{u"2009.10.09"_s, u"2009.10.11"_s, u"2009.09.01"_s}
        << u"Data wniosku lub data DECYZJI powinna być zgodna z datą pocz.okresu ratalnego"_s
        << int(DtWnHR);
    QTest::newRow("decided before it was asked for")
        << QStringList{u"2009.10.10"_s, u"2009.10.09"_s, u"2009.09.01"_s}
        << u"Data wniosku powinna być wcześniejsza niż data \"decyzji-na raty\" "_s << int(DtWnHR);
    QTest::newRow("decided before the liability")
        << QStringList{u"2009.10.10"_s, u"2009.10.12"_s, u"2009.10.13"_s}
        << u"Data \"decyzji-raty\" powinna być późniejsza niż data dec.ustalającej."_s
        << int(DtDecHR);
    QTest::newRow("no liability decision")
        << QStringList{u"2009.10.10"_s, u"2009.10.12"_s, QString()} << QString() << 0;
    QTest::newRow("all on one day")
        << QStringList{u"2009.10.10"_s, u"2009.10.10"_s, u"2009.10.10"_s} << QString() << 0;
}

void ScheduleDialogsTest::refusesDecision()
{
    QFETCH(const QStringList, dates);
    QFETCH(const QString, message);
    QFETCH(const int, fault);
    _HR schedule;
    schedule.terms = debt_;
    inWindows({typing([&](TFRPAR1 &dialog) {
        type(dialog, DtWnHR, dates[0]);
        type(dialog, DtDecHR, dates[1]);
        type(dialog, DtDecUZ, dates[2]);
        dialog.ButWykonaj->click();
        QVERIFY2(dialog.StatusLine->text().contains(message),
                 qPrintable(dialog.StatusLine->text()));
        if (fault != 0)
            QCOMPARE(QApplication::focusWidget(), dialog.Panel->input(fault));
    })});
    QCOMPARE(MakeDecision(schedule, {}, owner_), fault == 0);
}

ADD_TESTS(ScheduleDialogsTest)
#include "schedule_dialogs_test.moc"
