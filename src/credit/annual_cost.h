// The annual percentage rate of charge, "RRSO": the yearly rate at which all that a borrower pays
// is worth, on the day the credit was paid out, what he received.
#pragma once

#include "core/day_counts.h"
#include "credit/credit_terms.h"

#include <optional>
#include <vector>

class _RRSO
{
public:
    /// A repayment or a charge, and what it is worth on the first day.
    struct Flow {
        int NrRaty = 0; ///< number of the repayment; 0 for a charge
        PackedDate TerZ = 0;
        double kwtRS = 0; ///< repaid
        double kwtOP = 0; ///< charged
        QString Opis = {};
        DayCount days = {}; ///< since the credit was paid out
        int LMCR = 0;       ///< months since then, when years are made up of months
        double Okres = 0;   ///< years since then
        double POTG = 0;    ///< by what it is divided
        double SklS = 0;    ///< what it is worth
    };

    _RRSO(const QString &name, PackedDate start, int instalments, const CreditAmounts &amounts);

    void AddRepayment(PackedDate date, double amount);

    // Charges are due on the first day at the earliest.
    void AddCharge(PackedDate date, const QString &name, double amount);
    // The total in equal parts, every year or every month; a limit of 0 is none. Parts of less than
    // 10 grosze are left out.
    void AddYearlyCharges(PackedDate first, int limit, const InstalmentFrequency &frequency,
                          const QString &name, double total);
    void AddMonthlyCharges(PackedDate first, int limit, const InstalmentFrequency &frequency,
                           const QString &name, double total);
    /// By its type; nothing for an unknown one.
    void addCost(const CreditCost &cost, const InstalmentFrequency &frequency);

    void SortByDate();

    /// In percent; none when no rate from 0 to a million % comes within a tenth of a grosz.
    std::optional<double> Compute(bool byMonths);

    const QString &name() const { return name_; }
    PackedDate start() const { return start_; }
    const CreditAmounts &amounts() const { return amounts_; }
    const std::vector<Flow> &flows() const { return flows_; }
    bool isByMonths() const { return byMonths_; }
    std::optional<double> rate() const { return rate_; }

private:
    void addParts(PackedDate first, int count, int limit, int monthsApart, const QString &name,
                  double total);
    double PresentValue(double rate) const;

    QString name_;
    PackedDate start_;
    int instalments_;
    CreditAmounts amounts_;
    std::vector<Flow> flows_;
    bool byMonths_ = false;
    std::optional<double> rate_;
};
