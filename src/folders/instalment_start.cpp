#include "folders/instalment_start.h"

#include "attachments/schedule_document.h"

#include <algorithm>
#include <utility>

std::vector<bool> isKnownToSchedule(const _DokRN1 &document, std::vector<int> PresentRows::*rows,
                                    size_t count)
{
    const auto source = document.sources.find(paperName(document.schedule));
    return source == document.sources.end()
               ? std::vector<bool>(count, true)
               : isAmong(presentRowsOf(source->second, document.main).*rows, count);
}

DebtBeforeInstalments debtBeforeInstalments(_DokRN1 document)
{
    document.showsInstalments = false;
    document.main = withoutPaymentsOf(document.main, document.instalments);
    const std::vector<PackedDate> dates = instalmentDates(document.instalments);
    const PackedDate first = dates.empty() ? 0 : *std::ranges::min_element(dates);
    const PackedDate begin = document.instalments.header.DtBr;
    const std::vector<bool> isKnown =
        isKnownToSchedule(document, &PresentRows::payments, document.main.payments.size());
    const std::vector<Payment> payments = std::exchange(document.main.payments, {});
    PackedDate end = begin;
    for (size_t i = 0; i < payments.size(); ++i)
        if (const Payment &row = payments[i]; !row.ZAZ && isKnown[i] && row.dtWpl < first)
            end = std::max(end, bookedOn(row));
    std::vector<Payment> late;
    std::vector<Payment> unplanned;
    for (size_t i = 0; i < payments.size(); ++i) {
        const PackedDate booked = bookedOn(payments[i]);
        const bool isLate = booked > end || (booked >= begin && !isKnown[i]);
        (isLate ? late : document.main.payments).push_back(payments[i]);
        // The source has none that came in after its day, though the schedule may know them.
        if (!isLate && !isKnown[i] &&
            booked <= document.sources.at(paperName(document.schedule)).header.DtBr)
            unplanned.push_back(payments[i]);
    }
    return {std::move(document), end, std::move(late), std::move(unplanned)};
}
