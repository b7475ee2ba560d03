#include "updates/version_number.h"

#include <QList>

std::optional<VersionNumber> readVersionNumber(QStringView text)
{
    const QList<QStringView> parts = text.trimmed().split(u'.');
    if (parts.size() < 2 || parts.size() > 4)
        return {};
    VersionNumber version;
    for (qsizetype i = 0; i < parts.size(); ++i) {
        for (const QChar c : parts[i]) {
            if (c < u'0' || c > u'9')
                return {};
        }
        bool isNumber = false;
        version.parts[size_t(i)] = parts[i].toInt(&isNumber);
        if (!isNumber)
            return {};
    }
    return version;
}
