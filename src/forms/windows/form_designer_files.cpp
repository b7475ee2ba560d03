// The files of the designer of form definitions: a new one, one that is read, and saving.
#include "core/windows1250.h"
#include "forms/form_server.h"
#include "forms/windows/field_table.h"
#include "forms/windows/form_designer.h"
#include "forms/windows/form_download.h"
#include "forms/windows/form_test_data.h"
#include "forms/windows/page_images.h"
#include "forms/windows/page_list.h"
#include "platform/files.h"
#include "platform/settings.h"
#include "print/unsaved_texts.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QStringList filters = {u"Formularze (*.frm)"_s, u"Wszystkie pliki (*)"_s};

/// False when a cell that is being typed must be mended first.
bool FormDesigner::isAccepted()
{
    return isText() || fields_->accept();
}

/// False when the user wants to stay with what he has.
bool FormDesigner::AskSaveChanges()
{
    if (!isChanged())
        return true;
    const int answer = services_.prompter.MessQuestAskOwned(
        this,
        u"Wprowadzono zmiany w opisie formularza.\r\n\r\n"
        "Czy zapamiętać formularz z wprowadzonymi zmianami ?"_s,
        u"-=-      Uwaga   Uwaga   Uwaga      -=-"_s, u"T a k|N i e (kontynuacja"_s, 1,
        MessageIcon::Warning, true);
    return answer == 2 || (answer == 1 && SBSaveFormClick());
}

/// Beside its images.
void FormDesigner::keepAtSessionEnd()
{
    if (isChanged())
        keepUnsavedText(services_.settings, form_.folder,
                        form_.file.isEmpty() ? u"Formularz.frm"_s : form_.file, lines());
}

void FormDesigner::reject()
{
    if (!AskSaveChanges())
        return;
    services_.settings.WriteStrValue(u"Formularz"_s, u"StartDir"_s, form_.folder);
    TViewFormBMP::reject();
}

void FormDesigner::SBNewFormClick()
{
    if (!AskSaveChanges())
        return;
    const QString folder = services_.prompter.folder(
        this, {.title = u"Wybór foldera w którym umieszczony jest opis formularza:"_s,
               .folder = form_.folder});
    _TSetP_BitMap form;
    form.folder = folder.isEmpty() ? form_.folder : folder;
    startWith(form);
}

void FormDesigner::SBReadFormClick()
{
    if (!AskSaveChanges())
        return;
    const QString name = services_.prompter.fileToOpen(
        this, {.title = u"Wczytywanie definicji formularza z pliku FRM"_s,
               .folder = form_.folder,
               .name = form_.file,
               .filters = filters,
               .extension = u"frm"_s});
    if (name.isEmpty())
        return;
    KeptFile file(name);
    const _TSetP_BitMap form = _TSetP_BitMap::Create(file);
    if (form.status == _TSetP_BitMap::Status::NotFound ||
        form.status == _TSetP_BitMap::Status::Unreadable) {
        services_.prompter.MsgBoxError(u"Wystąpił błąd podczas wczytywania opisu formularza: "_s,
                                       name, u"Przeglądanie formularza !"_s);
        return;
    }
    startWith(form, file);
}

void FormDesigner::startWith(const _TSetP_BitMap &form, const KeptFile &file)
{
    file_ = file;
    testData_->clear();
    KomLine_->Clear();
    showAsTable(form);
    showDefinition(true);
    // Nothing of a damaged definition is lost: it is shown as the text that it is.
    const bool hasErrors = std::ranges::any_of(form.problems, &_TSetP_BitMap::Problem::isError);
    if (hasErrors)
        showAsText(form.lines);
    kept_ = lines();
    showCaption();
    if (hasErrors)
        isSound(form);
    else if (!form.problems.empty())
        KomLine_->ShowWarning(form.problems.front().text);
}

/// False when nothing was saved.
bool FormDesigner::SBSaveFormClick()
{
    if (!isAccepted())
        return false;
    const QString name = services_.prompter.fileToSave(
        this, {.title = u"Zapisywanie definicji formularza w pliku FRM"_s,
               .folder = form_.folder,
               .name = form_.file,
               .filters = filters,
               .extension = u"frm"_s});
    if (name.isEmpty())
        return false;
    const QStringList definition = lines();
    const QString text = definition.join(u"\r\n"_s) + u"\r\n"_s;
    const auto bytes = Windows1250::fromText(text);
    if (!bytes) {
        const qsizetype place = Windows1250::firstRefused(text);
        services_.prompter.MsgBoxError(
            u"Definicja zawiera znak, którego nie można zapisać w pliku"_s,
            u"wiersz %1:  %2"_s.arg(text.first(place).count(u'\n') + 1).arg(text[place]),
            u"Zapisywanie definicji formularza"_s);
        return false;
    }
    KeptFile file = file_.isCalled(name) ? file_ : KeptFile(name);
    if (!services_.prompter.mayReplace(file, u"Zapisywanie definicji formularza"_s) ||
        !services_.prompter.ReportIOError(file.write(*bytes)))
        return false;
    file_ = file;
    kept_ = definition;
    moveTo(name);
    return true;
}

/// The definition lies in that file now, and its images should lie beside it.
void FormDesigner::moveTo(const QString &file)
{
    const QFileInfo info(file);
    if (QFileInfo(info.path()) != QFileInfo(form_.folder)) {
        const _TSetP_BitMap form = current();
        for (const FormPage &page : form.pages)
            if (!page.image.isNull() &&
                bringPageImage(form_.folder + u'/' + page.file, info.path(), services_, this)
                    .isEmpty())
                break;
    }
    form_.folder = info.path();
    form_.file = info.fileName();
    pages_->showFolder();
    showCaption();
    const auto saved = _TSetP_BitMap::CreateFromLines(form_.folder, kept_);
    if (saved.problems.empty())
        KomLine_->ShowInfo(u"Zapisano definicję formularza: "_s + QDir::toNativeSeparators(file));
    else
        KomLine_->ShowWarning(u"Zapisano definicję, ale: "_s + saved.problems.front().text);
}

void FormDesigner::SBtnGetFTPClick()
{
    TGetForm_From_FTP download(FormServer(services_.settings), form_.folder, services_, this);
    if (download.Open())
        download.exec();
}
