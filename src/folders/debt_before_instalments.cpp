#include "folders/debt_before_instalments.h"

#include "attachments/schedule_document.h"

#include <algorithm>

namespace
{
/// Whether the schedule was made from them, by the rows of the main document. Instalments that were
/// typed don't tell.
struct ScheduledRows {
    std::vector<bool> receivables;
    std::vector<bool> payments;
};
ScheduledRows scheduledRows(const _DokRN1 &document)
{
    const size_t receivables = document.main.receivables.size();
    const size_t payments = document.main.payments.size();
    const auto source = document.sources.find(paperName(document.schedule));
    if (source == document.sources.end())
        return {std::vector<bool>(receivables, true), std::vector<bool>(payments, true)};
    const PresentRows rows = presentRowsOf(source->second, document.main);
    return {isAmong(rows.receivables, receivables), isAmong(rows.payments, payments)};
}
} // namespace

DebtBeforeInstalments debtBeforeInstalments(_DokRN1 document)
{
    const PackedDate begin = document.instalments.header.DtBr;
    const std::vector<PackedDate> dates = instalmentDates(document.instalments);
    const PackedDate first = dates.empty() ? begin : *std::ranges::min_element(dates);
    document.showsInstalments = false;
    document.main = withoutPaymentsOf(document.main, document.instalments);
    const ScheduledRows scheduled = scheduledRows(document);

    DebtBeforeInstalments debt{.document = std::move(document), .end = begin};
    RnDocument &main = debt.document.main;
    for (size_t i = 0; i < main.receivables.size(); ++i)
        if (const Receivable &row = main.receivables[i];
            !scheduled.receivables[i] || !isOwedOn(row, begin))
            debt.unknownReceivables.push_back(row);
    const std::vector<Payment> payments = std::exchange(main.payments, {});
    for (size_t i = 0; i < payments.size(); ++i) {
        const Payment &row = payments[i];
        const PackedDate booked = bookedOn(row);
        const bool isKnown = scheduled.payments[i] && !row.ZAZ && row.dtWpl < first;
        if (isKnown)
            debt.end = std::max(debt.end, booked);
        else
            debt.unknownPayments.push_back(row);
        if (isKnown || booked < begin)
            main.payments.push_back(row);
    }
    return debt;
}
