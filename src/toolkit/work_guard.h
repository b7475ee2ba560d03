// Keeps the user's hands off the program while long work runs: events are let in so that windows
// repaint, but of all that is typed and clicked only the stop button hears anything. What was
// pressed meanwhile is gone, not done later.
#pragma once

#include <QElapsedTimer>
#include <QObject>

class QAbstractButton;

class WorkGuard : public QObject
{
    Q_OBJECT

public:
    /// Esc presses the stop button too.
    explicit WorkGuard(QAbstractButton *stop);
    ~WorkGuard() override;

    /// Called by the work between its steps.
    void letEventsIn();
    /// True when a person would notice the wait. A loop of many short steps shows where it is and
    /// lets events in only then, which costs it nothing.
    bool isDue() const;

protected:
    bool eventFilter(QObject *receiver, QEvent *event) override;

private:
    bool isNeeded(const QObject *window) const;

    QAbstractButton *stop_;
    const QWidget *dialogBefore_;
    QElapsedTimer sinceLast_;
};
