#include "calculator/window_size.h"

#include <QScreen>
#include <QWidget>

void openLarge(QWidget &window)
{
    constexpr QSize comfortable(1380, 860);
    constexpr QSize least(935, 600);
    const QSize room = window.screen()->availableSize() * 0.95; // for a frame around it, too
    window.setMinimumSize(least.boundedTo(room));
    window.resize(comfortable.boundedTo(room));
    if (window.size() != comfortable)
        window.setWindowState(Qt::WindowMaximized);
}
