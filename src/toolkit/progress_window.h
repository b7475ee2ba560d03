// A small window for long work with several operations: what is processed, the operations one by
// one, the part done with the time taken, and a button to stop.
#pragma once

#include "toolkit/work_guard.h"

#include <QDialog>

#include <memory>

class Calendar;
class Prompter;
class QLabel;
class QProgressBar;
class QPushButton;
class QVBoxLayout;

class TWinTop : public QDialog
{
    Q_OBJECT

public:
    TWinTop(QWidget *owner, Prompter &prompter, const Calendar &calendar, const QString &title,
            const QString &caption);
    ~TWinTop() override;

    void StartClock();
    void SetMax(qint64 n);
    /// What one call of Step counts for.
    void SetStep(int n);
    void Step();
    void Fill();

    /// At most four lines of information.
    void AddInfoLine(const QString &text);
    void AddFileLine(const QString &tableName, qint64 records);
    /// At most five operations; each begins the clock anew.
    void AddOperLine(const QString &text);

    /// The user has agreed to stop. Whoever works looks at this between steps.
    bool aborted() const { return aborted_; }

private Q_SLOTS:
    void WTAnulujClick();

private:
    void showProgress();

    Prompter &prompter_;
    const Calendar &calendar_;
    QVBoxLayout *information_;
    QVBoxLayout *operations_;
    QLabel *percent_;
    QProgressBar *bar_;
    qint64 total_ = 1;
    qint64 done_ = 0;
    int step_ = 1;
    bool aborted_ = false;
    QElapsedTimer clock_;
    std::unique_ptr<WorkGuard> guard_;
};
