#include "attachments/title_lacks.h"

#include "attachments/title_claims.h"
#include "attachments/title_data_issue.h"
#include "core/document_formats.h"
#include "core/identification_numbers.h"
#include "core/money.h"
#include "core/polish_letters.h"
#include "core/text_tools.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"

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
    return u"Tytuł nie obejmuje odsetek w kwocie %1 zł:\n- %2"_s.arg(amountInText(interest),
                                                                     reason);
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

size_t placeOf(const Receivable &row, const TitleBasis &basis)
{
    return size_t(&row - basis.settled().receivables.data());
}

QString numberOf(const Receivable &row, const TitleBasis &basis)
{
    return QString::number(placeOf(row, basis) + 1);
}

/// What a paper demanded of each present receivable. Payments lower it since.
std::vector<double> demandedBy(const std::optional<RnDocument> &paper, const RnDocument &present)
{
    std::vector<double> amounts(present.receivables.size());
    if (!paper)
        return amounts;
    const std::vector<int> numbers = presentRowsOf(*paper, present).receivables;
    for (size_t i = 0; i < numbers.size(); ++i)
        if (const Receivable &row = paper->receivables[i];
            numbers[i] != 0 && row.TerZ < paper->header.DtBr)
            amounts[size_t(numbers[i]) - 1] = RoundKwota(row.result.principalDue);
    return amounts;
}

/// Principal that isn't overdue on the title's day.
QString notYetDue(const TitleBasis &basis)
{
    QStringList rows;
    for (const Receivable &row : basis.settled().receivables)
        if (isUnpaidPrincipal(row) && !isOverdue(row, basis.date()))
            rows += u"- wiersz %1: %2 zł, termin %3"_s.arg(
                numberOf(row, basis), amountInText(row.result.totalDue), DateToText(row.TerZ));
    return listed(u"Tytuł nie obejmuje należności, których termin jeszcze nie minął:"_s, rows);
}

/// What an authority would compute otherwise than the title says.
QString misdated(const TitleBasis &basis, bool isNamed)
{
    QStringList rows;
    int position = 0; // in the title
    for (const TitleClaim &claim : claimsOf(basis.settled(), isNamed)) {
        ++position;
        const InterestStart start = interestStartOf(claim, basis.settled(), basis.terms);
        if (!start.givesWhatIsDue)
            rows += u"- pozycja %1: należne %2 zł, a od %3 wypada %4 zł"_s.arg(
                QString::number(position), amountInText(claim.interest), DateToText(start.day),
                amountInText(start.interest));
    }
    return listed(u"Kwota odsetek nie jest zgodna z datą \"Odsetki od dnia\":"_s, rows);
}

/// The title has one amount for all costs, which it calls those of reminders.
QString otherCosts(const TitleBasis &basis)
{
    QStringList rows;
    for (const Receivable &row : basis.settled().receivables) {
        const int kind = GetKindCode(row.OpisN);
        const double due = RoundKwota(row.result.principalDue);
        if (!row.ZAZ && IsKindMarked(kind) && !IsKindKU(kind) && due > 0)
            rows += u"- wiersz %1: %2 zł, %3"_s.arg(numberOf(row, basis), amountInText(due),
                                                    printedDescription(row.OpisN, kind));
    }
    return listed(u"Tytuł wykazuje jako koszty upomnienia także:"_s, rows);
}

/// Nothing is enforced of which the debtor wasn't reminded, with its amount.
QString notReminded(const TitleBasis &basis)
{
    const _UPO &reminder = basis.document.reminder;
    const RnDocument &settled = basis.settled();
    if (!reminder.IsDelivered())
        return {};
    const auto letter = sourceOf(reminder, basis.document.sources);
    const std::vector<double> reminded = demandedBy(letter, settled);
    QStringList unnamed;
    QStringList raised;
    for (const TitleClaim &claim : claimsOf(settled, false)) {
        const Receivable &row = claim.receivable;
        const double before = reminded[placeOf(row, basis)];
        const double due = RoundKwota(row.result.principalDue);
        if (due <= before)
            continue;
        const QString text = u"- wiersz %1: %2 zł, termin %3"_s.arg(
            numberOf(row, basis), amountInText(due), DateToText(row.TerZ));
        if (IsZeroGrosz(before))
            unnamed += text;
        else
            raised += text + u", w upomnieniu %1 zł"_s.arg(amountInText(before));
    }
    const QString name = reminder.GetTitle();
    if (!letter && !unnamed.isEmpty())
        return u"Sprawdź, czy %1 obejmuje wszystkie należności: dokument zmienił się od tego dnia"_s
            .arg(name);
    return paragraphs({listed(name + u" nie obejmuje należności:"_s, unnamed),
                       listed(name + u" wymienia niższe kwoty należności:"_s, raised)});
}

/// The days that the reminder leaves for paying count from its delivery.
QString stillPayable(const TitleBasis &basis)
{
    constexpr int daysToPay = 7;
    const PackedDate delivered = basis.document.reminder.CalcSummary().deliveryDate;
    if (delivered == 0 || basis.date() > DateAddDays(delivered, daysToPay))
        return {};
    return u"Upomnienie doręczono %1: termin zapłaty, który wyznacza, mija dopiero %2"_s.arg(
        DateToText(delivered), DateToText(DateAddDays(delivered, daysToPay)));
}

/// A changed title repeats the address of the one before, also when the same debtor has moved
/// since. Somebody else was typed there on purpose.
QString formerAddress(const _TW1 &title, const _Plt &debtor)
{
    const _Plt former = obligorOf(title);
    const bool isFirm = title.obligorKind() >= ObligorKind::Partnership;
    const QString name = isFirm ? title.value(u"Nazwa") : former.GetName();
    if (!title.IsChanged() || debtor.isAddressedAs(former.GetNameAddressLine()) ||
        !EqualNoCase(name, debtor.GetName()))
        return {};
    return u"Zmieniony tytuł powtarza adres z poprzedniego: %1\n"
           "W danych zobowiązanego jest inny: %2"_s.arg(former.GetNameAddressLine(),
                                                        debtor.GetNameAddressLine());
}

/// It comes from the debtor's data, where any number may stand.
QString wrongPesel(const QString &number)
{
    constexpr int length = 11; // firms may have another number in its place
    return number.size() == length && BirthDateOfPesel(number) == 0
               ? u"Błędny numer PESEL: "_s + number
               : QString();
}

template <typename Title>
QStringList lacks(const TitleBasis &basis, const Title &title, const QString &pesel)
{
    const bool isNamed = namesInterest(title);
    return {basis.document.schedule.demandWarning(),
            notYetDue(basis),
            unclaimed(basis.settled(), isNamed),
            misdated(basis, isNamed),
            otherCosts(basis),
            notReminded(basis),
            stillPayable(basis),
            wrongPesel(pesel)};
}
} // namespace

QStringList lacksOf(const TitleBasis &basis, const _TW1 &title)
{
    return lacks(basis, title, title.value(u"pesel"))
           << formerAddress(title, basis.document.debtor);
}

QStringList lacksOf(const TitleBasis &basis, const _TYT &title)
{
    return lacks(basis, title, title.positions.GetTrimText(title.positions.FindField(u"P14")));
}

_Plt obligorOf(const _TW1 &title)
{
    _Plt obligor;
    obligor.fields.CopyByNames(u"Naz Ul Dom Lok Mst KodP", title.MainSet);
    obligor.fields.SetTextByName(u"Imie", title.value(u"Ime"));
    return obligor;
}
