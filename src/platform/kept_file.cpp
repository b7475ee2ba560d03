#include "platform/kept_file.h"

#include "core/polish_letters.h"
#include "core/text_encoding.h"

#include <QCryptographicHash>
#include <QFileInfo>
#include <QList>

static constexpr QByteArrayView lineMark = "{$PLIK:";

static QByteArray stampOf(const QByteArray &bytes)
{
    return QCryptographicHash::hash(bytes, QCryptographicHash::Sha256);
}

bool KeptFile::isCalled(const QString &name) const
{
    if (name.isEmpty() || name_.isEmpty())
        return false;
    const QFileInfo asked(existingName(name));
    const QFileInfo own(existingName(name_));
    return asked.exists() ? asked == own
                          : EqualNoCase(asked.absoluteFilePath(), own.absoluteFilePath());
}

FileContent KeptFile::read()
{
    const FileContent content = readFile(name_);
    stamp_ = content.problem ? QByteArray() : stampOf(content.bytes);
    warning.clear();
    if (content.problem)
        return content;
    const auto [text, badLine] = asWindows1250(content.bytes);
    if (badLine > 0)
        return {{}, {FileProblem::Damaged, name_, badLine}};
    return {text, {}};
}

FileProblem KeptFile::write(QByteArrayView text)
{
    const FileProblem problem = writeFile(name_, text);
    if (!problem) {
        stamp_ = stampOf(text.toByteArray());
        warning.clear();
    }
    return problem;
}

KeptFile::Risk KeptFile::riskOfWriting() const
{
    // The content tells, not the time: that of a network drive is coarse, and a copy that was put
    // back is no change.
    const FileContent there = readFile(name_);
    if (stamp_ && !there.problem && stampOf(there.bytes) != *stamp_)
        return Risk::SavedByOthers;
    if (stamp_ && !stamp_->isEmpty() && !CheckFileExists(name_))
        return Risk::Missing;
    return !warning.isEmpty() && !there.problem ? Risk::Damaged : Risk::None;
}

/// Of any folder, also one whose name Windows-1250 lacks.
QByteArray KeptFile::asLine() const
{
    const auto item = [](const QString &text) { return text.toUtf8().toPercentEncoding(" /\\:,"); };
    return lineMark.toByteArray() + item(name_) + '|' + stamp_.value_or(QByteArray()).toHex() +
           '|' + item(warning) + "}\r\n";
}

KeptFile KeptFile::takeLine(QByteArray &text)
{
    KeptFile file;
    const qsizetype end = text.indexOf('\n');
    if (!text.startsWith(lineMark) || end < 0)
        return file;
    const QByteArray line = text.first(end).trimmed().chopped(1);
    const QList<QByteArray> items = line.mid(lineMark.size()).split('|');
    const auto item = [&](int n) {
        return QString::fromUtf8(QByteArray::fromPercentEncoding(items.value(n)));
    };
    file.name_ = item(0);
    file.stamp_ = QByteArray::fromHex(items.value(1));
    file.warning = item(2);
    text.remove(0, end + 1);
    return file;
}
