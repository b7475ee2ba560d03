// The program's names, its version and its date: every caption, footer and file takes them from
// here.
#pragma once

#include "core/dates.h"

#include <QDateTime>
#include <QString>
#include <QStringList>

class Calendar;

/// "Kalkulator VELT"
QString programTitle();
/// "VELT Zudivazaro razaduzav * wersja 7.5 * 2025.05.08", the line under printouts.
QString programLine();
/// " * wersja 7.5 * 2025.05.08", which follows the names of windows.
QString programVersionMark();
/// "7.5.455"; with the date "7.5.455 (2025.05.08)".
QString ProgramVersionText(bool withDate = false);
/// The date of this version.
PackedDate programDate();

/// Where users write for help, and the program's web page; empty while there is none.
QString supportAddress();
QString homePage();
/// Where codes of legal bases for electronic titles are searched; empty while there is none.
QString legalBasisPage();

/// Today as it follows the program line: " /2025.05.08/".
QString TodayStamp(const Calendar &calendar);

/// "2025.05.08", with the time "2025.05.08 - 09:30:00"; "????.??.??" for a file without a time.
QString FileTimeText(const QDateTime &time, bool withTime);

/// True when the program was started with "-TRACE": it then tells each step of its start.
bool isTracing(const QStringList &arguments);
