#include "attachments/windows/letter_parties.h"

#include "parties/title_creditor.h"
#include "platform/program_params.h"
#include "toolkit/window_services.h"

#include <QStringList>

using namespace Qt::StringLiterals;

/// Without a name the stamp has only the lines for a town and a street.
static bool hasStamp(const TParametryAP &printouts)
{
    const QStringList &lines = printouts.UserStampLines;
    return !lines.value(0).trimmed().isEmpty() || !lines.value(1).trimmed().isEmpty();
}

QString missingParties(const WindowServices &services, const QString &debtor,
                       const LetterNeeds &needs)
{
    QStringList missing;
    if (!hasStamp(services.printouts))
        missing += u"pieczątki wystawcy"_s;
    if (needs.bankAccount && services.printouts.UserAccount.GetIBAN().isEmpty())
        missing += u"rachunku bankowego"_s;
    if (debtor.trimmed().isEmpty())
        missing += u"danych zobowiązanego"_s;
    if (needs.creditor && titleCreditor(services.dataPath).data.value(u"NazW1").isEmpty())
        missing += u"oznaczenia wierzyciela"_s;
    return missing.isEmpty() ? QString() : u"Na piśmie brakuje: "_s + missing.join(u", ");
}
