// The five summaries as tables: their names, their columns, and what stands in them. The window
// that shows a summary and the calculation that fills it ask here.
#pragma once

#include "core/value_types.h"

#include <QStringView>

#include <vector>

enum class SummaryKind { Documents, States, Turnover, Rb27, Payments, Count };
constexpr int summaryKindCount = int(SummaryKind::Count);

/// What a settled document comes to, or a payment.
enum class Figure {
    PrincipalCharged, ///< without what was written off
    PrincipalPaid,
    PrincipalDue,
    InterestCharged,
    InterestPaid,
    InterestDue,
    CostsCharged,
    CostsPaid,
    CostsDue,
    Claimed, ///< due before the first day, and charged since
    AllDue,
    Overdue,
    Received, ///< without what was refunded
    Paid,     ///< with it
    Refunded,
    Overpaid,
    Count
};

struct SummaryForm {
    struct Text {
        QStringView caption;
        int width; ///< in characters
        ValueType type = ValueType::S;
    };
    struct Amount {
        QStringView caption;
        Figure figure;
    };
    QStringView name; ///< as the user chooses it
    bool hasPeriod;   ///< it begins on a day; otherwise only the last one counts
    std::vector<Text> texts;
    std::vector<Amount> amounts;
};
const SummaryForm &summaryForm(SummaryKind kind);
