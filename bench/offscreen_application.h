// The application that benchmarks of windows and printouts need, one for all of a program.
#pragma once

#include "toolkit/look.h"

#include <QApplication>

/// It is never destroyed: at the end of a program some of what it needs has gone before it.
inline void makeApplication()
{
    static int count = 3;
    static char name[] = "bench", option[] = "-platform", platform[] = "offscreen";
    static char *arguments[] = {name, option, platform, nullptr};
    static auto *application = new QApplication(count, arguments);
    static const bool isFurnished = (Look::apply(*application), true);
    Q_UNUSED(isFurnished)
}
