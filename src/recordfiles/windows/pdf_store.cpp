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

#include <algorithm>

using namespace Qt::StringLiterals;

static const QStringList pdfFilter = {u"Dokumenty PDF (*.pdf)"_s};

/// The names under which older documents stand have no small letters.
static QString ownPlace(qint64 position)
{
    return u"pozycja %1"_s.arg(position);
}

PdfStore::PdfStore(const _TTransG &gateway, const WindowServices &services,
                   const QTemporaryDir &viewFolder)
    : gateway_(gateway)
    , services_(services)
    , viewFolder_(viewFolder)
    , folder_(services.dataPath.GetFullPath())
{
}

// --- Where documents stand

/// Older versions of the program kept documents under the names of entries, which several can
/// share.
QString PdfStore::placeOf(const Entry &entry) const
{
    const QString own = ownPlace(entry.position);
    return store().hasAttachment(own) ? own : entry.name.toUpper();
}

bool PdfStore::Exists(const Entry &entry) const
{
    return entry.position > 0 && store().hasAttachment(placeOf(entry));
}

/// Before an older document changes for one entry, each that shares it gets its own.
bool PdfStore::giveEachItsOwn(const QString &name)
{
    const std::optional<QByteArray> document = store().attachment(name);
    if (!document)
        return store().error() == StoreError::None;
    std::vector<QString> places;
    _TSetP record = gateway_.Table.Fields;
    const TopStatus status =
        TableDesc(gateway_.Table.file()).TopReadRange([&](const StoredRecord &stored) {
            record.UnpackRecord(stored.data);
            if (gateway_.nameOf(record).toUpper() == name)
                places.push_back(ownPlace(stored.place.pos));
            return RecordStore::Go::On;
        });
    const bool done = status.ok() && std::ranges::all_of(places, [&](const QString &place) {
                          return store().hasAttachment(place) || store().attach(place, *document);
                      });
    return done && store().detach(name);
}

bool PdfStore::put(const Entry &entry, const QByteArray &document)
{
    return kept(store().together([&] {
        return giveEachItsOwn(entry.name.toUpper()) &&
               store().attach(ownPlace(entry.position), document);
    }));
}

bool PdfStore::takeAway(const Entry &entry)
{
    return store().together([&] {
        return giveEachItsOwn(entry.name.toUpper()) && store().detach(ownPlace(entry.position));
    });
}

// --- Commands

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
    const int error = store().error();
    if (!isDone)
        gateway_.Table.file()->TopReport(
            {.status = TopStatus::UpdateFailed,
             .engine = error,
             .details = error == StoreError::TooLong
                            ? QStringList(u"Dokument PDF jest za duży. Zmniejsz go poniżej 1 GB."_s)
                            : QStringList()});
    return isDone;
}

bool PdfStore::Attach(QWidget *owner, const Entry &entry)
{
    const QByteArray document = chooseDocument(
        owner, u"Rejestrowanie dokumentu w formacie \"PDF\"  (%1)"_s.arg(entry.name.toUpper()));
    return !document.isEmpty() && put(entry, document);
}

bool PdfStore::Replace(QWidget *owner, const Entry &entry)
{
    const QString title = u"Zastępowanie dokumentu w formacie \"PDF\""_s;
    const QByteArray document =
        chooseDocument(owner, u"%1  (%2)"_s.arg(title, entry.name.toUpper()));
    if (document.isEmpty())
        return false;
    const QString question = u"Czy zastąpić w ewidencji dokument: %1\r\n\r\n"
                             "dokumentem zapisanym w pliku: %2 ?"_s.arg(
                                 entry.name.toUpper(), QDir::toNativeSeparators(lastFile_));
    return services_.prompter.MessQuestAskOwned(owner, question, title, u"T a k|N i e"_s, 2,
                                                MessageIcon::Question) == 1 &&
           put(entry, document);
}

bool PdfStore::Remove(QWidget *owner, const Entry &entry)
{
    return services_.prompter.MessQuestAskOwned(
               owner, u"Czy usunąć z ewidencji dokument: %1 ?"_s.arg(entry.name.toUpper()),
               u"Usuwanie dokumentu w formacie \"PDF\""_s, u"T a k|N i e"_s, 2,
               MessageIcon::Question) == 1 &&
           kept(takeAway(entry));
}

bool PdfStore::SaveToDisk(QWidget *owner, const Entry &entry)
{
    const std::optional<QByteArray> document = store().attachment(placeOf(entry));
    const QString name =
        !document
            ? QString()
            : services_.prompter.fileToSave(
                  owner, {.title = u"Zapisywanie dokumentu PDF na dysku do wskazanego pliku"_s,
                          .folder = folder_,
                          .name = suggestedFileName(entry.name, u"pdf"_s),
                          .filters = pdfFilter,
                          .extension = u"pdf"_s});
    if (name.isEmpty())
        return false;
    folder_ = QFileInfo(name).path();
    lastFile_ = name;
    return services_.prompter.ReportIOError(writeFile(name, *document));
}

void PdfStore::View(QWidget *owner, const Entry &entry)
{
    const auto tell = [&](const QString &text) {
        services_.prompter.MessQuestAskOwned(owner, text, u"Błąd !!!"_s, u"Dalej"_s, 1,
                                             MessageIcon::Error);
    };
    const std::optional<QByteArray> document = store().attachment(placeOf(entry));
    if (!document) {
        tell(u"Błąd wczytywania dokumentu: \r\n\r\n%1 !!!"_s.arg(entry.name.toUpper()));
        return;
    }
    // One that is still open in a viewer may be locked.
    const QString name =
        viewFolder_.filePath(freeFileName(viewFolder_.path(), entry.name, u"pdf"_s));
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

bool PdfStore::Archive(const Entry &entry)
{
    if (!Exists(entry))
        return true;
    const std::optional<QByteArray> document = store().attachment(placeOf(entry));
    const QString parent = QFileInfo(gateway_.Table.file()->path).path();
    const QString name = parent + u"/PDF/"_s + suggestedFileName(entry.name, u"pdf"_s);
    // An earlier entry with this key may have left its own document there.
    return document && !MakeDir(parent, u"PDF"_s) &&
           (!CheckFileExists(name) ||
            BackupCopy(name, parent + u"/PDF"_s, {}, services_.calendar)) &&
           !writeFile(name, *document) && takeAway(entry);
}
