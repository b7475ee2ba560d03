#include "attachments/windows/attachment_dialogs.h"

#include "attachments/liability_decision.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "parties/debtor.h"
#include "titles/title_checks.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

#include <QPushButton>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
struct Form {
    QStringView fields;
    int width;
    QString caption;
};

/// Lets some fields of a set be typed. They change only when the dialog is accepted.
bool edit(_TSetP &whole, const Form &form, const WindowServices &services, QWidget *owner,
          const std::function<void(TFRPAR1 &)> &prepare = {})
{
    _TSetP fields = whole.MakeSubSet(form.fields);
    whole.LoadSubSet(fields);
    TFRPAR1 dialog(fields, form.width, form.caption, services, owner);
    dialog.ButPomoc->hide();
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
                       u"Parametry tworzenia załącznika do decyzji ustalającej zobowiązanie"_s};
    if (!edit(fields, form, services, owner))
        return false;
    fromRecord(fields, decision);
    return true;
}

/// Whoever signs the letter knows what else the debtor owes. It is told where he types its number,
/// since a question that comes with each letter is soon answered unread.
static QString leftOutText(const std::vector<NotDemanded> &rows)
{
    if (rows.empty())
        return {};
    constexpr size_t shown = 4;
    QString text;
    double sum = 0;
    for (size_t i = 0; i < rows.size(); ++i) {
        sum += rows[i].amount;
        if (i < shown)
            text += u"\n%1 zł  %2"_s.arg(FormatKwota12(rows[i].amount), rows[i].description);
    }
    if (rows.size() > shown)
        text += u"\n... (razem pozycji: %1)"_s.arg(rows.size());
    return u"Do zapłaty jest także %1 zł, których to pismo nie obejmuje:"_s.arg(
               amountInText(RoundKwota(sum))) +
           text;
}

std::optional<ReminderRow> EditParams(ReminderKind kind, const ReminderOffer &offer,
                                      const _Plt &debtor, const _DecUZ &decision,
                                      const WindowServices &services, QWidget *owner)
{
    _TSetP fields = reminderFields();
    fields.SetTextByName(u"Dluz", debtor.GetName());
    fields.SetTextByName(u"Adr1", debtor.GetStreetLine());
    fields.SetTextByName(u"Adr2", debtor.GetCityLine());
    fields.SetTextByName(u"Pesel", debtor.GetPesel());
    const int dateField = fields.FindField(u"dtUPO");
    fields.SetDate(dateField, offer.date);
    fields.SetOptions(dateField, TextOption::NP); // without it there is no reminder

    Form form = {u"Dluz Adr1 Adr2 Pesel NrUPO dtUPO RodzN", 540,
                 u"Parametry tworzenia wezwania do zapłaty."_s};
    if (kind == ReminderKind::Reminder) {
        form.fields = u"Dluz Adr1 Adr2 Pesel NrDecUZ DtDecUZ NrUPO dtUPO KU RodzN";
        form.caption = u"Parametry tworzenia upomnienia."_s;
        fields.SetReal(fields.FindField(u"KU"), statutoryReminderCosts(offer.date));
        fields.SetTextByName(u"RodzN", offer.RodzN);
        if (decision.HasDecision()) {
            fields.SetTextByName(u"NrDecUZ", decision.NrDecUZ);
            fields.SetDate(fields.FindField(u"DtDecUZ"), decision.DtDecUZ);
        }
    }
    // The letter names its date as the one on which its interest was charged.
    const auto placeOf = [&](QStringView name) {
        return int(tokens(form.fields).indexOf(name)) + 1;
    };
    const int typedDate = placeOf(u"dtUPO");
    const int number = placeOf(u"NrUPO");
    const bool isDebtorKnown = std::ranges::all_of(
        std::initializer_list<QStringView>{u"Dluz", u"Adr1", u"Adr2"},
        [&](QStringView name) { return fields.HasText(fields.FindField(name)); });
    const auto prepare = [&](TFRPAR1 &dialog) {
        const QString told = paragraphs({offer.warning, leftOutText(offer.leftOut)});
        if (!told.isEmpty())
            dialog.SetHeader(told);
        if (isDebtorKnown) // then the number is typed, and must not replace his name
            dialog.FirstFocus = number;
        dialog.Panel->OnRecordCheck = [&, date = offer.date](_TRPar &panel) -> FieldVerdict {
            if (TextToDate(panel.GetFieldText(typedDate)) == date)
                return 0;
            dialog.StatusLine->ShowError(0, u"Data pisma musi być datą rozliczenia: "_s +
                                                DateToText(date));
            return {FieldVerdict::AlreadyTold, typedDate};
        };
    };
    if (!edit(fields, form, services, owner, prepare))
        return {};
    return reminderRowFromRecord(fields);
}

bool ConfirmDelivery(_UPO &reminder, const WindowServices &services, QWidget *owner)
{
    const PackedDate sent = reminder.CalcSummary().date;
    _TSetP fields = reminderFields();
    const int delivered = fields.FindField(u"dtPUPO");
    const Form form = {u"dtPUPO", 450, u" Potwierdzenie doręczenia upomnienia."_s};
    const auto prepare = [&](TFRPAR1 &dialog) {
        dialog.SetHeader(u"Upomnienie wystawiono: "_s + DateToText(sent));
        dialog.Panel->OnRecordCheck = [&](_TRPar &panel) -> FieldVerdict {
            const PackedDate date = TextToDate(panel.GetFieldText(1));
            const QString fault =
                date < sent ? u"Data doręczenia powinna być późniejsza niż data upomnienia."_s
                            : deliveryFault(date, services.calendar.today());
            if (fault.isEmpty())
                return 0;
            dialog.StatusLine->ShowError(0, fault);
            return {FieldVerdict::AlreadyTold, 1};
        };
    };
    if (!edit(fields, form, services, owner, prepare))
        return false;
    reminder.setDeliveryDate(fields.GetDate(delivered));
    return true;
}
