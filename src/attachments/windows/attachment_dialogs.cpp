#include "attachments/windows/attachment_dialogs.h"

#include "attachments/whole_document.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

#include <QPushButton>

using namespace Qt::StringLiterals;

namespace
{
struct Form {
    QStringView fields;
    int width;
    QString caption;
    QStringView typedFirst; ///< whoever types a letter's number must not replace an address
};

/// Lets some fields of a set be typed. They change only when the dialog is accepted.
bool edit(_TSetP &whole, const Form &form, const WindowServices &services, QWidget *owner,
          const std::function<void(TFRPAR1 &)> &prepare = {})
{
    _TSetP fields = whole.MakeSubSet(form.fields);
    whole.LoadSubSet(fields);
    TFRPAR1 dialog(fields, form.width, form.caption, services, owner);
    dialog.ButPomoc->hide();
    dialog.FirstFocus = fields.FindField(form.typedFirst);
    if (prepare)
        prepare(dialog);
    if (dialog.exec() != QDialog::Accepted)
        return false;
    fields.StoreToLinked(whole);
    return true;
}
} // namespace

bool EditParams(_DecUZ &decision, PackedDate date, const WindowServices &services, QWidget *owner)
{
    _TSetP fields = decisionFields();
    const int dateField = fields.FindField(u"DtDecUZ");
    fields.SetDate(dateField, date);
    fields.SetOptions(dateField, TextOption::NP); // without it there is no decision
    const Form form = {u"NrDecUZ DtDecUZ DtWDecUZ", 440,
                       u"Parametry tworzenia załącznika do decyzji ustalającej zobowiązanie"_s,
                       u"NrDecUZ"};
    if (!edit(fields, form, services, owner))
        return false;
    fromRecord(fields, decision);
    return true;
}

std::optional<ReminderRow> EditParams(ReminderKind kind, PackedDate date,
                                      const QString &receivables, const _DokRN1 &document,
                                      const WindowServices &services, QWidget *owner)
{
    const _Plt &debtor = document.debtor;
    _TSetP fields = reminderFields();
    fields.SetTextByName(u"Dluz", debtor.GetName());
    fields.SetTextByName(u"Adr1", debtor.GetStreetLine());
    fields.SetTextByName(u"Adr2", debtor.GetCityLine());
    fields.SetTextByName(u"Pesel", debtor.GetPesel());
    const int dateField = fields.FindField(u"dtUPO");
    fields.SetDate(dateField, date);
    fields.SetOptions(dateField, TextOption::NP); // without it there is no reminder

    Form form = {u"Dluz Adr1 Adr2 Pesel NrUPO dtUPO RodzN", 540,
                 u"Parametry tworzenia wezwania do zapłaty."_s, u"NrUPO"};
    if (kind == ReminderKind::Reminder) {
        form.fields = u"Dluz Adr1 Adr2 Pesel NrDecUZ DtDecUZ NrUPO dtUPO KU RodzN";
        form.caption = u"Parametry tworzenia upomnienia."_s;
        fields.SetReal(fields.FindField(u"KU"), statutoryReminderCosts(date));
        fields.SetTextByName(u"RodzN", receivables);
        if (const _DecUZ &decision = document.decision; decision.HasDecision()) {
            fields.SetTextByName(u"NrDecUZ", decision.NrDecUZ);
            fields.SetDate(fields.FindField(u"DtDecUZ"), decision.DtDecUZ);
        }
    }
    if (!edit(fields, form, services, owner))
        return {};
    return reminderRowFromRecord(fields);
}

bool ConfirmDelivery(_UPO &reminder, const WindowServices &services, QWidget *owner)
{
    const PackedDate sent = reminder.CalcSummary().date;
    _TSetP fields = reminderFields();
    const int delivered = fields.FindField(u"dtPUPO");
    const Form form = {u"dtPUPO", 450, u" Potwierdzenie doręczenia upomnienia."_s, u"dtPUPO"};
    const auto prepare = [&](TFRPAR1 &dialog) {
        dialog.SetHeader(u"Upomnienie wystawiono: "_s + DateToText(sent));
        dialog.Panel->OnRecordCheck = [&](_TRPar &panel) -> FieldVerdict {
            if (TextToDate(panel.GetFieldText(1)) >= sent)
                return 0;
            dialog.StatusLine->ShowError(
                0, u"Data doręczenia powinna być późniejsza niż data upomnienia."_s);
            return {FieldVerdict::AlreadyTold, 1};
        };
    };
    if (!edit(fields, form, services, owner, prepare))
        return false;
    reminder.setDeliveryDate(fields.GetDate(delivered));
    return true;
}
