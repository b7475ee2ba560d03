// The files of the designer: definitions and sets of test data.
#include "core/windows1250.h"
#include "forms/windows/form_designer.h"
#include "platform/files.h"
#include "platform/settings.h"
#include "platform/values_file.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QDir>
#include <QFileInfo>
#include <QPushButton>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QStringList definitionFilters = {u"Formularze (*.frm)"_s, u"Wszystkie pliki (*)"_s};
static const QStringList testDataFilters = {u"Zestaw danych testowych formularza (*.tsp)"_s};

/// False when the user wants to stay with what he has.
bool FormDesigner::mayGoOn()
{
    if (!isChanged_)
        return true;
    const int answer = services_.prompter.MessQuestAskOwned(
        this,
        u"Wprowadzono zmiany w opisie formularza.\r\n\r\n"
        "Czy zapamiętać formularz z wprowadzonymi zmianami ?"_s,
        u"-=-      Uwaga   Uwaga   Uwaga      -=-"_s, u"T a k|N i e (kontynuacja"_s, 1,
        MessageIcon::Warning, true);
    return answer == 2 || (answer == 1 && SBSaveFormClick());
}

void FormDesigner::reject()
{
    if (!mayGoOn())
        return;
    services_.settings.WriteStrValue(u"Formularz"_s, u"StartDir"_s, form_.folder);
    TViewFormBMP::reject();
}

void FormDesigner::SBNewFormClick()
{
    if (!mayGoOn())
        return;
    const QString folder = services_.prompter.folder(
        this, {.title = u"Wybór foldera w którym umieszczony jest opis formularza:"_s,
               .folder = form_.folder});
    _TSetP_BitMap form;
    form.folder = folder.isEmpty() ? form_.folder : folder;
    testData_ = {};
    showAsTable(form);
    markChanged(false);
}

void FormDesigner::SBReadFormClick()
{
    if (!mayGoOn())
        return;
    const QString file = services_.prompter.fileToOpen(
        this, {.title = u"Wczytywanie definicji formularza z pliku FRM"_s,
               .folder = form_.folder,
               .filters = definitionFilters,
               .extension = u"frm"_s});
    if (file.isEmpty())
        return;
    const QFileInfo info(file);
    const _TSetP_BitMap form = _TSetP_BitMap::Create(info.path(), info.fileName());
    if (form.status == _TSetP_BitMap::Status::NotFound ||
        form.status == _TSetP_BitMap::Status::Unreadable) {
        services_.prompter.MsgBoxError(u"Wystąpił błąd podczas wczytywania opisu formularza: "_s,
                                       file, u"Przeglądanie formularza !"_s);
        return;
    }
    testData_ = {};
    showAsTable(form);
    // Nothing of a damaged definition is lost: it is shown as the text that it is.
    const bool hasErrors = std::ranges::any_of(form.problems, &_TSetP_BitMap::Problem::isError);
    if (hasErrors) {
        showAsText(form.lines);
        isSound(form);
    }
    for (const auto &problem : form.problems)
        if (!hasErrors && !problem.isError)
            KomLine_->ShowWarning(problem.text);
    markChanged(false);
}

/// False when nothing was saved.
bool FormDesigner::SBSaveFormClick()
{
    if (!isText() && !isAccepted())
        return false;
    const QString file = services_.prompter.fileToSave(
        this, {.title = u"Zapisywanie definicji formularza w pliku FRM"_s,
               .folder = form_.folder,
               .name = form_.file,
               .filters = definitionFilters,
               .extension = u"frm"_s});
    if (file.isEmpty())
        return false;
    const QStringList definition = lines();
    const auto bytes = Windows1250::fromText(definition.join(u"\r\n"_s) + u"\r\n"_s);
    if (!bytes) {
        services_.prompter.MsgBoxError(
            u"Definicja zawiera znaki, których nie można zapisać w pliku"_s, {},
            u"Zapisywanie definicji formularza"_s);
        return false;
    }
    if (!services_.prompter.ReportIOError(writeFile(file, *bytes)))
        return false;
    form_.file = QFileInfo(file).fileName();
    markChanged(false);
    // It may lie apart from its images now, and rows may not be complete yet.
    const auto saved = _TSetP_BitMap::CreateFromLines(QFileInfo(file).path(), definition);
    if (saved.problems.empty())
        KomLine_->ShowInfo(u"Zapisano definicję formularza: "_s + QDir::toNativeSeparators(file));
    else
        KomLine_->ShowWarning(u"Zapisano definicję, ale: "_s + saved.problems.front().text);
    return true;
}

// --- Test data: a value for each field of the form

void FormDesigner::editTestData()
{
    const _TSetP_BitMap form = current();
    _TSetP fields;
    constexpr int widest = 60;
    for (int n = 1; n <= form.Count(); ++n) {
        PoleDesc desc = form.GetDesc(n);
        desc.EditWidth = std::min(int(desc.Width), widest);
        desc.Options = TextOption::NL;
        fields.AddFieldFromDesc(desc);
    }
    if (fields.Count() == 0)
        return;
    fields.CopyByName(testData_);
    TFRPAR1 dialog(fields, 700, u"Dane testowe formularza"_s, services_, this);
    dialog.ButPomoc->hide();
    if (dialog.exec() != QDialog::Accepted)
        return;
    testData_ = fields;
    testSwitch_->setChecked(true);
    drawPages();
}

void FormDesigner::readTestData()
{
    const QString file = services_.prompter.fileToOpen(
        this, {.title = u"Wczytywanie zestawu danych testowych formularza z dysku"_s,
               .folder = form_.folder,
               .filters = testDataFilters,
               .extension = u"tsp"_s});
    if (file.isEmpty())
        return;
    _TSetP read = current();
    if (!services_.prompter.ReportIOError(readValuesFile(file, read)))
        return;
    testData_ = read;
    testSwitch_->setChecked(true);
    drawPages();
}

void FormDesigner::saveTestData()
{
    const QString file = services_.prompter.fileToSave(
        this, {.title = u"Zapisywanie zestawu danych testowych formularza na dysku"_s,
               .folder = form_.folder,
               .filters = testDataFilters,
               .extension = u"tsp"_s});
    if (!file.isEmpty())
        services_.prompter.ReportIOError(writeValuesFile(file, testData_));
}
