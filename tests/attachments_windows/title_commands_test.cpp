#include "attachments/rn_document_file.h"
#include "core/document_formats.h"
#include "parties/title_creditor.h"
#include "rn/receivables_trial.h"
#include "rn/typed_rows.h"
#include "rn/windows/rn_form.h"
#include "titles/windows/title_window.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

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

    static void fillIn(_TW1 &title)
    {
        for (const QStringView field : {u"NrTW", u"OE1", u"Naz", u"mst", u"DP11"})
            title.setValue(field, u"T/1"_s);
    }

    /// Leaves the editor that is about to open, as "Wyjscie" does.
    void leaveEditor(const ReceivablesTrial &user)
    {
        QTimer::singleShot(0, user.window.get(), [] {
            const QWidget *editor = QApplication::activeModalWidget();
            QVERIFY(editor);
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
    }

    /// The same for the command that opens it. Gives what the editor says.
    QString leaveEditorOf(const ReceivablesTrial &user, const char *command)
    {
        QString told;
        QTimer::singleShot(0, user.window.get(), [&told] {
            if (auto *editor = QApplication::activeModalWidget())
                told = partOf<_TKomLineGOX>(*editor)->text();
        });
        leaveEditor(user);
        user.give(command);
        return told;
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

    /// Gives what the editor says then. Its user thinks of approving the title, too.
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
            partOf<QAction>(*editor, u"TMIZatwTW"_s)->trigger(); // and no
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
        user.give("AcAktTW1");
        return told;
    }

    /// Opens the current title, thinks of approving it and leaves. Gives the question.
    static QString askedAtApproval(ReceivablesTrial &user)
    {
        user.program.prompter.questions.clear();
        QTimer::singleShot(0, user.window.get(), [] {
            auto *editor = QApplication::activeModalWidget();
            partOf<QAction>(*editor, u"TMIZatwTW"_s)->trigger(); // and no
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
        user.give("AcAktTW1");
        const QList<Question> &asked = user.program.prompter.questions;
        return asked.size() == 1 ? asked[0].text : QString();
    }

private Q_SLOTS:
    /// Its title is compared with the document from then on.
    void aFileOfAnOlderProgramIsOpened()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"1200|2021.03.31|Czynsz"_s});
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

        user.calculate();
        const QString told = leaveEditorOf(user, "AcMkTW1V7");
        QVERIFY2(told.contains(u"Brakuje: danych zobowiązanego, oznaczenia wierzyciela, "),
                 qPrintable(told));
        QCOMPARE(user.program.prompter.questions.size(), 0);
        QCOMPARE(titles(user).LastMainTitle()->Positions.front().amount, 1200.0);
        QVERIFY(!user.action("AcMkTW1V7")->isVisible() && user.window->changes().areThere());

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

    void theToolProposesWhatWasChosenLast()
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
        enum ToolField { Date = 1, Receivables, Obligor = 4 };
        const _TW1 *title = issue([&](_TRPar &panel) {
            panel.SetFieldText(Date, u"2024.01.31");
            for (const auto &[field, line] : {std::pair(Receivables, 2), std::pair(Obligor, 1)}) {
                panel.input(field)->setFocus();
                for (int i = 0; i < line; ++i)
                    press(Qt::Key_Down, panel.input(field));
            }
        });
        QVERIFY(title && title->IsManualNal());
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 1, 31));
        QCOMPARE(title->StatusSet.SRN, u"NPFA"_s);

        user.window->changes().forget();
        title = issue([](_TRPar &) {});
        QCOMPARE(title->CalcSummary().date, PackDate(2024, 1, 31));
        QCOMPARE(title->StatusSet.SRN, u"NPFA"_s);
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
        inEditor("AcMkTYT", {u"TNIExit"_s});
        user.program.prompter.files = {user.program.folder.filePath(u"Kowalski.vyc"_s)};
        QVERIFY2(user.window->session().saveAs(), qPrintable(user.status()));
        inEditor("AcAktTYT", {u"SBtnWstawNrETW"_s, u"TNIExit"_s});
        QCOMPARE(user.window->attachments().title.CalcSummary().number, u"TNPSR2405/...."_s);
    }

    /// What has no place on a title is told with its amount.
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
            const QString text = leaveEditorOf(user, command);
            QVERIFY2(text.contains(amount) && text.contains(reason), qPrintable(text));
        }
    }

    /// The title says what is due then; its document stays as it is settled.
    void anotherDay()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.17"_s, {u"1200|2021.03.31|Czynsz I"_s});
        leaveEditorOf(user, "AcMkTW1V7");
        const double before = titles(user).LastMainTitle()->Positions.at(0).interest;
        changeDate(user, u"17.06.2024"_s);
        const _TW1 title = *titles(user).LastMainTitle();
        QCOMPARE(title.CalcSummary().date, PackDate(2024, 6, 17));
        QVERIFY(user.window->result() && user.window->result()->date == PackDate(2024, 5, 17));
        auto later = *user.window->typedDocument();
        later.main.header.DtBr = PackDate(2024, 6, 17);
        user.window->showChanged(later);
        user.calculate();
        QCOMPARE(title.Positions.at(0).interest,
                 user.window->result()->document.receivables[0].result.interestDue);
        QVERIFY(title.Positions.at(0).interest > before);
    }

    /// Its positions are made anew from all that is due.
    void theSameDayAgain()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.17"_s, {u"1200|2021.03.31|Czynsz"_s, u"300|2021.04.30|Woda"_s});
        user.grid("TabN").Zaznacz(2, MarkMode::Mark);
        user.program.prompter.answers = {{1, {}}, {1, {}}};
        user.calculate();
        leaveEditorOf(user, "AcMkTW1V7");
        QCOMPARE(titles(user).LastMainTitle()->CalcSumNal(), 1200.0);
        user.grid("TabN").UnmarkAll();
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
        leaveEditorOf(user, "AcMkTW1V7");
        const std::vector<TitlePosition> &positions = titles(user).LastMainTitle()->Positions;
        QCOMPARE(positions.size(), 2);
        const PackedDate typed[] = {PackDate(2021, 1, 15), PackDate(2021, 2, 15)};
        for (size_t i = 0; i < 2; ++i)
            titles(user).LastMainTitle()->Positions[i].periodFrom = typed[i];

        // That of the first one is told as lost, also when the title is approved.
        fillIn(*titles(user).LastMainTitle());
        const QString told = changeDate(user, u"15.06.2021"_s);
        const QString asked = user.program.prompter.asked().value(0);
        for (const QString &text : {told, asked})
            QVERIFY2(text.contains(u"500,00 zł: 2021.01.15"), qPrintable(text));
        QCOMPARE(positions.size(), 2);
        QCOMPARE(positions[0].periodFrom, typed[1]);
        QCOMPARE(positions[1].periodFrom, PackDate(2021, 5, 31));

        titles(user).LastMainTitle()->setValue(u"NrTW", u"T/1"_s);
        auto later = *user.window->typedDocument();
        later.main.header.DtBr = PackDate(2021, 7, 15);
        user.window->showChanged(later);
        user.calculate();
        leaveEditorOf(user, "AcMkZTW1V7");
        const _TW1 *changed = titles(user).LastMainTitle();
        QVERIFY(changed->IsChanged());
        QCOMPARE(changed->Positions[0].periodFrom, typed[1]);
    }

    /// Otherwise two authorities would have the same title with other amounts.
    void aFurtherTitleStaysLikeTheOneThatWasSent()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"972|2024.04.30|Kwiecień"_s});
        leaveEditorOf(user, "AcMkTW1V7");
        titles(user).LastMainTitle()->setValue(u"NrTW", u"T/1"_s);
        titles(user).LastMainTitle()->StatusSet.dates.DtWys = PackDate(2024, 5, 10);
        user.program.prompter.answers = {{1, {}}};
        leaveEditorOf(user, "AcMkTW1V7D");

        auto document = *user.window->typedDocument();
        document.main.receivables[0].kwtN = 900;
        user.window->showChanged(document);
        user.calculate();
        auto *further = user.part<QMenu>("TmiWDTW1");
        Q_EMIT further->aboutToShow();
        leaveEditor(user);
        further->actions().first()->menu()->actions().first()->trigger();
        QCOMPARE(titles(user).FindById(101)->CalcSumNal(), 972.0);
    }

    /// Opening, printing and exporting it ask nothing; whoever approves it is asked.
    void aTitleThatNoLongerFits()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"972|2024.04.30|Kwiecień"_s});
        leaveEditorOf(user, "AcMkTW1V7");
        _TW1 &title = *titles(user).LastMainTitle();
        fillIn(title);
        auto document = *user.window->typedDocument();
        document.main.receivables[0].kwtN = 900;
        document.instalments = document.main;
        document.instalments.payments = {paid(60, PackDate(2024, 5, 10))};
        document.instalments.payments.front().kwtWplOK = 40; // deducted
        document.main.payments = {paid(50, PackDate(2024, 5, 9), u"*HR Rata 1"_s)};
        document.titles = titles(user);
        for (const bool isShown : {false, true}) {
            document.showsInstalments = isShown;
            user.window->showChanged(document);
            const QString asked = askedAtApproval(user);
            for (const auto &text :
                 {u"należność główna: było 972,00, jest 850,14"_s, u"Na raty wpłynęło 100,00 zł"_s,
                  u"(*HR) liczą się jak otrzymane: 50,00 zł"_s, u"Czy zatwierdzić TW"_s})
                QVERIFY2(asked.contains(text), qPrintable(asked));
        }
        titles(user).LastMainTitle()->StatusSet.dates.DtZatw = PackDate(2024, 5, 10);
        user.program.prompter.questions.clear();
        QTimer::singleShot(0, user.window.get(), [] {
            auto *editor = QApplication::activeModalWidget();
            partOf<QAction>(*editor, u"SBtnXML"_s)->trigger();
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        });
        user.give("AcAktTW1");
        for (const QString &asked : user.program.prompter.asked())
            QVERIFY2(!asked.contains(u"972,00"), qPrintable(asked));
        QCOMPARE(titles(user).LastMainTitle()->CalcSumNal(), 972.0);
    }

    /// Another program has kept no source of the title.
    void whatCannotBeReadIsNamedAtApproval()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.10"_s, {u"972|2024.04.30|Kwiecień"_s});
        leaveEditorOf(user, "AcMkTW1V7");
        fillIn(*titles(user).LastMainTitle());
        auto document = *user.window->typedDocument();
        document.sources.clear();
        document.main.receivables[0].TerZ = 0;
        user.window->showChanged(document);
        QFile creditor(titleCreditorFile(user.program.dataPath));
        QVERIFY(creditor.open(QIODevice::WriteOnly));
        creditor.write("NazW1|Burmistrz|WKonto");
        creditor.close();
        const QString asked = askedAtApproval(user);
        for (const QString &text :
             {u"Nie można sprawdzić kwot: Tabela należności, wiersz 1"_s, u"Nazwa wierzyciela"_s})
            QVERIFY2(asked.contains(text), qPrintable(asked));
    }

    /// An authority that computed it from the day on the title would come to another amount.
    void interestThatNoDayGivesIsTold()
    {
        ReceivablesTrial user;
        settle(user, u"2024.05.17"_s, {u"300|2021.01.31|Styczeń"_s, u"1000|2021.03.31|Marzec"_s},
               {u"50|2022.03.31|<OD>"_s});
        for (const char *command : {"AcMkTW1V7", "AcMkTYT"}) {
            const QString text = leaveEditorOf(user, command);
            QVERIFY2(
                text.contains(u"pozycja 2: należne 286,63 zł, a od 2021.04.01 wypada 314,46 zł"),
                qPrintable(text));
        }
    }
};

ADD_TESTS(TitleCommandsTest)
#include "title_commands_test.moc"
