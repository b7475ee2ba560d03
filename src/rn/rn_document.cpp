#include "rn/rn_document.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"

#include <algorithm>

using namespace Qt::StringLiterals;

bool isTyped(const Receivable &row)
{
    Receivable typed = row;
    typed.result = {};
    typed.kpr = 0;
    typed.ZAZ = false;
    return typed != Receivable();
}

bool isTyped(const Payment &row)
{
    Payment typed = row;
    typed.result = {};
    typed.ZAZ = false;
    return typed != Payment();
}

PackedDate bookedOn(const Receivable &row)
{
    return GetDateMarker(row.OpisN, row.TerZ).date;
}

PackedDate bookedOn(const Payment &row)
{
    return GetDateMarker(row.OpisWpl, row.dtWpl).date;
}

bool HasData(const RnDocument &document)
{
    const auto &rows = document.receivables;
    const auto isOwed = [](const Receivable &row) {
        return row.TerZ != 0 && (row.kwtN > leastAmount || row.OdsP > leastAmount);
    };
    return rows.size() > 1 || (rows.size() == 1 && isOwed(rows[0]));
}

void PrepareCalc(RnDocument &document)
{
    const CalcCode code = CalcCode::of(document.header.KWF);
    for (Receivable &row : document.receivables) {
        row.result = {};
        if (!code.writeOffColumns) {
            row.kwtODP = 0;
            row.dtODP = 0;
            row.DtFKODP = 0;
            row.OpisODP.clear();
        }
        row.kpr = GetKindCode(row.OpisN);
    }
    for (Payment &row : document.payments) {
        row.result = {};
        if (!code.refundColumns) {
            row.kwtZwrt = 0;
            row.dtZwrt = 0;
            row.OpisZwrt.clear();
        }
    }
}

void Anonymize(RnDocument &document)
{
    document.header.NazDok = u"Dokument programu kalkulator VELT"_s;
}

Breaks breaksOf(const RnDocument &document)
{
    std::vector<Breaks::Period> periods;
    for (const Break &row : document.breaks) {
        if (row.DtB1 != 0 && row.DtE1 != 0)
            periods.push_back({row.DtB1, row.DtE1});
    }
    return Breaks(std::move(periods));
}

DocumentTotals CalcTotals(const RnDocument &document)
{
    DocumentTotals totals;
    PackedDate earliest = MaxPackedDate();
    PackedDate latest = 0;
    for (const Receivable &row : document.receivables) {
        if (row.ZAZ)
            continue;
        totals.interestDue += row.result.interestDue;
        const int kind = GetKindCode(row.OpisN);
        if (IsKindNG(kind)) {
            totals.principal += row.kwtN - row.result.principalWrittenOff;
            totals.principalDue += row.result.principalDue;
            if (row.TerZ != 0 && !IsInterestWriteOff(row.OpisODP, row.kwtN)) {
                earliest = std::min(earliest, row.TerZ);
                latest = std::max(latest, row.TerZ);
            }
        } else {
            totals.costsDue += row.result.principalDue;
            if (IsKindOD(kind))
                totals.enteredInterestDue += row.result.principalDue;
        }
    }
    if (latest != 0)
        totals.period = FormatPeriodYM(earliest) + u" - "_s + FormatPeriodYM(latest);
    return totals;
}
