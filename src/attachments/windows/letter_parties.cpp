#include "attachments/windows/letter_parties.h"

#include "parties/title_creditor.h"
#include "platform/program_params.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/prompter.h"

#include <QAction>

using namespace Qt::StringLiterals;

/// Without a name the stamp has only the lines for a town and a street.
static bool hasStamp(const TParametryAP &printouts)
{
    const QStringList &lines = printouts.UserStampLines;
    return !lines.value(0).trimmed().isEmpty() || !lines.value(1).trimmed().isEmpty();
}

static bool hasCreditor(const TPathVELT &dataPath)
{
    return !titleCreditor(dataPath).data.value(u"NazW1").isEmpty();
}

bool hasLetterParties(ReceivablesWindow &window, const QString &caption, const LetterNeeds &needs)
{
    const WindowServices services = window.services();
    // Who is in a damaged file isn't missing.
    if (needs.creditor &&
        !services.prompter.ReportIOError(titleCreditor(services.dataPath).problem))
        return false;
    const auto editUserData = [&] {
        if (services.editUserData)
            services.editUserData(&window);
    };
    const struct {
        QString missing;
        std::function<bool()> isThere;
        std::function<void()> type;
    } parties[] = {
        {u"Brak danych użytkownika programu (pieczątki wystawcy)."_s,
         [&] { return hasStamp(services.printouts); }, editUserData},
        {u"Brak danych zobowiązanego."_s, [&] { return window.attachments().debtor.HasData(); },
         [&] { window.commands()[u"AcPlt"_s]->trigger(); }},
        {u"Brak oznaczenia wierzyciela."_s,
         [&] { return !needs.creditor || hasCreditor(services.dataPath); },
         [&] { window.commands()[u"TMIWierzycielTW"_s]->trigger(); }},
        {u"Brak rachunku bankowego, na który należy wpłacać."_s,
         [&] { return !needs.bankAccount || !services.printouts.UserAccount.GetIBAN().isEmpty(); },
         editUserData},
    };
    enum { Type = 1, GoOn };
    for (const auto &[missing, isThere, type] : parties) {
        while (!isThere()) {
            const int answer = services.prompter.MessQuestAskOwned(&window, missing, caption,
                                                                   u"Wprowadź dane|Pomiń|Anuluj"_s,
                                                                   Type, MessageIcon::Warning);
            if (answer == GoOn)
                break;
            if (answer != Type)
                return false;
            type();
        }
    }
    return true;
}
