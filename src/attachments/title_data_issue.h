// The data of titles of the older form TYT-2, made from a settled document as those of the newer
// forms are.
#pragma once

#include "attachments/title_issue.h"
#include "tyt/title_data.h"

/// What is still due of principal, four receivables a title. Without any there are no rows.
_TYT titleDataOf(const TitleBasis &basis);

/// Otherwise it says that none is charged.
bool namesInterest(const _TYT &title);
