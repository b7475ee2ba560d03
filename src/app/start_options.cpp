#include "app/start_options.h"

#include "platform/settings.h"
#include "updates/windows/update_commands.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static QString key()
{
    return u"VELTYRT\\Opcje startowe"_s;
}

static QString positionKey()
{
    return key() + u"\\Position"_s;
}

void completeStartOptions(TRegistryVELT &settings)
{
    for (const QString &name :
         {u"SystemMessage"_s, u"Check4Update"_s, checkTablesOption, u"ShowVerInfOnStart"_s}) {
        if (!settings.ReadBoolValue(key(), name))
            writeStartOption(settings, name, true);
    }
}

bool readStartOption(const TRegistryVELT &settings, const QString &name)
{
    return settings.ReadBoolValue(key(), name).value_or(true);
}

void writeStartOption(TRegistryVELT &settings, const QString &name, bool on)
{
    settings.WriteBoolValue(key(), name, on);
}

StartWishes readStartWishes(const TRegistryVELT &settings)
{
    return {readStartOption(settings, u"SystemMessage"_s),
            readStartOption(settings, u"Check4Update"_s),
            readStartOption(settings, u"ShowVerInfOnStart"_s)};
}

void writeStartWishes(TRegistryVELT &settings, const StartWishes &wishes)
{
    writeStartOption(settings, u"SystemMessage"_s, wishes.news);
    writeStartOption(settings, u"Check4Update"_s, wishes.newVersions);
    writeStartOption(settings, u"ShowVerInfOnStart"_s, wishes.notes);
}

QPoint readPosition(const TRegistryVELT &settings)
{
    return {settings.ReadShortValue(positionKey(), u"Left"_s).value_or(firstPosition.x()),
            settings.ReadShortValue(positionKey(), u"Top"_s).value_or(firstPosition.y())};
}

void writePosition(TRegistryVELT &settings, QPoint position)
{
    settings.WriteShortValue(positionKey(), u"Left"_s, qint16(position.x()));
    settings.WriteShortValue(positionKey(), u"Top"_s, qint16(position.y()));
}

/// The distance that is kept from the far edge of the screen, as long as the window fits.
static int ontoScreen(int position, int length, int screenStart, int screenLength)
{
    constexpr int distance = 50;
    const int end = screenStart + screenLength;
    if (position + length > end)
        position = end - length - distance;
    return std::max(position, screenStart);
}

QPoint ontoScreen(QPoint position, QSize window, const QList<QRect> &screens)
{
    if (screens.isEmpty())
        return position;
    const auto visible = [&](const QRect &screen) {
        const QSize part = screen.intersected(QRect(position, window)).size();
        return part.isEmpty() ? 0 : part.width() * part.height();
    };
    const QRect screen = *std::ranges::max_element(screens, {}, visible);
    return {ontoScreen(position.x(), window.width(), screen.x(), screen.width()),
            ontoScreen(position.y(), window.height(), screen.y(), screen.height())};
}
