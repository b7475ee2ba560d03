// Readers of the screen say what a line shows at once, wherever the keyboard is.
#pragma once

#include <QAccessible>
#include <QWidget>

inline void announce(QWidget &line)
{
    QAccessibleEvent event(&line, QAccessible::Alert);
    QAccessible::updateAccessibility(&event);
}
