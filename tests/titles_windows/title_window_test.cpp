#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "rates/windows/table_editor.h"
#include "titles/windows/title_template_dialog.h"
#include "titles/windows/title_window.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QCheckBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTimer>
#include <QToolButton>

using namespace Qt::StringLiterals;

class TitleWindowTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<TestServices> program_;
    std::unique_ptr<TPLOAG> tables_;

    static _TW1 sample(int version = newestTitleVersion)
    {
        _TW1 title(version);
        title.StatusSet.SRN = u"NPSR"_s;
        title.MainSet.ReadValuesLine(
            u"NrTW|T/1|DtTW|17.05.2024|OE1|Naczelnik|Naz|Kowalski|mst|Lublin|DP7|1|DP11|art. 15|"
            "EP6|1|EP9|art. 15|");
        title.Positions = {{.amount = 800}, {.amount = 1250.5, .interest = 13.2}};
        return title;
    }
    std::unique_ptr<TFYRT_TWN> open(_TW1 &title)
    {
        auto window = std::make_unique<TFYRT_TWN>(
            title, TitleSurroundings{program_->services, *tables_}, nullptr);
        window->show();
        return window;
    }

    static _TRPar &panel(const TFYRT_TWN &window) { return *partOf<_TRPar>(window); }
    static void typeInField(TFYRT_TWN &window, QStringView field, const QString &text)
    {
        auto *box = qobject_cast<QLineEdit *>(panel(window).input(fieldOf(window, field)));
        QVERIFY(box && box->isEnabled());
        box->setFocus();
        typeOver(text + u'\n', box);
    }
    static int fieldOf(const TFYRT_TWN &window, QStringView name)
    {
        return window.fields().FindField(name);
    }
    static void give(TFYRT_TWN &window, const char16_t *command)
    {
        auto *action = partOf<QAction>(window, QString::fromUtf16(command));
        QVERIFY(action && action->isEnabled());
        action->trigger();
    }
    /// Does something in the dialog that is about to open.
    template <typename Dialog, typename Action>
    void inDialog(Action action)
    {
        QTimer::singleShot(0, this, [action] {
            auto *dialog = qobject_cast<Dialog *>(QApplication::activeModalWidget());
            QVERIFY(dialog);
            action(*dialog);
            if (dialog->isVisible())
                dialog->reject();
        });
    }

private Q_SLOTS:
    void init()
    {
        program_ = std::make_unique<TestServices>();
        tables_ = std::make_unique<TPLOAG>(program_->calendar);
        TPathVELT path = program_->dataPath;
        path.SetLevel3(u"TW-1_Wz"_s);
        QDir().mkpath(path.GetFullPath());
    }

    /// Typed values follow the title into another kind of form and back.
    void anotherKindKeepsWhatWasTyped()
    {
        _TW1 title = sample();
        const auto window = open(title);
        typeInField(*window, u"gmin", u"Lublin"_s);
        window->changeKind(ObligorKind::Couple);
        typeInField(*window, u"Naz2", u"Kowalska"_s);
        window->changeKind(ObligorKind::Partnership);
        QCOMPARE(fieldOf(*window, u"Naz2"), -1);
        typeInField(*window, u"Nazwa", u"Kowalski i syn"_s);
        window->changeKind(ObligorKind::Couple);
        QCOMPARE(panel(*window).GetFieldText(fieldOf(*window, u"Naz2")), u"Kowalska"_s);
        QCOMPARE(title.value(u"gmin"), u"Lublin"_s);
        QCOMPARE(title.value(u"Nazwa"), u"Kowalski i syn"_s);
        QCOMPARE(title.Positions.size(), 2);
        QVERIFY(title.Modified);
    }

    /// Also when the title is approved, which is when it is exported.
    void exportFollowsItsOptions()
    {
        _TW1 title = sample();
        title.StatusSet.dates.DtZatw = PackDate(2024, 5, 17);
        int exports = 0;
        TFYRT_TWN window(title,
                         {.services = program_->services,
                          .tables = *tables_,
                          .exportFile =
                              [&](const _TW1 &, QWidget *) {
                                  ++exports;
                                  return ExportReport{u"struktury nie porównano"_s, true};
                              }},
                         nullptr);
        window.show();
        give(window, u"TMI_DispXML");
        QCOMPARE(program_->settings.ReadBoolValue(u"VELTYRT\\eTW"_s, u"Display_XML"_s), false);
        give(window, u"SBtnXML");
        QCOMPARE(exports, 1);
        QVERIFY(window.findChild<_TKomLineGOX *>()->text().contains(u"struktury nie porównano"));
    }

    /// From approval to the receipt and back, in every version.
    void wayOfATitle_data()
    {
        QTest::addColumn<int>("version");
        for (int version = 1; version <= newestTitleVersion; ++version)
            QTest::addRow("%d", version) << version;
    }
    void wayOfATitle()
    {
        QFETCH(int, version);
        _TW1 title = sample(version);
        const auto window = open(title);
        typeInField(*window, u"NrTW", u"T/2..."_s); // the clerk's own number is missing
        give(*window, u"TMIZatwTW");
        QVERIFY(!title.IsApproved());

        typeInField(*window, u"NrTW", u"T/2"_s);
        program_->prompter.answers = {{1, {}}};
        give(*window, u"TMIZatwTW");
        QVERIFY(title.IsApproved());
        QCOMPARE(title.value(u"NrTW"), u"T/2"_s); // as it was typed
        QCOMPARE(title.value(u"Kraj"), u"Polska"_s);
        QVERIFY(!panel(*window).input(fieldOf(*window, u"Naz"))->isEnabled());

        inDialog<TFRPAR1>([](TFRPAR1 &dialog) {
            dialog.Panel->SetFieldText(1, u"2024.05.16"); // before the title
            dialog.ButWykonaj->click();
            QVERIFY(dialog.isVisible());
            dialog.Panel->SetFieldText(1, u"2024.05.20");
            dialog.ButWykonaj->click();
        });
        give(*window, u"TMIPotwWys");
        QCOMPARE(title.StatusSet.dates.DtWys, PackDate(2024, 5, 20));
        QVERIFY(!window->findChild<QAction *>(u"TMIDelZatwTW"_s)->isEnabled());
        program_->prompter.answers = {{1, {}}};
        give(*window, u"TMIDelPotw");
        give(*window, u"TMIDelZatwTW");
        QCOMPARE(title.StatusSet.dates, TitleStatus());
        QVERIFY(panel(*window).input(fieldOf(*window, u"Naz"))->isEnabled());
    }

    /// The first field that must be filled gets the keyboard; what may be missing is in the
    /// question.
    void approvalNamesWhatIsMissing()
    {
        _TW1 title = sample();
        title.setValue(u"Naz", {});
        const auto window = open(title);
        const auto &questions = program_->prompter.questions;
        give(*window, u"TMIZatwTW");
        QVERIFY(questions.isEmpty());
        QCOMPARE(window->focusWidget(), panel(*window).input(fieldOf(*window, u"Naz")));

        typeInField(*window, u"Naz", u"Kowalska"_s);
        program_->prompter.answers = {{2, {}}};
        give(*window, u"TMIZatwTW");
        QCOMPARE(questions.size(), 1);
        QVERIFY2(questions[0].text.contains(u"- D: 1. Akt normatywny\n"_s),
                 qPrintable(questions[0].text));
        QVERIFY(!title.IsApproved());
    }

    void aRemarkIsReadInTheMenu()
    {
        _TW1 title = sample();
        title.StatusSet.dates.DtZatw = title.StatusSet.dates.DtWys = PackDate(2024, 5, 17);
        auto window = open(title);
        const auto *remark = partOf<QAction>(*window, u"TMIUwagi"_s);
        QCOMPARE(remark->text(), u"Uwagi: ..."_s);
        inDialog<TFRPAR1>([](TFRPAR1 &dialog) {
            dialog.Panel->SetFieldText(2, u"Zwrot z US");
            dialog.ButWykonaj->click();
        });
        give(*window, u"TMIUwagi");
        QCOMPARE(remark->text(), u"Uwagi: 2024.05.17 Zwrot z US"_s);
        program_->calendar.time = program_->calendar.time.addDays(7);
        window = open(title);
        remark = partOf<QAction>(*window, u"TMIUwagi"_s);
        inDialog<TFRPAR1>([](TFRPAR1 &dialog) { dialog.ButWykonaj->click(); }); // only read
        give(*window, u"TMIUwagi");
        QCOMPARE(remark->text(), u"Uwagi: 2024.05.17 Zwrot z US"_s);
    }

    void theCloseBoxAsks()
    {
        _TW1 title = sample();
        auto window = open(title);
        window->close();
        QVERIFY(!window->isVisible() && program_->prompter.questions.isEmpty());

        window = open(title);
        typeInField(*window, u"Naz", u"Nowak"_s);
        program_->prompter.answers = {{2, {}}, {1, {}}};
        window->close();
        QVERIFY(window->isVisible());
        window->close();
        QVERIFY(!window->isVisible());
        QCOMPARE(title.value(u"Naz"), u"Kowalski"_s);
    }

    /// The title now names the heir. The mouse leaves the field without a word to it.
    void thePeselBringsItsDateOfBirth()
    {
        _TW1 title = sample();
        title.setValue(u"dtur", u"23.11.1978"_s);
        const auto window = open(title);
        QVERIFY(QTest::qWaitForWindowActive(window.get()));
        auto *pesel = qobject_cast<QLineEdit *>(panel(*window).input(fieldOf(*window, u"pesel")));
        pesel->setFocus();
        typeOver(u"90010111119"_s, pesel);
        panel(*window).input(fieldOf(*window, u"Naz"))->setFocus();
        QCOMPARE(panel(*window).GetFieldText(fieldOf(*window, u"dtur")), u"01.01.1990"_s);
        give(*window, u"TNIExit");
        QCOMPARE(title.value(u"dtur"), u"01.01.1990"_s);
    }

    /// It may be what the obligor has.
    void aWrongPeselIsToldAndStays()
    {
        _TW1 title = sample();
        const auto window = open(title);
        QVERIFY(QTest::qWaitForWindowActive(window.get()));
        const auto isTold = [&](const QString &number) {
            return partOf<_TKomLineGOX>(*window)->text().contains(u"Błędny numer PESEL: "_s +
                                                                  number);
        };
        typeInField(*window, u"pesel", u"900101"_s);
        QVERIFY(isTold(u"900101"_s));
        QWidget *pesel = panel(*window).input(fieldOf(*window, u"pesel"));
        pesel->setFocus();
        typeOver(u"90010111110"_s, pesel); // the mouse leaves it
        panel(*window).input(fieldOf(*window, u"Naz"))->setFocus();
        QVERIFY(isTold(u"90010111110"_s));
        program_->prompter.answers = {{1, {}}};
        give(*window, u"TMIZatwTW");
        QVERIFY(title.IsApproved());
        QCOMPARE(title.value(u"pesel"), u"90010111110"_s);
    }

    void numbersAreBegunForTheClerk()
    {
        _TW1 title = sample();
        title.setValue(u"NrTW", {});
        const auto window = open(title);
        give(*window, u"SBtnWstawNrETW");
        type(u"017"_s, window->focusWidget()); // over the dots
        give(*window, u"TNIExit");
        QCOMPARE(title.value(u"NrTW"), u"TNPSR2405/017"_s);
    }

    /// The title that it changes had none, and it cannot be approved without.
    void aChangedTitleGetsAMissingNumber()
    {
        _TW1 title = sample();
        title.mark(TitleMark::Changed);
        title.setValue(u"NrTW", {});
        const auto window = open(title);
        typeInField(*window, u"NrTW", u"T/2"_s);
        program_->prompter.answers = {{1, {}}};
        give(*window, u"TMIZatwTW");
        QVERIFY(title.IsApproved());
    }

    void templatesFillWhatIsTicked()
    {
        _TW1 title = sample();
        title.setValue(u"DP1", u"Ustawa"_s);
        title.setValue(u"Kod_OE", u"1435"_s);
        auto window = open(title);
        inDialog<TFRPAR1>([](TFRPAR1 &dialog) {
            dialog.Panel->SetFieldText(1, u"Świadczenia 1/2");
            dialog.ButWykonaj->click();
        });
        give(*window, u"MenuItem4");

        _TW1 next(7);
        window = open(next);
        inDialog<TitleTemplateDialog>([](TitleTemplateDialog &dialog) {
            partOf<QCheckBox>(dialog, u"CBP29"_s)->setChecked(false);
            dialog.accept();
        });
        give(*window, u"TMIGetWz");
        give(*window, u"TNIExit");
        QCOMPARE(next.value(u"OE1"), u"Naczelnik"_s);
        QCOMPARE(next.value(u"Kod_OE"), u"1435"_s); // an electronic title names both
        QCOMPARE(next.value(u"DP11"), u"art. 15"_s);
        QCOMPARE(next.value(u"DP1"), QString());
    }

    /// It is gone, and that is what was wanted.
    void aTemplateThatAColleagueHasDeletedLeavesTheList()
    {
        TPathVELT path = program_->dataPath;
        path.SetLevel3(u"TW-1_Wz"_s);
        const QString file = path.GetFullPath() + u"/CZYNSZ.twz"_s;
        QVERIFY(!writeFile(file, "OE1|Naczelnik|\r\n"));
        std::vector<bool> ticked;
        TitleTemplateDialog dialog({}, {}, path.GetFullPath(), ticked, program_->services, nullptr);
        QVERIFY(QFile::remove(file));
        program_->prompter.answers = {{1, {}}};
        partSaying<QPushButton>(dialog, u"Usuń"_s)->click();
        QVERIFY(dialog.file().isEmpty());
        QCOMPARE(program_->prompter.questions.size(), 1);
    }

    /// What was typed stays when the template has nothing for it; when a reminder was delivered is
    /// the title's own.
    void templatesBringNoDates_data()
    {
        QTest::addColumn<QString>("inTemplate");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("after");
        const QString basis = u"art. 15 § 2"_s;
        const QString date = u"2024.04.20"_s;
        QTest::newRow("basis") << basis << QString() << basis;
        QTest::newRow("basis over another one") << basis << u"art. 1"_s << basis;
        QTest::newRow("basis over a date") << basis << date << date;
        QTest::newRow("another's date") << u"15.03.2023"_s << QString() << QString();
        QTest::newRow("another's date over a basis") << u"15.03.2023"_s << basis << basis;
        QTest::newRow("nothing") << QString() << basis << basis;
    }
    void templatesBringNoDates()
    {
        QFETCH(QString, inTemplate);
        QFETCH(QString, typed);
        _TW1 title;
        for (const TemplateOption &option : title.version().templateOptions) {
            _TSetP values = titleTemplate(title.version());
            values.SetTextByName(u"DP11", inTemplate);
            title.setValue(TitleField::Reminder, typed);
            title.setValue(TitleField::Act, u"Ustawa"_s);
            takeFromTemplate(title.MainSet, values, option);
            QCOMPARE(title.value(TitleField::Act), u"Ustawa"_s);
            if (option.mayBeDate)
                QTEST(title.value(TitleField::Reminder), "after");
        }
    }

    /// It names the text beside it.
    void aCodeGoesOnlyWithItsText()
    {
        _TW1 title;
        const auto take = [&title](const QString &act) {
            _TSetP values = titleTemplate(title.version());
            values.SetTextByName(u"DP1", act);
            values.SetTextByName(u"eTW_KPP", u"0002"_s);
            for (const TemplateOption &option : title.version().templateOptions)
                takeFromTemplate(title.MainSet, values, option);
            return title.value(u"eTW_KPP");
        };
        title.setValue(u"DP1", u"Ustawa"_s);
        title.setValue(u"eTW_KPP", u"0001"_s);
        QCOMPARE(take({}), u"0001"_s);
        QCOMPARE(take(u"Ustawa"_s), u"0001"_s);
        QCOMPARE(take(u"Inna ustawa"_s), u"0002"_s);
    }

    /// What a code stands for replaces nothing that was typed unless the user says so, even where
    /// he left the field by the mouse.
    void aLegalBasisAsksBeforeItReplaces()
    {
        QVERIFY(tables_->LoadTables(program_->folder.path()).isEmpty());
        _TbZapDOK &codes = tables_->tables.Find(legalBasisCodesName)->rows();
        for (const QString &kind : {u"Zwrot"_s, u"Zasiłek"_s}) {
            codes.fields().ReadValuesLine(u"kod_pp|0001|PodstPr|Art. 1|RodzNal|%1|"_s.arg(kind));
            codes.Append();
        }
        _TW1 title = sample();
        const auto window = open(title);
        QVERIFY(QTest::qWaitForWindowActive(window.get()));
        QWidget *act = panel(*window).input(fieldOf(*window, u"DP1"));
        act->setFocus();
        type(u"Moja ustawa"_s, act);
        program_->prompter.answers = {{2, {}}};
        typeInField(*window, u"eTW_KPP", u"0001"_s);
        QCOMPARE(program_->prompter.questions.size(), 1);
        QCOMPARE(program_->prompter.questions[0].defaultButton, 1);
        QCOMPARE(panel(*window).GetFieldText(fieldOf(*window, u"DP1")), u"Moja ustawa"_s);
        QVERIFY(!partOf<_TKomLineGOX>(*window)->text().contains(u"Pobrano"));

        // Whoever thinks better of it takes the same code from the table, with the kind he picks.
        program_->prompter.answers = {{1, {}}};
        inDialog<TFTBS>([](TFTBS &table) {
            partOf<_TTabela>(table)->GoToCell(1, 2);
            partSaying<QAction>(table, u"Pobierz dane (F1)"_s)->trigger();
        });
        give(*window, u"SBtnTBS_KPP");
        QCOMPARE(program_->prompter.questions.last().defaultButton, 2);
        QCOMPARE(panel(*window).GetFieldText(fieldOf(*window, u"DP1")), u"Art. 1"_s);
        QCOMPARE(panel(*window).GetFieldText(fieldOf(*window, u"DP2")), u"Zasiłek"_s);
        QVERIFY(partOf<_TKomLineGOX>(*window)->text().contains(u"Pobrano"));
    }

    /// An approved title is read part by part, too.
    void partsAreFoundOnAnApprovedTitle()
    {
        _TW1 title = sample();
        title.StatusSet.dates.DtZatw = PackDate(2024, 5, 17);
        const auto window = open(title);
        window->resize(900, 600);
        QApplication::processEvents();
        const QWidget *act = panel(*window).input(fieldOf(*window, u"DP1"));
        QVERIFY(act->visibleRegion().isEmpty());
        partSaying<QToolButton>(*window, u"D"_s)->click();
        QVERIFY(!act->visibleRegion().isEmpty());
    }

    /// As on a laptop whose texts are twice as large.
    void aSmallScreenShowsWhatIsTyped()
    {
        _TW1 title = sample();
        const auto window = open(title);
        window->resize(660, 340);
        QVERIFY(QTest::qWaitForWindowActive(window.get()));
        for (const char16_t *field : {u"NrTW", u"DP1"}) {
            panel(*window).FocusField(fieldOf(*window, QString::fromUtf16(field)));
            const auto *form = partOf<QWidget>(*window, u"PanUPD"_s);
            QTRY_COMPARE(form->visibleRegion().boundingRect().height(), form->height());
        }
    }

    /// What stands in a cell goes with the rest; an empty row holds nobody back.
    void positionsAreTyped()
    {
        _TW1 title = sample();
        title.Positions.clear();
        title.mark(TitleMark::ManualNal);
        auto window = open(title);
        program_->prompter.answers = {{1, {}}};
        give(*window, u"TMIZatwTW");
        QVERIFY(!title.IsApproved()); // a title for nothing
        program_->prompter.answers.clear();
        partOf<_TTabela>(*window, u"TabNal"_s)->setFocus();
        give(*window, u"TNIExit");
        QVERIFY(!window->isVisible() && title.Positions.empty());

        window = open(title);
        auto *grid = partOf<_TTabela>(*window, u"TabNal"_s);
        grid->setFocus();
        grid->GoToCell(2, 1);
        type(u"1"_s, grid);
        type(u"2,5"_s, window->focusWidget());
        give(*window, u"TNIExit");
        QVERIFY(!window->isVisible());
        QCOMPARE(title.Positions.at(0).amount, 12.5);
    }

    /// What no title can hold would be lost, whichever way it goes on.
    void whatIsRefusedHoldsTheTitle_data()
    {
        QTest::addColumn<QString>("amount");
        QTest::addColumn<QString>("interestFrom");
        QTest::addColumn<QString>("costs");
        QTest::addColumn<QString>("told");
        QTest::newRow("amount") << u"25O,00"_s << u""_s << u"16,00"_s << u"25O,00"_s;
        QTest::newRow("date") << u"250,00"_s << u"2024.02.31"_s << u"16,00"_s << u"2024.02.31"_s;
        QTest::newRow("costs") << u"250,00"_s << u""_s << u"1,6,0"_s << u"Błędna wartość pola"_s;
    }
    void whatIsRefusedHoldsTheTitle()
    {
        QFETCH(QString, amount);
        QFETCH(QString, interestFrom);
        QFETCH(QString, costs);
        QFETCH(QString, told);
        _TW1 title = sample();
        title.mark(TitleMark::ManualNal);
        const auto window = open(title);
        const int costsField = fieldOf(*window, title.version()[TitleField::ReminderCosts]);
        QWidget *costsBox = panel(*window).input(costsField);
        costsBox->setFocus();
        typeOver(costs, costsBox);
        auto *grid = partOf<_TTabela>(*window, u"TabNal"_s);
        grid->setFocus();
        grid->SetCellText(1, 2, amount); // pasted
        grid->SetCellText(1, 3, interestFrom);
        give(*window, u"TMIZatwTW");
        QVERIFY(!title.IsApproved());
        panel(*window).FocusField(fieldOf(*window, u"Naz"));
        give(*window, u"TNIExit");
        QVERIFY(window->isVisible());
        const QString line = window->findChild<_TKomLineGOX *>()->text();
        QVERIFY2(line.contains(told), qPrintable(line));
        const QWidget *fault = costs == u"16,00" ? grid : costsBox;
        QVERIFY(fault == window->focusWidget() || fault->isAncestorOf(window->focusWidget()));
    }

    void periodsAreOpenedOnRequest()
    {
        _TW1 title = sample();
        const auto window = open(title);
        auto *grid = partOf<_TTabela>(*window, u"TabNal"_s);
        const int from = grid->FieldSet().FindField(u"D1P5");
        QVERIFY(grid->FieldSet().GetDesc(from).State & FieldState::Locked);
        partOf<QCheckBox>(*window, u"CBEditTabNal"_s)->click();
        QVERIFY(!(grid->FieldSet().GetDesc(from).State & FieldState::Locked));
        QVERIFY(grid->FieldSet().GetDesc(2).State & FieldState::Locked); // the amount

        const int rows = grid->DataRows();
        grid->GoToCell(from, rows);
        press(Qt::Key_Down, grid);
        QCOMPARE(grid->DataRows(), rows); // a new one would have no amount
    }
};

ADD_TESTS(TitleWindowTest)
#include "title_window_test.moc"
