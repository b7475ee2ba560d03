// The dialog of the tool that issues a title without a calculation: for which date, kind of
// receivables and obligor. Its answers make the empty document to which the title belongs.
#pragma once

#include "core/field_set.h"
#include "parties/obligor_kinds.h"

#include <optional>

struct WindowServices;
class QWidget;

struct TitleToolAnswer {
    QString code; ///< of the calculation: "US1K03"
    PackedDate date = 0;
    ObligorKind obligor = ObligorKind::Person;
};

/// What the caller keeps from one title to the next.
_TSetP titleToolFields();
/// Proposes what the fields have, and leaves there what was chosen. Nothing when the dialog is
/// cancelled.
std::optional<TitleToolAnswer> askTitleTool(_TSetP &fields, const WindowServices &services,
                                            QWidget *owner);
