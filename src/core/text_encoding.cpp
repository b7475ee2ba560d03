#include "core/text_encoding.h"

#include "core/windows1250.h"

#include <QStringDecoder>

#include <algorithm>

/// The encoding that a mark at the beginning names, or else fits; none for Windows-1250.
static std::optional<QStringConverter::Encoding> encodingOf(QByteArrayView text)
{
    if (const auto marked = QStringConverter::encodingForData(text))
        return marked;
    return isUtf8(text) ? std::optional(QStringConverter::Utf8) : std::nullopt;
}

bool isUtf8(QByteArrayView text)
{
    constexpr QStringView polishLetters = u"ĄĆĘŁŃÓŚŹŻąćęłńóśźż";
    if (text.startsWith("\xEF\xBB\xBF"))
        return true;
    // "PÓŁNOC" in Windows-1250 would pass for UTF-8, too.
    const auto isAtHomeInWindows1250 = [&](char c) {
        return uchar(c) < 0x80 || polishLetters.contains(Windows1250::characterOf(uchar(c)));
    };
    return !std::ranges::all_of(text, isAtHomeInWindows1250) && text.isValidUtf8();
}

Windows1250Text asWindows1250(const QByteArray &text)
{
    const auto encoding = encodingOf(text);
    if (!encoding)
        return {text, 0};
    const QString decoded = QStringDecoder(*encoding).decode(text);
    if (const auto converted = Windows1250::fromText(decoded))
        return {*converted, 0};
    const qsizetype refused = Windows1250::firstRefused(decoded);
    return {{}, int(QStringView(decoded).first(refused).count(u'\n')) + 1};
}
