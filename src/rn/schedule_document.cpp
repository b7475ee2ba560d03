#include "rn/schedule_document.h"

#include "rn/calc_code.h"
#include "rn/receivable_kind.h"

using namespace Qt::StringLiterals;
using Instalment = _HR::Instalment;

InterestTerms interestTermsOf(const RnDocument &document, const InterestRates &rates)
{
    return {rates, breaksOf(document), CalcCode::of(document.header.KWF).taxInterest()};
}

// --- What is owed

static ScheduleTerms termsFor(const RnDocument &document)
{
    return {.NazDok = document.header.NazDok, .DtPSZ = document.header.DtBr};
}

ScheduleTerms SchedulePresets(const RnDocument &settled)
{
    ScheduleTerms terms = termsFor(settled);
    const DocumentTotals owed = CalcTotals(settled);
    terms.KwtNG = RoundKwota(owed.principalDue);
    terms.OdsP = RoundKwota(owed.interestDue);
    terms.KwtKU = RoundKwota(owed.costsDue);
    return terms;
}

static bool isInstalment(const Receivable &row)
{
    return !row.ZAZ && !IsKindMarked(row.kpr) && row.TerZ != 0;
}

ScheduleTerms KorSchedulePresets(const RnDocument &instalments)
{
    ScheduleTerms terms = termsFor(instalments);
    for (const Receivable &row : instalments.receivables) {
        if (!row.ZAZ && IsKindMarked(row.kpr)) // what was paid of it stays among the payments
            terms.KwtKU = RoundKwota(terms.KwtKU + row.kwtN);
        if (!isInstalment(row))
            continue;
        terms.KwtNG = RoundKwota(terms.KwtNG + row.kwtN);
        terms.OdsP = RoundKwota(terms.OdsP + row.OdsP);
        if (terms.dtPR == 0)
            terms.dtPR = row.TerZ;
    }
    return terms;
}

std::vector<PackedDate> instalmentDates(const RnDocument &instalments)
{
    std::vector<PackedDate> dates;
    for (const Receivable &row : instalments.receivables) {
        if (isInstalment(row))
            dates.push_back(row.TerZ);
    }
    return dates;
}

// --- The schedule in a document

/// The most principal that, with its interest, comes to no more than an instalment pays for it. It
/// is less than the instalment repays where interest was paid before, or accrued on it for less
/// time than it will in the schedule.
template <typename AccruedOn>
static double principalWithin(const Instalment &row, const AccruedOn &accruedOn)
{
    const double paid = RoundKwota(row.RNG + row.ROdsP + row.ROds);
    const auto fits = [&](double principal) {
        return RoundKwota(principal + accruedOn(principal)) <= paid;
    };
    if (fits(row.RNG))
        return row.RNG;
    double fitting = 0;
    double tooMuch = row.RNG;
    while (RoundKwota(tooMuch - fitting) > 0.01) {
        const double middle = RoundKwota((fitting + tooMuch) / 2);
        (fits(middle) ? fitting : tooMuch) = middle;
    }
    return fitting;
}

RnDocument scheduleDocument(const _HR &schedule, const RnDocument &main, const InterestRates &rates)
{
    const InterestTerms terms = interestTermsOf(main, rates);
    RnDocument document;
    document.header = main.header;
    document.header.KWF.replace(3, 1, u'H');
    document.header.NazDok = schedule.terms.NazDok;
    document.header.DtBr = schedule.terms.DtPSZ;
    document.breaks = main.breaks;
    int number = 0;
    for (const Instalment &row : schedule.rows) {
        Receivable receivable;
        receivable.TerZ = row.TerZR;
        const QString text = u"Rata nr %1"_s.arg(++number);
        if (row.RKU != 0) {
            receivable.kwtN = row.RKU;
            receivable.OpisN = u"<KU>"_s + text;
            document.receivables.push_back(receivable);
        }
        const auto accruedOn = [&](double principal) {
            return terms.CalcTableInterest(schedule.terms.DtPSZ, row.TerZR, principal).interest;
        };
        if (row.ROds + row.ROdsP == 0 && accruedOn(row.RNG) > 0) {
            receivable.kwtN = row.RNG; // the debt bears none, or it is paid with later instalments
            receivable.OpisN = u"<NO>"_s + text;
            receivable.OdsP = 0;
        } else {
            receivable.kwtN = principalWithin(row, accruedOn);
            receivable.OpisN = text;
            receivable.OdsP =
                RoundKwota(row.kwtR - row.RKU - receivable.kwtN - accruedOn(receivable.kwtN));
        }
        document.receivables.push_back(receivable);
    }
    return document;
}

std::vector<Payment> instalmentPayments(const _HR &schedule)
{
    std::vector<Payment> payments;
    for (const Instalment &row : schedule.rows) {
        Payment payment;
        payment.OpisWpl = u"*HR Rata %1"_s.arg(payments.size() + 1);
        payment.kwtWpl = row.kwtR;
        payment.dtWpl = row.TerZR;
        payments.push_back(payment);
    }
    return payments;
}
