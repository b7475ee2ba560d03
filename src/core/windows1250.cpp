#include "core/windows1250.h"

#include <array>

namespace
{

// The codes 0x80 to 0xFF. The five that the set leaves free stand for themselves, so that any bytes
// survive the way to text and back.
constexpr char16_t upperHalf[129] = u"\u20AC\u0081\u201A\u0083\u201E\u2026\u2020\u2021\u0088\u2030"
                                    u"\u0160\u2039\u015A\u0164\u017D\u0179"
                                    u"\u0090\u2018\u2019\u201C\u201D\u2022\u2013\u2014\u0098\u2122"
                                    u"\u0161\u203A\u015B\u0165\u017E\u017A"
                                    u"\u00A0\u02C7\u02D8\u0141\u00A4\u0104\u00A6\u00A7\u00A8\u00A9"
                                    u"\u015E\u00AB\u00AC\u00AD\u00AE\u017B"
                                    u"\u00B0\u00B1\u02DB\u0142\u00B4\u00B5\u00B6\u00B7\u00B8\u0105"
                                    u"\u015F\u00BB\u013D\u02DD\u013E\u017C"
                                    u"\u0154\u00C1\u00C2\u0102\u00C4\u0139\u0106\u00C7\u010C\u00C9"
                                    u"\u0118\u00CB\u011A\u00CD\u00CE\u010E"
                                    u"\u0110\u0143\u0147\u00D3\u00D4\u0150\u00D6\u00D7\u0158\u016E"
                                    u"\u00DA\u0170\u00DC\u00DD\u0162\u00DF"
                                    u"\u0155\u00E1\u00E2\u0103\u00E4\u013A\u0107\u00E7\u010D\u00E9"
                                    u"\u0119\u00EB\u011B\u00ED\u00EE\u010F"
                                    u"\u0111\u0144\u0148\u00F3\u00F4\u0151\u00F6\u00F7\u0159\u016F"
                                    u"\u00FA\u0171\u00FC\u00FD\u0163\u02D9";

constexpr char16_t lastCharacter = 0x2122;

/// The byte of each character up to the last one of the set; 0 for those without one.
constexpr auto bytesOfCharacters = [] {
    std::array<unsigned char, lastCharacter + 1> bytes{};
    for (int code = 0; code < 0x80; ++code)
        bytes[code] = code;
    for (int code = 0x80; code <= 0xFF; ++code)
        bytes[upperHalf[code - 0x80]] = code;
    return bytes;
}();

} // namespace

namespace Windows1250
{

QChar characterOf(unsigned char byte)
{
    return byte < 0x80 ? char16_t(byte) : upperHalf[byte - 0x80];
}

std::optional<unsigned char> byteOf(QChar character)
{
    const char16_t code = character.unicode();
    if (code > lastCharacter || (bytesOfCharacters[code] == 0 && code != 0))
        return std::nullopt;
    return bytesOfCharacters[code];
}

bool canHold(QChar character)
{
    return byteOf(character).has_value();
}

QString toText(QByteArrayView bytes)
{
    QString text(bytes.size(), Qt::Uninitialized);
    QChar *to = text.data();
    for (const char byte : bytes)
        *to++ = characterOf(byte);
    return text;
}

std::optional<QByteArray> fromText(QStringView text)
{
    QByteArray bytes(text.size(), Qt::Uninitialized);
    char *to = bytes.data();
    for (const QChar character : text) {
        const auto byte = byteOf(character);
        if (!byte)
            return std::nullopt;
        *to++ = char(*byte);
    }
    return bytes;
}

qsizetype firstRefused(QStringView text)
{
    for (qsizetype i = 0; i < text.size(); ++i)
        if (!canHold(text[i]))
            return i;
    return -1;
}

} // namespace Windows1250
