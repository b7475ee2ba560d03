// Windows-1250, the character set of records, files and printouts. Texts in memory are QString;
// here they become bytes and back, and a character that has no place in the set is reported,
// never replaced.
#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

namespace Windows1250
{

QString toText(QByteArrayView bytes);

/// Nothing when a character of the text has no place in the set.
std::optional<QByteArray> fromText(QStringView text);

bool canHold(QChar character);

/// The position of the first character without a place in the set, counted from 0; -1 when all fit.
qsizetype firstRefused(QStringView text);

/// The byte of one character; nothing when it has none.
std::optional<unsigned char> byteOf(QChar character);
QChar characterOf(unsigned char byte);

} // namespace Windows1250
