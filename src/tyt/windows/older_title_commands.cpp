// The commands of the editor of titles TYT-2: number and authority, status, templates, pages and
// the file for the register.
#include "core/calendar.h"
#include "help/windows/help_window.h"
#include "parties/creditor.h"
#include "platform/files.h"
#include "platform/values_file.h"
#include "print/print_target.h"
#include "print/windows/form_view.h"
#include "print/windows/print_dialog.h"
#include "rates/windows/table_editor.h"
#include "rn/calc_code.h"
#include "titles/windows/title_template_dialog.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "tyt/windows/older_title_window.h"
#include "tyt/windows/register_export.h"
#include "updates/windows/needed_files.h"

#include <QAction>
#include <QApplication>
#include <QLineEdit>
#include <QPushButton>

using namespace Qt::StringLiterals;

namespace
{

constexpr QStringView templateFields =
    u"P2 ZOBOW P7 P7_1 P29_1 P29_2 P72_1 P72_2 P77 P77_1 P80_1 P80_2";
constexpr QStringView kindOfReceivable = u"P31";
constexpr TemplateOption templateOptions[] = {
    {u"CBP7", u" 7. Organ egzekucyjny", u"", u"P7 P7_1"},
    {u"CBP29", u"29. Podst .orzeczenia", u"", u"P29_1 P29_2"},
    {u"CBP72", u"72. Podst. egzekucji", u"", u"P72_1 P72_2"},
    {u"CBP77", u"77. Podst. pierwszeństwa", u"", u"P77 P77_1"},
    {u"CBP80", u"80. Podst. nie doręczenia", u"", u"P80_1 P80_2"},
    {u"CBP31", u"31. Rodzaj należnosci", u"", kindOfReceivable},
};

_TSetP templateSet(const _TYT &title)
{
    _TSetP fields = title.positions.MakeSubSet(templateFields);
    const _TSetP rows = titleRowFields();
    fields.AddFieldFromDesc(rows.GetDesc(rows.FindField(kindOfReceivable)));
    return fields;
}

} // namespace

void TFYRT_TW2::makeCommands()
{
    const auto add = [this](const char16_t *name, const QString &text,
                            const CommandSet::Routine &routine, const QString &icon = {},
                            QKeySequence keys = {}) {
        commands_.add({.name = QString::fromUtf16(name), .text = text, .icon = icon, .keys = keys},
                      routine);
    };
    using enum TitleStatus::Date;
    add(
        u"SBtnZatwTW", u"Zakończ edycję TW/Zatwierdź TW do wydruku"_s, [this] { approve(); },
        u"accept"_s, Qt::Key_F2);
    add(u"TMIDelZatwTW", u"Powrót do edycji TW"_s, [this] {
        title_.status.ClearStatusDate(Approved);
        statusChanged();
    });
    const auto confirm = [this](TitleStatus::Date kind) {
        if (statusFlow_.confirm(title_.status, kind, title_.CalcSummary().date))
            statusChanged();
    };
    add(u"TMIPotwWys", u"Potwierdź wyslanie do US"_s, [confirm] { confirm(Sent); });
    add(u"TMIPotwPrzyj", u"Potwierdź przyjęcie przez US"_s,
        [confirm] { confirm(ReceiptConfirmed); });
    add(u"TMIDelPotw", u"Wycofaj potwierdzenie"_s, [this] {
        if (statusFlow_.withdraw(title_.status, title_.CalcSummary().number))
            statusChanged();
    });
    add(u"TMIUwagi", u"Uwagi: ..."_s, [this] {
        if (statusFlow_.remark(title_.status, title_.CalcSummary().date))
            statusChanged();
    });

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
        u"SBtnWstawNrETW", u"<-- utwórz i wstaw numer  ewidencji "_s,
        [this] { SBtnWstawNrETWClick(); }, {}, Qt::Key_F4);
    add(u"SBtnEWDUS", u"<--wykaz US"_s, [this] { SBtnEWDUSClick(); });
    add(
        u"TMIEWDUS", u"Wykaz US / pobieranie danych organu egzekucyjnego"_s,
        [this] { SBtnEWDUSClick(); }, u"search"_s, Qt::Key_F5);
    add(
        u"SBtnTN", u"Minimalizacja/maksymalizacja tabeli."_s, [this] { SBtnTNClick(); }, u"up"_s);
    add(
        u"SBtnWzTW", u"Pobierz dane z wzorcowego TW"_s, [this] { TmiGetTWZClick(); }, u"paste"_s);
    add(
        u"TmiGetTWZ", u"Pobierz dane z wzorca TW"_s, [this] { TmiGetTWZClick(); }, u"paste"_s,
        Qt::Key_F6);
    add(
        u"TmiMkTWZ", u"Utworz wzorzec TW"_s, [this] { TmiMkTWZClick(); }, u"copy"_s,
        Qt::SHIFT | Qt::Key_F6);
    add(
        u"TMIGetBitMaps", u"Pobierz z serwera VELT mapy bitowe obrazów formularzy TW"_s,
        [this] { TMIGetBitMapsClick(); }, u"save"_s);
    if (!formServer().isConfigured())
        commands_[u"TMIGetBitMaps"_s]->setToolTip(noServerHint());
    add(u"TMIPomoc", u"&Info"_s, [this] { ShowHelp(u"HelpTYT2Titles"_s, services_, this); });
    add(
        u"TNIExit", u"Wyjscie"_s, [this] { leave(); }, u"close"_s, Qt::CTRL | Qt::Key_W);
}

// --- Status

void TFYRT_TW2::approve()
{
    KomLine_->Clear();
    // What is typed is approved, so it belongs to the title first.
    if (panel_->CheckAllFields() && SaveToTitle() && statusFlow_.approve(title_.status))
        statusChanged();
}

void TFYRT_TW2::statusChanged()
{
    noteChange();
    RefreshState();
    RefreshSum();
    RefreshHeader();
    KomLine_->ShowInfo(u"    Zmieniono status dokumentu !"_s);
}

// --- Number and authority

void TFYRT_TW2::SBtnWstawNrETWClick()
{
    const PackedDate date = fields_.GetDate(fields_.FindField(u"P6"));
    const int number = fields_.FindField(u"P5");
    if (date == 0)
        return;
    if (!panel_->IsFieldEmpty(number)) {
        QApplication::beep();
        return;
    }
    const QString day = DateToText(date); // "2012.07.10"
    panel_->SetFieldText(number, (u'T' + benefitCode(title_.benefitKind) + day.sliced(2, 2) +
                                  day.sliced(5, 2) + u"/...."_s)
                                     .left(20));
    panel_->MarkModified();
    RefreshHeader();
    panel_->FocusField(number);
    // The dots are for the clerk's own number.
    if (auto *box = qobject_cast<QLineEdit *>(panel_->input(number)))
        box->setSelection(int(box->text().indexOf(u'.')), 4);
}

void TFYRT_TW2::LoadTaxOffices()
{
    taxOffices_ = std::make_unique<_opis_TBS>(folder(u"TW"), u"EWDUS"_s, u"Wykaz US"_s);
    const QStringList problems = taxOffices_->Load();
    if (taxOffices_->rows().Count() == 0)
        taxOffices_.reset();
    if (!problems.isEmpty())
        KomLine_->ShowWarning(problems.first());
}

void TFYRT_TW2::TMIGetBitMapsClick()
{
    const auto areHere = fetchNeeded(
        {.serverFolder = u"BTW"_s,
         .localFolder = folder(u"TW"),
         .names = OlderTitleForms::usersFiles(),
         .caption = u" Formularze tytułów wykonawczych."_s,
         .question = u"Czy pobrać z serwera VELT pliki zawierające mapy bitowe obrazów \n"
                     "formularzy tytułów wykonawczych i ewidencji tytułów ?"_s,
         .present = u" znajdują się już wymagane mapy bitowe obrazów formularzy TW."_s},
        services_, this);
    if (!areHere)
        return;
    if (*areHere)
        KomLine_->ShowInfo(
            u"  Z serwera VELT pobrano pliki zawierające mapy bitowe formularzy TW "_s);
    else
        KomLine_->ShowError(0, u"Wymagane pliki nie zostały pobrane."_s);
    LoadTaxOffices();
    RefreshState();
}

void TFYRT_TW2::SBtnEWDUSClick()
{
    KomLine_->Clear();
    if (!taxOffices_ || title_.status.IsApproved() ||
        !SelectRow(tables_, *taxOffices_, u"&Znajdź miejscowość"_s, u"mst", services_, this))
        return;
    const auto column = [this](QStringView name) {
        return taxOffices_->GetFieldText(name).trimmed();
    };
    QString name = column(u"nazwa").left(40);
    if (const qsizetype found = name.indexOf("URZAD"_L1); found >= 0)
        name[found + 3] = u'Ą';
    panel_->SetFieldText(fields_.FindField(u"P7"),
                         (u"Naczelnik Urzędu Skarbowego, "_s + name).left(60) + u", "_s);
    panel_->SetFieldText(fields_.FindField(u"P7_1"),
                         u"ul.%1, %2 %3"_s.arg(column(u"adr"), column(u"KodP"), column(u"mst")));
    panel_->MarkModified();
    RefreshHeader();
    KomLine_->ShowInfo(u"  Pobrano dane organu egzekucyjnego: "_s + name + u"  "_s +
                       column(u"mst"));
}

// --- Templates

void TFYRT_TW2::TmiGetTWZClick()
{
    _TSetP values = templateSet(title_);
    TitleTemplateDialog dialog(values, templateOptions, folder(u"TW_Wz"), templateOptions_,
                               services_, this);
    if (dialog.exec() != QDialog::Accepted || dialog.file().isEmpty() ||
        !services_.prompter.ReportIOError(readValuesFile(dialog.file(), values)))
        return;
    panel_->ControlsToRecord();
    for (size_t i = 0; i < std::size(templateOptions); ++i) {
        if (templateOptions_[i])
            takeFromTemplate(fields_, values, templateOptions[i]);
    }
    panel_->RecordToControlsNoZeros();
    const int kind = rowFields_.FindField(kindOfReceivable);
    for (int row = 1; templateOptions_.back() && row <= grid_->DataRows(); ++row) {
        if (!grid_->RowIsEmpty(row))
            grid_->SetCellText(row, kind, values.GetText(values.FindField(kindOfReceivable)));
    }
    panel_->MarkModified();
    RefreshHeader();
}

void TFYRT_TW2::TmiMkTWZClick()
{
    const QString caption = u"VELT-YRT  Tworzenie wzorca na podstawie TW"_s;
    _TSetP question;
    question.AddField(u"Nazwa"_s, u"Nazwa wzorca"_s, ValueType::S, 24, 0, 0, TextOption::NP);
    TFRPAR1 dialog(question, 420, caption, services_, this);
    dialog.ButPomoc->hide();
    if (dialog.exec() != QDialog::Accepted)
        return;
    panel_->ControlsToRecord();
    _TSetP values = templateSet(title_);
    values.CopyByName(fields_);
    if (!grid_->RowIsEmpty(1)) {
        grid_->RowToRecordAt(1);
        values.CopyByNames(kindOfReceivable, rowFields_);
    }
    const QString name = question.GetTrimText(1);
    const QString file = folder(u"TW_Wz") + u'/' +
                         suggestedFileName(name, QString::fromUtf16(titleTemplateEnding).sliced(1));
    if (services_.prompter.mayWrite(file, caption) &&
        services_.prompter.ReportIOError(writeValuesFile(file, values)))
        KomLine_->ShowInfo(u"Utworzono wzorzec TW pod nazwą: "_s + name);
}

// --- On paper

OlderTitleForms TFYRT_TW2::forms() const
{
    _Wierzyciel creditor;
    creditor.Load(creditorFile(services_.dataPath));
    return {folder(u"TW"), creditor.fields};
}

void TFYRT_TW2::showTitle(TitleCopy copy)
{
    if (!SaveToTitle())
        return;
    const int title = CurrentTitleNumber();
    TViewFormBMP view(u"TYT-2  "_s + titleNumber(title_, title), services_, this);
    view.ShowImages(forms().titlePages(title_, title, copy));
    if (title_.status.IsApproved())
        view.setPrinting([this] { SpeedBtnPrintClick(); });
    else
        view.forbidPrinting(u"Tytuł można wydrukować po zatwierdzeniu (menu \"Status\")"_s);
    view.exec();
}

void TFYRT_TW2::showRegister()
{
    if (!SaveToTitle())
        return;
    TViewFormBMP view(u"Ewidencja Tytułów Wykonawczych"_s, services_, this);
    view.ShowImages(forms().registerPages(title_));
    if (title_.status.IsApproved())
        view.setPrinting([this] { SpeedBtnPrintClick(); });
    else
        view.forbidPrinting(u"Ewidencję można wydrukować po zatwierdzeniu (menu \"Status\")"_s);
    view.exec();
}

void TFYRT_TW2::SpeedBtnPrintClick()
{
    if (!SaveToTitle())
        return;
    const OlderTitleForms forms = this->forms();
    const int titles = title_.CalcSummary().pages;
    const std::set<int> marked = markedTitles();
    const auto pagesOf = [&](TitleCopy copy) {
        return int(forms.titlePages(title_, 1, copy).size());
    };
    OlderTitlePrintDialog dialog(
        printChoice_,
        {.count = titles, .current = CurrentTitleNumber(), .areMarked = !marked.empty()},
        pagesOf(TitleCopy::Authority), pagesOf(TitleCopy::Obligor), this);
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
    if (print(printChoice_.titlePages(forms, title_, CurrentTitleNumber(), marked),
              titles < 2 ? u"Formularz TYT-2"_s : u"Formularze TYT-2"_s, 1))
        print(printChoice_.registerPages(forms, title_), u"Ewidencja Tytułów Wykonawczych"_s,
              printChoice_.registerCopies);
}

void TFYRT_TW2::SBtnXMLClick()
{
    KomLine_->Clear();
    if (!SaveToTitle())
        return;
    const ExportReport report = exportToRegister(RegisterEntry(title_), services_, this);
    if (report.isWarning)
        KomLine_->ShowWarning(report.text);
    else if (!report.text.isEmpty())
        KomLine_->ShowInfo(report.text);
}
