// The rows of a receivables document as records. The order of the fields is the order of the values
// in document files. Files, grids and dialogs use these sets; calculations use the rows.
#pragma once

#include "core/field_set.h"
#include "rn/rn_document.h"

class LineReader;

_TSetP receivableFields(); ///< each record repeats the document's header
_TSetP paymentFields();
_TSetP breakFields();

/// The values of a row, into a set made by the function above. False when a text has a character
/// that Windows-1250 lacks; that field is then empty.
[[nodiscard]] bool toRecord(const RnHeader &header, const Receivable &row, _TSetP &fields);
[[nodiscard]] bool toRecord(const Payment &row, _TSetP &fields);
[[nodiscard]] bool toRecord(const Break &row, _TSetP &fields);

/// Without a header.
[[nodiscard]] bool toRecord(const Receivable &row, _TSetP &fields);

// And back, from the values that the set holds.
void fromRecord(const _TSetP &fields, Receivable &row);
void fromRecord(const _TSetP &fields, Payment &row);
void fromRecord(const _TSetP &fields, Break &row);
void fromRecord(const _TSetP &fields, RnHeader &header);

// The record lists of document files. Writing is false when a text has a character that
// Windows-1250 lacks.

/// Header, receivables and payments, in lists "NAME.TbZapN" and "NAME.TbZapWpl".
[[nodiscard]] bool writeRecords(QByteArray &out, const QString &name, const RnDocument &document);
void readRecords(LineReader &lines, RnDocument &document);
/// In a list "NAME.TbZapLop".
[[nodiscard]] bool writeRecords(QByteArray &out, const QString &name,
                                const std::vector<Break> &breaks);
void readRecords(LineReader &lines, std::vector<Break> &breaks);
