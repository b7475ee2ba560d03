// The commands of a window by their names, and what the state of its document makes of them. A
// command has one QAction, which menu, tool bar and keyboard share.
#pragma once

#include <QHash>
#include <QKeySequence>
#include <QObject>

#include <functional>
#include <map>

class QAction;
class QMenu;

struct Command {
    QString name; ///< "AcPlt"
    QString text;
    QString hint = {}; ///< on a tool bar; without one the text
    QString icon = {};
    QKeySequence keys = {};
};

struct CommandState {
    bool isEnabled = true;
    bool isVisible = true;
    QString text = {}; ///< empty: the command's own
    bool operator==(const CommandState &) const = default;
};
using CommandStates = std::map<QString, CommandState>;

class CommandSet
{
public:
    explicit CommandSet(QWidget *window)
        : window_(window)
    {
    }

    /// Without a routine the command is shown, but cannot be given in any state.
    QAction *add(const Command &command, const std::function<void()> &routine = {});
    /// A menu whose name follows from the state, too. Its object has the name of the command.
    void add(const QMenu &menu);
    QAction *operator[](const QString &name) const { return entries_.value(name).action; }
    void apply(const CommandStates &states);

private:
    struct Entry {
        QAction *action = nullptr;
        QString text = {};
        bool hasRoutine = false;
    };

    QWidget *window_;
    QHash<QString, Entry> entries_;
};
