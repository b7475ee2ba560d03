#include "core/calendar.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/scripted_prompter.h"
#include "toolkit/progress_panel.h"
#include "toolkit/progress_window.h"

#include <QApplication>
#include <QCheckBox>
#include <QCloseEvent>
#include <QLabel>
#include <QLineEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

namespace
{

class Noon : public SystemCalendar
{
public:
    QDateTime now() const override { return QDateTime(QDate(2024, 5, 1), QTime(12, 0)); }
};

/// Longer than work that shows nothing.
void workForAWhile(_PGB &progress)
{
    QTest::qSleep(200);
    progress.Step();
}

} // namespace

class ProgressTest : public QObject
{
    Q_OBJECT

    ScriptedPrompter prompter_;
    std::unique_ptr<QWidget> window_;
    QLineEdit *typed_ = nullptr;

private Q_SLOTS:
    void init()
    {
        prompter_ = {};
        window_ = std::make_unique<QWidget>();
        window_->resize(600, 400);
        typed_ = new QLineEdit(window_.get());
        window_->show();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
        typed_->setFocus();
    }

    void countsAndTicksOff()
    {
        _PGB progress(typed_, u"Sortowanie tabeli"_s, {u"Etap I"_s, u"Etap II"_s, u"Etap III"_s});
        progress.SetMax(10);
        const auto *bar = partOf<QProgressBar>(progress);
        for (int i = 0; i < 12; ++i)
            progress.Step();
        QCOMPARE(bar->value(), 10);
        progress.SetMax(0);
        progress.Fill();
        QCOMPARE(bar->value(), bar->maximum());

        const auto steps = progress.findChildren<QCheckBox *>();
        QCOMPARE(steps.at(0)->text(), u" 1. Etap I"_s);
        progress.CheckStep(2);
        progress.CheckStep(4);
        QVERIFY(!steps.at(0)->isChecked() && steps.at(1)->isChecked() && !steps.at(2)->isChecked());
    }

    void showsItselfOnlyOverLongWork()
    {
        _PGB progress(typed_, u"Sortowanie tabeli"_s);
        progress.Step();
        QVERIFY(!progress.isVisible());
        workForAWhile(progress);
        QVERIFY(progress.isVisible());
        QCOMPARE(progress.size(), window_->size());
    }

    void duringWorkOnlyStopReacts()
    {
        {
            _PGB progress(typed_, u"Zapis"_s);
            progress.SetAbortQuestion(prompter_);
            workForAWhile(progress);
            type(u"12"_s, typed_);
            auto *bystander = new QPushButton(window_.get());
            QSignalSpy clicks(bystander, &QPushButton::clicked);
            QTest::mouseClick(bystander, Qt::LeftButton);
            QCOMPARE(clicks.count(), 0);

            prompter_.answers = {{1}};
            QTest::mouseClick(partOf<QPushButton>(progress), Qt::LeftButton);
            QVERIFY(progress.aborted());
        }
        QCOMPARE(typed_->text(), QString());
        type(u"12"_s, typed_);
        QCOMPARE(typed_->text(), u"12"_s);
    }

    void theWindowCannotBeClosedUnderItsWork()
    {
        _PGB progress(typed_, u"Zapis"_s);
        QCloseEvent cross;
        QSpontaneKeyEvent::setSpontaneous(&cross);
        qApp->notify(window_.get(), &cross);
        QVERIFY(!cross.isAccepted());

        QDialog question(window_.get()); // what is let in with it doesn't close the window either
        question.setModal(true);
        question.show();
        QVERIFY(!window_->close());
    }

    void asksBeforeItStops()
    {
        _PGB progress(typed_, u"Zapis"_s);
        progress.SetAbortQuestion(prompter_);
        workForAWhile(progress);
        prompter_.answers = {{2}, {1}};
        press(Qt::Key_Escape, typed_);
        QCOMPARE(prompter_.asked(),
                 QStringList(u"Zapis: Czy przerwać przetwarzanie ? [&Tak|&Nie]"_s));
        QVERIFY(!progress.aborted());
        press(Qt::Key_Escape, typed_);
        QVERIFY(progress.aborted());
    }

    void withoutAButtonNothingStops()
    {
        _PGB progress(typed_, u"Zapis"_s);
        progress.SetAbortQuestion(prompter_);
        progress.HideAbort();
        workForAWhile(progress);
        press(Qt::Key_Escape, typed_);
        QVERIFY(!progress.aborted());
    }

    void aDialogOfTheWorkCanBeAnswered()
    {
        _PGB progress(typed_, u"Zapis"_s);
        QDialog dialog;
        QLineEdit answer(&dialog);
        dialog.setModal(true);
        dialog.show();
        type(u"tak"_s, &answer);
        QCOMPARE(answer.text(), u"tak"_s);
    }

    void theWindowCountsOperations()
    {
        const Noon noon;
        TWinTop window(window_.get(), prompter_, noon, u"Drukarka"_s, u"Karta"_s);
        window.show();
        window.AddFileLine(u"osoby"_s, 1234);
        for (int i = 0; i < 7; ++i) {
            window.AddInfoLine(u"informacja"_s);
            window.AddOperLine(u"Wydruk"_s);
        }
        QStringList lines;
        for (const QLabel *label : window.findChildren<QLabel *>())
            lines += label->text();
        QCOMPARE(lines.filter(u"informacja"_s).size(), 3);
        QCOMPARE(lines.filter(u"Wydruk"_s).size(), 5);
        QVERIFY(lines.contains(u"OSOBY      Ldw=  1234"_s));
        QVERIFY(lines.contains(u" 2. Wydruk                               12:00:00"_s));

        const auto *percent = partOf<QLabel>(window, u"SlupekLabel"_s);
        const auto *bar = partOf<QProgressBar>(window);
        window.SetMax(200000);
        window.SetStep(100);
        for (int i = 0; i < 999; ++i)
            window.Step();
        QTest::qSleep(50);
        window.Step();
        QVERIFY(percent->text().startsWith(u" 50.0 %   00:00:0"_s));

        prompter_.answers = {{1}};
        QTest::mouseClick(partOf<QPushButton>(window), Qt::LeftButton);
        QVERIFY(window.aborted());
        window.Fill();
        QCOMPARE(bar->value() * 2, bar->maximum());
        window.SetMax(0);
        window.Fill();
        QCOMPARE(bar->value(), bar->maximum());
    }
};

ADD_TESTS(ProgressTest)
#include "progress_test.moc"
