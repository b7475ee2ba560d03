// Two documents that show what the calculator of real-estate instalments does. Its menu of help
// offers them.
#pragma once

#include "sn/sn_document.h"

_DokSN saleExample();
_DokSN levyExample();
