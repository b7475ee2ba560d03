#include "printouts/text_table.h"

#include "core/text_tools.h"

#include <algorithm>

QStringList columnHeader(const QString &pageNoLine, const QString &name, const QStringList &header)
{
    const qsizetype width = header.first().size();
    QString top = pageNoLine;
    PutAtColumn(name, top, 1);
    return QStringList{top, QString(width, u'-')} + header +
           QStringList{u'|' + QString(width - 2, u'-') + u'|'};
}

QStringList wrapBesideAmounts(const QString &text, int width, int widthBelow)
{
    constexpr QStringView wordEnds = u" -./";
    QString rest = text;
    const QString first = TakeWrapLine(rest, width, wordEnds);
    if (!IsNotBlank(rest))
        return {first};
    const bool breaksWord = rest.front() != u' ' && !wordEnds.contains(first.back());
    if (breaksWord)
        return QStringList{QString()} + wrapDescription(text, widthBelow);
    return QStringList{first} + wrapDescription(rest, widthBelow);
}

QString emptyRow(const QStringList &header)
{
    QString row = header.first();
    std::ranges::replace_if(
        row, [](QChar c) { return c != u'|'; }, u' ');
    return row;
}
