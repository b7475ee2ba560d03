#include "attachments/paper_amounts.h"

#include "attachments/reminder.h"
#include "attachments/schedule.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rn/receivable_kind.h"
#include "rn/rn_document.h"
#include "titles/title.h"
#include "tyt/title_data.h"

#include <algorithm>
#include <numeric>

using namespace Qt::StringLiterals;

PaperAmounts amountsOf(const _TW1 &title)
{
    PaperAmounts amounts{.costs = {title.CalcSummary().reminderCosts}};
    for (const TitlePosition &position : title.Positions) {
        amounts.principal.push_back(position.amount);
        amounts.interest.push_back(position.interest);
    }
    return amounts;
}

PaperAmounts amountsOf(const _TYT &title)
{
    PaperAmounts amounts{.costs = {title.positions.GetReal(title.positions.FindField(u"P78"))}};
    for (const TitleRow &row : title.rows) {
        amounts.principal.push_back(row.P33);
        amounts.interest.push_back(row.P37);
    }
    return amounts;
}

PaperAmounts amountsOf(const _UPO &reminder)
{
    PaperAmounts amounts;
    for (const ReminderRow &row : reminder.rows) {
        if (row.terZ >= row.dtUPO)
            continue;
        amounts.principal.push_back(row.Kwt);
        amounts.interest.push_back(row.KwtODS);
    }
    return amounts;
}

PaperAmounts amountsOf(const _HR &schedule)
{
    const _HR::Instalment all = schedule.CalcSummary();
    return {{all.RNG}, {all.ROdsP}, {all.RKU}};
}

PaperAmounts amountsOf(const RnDocument &settled)
{
    PaperAmounts amounts;
    for (const Receivable &row : settled.receivables) {
        if (row.ZAZ)
            continue;
        const bool isCost = IsKindMarked(GetKindCode(row.OpisN));
        (isCost ? amounts.costs : amounts.principal).push_back(row.result.principalDue);
        amounts.interest.push_back(row.result.interestDue);
    }
    return amounts;
}

// --- Differences

/// Only the amounts that the other doesn't have: "500,00 + 12,10".
static QString apart(const std::vector<double> &amounts, const std::vector<double> &others)
{
    std::vector<double> own;
    std::ranges::set_difference(amounts, others, std::back_inserter(own));
    QStringList texts;
    for (const double amount : own)
        texts += amountInText(amount);
    return texts.isEmpty() ? amountInText(0) : texts.join(u" + ");
}

static void compare(QStringList &changes, const QString &name, std::vector<double> before,
                    std::vector<double> now)
{
    for (std::vector<double> *amounts : {&before, &now}) {
        std::erase_if(*amounts, IsZeroGrosz);
        std::ranges::transform(*amounts, amounts->begin(), RoundKwota);
        std::ranges::sort(*amounts);
    }
    if (before == now)
        return;
    const auto sum = [](const std::vector<double> &amounts) {
        return RoundKwota(std::accumulate(amounts.begin(), amounts.end(), 0.0));
    };
    const bool isOtherSum = sum(before) != sum(now);
    changes += u"%1: było %2, jest %3"_s.arg(
        name, isOtherSum ? amountInText(sum(before)) : apart(before, now),
        isOtherSum ? amountInText(sum(now)) : apart(now, before));
}

QStringList differences(const PaperAmounts &before, const PaperAmounts &now)
{
    QStringList changes;
    compare(changes, u"należność główna"_s, before.principal, now.principal);
    compare(changes, u"odsetki"_s, before.interest, now.interest);
    compare(changes, u"koszty"_s, before.costs, now.costs);
    return changes;
}
