// Templates of titles: the authority, the legal bases and whatever else repeats from one title to
// the next, each in a small file. All versions of the form share one folder of them.
#pragma once

#include "titles/title_version.h"

#include <QStringList>

inline constexpr char16_t titleTemplateEnding[] = u".twz";

/// What a template of that version keeps.
_TSetP titleTemplate(const TitleVersion &version);

/// The names of those in the folder, in capitals, without their ending.
QStringList titleTemplateNames(const QString &folder);

/// Gives the text of one option to a title, but none that is empty, and no date: not for a date
/// either.
void takeFromTemplate(_TSetP &fields, const _TSetP &values, const TemplateOption &option);
