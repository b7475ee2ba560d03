#include "rn/title_lacks.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"
#include "rn/title_claims.h"
#include "rn/title_data_issue.h"

#include <set>

using namespace Qt::StringLiterals;

namespace
{
/// Interest that is due, but has no place on the title.
QString unclaimed(const RnDocument &settled, bool isNamed)
{
    const double interest = unclaimedInterest(settled, isNamed);
    if (IsZeroGrosz(interest))
        return {};
    const QString reason = isNamed ? u"należność główna, od której je naliczono, jest zapłacona"_s
                                   : u"formularz nie ma oznaczenia dla ich rodzaju"_s;
    return u"Tytuł nie obejmie odsetek w kwocie %1 zł:\n- %2"_s.arg(amountInText(interest), reason);
}

/// What has room on a screen; nothing without rows.
QString listed(const QString &heading, QStringList rows)
{
    constexpr qsizetype most = 8;
    if (rows.isEmpty())
        return {};
    if (const qsizetype others = rows.size() - most; others > 0)
        rows = rows.first(most) << u"- oraz wierszy: %1"_s.arg(others);
    return heading + u'\n' + rows.join(u'\n');
}

QString numberOf(const Receivable &row, const TitleBasis &basis)
{
    return QString::number(&row - basis.settled().receivables.data() + 1);
}

/// Principal that isn't overdue on the title's day.
QString notYetDue(const TitleBasis &basis)
{
    QStringList rows;
    for (const Receivable &row : basis.settled().receivables)
        if (isUnpaidPrincipal(row) && !isOverdue(row, basis.date()))
            rows += u"- wiersz %1: %2 zł, termin %3"_s.arg(
                numberOf(row, basis), amountInText(row.result.totalDue), DateToText(row.TerZ));
    return listed(u"Tytuł nie obejmie należności, których termin jeszcze nie minął:"_s, rows);
}

/// What an authority would compute otherwise than the title says.
QString misdated(const TitleBasis &basis, bool isNamed)
{
    QStringList rows;
    for (const TitleClaim &claim : claimsOf(basis.settled(), isNamed)) {
        const InterestStart start = interestStartOf(claim, basis.settled(), basis.terms);
        if (!start.givesWhatIsDue)
            rows += u"- wiersz %1: należne %2 zł, a od %3 wypada %4 zł"_s.arg(
                numberOf(claim.receivable, basis), amountInText(claim.interest),
                DateToText(start.day), amountInText(start.interest));
    }
    return listed(u"Kwota odsetek nie będzie zgodna z datą \"Odsetki od dnia\":"_s, rows);
}

/// The title has one amount for all costs, which it calls those of reminders.
QString otherCosts(const TitleBasis &basis)
{
    QStringList rows;
    for (const Receivable &row : basis.settled().receivables) {
        const int kind = GetKindCode(row.OpisN);
        if (!row.ZAZ && IsKindMarked(kind) && !IsKindKU(kind) &&
            row.result.principalDue > leastAmount)
            rows += u"- wiersz %1: %2 zł, %3"_s.arg(numberOf(row, basis),
                                                    amountInText(row.result.principalDue),
                                                    printedDescription(row.OpisN, kind));
    }
    return listed(u"Tytuł wykaże jako koszty upomnienia także:"_s, rows);
}

/// Nothing is enforced of which the debtor wasn't reminded, with its amount. Payments lower that;
/// several receivables may have one due date.
QString notReminded(const TitleBasis &basis)
{
    const _UPO &reminder = basis.document.reminder;
    std::multiset<std::pair<PackedDate, double>> reminded;
    for (const ReminderRow &row : reminder.rows)
        reminded.emplace(row.terZ, RoundKwota(row.Kwt));
    QStringList rows;
    for (const TitleClaim &claim : claimsOf(basis.settled(), false)) {
        const Receivable &row = claim.receivable;
        const double due = RoundKwota(row.result.principalDue);
        const auto found = reminded.lower_bound({row.TerZ, due});
        if (found != reminded.end() && found->first == row.TerZ)
            reminded.erase(found);
        else
            rows += u"- wiersz %1: %2 zł, termin %3"_s.arg(numberOf(row, basis), amountInText(due),
                                                           DateToText(row.TerZ));
    }
    if (!reminder.IsDelivered() || rows.isEmpty())
        return {};
    return listed(reminder.GetTitle() + u" nie obejmuje należności:"_s, rows) +
           u"\nWystaw dla nich osobne upomnienie, chyba że przepisy go nie wymagają.\n"
           "Tytuł nie obejmie wierszy, które zaznaczysz przed \"Oblicz\"."_s;
}

/// The days that the reminder leaves for paying count from its delivery.
QString stillPayable(const TitleBasis &basis)
{
    constexpr int daysToPay = 7;
    const PackedDate delivered = basis.document.reminder.CalcSummary().deliveryDate;
    if (delivered == 0 || basis.date() > DateAddDays(delivered, daysToPay))
        return {};
    return u"Upomnienie doręczono %1: termin zapłaty, który wyznacza, mija dopiero %2."_s.arg(
        DateToText(delivered), DateToText(DateAddDays(delivered, daysToPay)));
}

QStringList lacksOf(const TitleBasis &basis, bool isNamed, bool saysWhyNotReminded)
{
    return {basis.document.schedule.demandWarning(),
            notYetDue(basis),
            unclaimed(basis.settled(), isNamed),
            misdated(basis, isNamed),
            otherCosts(basis),
            saysWhyNotReminded ? QString() : notReminded(basis),
            stillPayable(basis)};
}
} // namespace

/// Behind the day of the delivery it has room for the law by which others need no reminder.
QStringList lacksOf(const TitleBasis &basis, const _TW1 &title)
{
    return lacksOf(basis, namesInterest(title), !title.value(TitleField::Reminder2).isEmpty());
}

QStringList lacksOf(const TitleBasis &basis, const _TYT &title)
{
    return lacksOf(basis, namesInterest(title), false);
}

QString takePeriods(_TW1 &title, const _TW1 &before, const TitleBasis &basis)
{
    const auto source =
        sourceOf(before, basis.document.sources, basis.settled(), basis.terms.rates);
    const QStringList lost = keepPeriods(title, basis.settled(), before, source);
    return lost.isEmpty() ? QString()
                          : u"Nie zostaną zachowane okresy należności, wpisane na tytule:\n- "_s +
                                lost.join(u"\n- "_s);
}

Renewal<_TW1> renewed(const _TW1 &title, const TitleBasis &basis)
{
    auto [updated, problem] = updatedTitle(title, basis);
    if (!updated)
        return {{}, problem};
    const QStringList lacks = lacksOf(basis, *updated) << takePeriods(*updated, title, basis);
    return {std::move(updated), {}, lacks};
}

Renewal<_TYT> renewed(const _TYT &title, const TitleBasis &basis)
{
    _TYT updated = updatedTitle(title, basis);
    if (updated.rows.empty())
        return {};
    const QStringList lacks = lacksOf(basis, updated);
    return {std::move(updated), {}, lacks};
}
