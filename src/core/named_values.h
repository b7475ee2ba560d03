// Walks through a line "name|value|name|value|", as field sets write it, without a field set: for
// readers that must not lose what no field of theirs has. Also what such names tell of damage.
#pragma once

#include "core/field_set.h"

#include <QStringBuilder>

#include <algorithm>
#include <vector>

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

/// The names that a text has for the fields of a set.
class FoundNames
{
public:
    explicit FoundNames(const _TSetP &fields)
        : fields_(fields)
        , isFound_(size_t(fields.Count()))
    {
    }
    /// False when it is the second of a field: there it was damaged, and another field is empty.
    bool add(QStringView name)
    {
        const int n = fields_.FindField(name);
        const bool isSecond = n > 0 && isFound_[size_t(n) - 1];
        if (n > 0)
            isFound_[size_t(n) - 1] = true;
        return !isSecond;
    }
    bool lackSome() const { return std::ranges::count(isFound_, false) > 0; }
    /// Some that stand together are missing, and all others are there: damage has taken them. Other
    /// versions of the program lack those at the end, or some here and some there.
    bool lackOneRun() const
    {
        const auto first = std::ranges::find(isFound_, false);
        const auto behind = std::find(first, isFound_.end(), true);
        return behind != isFound_.end() &&
               std::find(behind, isFound_.end(), false) == isFound_.end();
    }

private:
    const _TSetP &fields_;
    std::vector<bool> isFound_;
};
