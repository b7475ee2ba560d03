#include "parties/street.h"

#include "core/polish_letters.h"

#include <QRegularExpression>

#include <algorithm>

using namespace Qt::StringLiterals;

/// Only streets have "ul." before their name, whether it was typed or not.
static QString streetName(const QString &street, const QString &place)
{
    constexpr QStringView usual[] = {u"ul", u"ulica"};
    constexpr QStringView otherKinds[] = {
        u"al",    u"aleja", u"aleje", u"bulwar", u"droga", u"os",    u"osiedle", u"park",
        u"pasaż", u"pl",    u"plac",  u"rondo",  u"rynek", u"skwer", u"szosa",   u"wybrzeże"};
    const auto isAmong = [](const auto &kinds, QStringView word) {
        return std::ranges::any_of(kinds,
                                   [&](QStringView kind) { return EqualNoCase(kind, word); });
    };
    static const QRegularExpression wordEnd(u"[ .]"_s);
    const QStringList words = street.split(wordEnd);
    if (words.size() > 1 && isAmong(usual, words.first())) {
        const QString name = street.sliced(words.first().size());
        return u"ul."_s + (name.startsWith(u'.') ? name.sliced(1) : name);
    }
    // "Plac Wolności", but also "Stary Rynek"
    const bool isOther = isAmong(otherKinds, words.first()) || isAmong(otherKinds, words.last());
    return isOther || EqualNoCase(street, place) ? street : u"ul."_s + street;
}

QString streetOrPlace(const StreetAddress &address)
{
    // Dialogs want the field filled in, so many write "-" there.
    const bool hasStreet =
        std::ranges::any_of(address.street, [](QChar c) { return c.isLetterOrNumber(); });
    return hasStreet ? address.street : address.house.isEmpty() ? QString() : address.place;
}

QString streetLine(const StreetAddress &address, int length)
{
    const QString street = streetOrPlace(address);
    if (street.isEmpty())
        return {};
    QString number = u' ' + address.house;
    if (!address.flat.isEmpty())
        number += u'/' + address.flat;
    return (streetName(street, address.place).left(length - number.size()) + number).trimmed();
}
