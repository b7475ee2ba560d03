#include "toolkit/command_set.h"

#include "toolkit/availability.h"
#include "toolkit/look.h"

#include <QAction>
#include <QMenu>
#include <QWidget>

using namespace Qt::StringLiterals;

QAction *CommandSet::add(const Command &command, const Routine &routine)
{
    Q_ASSERT_X(!entries_.contains(command.name), "CommandSet::add", qPrintable(command.name));
    auto *action = new QAction(command.text, window_);
    action->setObjectName(command.name);
    action->setShortcut(command.keys);
    action->setCheckable(command.isSwitch);
    QString hint = command.hint.isEmpty() ? command.text : command.hint;
    if (!command.keys.isEmpty())
        hint += u" (%1)"_s.arg(command.keys.toString(QKeySequence::NativeText));
    action->setToolTip(hint);
    if (!command.icon.isEmpty())
        action->setIcon(Look::icon(command.icon));
    QObject::connect(action, &QAction::triggered, window_, [this, name = command.name] {
        const Routine given = entries_.value(name).routine; // it may give the command another one
        if (given)
            given();
    });
    window_->addAction(action); // its keys work without a menu
    entries_[command.name] = {.action = action, .text = command.text, .routine = routine};
    refresh(entries_[command.name]);
    return action;
}

void CommandSet::add(const QMenu &menu)
{
    entries_[menu.objectName()] = {
        .action = menu.menuAction(), .text = menu.title(), .isMenu = true};
}

void CommandSet::setRoutine(const QString &name, const Routine &routine)
{
    const auto entry = entries_.find(name);
    Q_ASSERT_X(entry != entries_.end(), "CommandSet::setRoutine", qPrintable(name));
    if (entry == entries_.end())
        return;
    entry->routine = routine;
    refresh(*entry);
}

QAction *CommandSet::operator[](const QString &name) const
{
    Q_ASSERT_X(entries_.contains(name), "CommandSet", qPrintable(name));
    return entries_.value(name).action;
}

void CommandSet::refresh(const Entry &entry) const
{
    entry.action->setEnabled(entry.isAllowed && (entry.isMenu || entry.routine));
}

void CommandSet::apply(const CommandStates &states)
{
    for (const auto &[name, state] : states) {
        const auto entry = entries_.find(name);
        Q_ASSERT_X(entry != entries_.end(), "CommandSet::apply", qPrintable(name));
        if (entry == entries_.end())
            continue;
        entry->isAllowed = state.isEnabled;
        refresh(*entry);
        if (!entry->isMenu)
            explain(*entry->action, state.isEnabled ? QStringView() : state.whyNot);
        entry->action->setVisible(state.isVisible);
        if (state.isOn)
            entry->action->setChecked(*state.isOn);
        entry->action->setText(state.text.isEmpty() ? entry->text
                                                    : QString(state.text).replace(u'&', u"&&"_s));
    }
}

void CommandSet::addTo(QWidget &menuOrBar, QStringView names) const
{
    for (const QStringView name : names.split(u' ', Qt::SkipEmptyParts)) {
        QAction *action = nullptr;
        if (name == u"-") {
            action = new QAction(&menuOrBar);
            action->setSeparator(true);
        } else {
            action = (*this)[name.toString()];
        }
        menuOrBar.addAction(action);
    }
}

QMenu *CommandSet::addSubMenu(QMenu &menu, const QString &name, const QString &title,
                              QStringView commands)
{
    QMenu *subMenu = menu.addMenu(title);
    subMenu->setObjectName(name);
    addTo(*subMenu, commands);
    add(*subMenu);
    return subMenu;
}
