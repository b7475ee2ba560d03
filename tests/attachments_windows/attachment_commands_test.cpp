#include "attachments/document_texts.h"
#include "attachments/rn_document_file.h"
#include "attachments/schedule_document.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "harness/modal_windows.h"
#include "parties/creditor.h"
#include "parties/title_creditor.h"
#include "platform/files.h"
#include "print/printed_pages.h"
#include "print/windows/report_edit.h"
#include "rn/receivables_trial.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

#include <QMenu>
#include <QPushButton>

using namespace Qt::StringLiterals;

/// Reminders, decisions and schedules, as the user makes them out of a settled document.
class AttachmentCommandsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    void cleanup() { QVERIFY(windows_.areDone()); }

    void reminder();
    void aLetterHasTheNewestAccount();
    void costsOfTheReminder();
    void aScheduleEntersTheCostsOfTheReminder();
    void titlesEnterTheCostsOfTheReminder();
    void paymentDemand();
    void aLetterStatesItsOwnDay();
    void whatIsMissingIsBlankAndTold();
    void tellsWhichPapersKeepTheFormerAddress();
    void staleResultsMakeNothing();
    void asksAboutMarkedRowsAlone();
    void tellsWhatTheReminderDoesNotAllow();
    void interestAloneIsNotDemanded();
    void liabilityDecision();
    void instalments();
    void printsSelectedInstalments();
    void allPapersStateTheSameSums();
    void correctsTheSchedule();
    void aCorrectionKeepsTheDecision();
    void noPaymentIsAskedForAgain();
    void laterCostsTakeNoPaymentOfPrincipal();
    void moneyOutlastsTheSchedule();
    void plannedPaymentsAreTold();
    void whatCannotBeReadIsLeftAlone();
    void aFirstSavingKeepsTheSchedule();
    void typedInstalments();
    void typedInstalmentsAreCorrected();
    void scheduleOfNoDocument();
    void creditor();
    void deletesOlderTitles();
    void tellsWhatWasPaidOfATitle();

private:
    using Work = ModalWindows::Work;

    /// Types into the fields of a dialog, by their numbers, and accepts it.
    static Work accept(const QList<std::pair<int, QString>> &texts)
    {
        return [texts](QDialog &window) {
            auto &dialog = dynamic_cast<TFRPAR1 &>(window);
            QApplication::setActiveWindow(&dialog);
            for (const auto &[field, text] : texts) {
                dialog.Panel->FocusField(field);
                typeOver(text + u'\n');
            }
            dialog.ButWykonaj->click();
        };
    }
    /// Keeps what the viewer shows.
    Work read()
    {
        return [this](QDialog &window) {
            shown_ = window.windowTitle() + u'\n' + partOf<ReportEdit>(window)->toPlainText();
        };
    }
    /// What the editor of a title says when the command opens it; the title is given up.
    QString toldInEditorOf(const char *command)
    {
        QString told;
        give(command, {[&told](QDialog &editor) {
                 told = partOf<_TKomLineGOX>(editor)->text();
                 partOf<QAction>(editor, u"TNIExit"_s)->trigger();
             }});
        document().titles.Clear();
        document().title.Clear();
        user_->window->attachmentsChanged();
        return told;
    }
    void give(const char *command, const std::vector<Work> &works = {})
    {
        windows_.expect(works);
        QVERIFY2(user_->action(command)->isEnabled(), command);
        user_->give(command);
        QApplication::setActiveWindow(user_->window.get());
    }
    QString printed(const char *command)
    {
        user_->program.prompter.printTo = user_->program.folder.filePath(u"a.pdf"_s);
        give(command);
        return printedPages(user_->program.prompter.printTo)
            .value(0)
            .lines()
            .join(u'\n')
            .simplified();
    }
    bool isEnabled(const char *command) const { return user_->action(command)->isEnabled(); }
    QList<Answer> &answers() { return user_->program.prompter.answers; }
    _DokRN1 &document() { return user_->window->attachments(); }

    std::unique_ptr<ReceivablesTrial> user_;
    ModalWindows windows_;
    QString shown_;
};

void AttachmentCommandsTest::init()
{
    user_ = std::make_unique<ReceivablesTrial>();
    InitDocTextTemplates(user_->tables);
    user_->program.printouts.UserStampLines = {u"Gmina Przykładów"_s};
    user_->open();
    user_->typeRows("TabN", {u"1200|2021.03.31|Czynsz I"_s, u"800|2022.02.15|Media"_s});
    user_->typeRows("TabW", {u"500|2022.03.01|Przelew"_s});
    user_->typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
    user_->calculate();
    document().debtor.fields.ReadValuesLine(u"Imie|Jan|Naz|Kowalski|Mst|Łódź|Ul|Długa|");
}

/// Which a colleague has saved since it was shown last.
void AttachmentCommandsTest::aLetterHasTheNewestAccount()
{
    TParametryAP &printouts = user_->program.printouts;
    printouts.UserAccount.SetAccount(u"Gmina"_s, {}, {}, u"PL61109010140000071219812874"_s);
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    QVERIFY2(shown_.contains(u"PL61 1090"_s), qPrintable(shown_));
    connect(&user_->tables, &TPLOAG::newestWanted, this, [&printouts] {
        printouts.UserAccount.SetAccount(u"Gmina"_s, {}, {}, u"PL27114020040000300201355387"_s);
    });
    give("ACDispUPO", {read()});
    QVERIFY2(shown_.contains(u"PL27 1140"_s), qPrintable(shown_));
}

void AttachmentCommandsTest::reminder()
{
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    QVERIFY2(shown_.startsWith(u"UPOMNIENIE_UP/7"_s), qPrintable(shown_));
    QVERIFY(shown_.contains(u"N002NG Media"_s));
    QVERIFY(shown_.contains(u"wzywa  się do uregulowania"_s));
    QVERIFY(!isEnabled("ACMkUPO"));
    QVERIFY(user_->window->changes().areThere());
    QVERIFY(printed("AcPrintUPO").contains(u"U P O M N I E N I E Nr: UP/7"_s));

    user_->grid("TabW").Zaznacz(1, MarkMode::Mark);
    answers() = {{1}}; // without that payment
    user_->calculate();
    const double due = CalcTotals(user_->window->result()->document).costsDue;
    user_->program.calendar.time = QDateTime(QDate(2024, 5, 28), QTime(9, 0));
    give("AcPotwUPO", {accept({{1, u"2024.05.17"_s}})});
    QVERIFY(document().reminder.IsDelivered());
    QVERIFY(user_->window->result()); // again, and nobody asks for the payment
    QCOMPARE(CalcTotals(user_->window->result()->document).costsDue, due + 16);
    answers() = {{2}, {1}};
    give("AcDelPotwUPO");
    QVERIFY(document().reminder.IsDelivered());
    give("AcDelPotwUPO");
    QVERIFY(!document().reminder.IsDelivered());
    answers() = {{1}};
    give("AcDelUpo");
    QVERIFY(!document().reminder.HasReminder());
    QVERIFY(isEnabled("ACMkUPO"));
}

/// They are a receivable from its delivery on, and go when that is withdrawn.
void AttachmentCommandsTest::costsOfTheReminder()
{
    const auto costs = [this] {
        return user_->rows("TabN", {u"kwtN"_s, u"TerZ"_s, u"OpisN"_s}).filter(u"<KU>"_s);
    };
    const QString first = u"16,00|2024.05.20|<KU> Koszty upomnienia"_s;
    user_->program.calendar.time = QDateTime(QDate(2024, 5, 28), QTime(9, 0));
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    user_->typeHeader(u"Lokal 12"_s, u"2024.05.21"_s); // the result is out of date
    for (const bool isSettled : {false, true}) {
        if (isSettled)
            user_->calculate();
        _TTabela &paid = user_->grid("TabW");
        paid.setFocus();
        paid.GoToCell(1, 1);
        press(Qt::Key_Return, Qt::ShiftModifier, &paid); // for the next payment
        give("AcPotwUPO", {accept({{1, u"2024.05.20"_s}})});
        QCOMPARE(costs(), QStringList(first));
        QCOMPARE(user_->status(), u"Koszty upomnienia są teraz w tabeli należności"_s);
        answers() = {{1}};
        give("AcDelPotwUPO");
        QCOMPARE(costs(), QStringList());
        QCOMPARE(user_->window->focusWidget(), &paid);
        QCOMPARE(paid.CurRow(), 2);
    }

    document().reminder.setDeliveryDate(PackDate(2024, 5, 20)); // by an earlier version
    answers() = {{1}};
    give("AcDelUpo"); // for a new one; these costs are owed all the same
    QCOMPARE(costs(), QStringList(first));
    user_->calculate();
    give("ACMkUPO", {accept({{7, u"UP/8"_s}}), read()});
    give("AcPotwUPO", {accept({{1, u"2024.05.27"_s}})});
    QCOMPARE(costs().size(), 2);
    answers() = {{1}};
    give("AcDelUpo");
    QCOMPARE(costs().size(), 2);
}

/// Documents of earlier versions lack them. Whoever pays all instalments owes nothing then, and has
/// paid nothing too much.
void AttachmentCommandsTest::aScheduleEntersTheCostsOfTheReminder()
{
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    document().reminder.setDeliveryDate(PackDate(2024, 5, 17));
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {8, u"400"_s}}), read()});
    QCOMPARE(document().schedule.terms.KwtKU, 16.0);
    QVERIFY2(user_->status().contains(u"Koszty upomnienia są teraz w tabeli należności"_s),
             qPrintable(user_->status()));
    RnDocument main = document().main;
    QCOMPARE(main.receivables.back().OpisN, u"<KU> Koszty upomnienia"_s);
    std::ranges::copy(instalmentPayments(document().schedule), std::back_inserter(main.payments));
    main.header.DtBr = document().schedule.rows.back().TerZR;
    const auto paid = settleDocument(main, user_->tables).settlement;
    const DocumentTotals left = CalcTotals(paid->document);
    QCOMPARE(left.principalDue + left.costsDue + left.interestDue, 0.0);
    QCOMPARE(paid->document.payments.back().result.overpayment, 0.0);
}

/// The same for whoever pays all that a title demands.
void AttachmentCommandsTest::titlesEnterTheCostsOfTheReminder()
{
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    document().reminder.setDeliveryDate(PackDate(2024, 5, 17)); // as earlier versions did
    const auto leave = [](QDialog &editor) { partOf<QAction>(editor, u"TNIExit"_s)->trigger(); };
    for (const char *command : {"AcMkTYT", "AcMkTW1V7"}) {
        give(command, {leave});
        QCOMPARE(user_->rows("TabN", {u"OpisN"_s}).filter(u"<KU>"_s).size(), 1);
        user_->grid("TabN").DeleteRow(3);
        document().reminder.areCostsEntered = false;
        user_->calculate();
    }
}

/// Of civil law, and without costs.
void AttachmentCommandsTest::paymentDemand()
{
    give("TMIWidokCP");
    user_->calculate();
    give("ACMkUPO", {accept({{5, u"W/1"_s}}), read()});
    QVERIFY2(shown_.contains(u"W E Z W A N I E  D O  Z A P Ł A T Y   Nr: W/1"_s),
             qPrintable(shown_));
    QCOMPARE(document().reminder.rows.size(), 2u);
    QVERIFY(printed("AcPrintUPO").contains(u"WEZWANIE DO ZAPŁATY Nr: W/1"_s));

    user_->typeRows("TabW", {u"600|2022.03.01|Przelew"_s});
    user_->program.prompter.questions.clear();
    give("ACDispUPO", {read()});
    QVERIFY2(user_->status().contains(u"Od sporządzenia pisma zmieniły się"_s),
             qPrintable(user_->status()));
    QCOMPARE(user_->program.prompter.asked(), QStringList());
}

/// The document may have been settled on another.
void AttachmentCommandsTest::aLetterStatesItsOwnDay()
{
    give("ACMkUPO", {accept({{7, u"UP/7"_s}, {8, u"2024.05.27"_s}}), read()});
    QVERIFY2(shown_.contains(u"według stanu na dzień 2024.05.27"_s), qPrintable(shown_));
    const double interest = document().reminder.rows.front().KwtODS;
    QVERIFY(interest > user_->window->result()->document.receivables.front().result.interestDue);
    user_->typeHeader(u"Lokal 12"_s, u"2024.05.27"_s);
    user_->calculate();
    QCOMPARE(interest, user_->window->result()->document.receivables.front().result.interestDue);
    give("ACDispUPO", {read()});
    QVERIFY2(!user_->status().contains(u"zmieniły się"_s), qPrintable(user_->status()));
}

void AttachmentCommandsTest::whatIsMissingIsBlankAndTold()
{
    QString told;
    const auto readMessage = [&told](QDialog &viewer) {
        told = partOf<QLabel>(viewer, u"message"_s)->text();
    };
    give("ACMkUPO", {accept({}), readMessage});
    QVERIFY2(told.contains(u"brakuje: rachunku bankowego, oznaczenia wierzyciela"_s),
             qPrintable(told));
    QCOMPARE(user_->status(), told.trimmed());
    QCOMPARE(user_->program.prompter.asked(), QStringList());
    give("TMIWierzycielTW", {accept({{1, u"Burmistrz"_s}})});
    give("ACDispUPO", {read()});
    QVERIFY2(shown_.contains(u"Burmistrz"_s), qPrintable(shown_));
    QVERIFY(!user_->status().contains(u"wierzyciela"_s));

    // No letter goes out without a creditor who can't be read any more.
    const QString creditor = titleCreditorFile(user_->program.dataPath);
    QVERIFY(!writeFile(creditor, readFile(creditor).bytes.chopped(3)));
    QCOMPARE(printed("AcPrintUPO"), QString());
    const QStringList asked = user_->program.prompter.asked();
    QVERIFY2(asked.size() == 1 && asked[0].contains(u"WierzycielTW.txt"_s),
             qPrintable(asked.value(0)));
}

/// As soon as a letter has come back and the new one is typed.
void AttachmentCommandsTest::tellsWhichPapersKeepTheFormerAddress()
{
    document().debtor.fields.ReadValuesLine(
        u"RZob|OF|Imie|Jan|Naz|Kowalski|Ul|Długa|Dom|5|Mst|Łódź|KodP|90-001|Pczt|Łódź|");
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    give("AcMkTW1V7", {[](QDialog &editor) { partOf<QAction>(editor, u"TNIExit"_s)->trigger(); }});
    const auto toldAfter = [this](const QList<std::pair<int, QString>> &typed) {
        user_->program.prompter.questions.clear();
        give("AcPlt", {accept(typed)});
        return user_->program.prompter.asked().join(u'\n');
    };
    enum { Surname = 3, Street, Pesel = 9, Municipality = 11 };
    QCOMPARE(
        toldAfter({{Surname, u"KOWALSKI"_s}, {Pesel, u"44051401359"_s}, {Municipality, u"Łódź"_s}}),
        QString());
    QCOMPARE(document().debtor.GetName(), u"Jan KOWALSKI"_s);
    QVERIFY(!toldAfter({{Pesel, u"02070803628"_s}}).isEmpty());
    QString told = toldAfter({{Street, u"Krótka"_s}});
    for (const auto &text :
         {u"Upomnienie: UP/7"_s, u"\"Utwórz upomnienie\""_s, u"17.05.2024 - dane można poprawić"_s})
        QVERIFY2(told.contains(text), qPrintable(told));

    // A slip that is mended again leaves nothing to put right.
    document().reminder.rows.front().Pesel = document().debtor.GetPesel();
    document().titles.LastMainTitle()->setValue(u"pesel", document().debtor.GetPesel());
    QCOMPARE(toldAfter({{Street, u"Długa"_s}}), QString());

    // What is on its way can't be corrected any more.
    document().reminder.setDeliveryDate(PackDate(2024, 5, 27));
    document().titles.LastMainTitle()->StatusSet.dates.DtWys = PackDate(2024, 6, 4);
    told = toldAfter({{Street, u"Nowa"_s}});
    QVERIFY2(!told.contains(u"pomnienie"_s), qPrintable(told));
    QVERIFY2(told.contains(u"zmieniony tytuł powtórzy jego dane"_s), qPrintable(told));

    // Often months later
    document().titles.LastMainTitle()->setValue(u"NrTW", u"T/1"_s);
    user_->program.calendar.time = QDateTime(QDate(2024, 9, 2), QTime(9, 0));
    user_->typeHeader(u"Lokal 12"_s, u"2024.09.02"_s);
    user_->calculate();
    told = toldInEditorOf("AcMkZTW1V7");
    QVERIFY2(told.contains(u"adres z poprzedniego: Jan Kowalski 90-001 Łódź ul.Długa 5\n"_s),
             qPrintable(told));
}

void AttachmentCommandsTest::staleResultsMakeNothing()
{
    user_->typeHeader(u"Lokal 12"_s, u"2024.06.17"_s);
    for (const char *command : {"ACMkUPO", "AcMkDUZ", "AcMkHR"}) {
        give(command);
        QVERIFY(user_->status().contains(u"wykonaniu operacji \"Oblicz\""_s));
    }
}

void AttachmentCommandsTest::asksAboutMarkedRowsAlone()
{
    give("SBtnOffTabWpl");
    user_->grid("TabN").Zaznacz(2, MarkMode::Mark);
    user_->typeHeader(u"Lokal 12"_s, u"2024.05.20"_s); // a day to come
    answers() = {{1}};
    user_->calculate();
    for (const char *command : {"ACMkUPO", "AcMkDUZ", "AcMkTW1V7", "AcMkTYT"}) {
        user_->program.prompter.questions.clear();
        give(command);
        const QStringList asked = user_->program.prompter.asked();
        QCOMPARE(asked.size(), 1);
        QVERIFY2(asked[0].contains(u"(znak #)"_s) && !asked[0].contains(u"Tabela wpłat"_s) &&
                     !asked[0].contains(u"2024.05.20"_s),
                 qPrintable(asked[0]));
    }
    answers() = {{1}};
    give("AcMkDUZ", {accept({{1, u"GK 5/2024"_s}}), read()});
    QVERIFY2(user_->status().contains(u"Tabela wpłat jest wyłączona z obliczeń"_s),
             qPrintable(user_->status()));
}

/// Of which nothing may be enforced.
void AttachmentCommandsTest::tellsWhatTheReminderDoesNotAllow()
{
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    user_->program.calendar.time = QDateTime(QDate(2024, 6, 28), QTime(9, 0));
    give("AcPotwUPO", {accept({{1, u"2024.05.27"_s}})});
    const auto settleOn = [this](const QString &day) {
        user_->typeHeader(u"Lokal 12"_s, day);
        user_->calculate();
    };
    const auto isTold = [this](const QString &text) {
        return toldInEditorOf("AcMkTW1V7").contains(text) &&
               toldInEditorOf("AcMkTYT").contains(text);
    };
    const QString unnamed = u"Upomnienie: UP/7 z dnia 2024.05.17 nie obejmuje należności:\n"_s;
    settleOn(u"2024.06.03"_s);
    QVERIFY(isTold(u"mija dopiero 2024.06.03"_s));

    // What was paid since lowers what was named.
    user_->typeRows("TabW", {u"100|2024.05.30|Przelew"_s});
    settleOn(u"2024.06.04"_s);
    QVERIFY(!isTold(u"Upomnienie"_s));
    user_->typeCell("TabN", "kwtN", 2, u"950"_s);
    user_->typeRows("TabN", {u"300|2022.02.15|Woda"_s, u"50|2024.06.01|<KS> Wpis"_s});
    settleOn(u"2024.06.04"_s);
    QVERIFY(isTold(unnamed + u"- wiersz 3: 300,00 zł, termin 2022.02.15\n"_s));
    QVERIFY(isTold(u"wymienia niższe kwoty należności:\n"
                   "- wiersz 2: 950,00 zł, termin 2022.02.15, w upomnieniu 800,00 zł"_s));
    QVERIFY(isTold(u"koszty upomnienia także:\n- wiersz 5: 50,00 zł, Wpis"_s));

    // Rows that are marked aren't in the title.
    user_->typeCell("TabN", "kwtN", 2, u"800"_s);
    user_->grid("TabN").Zaznacz(3, MarkMode::Mark);
    answers() = {{1}, {1}, {1}};
    user_->calculate();
    QVERIFY(!isTold(unnamed));
}

void AttachmentCommandsTest::interestAloneIsNotDemanded()
{
    user_->choose("ComboBoxSRozl", int(AllocationMode::PrincipalFirst));
    user_->typeRows("TabW", {u"1500|2024.05.06|Reszta"_s});
    user_->calculate();
    QVERIFY(CalcTotals(user_->window->result()->document).interestDue > 0);
    give("ACMkUPO", {accept({})});
    QVERIFY(!document().reminder.HasReminder());
    QVERIFY2(user_->status().contains(u"Nie ma zaległej należności głównej"_s),
             qPrintable(user_->status()));
}

void AttachmentCommandsTest::liabilityDecision()
{
    give("AcMkDUZ", {accept({{1, u"GK 5/2024"_s}}), read()});
    QVERIFY(shown_.contains(u"Załącznik do decyzji: GK 5/2024 z dnia 2024.05.17"_s));
    QCOMPARE(document().decision.document.receivables.size(), 2u);
    QVERIFY(printed("AcPrintDecUZ").contains(u"decyzji: GK 5/2024"_s));
    answers() = {{1}};
    give("AcDelDecUZ");
    QVERIFY(!document().decision.HasDecision());
}

void AttachmentCommandsTest::instalments()
{
    const QStringList columns{u"kwtN"_s, u"TerZ"_s, u"OpisN"_s};
    const QStringList owed = user_->rows("TabN", columns);
    user_->give("SBtnHarmonogram"); // by mistake, and back
    user_->give("SBtnHarmonogram");
    QCOMPARE(user_->rows("TabN", columns), owed);
    QVERIFY(isEnabled("AcMkHR"));
    user_->calculate();
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {9, u"3"_s}}), read()});
    const QStringList rows = user_->rows("TabN", columns);
    QCOMPARE(rows.size(), 3);
    QVERIFY2(rows[0].endsWith(u"2024.06.10|Rata nr 1"_s), qPrintable(rows[0]));
    user_->calculate();
    QVERIFY(user_->window->result());

    // What follows is within reach of who looks at the instalments, and so is the way back.
    user_->give("TBtnHR");
    const QPointer menu = qobject_cast<QMenu *>(QApplication::activePopupWidget());
    QAction *decision = user_->window->commands()[u"TMiDecHR"_s];
    QVERIFY(menu && menu->actions().contains(decision) && decision->isEnabled());
    menu->setActiveAction(user_->action("AcPrintHR"));
    user_->program.prompter.printTo = user_->program.folder.filePath(u"chosen.pdf"_s);
    QTest::keyClick(menu, Qt::Key_Return);
    QVERIFY(QFile::exists(user_->program.prompter.printTo));
    QVERIFY(menu); // Qt goes on with it when its command has ended
    QCOMPARE(user_->action("SBtnHarmonogram")->toolTip(), u"Przełącz na dokument rozliczania."_s);
    user_->give("SBtnHarmonogram");
    QCOMPARE(user_->rows("TabN", columns), owed);
    give("AcMkDecHR", {accept({{1, u"W/3"_s},
                               {2, u"2024.05.17"_s},
                               {3, u"D/4"_s},
                               {4, u"2024.05.20"_s},
                               {5, u"U/1"_s},
                               {6, u"2024.03.01"_s}})});
    give("AcDispHR", {read()});
    QVERIFY2(shown_.contains(u"Załącznik Nr 1 do decyzji D/4 z dnia 2024.05.20"_s),
             qPrintable(shown_));
    const QString paper = printed("AcPrintHR");
    QVERIFY(paper.contains(u"Harmonogram spłaty zadłużenia Nr 1"_s));
    QFile::remove(user_->program.prompter.printTo);
    give("AcDispHR", {[](QDialog &viewer) { partOf<QAction>(viewer, u"TMIPrint"_s)->trigger(); }});
    QCOMPARE(
        printedPages(user_->program.prompter.printTo).value(0).lines().join(u'\n').simplified(),
        paper);
    give("AcEditDecHR", {read()});
    QVERIFY(shown_.contains(u"na 3 raty płatne"_s));

    answers() = {{1}};
    give("TMIInsWplHR");
    QCOMPARE(user_->rows("TabW", {u"OpisWpl"_s}),
             (QStringList{u"Przelew"_s, u"*HR Rata 1"_s, u"*HR Rata 2"_s, u"*HR Rata 3"_s}));

    give("AcDelHR");
    QVERIFY(user_->status().contains(u"wymaga wcześniejszego usunięcia decyzji"_s));
    answers() = {{1}, {1}};
    give("AcDelDecHR");
    give("AcDelHR");
    QVERIFY(!document().schedule.HasRows());
    QVERIFY(!HasData(document().instalments));
    QVERIFY(isEnabled("ACMkUPO"));
}

/// Of a schedule that takes more than one sheet, where each has the headers.
void AttachmentCommandsTest::printsSelectedInstalments()
{
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {9, u"60"_s}}), read()});
    const QString file = user_->program.folder.filePath(u"a.pdf"_s);
    user_->program.prompter.files = {file};
    QString last;
    give("AcDispHR", {[&last](QDialog &viewer) {
             auto *text = partOf<ReportEdit>(viewer);
             QVERIFY(text->find(u"|60 |"_s));
             text->moveCursor(QTextCursor::StartOfLine);
             text->moveCursor(QTextCursor::EndOfLine, QTextCursor::KeepAnchor);
             last = text->textCursor().selectedText();
             partOf<QAction>(viewer, u"TMIPrint2PDF"_s)->trigger();
         }});
    QStringList printed;
    for (const PrintedPage &page : printedPages(file))
        printed += page.lines();
    QCOMPARE(printed.join(u'\n').simplified(), last.simplified());
}

/// A correction that changes nothing owes the same, and all papers say what the instalments were
/// granted for.
void AttachmentCommandsTest::allPapersStateTheSameSums()
{
    give("ACMkUPO", {accept({{7, u"UP/7"_s}}), read()});
    give("AcPotwUPO", {accept({{1, u"2024.05.17"_s}})});
    user_->calculate();
    const DocumentTotals due = CalcTotals(user_->window->result()->document);
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {8, u"400"_s}}), read()});
    const _HR granted = document().schedule;
    const double owed = RoundKwota(due.principalDue + due.interestDue + due.costsDue);
    QCOMPARE(granted.terms.KwtKU, 16.0);
    QCOMPARE(RoundKwota(granted.terms.KwtNG + granted.terms.OdsP + 16), owed);

    user_->calculate();
    answers() = {{1}};
    give("AcKorHR", {accept({{8, u"400"_s}}), read()});
    QCOMPARE(document().schedule.rows, granted.rows);

    user_->give("SBtnHarmonogram");
    give("AcMkDecHR", {accept({{2, u"2024.05.17"_s}, {4, u"2024.05.20"_s}, {6, u"2024.03.01"_s}})});
    user_->choose("CBTbOds", 2);
    for (const char *paper : {"AcDispHR", "AcEditDecHR"}) {
        give(paper, {read()});
        QVERIFY2(shown_.contains(amountInText(owed) + u" zł"_s), qPrintable(shown_));
    }
    give("AcDispHR", {read()});
    QVERIFY2(shown_.contains(u"Odsetki ustawowe za opóźnienie"_s), qPrintable(shown_));
}

/// The instalments are shown and settled first. What was paid stays.
void AttachmentCommandsTest::correctsTheSchedule()
{
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {9, u"3"_s}}), read()});
    user_->typeRows("TabW", {u"100|2024.06.10|Wpłata raty"_s});
    user_->give("SBtnHarmonogram");
    QVERIFY(!document().showsInstalments);

    // Until then other papers would demand the whole debt.
    user_->typeHeader(u"Lokal 12"_s, u"2024.06.10"_s);
    user_->program.calendar.time = QDateTime(QDate(2024, 6, 10), QTime(9, 0));
    user_->calculate();
    QVERIFY(toldInEditorOf("AcMkTW1V7").contains(u"Na raty wpłynęło 100,00 zł"));

    answers() = {{1}};
    give("AcKorHR", {accept({{8, u"600"_s}}), read()});
    QVERIFY(document().showsInstalments);
    QCOMPARE(document().schedule.NrHR, 2);
    QCOMPARE(user_->rows("TabW", {u"OpisWpl"_s}), QStringList(u"Wpłata raty"_s));
    QCOMPARE(user_->rows("TabN", {u"OpisN"_s}).size(), 3);
}

void AttachmentCommandsTest::aCorrectionKeepsTheDecision()
{
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {9, u"3"_s}}), read()});
    give("AcMkDecHR", {accept({{2, u"2024.05.17"_s}, {4, u"2024.05.20"_s}, {6, u"2024.03.01"_s}})});
    const InstalmentDecision decision = document().schedule.decision;
    user_->calculate();
    answers() = {{1}};
    give("AcKorHR", {accept({{8, u"600"_s}}), read()});
    QCOMPARE(document().schedule.NrHR, 2);
    QVERIFY(document().schedule.HasDecHR() && document().schedule.decision == decision);
}

/// What came in since the first instalment was due pays instalments, and before that the debt. Who
/// enters a payment in both documents has received it once.
void AttachmentCommandsTest::noPaymentIsAskedForAgain()
{
    user_->typeRows("TabW", {u"200|2024.03.20|Po wniosku"_s, u"400|2024.04.10|Rata"_s});
    auto refunded = *user_->window->typedDocument();
    refunded.main.payments.back().kwtZwrt = 50;
    refunded.main.header.KWF.replace(4, 1, u'8'); // its columns
    refunded.main.payments.back().dtZwrt = PackDate(2024, 4, 15);
    user_->window->showChanged(refunded);
    user_->calculate();
    answers() = {{1}};
    give("AcMkHR", {accept({{3, u"2024.03.10"_s}, {7, u"2024.04.10"_s}, {8, u"400"_s}}), read()});
    QCOMPARE(user_->rows("TabW", {u"kwtWpl"_s, u"OpisWpl"_s}), QStringList(u"350,00|Rata"_s));
    const _HR granted = document().schedule;
    const std::vector<Payment> &payments = document().main.payments;
    QCOMPARE(payments.size(), size_t(3));
    QCOMPARE(granted.terms.KwtNG,
             RoundKwota(2000 - payments[0].result.principal - payments[1].result.principal));

    user_->typeRows("TabW", {u"100|2024.04.05|Wcześniej"_s});
    user_->give("SBtnHarmonogram");
    user_->typeRows("TabW", {u"100|2024.04.05|Wcześniej"_s, u"50|2024.04.22|Tylko tu"_s});
    answers() = {{1}};
    give("AcKorHR", {accept({{8, u"400"_s}}), read()});
    QCOMPARE(document().schedule.rows, granted.rows);
    QCOMPARE(user_->rows("TabW", {u"OpisWpl"_s}),
             (QStringList{u"Wcześniej"_s, u"Rata"_s, u"Tylko tu"_s}));
}

/// They have come since the schedule was made, and were paid at once, a day after the date for
/// which the document was settled. The schedule goes on calling its own costs by their name.
void AttachmentCommandsTest::laterCostsTakeNoPaymentOfPrincipal()
{
    user_->typeRows("TabN", {u"16|2024.05.02|<KU>"_s});
    user_->calculate();
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {8, u"400"_s}}), read()});
    const _HR granted = document().schedule;
    user_->give("SBtnHarmonogram");
    user_->program.calendar.time = QDateTime(QDate(2024, 5, 28), QTime(9, 0));
    user_->typeRows("TabN", {u"100|2024.05.18|<KS> Opłata"_s});
    user_->typeRows("TabW", {u"116|2024.05.18|Koszty"_s});
    give("AcDispHR", {read()});
    QVERIFY2(shown_.contains(u"w tym koszty upomnienia"_s), qPrintable(shown_));
    answers() = {{1}};
    give("AcKorHR", {accept({{8, u"400"_s}}), read()});
    const ScheduleTerms &terms = document().schedule.terms;
    QCOMPARE(terms.KwtKU, 0.0);
    QCOMPARE(terms.KwtNG, granted.terms.KwtNG);
    QCOMPARE(terms.OdsP, granted.terms.OdsP);
}

/// It goes to the document, but for what that has and what was planned.
void AttachmentCommandsTest::moneyOutlastsTheSchedule()
{
    answers() = {{1}, {1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {8, u"400"_s}}), read()});
    give("TMIInsWplHR");
    user_->typeRows("TabW", {u"300|2024.06.10|Rata"_s, u"500|2022.03.01|Przelew"_s});
    user_->give("SBtnHarmonogram"); // from either table
    answers() = {{1}};
    give("AcDelHR");
    QVERIFY(!document().schedule.HasRows());
    QVERIFY2(user_->status().contains(u"wpłaty rat są w tabeli wpłat"_s),
             qPrintable(user_->status()));
    QCOMPARE(user_->rows("TabW", {u"OpisWpl"_s}), (QStringList{u"Przelew"_s, u"Rata"_s}));
}

/// A paper that counts them demands too little.
void AttachmentCommandsTest::plannedPaymentsAreTold()
{
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {8, u"400"_s}}), read()});
    user_->give("SBtnHarmonogram");
    answers() = {{1}};
    give("TMIInsWplHR");
    user_->typeHeader(u"Lokal 12"_s, u"2024.06.10"_s);
    user_->program.calendar.time = QDateTime(QDate(2024, 6, 10), QTime(9, 0));
    user_->calculate();
    const QString told = toldInEditorOf("AcMkTW1V7");
    QVERIFY2(told.contains(u"rat (*HR) liczą się jak otrzymane: 400,00 zł"), qPrintable(told));
}

/// A command that shows the document again would show nothing in its place.
void AttachmentCommandsTest::whatCannotBeReadIsLeftAlone()
{
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {9, u"3"_s}}), read()});
    user_->give("SBtnHarmonogram");
    const qsizetype asked = user_->program.prompter.questions.size();
    for (const auto &[table, text] :
         {std::pair("TabLOP", u"2024.13.40"_s), {"TabN", u"25O,00"_s}}) {
        user_->grid(table).SetCellText(1, 1, text);
        for (const char *command : {"TMIInsWplHR", "AcKorHR", "AcDelHR", "TBtnHist"}) {
            user_->grid("TabW").setFocus();
            give(command);
            QCOMPARE(user_->grid(table).cellText(1, 1), text);
            QCOMPARE(user_->focus(), QLatin1String(table));
        }
    }
    QCOMPARE(user_->program.prompter.questions.size(), asked);
}

void AttachmentCommandsTest::aFirstSavingKeepsTheSchedule()
{
    answers() = {{1}};
    give("AcMkHR", {accept({{7, u"2024.06.10"_s}, {9, u"3"_s}}), read()});
    user_->typeHeader(u"Raty"_s, u"2024.05.17"_s);
    const QString file = user_->program.folder.filePath(u"raty.vyc"_s);
    user_->program.prompter.files = {file};
    QVERIFY(user_->window->session().save());
    QCOMPARE(document().schedule.rows.size(), 3u);
    QCOMPARE(LoadFromFile(file).document->schedule.rows.size(), 3u);
    user_->typeHeader(u"Nowe raty"_s, u"2024.05.17"_s); // still of the same customer
    QVERIFY(user_->window->session().save());
    give("SBtnHarmonogram"); // the document has another name, and the same file
    QVERIFY(user_->window->session().save());
    QCOMPARE(user_->program.prompter.fileChoices.size(), 1);
}

/// They can be planned and deleted like those that were made, and stay empty when they were
/// emptied.
void AttachmentCommandsTest::typedInstalments()
{
    const QStringList amount{u"kwtN"_s};
    const QStringList owed = user_->rows("TabN", amount);
    give("SBtnHarmonogram");
    QCOMPARE(user_->rows("TabN", amount), owed);
    answers() = {{1}, {1}};
    give("SBtnDelTabela");
    give("SBtnDelTabWpl");
    user_->typeRows("TabN",
                    {u"600|2024.06.10|Rata"_s, u"600|2024.07.10|Rata"_s, u"16|2024.07.10|<KU>"_s});
    give("TMIInsWplHR");
    QCOMPARE(user_->rows("TabW", {u"dtWpl"_s, u"OpisWpl"_s}),
             (QStringList{u"2024.06.10|*HR Rata 1"_s, u"2024.07.10|*HR Rata 2"_s}));
    user_->calculate();
    const DocumentTotals due = CalcTotals(user_->window->result()->document);
    QCOMPARE(due.principalDue + due.interestDue + due.costsDue, 0.0);

    answers() = {{1}, {1}};
    give("SBtnDelTabela");
    give("SBtnDelTabWpl");
    give("SBtnHarmonogram");
    QCOMPARE(user_->rows("TabN", amount), owed);
    give("SBtnHarmonogram");
    QVERIFY(user_->grid("TabN").IsEmpty());
    answers() = {{1}};
    give("AcDelHR");
    QVERIFY(!document().showsInstalments);
    QCOMPARE(user_->rows("TabN", amount), owed);
}

/// The one that is made from them is the document's schedule.
void AttachmentCommandsTest::typedInstalmentsAreCorrected()
{
    answers() = {{1}, {1}};
    give("TMIPrzyklad3");
    user_->calculate();
    answers() = {{1}};
    give("AcKorHR", {accept({{8, u"200"_s}}), read()});
    QCOMPARE(document().schedule.rows.size(), 3u);
    QCOMPARE(document().schedule.CalcSummary().RNG, 512.0);
}

void AttachmentCommandsTest::scheduleOfNoDocument()
{
    const auto fill = accept(
        {{2, u"Proba"_s}, {3, u"2024.05.17"_s}, {4, u"900"_s}, {7, u"2024.06.10"_s}, {9, u"3"_s}});
    give("TmiAHR", {fill, read()});
    QVERIFY2(shown_.contains(u"2024.08.10"_s) || shown_.contains(u"2024.08.12"_s),
             qPrintable(shown_));
    QVERIFY(!document().schedule.HasRows());
    give("TmiAHR", {accept({}), read()}); // what was typed is proposed again
    QVERIFY(shown_.contains(u"900,00"_s));
    const auto leaves = [](const QString &name) {
        return [name](QDialog &window) {
            auto &dialog = dynamic_cast<TFRPAR1 &>(window);
            QCOMPARE(dialog.Panel->GetFieldText(2).trimmed(), name);
            dialog.Panel->SetFieldText(2, u"Inny"_s);
            dialog.reject();
        };
    };
    give("TmiAHR", {leaves(u"Proba"_s)});
    answers() = {{1}, {1}};
    QVERIFY(user_->window->session().newDocument());
    give("TmiAHR", {leaves(u"Inny"_s)}); // whatever the document
}

/// His account and numbers stand on titles, his name and address on reminders, too.
void AttachmentCommandsTest::creditor()
{
    give("TMIAktWierz", {accept({{1, u"Gmina"_s},
                                 {4, u"000511"_s},
                                 {5, u"Polska"_s},
                                 {9, u"Wzorcowa"_s},
                                 {10, u"1"_s},
                                 {12, u"Wzorowo"_s},
                                 {14, u"Wzorowo"_s}})});
    _Wierzyciel creditor;
    creditor.Load(creditorFile(user_->program.dataPath));
    QCOMPARE(creditor.fields.GetTrimText(1), u"Gmina"_s);
    give("ACMkUPO", {accept({}), read()});
    QVERIFY2(shown_.contains(u"Wzorcowa 1"_s), qPrintable(shown_));
}

void AttachmentCommandsTest::deletesOlderTitles()
{
    document().title.positions.SetTextByName(u"P5", u"12/2024"_s);
    document().title.positions.SetTextByName(u"P6", u"17.05.2024"_s);
    user_->window->attachmentsChanged();
    answers() = {{2}, {1}};
    give("AcDelTyt");
    QVERIFY(document().title.HasTitle());
    give("AcDelTyt");
    QVERIFY(!document().title.HasTitle());
    const QString asked = user_->program.prompter.asked().last();
    QVERIFY2(asked.contains(u"12/2024 z dnia 2024.05.17"_s), qPrintable(asked));
    QCOMPARE(user_->status(), u"Tytuły zostały usunięte"_s);
}

void AttachmentCommandsTest::tellsWhatWasPaidOfATitle()
{
    give("AcMkTW1V7", {[](QDialog &editor) { partOf<QAction>(editor, u"TNIExit"_s)->trigger(); }});
    _TW1 *title = document().titles.LastMainTitle();
    QVERIFY(title && !isEnabled("TMiMk_Zaw"));
    title->StatusSet.dates.SetStatusDate(TitleStatus::Date::Approved, 0, user_->program.calendar);

    user_->program.calendar.time = QDateTime(QDate(2024, 6, 10), QTime(9, 0));
    user_->typeRows("TabW", {u"100|2024.06.03|Komornik"_s});
    user_->typeHeader(u"Lokal 12"_s, u"2024.06.10"_s);
    user_->calculate();
    give("TMiMk_Zaw", {[](QDialog &window) {
                           auto &dialog = dynamic_cast<TFRPAR1 &>(window);
                           dialog.Panel->SetFieldText(1, u"Z/1");
                           QCOMPARE(dialog.Panel->GetFieldText(2), u"2024.06.03"_s);
                           QCOMPARE(dialog.Panel->GetFieldText(3), u"2024.06.03"_s);
                           dialog.Panel->SetFieldText(2, u"2024.05.16"); // before the title
                           dialog.ButWykonaj->click();
                           QVERIFY2(dialog.StatusLine->text().endsWith(u"Niedopuszczalna data"),
                                    qPrintable(dialog.StatusLine->text()));
                           dialog.Panel->SetFieldText(2, u"2024.06.01");
                           dialog.Panel->SetFieldText(3, u"2024.06.10");
                           dialog.ButWykonaj->click();
                       },
                       read()});
    QVERIFY2(shown_.contains(u"otrzymania wpłat w okresie: 2024.06.01 - 2024.06.10"_s) &&
                 shown_.contains(u"|  1  Czynsz I 31.03.2021 "_s) &&
                 shown_.contains(u"03.06.2024 (-)"_s),
             qPrintable(shown_));

    // What was said is offered again for this document, but not for the next one's debtor.
    const auto offered = [this] {
        QString number;
        give("TMiMk_Zaw", {[&](QDialog &window) {
                 auto &dialog = dynamic_cast<TFRPAR1 &>(window);
                 number = dialog.Panel->GetFieldText(1).trimmed();
                 dialog.Panel->SetFieldText(1, u"Z/2");
                 dialog.ButAnuluj->click();
             }});
        return number;
    };
    QCOMPARE(offered(), u"Z/1"_s);
    QCOMPARE(offered(), u"Z/1"_s);
    const auto next = *user_->window->typedDocument();
    user_->window->changes().forget();
    QVERIFY(user_->window->session().newDocument());
    user_->window->showChanged(next);
    user_->calculate();
    QCOMPARE(offered(), QString());
}

ADD_TESTS(AttachmentCommandsTest)
#include "attachment_commands_test.moc"
