// Files made of an enforcement title for other systems: the electronic form of the newer versions,
// the register's import file of the older ones.
#pragma once

#include "titles/windows/title_window.h"

ExportReport exportTitle(const _TW1 &title, const WindowServices &services, QWidget *owner);
