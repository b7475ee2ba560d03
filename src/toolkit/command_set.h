// The commands of a window by their names, and what the state of its document makes of them. A
// command has one QAction, which menu, tool bar and keyboard share. One that is shown but has no
// routine yet is disabled, until someone gives it one with setRoutine.
#pragma once

#include <QHash>
#include <QKeySequence>
#include <QObject>

#include <functional>
#include <map>
#include <optional>

class QAction;
class QMenu;

struct Command {
    QString name; ///< "AcPlt"
    QString text;
    QString hint = {}; ///< on a tool bar; without one the text
    QString icon = {};
    QKeySequence keys = {};
    bool isSwitch = false; ///< on or off
};

struct CommandState {
    bool isEnabled = true;
    bool isVisible = true;
    QString text = {};             ///< empty: the command's own
    std::optional<bool> isOn = {}; ///< of a switch
    QStringView whyNot = {};       ///< its tool tip says it while it is disabled
    bool operator==(const CommandState &) const = default;
};
using CommandStates = std::map<QString, CommandState>;

/// A name that no command has is a mistake in the program, which tests find.
class CommandSet
{
public:
    using Routine = std::function<void()>;

    explicit CommandSet(QWidget *window)
        : window_(window)
    {
    }

    QAction *add(const Command &command, const Routine &routine = {});
    /// What the command does from now on.
    void setRoutine(const QString &name, const Routine &routine);
    QAction *operator[](const QString &name) const;
    void apply(const CommandStates &states);

    /// Puts commands into a menu or onto a bar. Their names are separated by blanks; "-" draws a
    /// line.
    void addTo(QWidget &menuOrBar, QStringView names) const;
    /// A menu whose text follows from the state, too. Its name is its own as an object.
    void add(const QMenu &menu);
    QMenu *addSubMenu(QMenu &menu, const QString &name, const QString &title, QStringView commands);

private:
    struct Entry {
        QAction *action = nullptr;
        QString text = {};
        Routine routine = {};
        bool isMenu = false;
        bool isAllowed = true; ///< by the state of the document
    };
    void refresh(const Entry &entry) const;

    QWidget *window_;
    QHash<QString, Entry> entries_;
};
