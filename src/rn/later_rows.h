// Rows of a document that its settlement leaves out because their day comes after its own. Every
// calculator tells them beside the result, or the user would look for his money in vain.
#pragma once

#include "core/money.h"

#include <QString>

struct LaterRows {
    struct Sum {
        int count = 0;
        double amount = 0;

        void add(double more)
        {
            ++count;
            amount = RoundKwota(amount + more);
        }
        bool operator==(const Sum &) const = default;
    };
    Sum receivables = {}; ///< what is unpaid of them
    Sum writeOffs = {};
    Sum payments = {};
    Sum refunds = {};
    bool operator==(const LaterRows &) const = default;

    /// "   Pominięto późniejsze należności: 1 (500,00 zł), wpłaty: 2 (300,50 zł)"; empty without
    /// any.
    QString text() const;
};
