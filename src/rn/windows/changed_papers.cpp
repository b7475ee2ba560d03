#include "rn/windows/changed_papers.h"

#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

_DokRN1 countedDocument(ReceivablesWindow &window)
{
    _DokRN1 document = window.document();
    if (!window.form().TabW().takesPart())
        document.shown().payments.clear();
    return document;
}

QString changedText(const QStringList &changes)
{
    return u"Sprawdź kwoty, należności dokumentu zmieniły się:\n- "_s + changes.join(u"\n- "_s);
}

static void tell(const QStringList &changes, const QString &paper, ReceivablesWindow &window)
{
    if (!changes.isEmpty())
        window.services().prompter.MsgBoxWarning(changedText(changes), {}, paper);
}

void tellChangesOfReminder(ReceivablesWindow &window)
{
    const _DokRN1 document = countedDocument(window);
    tell(changedAmounts(document, document.reminder, window.tables()), document.reminder.GetTitle(),
         window);
}

void tellChangesOfSchedule(ReceivablesWindow &window)
{
    const _DokRN1 document = countedDocument(window);
    tell(changedAmounts(document, document.schedule, window.tables()),
         u"Harmonogram spłaty w ratach"_s, window);
}
