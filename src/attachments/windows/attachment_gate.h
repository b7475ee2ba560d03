// What every command asks that makes or corrects a paper out of a settled document.
#pragma once

#include "core/dates.h"

#include <QStringList>

class ReceivablesWindow;
struct Settlement;
struct _DokRN1;

/// Tells of money that has paid instalments and no debt; empty without any.
QString paidOnlyOnInstalments(const _DokRN1 &document, PackedDate until);
/// Tells of instalments that were entered as planned and count as if somebody had paid them; empty
/// without any.
QString paidInPlanOnly(const Settlement &settlement);
/// The rows, tables and overpayments that a paper made from the settlement would leave out.
QStringList leftOut(ReceivablesWindow &window, const Settlement &settlement);

/// False when there is no settlement that is up to date, which is told, or when the user doesn't
/// want to go on without what it leaves out, or with a day that is still to come.
bool CanMakeAttachment(ReceivablesWindow &window);
/// The same for a schedule, which may begin on any day. Another settlement may go into it, too.
bool CanMakeSchedule(ReceivablesWindow &window, const Settlement *other = nullptr);
/// For a title whose receivables are typed: only its day is that of the document.
bool isDayWanted(ReceivablesWindow &window);
