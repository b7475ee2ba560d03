// What the user chooses for files that go to the platform of electronic titles. The editor's menu
// shows the options, the export asks for them.
#pragma once

#include "platform/settings.h"

inline const QString exportOptionsKey = QStringLiteral("VELTYRT\\eTW");

struct ExportOption {
    QStringView name; ///< in the settings
    QStringView action;
    QStringView caption;
};
inline constexpr ExportOption showsFile = {u"Display_XML", u"TMI_DispXML",
                                           u"Pokazuj zawartość pliku XML po utworzeniu"};
inline constexpr ExportOption asksForFile = {
    u"SaveDialog_XML", u"TMI_SelectNameXML",
    u"Możliwość wyboru lokalizacji i nazwy dla utworzonego pliku XML"};
inline constexpr ExportOption namesObligor = {
    u"AddImieNazw_XML", u"TMI_AddImieNazwXML",
    u"Dodaj do nazwy pliku .XML Imię i Nazwisko (Nazwę) zobowiązanego"};
inline constexpr ExportOption exportOptions[] = {showsFile, asksForFile, namesObligor};

/// They are on until the user switches them off.
inline bool isExportOptionOn(const TRegistryVELT &settings, const ExportOption &option)
{
    return settings.ReadBoolValue(exportOptionsKey, option.name.toString()).value_or(true);
}
