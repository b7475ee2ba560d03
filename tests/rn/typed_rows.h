// Rows of a receivables document as they are typed most often.
#pragma once

#include "rn/rn_document.h"

inline Receivable owed(double amount, PackedDate dueDate, const QString &description = {})
{
    Receivable row;
    row.kwtN = amount;
    row.TerZ = dueDate;
    row.OpisN = description;
    return row;
}

inline Payment paid(double amount, PackedDate day, const QString &description = {})
{
    Payment row;
    row.kwtWpl = amount;
    row.dtWpl = day;
    row.OpisWpl = description;
    return row;
}
