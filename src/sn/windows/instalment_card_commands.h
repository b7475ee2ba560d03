// The settlement cards of a debt in instalments, shown as text or printed, and their menu.
#pragma once

#include "toolkit/command_set.h"

class InstalmentCalculator;

void addInstalmentCards(InstalmentCalculator &window);
/// They tell only what was settled.
CommandStates instalmentCardStates(bool isCurrent);
