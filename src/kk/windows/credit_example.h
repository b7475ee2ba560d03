// A credit that shows what its calculator does. The menu of help offers it.
#pragma once

#include "sn/sn_document.h"

class Calendar;

_DokSN creditExample(const Calendar &workDays);
