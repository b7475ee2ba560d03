// What keeps somebody who works with the keyboard alone, or with a reader of the screen, from using
// a window.
#pragma once

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAccessible>
#include <QCalendarWidget>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QToolBar>

/// A line for each control without a name, for each that Tab passes by, and for each letter or key
/// that two of them share.
inline QString hindrances(const QWidget &window)
{
    QStringList found;
    QHash<QKeySequence, QString> letters;
    const auto useLetter = [&](const QString &text) {
        const QKeySequence letter = QKeySequence::mnemonic(text);
        if (!letter.isEmpty() && letters.contains(letter))
            found += QStringLiteral("%1 and %2 share a letter").arg(letters[letter], text);
        letters[letter] = text;
    };
    const auto isPart = [](const QWidget &control) { // of a control that has it all
        const QWidget *around = control.parentWidget();
        while (around && !qobject_cast<const QAbstractItemView *>(around) &&
               !qobject_cast<const QComboBox *>(around) &&
               !qobject_cast<const QLineEdit *>(around) &&
               !qobject_cast<const QCalendarWidget *>(around))
            around = around->parentWidget();
        return around != nullptr;
    };
    for (const QAction *command : window.findChildren<QAction *>()) {
        if (!command->isVisible() || command->shortcutContext() != Qt::WindowShortcut)
            continue;
        for (const QKeySequence &key : command->shortcuts()) {
            if (letters.contains(key))
                found += QStringLiteral("%1 and %2 share %3")
                             .arg(letters[key], command->text(), key.toString());
            letters[key] = command->text();
        }
    }
    const QWidgetList all = window.findChildren<QWidget *>();
    for (QWidget *control : all) {
        if (!control->isVisibleTo(&window) || isPart(*control))
            continue;
        if (auto *menus = qobject_cast<QMenuBar *>(control))
            for (const QAction *menu : menus->actions())
                if (menu->isVisible())
                    useLetter(menu->text());
        const auto *label = qobject_cast<QLabel *>(control);
        if (label && label->buddy())
            useLetter(label->text());
        const auto *button = qobject_cast<QAbstractButton *>(control);
        if (button)
            useLetter(button->text());
        const bool isUsed = button || qobject_cast<QAbstractItemView *>(control) ||
                            qobject_cast<QComboBox *>(control) ||
                            qobject_cast<QLineEdit *>(control) ||
                            qobject_cast<QPlainTextEdit *>(control);
        if (!isUsed || (!button && control->focusPolicy() == Qt::NoFocus))
            continue;
        const QString what = QStringLiteral("%1 \"%2\"")
                                 .arg(QString::fromLatin1(control->metaObject()->className()),
                                      control->objectName());
        // The program's style, which tests do without, leads the keyboard through tool bars.
        const bool isOnBar = qobject_cast<QToolBar *>(control->parentWidget());
        if (!isOnBar && !(control->focusPolicy() & Qt::TabFocus))
            found += what + QStringLiteral(" is passed by");
        const bool hasCaption = std::ranges::any_of(all, [control](const QWidget *other) {
            const auto *caption = qobject_cast<const QLabel *>(other);
            return caption && caption->buddy() == control && !caption->text().isEmpty();
        });
        const QString shown = button && button->text().isEmpty() ? button->toolTip()
                              : button                           ? button->text()
                                                                 : QString();
        if (!isOnBar && !hasCaption && control->accessibleName().isEmpty() && shown.isEmpty())
            found += what + QStringLiteral(" has no name");
    }
    return found.join(u'\n');
}
