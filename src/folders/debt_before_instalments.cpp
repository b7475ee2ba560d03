#include "folders/debt_before_instalments.h"

#include "attachments/schedule_document.h"

#include <algorithm>

/// Of the main document, to its schedule. Instalments that were typed don't tell.
static KnownRows rowsKnownToSchedule(const _DokRN1 &document)
{
    const RnDocument &main = document.main;
    const auto source = document.sources.find(paperName(document.schedule));
    return source == document.sources.end()
               ? KnownRows{std::vector<bool>(main.receivables.size(), true),
                           std::vector<bool>(main.payments.size(), true)}
               : knownRows(source->second, main);
}

DebtBeforeInstalments debtBeforeInstalments(_DokRN1 document)
{
    const PackedDate begin = document.instalments.header.DtBr;
    const std::vector<PackedDate> dates = instalmentDates(document.instalments);
    PackedDate firstDue = NextDay(begin); // whoever pays on the first day pays the debt
    if (!dates.empty())
        firstDue = std::max(firstDue, *std::ranges::min_element(dates));
    document.showsInstalments = false;
    document.main = withoutPaymentsOf(document.main, document.instalments);
    const KnownRows known = rowsKnownToSchedule(document);

    DebtBeforeInstalments debt{.document = std::move(document), .end = begin};
    RnDocument &main = debt.document.main;
    for (size_t i = 0; i < main.receivables.size(); ++i)
        if (const Receivable &row = main.receivables[i];
            !known.receivables[i] || !isOwedOn(row, begin))
            debt.unknownReceivables.push_back(row);
    const std::vector<Payment> payments = std::exchange(main.payments, {});
    for (size_t i = 0; i < payments.size(); ++i) {
        const Payment &row = payments[i];
        const PackedDate booked = bookedOn(row);
        const bool isKnown = known.payments[i] && !row.ZAZ && row.dtWpl < firstDue;
        if (isKnown)
            debt.end = std::max(debt.end, booked);
        else
            debt.unknownPayments.push_back(row);
        if (isKnown || booked < begin)
            main.payments.push_back(row);
    }
    return debt;
}
