// Letters name who writes them and to whom, and some also where to pay. Commands that issue one ask
// here first whether all is known.
#pragma once

#include <QString>

class ReceivablesWindow;

/// What a letter names besides its writer and the debtor.
struct LetterNeeds {
    bool creditor = false; ///< as titles and reminders name him
    bool bankAccount = false;
};

/// Tells what is missing and lets the user type it at once. False when he would rather not issue
/// the letter.
bool hasLetterParties(ReceivablesWindow &window, const QString &caption,
                      const LetterNeeds &needs = {});
