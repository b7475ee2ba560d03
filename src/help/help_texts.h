// The program's help. Each topic is a file under texts/, to be read and mended as it stands; a line
// "{+Name}" in it brings in another one.
#pragma once

#include <QStringList>

/// "VELT-YRT  Kalkulator   V E L T   * wersja 7.5 * 2025.05.08": the caption of every help window.
QString helpBanner();

/// What the texts tell of the running program. A line is left out when its value is empty.
struct HelpValues {
    QString dataFolder; ///< all that the user has
    QString homeFolder;
    QString tablesFolder;
    QString titlesInfoPage; ///< about the platform for electronic titles
    QString titlesPage;     ///< its entrance
    QString formServer;
};
/// The lines of a topic, by the name of its file.
QStringList helpText(const QString &topic, const HelpValues &values);
