#include "attachments/schedule_document.h"

#include "attachments/reminder_costs.h"
#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/receivable_kind.h"

#include <algorithm>
#include <map>

using namespace Qt::StringLiterals;
using Instalment = _HR::Instalment;

InterestTerms interestTermsOf(const RnDocument &document, const InterestRates &rates)
{
    return {rates, breaksOf(document), CalcCode::of(document.header.KWF).taxInterest()};
}

// --- What is owed

ScheduleTerms termsFor(const RnDocument &document)
{
    return {.NazDok = document.header.NazDok, .DtPSZ = document.header.DtBr};
}

/// What was paid from the first due date on pays instalments.
static bool isForInstalments(const Payment &row, const ScheduleTerms &terms)
{
    return row.dtWpl > terms.DtPSZ && terms.dtPR != 0 && row.dtWpl >= terms.dtPR;
}

bool isOwedOn(const Receivable &row, PackedDate day)
{
    const bool waits = !IsKindInterestBearing(GetKindCode(row.OpisN)) && row.TerZ > day;
    return !waits && bookedOn(row) <= day;
}

RnDocument withoutInstalmentPayments(RnDocument document, const ScheduleTerms &terms)
{
    std::erase_if(document.payments,
                  [&](const Payment &row) { return isForInstalments(row, terms); });
    return document;
}

RnDocument withoutPaymentsOf(RnDocument document, const RnDocument &other)
{
    const auto kept = [](const Payment &row) { return RoundKwota(row.kwtWpl - row.kwtZwrt); };
    std::vector<Payment> &payments = document.payments;
    for (const Payment &row : other.payments) {
        const auto same = std::ranges::find_if(payments, [&](const Payment &own) {
            return own.dtWpl == row.dtWpl && kept(own) == kept(row);
        });
        if (same != payments.end()) // another of that day and amount was received, too
            payments.erase(same);
    }
    return document;
}

static constexpr QStringView plannedPayment = u"*HR Rata ";

bool isPlanned(const Payment &row)
{
    return row.OpisWpl.startsWith(plannedPayment);
}

std::vector<Payment> receivedOnInstalments(RnDocument instalments, const RnDocument &main)
{
    std::erase_if(instalments.payments,
                  [](const Payment &row) { return !isTyped(row) || isPlanned(row); });
    return withoutPaymentsOf(std::move(instalments), main).payments;
}

static bool isInstalment(const Receivable &row)
{
    return !row.ZAZ && !IsKindMarked(GetKindCode(row.OpisN)) && row.TerZ != 0;
}

ScheduleTerms KorSchedulePresets(const RnDocument &instalments)
{
    ScheduleTerms terms = termsFor(instalments);
    for (const Receivable &row : instalments.receivables) {
        if (!row.ZAZ &&
            IsKindMarked(GetKindCode(row.OpisN))) // what was paid of it stays among the payments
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

RnDocument scheduleDocument(const _HR &schedule, const RnDocument &main, const InterestRates &rates)
{
    const InterestTerms terms = interestTermsOf(main, rates);
    RnDocument document;
    document.header = main.header;
    document.header.KWF.replace(3, 1, u'H');
    // An instalment is paid with its interest, also where payments were for principal alone.
    if (CalcCode::of(main.header.KWF).mode == AllocationMode::PrincipalFirst)
        document.header.KWF.replace(2, 1, u'4'); // interest first
    document.header.NazDok = schedule.terms.NazDok;
    document.header.DtBr = schedule.terms.DtPSZ;
    document.breaks = main.breaks;
    // By this mark papers of the instalments name them later, whatever else is owed by then.
    const QString costs = hasOtherCosts(main) ? u"<KP>"_s : u"<KU>"_s;
    int number = 0;
    for (const Instalment &row : schedule.rows) {
        Receivable receivable;
        receivable.TerZ = row.TerZR;
        const QString text = u"Rata nr %1"_s.arg(++number);
        if (row.RKU != 0) {
            receivable.kwtN = row.RKU;
            receivable.OpisN = costs + text;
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
            // A part of the principal stands for interest that accrues and isn't paid with it.
            const double paid = RoundKwota(row.kwtR - row.RKU);
            receivable.kwtN = std::clamp(RoundKwota(paid - accruedOn(row.RNG)), 0.0, row.RNG);
            receivable.OpisN = text;
            receivable.OdsP = RoundKwota(paid - receivable.kwtN - accruedOn(receivable.kwtN));
        }
        document.receivables.push_back(receivable);
    }
    for (Payment row : main.payments) {
        if (row.ZAZ || row.dtWpl > main.header.DtBr || !isForInstalments(row, schedule.terms))
            continue;
        row.kwtWpl = RoundKwota(row.kwtWpl - std::exchange(row.kwtZwrt, 0));
        document.payments.push_back(row);
    }
    return document;
}

static void plan(std::vector<Payment> &payments, PackedDate date, double amount)
{
    Payment &payment = payments.emplace_back();
    payment.OpisWpl = plannedPayment.toString() + QString::number(payments.size());
    payment.kwtWpl = amount;
    payment.dtWpl = date;
}

std::vector<Payment> instalmentPayments(const _HR &schedule)
{
    std::vector<Payment> payments;
    for (const Instalment &row : schedule.rows)
        plan(payments, row.TerZR, row.kwtR);
    return payments;
}

std::vector<Payment> instalmentPayments(const RnDocument &settled)
{
    std::map<PackedDate, double> due; // costs are paid with the instalment of their day
    for (const Receivable &row : settled.receivables) {
        if (row.result.totalDue > leastAmount)
            due[row.TerZ] += row.result.totalDue;
    }
    std::vector<Payment> payments;
    for (const auto &[date, amount] : due)
        plan(payments, date, RoundKwota(amount));
    return payments;
}
