#include "sn/credit_code.h"

#include <algorithm>

using namespace Qt::StringLiterals;

CreditCode CreditCode::of(QStringView code)
{
    CreditCode read;
    const InterestKind kind = InterestKindByCode(code.left(2));
    if (std::ranges::find(creditInterestKinds, kind) != creditInterestKinds.end())
        read.interestKind = kind;
    read.paysAhead = code.mid(2, 1) != u"2";
    const int instalments = code.mid(5, 1).toInt();
    if (instalments >= int(InstalmentKind::Equal) && instalments <= int(InstalmentKind::Increasing))
        read.instalmentKind = InstalmentKind(instalments);
    else if (read.interestKind != InterestKind::UM)
        read.instalmentKind = InstalmentKind::Decreasing;
    return read;
}

QString CreditCode::text() const
{
    return interestKindCode(interestKind) + (paysAhead ? u'1' : u'2') + u"K6"_s +
           QString::number(int(instalmentKind));
}
