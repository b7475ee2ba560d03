// Papers that no longer say what the document owes: commands that show, print or issue one tell it
// first.
#pragma once

#include "attachments/issued_papers.h"
#include "attachments/whole_document.h"

class ReceivablesWindow;

/// As changedAmounts tells them. A text that is no value was taken for nothing: then only its cell,
/// to which the user is led, can be told.
QStringList changesOf(const _TW1 &title, ReceivablesWindow &window);
QStringList changesOf(const _TYT &title, ReceivablesWindow &window);

/// What the user is told of amounts that have changed.
QString changedText(const QStringList &changes);

// Before the paper of the document is shown or printed. Nothing while it fits.
void tellChangesOfReminder(ReceivablesWindow &window);
void tellChangesOfSchedule(ReceivablesWindow &window);
void tellChangesOfDecision(ReceivablesWindow &window);

/// Letters and titles keep the name, address and PESEL number that the debtor had on their day.
/// Whoever changes them learns which ones he has to put right himself.
void tellPapersOfDebtor(const _Plt &before, ReceivablesWindow &window);
