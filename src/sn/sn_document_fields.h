// The rows of a document in instalments as records. The order of the fields is the order of the
// values in document files. Credits have more of them than real estate.
#pragma once

#include "core/field_set.h"
#include "sn/sn_document.h"

class LineReader;

enum class DebtFields { RealEstate, Credit };

_TSetP instalmentFields(DebtFields kind); ///< each record repeats the document's header
_TSetP instalmentPaymentFields();

/// The values of a row, into a set made by the function above. False when a text has a character
/// that Windows-1250 lacks; that field is then empty.
[[nodiscard]] bool toRecord(const SnHeader &header, const Instalment &row, _TSetP &fields);
[[nodiscard]] bool toRecord(const Instalment &row, _TSetP &fields); ///< without a header
[[nodiscard]] bool toRecord(const InstalmentPayment &row, _TSetP &fields);

// And back, from the values that the set holds.
void fromRecord(const _TSetP &fields, SnHeader &header);
void fromRecord(const _TSetP &fields, Instalment &row);
void fromRecord(const _TSetP &fields, InstalmentPayment &row);

/// Header, instalments and payments in the record lists "NAME.TbZapN" and "NAME.TbZapWpl". Writing
/// is false when a text has a character that Windows-1250 lacks.
[[nodiscard]] bool writeRecords(QByteArray &out, const QString &name, const _DokSN &document,
                                DebtFields kind);
void readRecords(LineReader &lines, _DokSN &document, DebtFields kind);
