// Letters name who writes them and to whom. Commands that issue one ask here first whether both are
// known.
#pragma once

#include <QString>

class ReceivablesWindow;

/// Tells which is missing and lets the user type it at once. False when he would rather not issue
/// the letter.
bool hasLetterParties(ReceivablesWindow &window, const QString &caption);
