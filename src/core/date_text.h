// Dates and times in records and as texts, and the short forms in which they are typed: "15",
// "3.15", "x+5", "r". The table of value types calls this.
#pragma once

#include "core/value_types.h"

/// Value types DT and DTW (PackedDate), DTL and DTLW (DateRec). What depends on today is refused
/// without a calendar. The error is the position of the last character read between two numbers.
int parseDate(ValueFormat format, QByteArrayView text, char *value, const Calendar *calendar);
/// Three numbers, of which the first as well as the last can be the year. A field that has no room
/// for four digits of it takes them as they come.
bool isYearInDoubt(ValueFormat format, QByteArrayView text, const Calendar &calendar);
/// Numbers with one of "-./, " between them, and nothing more; or a text that depends on today.
bool isPlainDate(QByteArrayView text);
void formatDate(ValueFormat format, const char *value, ShortText &text);

/// Value type TM, "hh:mm:ss"; "x" is the time of day.
int parseTime(ValueFormat format, QByteArrayView text, char *value, const Calendar *calendar);
void formatTime(ValueFormat format, const char *value, ShortText &text);
