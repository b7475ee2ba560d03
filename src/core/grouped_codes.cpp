#include "core/grouped_codes.h"

#include "core/polish_letters.h"

#include <algorithm>
#include <array>

namespace
{

struct Groups {
    ValueType type;
    std::array<quint8, 4> ends; ///< where each group ends in the value; 0: no such group
    int total;
    bool letters = false;    ///< anywhere; other types take a letter as first character only
    bool letterX = false;    ///< stands for a digit that is not known
    bool addsDashes = false; ///< a full group ends by itself when the text has no "-"
    bool complete = false;
};

constexpr Groups groupTable[] = {
    {ValueType::KB, {6, 12}, 12},
    {ValueType::KK, {3, 6, 13}, 13},
    {ValueType::KW, {3, 6, 13}, 13, false, true},
    {ValueType::IX, {3, 7, 13, 14}, 14, true, false, true},
    {ValueType::IW, {3, 7, 13, 14}, 14, false, true, true},
    {ValueType::KN, {2, 10, 26}, 26, false, false, false, true},
    {ValueType::CPV, {8, 9}, 9},
};

const Groups &groupsOf(ValueType type)
{
    const auto found = std::ranges::find(groupTable, type, &Groups::type);
    Q_ASSERT(found != std::end(groupTable));
    return *found;
}

bool mayStand(const Groups &groups, char c, bool isFirst)
{
    if (Polish::isDigit(c) || c == '*' || c == '?')
        return true;
    if (!Polish::isLatinLetter(c))
        return false;
    return groups.letters || isFirst || (groups.letterX && (c == 'X' || c == 'x'));
}

/// The position of the character that cannot be used, or 0.
int scan(const Groups &groups, QByteArrayView text, char *value)
{
    const bool addsDashes = groups.addsDashes && text.size() <= groups.total && !text.contains('-');
    int stored = 0;
    int group = 0;
    bool groupIsEmpty = true;
    const auto nextGroup = [&] {
        groupIsEmpty = true;
        if (groups.ends[group] < groups.total)
            stored = groups.ends[group++];
    };

    int position = 0;
    for (const char c : text) {
        ++position;
        if (c == ' ')
            continue;
        if (c == '-') {
            if (groupIsEmpty)
                return position;
            nextGroup();
            continue;
        }
        if (addsDashes && stored == groups.ends[group])
            nextGroup();
        if (stored == groups.ends[group] || !mayStand(groups, c, stored == 0))
            return position;
        value[stored++] = groups.letters ? char(Polish::toUpper(c)) : c;
        groupIsEmpty = false;
    }
    const bool hasGaps = QByteArrayView(value, groups.total).contains('\0');
    return groups.complete && hasGaps ? position : 0;
}

} // namespace

int parseGroupedCode(ValueFormat format, QByteArrayView text, char *value)
{
    const Groups &groups = groupsOf(format.type);
    std::fill_n(value, groups.total, '\0');
    if (format.type == ValueType::KB && !text.isEmpty() &&
        !QByteArrayView("DPRWdprw").contains(text.front()))
        return ValueError::NotAllowed;
    const int badPosition = scan(groups, text, value);
    if (badPosition)
        std::fill_n(value, groups.total, '\0');
    return badPosition;
}

void formatGroupedCode(ValueFormat format, const char *value, ShortText &text)
{
    const Groups &groups = groupsOf(format.type);
    int begin = 0;
    for (int group = 0; begin < groups.total; begin = groups.ends[group++]) {
        const QByteArrayView characters(value + begin, groups.ends[group] - begin);
        if (begin > 0 && characters.front() != '\0')
            text.append('-');
        for (const char c : characters)
            if (c != '\0')
                text.append(c);
    }
}
