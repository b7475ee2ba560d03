#include "rn/title_lacks.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "rn/overdue.h"
#include "rn/title_claims.h"
#include "rn/title_data_issue.h"
#include "rn/title_positions.h"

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

/// Principal that isn't overdue on the title's day.
QString notYetDue(const TitleBasis &basis)
{
    QStringList rows;
    int number = 0;
    for (const Receivable &row : basis.settled().receivables) {
        ++number;
        if (isUnpaidPrincipal(row) && !isOverdue(row, basis.date()))
            rows += u"- wiersz %1: %2 zł, termin %3"_s.arg(
                QString::number(number), amountInText(row.result.totalDue), DateToText(row.TerZ));
    }
    return listed(u"Tytuł nie obejmie należności, których termin jeszcze nie minął:"_s, rows);
}

/// What an authority would compute otherwise than the title says.
QString misdated(const TitleBasis &basis, bool isNamed)
{
    const std::vector<Receivable> &receivables = basis.settled().receivables;
    QStringList rows;
    for (const TitleClaim &claim : claimsOf(basis.settled(), isNamed)) {
        const InterestStart start = interestStartOf(claim, basis.settled(), basis.terms);
        if (!start.givesWhatIsDue)
            rows += u"- wiersz %1: należne %2 zł, a od %3 wypada %4 zł"_s.arg(
                QString::number(&claim.receivable - receivables.data() + 1),
                amountInText(claim.interest), DateToText(start.day), amountInText(start.interest));
    }
    return listed(u"Kwota odsetek nie będzie zgodna z datą \"Odsetki od dnia\":"_s, rows);
}
} // namespace

QStringList lacksOf(const TitleBasis &basis, bool isNamed)
{
    return {basis.document.schedule.demandWarning(), notYetDue(basis),
            unclaimed(basis.settled(), isNamed), misdated(basis, isNamed)};
}

QStringList takePeriods(_TW1 &title, const _TW1 &before, const Settlement &settlement)
{
    const auto told = [](const QString &heading, const QStringList &periods) {
        return periods.isEmpty() ? QString() : heading + u"\n- "_s + periods.join(u"\n- "_s);
    };
    const KeptPeriods periods = keepPeriods(title, before, settlement);
    return {told(u"Nie zostaną zachowane okresy należności, wpisane na tytule:"_s, periods.lost),
            told(u"Sprawdź okresy należności, przeniesione z poprzednich danych tytułu:"_s,
                 periods.doubtful)};
}

Renewal<_TW1> renewed(const _TW1 &title, const TitleBasis &basis, const Settlement &settlement)
{
    auto [updated, problem] = updatedTitle(title, basis);
    if (!updated)
        return {{}, problem};
    const QStringList lacks =
        lacksOf(basis, namesInterest(*updated)) + takePeriods(*updated, title, settlement);
    return {std::move(updated), {}, lacks};
}

Renewal<_TYT> renewed(const _TYT &title, const TitleBasis &basis, const Settlement & /*settlement*/)
{
    _TYT updated = updatedTitle(title, basis);
    if (updated.rows.empty())
        return {};
    const QStringList lacks = lacksOf(basis, namesInterest(updated));
    return {std::move(updated), {}, lacks};
}
