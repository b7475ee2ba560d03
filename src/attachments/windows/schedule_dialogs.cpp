#include "attachments/windows/schedule_dialogs.h"

#include "attachments/liability_decision.h"
#include "attachments/reminder_costs.h"
#include "attachments/schedule_document.h"
#include "attachments/windows/schedule_help.h"
#include "core/calendar.h"
#include "printouts/windows/schedule_report.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

using namespace Qt::StringLiterals;

// --- A schedule for a document

static bool isWanted(const _HR &schedule, const QString &documentName, const QString &caption,
                     const ScheduleOwner &owner)
{
    return schedule.HasRows() &&
           owner.services.prompter.MsgBoxYesNo(
               u"Czy utworzony HARMONOGRAM dołączyć do dokumentu:"_s, documentName + u'?', caption);
}

std::optional<_HR> offerSchedule(const ScheduledDebt &debt, const QString &documentName,
                                 const ScheduleOwner &owner)
{
    _HR schedule;
    TypedTerms typed{termsFor(debt.document)};
    takeDebt(typed.terms, debt);
    do {
        if (!MakeSchedule(schedule, typed, debt, {}, owner))
            return {};
    } while (!isWanted(schedule, documentName, u"Harmonogram spłaty"_s, owner));
    return schedule;
}

std::optional<_HR> offerCorrectedSchedule(const _HR &current, const RnDocument &instalments,
                                          const ScheduledDebt &debt, const QString &documentName,
                                          const ScheduleOwner &owner)
{
    _HR schedule;
    schedule.CopyHeader(current);
    TypedTerms typed{KorSchedulePresets(instalments)};
    typed.terms.typHR = current.terms.typHR;
    takeDebt(typed.terms, debt);
    do {
        if (!MakeKorSchedule(schedule, typed, instalments, debt, owner))
            return {};
    } while (!isWanted(schedule, documentName, u"Harmonogram spłat"_s, owner));
    return schedule;
}

// --- One schedule

bool MakeSchedule(_HR &schedule, TypedTerms &typed, const ScheduledDebt &debt,
                  const QString &interestName, const ScheduleOwner &owner)
{
    const ScheduleQuestion form = {u"Harmonogram spłaty zadłużenia."_s,
                                   u"Parametry tworzenia harmonogramu."_s, newScheduleHelp(), true};
    if (!ScheduleTermsDialog(form, typed, debt, owner.services, owner.window).exec())
        return false;

    schedule.Clear();
    schedule.terms = typed.terms;
    schedule.DtHR = typed.terms.DtPSZ;
    makeInstalments(schedule, debt, owner.services.calendar);
    ShowText(schedule,
             {.interestName = interestName, .areOtherCosts = hasOtherCosts(debt.document)},
             owner.services, owner.window);
    return true;
}

bool MakeKorSchedule(_HR &schedule, TypedTerms &typed, const RnDocument &instalments,
                     const ScheduledDebt &debt, const ScheduleOwner &owner)
{
    schedule.NextNumber(owner.services.calendar.today());
    const ScheduleQuestion form = {u"Nowy harmonogram spłaty zadłużenia."_s,
                                   u"Parametry nowego harmonogramu Nr %1"_s.arg(schedule.NrHR),
                                   correctedScheduleHelp(), false};
    if (!ScheduleTermsDialog(form, typed, debt, owner.services, owner.window).exec())
        return false;
    schedule.terms = typed.terms;
    makeInstalments(schedule, debt, instalmentDates(instalments));
    ShowText(schedule, {.areOtherCosts = hasOtherCosts(debt.document)}, owner.services,
             owner.window);
    return true;
}

// --- The decision

static InstalmentDecision decisionOf(const _TSetP &fields)
{
    const auto text = [&](QStringView name) { return fields.GetText(fields.FindField(name)); };
    const auto date = [&](QStringView name) { return fields.GetDate(fields.FindField(name)); };
    return {text(u"NrDecUZ"), date(u"DtDecUZ"), text(u"NrWnHR"),
            date(u"DtWnHR"),  text(u"NrDecHR"), date(u"DtDecHR")};
}

static FieldVerdict CheckDecision(const _TSetP &fields, PackedDate start, _TKomLineGOX &status)
{
    const auto refuse = [&](const QString &message, QStringView field) -> FieldVerdict {
        status.ShowError(0, message);
        return {FieldVerdict::AlreadyTold, fields.FindField(field)};
    };
    const InstalmentDecision decision = decisionOf(fields);
    if (start != 0 && decision.DtWnHR != start && decision.DtDecHR != start)
        return refuse(u"Data wniosku lub data DECYZJI powinna być zgodna z datą pocz.okresu "
                      "ratalnego"_s,
                      u"DtWnHR");
    if (decision.DtDecHR < decision.DtWnHR)
        return refuse(u"Data wniosku powinna być wcześniejsza niż data \"decyzji-na raty\" "_s,
                      u"DtWnHR");
    if (decision.DtDecHR < decision.DtDecUZ)
        return refuse(u"Data \"decyzji-raty\" powinna być późniejsza niż data dec.ustalającej."_s,
                      u"DtDecHR");
    return 0;
}

bool MakeDecision(_HR &schedule, const _DecUZ &liability, const ScheduleOwner &owner)
{
    _TSetP fields = scheduleFields().MakeSubSet(u"NrWnHR DtWnHR NrDecHR DtDecHR NrDecUZ DtDecUZ");
    // Declared taxes and rents have none.
    fields.ClearOptions(fields.FindField(u"DtDecUZ"), TextOption::NP);
    if (liability.HasDecision()) {
        fields.SetTextByName(u"NrDecUZ", liability.NrDecUZ);
        fields.SetDate(fields.FindField(u"DtDecUZ"), liability.DtDecUZ);
    }
    TFRPAR1 dialog(fields, 740, u"Decyzja - Rozłożenie spłaty zadłużenia na raty."_s,
                   owner.services, owner.window);
    dialog.SetHeader(u"Okres spłaty: "_s + schedule.GetPeriodText());
    for (const QString &line : instalmentDecisionHelp())
        dialog.Help.AddText(line);
    dialog.Panel->AlignColumn(2);
    dialog.FirstFocus = fields.FindField(u"DtWnHR");
    dialog.Panel->OnRecordCheck = [&](_TRPar &) {
        return CheckDecision(fields, schedule.terms.DtPSZ, *dialog.StatusLine);
    };
    if (dialog.exec() != QDialog::Accepted)
        return false;
    schedule.decision = decisionOf(fields);
    return true;
}
