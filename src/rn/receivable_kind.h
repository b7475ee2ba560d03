// What kind of debt a receivable is, as a number that its description yields: 801 is principal that
// bears interest, 420 are costs of a reminder. Rows, settlement entries and printouts carry it.
#pragma once

#include "core/dates.h"

#include <QString>

/// Hundreds: 400 costs, 600 interest, 800 principal. Tens: which mark the description has, 0 none.
/// Units: 1 it bears interest, 2 it has a mark and is not yet due.
int GetKindCode(QStringView description);
/// The same on a day: what has a mark and falls due later gets the 2; in a schedule, whose day is
/// the beginning, what fell due earlier.
int GetKindCode(QStringView description, bool schedule, PackedDate dueDate, PackedDate date);

constexpr bool IsKindNG(int kind)
{
    return kind % 100 < 10;
}
constexpr bool IsKindMarked(int kind)
{
    return !IsKindNG(kind);
}
/// Interest that was entered as a receivable.
constexpr bool IsKindOD(int kind)
{
    return kind % 100 / 10 == 1;
}
constexpr bool IsKindKU(int kind)
{
    return kind % 100 == 20;
}
constexpr bool IsKindNK(int kind)
{
    return kind % 100 == 30;
}
constexpr bool IsKindKS(int kind)
{
    return kind % 100 == 40;
}
constexpr bool IsKindKP(int kind)
{
    return kind % 100 == 80;
}
constexpr bool IsKindInterestBearing(int kind)
{
    return kind % 2 == 1;
}
constexpr bool IsKindDue(int kind)
{
    return (kind % 10 & 2) == 0;
}
constexpr bool IsKindDueBy(PackedDate dueDate, PackedDate date)
{
    return dueDate != 0 && dueDate <= date;
}
/// Principal can be paid before it is due, all else cannot.
constexpr bool IsKindPayable(int kind, PackedDate dueDate, PackedDate date)
{
    return IsKindNG(kind) ? dueDate != 0 : IsKindDueBy(dueDate, date);
}

/// Both are empty for interest, and for what is not yet due.
QString GetKindName(int kind);
QString GetKindSymbol(int kind);
/// What a receivable is called on paper: its description without marks, or else its kind.
QString printedDescription(const QString &description, int kind);

/// A row without an amount whose write-off is meant for interest alone.
bool IsInterestWriteOff(QStringView writeOffDescription, double amount);
