// The application that benchmarks of windows and printouts need, one for all of a program.
#pragma once

#include <QApplication>

inline void makeApplication()
{
    static int count = 3;
    static char name[] = "bench", option[] = "-platform", platform[] = "offscreen";
    static char *arguments[] = {name, option, platform, nullptr};
    static QApplication application(count, arguments);
}
