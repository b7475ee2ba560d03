#include "rn/calc_code.h"

#include "rn/fund_shares.h"

#include <algorithm>
#include <array>

using namespace Qt::StringLiterals;

namespace
{
int hexDigit(QChar c)
{
    bool ok = false;
    const int digit = QStringView(&c, 1).toInt(&ok, 16);
    return ok ? digit : -1;
}

QChar characterAt(QStringView code, int position)
{
    const QChar c = position < code.size() ? code[position] : u' ';
    return c == u' ' ? QChar(u'0') : c;
}

BenefitKind benefitKindOf(FundMode funds, int digit)
{
    switch (funds) {
    case FundMode::FA: return BenefitKind::DAFA;
    case FundMode::CP: return BenefitKind::None;
    case FundMode::PP: break;
    }
    const auto found = std::ranges::find(kindsOfBenefits(), digit, &KindOfBenefit::digit);
    return found == kindsOfBenefits().end() ? BenefitKind::None : found->kind;
}
} // namespace

bool CalcCode::isCode(QStringView text)
{
    const auto isAmong = [&](int position, QStringView characters) {
        return characters.contains(text[position], Qt::CaseInsensitive);
    };
    return text.size() >= 5 &&
           (InterestKindByCode(text.first(2)) != InterestKind::NO || text.startsWith(u"NO")) &&
           isAmong(3, u"KH") && hexDigit(characterAt(text, 4)) >= 0;
}

std::optional<CalcCode> CalcCode::parse(QStringView code)
{
    if (code.size() < 5)
        return {};
    CalcCode result;
    result.interestKind = InterestKindByCode(code.first(2));
    if (code[2] >= u'0' && code[2] <= u'4')
        result.mode = AllocationMode(code[2].unicode() - u'0');
    result.schedule = code[3].toUpper() == u'H';
    if (const int flags = hexDigit(characterAt(code, 4)); flags >= 0) {
        result.funds = flags & 1 ? FundMode::FA : flags & 2 ? FundMode::CP : FundMode::PP;
        result.writeOffColumns = flags & 4;
        result.refundColumns = flags & 8;
    }
    result.benefitKind = benefitKindOf(result.funds, hexDigit(characterAt(code, 5)));
    return result;
}

QString CalcCode::text() const
{
    const int flags = int(funds) | (writeOffColumns ? 4 : 0) | (refundColumns ? 8 : 0);
    const int digit = funds == FundMode::PP ? std::max(0, describe(benefitKind).digit) : 0;
    return interestKindCode(interestKind) + QString::number(int(mode)) + (schedule ? u'H' : u'K') +
           QString::number(flags, 16).toUpper() + QString::number(digit);
}

QString allocationModeName(AllocationMode mode)
{
    static const std::array names = {u"proporcjonalnie-ogółem"_s, u"proporcjonalnie-pojedynczo"_s,
                                     u"1.Odsetki 2.Należn.główne-ogółem"_s, u"Należności główne"_s,
                                     u"1.Odsetki 2.Należn.główne-pojedynczo"_s};
    return names[size_t(mode)];
}

QString allocationName(const CalcCode &code, PackedDate date)
{
    const QString name = allocationModeName(code.mode);
    const bool hasOwnRule = code.funds == FundMode::FA && !code.schedule &&
                            code.mode != AllocationMode::PrincipalFirst &&
                            code.mode != AllocationMode::InterestFirstOverall;
    return hasOwnRule && IsAfterFundCutoff(date)
               ? u"od 2015.09.18 "_s + allocationModeName(AllocationMode::InterestFirstOverall)
               : name;
}

QString fundModeCode(FundMode funds)
{
    static const std::array codes = {u"PP"_s, u"FA"_s, u"CP"_s};
    return codes[size_t(funds)];
}
