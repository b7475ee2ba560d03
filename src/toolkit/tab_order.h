// The way of the keyboard through controls that were not made in the order in which they are read.
#pragma once

#include <QAction>
#include <QToolBar>

inline void tabThrough(const QWidgetList &controls)
{
    for (qsizetype i = 1; i < controls.size(); ++i)
        QWidget::setTabOrder(controls[i - 1], controls[i]);
}

/// The buttons in the order in which they stand on the bar, whichever was added first.
inline void tabThroughBar(QToolBar &bar)
{
    QWidgetList buttons{&bar};
    for (QAction *action : bar.actions())
        if (QWidget *button = bar.widgetForAction(action))
            buttons += button;
    tabThrough(buttons);
}
