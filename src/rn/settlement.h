// The settlement of a receivables document on a day: the interest on every receivable, what was
// written off, how each payment is spread, and what is still due. The calculator's "&OBLICZ", the
// document index, summaries and schedules all ask here; so does the calculator of benefits to be
// returned, with a profile of its own.
#pragma once

#include "rn/ledger.h"
#include "rn/rn_document.h"

/// Where the settlements of the calculators and of documents that are only read differ.
struct Profile {
    /// Costs that are not yet due are known as such, and receivables by their numbers, from the
    /// start. Otherwise it is found out before payments are spread, and not at all when they are
    /// spread proportionally between all.
    bool kindsKnownFromStart;
    /// How much of a payment's description says which receivables it pays.
    int targetTextLength;
    /// "<NZO>" payments pay costs first, as payments without a mark do.
    bool unroundedPaysCosts;
    /// Receivables without interest wait for their due date even when they were booked earlier.
    bool interestFreeWaits;
    /// Costs count as principal in the ratio between all principal and all interest.
    bool costsInRatio;
    /// With principal first, or all interest first, receivables are paid as the maintenance fund's
    /// are: principal that was paid in part may be paid on before its due date, costs whatever the
    /// payment is marked for, and the shares of the funds are closed.
    bool paysAsFunds;
    /// What is left of a payment pays costs, too, before they are due.
    bool prepaysCosts;
    /// What is left of a payment is posted to the account of prepayments before it is used.
    bool postsRest;
    /// Accounts see a write-off on the due date of the receivable, not on its booking date.
    bool postsWriteOffsWhenDue;
    /// Accounts see a refund on its booking date, not on its own.
    bool postsRefundsWhenBooked;

    static const Profile Window;        ///< the receivables calculator
    static const Profile BenefitRefund; ///< the calculator of benefits to be returned
    static const Profile Document;      ///< documents that are only read
};

inline constexpr Profile Profile::Window = {
    .kindsKnownFromStart = true,
    .targetTextLength = 80,
    .unroundedPaysCosts = false,
    .interestFreeWaits = true,
    .costsInRatio = true,
    .paysAsFunds = true,
    .prepaysCosts = false,
    .postsRest = false,
    .postsWriteOffsWhenDue = true,
    .postsRefundsWhenBooked = true,
};
inline constexpr Profile Profile::BenefitRefund = [] {
    Profile profile = Profile::Window;
    profile.unroundedPaysCosts = true;
    return profile;
}();
inline constexpr Profile Profile::Document = {
    .kindsKnownFromStart = false,
    .targetTextLength = 40,
    .unroundedPaysCosts = true,
    .interestFreeWaits = false,
    .costsInRatio = false,
    .paysAsFunds = false,
    .prepaysCosts = true,
    .postsRest = true,
    .postsWriteOffsWhenDue = false,
    .postsRefundsWhenBooked = false,
};

struct Settlement {
    PackedDate date = 0;
    RnDocument document; ///< with the results of its rows and their kind codes
    _TREE_ZAP ledger;
    int excludedReceivables = 0; ///< rows that were left out because they are marked
    int excludedPayments = 0;
};

/// Rows are taken in their order; the window sorts them first. A document whose calculation code is
/// none counts as "US1K00". With a schedule the date is the start of the instalment period.
Settlement settle(const RnDocument &document, PackedDate date, const Profile &profile,
                  const InterestRates &rates);

/// Receivables by due date, payments by their date; equal ones keep their order.
void sortByDates(RnDocument &document);
