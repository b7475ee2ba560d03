#include "platform/font_catalogue.h"

#include <QtGlobal>

#ifdef Q_OS_LINUX
#include <dlfcn.h>

std::jthread readFontCatalogue()
{
    // Qt has brought Fontconfig along. It may be called from several threads and reads once.
    using Init = int (*)();
    const auto init = reinterpret_cast<Init>(dlsym(RTLD_DEFAULT, "FcInit"));
    return init ? std::jthread([init] { init(); }) : std::jthread();
}
#else
std::jthread readFontCatalogue()
{
    return {};
}
#endif
