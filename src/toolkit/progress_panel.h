// Shows over a window how far long work has come. Made on the stack before the loop, stepped in it,
// gone with it; meanwhile the user can stop the work and do nothing else.
#pragma once

#include "toolkit/work_guard.h"

#include <QWidget>

#include <memory>

class Prompter;
class QCheckBox;
class QFrame;
class QGridLayout;
class QLabel;
class QProgressBar;
class QPushButton;
class QVBoxLayout;

class _PGB : public QWidget
{
    Q_OBJECT

public:
    /// The steps of the work, when there are several, are ticked off one by one. Work that is done
    /// in no time shows nothing.
    _PGB(QWidget *form, const QString &text, const QStringList &steps = {}, int width = 320);
    ~_PGB() override;

    void SetText(const QString &text);
    void SetMax(int n);
    void Step() { StepBy(1); }
    void StepBy(int n);
    void Fill();
    /// Counted from 1.
    void CheckStep(int index);

    void HideAbort();
    void ShowAbort();
    /// "&Anuluj" asks first, and only a yes sets the aborted flag.
    void SetAbortQuestion(Prompter &prompter);
    /// The user has agreed to stop. Whoever works looks at this between steps.
    bool aborted() const { return aborted_; }

protected:
    void paintEvent(QPaintEvent *event) override;

    /// Moves a bar, never past its end, and lets the window breathe.
    void advance(QProgressBar *bar, int n);
    void begin(QProgressBar *bar, int n);
    void letEventsIn();

    QVBoxLayout *column_; ///< from the text down to the button
    QGridLayout *bars_;   ///< each bar with its caption on the left
    QProgressBar *bar_;

private:
    void abortClicked();

    QFrame *card_;
    QLabel *text_;
    QList<QCheckBox *> steps_;
    QPushButton *abort_;
    Prompter *prompter_ = nullptr;
    bool aborted_ = false;
    QElapsedTimer age_;
    std::unique_ptr<WorkGuard> guard_;
};

/// With the text as a title and a line of information under it.
class _PGB_Label : public _PGB
{
    Q_OBJECT

public:
    _PGB_Label(QWidget *form, const QString &text, const QString &info,
               const QStringList &steps = {}, int width = 320,
               Qt::Alignment alignment = Qt::AlignHCenter);

    void SetInfo(const QString &text);
    void HideBar();

private:
    QLabel *info_;
};

/// With a second bar: the whole and the part that is being worked on.
class _PGB2_Label : public _PGB_Label
{
    Q_OBJECT

public:
    _PGB2_Label(QWidget *form, const QString &text, const QString &info,
                const QStringList &steps = {}, int width = 320,
                Qt::Alignment alignment = Qt::AlignHCenter);

    void SetBarLabels(const QString &first, const QString &second);
    void SetMax2(int n);
    void StepBy2(int n);
    void Fill2();
    void FillBoth();

private:
    QProgressBar *bar2_;
    QLabel *label1_;
    QLabel *label2_;
};
