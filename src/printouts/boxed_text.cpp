#include "printouts/boxed_text.h"

#include "core/text_tools.h"

void BoxedText::addGroupRule(QChar corner)
{
    addBoxed({{textColumn, corner + QString(width_ - 1 - textColumn - 1, u'-')}});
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
