#include "core/dictionary.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "toolkit/index_definition.h"
#include "toolkit/parameter_panel.h"

#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QVBoxLayout>

#include <memory>

using namespace Qt::StringLiterals;

namespace
{

/// A window with a panel of six fields between two buttons, as a person has it before them.
class PanelTrial
{
public:
    enum Field { Date = 1, Name, Kind, Code, Amount, Note };

    PanelTrial()
    {
        PoleDesc key;
        key.ValueType = ValueType::S;
        key.Width = 5;
        codes = std::make_unique<SlownikHandle>(key);
        codes->title = u"Kody"_s;
        codes->AddPOWlEntry(u"AB"_s, u"Pierwszy"_s);
        codes->AddPOWlEntry(u"CD"_s, u"Drugi"_s);

        set.AddField(u"Dt"_s, u"Data"_s, ValueType::DT, 10);
        set.AddField(u"Naz"_s, u"Nazwa"_s, ValueType::S, 10, 0, 0,
                     TextOption::NP | TextOption::PLD);
        set.AddField(u"Rodz"_s, u"Rodzaj"_s, ValueType::OP, 3);
        set.AddOption(Kind, u"pierwszy"_s);
        set.AddOption(Kind, u"drugi"_s);
        set.AddField(u"Kod"_s, u"Kod"_s, ValueType::S, 5, 0, 0, TextOption::NPT);
        set.SetDictHandle(Code, codes.get());
        set.AddField(u"Kwt"_s, u"Kwota"_s, ValueType::ZD, 12, 2);
        set.SetSignOptions(Amount, SignOption::NotZero);
        set.AddField(u"Uwg"_s, u"Uwagi"_s, ValueType::S, 20);
    }

    void open()
    {
        panel = new _TRPar(set, calendar);
        panel->OnStatusError = [this](int code, const QString &text) {
            status = code == -1 ? QString() : code == 0 ? text : QString::number(code);
        };
        auto *layout = new QVBoxLayout(&window);
        layout->addWidget(above = new QPushButton);
        layout->addWidget(panel);
        layout->addWidget(below = new QPushButton);
        panel->PrevControl = above;
        panel->NextControl = below;
        panel->RecordToControls();
        window.resize(700, 300);
        window.show();
        QVERIFY(QTest::qWaitForWindowActive(&window));
        panel->FocusField(1);
    }

    /// Types into whatever has the focus; in a text box over what stands there.
    void type(const QString &text)
    {
        if (auto *edit = qobject_cast<QLineEdit *>(QApplication::focusWidget()))
            edit->selectAll();
        ::type(text);
    }
    QString text(int n) const { return qobject_cast<QLineEdit *>(panel->input(n))->text(); }
    /// The field that the keyboard is in; -1 above the panel, 100 below it.
    int focus() const
    {
        QWidget *widget = QApplication::focusWidget();
        if (widget == above)
            return -1;
        if (widget == below)
            return 100;
        int n = set.Count();
        while (n > 0 && panel->input(n) != widget)
            --n;
        return n;
    }

    TestCalendar calendar;
    std::unique_ptr<SlownikHandle> codes;
    _TSetP set;
    QWidget window;
    _TRPar *panel = nullptr;
    QPushButton *above = nullptr;
    QPushButton *below = nullptr;
    QString status;
};

} // namespace

class ParameterPanelTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init()
    {
        trial_ = std::make_unique<PanelTrial>();
        trial_->open();
    }
    void cleanup() { trial_.reset(); }

    void enterAndTabCheckAndMoveOn()
    {
        PanelTrial &t = *trial_;
        t.type(u"x"_s);
        press(Qt::Key_Return);
        QCOMPARE(t.text(t.Date), u"2024.05.17"_s);
        QCOMPARE(t.set.GetText(t.Date), u"2024.05.17"_s);
        QCOMPARE(t.focus(), int(t.Name));
        t.type(u"żółw"_s);
        press(Qt::Key_Tab);
        QCOMPARE(t.text(t.Name), u"Żółw"_s);
        QCOMPARE(t.focus(), int(t.Kind));
        press(Qt::Key_Return);
        press(Qt::Key_Return);
        t.type(u"1234,5"_s);
        press(Qt::Key_Enter, Qt::KeypadModifier);
        QCOMPARE(t.text(t.Amount), u"1 234,50"_s);
        QCOMPARE(t.set.GetReal(t.Amount), 1234.5);
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), 100);
        QVERIFY(t.panel->Modified());
    }

    void refusedFieldKeepsFocusAndText_data()
    {
        QTest::addColumn<int>("field");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("status");
        QTest::newRow("no date") << 1 << u"2024.13.01"_s << u"Błędna wartość pola : \"Data\""_s;
        QTest::newRow("required") << 2 << u" "_s << u"Opuszczona wartość pola : \"Nazwa\""_s;
        QTest::newRow("zero") << 5 << u"0"_s
                              << u"Błędna wartość pola : \"Kwota\", pole nie może być równe 0"_s;
    }
    void refusedFieldKeepsFocusAndText()
    {
        PanelTrial &t = *trial_;
        QFETCH(int, field);
        QFETCH(QString, typed);
        for (const auto &[key, modifier] :
             {std::pair(Qt::Key_Return, Qt::NoModifier), std::pair(Qt::Key_Tab, Qt::NoModifier),
              std::pair(Qt::Key_Right, Qt::ShiftModifier),
              std::pair(Qt::Key_Left, Qt::ShiftModifier), std::pair(Qt::Key_Down, Qt::NoModifier),
              std::pair(Qt::Key_Up, Qt::NoModifier)}) {
            if (field == 1 && key == Qt::Key_Up)
                continue; // leaves the panel unchecked
            t.panel->FocusField(field);
            t.type(typed);
            press(key, modifier);
            QTEST(t.status, "status");
            QCOMPARE(t.focus(), field);
            QCOMPARE(t.panel->ErrorField(), field);
            QCOMPARE(t.text(field), typed);
        }
        press(Qt::Key_End);
        QCOMPARE(t.status, QString());
    }

    /// Nobody is held in a field that he cannot fill yet. What is wrong there is still told.
    void backwardsAFieldIsLeftAsItIs()
    {
        PanelTrial &t = *trial_;
        t.panel->FocusField(t.Name);
        press(Qt::Key_Backtab, Qt::ShiftModifier);
        QCOMPARE(t.focus(), int(t.Date));
        QCOMPARE(t.status, QString());
        QCOMPARE(t.panel->ErrorField(), 0);

        t.panel->FocusField(t.Code);
        t.type(u"XX"_s);
        press(Qt::Key_Backtab, Qt::ShiftModifier);
        QVERIFY(!QApplication::activePopupWidget());
        QCOMPARE(t.focus(), int(t.Kind));
        QCOMPARE(t.text(t.Code), u"XX"_s);
        QCOMPARE(t.panel->ErrorField(), int(t.Code));
        QVERIFY(t.status.contains(u"nie występuje w słowniku"));
    }

    void arrowsMoveAndLeave()
    {
        PanelTrial &t = *trial_;
        t.panel->SetFieldText(t.Name, u"A"_s);
        t.panel->SetFieldText(t.Amount, u"1"_s);
        press(Qt::Key_Down);
        QCOMPARE(t.focus(), int(t.Name));
        press(Qt::Key_Up);
        QCOMPARE(t.focus(), int(t.Date));
        press(Qt::Key_Left, Qt::ShiftModifier);
        QCOMPARE(t.focus(), int(t.Note)); // around the panel
        press(Qt::Key_Right, Qt::ShiftModifier);
        QCOMPARE(t.focus(), int(t.Date));
        press(Qt::Key_Up);
        QCOMPARE(t.focus(), -1);
        t.panel->FocusField(t.Note);
        press(Qt::Key_Down);
        QCOMPARE(t.focus(), 100);

        t.panel->FirstField = 2;
        t.panel->LastField = 2;
        t.panel->FocusField(2);
        press(Qt::Key_Up);
        QCOMPARE(t.focus(), -1);
        t.panel->FocusField(2);
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), 100);
        delete t.below;
        t.panel->FocusField(2);
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), -1);
    }

    void disabledFieldsAreSkipped()
    {
        PanelTrial &t = *trial_;
        t.panel->DisableField(t.Name);
        t.panel->DisableField(t.Kind);
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), int(t.Code));
        press(Qt::Key_Left, Qt::ShiftModifier);
        QCOMPARE(t.focus(), int(t.Date));
        t.panel->FocusField(t.Name);
        QCOMPARE(t.focus(), int(t.Code));
        t.panel->DisableAll();
        QVERIFY(!t.panel->PanelEnabled());
        t.panel->EnableField(t.Amount);
        t.panel->FocusField(1);
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), int(t.Amount)); // "0,00" is refused
        t.type(u"5"_s);
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), 100);
    }

    void lockedFieldTakesNoKeys()
    {
        PanelTrial &t = *trial_;
        t.set.SetStateBits(t.Name, FieldState::Locked);
        t.set.SetStateBits(t.Kind, FieldState::Locked);
        t.set.SetStateBits(t.Code, FieldState::Locked);
        t.panel->Relayout();
        t.panel->SetFieldText(t.Name, u"Stała"_s);
        t.panel->FocusField(t.Name);
        t.type(u"abc"_s);
        press(Qt::Key_Backspace);
        press(Qt::Key_Delete);
        press(Qt::Key_Return, Qt::ControlModifier);
        QCOMPARE(t.text(t.Name), u"Stała"_s);
        press(Qt::Key_Return);
        press(Qt::Key_Space);
        press(Qt::Key_Down);
        QCOMPARE(t.set.GetOption(t.Kind), 1);
        press(Qt::Key_Return);
        press(Qt::Key_L, Qt::ControlModifier);
        QVERIFY(!QApplication::activePopupWidget());
    }

    void spaceGoesRoundTheChoices()
    {
        PanelTrial &t = *trial_;
        auto *list = qobject_cast<QComboBox *>(t.panel->input(t.Kind));
        t.panel->FocusField(t.Kind);
        press(Qt::Key_Space);
        QCOMPARE(list->currentText(), u"drugi"_s);
        QCOMPARE(t.set.GetOption(t.Kind), 2);
        press(Qt::Key_Space);
        QCOMPARE(t.set.GetOption(t.Kind), 1);
        press(Qt::Key_Down);
        QCOMPARE(t.set.GetOption(t.Kind), 2);
        QVERIFY(t.panel->Modified());
    }

    void choicesThatDoNotExistFallBack()
    {
        PanelTrial &t = *trial_;
        auto *list = qobject_cast<QComboBox *>(t.panel->input(t.Kind));
        t.set.SetOption(t.Kind, 3);
        t.panel->RecordToControls();
        QCOMPARE(list->currentIndex(), 0);
        t.set.SetOption(t.Kind, 0);
        t.panel->RecordToControls();
        QCOMPARE(list->currentIndex(), -1);
    }

    void dictionaryOffersAndChecks()
    {
        PanelTrial &t = *trial_;
        int picked = 0;
        int entered = 0;
        t.panel->OnPicked = [&](_TRPar &) { ++picked; };
        t.panel->OnFieldEnter = [&](_TRPar &) { ++entered; };
        t.panel->FocusField(t.Code);
        t.type(u"XX"_s);
        press(Qt::Key_Return);
        QCOMPARE(t.status, u"Podana wartość pola : \"Kod\" nie występuje w słowniku. "_s);
        QVERIFY(QApplication::activePopupWidget());
        press(Qt::Key_Escape);
        QVERIFY(!QApplication::activePopupWidget());
        QCOMPARE(t.text(t.Code), u"XX"_s);
        QCOMPARE(t.focus(), int(t.Code));

        press(Qt::Key_Down, Qt::AltModifier); // as Ctrl+L
        press(Qt::Key_Down);
        press(Qt::Key_Return);
        QCOMPARE(t.text(t.Code), u"CD"_s);
        QCOMPARE(t.set.GetText(t.Code), u"CD"_s);
        QCOMPARE(picked, 1);
        QCOMPARE(entered, 1); // the list is part of the visit
        QCOMPARE(t.status, QString());
        QCOMPARE(t.panel->ErrorField(), 0);
        press(Qt::Key_Return);
        QVERIFY(t.panel->FieldChanged());
        QCOMPARE(t.focus(), int(t.Amount));

        QTest::mouseDClick(t.panel->input(t.Code), Qt::LeftButton);
        QVERIFY(QApplication::activePopupWidget());
        press(Qt::Key_Escape);
    }

    /// 0 is in no dictionary, but an empty field is not 0.
    void emptyNumberNeedsNoDictionary()
    {
        PanelTrial &t = *trial_;
        PoleDesc key;
        key.ValueType = ValueType::I;
        key.Width = 2;
        SlownikHandle numbers(key);
        numbers.AddPOWlEntry(u"10"_s, {}, u"19"_s);
        _TSetP set;
        set.AddField(u"Nr"_s, {}, ValueType::I, 2);
        set.SetDictHandle(1, &numbers);
        _TRPar panel(set, t.calendar);
        QVERIFY(panel.CheckAllFields());
        panel.SetFieldText(1, u"15"_s);
        QVERIFY(panel.CheckAllFields());
        panel.SetFieldText(1, u"20"_s);
        QVERIFY(!panel.CheckAllFields());
        QApplication::activePopupWidget()->close();
    }

    void asksTheDictionaryInARecordFile()
    {
        struct Entries : IndexDefinition {
            Answer lookUp(const QString &) const override { return Answer::Lacks; }
            void browse(QWidget *, const QString &typed, const TakeKey &take) override
            {
                take(typed + u"K7"_s);
            }
            void maintain(QWidget *, const QString &typed, const TakeKey &take) override
            {
                take(typed + u"N"_s);
            }
        } dictionary;
        PanelTrial &t = *trial_;
        t.set.SetIndexDef(t.Note, &dictionary);
        t.panel->FocusField(t.Note);
        press(Qt::Key_L, Qt::ControlModifier);
        QCOMPARE(t.panel->GetFieldText(t.Note), u"K7"_s);
        press(Qt::Key_L, Qt::ControlModifier | Qt::ShiftModifier);
        QCOMPARE(t.panel->GetFieldText(t.Note), u"K7N"_s);
        press(Qt::Key_Return);
        QCOMPARE(t.status, QString());
        QVERIFY(t.focus() != int(t.Note)); // a text may be any other
    }

    /// Work goes on when its file cannot be used.
    void onlyCodesMustBeInTheirDictionary_data()
    {
        using InFile = IndexDefinition::Answer;
        QTest::addColumn<ValueType>("type");
        QTest::addColumn<InFile>("answer");
        QTest::addColumn<int>("fault");
        QTest::newRow("code") << ValueType::XS << InFile::Has << 0;
        QTest::newRow("other code") << ValueType::XS << InFile::Lacks << 5;
        QTest::newRow("no file for codes") << ValueType::XS << InFile::NotAvailable << 0;
        QTest::newRow("other text") << ValueType::S << InFile::Lacks << 0;
        QTest::newRow("no file for texts") << ValueType::S << InFile::NotAvailable << 0;
    }
    void onlyCodesMustBeInTheirDictionary()
    {
        QFETCH(const ValueType, type);
        struct Entries : IndexDefinition {
            Answer lookUp(const QString &) const override { return answer; }
            void browse(QWidget *, const QString &, const TakeKey &) override {}
            void maintain(QWidget *, const QString &, const TakeKey &) override {}
            Answer answer = Answer::Has;
        } dictionary;
        QFETCH(const IndexDefinition::Answer, answer);
        dictionary.answer = answer;
        _TSetP fields;
        fields.AddField(u"kod"_s, {}, type, 4);
        fields.SetText(1, u"AB"_s);
        fields.SetIndexDef(1, &dictionary);
        QTEST(dictionaryFault(fields, 1), "fault");
    }

    /// A text that stands is replaced by the first letter, one that is only begun isn't.
    void begunTextsAreGoneOnWith_data()
    {
        QTest::addColumn<QString>("before");
        QTest::addColumn<QString>("after");
        QTest::newRow("whole") << u"FN/1"_s << u"12"_s;
        QTest::newRow("beginning") << u"FN/"_s << u"FN/12"_s;
        QTest::newRow("gap") << u"od ... z dnia"_s << u"od 12 z dnia"_s;
        QTest::newRow("wider gap") << u"T2405/...."_s << u"T2405/12"_s;
    }
    void begunTextsAreGoneOnWith()
    {
        PanelTrial &t = *trial_;
        QFETCH(const QString, before);
        t.panel->SetFieldText(t.Note, before);
        t.panel->input(t.Note)->setFocus(); // as a window that opens does by itself
        t.panel->FocusField(t.Note);
        ::type(u"12"_s);
        QTEST(t.text(t.Note), "after");
        t.panel->SetFieldText(t.Note, before); // where the keyboard is already
        ::type(u"12"_s);
        QTEST(t.text(t.Note), "after");
    }

    void wholePanelIsChecked()
    {
        PanelTrial &t = *trial_;
        int recordChecks = 0;
        t.panel->OnRecordCheck = [&](_TRPar &) -> FieldVerdict {
            return ++recordChecks == 1 ? FieldVerdict{99, t.Date, u"Niedopuszczalna data"_s} : 0;
        };
        QVERIFY(!t.panel->CheckAllFields());
        QCOMPARE(t.status, u"Opuszczona wartość pola : \"Nazwa\""_s);
        QCOMPARE(t.focus(), int(t.Name));

        t.type(u"Jan"_s);
        press(Qt::Key_Return);
        press(Qt::Key_Return);
        press(Qt::Key_Return); // the code may be left empty until now
        QCOMPARE(t.focus(), int(t.Amount));
        QVERIFY(!t.panel->CheckAllFields());
        QCOMPARE(t.status, u"Opuszczona wartość pola : \"Kod\""_s);
        press(Qt::Key_Return); // takes the first code of the list that opened

        QVERIFY(!t.panel->CheckAllFields());
        QCOMPARE(t.focus(), int(t.Amount));
        t.type(u"3"_s);
        QCOMPARE(recordChecks, 0);
        QVERIFY(!t.panel->CheckAllFields());
        QCOMPARE(t.status, u"Niedopuszczalna data"_s);
        QCOMPARE(t.focus(), int(t.Date));
        QVERIFY(t.panel->CheckAllFields());
        QCOMPARE(t.set.GetReal(t.Amount), 3.0);
        QCOMPARE(t.set.GetText(t.Code), u"AB"_s);
    }

    void windowsHaveTheirSay()
    {
        PanelTrial &t = *trial_;
        QStringList calls;
        t.panel->OnFieldCheck = [&](_TRPar &panel) -> FieldVerdict {
            calls += u"check %1"_s.arg(panel.CurrentField());
            return panel.CurrentField() == t.Date && panel.GetFieldText(t.Date) < u"2024"_s ? 3 : 0;
        };
        t.panel->OnFieldAccepted = [&](_TRPar &panel) {
            calls += u"accepted %1%2"_s.arg(panel.CurrentField())
                         .arg(panel.FieldChanged() ? u" changed"_s : u""_s);
        };
        t.panel->OnFieldEnter = [&](_TRPar &panel) {
            calls += u"enter %1"_s.arg(panel.CurrentField());
        };
        t.panel->OnEscape = [&](_TRPar &) { calls += u"escape"_s; };
        t.panel->OnKeyDownOther = [&](int field, QKeyEvent *key) {
            if (key->key() != Qt::Key_F5)
                return false;
            calls += u"F5 in %1"_s.arg(field);
            return true;
        };
        t.type(u"2023.01.01"_s);
        press(Qt::Key_Return);
        QCOMPARE(t.status, u"Błędna wartość pola : \"Data\""_s);
        t.type(u"2024.01.01"_s);
        press(Qt::Key_Return);
        press(Qt::Key_F5);
        press(Qt::Key_Escape);
        QCOMPARE(calls, QStringList({u"check 1"_s, u"check 1"_s, u"accepted 1 changed"_s,
                                     u"enter 2"_s, u"F5 in 2"_s, u"escape"_s}));
    }

    void checkMayJumpToTheFirstEmptyField()
    {
        PanelTrial &t = *trial_;
        t.panel->SetFieldText(t.Name, u"A"_s);
        t.panel->SetFieldText(t.Code, u"AB"_s);
        t.panel->SetFieldText(t.Amount, u"1"_s);
        t.panel->DisableField(t.Kind);
        t.panel->OnFieldCheck = [](_TRPar &panel) {
            panel.JumpToEmpty = true;
            return 0;
        };
        press(Qt::Key_Return);
        QCOMPARE(t.focus(), int(t.Note));
        QVERIFY(t.panel->MoveField(0)); // there is none behind the last
        QCOMPARE(t.focus(), int(t.Note));
    }

    /// Clicking elsewhere checks nothing, but forgets nothing either.
    void mouseLeavesWithoutACheck()
    {
        PanelTrial &t = *trial_;
        t.panel->ClearModified();
        t.type(u"99"_s);
        QTest::mouseClick(t.panel->input(t.Note), Qt::LeftButton);
        QCOMPARE(t.focus(), int(t.Note));
        QCOMPARE(t.text(t.Date), u"99"_s);
        QVERIFY(t.panel->Modified());
        QTest::mouseClick(t.panel->input(t.Date), Qt::LeftButton);
        t.type(u"x"_s);
        QTest::mouseClick(t.panel->input(t.Note), Qt::LeftButton);
        QTest::mouseClick(t.panel->input(t.Date), Qt::LeftButton);
        press(Qt::Key_Return);
        QVERIFY(t.panel->FieldChanged());
    }

    /// A second click places the cursor, and a double click selects the whole again.
    void clickedDateOrAmountIsReplacedByTyping()
    {
        PanelTrial &t = *trial_;
        t.panel->SetFieldText(t.Amount, u"2500"_s);
        QTest::mouseClick(t.panel->input(t.Amount), Qt::LeftButton);
        type(u"7"_s, t.panel->input(t.Amount));
        QCOMPARE(t.text(t.Amount), u"7"_s);
        t.panel->FocusField(t.Amount); // again, for the next amount
        QTest::mouseClick(t.panel->input(t.Amount), Qt::LeftButton);
        type(u"8"_s, t.panel->input(t.Amount));
        QCOMPARE(t.text(t.Amount), u"8"_s);
        t.panel->SetFieldText(t.Date, u"2025.06.30"_s);
        t.panel->SetFieldText(t.Note, u"ab"_s);
        QTest::mouseClick(t.panel->input(t.Note), Qt::LeftButton);
        type(u"c"_s, t.panel->input(t.Note));
        QCOMPARE(t.text(t.Note).size(), 3);
        QTest::mouseClick(t.panel->input(t.Date), Qt::LeftButton);
        type(u"2024.12.31"_s, t.panel->input(t.Date));
        QCOMPARE(t.text(t.Date), u"2024.12.31"_s);
        QTest::mouseClick(t.panel->input(t.Date), Qt::LeftButton);
        const auto *date = qobject_cast<QLineEdit *>(t.panel->input(t.Date));
        QVERIFY(!date->hasSelectedText());
        QTest::mouseDClick(t.panel->input(t.Date), Qt::LeftButton);
        QTest::mouseRelease(t.panel->input(t.Date), Qt::LeftButton);
        QCOMPARE(date->selectedText(), date->text());
    }

    void windowShownAgainBeginsWhereItWants()
    {
        int entered = 0;
        trial_->panel->OnFieldEnter = [&](_TRPar &) { ++entered; };
        QWidget other;
        other.show();
        QVERIFY(QTest::qWaitForWindowActive(&other));
        trial_->window.hide();
        trial_->below->setFocus();
        trial_->window.show();
        QVERIFY(QTest::qWaitForWindowActive(&trial_->window));
        QCOMPARE(trial_->focus(), 100);
        trial_->panel->FocusField(PanelTrial::Date);
        QCOMPARE(entered, 1);
    }

    void valuesTravelBothWays()
    {
        PanelTrial &t = *trial_;
        t.set.SetReal(t.Amount, 0);
        t.panel->RecordToControls();
        QCOMPARE(t.text(t.Amount), u"0,00"_s);
        t.panel->RecordToControlsNoZeros();
        QCOMPARE(t.text(t.Amount), QString());
        QVERIFY(t.panel->IsFieldEmpty(t.Amount));
        QVERIFY(!t.panel->AnyFieldFilled());

        t.panel->SetFieldText(t.Date, u"1.2"_s);
        QCOMPARE(t.text(t.Date), u"2024.01.02"_s);
        const QByteArray date = t.panel->GetFieldValue(t.Date);
        t.panel->ClearAll();
        QCOMPARE(t.text(t.Date), QString());
        t.panel->SetFieldValue(t.Date, date);
        QCOMPARE(t.text(t.Date), u"2024.01.02"_s);
        t.type(u"3.4"_s);
        QCOMPARE(t.panel->GetFieldText(t.Date), u"2024.03.04"_s);
        QCOMPARE(t.panel->GetFieldText(77), QString());
        QVERIFY(t.panel->IsFieldEmpty(77));
    }

    /// Ctrl+Enter empties the box, and Ctrl+Z brings back what was typed.
    void aBoxIsEmptiedByOneKey()
    {
        PanelTrial &t = *trial_;
        t.panel->FocusField(t.Name);
        t.type(u"typed"_s);
        press(Qt::Key_Return, Qt::ControlModifier);
        QCOMPARE(t.text(t.Name), QString());
        press(Qt::Key_Z, Qt::ControlModifier);
        QCOMPARE(t.text(t.Name), u"typed"_s);
        QCOMPARE(t.focus(), int(t.Name));
    }

    void emptySetHasAnEmptyPanel()
    {
        PanelTrial &t = *trial_;
        _TSetP none;
        _TRPar panel(none, t.calendar);
        panel.FocusField(1);
        QVERIFY(panel.MoveField(1));
        QVERIFY(panel.CheckAllFields());
        panel.OnRecordCheck = [](_TRPar &) { return 3; };
        QVERIFY(!panel.CheckAllFields());
    }

private:
    std::unique_ptr<PanelTrial> trial_;
};

ADD_TESTS(ParameterPanelTest)
#include "parameter_panel_test.moc"
