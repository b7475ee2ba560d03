#include "core/caption_marks.h"

bool takeMarkNearStart(QString &caption, QStringView mark, int places)
{
    const qsizetype place = caption.indexOf(mark);
    const bool isNear = place >= 0 && place < places;
    if (isNear)
        caption.remove(place, mark.size());
    return isNear;
}

bool takeMarkFromEnd(QString &caption, QStringView mark)
{
    const qsizetype place = caption.indexOf(mark);
    const bool isAtEnd = place >= 0 && place + mark.size() == caption.size();
    if (isAtEnd)
        caption.truncate(place);
    return isAtEnd;
}
