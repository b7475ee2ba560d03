#include "recordfiles/windows/pdf_store.h"

#include "platform/backup_copy.h"
#include "platform/data_path.h"
#include "platform/folders.h"
#include "print/print_target.h"
#include "toolkit/prompter.h"

#include <QDesktopServices>
#include <QDir>
#include <QFileInfo>
#include <QUrl>

using namespace Qt::StringLiterals;

static const QStringList pdfFilter = {u"Dokumenty PDF (*.pdf)"_s};

PdfStore::PdfStore(const std::shared_ptr<RecordFile> &file, const WindowServices &services,
                   const QTemporaryDir &viewFolder)
    : file_(file)
    , services_(services)
    , viewFolder_(viewFolder)
    , folder_(services.dataPath.GetFullPath())
{
}

/// Empty when there is nothing to be attached.
QByteArray PdfStore::chooseDocument(QWidget *owner, const QString &title)
{
    const QString name = services_.prompter.fileToOpen(
        owner, {.title = title, .folder = folder_, .filters = pdfFilter, .extension = u"pdf"_s});
    if (name.isEmpty())
        return {};
    lastFile_ = name;
    folder_ = QFileInfo(name).path();
    const FileContent file = readFile(name);
    services_.prompter.ReportIOError(file.problem);
    return file.bytes;
}

/// Tells why the record file has not taken a change.
bool PdfStore::kept(bool isDone) const
{
    if (!isDone)
        file_->TopReport({TopStatus::UpdateFailed, store().error()});
    return isDone;
}

bool PdfStore::Attach(QWidget *owner, const QString &key)
{
    const QByteArray document = chooseDocument(
        owner, u"Rejestrowanie dokumentu w formacie \"PDF\"  (%1)"_s.arg(key.toUpper()));
    return !document.isEmpty() && kept(store().attach(key.toUpper(), document));
}

bool PdfStore::Replace(QWidget *owner, const QString &key)
{
    const QString title = u"Zastępowanie dokumentu w formacie \"PDF\""_s;
    const QByteArray document = chooseDocument(owner, u"%1  (%2)"_s.arg(title, key.toUpper()));
    if (document.isEmpty())
        return false;
    const QString question = u"Czy zastąpić w ewidencji dokument: %1\r\n\r\n"
                             "dokumentem zapisanym w pliku: %2 ?"_s.arg(
                                 key.toUpper(), QDir::toNativeSeparators(lastFile_));
    return services_.prompter.MessQuestAskOwned(owner, question, title, u"T a k|N i e"_s, 2,
                                                MessageIcon::Question) == 1 &&
           kept(store().attach(key.toUpper(), document));
}

bool PdfStore::Remove(QWidget *owner, const QString &key)
{
    return services_.prompter.MessQuestAskOwned(
               owner, u"Czy usunąć z ewidencji dokument: %1 ?"_s.arg(key.toUpper()),
               u"Usuwanie dokumentu w formacie \"PDF\""_s, u"T a k|N i e"_s, 2,
               MessageIcon::Question) == 1 &&
           kept(store().detach(key.toUpper()));
}

bool PdfStore::SaveToDisk(QWidget *owner, const QString &key)
{
    const std::optional<QByteArray> document = store().attachment(key.toUpper());
    const QString name =
        !document
            ? QString()
            : services_.prompter.fileToSave(
                  owner, {.title = u"Zapisywanie dokumentu PDF na dysku do wskazanego pliku"_s,
                          .folder = folder_,
                          .name = suggestedFileName(key, u"pdf"_s),
                          .filters = pdfFilter,
                          .extension = u"pdf"_s});
    if (name.isEmpty())
        return false;
    folder_ = QFileInfo(name).path();
    lastFile_ = name;
    return services_.prompter.ReportIOError(writeFile(name, *document));
}

void PdfStore::View(QWidget *owner, const QString &key)
{
    const auto tell = [&](const QString &text) {
        services_.prompter.MessQuestAskOwned(owner, text, u"Błąd !!!"_s, u"Dalej"_s, 1,
                                             MessageIcon::Error);
    };
    const std::optional<QByteArray> document = store().attachment(key.toUpper());
    if (!document) {
        tell(u"Błąd wczytywania dokumentu: \r\n\r\n%1 !!!"_s.arg(key.toUpper()));
        return;
    }
    // One that is still open in a viewer may be locked.
    QString name = viewFolder_.filePath(suggestedFileName(key, u"pdf"_s));
    for (int copy = 2; CheckFileExists(name); ++copy)
        name = viewFolder_.filePath(suggestedFileName(u"%1 (%2)"_s.arg(key).arg(copy), u"pdf"_s));
    const QString shown = QDir::toNativeSeparators(name);
    if (writeFile(name, *document)) {
        tell(u"Błąd tworzenia pliku roboczego: \r\n\r\n%1 !!!\r\n\r\n"
             "Sprawdź czy posiadasz odpowiednie uprawnienia do zapisywania \r\n"
             "dokumentów w wymienionym folderze."_s.arg(shown));
    } else if (!QDesktopServices::openUrl(QUrl::fromLocalFile(name))) {
        tell(u"Błąd otwierania pliku: \r\n\r\n%1 !!!\r\n\r\n"
             "Sprawdź czy zainstalowana jest aplikacja do przeglądania plików: \"PDF\",\r\n"
             "oraz czy dostępny jest wymieniony folder."_s.arg(shown));
    }
}

bool PdfStore::Archive(const QString &key)
{
    if (!Exists(key))
        return true;
    const std::optional<QByteArray> document = store().attachment(key.toUpper());
    const QString parent = QFileInfo(file_->path).path();
    const QString name = parent + u"/PDF/"_s + suggestedFileName(key, u"pdf"_s);
    // An earlier entry with this key may have left its own document there.
    return document && !MakeDir(parent, u"PDF"_s) &&
           (!CheckFileExists(name) ||
            BackupCopy(name, parent + u"/PDF"_s, {}, services_.calendar)) &&
           !writeFile(name, *document) && store().detach(key.toUpper());
}
