#include "print/text_file.h"

#include "core/line_reader.h"
#include "core/text_encoding.h"
#include "core/windows1250.h"
#include "platform/files.h"

using namespace Qt::StringLiterals;

static const QByteArray utf8Mark = "\xEF\xBB\xBF"_ba;

TextFile readTextFile(const QString &name)
{
    auto [bytes, problem] = readFile(name);
    if (problem)
        return {{}, false, problem.message()};
    TextFile file;
    file.isUtf8 = isUtf8(bytes);
    if (bytes.startsWith(utf8Mark))
        bytes.remove(0, utf8Mark.size());
    for (LineReader reader(bytes); !reader.atEnd();) {
        const QByteArrayView line = reader.next();
        file.lines +=
            withoutTabs(file.isUtf8 ? QString::fromUtf8(line) : Windows1250::toText(line));
    }
    return file;
}

QString withoutTabs(QString line)
{
    constexpr int tabWidth = 8;
    for (qsizetype tab = line.indexOf(u'\t'); tab >= 0; tab = line.indexOf(u'\t', tab))
        line.replace(tab, 1, QString(tabWidth - tab % tabWidth, u' '));
    return line;
}

QString writeTextFile(const QString &name, const QStringList &lines, bool asUtf8)
{
    QByteArray bytes;
    for (const QString &line : lines) {
        const auto encoded = asUtf8 ? line.toUtf8() : Windows1250::fromText(line);
        if (!encoded) {
            const QChar refused = line[Windows1250::firstRefused(line)];
            return u"Znaku \"%1\" nie można zapisać w pliku tekstowym. Wiersz: %2"_s.arg(refused)
                .arg(lines.indexOf(line) + 1);
        }
        bytes += *encoded + "\r\n";
    }
    return writeFile(name, bytes).message();
}
