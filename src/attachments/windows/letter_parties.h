// Letters name who writes them and to whom, and some also where to pay. What isn't known is blank.
#pragma once

#include <QString>

struct WindowServices;

/// What a letter names besides its writer and the debtor.
struct LetterNeeds {
    bool creditor = false; ///< as titles and reminders name him
    bool bankAccount = false;
};

/// Names what is blank on a letter to the debtor of that name; empty when nothing is. It is told
/// first: what else there is to say of a letter may be longer than a line.
QString missingParties(const WindowServices &services, const QString &debtor,
                       const LetterNeeds &needs = {});
