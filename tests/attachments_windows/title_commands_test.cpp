#include "attachments/rn_document_file.h"
#include "core/document_formats.h"
#include "parties/title_creditor.h"
#include "rn/receivables_trial.h"
#include "rn/typed_rows.h"
#include "rn/windows/rn_form.h"
#include "titles/windows/title_window.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

#include <QComboBox>
#include <QFile>
#include <QMenu>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTimer>

using namespace Qt::StringLiterals;

/// Titles as a clerk issues them from the calculator.
class TitleCommandsTest : public QObject
{
    Q_OBJECT

    static _TbTW &titles(const ReceivablesTrial &user) { return user.window->attachments().titles; }

    /// Leaves the editor that is about to open, as "Wyjscie" does.
    void leaveEditor(const ReceivablesTrial &user)
    {
        QTimer::singleShot(0, user.window.get(), [] {
            auto *editor = qobject_cast<TFYRT_TWN *>(QApplication::activeModalWidget());
            QVERIFY(editor);
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
    }

    /// The same for the command that opens it.
    void leaveEditorOf(const ReceivablesTrial &user, const char *command)
    {
        leaveEditor(user);
        user.give(command);
    }

    static void settle(ReceivablesTrial &user, const QString &date, const QStringList &owed,
                       const QStringList &paid = {})
    {
        user.open();
        user.typeRows("TabN", owed);
        user.typeRows("TabW", paid);
        user.typeHeader(u"Lokal 12"_s, date);
        user.calculate();
    }

    /// Gives what the editor says then.
    static QString changeDate(const ReceivablesTrial &user, const QString &date)
    {
        QString told;
        QTimer::singleShot(0, user.window.get(), [&] {
            auto *editor = qobject_cast<TFYRT_TWN *>(QApplication::activeModalWidget());
            QTimer::singleShot(0, editor, [&] {
                auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
                dialog->Panel->SetFieldText(1, date);
                dialog->ButWykonaj->click();
            });
            partOf<QAction>(*editor, u"TMIRepDtW"_s)->trigger();
            told = partOf<_TKomLineGOX>(*editor)->text();
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
        user.give("AcAktTW1");
        return told.trimmed();
    }

private Q_SLOTS:
    /// Its title is compared with the document from then on.
    void aFileOfAnOlderProgramIsOpened()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"1200|2021.03.31|Czynsz"_s});
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        _DokRN1 document = user.window->document();
        document.sources.clear();
        const QTemporaryDir folder;
        const QString file = folder.filePath(u"Nowak.vyc"_s);
        QCOMPARE(SaveToFile(document, file), QString());
        user.window->changes().forget();
        QVERIFY(user.window->session().open(file));
        QCOMPARE(user.window->attachments().sources.size(), 1);
    }

    void fromTheDocumentToTheFurtherTitle()
    {
        ReceivablesTrial user;
        user.open();
        user.typeRows("TabN", {u"1200|2021.03.31|Czynsz I"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        user.give("AcMkTW1V7");
        QVERIFY(user.status().contains(u"\"Oblicz\""));
        QVERIFY(titles(user).isEmpty());

        // Who is in a damaged file isn't missing.
        user.calculate();
        QFile creditor(titleCreditorFile(user.program.dataPath));
        QVERIFY(creditor.open(QIODevice::WriteOnly) && creditor.write("NazW1|Gmina|AdrW1|Pol") > 0);
        creditor.close();
        user.give("AcMkTW1V7");
        const QString problem = user.program.prompter.questions.last().text;
        QVERIFY2(problem.contains(u"WierzycielTW.txt"), qPrintable(problem));
        QVERIFY(creditor.remove());

        // What is missing is told first.
        user.program.prompter.answers = {{2, {}}};
        user.give("AcMkTW1V7");
        QVERIFY(user.program.prompter.questions.last().text.contains(u"dane zobowiązanego"));
        QVERIFY(titles(user).isEmpty());

        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        QCOMPARE(titles(user).LastMainTitle()->Positions.front().amount, 1200.0);
        QVERIFY(!user.action("AcMkTW1V7")->isVisible() && user.window->changes().areThere());

        // Its number can still be typed; in those that follow it cannot.
        for (const char *follower : {"AcMkTW1V7D", "AcMkZTW1V7"}) {
            user.give(follower);
            QVERIFY2(user.status().contains(u"nie ma numeru"), qPrintable(user.status()));
        }
        titles(user).LastMainTitle()->setValue(u"NrTW", u"T/1"_s);
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7D");
        auto *further = user.part<QMenu>("TmiWDTW1");
        Q_EMIT further->aboutToShow();
        QCOMPARE(further->actions().size(), 1);
        QAction *remove = further->actions().first()->menu()->actions().last();
        QCOMPARE(remove->text(), u"Usuń TW-1D(7) Nr T/1 z dnia 17.05.2024"_s);
        user.give("AcDelTW1"); // it would leave the further one alone
        QVERIFY(titles(user).FindById(100) && user.status().contains(u"dalszych tytułów"));
        user.program.prompter.answers = {{2, {}}, {1, {}}};
        remove->trigger();
        QVERIFY(titles(user).FindById(101));
        remove->trigger();
        QVERIFY(!titles(user).FindById(101));
        QVERIFY(user.status().endsWith(u"został usunięty"));
    }

    /// Also while its editor is open: typing one takes long.
    void whatATitleHasIsKeptForTheNextStart()
    {
        ReceivablesTrial user;
        user.open();
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        QTimer::singleShot(0, user.window.get(), [&] {
            DocumentChanges &changes = user.window->changes();
            QVERIFY(changes.areThere());
            changes.forget();
            auto *editor = QApplication::activeModalWidget();
            partOf<QAction>(*editor, u"TMIOpc2"_s)->trigger();
            QVERIFY(changes.areThere());
            editor->close();
        });
        user.give("AcMkTW1V7");
        QVERIFY(titles(user).LastMainTitle()->has(TitleMark::PartCD));
    }

    /// If the program breaks off, only what was typed last is lost; whoever gives it up loses it.
    void whatIsTypedInATitleIsInTheWorkingCopy()
    {
        ReceivablesTrial user;
        user.open();
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        TPathVELT desk = user.program.dataPath;
        desk.SetLevel3(u"DSK"_s);
        const auto copyHas = [folder = desk.GetPath(3)](const char *text) {
            QFile copy(folder + u"/DeskDok.txt"_s);
            return copy.open(QIODevice::ReadOnly) && copy.readAll().contains(text);
        };
        bool isKept = false;
        QTimer::singleShot(0, user.window.get(), [&] {
            auto *editor = qobject_cast<TFYRT_TWN *>(QApplication::activeModalWidget());
            QVERIFY(QTest::qWaitForWindowActive(editor));
            type(u"T/2405"_s, editor->focusWidget());
            isKept = QTest::qWaitFor([&] { return copyHas("T/2405"); }, 8000);
            user.program.prompter.answers = {{1, {}}};
            editor->close();
        });
        user.give("AcMkTW1V7");
        QVERIFY(isKept);
        QVERIFY(titles(user).LastMainTitle()->value(u"NrTW").isEmpty());
        QTRY_VERIFY_WITH_TIMEOUT(!copyHas("T/2405"), 8000);
    }

    /// The tool makes an empty document whose title is typed.
    void withoutADocument()
    {
        ReceivablesTrial user;
        user.open();
        QTimer::singleShot(0, user.window.get(), [&] {
            qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget())->ButWykonaj->click();
            leaveEditor(user);
        });
        user.give("TmiToolsMkTW1");
        _TW1 *title = titles(user).LastMainTitle();
        QVERIFY(title && title->IsManualNal());
        QCOMPARE(title->CalcSummary().date, user.program.calendar.today());

        // It can be changed, though there is nothing to calculate.
        title->Positions = {{.amount = 250}};
        title->setValue(u"NrTW", u"T/1"_s);
        user.window->form().setDate(PackDate(2024, 6, 28));
        user.program.prompter.answers = {{1, {}}}; // that day is still to come
        leaveEditorOf(user, "AcMkZTW1V7");
        const _TW1 *changed = titles(user).LastMainTitle();
        QVERIFY2(changed != title, qPrintable(user.status()));
        QVERIFY(changed->IsChanged() && changed->IsManualNal());
        QCOMPARE(changed->Positions, title->Positions);

        // The one before is still there to be printed and confirmed.
        auto *earlier = user.part<QMenu>("TmiTW1Before");
        QVERIFY(earlier->menuAction()->isVisible());
        Q_EMIT earlier->aboutToShow();
        QCOMPARE(earlier->actions().size(), 1);
        QString opened;
        QTimer::singleShot(0, user.window.get(), [&] {
            auto *editor = QApplication::activeModalWidget();
            opened = partOf<QLabel>(*editor, u"LabNrTW"_s)->text();
            editor->close();
        });
        earlier->actions().first()->trigger();
        QVERIFY2(opened.endsWith(DateToTextDMY(title->CalcSummary().date)), qPrintable(opened));
    }

    /// The next title is another debtor's, though often for the same kind of receivables.
    void theToolBeginsAnew()
    {
        ReceivablesTrial user;
        user.open();
        const auto issue = [&](const std::function<void(_TRPar &)> &choose) {
            QTimer::singleShot(0, user.window.get(), [&] {
                auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
                choose(*dialog->Panel);
                dialog->ButWykonaj->click();
                leaveEditor(user);
            });
            user.give("TmiToolsMkTW1");
            return titles(user).LastMainTitle();
        };
        enum ToolField { Date = 1, Receivables, Interest, Obligor };
        QString interest;
        int ownInterest = 0;
        const _TW1 *title = issue([&](_TRPar &panel) {
            auto *receivables = qobject_cast<QComboBox *>(panel.input(Receivables));
            auto *charged = qobject_cast<QComboBox *>(panel.input(Interest));
            charged->setCurrentIndex(1);
            receivables->setCurrentIndex(5); // of social assistance, which decides on its interest
            interest = charged->currentText();
            receivables->setCurrentIndex(0);
            ownInterest = charged->currentIndex();
            panel.SetFieldText(Date, u"2024.01.31");
            for (const auto &[field, line] : {std::pair(Receivables, 2), std::pair(Obligor, 1)}) {
                panel.input(field)->setFocus();
                for (int i = 0; i < line; ++i)
                    press(Qt::Key_Down, panel.input(field));
            }
        });
        QCOMPARE(interest, u"Nie nalicza się"_s);
        QCOMPARE(ownInterest, 1);
        QVERIFY(title && title->IsManualNal());
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 1, 31));
        QCOMPARE(title->StatusSet.SRN, u"NPFA"_s);

        user.window->changes().forget();
        title = issue([](_TRPar &) {});
        QCOMPARE(title->CalcSummary().date, user.program.calendar.today());
        QCOMPARE(title->StatusSet.SRN, u"NPFA"_s);
        QCOMPARE(title->obligorKind(), ObligorKind::Person);
    }

    /// Also when the document has been in its file, which doesn't repeat it for the title.
    void anOlderTitlesNumberBeginsWithTheKindOfBenefit()
    {
        ReceivablesTrial user;
        user.open();
        user.window->changeCode(CalcCode::of(u"US1K03"_s));
        user.typeRows("TabN", {u"972|2024.04.30|Kwiecień"_s});
        user.typeHeader(u"Kowalski"_s, u"2024.05.10"_s);
        user.calculate();
        const auto inEditor = [&](const char *command, const QStringList &given) {
            QTimer::singleShot(0, user.window.get(), [given] {
                auto *editor = QApplication::activeModalWidget();
                for (const QString &name : given)
                    partOf<QAction>(*editor, name)->trigger();
            });
            user.give(command);
        };
        user.program.prompter.answers = {{1, {}}};
        inEditor("AcMkTYT", {u"TNIExit"_s});
        user.program.prompter.files = {user.program.folder.filePath(u"Kowalski.vyc"_s)};
        QVERIFY2(user.window->session().saveAs(), qPrintable(user.status()));
        inEditor("AcAktTYT", {u"SBtnWstawNrETW"_s, u"TNIExit"_s});
        QCOMPARE(user.window->attachments().title.CalcSummary().number, u"TNPSR2405/...."_s);
    }

    /// What has no place on a title is told with its amount before there is one.
    void interestThatNoTitleNamesIsTold_data()
    {
        QTest::addColumn<int>("interest");
        QTest::addColumn<QString>("reason");
        QTest::newRow("of paid principal") << int(InterestKind::US) << u"jest zapłacona"_s;
        QTest::newRow("of a kind without a number") << int(InterestKind::MX) << u"rodzaju"_s;
    }
    void interestThatNoTitleNamesIsTold()
    {
        QFETCH(int, interest);
        QFETCH(QString, reason);
        ReceivablesTrial user;
        user.open();
        user.choose("CBTbOds", interest);
        user.typeRows("TabN", {u"1000|2021.03.31|Czynsz I"_s, u"500|2024.01.31|Czynsz II"_s});
        user.typeRows("TabW", {u"1000|2022.03.31|<NG>"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        user.calculate();
        const auto &rows = user.window->result()->document.receivables;
        double told = rows[0].result.interestDue;
        if (interest == int(InterestKind::MX))
            told += rows[1].result.interestDue;
        const QString amount = u"odsetek w kwocie %1 zł"_s.arg(amountInText(told));
        for (const char *command : {"AcMkTW1V7", "AcMkTYT"}) {
            user.program.prompter.questions.clear();
            user.program.prompter.answers = {{2, {}}};
            user.give(command);
            const QString text = user.program.prompter.questions.value(0).text;
            QVERIFY2(text.contains(amount) && text.contains(reason), qPrintable(text));
        }
        QVERIFY(titles(user).isEmpty() && !user.window->attachments().title.HasTitle());
    }

    /// Its document is settled on that day, and the title says what is due then.
    void anotherDay()
    {
        ReceivablesTrial user;
        user.program.calendar.time = QDateTime(QDate(2024, 6, 18), QTime(9, 0));
        settle(user, u"2024.05.17"_s, {u"1200|2021.03.31|Czynsz I"_s});
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        const double before = titles(user).LastMainTitle()->Positions.at(0).interest;
        QCOMPARE(changeDate(user, u"17.06.2024"_s),
                 u"Należności rozliczono na dzień: 2024.06.17"_s);
        const _TW1 *title = titles(user).LastMainTitle();
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 6, 17));
        const Settlement *result = user.window->result();
        QVERIFY(result && result->date == PackDate(2024, 6, 17));
        QCOMPARE(title->Positions.at(0).interest,
                 result->document.receivables[0].result.interestDue);
        QVERIFY(title->Positions.at(0).interest > before);

        // Before anything is due there is no title, and none changes.
        const QString problem = changeDate(user, u"17.06.2020"_s);
        QVERIFY2(problem.contains(u"wcześniejsza niż terminy"), qPrintable(problem));
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 6, 17));
        QVERIFY(user.window->result() && user.window->result()->date == PackDate(2024, 6, 17));
        QCOMPARE(user.window->document().main.header.DtBr, PackDate(2024, 6, 17));

        // Nor when the user declines what the settlement would leave out.
        user.grid("TabN").Zaznacz(1, MarkMode::Mark);
        user.program.prompter.answers = {{3, {}}};
        QVERIFY(changeDate(user, u"18.06.2024"_s).contains(u"nie został rozliczony"));
        user.grid("TabN").UnmarkAll();
        user.give("SBtnOffTabWpl");
        user.program.prompter.answers = {{2, {}}};
        QVERIFY(changeDate(user, u"18.06.2024"_s).contains(u"nie została zmieniona"));
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 6, 17));
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 6, 17));
    }

    /// Its positions are made anew from all that is due.
    void theSameDayAgain()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.17"_s, {u"1200|2021.03.31|Czynsz"_s, u"300|2021.04.30|Woda"_s});
        user.grid("TabN").Zaznacz(2, MarkMode::Mark);
        user.program.prompter.answers = {{1, {}}, {1, {}}, {1, {}}};
        user.calculate();
        leaveEditorOf(user, "AcMkTW1V7");
        QCOMPARE(titles(user).LastMainTitle()->CalcSumNal(), 1200.0);
        user.grid("TabN").UnmarkAll();
        user.program.prompter.answers = {{2, {}}, {1, {}}};
        changeDate(user, u"17.05.2024"_s);
        QCOMPARE(titles(user).LastMainTitle()->CalcSumNal(), 1500.0);
    }

    /// Between the days the first rent is paid, and a third one falls due.
    void typedPeriodsStayWithTheirReceivables()
    {
        ReceivablesTrial user;
        settle(user, u"2021.05.10"_s,
               {u"500|2021.02.28|Luty"_s, u"700|2021.03.31|Marzec"_s, u"900|2021.05.31|Maj"_s},
               {u"507,00|2021.05.20|"_s});
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        const std::vector<TitlePosition> &positions = titles(user).LastMainTitle()->Positions;
        QCOMPARE(positions.size(), 2);
        const PackedDate typed[] = {PackDate(2021, 1, 15), PackDate(2021, 2, 15)};
        for (size_t i = 0; i < 2; ++i)
            titles(user).LastMainTitle()->Positions[i].periodFrom = typed[i];

        user.program.prompter.questions.clear();
        // The first answer each time: what was paid since is told, but the title stays.
        user.program.prompter.answers = {{2, {}}, {2, {}}, {2, {}}, {1, {}}};
        QVERIFY(changeDate(user, u"15.06.2021"_s).endsWith(u"nie została zmieniona"));
        QCOMPARE(positions.front().periodFrom, typed[0]);
        const QString question = user.program.prompter.questions.value(1).text;
        QVERIFY2(question.contains(u"500,00 zł: 2021.01.15"), qPrintable(question));
        QVERIFY2(!question.contains(u"700,00 zł"), qPrintable(question));

        QVERIFY(changeDate(user, u"15.06.2021"_s).startsWith(u"Należności rozliczono"));
        QCOMPARE(positions.size(), 2);
        QCOMPARE(positions[0].periodFrom, typed[1]);
        QCOMPARE(positions[1].periodFrom, PackDate(2021, 5, 31));

        titles(user).LastMainTitle()->setValue(u"NrTW", u"T/1"_s);
        auto later = *user.window->typedDocument();
        later.main.header.DtBr = PackDate(2021, 7, 15);
        user.window->showChanged(later);
        user.calculate();
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkZTW1V7");
        const _TW1 *changed = titles(user).LastMainTitle();
        QVERIFY(changed->IsChanged());
        QCOMPARE(changed->Positions[0].periodFrom, typed[1]);

        later.main.header.DtBr = PackDate(2021, 6, 15); // that of the title which it changes
        later.titles = titles(user);
        user.window->showChanged(later);
        user.calculate();
        user.program.prompter.answers = {{1, {}}, {1, {}}};
        user.give("TMIAktTW1");
        QVERIFY2(user.status().contains(u"powinna być późniejsza"), qPrintable(user.status()));
        QCOMPARE(titles(user).LastMainTitle()->CalcSummary().date, PackDate(2021, 7, 15));
    }

    /// Otherwise two authorities would have the same title with other amounts.
    void aFurtherTitleStaysLikeTheOneThatWasSent()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"972|2024.04.30|Kwiecień"_s});
        user.program.prompter.answers = {{1, {}}, {1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        titles(user).LastMainTitle()->setValue(u"NrTW", u"T/1"_s);
        titles(user).LastMainTitle()->StatusSet.dates.DtWys = PackDate(2024, 5, 10);
        leaveEditorOf(user, "AcMkTW1V7D");

        auto document = *user.window->typedDocument();
        document.main.receivables[0].kwtN = 900;
        user.window->showChanged(document);
        user.calculate();
        user.program.prompter.questions.clear();
        user.program.prompter.answers = {{1, {}}};
        auto *further = user.part<QMenu>("TmiWDTW1");
        Q_EMIT further->aboutToShow();
        leaveEditor(user);
        further->actions().first()->menu()->actions().first()->trigger();
        const QString told = user.program.prompter.questions.value(0).text;
        QVERIFY2(told.contains(u"było 972,00, jest 900,00"), qPrintable(told));
        QCOMPARE(titles(user).FindById(101)->CalcSumNal(), 972.0);
    }

    /// Approved, and paid in part before it is printed.
    void aTitleThatNoLongerFitsIsUpdated()
    {
        ReceivablesTrial user;
        user.open();
        user.typeRows("TabN", {u"972|2024.04.30|Kwiecień"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.10"_s);
        user.choose("CBTbOds", int(InterestKind::NO));
        user.calculate();
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        titles(user).LastMainTitle()->StatusSet.dates.DtZatw = PackDate(2024, 5, 10);
        leaveEditorOf(user, "AcAktTW1");
        user.program.prompter.questions.clear();

        auto document = *user.window->typedDocument();
        document.main.payments.push_back(paid(94, PackDate(2024, 5, 14)));
        user.window->showChanged(document);
        user.calculate();
        const _TW1 &title = *titles(user).LastMainTitle();
        // It stays, and isn't printed.
        user.program.prompter.answers = {{2, {}}, {2, {}}};
        QTimer::singleShot(0, user.window.get(), [] {
            auto *editor = QApplication::activeModalWidget();
            partOf<QAction>(*editor, u"TMIPrintDok"_s)->trigger();
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
        user.give("AcAktTW1");
        QCOMPARE(user.program.prompter.questions.size(), 2);
        for (const Question &question : user.program.prompter.questions) {
            QVERIFY2(question.text.contains(u"należność główna: było 972,00, jest 878,00"),
                     qPrintable(question.text));
            QCOMPARE(question.defaultButton, 2); // it may have been sent
        }
        QVERIFY(title.IsApproved());

        // Whoever wants it all the same is asked once, not for each file and print.
        user.program.prompter.questions.clear();
        user.program.prompter.answers = {{2, {}}, {1, {}}};
        QTimer::singleShot(0, user.window.get(), [] {
            auto *editor = QApplication::activeModalWidget();
            partOf<QAction>(*editor, u"SBtnXML"_s)->trigger();
            partOf<QAction>(*editor, u"SBtnXML"_s)->trigger();
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
        user.give("AcAktTW1");
        QCOMPARE(std::ranges::count_if(user.program.prompter.questions,
                                       [](const Question &question) {
                                           return question.text.contains(u"Czy mimo to"_s);
                                       }),
                 1);

        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcAktTW1");
        QCOMPARE(title.CalcSumNal(), 878.0);
        QCOMPARE(title.CalcSummary().date, PackDate(2024, 5, 17)); // today
        QVERIFY(!title.IsApproved());
        leaveEditorOf(user, "AcAktTW1"); // without a question

        // An amount that can't be read isn't taken for nothing.
        user.window->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(user.window.get()));
        user.typeCell("TabW", "kwtWpl", 1, u"9-4"_s);
        user.program.prompter.questions.clear();
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcAktTW1");
        const QString told = user.program.prompter.questions.value(0).text;
        QVERIFY2(told.contains(u"nie można odczytać"), qPrintable(told));
        QCOMPARE(title.CalcSumNal(), 878.0);
    }

    /// No title can claim it, but the debtor owes it.
    void interestThatIsLeftOfATitleIsTold()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"972|2024.04.30|Kwiecień"_s});
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        auto document = *user.window->typedDocument();
        document.main.payments.push_back(paid(972, PackDate(2024, 5, 14), u"<NG>"_s));
        user.window->showChanged(document);
        user.program.prompter.questions.clear();
        leaveEditorOf(user, "AcAktTW1");
        const QString told = user.program.prompter.questions.value(0).text;
        QVERIFY2(told.contains(u"Tytuł nie obejmie odsetek w kwocie 4,19 zł"), qPrintable(told));
    }

    /// The title demands the whole debt, whatever the window shows.
    void anUpdateTellsWhatWasPaidOnInstalments()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"972|2024.04.30|Kwiecień"_s});
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7");
        auto document = *user.window->typedDocument();
        document.main.receivables[0].kwtN = 900;
        document.instalments = document.main;
        document.instalments.payments = {paid(60, PackDate(2024, 5, 10))};
        document.instalments.payments.front().kwtWplOK = 40; // deducted
        document.main.payments = {paid(50, PackDate(2024, 5, 9), u"*HR Rata 1"_s)};
        for (const bool isShown : {false, true}) {
            document.showsInstalments = isShown;
            user.window->showChanged(document);
            user.program.prompter.questions.clear();
            leaveEditorOf(user, "AcAktTW1");
            const QString told = user.program.prompter.questions.value(0).text;
            QVERIFY2(told.contains(u"Na raty wpłynęło 100,00 zł"), qPrintable(told));
            QVERIFY2(told.contains(u"(*HR) liczą się jak otrzymane: 50,00 zł"), qPrintable(told));
        }
    }

    /// An authority that computed it from the day on the title would come to another amount.
    void interestThatNoDayGivesIsTold()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.17"_s, {u"300|2021.01.31|Styczeń"_s, u"1000|2021.03.31|Marzec"_s},
               {u"50|2022.03.31|<OD>"_s});
        for (const char *command : {"AcMkTW1V7", "AcMkTYT"}) {
            user.program.prompter.questions.clear();
            user.program.prompter.answers = {{2, {}}};
            user.give(command);
            const QString text = user.program.prompter.questions.value(0).text;
            QVERIFY2(
                text.contains(u"wiersz 2: należne 286,63 zł, a od 2021.04.01 wypada 314,46 zł"),
                qPrintable(text));
        }
    }
};

ADD_TESTS(TitleCommandsTest)
#include "title_commands_test.moc"
