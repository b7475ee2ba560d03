// Interest on one amount, as the handy calculator charges it: arrears with breaks and with the
// rounding of taxes, credits at a part of the rates.
#pragma once

#include "rates/days_without_rate.h"
#include "rates/interest.h"
#include "rates/interest_kinds.h"

#include <array>

/// The kinds that the calculator offers, in the order of its list.
inline constexpr std::array handyKinds = {
    InterestKind::US, InterestKind::PD, InterestKind::PZ, InterestKind::RW, InterestKind::KL,
    InterestKind::UK, InterestKind::MX, InterestKind::TH, InterestKind::UM, InterestKind::UZ};

struct SingleAmount {
    DebtType type = DebtType::Arrears;
    InterestKind kind = InterestKind::US;
    double amount = 0;
    PackedDate from = 0; ///< when it was due, or lent
    PackedDate to = 0;
    double multiplier = 100; ///< percent of the rates
    Breaks breaks = {};      ///< credits have none
};

struct HandyInterest {
    int days = 0;
    QString daysText = {};  ///< "46 dni"; with breaks "36/46 dni"
    bool isCharged = false; ///< false: there is nothing to tell but the days
    double computed = 0;
    double charged = 0; ///< of taxes in whole złote, else what was computed
    double total = 0;   ///< with the amount
    DaysWithoutRate withoutRate = {};
    std::vector<InterestRow> rows = {};
};

HandyInterest handyInterest(const InterestRates &rates, const SingleAmount &debt);
