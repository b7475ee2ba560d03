// The character set of a text that comes from outside. The program writes Windows-1250, but editors
// save what they have opened as UTF-8 or UTF-16, with a mark at the beginning or without one.
#pragma once

#include <QByteArray>
#include <QString>

bool isUtf8(QByteArrayView text);

struct Windows1250Text {
    QByteArray text;
    int badLine = 0; ///< the first line, counted from 1, with a character that has no place there
};
Windows1250Text asWindows1250(const QByteArray &text);
