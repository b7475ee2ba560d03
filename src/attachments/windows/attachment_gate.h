// What every command asks that makes or corrects a paper out of a settled document, and what its
// user is told of the payments.
#pragma once

#include <QStringList>

class ReceivablesWindow;
struct Settlement;

/// False when there is no settlement that is up to date, which is told, or when the user doesn't
/// want to go on without the rows that are marked "#".
bool CanMakeAttachment(ReceivablesWindow &window);

/// The costs of a delivered reminder come into the table of receivables, which is told. False when
/// nothing was missing. Documents of earlier versions lack them until a paper demands them: whoever
/// pays it would have paid too much.
bool enterCosts(ReceivablesWindow &window);

/// Payments that the settlement doesn't count, and those that it counts though they are only
/// planned: a paper that demands the rest asks for too much, or too little.
QStringList doubtfulPayments(ReceivablesWindow &window, const Settlement &settlement);
