// The marks in angle brackets by which a user steers a settlement from the descriptions of
// receivables, write-offs, payments and refunds: "<NG>", "<KU>", "<#2>", "<2024.05.31>". Only the
// beginning of a mark counts, in capitals or not.
#pragma once

#include "core/dates.h"

#include <QString>

#include <optional>

/// Whether a description holds the beginning of a mark, which is given in capitals: "<NG".
bool hasMarker(QStringView description, QLatin1StringView marker);

namespace MarkerFlag
{
enum : quint8 { NG = 2, OD = 4, GO = 8, KU = 16, NZO = 128 };
}

/// What a payment is meant for.
enum class PaymentTarget : quint8 {
    Any = 0,
    Principal = 1,
    Interest = 2,
    PrincipalAndInterest = 3,
    Costs = 4,
    Unrounded = 7 ///< anything, split without refinement and without rounding to whole złote
};

/// The bits of MarkerFlag whose marks a description of a payment holds.
int GetMarkerFlags(QStringView description);
PaymentTarget MarkerFlagsToTarget(int flags);
/// "<NG><OD>"
QString markerNames(int flags);

/// The number of a receivable: "<#2>". In its own description it gives the number, in that of a
/// payment it names the receivable to pay.
std::optional<int> GetMarkerNo(QStringView description);
bool HasTargetMarker(QStringView description);

/// The day on which a row counts in the accounts: "<2024.05.31>" or "<31.05.2024>".
struct DateMarker {
    PackedDate date = 0;
    QString error = {};     ///< told when the mark holds no date, or one without its century
    bool isRefused = false; ///< it begins like a year, and is no text
};
/// The other date when there is no mark, or no date in it.
DateMarker GetDateMarker(QStringView description, PackedDate otherwise);

/// A description as it is printed.
QString StripMarkers(QString description);
