#include "attachments/windows/attachment_command_state.h"

#include "attachments/whole_document.h"
#include "rn/windows/rn_command_state.h"

using namespace Qt::StringLiterals;

namespace
{
class Rules
{
public:
    explicit Rules(const RnSituation &situation)
        : is_(situation)
        , document_(situation.document)
    {
    }

    CommandStates states()
    {
        reminder();
        decision();
        schedule();
        instalmentDecision();
        titles();
        publicLaw();
        return std::move(states_);
    }

private:
    void enable(bool isEnabled, std::initializer_list<QString> names)
    {
        for (const QString &name : names)
            states_[name].isEnabled = isEnabled;
    }
    /// Attachments are shown by buttons that are there when they are.
    void attached(const QString &name, bool isThere) { states_[name] = {isThere, isThere}; }
    void name(const QString &command, const QString &text) { states_[command].text = text; }

    void reminder()
    {
        const _UPO &reminder = document_.reminder;
        const bool isThere = reminder.HasReminder();
        const bool isDelivered = isThere && reminder.IsDelivered();
        attached(u"TBtnUPO"_s, isThere);
        enable(!isThere, {u"ACMkUPO"_s});
        const bool isDemand = is_.code.funds == FundMode::CP;
        if (isDemand)
            nameDemand();
        enable(isThere, {u"AcDelUpo"_s, u"ACDispUPO"_s, u"AcPrintUPO"_s});
        enable(isThere && !isDelivered, {u"AcPotwUPO"_s});
        enable(isDelivered, {u"AcDelPotwUPO"_s});
        const _UPO::Summary summary = reminder.CalcSummary();
        QString text = (isDemand ? u"WEZWANIE DO ZAPŁATY   "_s : u"UPOMNIENIE   "_s) +
                       DateToText(summary.date);
        if (isDelivered)
            text += u"  Potw.: "_s + DateToText(summary.deliveryDate);
        name(u"TMIUpo"_s, text);
    }

    /// In civil law the letter is no reminder.
    void nameDemand()
    {
        name(u"TBtnUPO"_s, u"Wezwanie do zapłaty"_s);
        name(u"ACMkUPO"_s, u"Utwórz wezwanie do zaplaty"_s);
        name(u"ACDispUPO"_s, u"Pokaż wezwanie do zapłaty"_s);
        name(u"AcPrintUPO"_s, u"Drukuj wezwanie do zapłaty"_s);
        name(u"AcPotwUPO"_s, u"Potwierdź doręczenie wezwania"_s);
        name(u"AcDelPotwUPO"_s, u"Wycofaj potwierdzenie doręczenia wezwania"_s);
        name(u"AcDelUpo"_s, u"Usuń wezwanie do zapłaty"_s);
    }

    void decision()
    {
        const bool isThere = document_.decision.HasDecision();
        for (const QString &note : {u"TmiDispNODS"_s, u"TmiPrintNODS"_s})
            states_[note].isVisible = is_.hasNotes;
        // Civil law knows no such decision; there the button shows the note.
        const bool isCivil = is_.code.funds == FundMode::CP;
        attached(u"TBtnDec"_s, isCivil || isThere);
        name(u"TBtnDec"_s, isCivil ? u"Nota odsetkowa"_s : QString());
        enable(!isThere && !is_.code.schedule, {u"AcMkDUZ"_s}); // instalments have no statement
        enable(isThere, {u"AcDispDecUZ"_s, u"AcPrintDecUZ"_s, u"AcDelDecUZ"_s});
        name(u"TMIDecUZ"_s, is_.decision + u"   "_s + DateToText(document_.decision.DtDecUZ));
    }

    /// A schedule is its table and the document with its instalments; one without the other is
    /// incomplete.
    void schedule()
    {
        const bool hasRows = document_.schedule.HasRows();
        const bool hasInstalments = HasData(document_.instalments);
        const bool isThere = hasRows || hasInstalments;
        const bool isComplete = hasRows == hasInstalments;
        const bool isShown = is_.code.schedule;
        attached(u"TBtnHR"_s, hasRows || isShown); // its menu is the only one by then
        states_[u"TMIHRNonComplet"_s] = {false, !isComplete};
        enable(!isThere && !isShown, {u"AcMkHR"_s});
        enable(isThere || isShown, {u"AcDelHR"_s, u"TMIInsWplHR"_s});
        enable(hasRows, {u"AcDispHR"_s});
        enable(hasRows || isShown, {u"AcKorHR"_s}); // also of instalments that were typed
        enable(isThere && isComplete, {u"AcPrintHR"_s});
        enable(hasInstalments && !isShown, {u"AcEditHR"_s});
        const QString period = document_.schedule.GetPeriodText();
        name(u"TMIRaty"_s, hasRows && !period.isEmpty() ? u"HARMONOGRAM spłaty: (%1)"_s.arg(period)
                                                        : u"HARMONOGRAM spłaty zadłużenia "_s);
        enable(hasRows && isComplete, {u"TMiDecHR"_s});
    }

    void instalmentDecision()
    {
        const _HR &schedule = document_.schedule;
        const bool isThere = schedule.HasDecHR();
        enable(!isThere, {u"AcMkDecHR"_s});
        enable(isThere, {u"AcDelDecHR"_s, u"AcEditDecHR"_s});
        name(u"TMiDecHR"_s, u"Decyzja rozłożenia spłaty zadłużenia na raty: "_s +
                                DateToText(schedule.decision.DtDecHR));
    }

    void titles()
    {
        const bool isThere = document_.title.HasTitle();
        enable(!isThere, {u"AcMkTYT"_s});
        enable(isThere, {u"AcDelTyt"_s, u"AcAktTYT"_s});

        const _TW1 *current = document_.titles.LastMainTitle();
        const bool isIssued = current && current->IsDated();
        const QString label = isIssued ? current->GetListLabel() : QString();
        attached(u"TBtnTyt"_s, isIssued || isThere);
        states_[u"AcMkTW1V7"_s] = {true, !isIssued};
        states_[u"TMITW1Br"_s] = {isIssued, isIssued, label};
        enable(isIssued, {u"AcAktTW1"_s, u"AcDelTW1"_s});
        name(u"AcDelTW1"_s, isIssued ? u"Usuń tytuł: "_s + label : QString());
        const bool isApproved = isIssued && current->IsApproved();
        enable(isIssued && !isApproved && !current->IsManualNal(), {u"TMIAktTW1"_s});
        enable(isApproved, {u"TMiMk_Zaw"_s});
        const bool hasFurther = isIssued && document_.titles.HasFurtherTitles(*current);
        states_[u"TmiWDTW1"_s] = {hasFurther, hasFurther};
        const bool hasBefore = isIssued && !document_.titles.titlesBefore(*current).empty();
        states_[u"TmiTW1Before"_s] = {hasBefore, hasBefore};
    }

    /// Civil law knows no schedules, decisions and titles. Those that are there stay within reach.
    void publicLaw()
    {
        const bool isCivil = is_.code.funds == FundMode::CP;
        const auto offer = [&](const QString &menu, bool isThere, const QStringList &makers) {
            states_[menu].isVisible = isThere || !isCivil;
            for (const QString &name : makers)
                states_[name].isEnabled &= !isCivil;
        };
        offer(u"TMIDecUZ"_s, document_.decision.HasDecision(), {u"AcMkDUZ"_s});
        offer(u"TMIRaty"_s, document_.schedule.HasRows() || HasData(document_.instalments),
              {u"AcMkHR"_s, u"AcMkDecHR"_s});
        offer(u"TMITyt"_s, document_.title.HasTitle(), {u"AcMkTYT"_s, u"AcTYT"_s});
        offer(u"TMITW1"_s, !document_.titles.isEmpty(),
              {u"AcMkTW1V7"_s, u"AcTW1V7"_s, u"AcMkTW1V7D"_s, u"AcMkZTW1V7"_s});
    }

    const RnSituation &is_;
    const _DokRN1 &document_;
    CommandStates states_;
};
} // namespace

CommandStates attachmentStates(const RnSituation &situation)
{
    return Rules(situation).states();
}
