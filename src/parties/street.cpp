#include "parties/street.h"

#include "core/polish_letters.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// Only streets have "ul." before their name, whether it was typed or not.
static QString streetName(const QString &street, const QString &place)
{
    const auto begins = [&](QStringView text) {
        return street.startsWith(text, Qt::CaseInsensitive);
    };
    constexpr QStringView otherKinds[] = {u"al.", u"os.", u"pl."};
    if (EqualNoCase(street, place) || std::ranges::any_of(otherKinds, begins))
        return street;
    const QString usual = u"ul."_s;
    return usual + (begins(usual) ? street.sliced(usual.size()) : street);
}

QString streetLine(const StreetAddress &address, int length)
{
    const bool isOnlyNumber = address.street.isEmpty() && !address.house.isEmpty();
    const QString &street = isOnlyNumber ? address.place : address.street;
    if (street.isEmpty())
        return {};
    QString number = u' ' + address.house;
    if (!address.flat.isEmpty())
        number += u'/' + address.flat;
    return (streetName(street, address.place).left(length - number.size()) + number).trimmed();
}
