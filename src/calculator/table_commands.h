// The commands on results and tables that all calculators offer, and when they do. Most wait for a
// routine that the calculator gives them: they show or print what was settled.
#pragma once

#include "toolkit/command_set.h"

#include <span>

std::span<const Command> resultCommands();

/// Why a command that shows or prints results is disabled.
inline constexpr QStringView calculateFirst = u"najpierw OBLICZ";

/// A result is there and up to date. The table is the one in which the user works, as "NALEŻNOŚCI",
/// or none.
CommandStates tableCommandStates(bool hasResult, const QString &table);
