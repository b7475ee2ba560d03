// What every command asks that makes or corrects a paper out of a settled document, and what its
// user is told of the payments.
#pragma once

#include "core/dates.h"

#include <QStringList>

class ReceivablesWindow;
struct Settlement;
struct _DokRN1;

/// False when there is no settlement that is up to date, which is told, or when the user doesn't
/// want to go on without the rows that are marked "#".
bool CanMakeAttachment(ReceivablesWindow &window);

/// Tells of money that has paid instalments and no debt; empty without any.
QString paidOnlyOnInstalments(const _DokRN1 &document, PackedDate until);
/// Payments that the settlement doesn't count, and those that it counts though they are only
/// planned: a paper that demands the rest asks for too much, or too little.
QStringList doubtfulPayments(ReceivablesWindow &window, const Settlement &settlement);
