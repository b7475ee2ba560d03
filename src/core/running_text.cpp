#include "core/running_text.h"

#include "core/text_tools.h"

void setRunningText(_TSetP &fields, QStringView names, const QStringList &lines)
{
    const QStringList targets = tokens(names);
    const auto widthOf = [&](qsizetype i) {
        return fields.GetDesc(fields.FindField(targets[i])).Width;
    };
    bool fits = lines.size() <= targets.size();
    for (qsizetype i = 0; fits && i < lines.size(); ++i)
        fits = lines[i].trimmed().size() <= widthOf(i);
    QString rest = lines.join(u' ').simplified();
    for (qsizetype i = 0; i < targets.size(); ++i)
        fields.SetTextByName(targets[i], fits ? lines.value(i).trimmed()
                                              : TakeWrapLine(rest, widthOf(i), u" ").trimmed());
}
