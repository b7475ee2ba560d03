// The rows of a receivables document as records. The order of the fields is the order of the values
// in document files. Files, grids and dialogs use these sets; calculations use the rows.
#pragma once

#include "core/field_set.h"
#include "rn/rn_document.h"

_TSetP receivableFields(); ///< each record repeats the document's header
_TSetP paymentFields();
_TSetP breakFields();

/// The values of a row, into a set made by the function above. False when a text has a character
/// that Windows-1250 lacks; that field is then empty.
[[nodiscard]] bool toRecord(const RnHeader &header, const Receivable &row, _TSetP &fields);
[[nodiscard]] bool toRecord(const Payment &row, _TSetP &fields);
[[nodiscard]] bool toRecord(const Break &row, _TSetP &fields);

// And back, from the values that the set holds.
RnHeader headerFromRecord(const _TSetP &fields);
Receivable receivableFromRecord(const _TSetP &fields);
Payment paymentFromRecord(const _TSetP &fields);
Break breakFromRecord(const _TSetP &fields);
