#include "folders/instalment_start.h"

#include "attachments/schedule_document.h"

#include <algorithm>

PackedDate startOfInstalments(const _DokRN1 &document)
{
    const std::vector<PackedDate> dates = instalmentDates(document.instalments);
    const PackedDate first = dates.empty() ? 0 : *std::ranges::min_element(dates);
    PackedDate start = document.instalments.header.DtBr;
    for (const Payment &row : document.main.payments)
        if (!row.ZAZ && row.dtWpl < first)
            start = std::max(start, bookedOn(row));
    return start;
}
