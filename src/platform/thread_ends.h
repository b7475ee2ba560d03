// What threads need to end safely where the program is built with MinGW, which frees the variables
// of a thread before their destructors run.
#pragma once

#include <QByteArray>

/// To be called before the first regular expression is used. Qt keeps a variable for those that it
/// has compiled, and a thread that has matched a text would crash at its end. So none is compiled.
inline void letThreadsEnd()
{
#ifdef Q_CC_MINGW
    qputenv("QT_ENABLE_REGEXP_JIT", "0");
#endif
}
