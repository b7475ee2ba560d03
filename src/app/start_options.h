// What the program remembers for its next start: the options of the menu, and the place of the main
// window.
#pragma once

#include <QList>
#include <QPoint>
#include <QRect>
#include <QString>

class TRegistryVELT;
struct StartWishes;

/// Whether the start tells of tables of the user that lack rates of the program.
inline const QString checkTablesOption = QStringLiteral("Check4TBS");

/// Switches on what has never been set: "SystemMessage", "Check4Update", "Check4TBS" and
/// "ShowVerInfOnStart".
void completeStartOptions(TRegistryVELT &settings);
bool readStartOption(const TRegistryVELT &settings, const QString &name);
void writeStartOption(TRegistryVELT &settings, const QString &name, bool on);

/// Those among them that ask a server.
StartWishes readStartWishes(const TRegistryVELT &settings);
void writeStartWishes(TRegistryVELT &settings, const StartWishes &wishes);

constexpr QPoint firstPosition{120, 120};

/// What has been kept of an earlier run; the first position without that.
QPoint readPosition(const TRegistryVELT &settings);
void writePosition(TRegistryVELT &settings, QPoint position);

/// Moves a window that would stand partly or wholly beyond its screen back onto it.
QPoint ontoScreen(QPoint position, QSize window, const QList<QRect> &screens);
