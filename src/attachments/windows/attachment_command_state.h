// Which commands for papers a calculator offers, and under which names: all of it follows from the
// state of the document by one function.
#pragma once

#include "toolkit/command_set.h"

struct RnSituation;

CommandStates attachmentStates(const RnSituation &situation);
