// What a credit is agreed on: its amounts, its interest, how it is repaid, and the charges that are
// paid beside the instalments. Schedules are made from these, and the yearly cost is found by them.
#pragma once

#include "core/instalment_frequency.h"
#include "rates/interest_kinds.h"

#include <QString>

#include <array>

/// In the order in which they are offered, and in which files count them from 1.
enum class InstalmentKind : quint8 { Equal = 1, Decreasing, Increasing };

/// The kinds of interest that a credit can bear, in the order in which they are offered, and in
/// which files count them from 1.
inline constexpr std::array creditInterestKinds = {
    InterestKind::UM, InterestKind::UZ, InterestKind::UK, InterestKind::RW, InterestKind::KL};

/// The amounts of a credit, and what follows from them.
struct CreditAmounts {
    double UKRED = 0;    ///< granted
    double kwtPOKP = 0;  ///< costs that are deducted when it is paid out
    double kwtPOKK = 0;  ///< costs that are added to it
    double kwtPOKD = 0;  ///< costs that are paid separately
    double interest = 0; ///< of all instalments; 0 before they are known

    double credited() const; ///< what the instalments repay
    double paidOut() const;  ///< "Całkowita kwota kredytu"
    double nonInterestCosts() const;
    double totalCost() const;
    double payable() const; ///< "Całkowita kwota do zapłaty"
};

struct CreditTerms {
    InterestKind interestKind = InterestKind::UM;
    InstalmentKind instalmentKind = InstalmentKind::Equal;
    bool byMonths = true; ///< interest is counted in whole months, else in days
    int CzRat = 1;        ///< the choice of instalmentFrequency
    CreditAmounts amounts;
    PackedDate DtUM = 0;  ///< paid out
    PackedDate DtPR = 0;  ///< the first instalment is due
    int lbR = 0;          ///< number of instalments
    double StPrc = 0;     ///< yearly rate in percent, for interest agreed at one rate
    double MrPrc = 0;     ///< added to the rates of a table
    double kwtRR = 0;     ///< equal instalment that the user wants; 0: it is computed
    QString NazKred = {}; ///< name of the schedule, up to 54 characters
    int NrHR = 0;         ///< its number
    PackedDate DtHR = 0;  ///< the day on which it was made

    const InstalmentFrequency &frequency() const { return instalmentFrequency(CzRat); }
};

/// A cost that is paid separately, at once or in parts.
struct CreditCost {
    QString Typ;         ///< "OR" every year, "OM" every month, "OP" once
    PackedDate TerZ = 0; ///< of the first payment
    double kwtPOKD = 0;  ///< of all payments together
    int LOP = 0;         ///< number of payments; 0: as many as the credit has years or months
    QString NazKD;       ///< up to 40 characters
    bool operator==(const CreditCost &) const = default;
};
