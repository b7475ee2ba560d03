#include "attachments/windows/changed_papers.h"

#include "attachments/title_lacks.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

QString changedText(const QStringList &changes, ReceivablesWindow &window)
{
    if (changes.isEmpty())
        return {};
    return window.typedDocument()
               ? u"Od sporządzenia pisma zmieniły się należności:\n- "_s + changes.join(u"\n- "_s)
               : u"Nie można sprawdzić kwot: popraw najpierw dane dokumentu, "
                 "których nie można odczytać"_s;
}

static QString howToRenewReminder(ReceivablesWindow &window)
{
    const auto name = [&](const QString &command) { return window.commands()[command]->text(); };
    return u"\n\nAby wystawić nowe pismo, wpisz jego datę w polu \"Rozliczenie na\"\n"
           "i wykonaj \"Oblicz\", \"%1\" i \"%2\"."_s.arg(name(u"AcDelUpo"_s), name(u"ACMkUPO"_s));
}

/// A slip was mended again, or the paper was corrected first.
static bool names(const _UPO &reminder, const _Plt &debtor)
{
    const ReminderRow &row = reminder.rows.front();
    return debtor.isAddressedAs(row.Dluz + row.Adr2 + row.Adr1) && row.Pesel == debtor.GetPesel();
}

static bool names(const _TW1 &title, const _Plt &debtor)
{
    return debtor.isAddressedAs(obligorOf(title).GetNameAddressLine()) &&
           title.value(u"pesel") == debtor.peselDigits();
}

void tellPapersOfDebtor(const _Plt &before, ReceivablesWindow &window)
{
    const _DokRN1 &document = window.attachments();
    const QString pesel = before.GetPesel(); // often typed later, which corrects nothing
    const bool isSameNumber = pesel.isEmpty() || pesel == document.debtor.GetPesel();
    if (!before.HasData() ||
        (isSameNumber && document.debtor.isAddressedAs(before.GetNameAddressLine())))
        return;
    const QString correctable = u" - dane można poprawić w oknie tytułu"_s;
    QStringList papers;
    QString advice;
    // One that was delivered stays what the debtor has in hand.
    if (const _UPO &reminder = document.reminder;
        reminder.HasReminder() && !reminder.IsDelivered() && !names(reminder, document.debtor)) {
        papers += reminder.GetTitle();
        advice = howToRenewReminder(window);
    }
    if (document.title.HasTitle() && !document.title.status.IsSent())
        papers += document.title.GetTitle() + correctable;
    for (const _TW1 &title : document.titles) {
        if (isReplaced(title, document.titles) || names(title, document.debtor))
            continue;
        if (!isSent(title, document))
            papers += title.GetListLabel() + correctable;
        else if (&title == document.titles.LastMainTitle())
            papers += title.GetListLabel() + u" - wysłany; zmieniony tytuł powtórzy jego dane"_s;
    }
    if (!papers.isEmpty())
        window.services().prompter.MsgBoxWarning(
            u"Zmiana danych zobowiązanego nie obejmuje pism, które już powstały:\n- "_s +
                papers.join(u"\n- "_s) + advice,
            {}, u"Dane zobowiązanego"_s);
}
