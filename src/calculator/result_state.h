// Whether a calculator shows a result, and whether it is still the result of what is typed.
// Colours, commands and printouts depend on it.
#pragma once

#include <QObject>

class ResultState : public QObject
{
    Q_OBJECT

public:
    enum State {
        None,    ///< nothing was calculated
        Current, ///< what is shown follows from what is typed
        Stale    ///< something was changed after the calculation
    };
    using QObject::QObject;

    State state() const { return state_; }
    bool isCurrent() const { return state_ == Current; }

    void set(State state)
    {
        ++count_;
        if (std::exchange(state_, state) != state)
            Q_EMIT changed();
    }
    /// Something that was calculated with has changed.
    void outdate() { set(isCurrent() ? Stale : state_); }
    /// How often something was said of it.
    int count() const { return count_; }

Q_SIGNALS:
    void changed();

private:
    State state_ = None;
    int count_ = 0;
};
