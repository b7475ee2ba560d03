// The commands of the editor of titles: the way of a title from approval to its return, the tables
// that fill its fields, templates.
#include "core/polish_letters.h"
#include "core/text_tools.h"
#include "help/windows/help_window.h"
#include "parties/windows/party_dialogs.h"
#include "platform/data_path.h"
#include "platform/program_info.h"
#include "platform/values_file.h"
#include "print/print_target.h"
#include "rates/windows/table_editor.h"
#include "titles/windows/title_template_dialog.h"
#include "titles/windows/title_window.h"
#include "toolkit/document_state.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "updates/windows/needed_files.h"

#include <QApplication>
#include <QCheckBox>
#include <QDesktopServices>
#include <QLineEdit>
#include <QPushButton>
#include <QUrl>

using namespace Qt::StringLiterals;

QString TFYRT_TWN::folder(QStringView name) const
{
    TPathVELT path = services_.dataPath;
    path.SetLevel3(name.toString());
    return path.GetFullPath();
}

// --- Leaving

void TFYRT_TWN::leave()
{
    if (takeOver())
        accept();
}

void TFYRT_TWN::reject()
{
    _stan_Zestawu_Danych state(services_.prompter, u" Rejestr tytułów wykonawczych."_s);
    state.NewDok(editor_.title().value(u"NrTW"));
    state.modified = isChanged();
    if (state.AskUnsaved(_stan_Zestawu_Danych::EndEditing))
        QDialog::reject();
}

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

// --- Status

void TFYRT_TWN::statusChanged()
{
    noteChange();
    refreshState();
    refreshSum();
    refreshHeader();
    KomLine_->ShowInfo(u"    Zmieniono status dokumentu !"_s);
}

void TFYRT_TWN::approve()
{
    KomLine_->Clear();
    // What is typed is approved, so it belongs to the title first.
    if (validateAll() && takeOver() && statusFlow_.approve(editor_.title().StatusSet.dates))
        statusChanged();
}

void TFYRT_TWN::returnToEditing()
{
    editor_.title().StatusSet.dates.ClearStatusDate(TitleStatus::Date::Approved);
    statusChanged();
}

void TFYRT_TWN::confirm(TitleStatus::Date kind)
{
    KomLine_->Clear();
    _TW1 &title = editor_.title();
    if (statusFlow_.confirm(title.StatusSet.dates, kind, title.CalcSummary().date))
        statusChanged();
}

void TFYRT_TWN::remark()
{
    KomLine_->Clear();
    _TW1 &title = editor_.title();
    if (statusFlow_.remark(title.StatusSet.dates, title.CalcSummary().date))
        statusChanged();
}

void TFYRT_TWN::withdraw()
{
    KomLine_->Clear();
    _TW1 &title = editor_.title();
    if (statusFlow_.withdraw(title.StatusSet.dates, title.value(u"NrTW")))
        statusChanged();
}

// --- Number and date

void TFYRT_TWN::SBtnWstawNrETWClick()
{
    const int number = editor_.form.fields.FindField(u"NrTW");
    const QString prefix = editor_.numberPrefix();
    if (prefix.isEmpty())
        return;
    if (!panel_->IsFieldEmpty(number)) {
        QApplication::beep();
        return;
    }
    panel_->SetFieldText(number, prefix);
    panel_->MarkModified();
    panel_->FocusField(number);
    // The dots are for the clerk's own number.
    if (auto *box = qobject_cast<QLineEdit *>(panel_->input(number)))
        box->setSelection(int(prefix.indexOf(u'.')), 4);
}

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
    panel_->SetFieldText(date, fields.GetText(1));
    editor_.form.fields.SetDate(date, fields.GetDate(1));
    panel_->MarkModified();
    refreshHeader();
}

// --- Tables that fill fields

void TFYRT_TWN::loadTaxOffices()
{
    taxOffices_ =
        std::make_unique<_opis_TBS>(folder(editor_.version().folder), u"EWDUS"_s, u"Wykaz US"_s);
    const QStringList problems = taxOffices_->Load();
    if (!problems.isEmpty())
        KomLine_->ShowWarning(problems.first());
    if (taxOffices_->rows().Count() == 0)
        taxOffices_.reset();
}

/// The program draws the form itself, so the list of offices is all that is needed.
void TFYRT_TWN::TMIGetBitMapsClick()
{
    const QString version = editor_.version().folder.toString(); // "TW-1(7)"
    const auto areHere =
        fetchNeeded({.serverFolder = u"BTW1"_s + version.sliced(4),
                     .localFolder = folder(version),
                     .names = {u"EWDUS.TBS"_s},
                     .caption = u" Formularze tytułów wykonawczych."_s,
                     .question = u"Czy pobrać z serwera VELT wykaz urzędów skarbowych ?"_s,
                     .present = u" znajduje się już wykaz urzędów skarbowych."_s},
                    services_, this);
    if (!areHere)
        return;
    if (*areHere)
        KomLine_->ShowInfo(u"  Z serwera VELT pobrano wykaz urzędów skarbowych "_s);
    else
        KomLine_->ShowError(0, u"Wymagane pliki nie zostały pobrane !"_s);
    loadTaxOffices();
    refreshState();
}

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
    refreshParts();
}

void TFYRT_TWN::applyTaxOffice()
{
    const auto column = [this](QStringView name) { return taxOffices_->GetFieldText(name); };
    const TaxOffice office{column(u"kodus"), column(u"nazwa"), column(u"adr"), column(u"KodP"),
                           column(u"mst")};
    lastOffice_ = office.code.trimmed();
    KomLine_->ShowInfo(editor_.applyTaxOffice(office));
    showFields(u"OE1 OE2 Kod_OE");
}

void TFYRT_TWN::SBtnEWDUSClick()
{
    KomLine_->Clear();
    if (taxOffices_ &&
        SelectRow(surroundings_.tables, *taxOffices_, u"&Znajdź miejscowość"_s, u"mst", services_,
                  this) &&
        editor_.commands().edit)
        applyTaxOffice();
}

void TFYRT_TWN::applyLegalBasis(const QString &code, bool typed)
{
    if (!typed && code == lastLegalBasis_)
        return;
    _opis_TBS *table = surroundings_.tables.tables.Find(legalBasisCodesName);
    if (!table || table->rows().Count() == 0)
        return;
    if (!table->FindRow(code)) {
        KomLine_->ShowWarning(
            u"Nie znaleziono kodu podstawy prawnej (%1) w tabeli użytkownika"_s.arg(code));
        return;
    }
    KomLine_->ShowInfo(u"Pobrano dane dla kodu podstawy prawnej: "_s + UpperCaseLong(code));
    lastLegalBasis_ = code;
    panel_->ControlsToRecord(); // a field that was left by the mouse has a text of the user, too
    if (editor_.hasLegalBasis() &&
        services_.prompter.MessQuestAskOwned(
            this,
            u"Czy zastąpić dane wprowadzone przez użytkownika na tytule wykonawczym\n"
            "danymi pobranymi z \"Tabeli kodów podstaw prawnych\" ?"_s,
            u"-=- Pobieranie danych z tabeli kodów podstaw prawmnych -=-"_s, u"T a k|N i e"_s, 2,
            MessageIcon::Question, true) != 1)
        return;
    editor_.applyLegalBasis(code, table->GetFieldText(u"PodstPr"), table->GetFieldText(u"RodzNal"));
    showFields(u"DP1 DP1_1 DP2 eTW_KPP");
}

void TFYRT_TWN::SBtnTBS_KPPClick()
{
    KomLine_->Clear();
    _opis_TBS *table = surroundings_.tables.tables.Find(legalBasisCodesName);
    if (table && EditSelectRow(surroundings_.tables, *table, u"&Rodzaj należności"_s, u"RodzNal",
                               services_, this))
        applyLegalBasis(table->GetFieldText(u"kod_pp").trimmed(), false);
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
        if (code.isEmpty())
            lastOffice_.clear();
        else if (taxOffices_ && code != lastOffice_ && taxOffices_->FindRow(code))
            applyTaxOffice();
        else if (taxOffices_ && code != lastOffice_)
            KomLine_->ShowError(0, u"Podano błędny kod urzędu skarbowego (%1) !"_s.arg(code));
    } else if (fields.IsFieldName(u"eTW_KPP", n)) {
        if (code.isEmpty())
            lastLegalBasis_.clear();
        else
            applyLegalBasis(code, true);
    }
    refreshHeader();
    refreshParts();
}

void TFYRT_TWN::editCreditor()
{
    _WierzycielTW creditor;
    Edit(creditor, titleCreditorFile(services_.dataPath), services_, this);
}

// --- Templates

void TFYRT_TWN::getTemplate()
{
    TitleTemplateDialog dialog(titleFields(editor_.version()), editor_.version().templateOptions,
                               folder(u"TW-1_Wz"), templateOptions_, services_, this);
    if (dialog.exec() != QDialog::Accepted || dialog.file().isEmpty())
        return;
    _TSetP values = titleTemplate(editor_.version());
    if (!services_.prompter.ReportIOError(readValuesFile(dialog.file(), values)) || !isReadable())
        return;
    const auto &options = editor_.version().templateOptions;
    for (size_t i = 0; i < options.size(); ++i)
        if (templateOptions_[i]) {
            takeFromTemplate(editor_.form.fields, values, options[i]);
            showFields(options[i].fields);
        }
}

void TFYRT_TWN::saveTemplate()
{
    const QString caption = u"VELT-YRT  Tworzenie wzorca na podstawie TW"_s;
    _TSetP question;
    question.AddField(u"Nazwa"_s, u"Nazwa wzorca"_s, ValueType::S, 24, 0, 0, TextOption::NP);
    TFRPAR1 dialog(question, 420, caption, services_, this);
    dialog.ButPomoc->hide();
    if (dialog.exec() != QDialog::Accepted || !isReadable())
        return;
    const QString name = question.GetTrimText(1);
    const QString file = folder(u"TW-1_Wz") + u'/' +
                         suggestedFileName(name, QString::fromUtf16(titleTemplateEnding).sliced(1));
    _TSetP values = titleTemplate(editor_.version());
    values.CopyByName(editor_.form.fields);
    if (services_.prompter.mayWrite(file, caption) &&
        services_.prompter.ReportIOError(writeValuesFile(file, values)))
        KomLine_->ShowInfo(u"Utworzono wzorzec TW pod nazwą: "_s + name);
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
