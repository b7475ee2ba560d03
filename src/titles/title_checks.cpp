#include "titles/title_checks.h"

#include "core/money.h"

using namespace Qt::StringLiterals;

namespace
{
/// Values of which one must stand in a field that isn't empty.
struct AllowedCodes {
    QStringView field;
    QStringView codes;
    QStringView message;
};
constexpr QStringView basisMessage =
    u"Dopuszczalne wartości dla \"Podstawa prawna obowiązku\": 1,2,3";
constexpr AllowedCodes allowedCodes[] = {
    {u"DP3", u"123", basisMessage},
    {u"EP3", u"123", basisMessage},
    {u"DP6", u"12", u"Dopuszczalne wartości dla \"Inf.dot.należn.pieniężnej\": 1,2"},
};
} // namespace

std::optional<TitleFault> TitleChecks::field(int n) const
{
    const QString text = fields_.GetTrimText(n);
    if (text.isEmpty())
        return {};
    const TitleVersion &version = title_.version();
    const QChar code = text.front();
    const auto fault = [n](const QString &words) {
        return words.isEmpty() ? std::nullopt : std::optional(TitleFault{words, n});
    };
    if (fields_.IsFieldName(u"NrTW", n))
        return fault(text.contains("..."_L1) ? u"W numerze  TW zamiast \"...\" powinien być "
                                               "wstawiony numer kolejny np. 001"_s
                                             : QString());
    if (fields_.IsFieldName(version[TitleField::Interest], n))
        return fault(interestFault(code));
    if (fields_.IsFieldName(u"ROZ", n) || fields_.IsFieldName(u"ROZ2", n))
        return fault(responsibilityFault(code));
    if (fields_.IsFieldName(u"RZ", n) && code != u'1' && code != u'2')
        return fault(version.obligorMessage.toString());
    for (const AllowedCodes &allowed : allowedCodes)
        if (fields_.IsFieldName(allowed.field, n) && !allowed.codes.contains(code))
            return fault(allowed.message.toString());
    return {};
}

QString TitleChecks::interestFault(QChar code) const
{
    const TitleVersion &version = title_.version();
    const QStringView name = version[TitleField::Interest]; // "DP7"
    const QString place = u"%1 poz. %2"_s.arg(name.front()).arg(name.sliced(2));
    if (title_.IsManualNal()) {
        QStringList codes;
        for (char16_t known = u'1'; known <= version.interest.highest(); ++known)
            codes += QChar(known);
        return codes.contains(code)
                   ? QString()
                   : u"Dopuszczalne wartości dla %1 : %2"_s.arg(place, codes.join(u','));
    }
    if (code == u'1' || code == loadedInterest_)
        return {};
    const bool hasOther = !loadedInterest_.isNull() && loadedInterest_ != u'1';
    return u"Dopuszczalna wartości dla %1 \": 1"_s.arg(place) +
           (hasOther ? u" lub "_s + loadedInterest_ : QString());
}

QString TitleChecks::responsibilityFault(QChar code) const
{
    const TitleVersion &version = title_.version();
    if (code < u'1' || code > u'3')
        return version.responsibilityMessage.toString();
    return code == u'1' || title_.has(TitleMark::PartCD) ? QString()
                                                         : version.noPartCDMessage.toString();
}

std::optional<TitleFault> TitleChecks::dates() const
{
    const PackedDate titleDate = fields_.GetDate(find(u"DtTW"));
    const int decision = find(TitleField::DecisionDate);
    const PackedDate decisionDate = fields_.GetDate(decision);
    const int reminder = find(TitleField::Reminder);
    const QString basis = fields_.GetTrimText(reminder);
    const PackedDate delivered = deliveryDate(basis);
    const bool hasCosts = !IsZeroAmount(fields_.GetReal(find(TitleField::ReminderCosts)));

    if (titleDate < decisionDate)
        return TitleFault{u"Niewłaściwa data orzeczenia."_s, decision};
    if (delivered != 0 && (delivered > titleDate || delivered < decisionDate))
        return TitleFault{u"Niewłaściwa data upomnienia."_s, reminder};
    if (hasCosts && delivered == 0)
        return TitleFault{u"Nie podano daty potwierdzenia upomnienia."_s, reminder};
    if (!hasCosts && basis.isEmpty())
        return TitleFault{u"Nie podano podstawy prawnej nie wysłania upomnienia."_s, reminder};
    return {};
}

std::optional<TitleFault> TitleChecks::wholeTitle() const
{
    for (int n = 1; n <= fields_.Count(); ++n)
        if (const auto fault = field(n))
            return fault;
    const int first = find(u"ROZ");
    const int second = find(u"ROZ2");
    if (title_.version().comparesResponsibility && first > 0 && second > 0 &&
        !has(second, fields_.GetTrimText(first)))
        return TitleFault{u"Rodzaj odpowiedzialności zobowiązanego w bloku A.1. i A.2. musi być "
                          "ten sam."_s,
                          second};
    return dates();
}

std::vector<int> TitleChecks::doubtfulResponsibilities() const
{
    std::vector<int> doubtful;
    if (title_.has(TitleMark::PartCD) && !title_.version().partCDQuestion.isEmpty())
        for (const int n : {find(u"ROZ"), find(u"ROZ2")})
            if (n > 0 && has(n, u"1"))
                doubtful.push_back(n);
    return doubtful;
}

QString TitleChecks::responsibilityQuestion() const
{
    return u"Dla rodzaju zobowiązanego 1(podmiot,u którego powstał obowiązek)\n%1\n\n"
           "Czy zmienić rodzaj zobowiązanego ?"_s.arg(title_.version().partCDQuestion);
}

QString TitleChecks::responsibilityCaption() const
{
    const QStringView question = title_.version().partCDQuestion;
    return u"Błąd podczas tworzenia formularza "_s +
           question.sliced(question.lastIndexOf(u' ') + 1).toString();
}

TitleFault TitleChecks::refusedResponsibility(int n) const
{
    return {u"Błędna wartość \"rodzaj odpowiedzialności zobowiązanego\" - wprowadź 2 lub 3."_s, n};
}

QString positionFault(const TitleVersion &version, const TitlePosition &position, TitleField value)
{
    const bool isWrongAmount =
        (value == TitleField::Amount && position.amount <= leastAmount) ||
        (value == TitleField::InterestAmount && IsNegativeAmount(position.interest));
    if (isWrongAmount)
        return u"Błędna wartość kwoty."_s;
    const bool endsEarly = position.periodTo != 0 && position.periodTo < position.periodFrom;
    if (value == TitleField::PeriodTo && version.checksPeriods && endsEarly)
        return u"Błędna wartość \"Data do\"."_s;
    return {};
}
