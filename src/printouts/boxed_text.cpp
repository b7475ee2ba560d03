#include "printouts/boxed_text.h"

#include "core/text_tools.h"

QString BoxedText::titleLine(const QString &title, const QString &date) const
{
    QString line = title;
    PadWithBlanks(line, width_);
    PutAtColumn(date, line, int(line.size()) - 11);
    return line;
}

void BoxedText::addGroupRule(QChar corner)
{
    addBoxed({{textColumn, corner + QString(width_ - 1 - textColumn - 1, u'-')}});
}

void BoxedText::addParts(int column, const QStringList &parts)
{
    QString line;
    for (const QString &part : parts) {
        if (!line.isEmpty() && column + line.size() + part.size() > width_) {
            addBoxed({{column, line}});
            line.clear();
        }
        line += part;
    }
    addBoxed({{column, line}});
}

void BoxedText::addContinuation(const QStringList &texts, int column, const QString &mark)
{
    for (const QString &text : texts)
        addBoxed({{textColumn, mark}, {column, text}});
}

void BoxedText::add(std::initializer_list<PlacedText> texts, QString line)
{
    for (const PlacedText &text : texts)
        PutAtColumn(text.text, line, text.column);
    lines += line;
}

QString BoxedText::box(QChar filling) const
{
    QString line(width_, filling);
    PutAtColumn(QString(boxColumn - 1, u' ') + u'|', line, 1);
    line.back() = u'|';
    return line;
}
