// The commands of the editor of titles TYT-2: its authority, pages and the file for the register.
#include "core/running_text.h"
#include "help/windows/help_window.h"
#include "parties/creditor.h"
#include "print/print_target.h"
#include "print/windows/form_view.h"
#include "print/windows/print_dialog.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "tyt/windows/older_title_window.h"
#include "tyt/windows/register_export.h"

using namespace Qt::StringLiterals;

void TFYRT_TW2::makeCommands()
{
    const auto add = [this](const char16_t *name, const QString &text,
                            const CommandSet::Routine &routine, const QString &icon = {},
                            QKeySequence keys = {}) {
        commands_.add({.name = QString::fromUtf16(name), .text = text, .icon = icon, .keys = keys},
                      routine);
    };
    add(
        u"TMI_ShowT2_OE1", u"Podgląd: egzemplarz dla organu egzekucyjnego"_s,
        [this] { showTitle(TitleCopy::Authority); }, u"show"_s, Qt::Key_F9);
    add(
        u"TMI_ShowT2_Z1", u"Podgląd: egzemplarz dla zobowiązanego"_s,
        [this] { showTitle(TitleCopy::Obligor); }, u"show"_s);
    add(
        u"SBtnDispT2", u"Podgląd tytułu TYT-2"_s, [this] { showTitle(TitleCopy::Authority); },
        u"show"_s);
    add(
        u"SBtnDispETW", u"Podgląd ewidencji tytułów wykonawczych"_s, [this] { showRegister(); },
        u"text"_s);
    add(
        u"TMIPrintDok", u"Drukowanie zapełnionych formularzy TW i ewidencji TW"_s,
        [this] { SpeedBtnPrintClick(); }, u"print"_s, Qt::CTRL | Qt::Key_P);
    add(
        u"SBtnXML", u"Dokument w formacie XML - eksport do systemu Taxi+"_s,
        [this] { SBtnXMLClick(); }, u"html"_s);

    add(
        u"SBtnTN", u"Minimalizacja/maksymalizacja tabeli."_s, [this] { SBtnTNClick(); }, u"up"_s);
    add(u"TMIPomoc", u"&Info"_s, [this] { ShowHelp(u"HelpTYT2Titles"_s, services_, this); });
}

void TFYRT_TW2::takeOffice(const TaxOffice &office)
{
    setRunningText(fields_, u"P7 P7_1", office.authority());
    for (const QStringView line : {u"P7", u"P7_1"})
        panel_->RecordToControl(fields_.FindField(line));
    panel_->MarkModified();
    refreshHeader();
    KomLine_->ShowInfo(office.told());
}

// --- On paper

std::optional<_Wierzyciel> TFYRT_TW2::creditor() const
{
    _Wierzyciel creditor;
    const bool isRead =
        services_.prompter.ReportIOError(creditor.Load(creditorFile(services_.dataPath)));
    return isRead ? std::optional(creditor) : std::nullopt;
}

std::optional<OlderTitleForms> TFYRT_TW2::forms() const
{
    const auto creditor = this->creditor();
    if (!creditor)
        return {};
    OlderTitleForms forms(folder(u"TW"), creditor->fields);
    if (forms.areUsersFormsDamaged())
        KomLine_->ShowWarning(u"Formularze w folderze TW są uszkodzone - program rysuje własne"_s);
    return forms;
}

void TFYRT_TW2::showTitle(TitleCopy copy)
{
    if (!takeOver())
        return;
    const auto forms = this->forms();
    if (!forms)
        return;
    const int title = CurrentTitleNumber(title_.CalcSummary().pages);
    showPages(forms->titlePages(title_, title, copy), u"TYT-2  "_s + titleNumber(title_, title),
              u"Tytuł można wydrukować po zatwierdzeniu (menu \"Status\")"_s);
}

void TFYRT_TW2::showRegister()
{
    if (!takeOver())
        return;
    if (const auto forms = this->forms())
        showPages(forms->registerPages(title_), u"Ewidencja Tytułów Wykonawczych"_s,
                  u"Ewidencję można wydrukować po zatwierdzeniu (menu \"Status\")"_s);
}

void TFYRT_TW2::showPages(const DrawnPages &pages, const QString &caption,
                          const QString &beforeApproval)
{
    TViewFormBMP view(caption, services_, this);
    view.ShowImages(pages);
    if (title_.status.IsApproved())
        view.setPrinting([this] { SpeedBtnPrintClick(); });
    else
        view.forbidPrinting(beforeApproval);
    view.exec();
}

void TFYRT_TW2::SpeedBtnPrintClick()
{
    if (!takeOver())
        return;
    const auto forms = this->forms();
    if (!forms)
        return;
    const int titles = title_.CalcSummary().pages;
    const int current = CurrentTitleNumber(titles);
    const std::set<int> marked = markedTitles();
    const int ofAuthority = int(forms->titlePages(title_, 1, TitleCopy::Authority).size());
    const int ofObligor = int(forms->titlePages(title_, 1, TitleCopy::Obligor).size());
    OlderTitlePrintDialog dialog(
        printChoice_, {.count = titles, .current = current, .areMarked = !marked.empty()},
        ofAuthority, ofObligor, this);
    if (dialog.exec() != QDialog::Accepted)
        return;
    const auto print = [&](const DrawnPages &drawn, const QString &name, int copies) {
        if (drawn.empty())
            return true;
        WindowPrintUi ui(services_, this);
        PrintTarget target{.documentName = name};
        target.toPage = int(drawn.size());
        return printPages(ui, drawn, target, copies);
    };
    if (print(printChoice_.titlePages(*forms, title_, current, marked),
              titles < 2 ? u"Formularz TYT-2"_s : u"Formularze TYT-2"_s, 1))
        print(printChoice_.registerPages(*forms, title_), u"Ewidencja Tytułów Wykonawczych"_s,
              printChoice_.registerCopies);
}

void TFYRT_TW2::SBtnXMLClick()
{
    KomLine_->Clear();
    if (!takeOver())
        return;
    const ExportReport report = exportToRegister(RegisterEntry(title_), services_, this);
    if (report.isWarning)
        KomLine_->ShowWarning(report.text);
    else if (!report.text.isEmpty())
        KomLine_->ShowInfo(report.text);
}
