// The official monthly price indices, and how much prices rose between two dates.
#pragma once

#include "core/periods.h"
#include "core/record_list.h"

#include <vector>

class _Tabela_WSK_GUS
{
public:
    struct Month {
        Period period = 0;
        double index = 0;        ///< of the month before: 100 means the same prices
        bool isPublished = true; ///< false: 100 stands in for it
        bool operator==(const Month &) const = default;
    };
    /// What an amount is multiplied by, in percent, and the months that make it up.
    struct Indexation {
        double factor = 100;
        std::vector<Month> months;
    };

    _Tabela_WSK_GUS() = default;
    /// From rows of a year and its twelve months, in any order.
    explicit _Tabela_WSK_GUS(const _TbZapDOK &rows);

    /// 0 when none is known.
    double IndexOfMonth(Period period) const;
    /// Over the months after the month of `from` and before the month of `to`.
    Indexation CumulativeIndex(PackedDate from, PackedDate to) const;
    /// Period 0 when the table has no index at all.
    Month FindLastIndex() const;
    /// "2025.03    Wsk GUS:100.2" or "2025.07    Wsk GUS: 99.8"; empty when the table has none.
    QString GetLastIndexLabel() const;

private:
    std::vector<double> indices_; ///< month by month from January 1989 on; 0: none known
};
