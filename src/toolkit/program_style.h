// The style of all windows: Qt's "Fusion", and the rules that every widget of the program follows.
// What things look like stands in toolkit/look.h, which sets this style.
#pragma once

#include "toolkit/tab_order.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QCoreApplication>
#include <QEvent>
#include <QKeyEvent>
#include <QLabel>
#include <QMenu>
#include <QMenuBar>
#include <QPainter>
#include <QProxyStyle>
#include <QScreen>
#include <QShortcutEvent>
#include <QStyleOption>
#include <QToolBar>
#include <QToolButton>

#include <algorithm>

class ProgramStyle : public QProxyStyle
{
public:
    ProgramStyle()
        : QProxyStyle(QStringLiteral("Fusion"))
    {
    }

    using QProxyStyle::polish;
    /// Comes before a widget is measured or shown.
    void polish(QWidget *widget) override
    {
        QProxyStyle::polish(widget);
        if (auto *label = qobject_cast<QLabel *>(widget))
            showAsItStands(*label);
        if (auto *menu = qobject_cast<QMenu *>(widget)) {
            menu->setToolTipsVisible(true); // they say why a command is grey
            menu->installEventFilter(this);
        }
        if (auto *button = qobject_cast<QToolButton *>(widget))
            reachOnToolBar(*button);
        if (auto *bar = qobject_cast<QToolBar *>(widget)) {
            tabThroughBar(*bar);
            bar->installEventFilter(this);
        }
        if (qobject_cast<QComboBox *>(widget) || qobject_cast<QAbstractSpinBox *>(widget))
            keepFromWheel(*widget);
        if (qobject_cast<QAbstractButton *>(widget) || qobject_cast<QMenuBar *>(widget))
            widget->installEventFilter(this);
    }
    bool eventFilter(QObject *watched, QEvent *event) override
    {
        bool isDone = false;
        if (auto *menus = qobject_cast<QMenuBar *>(watched))
            giveBackKeyboard(*menus, *event);
        else if (auto *bar = qobject_cast<QToolBar *>(watched))
            showTheOthers(*bar, *event);
        else if (auto *menu = qobject_cast<QMenu *>(watched))
            isDone = event->type() == QEvent::KeyPress &&
                     goToLetter(*menu, static_cast<QKeyEvent *>(event)->text());
        else if (auto *button = qobject_cast<QAbstractButton *>(watched))
            isDone = pressAtOnce(*button, *event);
        else
            isDone = passesBy(*static_cast<QWidget *>(watched), *event);
        if (isDone)
            return true;
        return QProxyStyle::eventFilter(watched, event);
    }
    /// A list marks its row all the time, so its frame tells whether it has the keyboard.
    void drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                       const QWidget *widget) const override
    {
        QProxyStyle::drawPrimitive(element, option, painter, widget);
        if (element != PE_Frame || !widget || !widget->hasFocus() ||
            !qobject_cast<const QAbstractItemView *>(widget))
            return;
        painter->setPen(option->palette.color(QPalette::Highlight));
        painter->drawRect(option->rect.adjusted(0, 0, -1, -1));
    }
    /// What has no room in a list or a menu keeps its beginning and its end: choices often differ
    /// at the end, and that of a path names the file. In a menu, where nothing else shows the whole
    /// text, it is written smaller first.
    void drawControl(ControlElement element, const QStyleOption *option, QPainter *painter,
                     const QWidget *widget) const override
    {
        if (const auto *list = qstyleoption_cast<const QStyleOptionComboBox *>(option);
            list && element == CE_ComboBoxLabel) {
            QStyleOptionComboBox shown = *list;
            const int room =
                subControlRect(CC_ComboBox, list, SC_ComboBoxEditField, widget).width() - 2;
            shown.currentText =
                list->fontMetrics.elidedText(list->currentText, Qt::ElideMiddle, room);
            QProxyStyle::drawControl(element, &shown, painter, widget);
            return;
        }
        const auto *item = qstyleoption_cast<const QStyleOptionMenuItem *>(option);
        const bool isCut = item && element == CE_MenuItem && !item->text.contains(u'\t') &&
                           widget &&
                           widget->width() >= widget->screen()->availableGeometry().width();
        if (!isCut) {
            QProxyStyle::drawControl(element, option, painter, widget);
            return;
        }
        constexpr int frames = 30;
        constexpr double readable = 8;
        const int room = widget->width() - item->maxIconWidth - frames;
        QStyleOptionMenuItem shown = *item;
        const auto isTooLong = [&] {
            return QFontMetrics(shown.font).size(Qt::TextShowMnemonic, item->text).width() > room;
        };
        while (isTooLong() && shown.font.pointSizeF() > readable)
            shown.font.setPointSizeF(shown.font.pointSizeF() - 0.5);
        shown.text = QFontMetrics(shown.font).elidedText(item->text, Qt::ElideMiddle, room);
        // The arrow of a further menu stands at the end of what is seen.
        shown.rect.setRight(std::min(shown.rect.right(), widget->width() - 2));
        QProxyStyle::drawControl(element, &shown, painter, widget);
    }
    /// What has no room on a tool bar is behind a button that must be seen.
    int pixelMetric(PixelMetric metric, const QStyleOption *option,
                    const QWidget *widget) const override
    {
        constexpr int wideEnough = 20;
        return metric == PM_ToolBarExtensionExtent
                   ? wideEnough
                   : QProxyStyle::pixelMetric(metric, option, widget);
    }

private:
    /// Qt takes a text with tags for a page of the web and would load the pictures that it names,
    /// also from a cell, a file or a file's name. Tool tips are labels, too.
    static void showAsItStands(QLabel &label)
    {
        if (label.textFormat() == Qt::AutoText)
            label.setTextFormat(Qt::PlainText);
    }
    /// Qt leaves the buttons of tool bars to the mouse, and the one behind which others wait
    /// without a name.
    static void reachOnToolBar(QToolButton &button)
    {
        if (qobject_cast<QToolBar *>(button.parentWidget()))
            button.setFocusPolicy(Qt::TabFocus);
        if (button.objectName() == QLatin1String("qt_toolbar_ext_button")) {
            button.setToolTip(QStringLiteral("Pozostałe polecenia"));
            button.setAccessibleName(button.toolTip());
        }
    }
    /// Qt would give it the keyboard, too.
    void keepFromWheel(QWidget &choice)
    {
        if (choice.focusPolicy() == Qt::WheelFocus)
            choice.setFocusPolicy(Qt::StrongFocus);
        choice.installEventFilter(this);
    }
    /// Who scrolls a page must not change the choice that happens to lie under the pointer.
    static bool passesBy(const QWidget &choice, QEvent &event)
    {
        if (event.type() != QEvent::Wheel || choice.hasFocus())
            return false;
        event.ignore();
        return true;
    }
    /// When a bar gets wider with more buttons, Qt can leave the one behind which others wait at
    /// its old end, under the first ones.
    static void showTheOthers(QToolBar &bar, const QEvent &event)
    {
        if (event.type() != QEvent::LayoutRequest || bar.orientation() != Qt::Horizontal)
            return;
        const bool areThere = std::ranges::any_of(bar.actions(), [&](QAction *command) {
            const QWidget *button = bar.widgetForAction(command);
            return command->isVisible() && button && !button->isVisible();
        });
        auto *others = bar.findChild<QToolButton *>(QStringLiteral("qt_toolbar_ext_button"));
        if (areThere && others)
            others->move(bar.width() - others->width(), others->y());
    }
    /// As other programs do: where no command has the letter underlined, to the next one that
    /// begins with it.
    static bool goToLetter(QMenu &menu, const QString &letter)
    {
        QList<QAction *> commands = menu.actions();
        const qsizetype present = commands.indexOf(menu.activeAction());
        std::rotate(commands.begin(), commands.begin() + present + 1, commands.end());
        const auto isUnderlined = [&](const QAction *command) {
            return command->text().contains(u'&' + letter, Qt::CaseInsensitive);
        };
        if (letter.size() != 1 || !letter.front().isLetterOrNumber() ||
            std::ranges::any_of(commands, isUnderlined))
            return false;
        commands.removeIf([&](const QAction *command) {
            return !command->isVisible() || !command->isEnabled() ||
                   !command->text().startsWith(letter, Qt::CaseInsensitive);
        });
        if (commands.size() > 1) // a further menu opens at once, and would take the next letter
            commands.removeIf([](const QAction *command) { return command->menu(); });
        if (commands.isEmpty())
            return false;
        menu.setActiveAction(commands.front());
        return true;
    }
    /// Opened by its letter, a menu gives the keyboard back to what had it then. That must not be
    /// the bar itself, which keeps it after the menu before.
    static void giveBackKeyboard(QMenuBar &menus, const QEvent &event)
    {
        if (event.type() != QEvent::Shortcut || !menus.hasFocus())
            return;
        QKeyEvent leave(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
        QCoreApplication::sendEvent(&menus, &leave);
    }
    /// Qt lets a button that is pressed by its letter work a tenth of a second later. What hands
    /// type meanwhile would still go into the field before.
    static bool pressAtOnce(QAbstractButton &button, const QEvent &event)
    {
        if (event.type() != QEvent::Shortcut)
            return false;
        const auto &letter = static_cast<const QShortcutEvent &>(event);
        const bool getsKeyboard = button.isCheckable() && button.focusPolicy() & Qt::ClickFocus;
        if (letter.isAmbiguous() || letter.key() != button.shortcut() || getsKeyboard)
            return false;
        button.click();
        return true;
    }
};
