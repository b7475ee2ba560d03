#include "core/fixed_text.h"

#include "core/polish_letters.h"

#include <algorithm>
#include <cstring>

/// The text, and zero bytes behind it.
static void fill(QByteArrayView text, char *place, int width)
{
    std::fill(std::ranges::copy(text, place).out, place + width, '\0');
}

QByteArrayView shortString(const char *value, int size)
{
    return {value + 1, std::min<int>(quint8(value[0]), size - 1)};
}

int parseShortString(ValueFormat format, QByteArrayView text, char *value)
{
    value[0] = char(text.size());
    fill(text, value + 1, format.width);
    return ValueError::None;
}

void formatShortString(ValueFormat format, const char *value, ShortText &text)
{
    text.append(shortString(value, format.width + 1));
}

void formatAnyBytes(ValueFormat format, const char *value, ShortText &text)
{
    formatShortString(format, value, text);
    const auto isHidden = [](unsigned char c) {
        return (c < 32 || c > 126) && !Polish::isPolishLetter(c);
    };
    std::replace_if(text.data(), text.data() + text.size(), isHidden, '\4');
}

int parseFixedText(ValueFormat format, QByteArrayView text, char *value)
{
    while (text.endsWith('-'))
        text.chop(1);
    fill(text, value, format.width);
    return ValueError::None;
}

void formatFixedText(ValueFormat format, const char *value, ShortText &text)
{
    text.append({value, format.width});
    std::replace(text.data(), text.data() + text.size(), '\0', ' ');
}
