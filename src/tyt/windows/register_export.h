// Writes the import file of the tax-collection system where the user wants it. The editors of all
// titles that the system takes do so.
#pragma once

#include "titles/windows/title_window.h"
#include "tyt/register_file.h"

/// Nothing is told when the user chooses no file.
ExportReport exportToRegister(const RegisterEntry &entry, const WindowServices &services,
                              QWidget *owner);
