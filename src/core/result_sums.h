// What a settlement's rows come to. Every calculator tells its result with these sums, and takes
// them from the rows that were settled, never from what a table shows of them.
#pragma once

#include "core/money.h"

#include <concepts>
#include <functional>
#include <vector>

/// sumOf(document.payments, &PaymentResult::overpayment); of what was typed: &Payment::kwtWpl
template <typename Row, typename Part>
double sumOf(const std::vector<Row> &rows, Part part)
{
    double sum = 0;
    for (const Row &row : rows) {
        if constexpr (std::invocable<Part, const Row &>)
            sum = RoundKwota(sum + std::invoke(part, row));
        else
            sum = RoundKwota(sum + std::invoke(part, row.result));
    }
    return sum;
}
