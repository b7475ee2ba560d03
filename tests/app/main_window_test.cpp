#include "app/calculators.h"
#include "app/main_window.h"
#include "app/program.h"
#include "harness/harness.h"
#include "harness/modal_windows.h"
#include "harness/scripted_prompter.h"
#include "rates/windows/handy_calculator.h"
#include "rates/windows/table_editor.h"
#include "rates/windows/table_menu.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "titles/windows/title_window.h"
#include "toolkit/look.h"
#include "updates/windows/update_commands.h"

#include <QAbstractButton>
#include <QAction>
#include <QApplication>
#include <QDesktopServices>
#include <QPointer>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

/// What the program has handed to the file manager.
class OpenedFolders : public QObject
{
    Q_OBJECT

public:
    OpenedFolders() { QDesktopServices::setUrlHandler(u"file"_s, this, "add"); }
    ~OpenedFolders() override { QDesktopServices::unsetUrlHandler(u"file"_s); }

    QStringList names;

public Q_SLOTS:
    void add(const QUrl &url) { names += url.toLocalFile(); }
};

/// Lets something happen while a question is open.
class WaitingPrompter : public ScriptedPrompter
{
public:
    std::function<void()> meanwhile;

    Answer ask(QWidget *owner, const Question &question) override
    {
        if (const auto happens = std::exchange(meanwhile, {}))
            happens();
        return ScriptedPrompter::ask(owner, question);
    }
};

class MainWindowTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<QTemporaryDir> folder_;
    std::unique_ptr<Program> program_;
    WaitingPrompter *prompter_ = nullptr;
    std::unique_ptr<TYrtMain> window_;

    void start()
    {
        window_.reset();
        auto prompter = std::make_unique<WaitingPrompter>();
        prompter_ = prompter.get();
        program_ = std::make_unique<Program>(std::move(prompter),
                                             TRegistryVELT(folder_->filePath(u"settings"_s)),
                                             DataPlaces{.chosen = folder_->path()});
        window_ = std::make_unique<TYrtMain>(*program_);
        window_->show();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
    }
    QAbstractButton *button(const QString &name) { return partOf<QAbstractButton>(*window_, name); }
    QAction *option(const QString &name)
    {
        button(u"TbtnOpcje"_s)->click();
        partOf<QWidget>(*window_, u"PopOPCJE"_s)->close();
        return partOf<QAction>(*window_, name);
    }

    TFYRT_RN *openReceivables()
    {
        press(Qt::Key_F5, window_.get());
        for (QWidget *widget : QApplication::topLevelWidgets())
            if (auto *calculator = qobject_cast<TFYRT_RN *>(widget))
                return calculator;
        return nullptr;
    }

private Q_SLOTS:
    /// That of the machine could be so wide that no screen is left beside the window.
    void initTestCase() { QApplication::setFont(Look::textFont()); }
    void init()
    {
        folder_ = std::make_unique<QTemporaryDir>();
        start();
    }
    void cleanup() { window_.reset(); }

    void keysAndEntriesOpenTheSame()
    {
        const auto open = std::to_array<std::function<void()>>({
            [&] { press(Qt::Key_F4, window_.get()); },
            [&] { press(Qt::Key_Return, button(u"LabInf"_s)); },
            [&] { QTest::mouseClick(button(u"LabInf"_s), Qt::LeftButton); },
        });
        for (const auto &way : open) {
            const auto [caption, text] = textShownBy(way);
            QCOMPARE(caption, u"VELT-YRT  Kalkulator   V E L T   * wersja 7.5 * 2025.05.08"_s);
            QVERIFY(text.contains(QDir::toNativeSeparators(program_->folders.homeFolder())));
            QVERIFY(text.contains(u"art.1026 § 2 KPC"_s));
        }
    }

    void menuIsThereForTheNextKey()
    {
        press(Qt::Key_O, Qt::AltModifier, window_.get());
        const auto *menu = partOf<QWidget>(*window_, u"PopOPCJE"_s);
        QVERIFY(menu && menu->isVisible());
    }

    void tabReachesEveryEnabledEntry()
    {
        QSet<QWidget *> reached;
        for (QWidget *at = QApplication::focusWidget(); !reached.contains(at);
             at = QApplication::focusWidget()) {
            reached += at;
            press(Qt::Key_Tab, at);
        }
        for (QAbstractButton *entry : window_->findChildren<QAbstractButton *>())
            QVERIFY2(!entry->isEnabled() || reached.contains(entry),
                     qUtf8Printable(entry->objectName()));
    }

    void arrowsStayAmongTheEntries()
    {
        auto *first = QApplication::focusWidget();
        press(Qt::Key_Up, first);
        QCOMPARE(QApplication::focusWidget()->objectName(), u"LabTW1"_s);
        press(Qt::Key_Down, QApplication::focusWidget());
        QCOMPARE(QApplication::focusWidget(), first);
    }

    void ratesTellWhereTheyComeFrom()
    {
        const QString builtIn = button(u"LabStopaUS"_s)->text();
        QVERIFY(builtIn.startsWith(u"     "));
        const auto write = [&](const QString &name) {
            QFile file(program_->folders.tablesFolder() + u'/' + name);
            QVERIFY(file.open(QIODevice::WriteOnly));
            file.write("X|1|Stawki|Ustawa|\r\n{prcR|Oprocentowanie|6 F 2}\r\n"
                       "{dtOd|od dnia|10 DT}\r\n9.50|2025.06.01|\r\n");
        };
        write(u"ODSETKIU1.tbs"_s);
        write(u"ODSETKIP1.vtbs"_s);
        start();
        QCOMPARE(button(u"LabStopaUS"_s)->text(), u"->|   9,50 % od 2025.06.01"_s);
        QCOMPARE(button(u"LabStopaPD"_s)->text(), u">     9,50 % od 2025.06.01"_s);

        button(u"LabStopaUS"_s)->click();
        const auto *shown = partOf<TFTBS>(*window_);
        QVERIFY(shown && shown->isVisible());
        QVERIFY(shown->windowTitle().contains(u"Stawki odsetek ustawowych za opóźnienie"_s));

        // A table that has been given up takes its mark along.
        option(u"TMIUserData"_s);
        Q_EMIT partOf<TableMenu>(*window_)->aboutToShow();
        prompter_->answers = {{1}};
        for (const QAction *restore : window_->findChildren<QAction *>()) {
            if (restore->text() == u"Przywróć systemową tabelę"_s)
                restore->menu()->actions().first()->trigger();
        }
        QCOMPARE(button(u"LabStopaUS"_s)->text(), builtIn);
    }

    /// Interest by last year's rates looks like any other. Who wants his own table may say so once.
    void tablesOfTheUserThatFallBehindAreTold()
    {
        const auto told = [&] {
            start();
            program_->tellStartProblems(window_.get());
            return prompter_->asked().join(u'\n');
        };
        QCOMPARE(told(), QString());
        const auto keep = [&](const std::vector<RateRow> &rates) {
            _tabela_odsetek &table = program_->tables.rates(InterestKind::US);
            table.SetRates(rates);
            QCOMPARE(table.table()->Save(table.table()->rows(), {}, {}), QString());
        };
        keep({{PackDate(2025, 12, 4), 9.5},
              {PackDate(2026, 3, 5), 9.25},
              {PackDate(2031, 1, 1), 4}});
        QCOMPARE(told(), QString());
        keep({{PackDate(2025, 11, 6), 9.75}, {PackDate(2026, 3, 5), 9.25}});
        const QString missing = told();
        QVERIFY2(missing.contains(u"    Odsetki ustawowe za opóźnienie: 9,50 % od 2025.12.04\n\n"),
                 qPrintable(missing));
        option(u"TMI_Check4TBS"_s)->trigger();
        QCOMPARE(told(), QString());
    }

    void choicesOutliveTheRun()
    {
        QVERIFY(option(u"TMI_Check4TBS"_s)->isChecked());
        option(u"TMI_Check4TBS"_s)->trigger();
        window_->move(60, 40);
        window_->close();
        start();
        QVERIFY(!option(u"TMI_Check4TBS"_s)->isChecked());
        QVERIFY(option(u"TMIShowSystemMessage"_s)->isChecked());
        QCOMPARE(window_->pos(), QPoint(60, 40));
    }

    void calculatorsAreOpenedOnceAndKept()
    {
        QPointer<QWidget> calculator;
        for (int time = 1; time <= 2; ++time) {
            press(Qt::Key_F8, window_.get());
            QWidgetList calculators = QApplication::topLevelWidgets();
            calculators.removeIf([](QWidget *w) { return !qobject_cast<TFYRT_C1 *>(w); });
            QCOMPARE(calculators.size(), 1);
            calculator = calculators.first();
            QVERIFY(calculator->isVisible());
            calculator->close();
        }
        window_.reset();
        QVERIFY(!calculator);
        QVERIFY(QFile::exists(program_->folders.DeskFolderPath() + u"/DeskDokC1.txt"_s));
    }

    void theEndAsksNothingAndLosesNothing()
    {
        TFYRT_RN *calculator = openReceivables();
        QVERIFY(QTest::qWaitForWindowActive(calculator));
        type(u"1000\n"_s);
        window_->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
        QVERIFY(window_->close());
        QCOMPARE(prompter_->asked(), QStringList());
        start();
        QCOMPARE(openReceivables()->attachments().main.receivables.size(), 1U);
    }

    /// Nobody answers a question then, and the editor returns to the title that it works on.
    void titleThatIsTypedOutlivesALogout()
    {
        TFYRT_RN *calculator = openReceivables();
        calculator->form().setDate(PackDate(2024, 5, 17));
        const auto title = [&] { return calculator->attachments().titles.LastMainTitle(); };
        const auto typeAndLogOut = [&] {
            auto *editor = qobject_cast<TFYRT_TWN *>(QApplication::activeModalWidget());
            QVERIFY(editor && QTest::qWaitForWindowActive(editor));
            type(u"T/2405"_s, editor->focusWidget());
            QTRY_COMPARE(title()->value(u"NrTW"), u"T/2405"_s);
            calculator->session().keepAtSessionEnd(); // the system announces it
            QEvent end(QEvent::Quit);
            QCoreApplication::sendEvent(qApp, &end);
        };
        QTimer::singleShot(0, calculator, [&] {
            QTimer::singleShot(0, calculator, typeAndLogOut);
            calculator->commands()[u"AcMkTW1V7"_s]->trigger();
            QCoreApplication::exit();
        });
        QApplication::exec();
        QCOMPARE(prompter_->asked(), QStringList());
        QVERIFY(title());

        start();
        calculator = openReceivables();
        QVERIFY(title());
        QCOMPARE(title()->value(u"NrTW"), u"T/2405"_s);
        QVERIFY(calculator->changes().areThere());
    }

    /// Two programs work in one folder.
    void everyCalculatorChargesTheRatesThatOthersHaveSaved()
    {
        TPLOAG theirs(program_->clock);
        QCOMPARE(theirs.LoadTables(program_->folders.tablesFolder()), QStringList());
        _tabela_odsetek &saved = theirs.rates(InterestKind::US);
        const _tabela_odsetek &charged = program_->tables.rates(InterestKind::US);
        CalculatorWindows windows(*program_);
        double rate = 20;
        const auto save = [&] {
            saved.SetRates({{PackDate(2024, 1, 1), ++rate}});
            QCOMPARE(saved.table()->Save(saved.table()->rows(), {}, {}), QString());
        };
        for (const Calculator &calculator : calculators()) {
            if (calculator.id == u"Inf")
                continue;
            windows.open(calculator);
            QTRY_VERIFY(QApplication::activeWindow() != window_.get());
            QWidget *window = QApplication::activeWindow();
            save();
            if (auto *run = window->findChild<QAbstractButton *>(u"SBtnOblicz"_s))
                run->click();
            else
                type(u"100\n"_s);
            QVERIFY2(charged.segments().back().annual == rate, qPrintable(window->windowTitle()));
            window->hide();
            save();
            window_->activateWindow();
            QTRY_COMPARE(charged.segments().back().annual, rate); // to be seen there at once
        }
        QCOMPARE(prompter_->asked(), QStringList());
    }

    void placeOfTheDataIsTold()
    {
        prompter_->answers = {{2}};
        const ShownText help = textShownBy([&] { option(u"TMIFolderDanych"_s)->trigger(); });
        QVERIFY(prompter_->asked().first().contains(
            QDir::toNativeSeparators(program_->folders.homeFolder())));
        QVERIFY(help.text.contains(u"FOLDEREM DOMOWYM"_s));
    }

    /// They come when they come, and their box has a tick that the menu has, too.
    void newsComeWhileACommandOfTheMenuWaits()
    {
        QAction *command = option(u"TMIFolderDanych"_s);
        const QPointer<QWidget> menu = partOf<QWidget>(*window_, u"PopOPCJE"_s);
        bool menuIsThere = false;
        prompter_->meanwhile = [&] {
            Q_EMIT partOf<UpdateCommands>(*window_)->wishesChanged({.news = false});
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            menuIsThere = menu;
        };
        command->trigger();
        QVERIFY(menuIsThere);
        QVERIFY(!option(u"TMIShowSystemMessage"_s)->isChecked());
        QVERIFY(option(u"TMICheck4Update"_s)->isChecked());
    }

    void documentsAreShownWhateverTheCaseOfTheirFolder()
    {
        const QString folder = program_->folders.dataSetFolder() + u"/dane.btr"_s;
        QVERIFY(QDir().rename(program_->folders.homeFolder(), folder));
        const OpenedFolders opened;
        prompter_->answers = {{3}};
        option(u"TMIFolderDanych"_s)->trigger();
        QCOMPARE(opened.names.size(), 1);
        QCOMPARE(QFileInfo(opened.names.first()), QFileInfo(folder));
        QCOMPARE(prompter_->asked().size(), 1);
    }

    void whatNoProgramOpensIsNamed()
    {
        prompter_->answers = {{3}};
        option(u"TMIFolderDanych"_s)->trigger();
        const QString told = prompter_->asked().last();
        QVERIFY2(told.contains(u"Otwórz samodzielnie:") &&
                     told.contains(QDir::toNativeSeparators(program_->folders.homeFolder())),
                 qPrintable(told));
    }
};

ADD_TESTS(MainWindowTest)
#include "main_window_test.moc"
