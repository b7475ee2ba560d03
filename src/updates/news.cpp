#include "updates/news.h"

#include "core/windows1250.h"

using namespace Qt::StringLiterals;

bool News::isShown(bool wanted, PackedDate programDate) const
{
    const bool isOld = date && date < programDate;
    return !lines.isEmpty() && (forEveryone || (wanted && !isOld));
}

News readNews(const QByteArray &text)
{
    QStringList lines = Windows1250::toText(text).split(u'\n');
    for (QString &line : lines) {
        if (line.endsWith(u'\r'))
            line.chop(1);
    }
    while (!lines.isEmpty() && lines.last().trimmed().isEmpty())
        lines.removeLast();
    News news;
    if (!lines.isEmpty() && lines.first().startsWith(u"TITLE:", Qt::CaseInsensitive))
        news.caption = lines.takeFirst().mid(6).trimmed();
    const QString date = lines.value(0).trimmed().left(20);
    news.forEveryone = date == u"$$$$.$$.$$"_s;
    news.date = news.forEveryone ? PackedDate(0) : TextToDate(date);
    if (news.forEveryone || news.date)
        lines.removeFirst();
    news.lines = lines;
    return news;
}
