// One customer's data never reach another's papers. A clerk works on the document of a first
// customer, types his data in every dialog, and goes on to a second customer by each way there is.
// Then he opens all that the calculator can show, and nothing of the first may be in it.
#include "attachments/document_texts.h"
#include "attachments/windows/attachment_commands.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "kk/windows/credit_window.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rnp/windows/benefits_calculator.h"
#include "sn/windows/instalment_form.h"
#include "sn/windows/sn_window.h"
#include "titles/windows/title_window.h"
#include "toolkit/parameter_dialog.h"

#include <QAbstractItemView>
#include <QAction>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPlainTextEdit>
#include <QPointer>
#include <QPushButton>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace
{

struct Customer {
    QString name;
    double owed;
    PackedDate due;
    PackedDate day; ///< on which his document is settled
};
const Customer first{u"Zielinski"_s, 7317.31, PackDate(2021, 9, 23), PackDate(2023, 3, 13)};
const Customer second{u"Nowak"_s, 1200, PackDate(2022, 1, 31), PackDate(2024, 5, 17)};

/// His name and numbers, amount or dates, as any paper writes them.
const QRegularExpression
    ofFirst(u"zieli|7.?317[,.]31|(2021.09.23|23.09.2021|2023.03.13|13.03.2023)"_s,
            QRegularExpression::CaseInsensitiveOption);

/// By the numbers of a dialog's fields.
using Texts = std::map<int, QString>;

/// What the clerk types of the first customer in the dialogs of these commands.
using Dialogs = std::map<QString, Texts>;
const Dialogs ofReceivables = {
    {u"TmiDispNODS"_s, {{1, u"2023.03.13"_s}, {2, u"Zieli/7"_s}}},
    {u"AcMkDUZ"_s, {{1, u"Zieli/3"_s}}},
    {u"TMiMk_Zaw"_s, {{1, u"Zieli/4"_s}, {2, u"2023.03.13"_s}, {4, u"Zielinska"_s}}},
};
const Dialogs ofInstalments = {
    {u"AcPlt"_s, {{3, u"Zielinski"_s}}},
    {u"AcMkHR"_s, {{2, u"2023.03.13"_s}, {3, u"7317.31"_s}, {5, u"2023.04.13"_s}, {6, u"3"_s}}},
};
const Dialogs ofCredits = {
    {u"AcPlt"_s, {{3, u"Zielinski"_s}}},
    {u"AcMkHR"_s, {{5, u"7317.31"_s}}},
};

struct Tested {
    const char *name;
    QString extension;
    QString example;
    QString view; ///< another one
    Dialogs dialogs;
    std::unique_ptr<CalculatorWindow> (*open)(const WindowServices &services, TPLOAG &tables);
};
template <typename Window>
std::unique_ptr<CalculatorWindow> open(const WindowServices &services, TPLOAG &tables)
{
    auto window = std::make_unique<Window>(services, tables, [](QStringView) {});
    if constexpr (std::is_base_of_v<ReceivablesWindow, Window>)
        addAttachmentCommands(*window);
    return window;
}
const Tested calculators[] = {
    {"F5", u"vyc"_s, u"TMIPrzyklad"_s, u"TMIWidokNPSR"_s, ofReceivables, open<TFYRT_RN>},
    {"F6", u"vyc"_s, u"TMIPrzyklad"_s, u"TMIWidokNPSR"_s, ofReceivables, open<TFYRT_RNP>},
    {"F9", u"dsn"_s, u"TMIPrzyklad"_s, u"TMIWidokZO"_s, ofInstalments, open<TFYRT_sn>},
    {"F10", u"dkk"_s, u"Przyk1"_s, {}, ofCredits, open<TFYRT_KK>},
};

/// Not what begins another document, takes something away, or belongs to the office, nor the tool
/// for schedules (TmiAHR): it knows no document, and proposes what was typed there last.
bool showsSomething(const QAction &command)
{
    static const QRegularExpression others(
        u"Exit|Przyk|Help|HELP|Del|Usun|Wstaw|Clip|Import|Kalkulator|Waloryzator|Wierz|TmiTools|TmiAHR"_s);
    return command.isEnabled() && command.isVisible() && !command.isCheckable() &&
           !command.menu() && !command.objectName().isEmpty() &&
           !others.match(command.objectName()).hasMatch();
}

} // namespace

class NextCustomerTest : public QObject
{
    Q_OBJECT

public:
    explicit NextCustomerTest(const Tested &calculator)
        : calculator_(calculator)
    {
    }

private:
    const Tested &calculator_;
    std::unique_ptr<TestServices> program_;
    std::unique_ptr<TPLOAG> tables_;
    std::unique_ptr<CalculatorWindow> window_;

    // --- The clerk in the windows that a command opens
    QTimer looks_; ///< for the next window, while a command is at work
    QString command_;
    Texts typed_; ///< in its dialog
    bool cancels_ = false;
    bool isAccepted_ = false; ///< the dialog, which may come again
    QPointer<QWidget> last_;
    QStringList read_; ///< "command: text"

    void note(const QString &text)
    {
        if (!text.isEmpty())
            read_ += command_ + u": "_s + text;
    }
    void read(const QWidget &window)
    {
        note(window.windowTitle());
        for (const auto *label : window.findChildren<QLabel *>())
            note(label->text());
        for (const auto *box : window.findChildren<QLineEdit *>())
            note(box->text());
        for (const auto *text : window.findChildren<QPlainTextEdit *>())
            note(text->toPlainText());
        for (const auto *action : window.findChildren<QAction *>())
            note(action->text());
        for (const auto *table : window.findChildren<QAbstractItemView *>()) {
            const QAbstractItemModel *cells = table->model();
            for (int row = 0; cells && row < cells->rowCount(); ++row)
                for (int column = 0; column < cells->columnCount(); ++column)
                    note(cells->index(row, column).data().toString());
        }
    }
    void workInNext()
    {
        if (QWidget *menu = QApplication::activePopupWidget())
            menu->close();
        QWidget *window = QApplication::activeModalWidget();
        if (!window || window == last_)
            return;
        last_ = window;
        read(*window);
        if (auto *dialog = qobject_cast<TFRPAR1 *>(window)) {
            for (const auto &[field, text] : typed_)
                dialog->Panel->SetFieldText(field, text);
            if (!cancels_ && !std::exchange(isAccepted_, true))
                dialog->ButWykonaj->click();
            if (dialog->isVisible())
                dialog->reject();
        } else if (auto *editor = qobject_cast<TFYRT_TWN *>(window)) {
            if (!typed_.empty()) {
                auto *panel = partOf<_TRPar>(*editor);
                panel->SetFieldText(editor->fields().FindField(u"NrTW"), typed_.begin()->second);
                panel->MarkModified();
            }
            partOf<QAction>(*editor, u"TNIExit"_s)->trigger();
        } else {
            window->close();
        }
    }
    void give(const QString &command, const Texts &typed = {})
    {
        command_ = command;
        typed_ = typed;
        isAccepted_ = false;
        if (!typed.empty())
            program_->prompter.answers = {{1}};
        looks_.start(0);
        partOf<QAction>(*window_, command)->trigger();
        looks_.stop();
        // That of a credit's schedule stays open, and may have a file of its own.
        for (QWidget *other : QApplication::topLevelWidgets()) {
            if (other == window_.get() || !other->isVisible())
                continue;
            read(*other);
            if (auto *panel = other->findChild<_TRPar *>(u"ParHR"_s);
                panel && !typed.empty() && !cancels_) {
                for (const auto &[field, text] : typed)
                    panel->SetFieldText(field, text);
                program_->prompter.files = {program_->folder.filePath(u"Zielinski.hkk"_s)};
                partOf<QAction>(*other, u"TMISaveAsDokTxt"_s)->trigger();
            }
            other->hide();
        }
        program_->prompter.answers.clear();
    }
    /// All that the calculator says by now, also in questions and as the names of files.
    void readAll(const Dialogs &dialogs = {})
    {
        for (const QAction *command :
             window_->findChildren<QAction *>(Qt::FindDirectChildrenOnly)) {
            const auto typed = dialogs.find(command->objectName());
            if (showsSomething(*command))
                give(command->objectName(), typed == dialogs.end() ? Texts() : typed->second);
        }
        window_->session().saveAs();
        read(*window_);
        for (const Question &question : program_->prompter.questions)
            note(question.caption + u' ' + question.text);
        for (const FileChoice &choice : program_->prompter.fileChoices)
            note(choice.title + u' ' + choice.name);
    }
    QString ofTheFirst() const { return read_.filter(ofFirst).join(u'\n'); }
    void forget()
    {
        read_.clear();
        program_->prompter.questions.clear();
        program_->prompter.fileChoices.clear();
        window_->changes().forget();
    }

    // --- What a customer owes, typed over what is there
    void enter(const Customer &customer)
    {
        if (auto *receivables = qobject_cast<ReceivablesWindow *>(window_.get()))
            enterReceivables(*receivables, customer);
        else
            enterInstalments(qobject_cast<InstalmentCalculator *>(window_.get())->form(), customer);
    }
    /// With an approved title, whose authority hears of payments.
    void enterReceivables(ReceivablesWindow &window, const Customer &customer)
    {
        auto document = *window.typedDocument();
        CalcCode code = CalcCode::of(document.main.header.KWF);
        code.mode = AllocationMode::PrincipalFirst; // only then there are notes
        static_cast<_DokRN1 &>(document) = {};
        document.main.header.KWF = code.text();
        document.main.header.NazDok = customer.name;
        document.main.header.DtBr = customer.day;
        Receivable &row = document.main.receivables.emplace_back();
        row.kwtN = customer.owed;
        row.TerZ = customer.due;
        row.OpisN = customer.name;
        document.debtor.fields.ReadValuesLine(u"Naz|%1|Mst|Łódź|"_s.arg(customer.name));
        window.showChanged(document);
        window.SBtnObliczClick();
        give(u"AcMkTW1V7"_s, {{1, customer.name}});
        _TW1 *title = window.attachments().titles.LastMainTitle();
        QVERIFY(title);
        title->StatusSet.dates.SetStatusDate(TitleStatus::Date::Approved, 0, program_->calendar);
        document = *window.typedDocument();
        Payment &paid = document.main.payments.emplace_back();
        paid.kwtWpl = 100;
        paid.dtWpl = customer.day;
        window.showChanged(document);
        window.SBtnObliczClick();
    }
    void enterInstalments(InstalmentForm &form, const Customer &customer)
    {
        _DokSN document;
        document.header.KWF = form.code();
        document.header.NazDok = customer.name;
        document.header.DtBr = customer.day;
        document.header.DtUM = customer.due;
        document.header.kwtSR = document.header.UKRED = customer.owed;
        Instalment &row = document.instalments.emplace_back();
        row.kwtN = row.kwtR = customer.owed;
        row.TerZ = row.TerS = customer.due;
        row.OpisN = customer.name;
        form.showDocument(document);
        window_->changes().note();
        give(u"AcPlt"_s, {{3, customer.name}});
        window_->SBtnObliczClick();
    }
    QString fileOf(const Customer &customer, const Tested &calculator) const
    {
        return program_->folder.filePath(customer.name + u'.' + calculator.extension);
    }
    void save(const Customer &customer, const Tested &calculator)
    {
        program_->prompter.files = {fileOf(customer, calculator)};
        QVERIFY(window_->session().saveAs());
    }

    // --- The ways to the next customer
    using Way = void (NextCustomerTest::*)(const Tested &calculator);

    void newDocument(const Tested &) { give(u"TMINowy"_s); }
    void anotherFile(const Tested &calculator)
    {
        QVERIFY(window_->session().open(fileOf(second, calculator)));
    }
    void example(const Tested &calculator) { give(calculator.example); }
    void closing(const Tested &)
    {
        QVERIFY(window_->close());
        window_->show();
    }
    void anotherView(const Tested &calculator)
    {
        newDocument(calculator);
        enter(first);
        readAll(calculator.dialogs);
        enter(second);
        forget();
        give(calculator.view);
    }
    void cancelling(const Tested &calculator)
    {
        newDocument(calculator);
        enter(second);
        cancels_ = true;
        readAll(calculator.dialogs);
        cancels_ = false;
        forget();
    }

private Q_SLOTS:
    void initTestCase() { connect(&looks_, &QTimer::timeout, this, &NextCustomerTest::workInNext); }
    void init()
    {
        program_ = std::make_unique<TestServices>();
        program_->printouts.UserStampLines = {u"Gmina Przykładów"_s};
        program_->printouts.UserAccount.SetAccount(u"Gmina"_s, {}, {},
                                                   u"PL61109010140000071219812874"_s);
        tables_ = std::make_unique<TPLOAG>(program_->calendar);
        QCOMPARE(tables_->LoadTables({}), QStringList());
        InitDocTextTemplates(*tables_);
    }
    void cleanup()
    {
        window_.reset();
        tables_.reset();
        program_.reset();
    }

    void nothingIsLeftOfTheFirst_data()
    {
        QTest::addColumn<Way>("way");
        QTest::newRow("new document") << Way(&NextCustomerTest::newDocument);
        QTest::newRow("another file") << Way(&NextCustomerTest::anotherFile);
        if (calculator_.open == open<TFYRT_RNP>)
            return; // the rest is that of F5
        QTest::newRow("example") << Way(&NextCustomerTest::example);
        QTest::newRow("dialogs cancelled") << Way(&NextCustomerTest::cancelling);
        if (!calculator_.view.isEmpty())
            QTest::newRow("another view") << Way(&NextCustomerTest::anotherView);
        if (calculator_.open == open<TFYRT_RN>)
            QTest::newRow("closed") << Way(&NextCustomerTest::closing);
    }
    void nothingIsLeftOfTheFirst()
    {
        QFETCH(const Way, way);
        window_ = calculator_.open(program_->services, *tables_);
        window_->show();
        enter(second);
        save(second, calculator_);
        enter(first);
        save(first, calculator_);
        readAll(calculator_.dialogs);
        QVERIFY(!ofTheFirst().isEmpty());
        forget();
        (this->*way)(calculator_);
        readAll();
        QVERIFY2(ofTheFirst().isEmpty(), qPrintable(ofTheFirst()));
        enter(second);
        readAll();
        QVERIFY2(ofTheFirst().isEmpty(), qPrintable(ofTheFirst()));
    }
};

/// A test for each, so that they run side by side.
template <int Calculator>
class NextCustomerOf : public NextCustomerTest
{
public:
    NextCustomerOf()
        : NextCustomerTest(calculators[Calculator])
    {
    }
};
using NextCustomerF5Test = NextCustomerOf<0>;
using NextCustomerF6Test = NextCustomerOf<1>;
using NextCustomerF9Test = NextCustomerOf<2>;
using NextCustomerF10Test = NextCustomerOf<3>;

ADD_TESTS(NextCustomerF5Test)
ADD_TESTS(NextCustomerF6Test)
ADD_TESTS(NextCustomerF9Test)
ADD_TESTS(NextCustomerF10Test)
#include "next_customer_test.moc"
