#include "sn/sn_code.h"

using namespace Qt::StringLiterals;

namespace
{
struct KindTexts {
    QStringView code;
    QStringView title;
    QStringView firstDay;
};
constexpr KindTexts kinds[] = {
    {u"SN", u"SPRZEDAŻ NIERUCHOMOŚCI", u"Data sprzedaży "},
    {u"ZO", u"ZWROT ODSZKODOWANIA", u"Data zwrotu odszkodowania "},
    {u"OA", u"OPŁATA  ADIACENCKA", u"Termin zapłaty"},
    {u"KK", u"SPŁATA KREDYTU ", {}},
};
const KindTexts &textsOf(DebtKind kind)
{
    return kinds[int(kind) - int(DebtKind::SN)];
}

/// A hexadecimal digit of which each bit says something.
DebtKind kindOfDigit(QStringView digit)
{
    const uint bits = digit.toUInt(nullptr, 16);
    if ((bits & 3) == 3)
        return DebtKind::SN;
    if ((bits & 5) == 5)
        return DebtKind::OA;
    return bits & 4 ? DebtKind::ZO : DebtKind::SN;
}
} // namespace

QString debtKindCode(DebtKind kind)
{
    return textsOf(kind).code.toString();
}

QString debtKindTitle(DebtKind kind)
{
    return textsOf(kind).title.toString();
}

QString firstDayCaption(DebtKind kind)
{
    return textsOf(kind).firstDay.toString();
}

SnCode SnCode::of(QStringView code)
{
    SnCode read;
    if (InterestKindByCode(code.left(2)) == InterestKind::UM)
        read.capitalInterest = InterestKind::UM;
    read.kind = kindOfDigit(code.mid(4, 1));
    const QStringView basis = code.mid(2, 1).trimmed();
    read.onInstalments = read.kind != DebtKind::SN && (basis.isEmpty() || basis == u"0");
    return read;
}

QString SnCode::text() const
{
    return interestKindCode(capitalInterest) + (onInstalments ? u'0' : u'1') + u'K' +
           QString::number(int(kind));
}
