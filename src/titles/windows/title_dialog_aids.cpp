// What the editors of titles fill in for the clerk: the beginning of the number, the authority from
// the list of tax offices, and whatever a template keeps.
#include "core/text_tools.h"
#include "platform/values_file.h"
#include "print/print_target.h"
#include "rates/windows/table_editor.h"
#include "titles/title.h"
#include "titles/windows/title_dialog.h"
#include "titles/windows/title_template_dialog.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QLineEdit>
#include <QPushButton>

using namespace Qt::StringLiterals;

// --- Number

void TitleDialog::insertNumber()
{
    const QString prefix = titleNumberPrefix(form_.benefit, identity().date);
    const int field = numberField();
    if (prefix.isEmpty())
        return;
    if (!panel_->IsFieldEmpty(field)) {
        QApplication::beep();
        return;
    }
    panel_->SetFieldText(field, prefix);
    panel_->MarkModified();
    refreshHeader();
    panel_->FocusField(field);
    if (auto *box = qobject_cast<QLineEdit *>(panel_->input(field)))
        box->setSelection(int(prefix.indexOf(u'.')), 4);
}

// --- Tax offices

void TitleDialog::loadOffices()
{
    taxOffices_ =
        std::make_unique<_opis_TBS>(folder(form_.files.localFolder), u"EWDUS"_s, u"Wykaz US"_s);
    const QStringList problems = taxOffices_->Load();
    if (!problems.isEmpty())
        KomLine_->ShowWarning(problems.first());
    if (taxOffices_->rows().Count() == 0)
        taxOffices_.reset();
}

TaxOffice TitleDialog::currentOffice() const
{
    const auto column = [this](QStringView name) {
        return taxOffices_->GetFieldText(name).trimmed();
    };
    return {column(u"kodus"), column(u"nazwa"), column(u"adr"), column(u"KodP"), column(u"mst")};
}

std::optional<TaxOffice> TitleDialog::findOffice(const QString &code)
{
    return taxOffices_ && taxOffices_->FindRow(code) ? std::optional(currentOffice())
                                                     : std::nullopt;
}

void TitleDialog::chooseOffice()
{
    KomLine_->Clear();
    if (taxOffices_ &&
        SelectRow(tables_, *taxOffices_, u"&Znajdź miejscowość"_s, u"mst", services_, this) &&
        !status_.IsApproved())
        takeOffice(currentOffice());
}

void TitleDialog::fetchFiles()
{
    NeededFiles files = form_.files;
    files.localFolder = folder(files.localFolder);
    const auto areHere = fetchNeeded(files, services_, this);
    if (!areHere)
        return;
    if (*areHere)
        KomLine_->ShowInfo(form_.filesFetched);
    else
        KomLine_->ShowError(0, form_.filesNotFetched);
    loadOffices();
    refresh();
}

// --- Templates

void TitleDialog::getTemplate()
{
    if (!isReadable())
        return;
    _TSetP values = form_.templateFields;
    const QString templates = folder(form_.templateFolder);
    TitleTemplateDialog dialog(values, form_.templateOptions, templates, templateOptions_,
                               services_, this);
    if (dialog.exec() != QDialog::Accepted || dialog.file().isEmpty() ||
        !services_.prompter.ReportIOError(readValuesFile(dialog.file(), values)))
        return;
    for (size_t i = 0; i < templateOptions_.size(); ++i)
        if (templateOptions_[i])
            takeFromTemplate(values, form_.templateOptions[i]);
    panel_->MarkModified();
    refreshHeader();
}

void TitleDialog::takeFromTemplate(const _TSetP &values, const TemplateOption &option)
{
    ::takeFromTemplate(*fields_, values, option);
    panel_->RecordToControl(fields_->FindField(option.code));
    for (const QString &name : tokens(option.fields)) {
        panel_->RecordToControl(fields_->FindField(name));
        const QString text = values.GetTrimText(values.FindField(name));
        if (text.isEmpty())
            continue;
        for (_TTabela *grid : grids())
            if (const int column = grid->FieldSet().FindField(name); column > 0)
                for (int row = 1; row <= grid->DataRows(); ++row)
                    if (!grid->RowIsEmpty(row))
                        grid->SetCellText(row, column, text);
    }
}

void TitleDialog::saveTemplate()
{
    if (!isReadable())
        return;
    const QString caption = u"VELT-YRT  Tworzenie wzorca na podstawie TW"_s;
    _TSetP question;
    question.AddField(u"Nazwa"_s, u"Nazwa wzorca"_s, ValueType::S, 24, 0, 0, TextOption::NP);
    TFRPAR1 dialog(question, 420, caption, services_, this);
    dialog.ButPomoc->hide();
    if (dialog.exec() != QDialog::Accepted)
        return;
    _TSetP values = form_.templateFields;
    values.CopyByName(*fields_);
    for (_TTabela *grid : grids())
        if (!grid->RowIsEmpty(1)) {
            grid->RowToRecordAt(1);
            values.CopyByName(grid->FieldSet());
        }
    const QString name = question.GetTrimText(1);
    const QString file = folder(form_.templateFolder) + u'/' +
                         suggestedFileName(name, QString::fromUtf16(titleTemplateEnding).sliced(1));
    if (services_.prompter.mayWrite(file, caption) &&
        services_.prompter.ReportIOError(writeValuesFile(file, values)))
        KomLine_->ShowInfo(u"Utworzono wzorzec TW pod nazwą: "_s + name);
}
