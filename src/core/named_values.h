// Walks through a line "name|value|name|value|", as field sets write it, without a field set: for
// readers that must not lose what no field of theirs has.
#pragma once

#include "core/field_set.h"

#include <QStringBuilder>

/// Calls `visit` with each name and its value.
template <typename Visitor>
void forEachNamedValue(QStringView line, Visitor visit)
{
    const QList<QStringView> items = line.split(u'|');
    for (qsizetype i = 0; i + 1 < items.size(); i += 2)
        visit(items[i], items[i + 1]);
}

inline QString namedValue(QStringView name, QStringView value)
{
    return name % u'|' % value % u'|';
}

/// The values that the line has and the set doesn't, as such a line.
inline QString unknownValues(QStringView line, const _TSetP &fields)
{
    QString unknown;
    forEachNamedValue(line, [&](QStringView name, QStringView value) {
        if (!value.isEmpty() && fields.FindField(name) < 0)
            unknown += namedValue(name, value);
    });
    return unknown;
}
