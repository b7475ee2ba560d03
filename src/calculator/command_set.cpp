#include "calculator/command_set.h"

#include "toolkit/look.h"

#include <QAction>
#include <QMenu>
#include <QWidget>

using namespace Qt::StringLiterals;

QAction *CommandSet::add(const Command &command, const std::function<void()> &routine)
{
    auto *action = new QAction(command.text, window_);
    action->setObjectName(command.name);
    action->setShortcut(command.keys);
    const QString hint = command.hint.isEmpty() ? command.text : command.hint;
    action->setToolTip(command.keys.isEmpty() ? hint
                                              : u"%1 (%2)"_s.arg(hint, command.keys.toString()));
    if (!command.icon.isEmpty())
        action->setIcon(Look::icon(command.icon));
    if (routine)
        QObject::connect(action, &QAction::triggered, window_, routine);
    action->setEnabled(bool(routine));
    window_->addAction(action); // its keys work without a menu
    entries_[command.name] = {action, command.text, bool(routine)};
    return action;
}

void CommandSet::add(const QMenu &menu)
{
    entries_[menu.objectName()] = {menu.menuAction(), menu.title(), true};
}

void CommandSet::apply(const CommandStates &states)
{
    for (const auto &[name, state] : states) {
        const auto entry = entries_.constFind(name);
        if (entry == entries_.constEnd())
            continue;
        entry->action->setEnabled(state.isEnabled && entry->hasRoutine);
        entry->action->setVisible(state.isVisible);
        entry->action->setText(state.text.isEmpty() ? entry->text
                                                    : QString(state.text).replace(u'&', u"&&"_s));
    }
}
