// The commands of the editor of titles: the way of a title from approval to its return, the tables
// that fill its fields, templates.
#include "core/polish_letters.h"
#include "help/windows/help_window.h"
#include "parties/windows/party_dialogs.h"
#include "platform/program_info.h"
#include "rates/windows/table_editor.h"
#include "titles/windows/title_window.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QCheckBox>
#include <QDesktopServices>
#include <QLineEdit>
#include <QPushButton>
#include <QUrl>

using namespace Qt::StringLiterals;

// --- What the form consists of

void TFYRT_TWN::changeKind(ObligorKind kind)
{
    if (kind != editor_.title().obligorKind() && takeOver()) {
        editor_.title().setObligorKind(kind);
        noteChange();
        showTitle();
    }
    refreshMarks();
}

void TFYRT_TWN::changeOption(const PartOption &option, bool on)
{
    if (takeOver()) {
        editor_.setOption(option, on);
        noteChange();
        showTitle();
    }
    refreshMarks();
}

void TFYRT_TWN::allowPeriods(bool on)
{
    refreshLocks();
    positions_->setFocus();
    if (on)
        services_.prompter.MessQuestAskOwned(
            this,
            u"Uwaga włączono możliwość modyfikacji kolumn: D5 i D6 w tabeli należności !\n"
            "Zmiany dokonane w tabeli należności są widoczne jedynie na tym Tytule wykonawczym."_s,
            u"-=-               U W A G A               -=-"_s, u"Dalej"_s, 1, MessageIcon::Warning,
            true);
}

void TFYRT_TWN::SBtnDelTabNalClick()
{
    if (positions_->IsEmpty() ||
        !services_.prompter.mayLose(u"Czy usunąć dane  TABELI NALEŻNOŚCI ?"_s, {},
                                    u"Aktualizacja tabeli nalezności."_s))
        return;
    positions_->ClearRows();
    positions_->TableModified = true;
    positions_->GoToCell(2, 1);
    refreshSum();
}

// --- Date

void TFYRT_TWN::TMIRepDtWClick()
{
    const int date = editor_.form.fields.FindField(u"DtTW");
    _TSetP fields;
    fields.AddField(u"DtTW"_s, u"Data wystawienia tytułu"_s, ValueType::DTW, 10, 0, 0,
                    TextOption::NP);
    const PackedDate present = editor_.form.fields.GetDate(date);
    fields.SetDate(1, present != 0 ? present : services_.calendar.today());
    const QString number = panel_->GetFieldText(editor_.form.fields.FindField(u"NrTW"));
    TFRPAR1 dialog(fields, 420, u"Tytuł wykonawczy "_s + number, services_, this);
    dialog.ButPomoc->hide();
    if (dialog.exec() != QDialog::Accepted)
        return;
    if (editor_.title().IsManualNal()) {
        editor_.form.fields.SetDate(date, fields.GetDate(1));
        showFields(u"DtTW");
        return;
    }
    if (!takeOver())
        return;
    // Also on the same day: more may be due by now.
    const QString problem = surroundings_.changeDate(fields.GetDate(1));
    if (!problem.isEmpty()) {
        KomLine_->ShowError(0, problem);
        return;
    }
    noteChange();
    showTitle();
    KomLine_->ShowWarnings(remarks());
}

// --- Tables that fill fields

/// Only the newer forms have a field for the code; the others are filled beside the authority.
QString TFYRT_TWN::officeField() const
{
    return editor_.form.fields.FindField(u"Kod_OE") > 0 ? u"Kod_OE"_s : u"OE1"_s;
}

void TFYRT_TWN::showFields(QStringView names)
{
    for (const QString &name : tokens(names))
        panel_->RecordToControl(editor_.form.fields.FindField(name));
    panel_->MarkModified();
    refreshHeader();
}

void TFYRT_TWN::takeOffice(const TaxOffice &office)
{
    KomLine_->ShowInfo(editor_.applyTaxOffice(office));
    showFields(u"OE1 OE2 Kod_OE");
}

void TFYRT_TWN::findLegalBasis(const QString &code)
{
    _opis_TBS *table = surroundings_.tables.tables.Find(legalBasisCodesName);
    if (!table || table->rows().Count() == 0)
        return;
    if (table->FindRow(code))
        takeLegalBasis(*table, true);
    else
        KomLine_->ShowWarning(
            u"Nie znaleziono kodu podstawy prawnej (%1) w tabeli użytkownika"_s.arg(code));
}

/// Of the row that was found or picked: a code may have one for each kind of receivables.
void TFYRT_TWN::takeLegalBasis(const _opis_TBS &table, bool isTyped)
{
    panel_->ControlsToRecord(); // a field that was left by the mouse has a text of the user, too
    if (editor_.hasLegalBasis() &&
        services_.prompter.MessQuestAskOwned(
            this,
            u"Czy zastąpić dane wprowadzone przez użytkownika na tytule wykonawczym\n"
            "danymi pobranymi z \"Tabeli kodów podstaw prawnych\" ?"_s,
            u"-=- Pobieranie danych z tabeli kodów podstaw prawmnych -=-"_s, u"T a k|N i e"_s,
            isTyped ? 1 : 2, MessageIcon::Question, true) != 1)
        return;
    const QString code = table.GetFieldText(u"kod_pp").trimmed();
    editor_.applyLegalBasis(code, table.GetFieldText(u"PodstPr"), table.GetFieldText(u"RodzNal"));
    showFields(u"DP1 DP1_1 DP2 eTW_KPP");
    KomLine_->ShowInfo(u"Pobrano dane dla kodu podstawy prawnej: "_s + UpperCaseLong(code));
}

void TFYRT_TWN::SBtnTBS_KPPClick()
{
    KomLine_->Clear();
    _opis_TBS *table = surroundings_.tables.tables.Find(legalBasisCodesName);
    if (table && EditSelectRow(surroundings_.tables, *table, u"&Rodzaj należności"_s, u"RodzNal",
                               services_, this))
        takeLegalBasis(*table, false);
}

void TFYRT_TWN::SBtnSearchKPPClick()
{
    KomLine_->ShowNotice(u"  Uruchamianie \"przeglądaki internetowej\" w celu wyszukania kodu "
                         "podstawy prawnej !"_s);
    if (!QDesktopServices::openUrl(QUrl(legalBasisPage())))
        KomLine_->ShowWarning(u"Brak połącznia z internetem - nie można uruchomić "
                              "\"przeglądarki internetowej\" w celu wyszukania kodu podstawy "
                              "prawnej"_s);
}

void TFYRT_TWN::fieldAccepted(_TRPar &panel)
{
    if (!panel.FieldChanged())
        return;
    const _TSetP &fields = editor_.form.fields;
    const int n = panel.CurrentField();
    const QString code = fields.GetTrimText(n);
    if (fields.IsFieldName(u"Kod_OE", n)) {
        if (!code.isEmpty() && hasOffices()) {
            if (const auto office = findOffice(code))
                takeOffice(*office);
            else
                KomLine_->ShowError(0, u"Podano błędny kod urzędu skarbowego (%1) !"_s.arg(code));
        }
    } else if (fields.IsFieldName(u"eTW_KPP", n)) {
        if (!code.isEmpty())
            findLegalBasis(code);
    } else if (fields.GetName(n).startsWith("pesel"_L1)) {
        checkPesel(code);
    }
    refreshHeader();
}

void TFYRT_TWN::editCreditor()
{
    _WierzycielTW creditor;
    Edit(creditor, titleCreditorFile(services_.dataPath), services_, this);
}

// --- Others

void TFYRT_TWN::output(const std::function<void(const _TW1 &, QWidget *)> &routine)
{
    if (takeOver())
        routine(editor_.title(), this);
}

void TFYRT_TWN::exportTitle()
{
    KomLine_->Clear();
    if (!takeOver())
        return;
    const ExportReport report = surroundings_.exportFile(editor_.title(), this);
    if (report.isWarning)
        KomLine_->ShowWarning(report.text);
    else if (!report.text.isEmpty())
        KomLine_->ShowInfo(report.text);
}

void TFYRT_TWN::showHelp()
{
    ShowHelp(editor_.title().IsManualNal() ? u"HelpTW1Form"_s : u"HelpTW1"_s, services_, this);
}
