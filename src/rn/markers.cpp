#include "rn/markers.h"

#include <QRegularExpression>

#include <array>

using namespace Qt::StringLiterals;

bool hasMarker(QStringView description, QLatin1StringView marker)
{
    return description.contains(marker, Qt::CaseInsensitive);
}

namespace
{
struct Mark {
    QLatin1StringView text;
    int flag;
};
constexpr std::array marks = {Mark{"<NG"_L1, MarkerFlag::NG}, Mark{"<OD"_L1, MarkerFlag::OD},
                              Mark{"<GO"_L1, MarkerFlag::GO}, Mark{"<KU"_L1, MarkerFlag::KU},
                              Mark{"<NZO"_L1, MarkerFlag::NZO}};
} // namespace

int GetMarkerFlags(QStringView description)
{
    int flags = 0;
    if (description.contains(u'<')) {
        for (const Mark &mark : marks)
            flags |= hasMarker(description, mark.text) ? mark.flag : 0;
    }
    return flags;
}

QString markerNames(int flags)
{
    QString names;
    for (const Mark &mark : marks) {
        if (flags & mark.flag)
            names += mark.text + u'>';
    }
    return names;
}

PaymentTarget MarkerFlagsToTarget(int flags)
{
    using namespace MarkerFlag;
    if ((flags & NG && flags & OD) || flags & GO)
        return PaymentTarget::PrincipalAndInterest;
    if (flags & NG)
        return PaymentTarget::Principal;
    if (flags & OD)
        return PaymentTarget::Interest;
    if (flags & KU)
        return PaymentTarget::Costs;
    return flags & NZO ? PaymentTarget::Unrounded : PaymentTarget::Any;
}

std::optional<int> GetMarkerNo(QStringView description)
{
    const qsizetype start = description.indexOf("<#"_L1);
    if (start < 0)
        return {};
    const QStringView text = description.mid(start + 2, 20);
    const qsizetype end = text.indexOf(u'>');
    bool ok = false;
    const int number = end < 0 ? 0 : text.first(end).trimmed().toInt(&ok);
    return ok ? std::optional(number) : std::nullopt;
}

bool HasTargetMarker(QStringView description)
{
    return GetMarkerFlags(description) != 0 || GetMarkerNo(description);
}

DateMarker GetDateMarker(QStringView description, PackedDate otherwise)
{
    // Right or wrong; the last ones have a short year. "<30 dni>" and "<12/3/4>" are texts.
    static const QRegularExpression dated(
        u"<(?:(20\\d\\d)|\\d\\d?[-./]\\d\\d?[-./]\\d{4}|"
        "(20[-./]\\d\\d?[-./]\\d+|\\d\\d[-./]\\d\\d[-./]\\d\\d))"_s);
    constexpr qsizetype width = 10;
    if (!description.contains(u'<'))
        return {otherwise};
    const auto match = dated.match(description);
    if (!match.hasMatch())
        return {otherwise};
    if (match.hasCaptured(2)) {
        const QStringView text = match.capturedView(2);
        // This one has always counted as a day of 2020, "<18.06.24>" never.
        const PackedDate date = text.startsWith(u"20") ? TextToDate(text) : 0;
        return {date != 0 ? date : otherwise, u"Podaj rok czterema cyframi: "_s.append(text)};
    }
    const QStringView text = description.mid(match.capturedStart() + 1, width);
    if (const PackedDate date = TextToDate(text))
        return {date};
    return {otherwise, u"Błędna postać daty: "_s.append(text), match.hasCaptured(1)};
}

QString StripMarkers(QString description)
{
    for (;;) {
        const qsizetype start = description.indexOf(u'<');
        const qsizetype end = description.indexOf(u'>');
        if (start < 0 || end < start)
            return description;
        description.remove(start, end - start + 1);
    }
}
