// Texts that go on from one field of a form into the next: a legal basis, the name of a creditor.
#pragma once

#include "core/field_set.h"

#include <QStringList>

/// Puts lines of text into the fields of those names. Lines that fit stay as they are; where one is
/// too long, the text runs on through all fields. It is broken at blanks alone, so that whoever
/// joins the fields has the text again.
void setRunningText(_TSetP &fields, QStringView names, const QStringList &lines);
