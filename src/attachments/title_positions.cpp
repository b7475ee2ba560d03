#include "attachments/title_positions.h"

#include "attachments/paper_source.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rn/benefit_period.h"
#include "rn/calc_code.h"
#include "titles/title.h"

#include <algorithm>
#include <cmath>
#include <limits>

using namespace Qt::StringLiterals;

/// The days behind which interest may begin: the due date, then those of payments.
static std::vector<PackedDate> daysBeforeInterest(const Receivable &row, const RnDocument &settled)
{
    std::vector<PackedDate> days{row.TerZ};
    for (const Payment &payment : settled.payments)
        if (!payment.ZAZ && payment.dtWpl > row.TerZ)
            days.push_back(payment.dtWpl);
    return days;
}

InterestStart interestStartOf(const Receivable &row, const RnDocument &settled,
                              const InterestTerms &terms)
{
    // Parts of an amount are rounded one by one, their interest on taxes to whole złote.
    const double rounding = terms.tax ? 1 : 2 * oneGrosz;
    // Each payment rounds the interest on what it pays. Nobody is warned of that.
    const double mostAfterPayments = std::max(rounding, 10 * oneGrosz);
    InterestStart nearest;
    double least = std::numeric_limits<double>::max();
    for (const PackedDate day : daysBeforeInterest(row, settled)) {
        if (day > std::max(row.TerZ, settled.header.DtBr))
            continue; // it isn't paid yet
        const double interest =
            terms.CalcTableInterest(day, settled.header.DtBr, row.result.principalDue).interest;
        const double difference = RoundKwota(std::abs(interest - row.result.interestDue));
        if (difference >= least)
            continue;
        least = difference;
        nearest = {NextDay(day), interest, difference <= mostAfterPayments};
        if (difference <= rounding)
            break;
    }
    return nearest;
}

static QString periodText(PackedDate from, PackedDate to)
{
    return to == 0 ? DateToText(from) : DateToText(from) + u" - "_s + DateToText(to);
}

QStringList keepPeriods(_TW1 &title, const RnDocument &settled, const _TW1 &before,
                        const std::optional<RnDocument> &source)
{
    const auto isOf = [&](const Receivable &row, const TitlePosition &position) {
        const BenefitPeriod period =
            GetBenefitPeriod(row.TerZ, CalcCode::of(settled.header.KWF).benefitKind);
        return position.periodFrom == period.from && position.periodTo == period.to;
    };
    const RnDocument now = sourceFrom(settled);
    const std::vector<ClaimedRow> claimed = claimedRowsOf(now, settled);
    const std::vector<ClaimedRow> claimedBefore =
        source ? claimedRowsOf(*source, settled) : std::vector<ClaimedRow>();
    QStringList lost;
    for (size_t i = 0; i < before.Positions.size(); ++i) {
        const TitlePosition &old = before.Positions[i];
        const bool isTyped =
            source ? !isOf(claimedBefore[i].then, old)
                   : std::ranges::none_of(settled.receivables,
                                          [&](const Receivable &row) { return isOf(row, old); });
        if (!isTyped)
            continue;
        const int number = source ? claimedBefore[i].number : 0;
        const auto found = std::ranges::find(claimed, number, &ClaimedRow::number);
        if (number == 0 || found == claimed.end()) {
            lost += u"%1 zł: %2"_s.arg(amountInText(old.amount),
                                       periodText(old.periodFrom, old.periodTo));
            continue;
        }
        TitlePosition &position = title.Positions[size_t(found - claimed.begin())];
        position.periodFrom = old.periodFrom;
        position.periodTo = old.periodTo;
    }
    return lost;
}
