#include "calculator/document_session.h"

#include "core/polish_letters.h"
#include "core/windows1250.h"
#include "platform/data_path.h"
#include "platform/folders.h"
#include "print/print_target.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QDir>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

static QString native(const QString &path)
{
    return QDir::toNativeSeparators(path);
}

static QString folderOf(const QString &file)
{
    return QFileInfo(file).path();
}

static QString deskFolder(const WindowServices &services)
{
    TPathVELT path = services.dataPath;
    path.SetLevel3(u"DSK"_s);
    return path.GetPath(3);
}

static QString listFile(const WindowServices &services, const QString &name)
{
    return QDir(deskFolder(services)).filePath(name + u".txt"_s);
}

DocumentSession::DocumentSession(const DocumentKind &kind, CalculatorDocument &document,
                                 const CalculatorParts &parts, QWidget *window)
    : QObject(window)
    , recentDocuments(listFile(parts.services, u"HistOpenDok"_s + kind.mark), 10)
    , recentFolders(listFile(parts.services, u"HistOpenFld"_s + kind.mark))
    , kind_(kind)
    , document_(document)
    , parts_(parts)
    , window_(window)
    , StanDok_(parts.services.prompter, u" YRT-CALC "_s)
    , homeFolder_(parts.services.dataPath.GetPath(3))
    , currentFolder_(recentFolders.paths().value(0, homeFolder_))
    , copyIsDue_(new QTimer(this))
{
    StanDok_.NewDok(kind.newName);
    copyIsDue_->setSingleShot(true);
    copyIsDue_->setInterval(3000);
    connect(copyIsDue_, &QTimer::timeout, this, &DocumentSession::keepCopy);
}

DocumentSession::~DocumentSession() = default;

// --- The current document

QString DocumentSession::title() const
{
    return currentFile().isEmpty() ? name()
                                   : u"Zarejestrowany: %1.%2"_s.arg(name(), kind_.extension);
}

/// There is nothing to save. A document may begin with its name.
bool DocumentSession::isBlank()
{
    return document_.isEmpty() && document_.heading().isEmpty();
}

bool DocumentSession::isUnsaved()
{
    return parts_.changes.areThere() && (!currentFile().isEmpty() || !isBlank());
}

bool DocumentSession::mayLeave(_stan_Zestawu_Danych::Leaving question)
{
    StanDok_.modified = isUnsaved();
    return StanDok_.ConfirmLeave(question);
}

void DocumentSession::showNew()
{
    document_.clear();
    belongsTo(KeptFile());
    parts_.KomLine.Clear(); // it told of the last one
    Q_EMIT documentShown();
}

/// What is shown is now what the file holds. A new document belongs to one without a name.
void DocumentSession::belongsTo(const KeptFile &file)
{
    constexpr int longestName = 40;
    file_ = file;
    headingInFile_ = document_.heading();
    if (file.name().isEmpty()) {
        StanDok_.NewDok(kind_.newName);
    } else {
        const QString name = QFileInfo(file.name()).completeBaseName();
        StanDok_.OpenDok(UpperCaseLong(name).left(longestName), true);
        recentDocuments.remember(file.name());
        useFolder(folderOf(file.name()));
    }
    parts_.changes.forget();
    Q_EMIT stateChanged();
}

bool DocumentSession::newDocument()
{
    if (!mayLeave(_stan_Zestawu_Danych::StartNewDocument))
        return false;
    showNew();
    return true;
}

// --- Opening

FileChoice DocumentSession::fileChoice(const QString &title, const QString &name)
{
    if (!CheckFolderExists(currentFolder_))
        currentFolder_ = homeFolder_;
    return {.title = title,
            .folder = currentFolder_,
            .name = name,
            .filters = {u"Pliki tekstowe (*.%1)"_s.arg(kind_.extension)},
            .extension = kind_.extension};
}

bool DocumentSession::open()
{
    parts_.KomLine.Clear();
    const QString file =
        parts_.services.prompter.fileToOpen(window_, fileChoice(kind_.openingTitle));
    if (file.isEmpty())
        return false;
    if (!EqualNoCase(QFileInfo(file).suffix(), kind_.extension)) {
        parts_.KomLine.ShowError(101, QFileInfo(file).fileName());
        return false;
    }
    return open(file);
}

bool DocumentSession::open(const QString &file)
{
    parts_.KomLine.Clear();
    if (!CheckFileExists(file)) {
        if (CheckFolderExists(folderOf(file))) // where it may have another name now
            useFolder(folderOf(file));
        parts_.KomLine.ShowError(0, u"Nie znaleziono pliku: "_s + native(file));
        return false;
    }
    return mayLeave(_stan_Zestawu_Danych::FetchDocument) && show(file);
}

bool DocumentSession::show(const QString &file)
{
    KeptFile opened(file);
    const auto showing = load(opened.read(), QFileInfo(file).fileName());
    if (showing.result == CalculatorDocument::Shown::Damaged) // a long path doesn't hide the reason
        parts_.KomLine.ShowError(
            0, u"Nie można pobrać pliku: %1  %2"_s.arg(showing.problem, native(file)));
    if (!showing.isShown())
        return false;
    opened.warning = showing.problem;
    const bool isNew = showing.result == CalculatorDocument::Shown::AsNew;
    belongsTo(isNew ? KeptFile() : opened);
    if (isNew)
        parts_.changes.note();
    Q_EMIT documentShown();
    if (showing.problem.isEmpty())
        parts_.KomLine.ShowInfo((isNew ? u" Utworzono nowy dokument na podstawie pliku txt: "_s
                                       : u" Pobrano plik txt: "_s) +
                                native(file));
    else
        parts_.KomLine.ShowWarning(showing.problem);
    return true;
}

CalculatorDocument::Showing DocumentSession::load(const FileContent &file, const QString &name)
{
    if (file.problem)
        return {CalculatorDocument::Shown::Damaged, file.problem.message()};
    return document_.load(file.bytes, name);
}

// --- Saving

std::optional<QByteArray> DocumentSession::textFor(WriteFor purpose)
{
    std::optional<QByteArray> text = document_.write(purpose);
    if (!text)
        parts_.services.prompter.MsgBoxError(
            u"Dokument zawiera znaki, których nie można zapisać."_s, {}, kind_.savingTitle);
    return text;
}

bool DocumentSession::write(KeptFile &file, WriteFor purpose)
{
    const std::optional<QByteArray> text = textFor(purpose);
    return text && parts_.services.prompter.ReportIOError(file.write(*text));
}

/// The current file keeps what is known of it when the user chooses it again.
bool DocumentSession::saveIn(KeptFile file)
{
    if (file_.isCalled(file.name()))
        file = file_;
    if (file.name().isEmpty() || !parts_.services.prompter.mayReplace(file, kind_.savingTitle) ||
        !write(file, WriteFor::File)) {
        parts_.KomLine.ShowWarning(kind_.notSaved);
        return false;
    }
    belongsTo(file);
    if (workingCopy_)
        keepCopy(); // the next start must not show it as it was before
    const QString saved = u" Zapisano plik txt: "_s + native(file.name());
    if (const QString leftOut = document_.leftOut(); leftOut.isEmpty())
        parts_.KomLine.ShowInfo(saved);
    else // a long path doesn't hide it
        parts_.KomLine.ShowWarning(leftOut + u".  "_s + saved.trimmed());
    return true;
}

bool DocumentSession::save()
{
    if (currentFile().isEmpty())
        return saveAs();
    parts_.KomLine.Clear();
    if (!document_.isReadable())
        return false;
    return mayReplaceHeading() ? saveIn(file_) : saveInChosen(newPlace());
}

/// A heading that was added makes no other document. Over what the last run has left, though, the
/// next customer may have been typed.
bool DocumentSession::isOfFile() const
{
    const QString heading = document_.heading();
    const bool isAdded = !StanDok_.isNew() && (heading.isEmpty() || headingInFile_.isEmpty());
    return isAdded || (!heading.isEmpty() && EqualNoCase(heading, headingInFile_));
}

bool DocumentSession::mayReplaceHeading()
{
    return isOfFile() ||
           parts_.services.prompter.mayLose(
               u"Plik %1 zawiera dokument: %2\nTeraz jest to: %3\n"_s.arg(name(), headingInFile_,
                                                                          document_.heading()),
               u"Czy zastąpić ten plik ?  (\"Nie\" - zapis w innym pliku)"_s, kind_.savingTitle);
}

bool DocumentSession::saveAs()
{
    const bool hasPlace = !currentFile().isEmpty() || (isOfFile() && !file_.name().isEmpty());
    return saveInChosen(hasPlace ? ownPlace() : newPlace());
}

/// When yesterday's document is saved again, it replaces its own file, and isn't there, and
/// counted, twice, unless the user has gone to another folder since: a file of that name is another
/// document there.
FileChoice DocumentSession::ownPlace()
{
    FileChoice place = fileChoice(kind_.savingTitle);
    const QFileInfo own(file_.name());
    if (currentFile().isEmpty() && !isFolderChosen_ && CheckFolderExists(own.path()))
        place.folder = own.path();
    place.name = own.completeBaseName();
    if (QDir(place.folder) != own.dir())
        place.name = freeFileName(place.folder, place.name, kind_.extension);
    return place;
}

/// Under its heading. A debtor may have documents already, and none of them is replaced.
FileChoice DocumentSession::newPlace()
{
    FileChoice place = fileChoice(kind_.savingTitle);
    if (const QString heading = document_.heading(); !heading.isEmpty())
        place.name = freeFileName(place.folder, heading, kind_.extension);
    return place;
}

bool DocumentSession::saveInChosen(const FileChoice &place)
{
    parts_.KomLine.Clear();
    if (!document_.isReadable())
        return false;
    if (isBlank()) {
        parts_.KomLine.ShowWarning(kind_.notSaved);
        return false;
    }
    return saveIn(KeptFile(parts_.services.prompter.fileToSave(window_, place)));
}

bool DocumentSession::saveWithoutPersonalData()
{
    parts_.KomLine.Clear();
    if (document_.isEmpty() || !document_.isReadable())
        return false;
    const QString title = kind_.savingTitle + u" (bez danych osobowych)"_s;
    QString file =
        parts_.services.prompter.fileToSave(window_, fileChoice(title, u"Dane_Kalkulator_VELT"_s));
    if (file_.isCalled(file)) {
        parts_.services.prompter.MsgBoxError(u"W tym pliku jest zapisany otwarty dokument."_s,
                                             u"Kopię bez danych osobowych zapisz pod inną nazwą."_s,
                                             title);
        file.clear();
    }
    KeptFile copy(file);
    if (file.isEmpty() || !write(copy, WriteFor::Others)) {
        parts_.KomLine.ShowWarning(kind_.notSaved);
        return false;
    }
    parts_.KomLine.ShowInfo(u" Zapisano plik txt: "_s + native(file));
    document_.showCopy(
        Windows1250::toText(readFile(file).bytes).trimmed().split(u"\r\n"_s),
        u"Zanonimizowany plik z danymi programu \"Zudivazaro razaduzav VELT\" - plik "
        "został zapisany na dysku w postaci wyświetlonej poniżej"_s);
    return true;
}

// --- From run to run

void DocumentSession::restore()
{
    workingCopy_.emplace(deskFolder(parts_.services), u"DeskDok"_s + kind_.mark);
    // A change doesn't put the copy off: whoever types without a pause would never have one.
    connect(&parts_.changes, &DocumentChanges::changed, this, [this] {
        if (!copyIsDue_->isActive())
            copyIsDue_->start();
    });
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, &DocumentSession::keepAtSessionEnd);

    const auto [copy, problem] = workingCopy_->read();
    const bool isThere = problem || !copy.text.isEmpty();
    const auto showing = isThere ? load({copy.text, problem}, {}) : CalculatorDocument::Showing();
    if (showing.isShown() && (copy.isUnsaved || kind_.leaves == DocumentKind::Leaves::WithWindow)) {
        belongsTo(KeptFile());
        file_ = copy.file;
        if (copy.isUnsaved && !isBlank())
            parts_.changes.note();
        Q_EMIT documentShown();
        // A drive that is away is asked once: each answer may take a while.
        const bool isOld =
            QFile::exists(file_.name()) && file_.riskOfWriting() == KeptFile::Risk::SavedByOthers;
        parts_.KomLine.ShowWarnings(
            {copy.leftOut,
             isOld ? u"Plik zapisano w międzyczasie w innym oknie lub na innym komputerze: "_s +
                         native(file_.name())
                   : QString()});
    } else {
        showNew(); // in the view of the last one
    }
    if (!showing.problem.isEmpty())
        parts_.KomLine.ShowError(0, showing.problem + u"  "_s +
                                        native(workingCopy_->setAside(parts_.services.calendar)));
}

bool DocumentSession::close()
{
    if (currentFile().isEmpty())
        return true;
    if (parts_.changes.areThere() &&
        !parts_.services.prompter.mayLose(kind_.closing.arg(name()),
                                          u"Czy zamknąć okno kalkulatora ?"_s,
                                          u"Zamykanie okna kalkulatora."_s))
        return false;
    if (kind_.leaves == DocumentKind::Leaves::WithWindow)
        showNew();
    return true;
}

WorkingDocument DocumentSession::toKeep(const QByteArray &text) const
{
    // One that leaves with the program stays all the same while it has no file.
    const bool hasNoFile =
        kind_.leaves == DocumentKind::Leaves::WithProgram && currentFile().isEmpty();
    return {text, parts_.changes.areThere() || hasNoFile, document_.leftOut(),
            isOfFile() ? file_ : KeptFile()};
}

bool DocumentSession::keep()
{
    const auto text = textFor(WriteFor::File);
    const bool isKept =
        text && parts_.services.prompter.ReportIOError(workingCopy_->keep(toKeep(*text)));
    return isKept || !isUnsaved();
}

void DocumentSession::keepAtSessionEnd()
{
    if (const auto text = document_.write(WriteFor::File))
        (void)workingCopy_->keep(toKeep(*text));
}

void DocumentSession::keepCopy()
{
    const auto told = [this](const FileProblem &problem) {
        QMetaObject::invokeMethod(this, [this, problem] { copyWritten(problem); });
    };
    const auto text = document_.write(WriteFor::File);
    if (text && !workingCopy_->keepSoon(toKeep(*text), told))
        copyIsDue_->start(); // the disk is slow
}

/// Whoever types on would clear the line before reading it; the next copy, already due, tells then.
void DocumentSession::copyWritten(const FileProblem &problem)
{
    if (!problem) {
        copyFails_ = false;
        return;
    }
    if (!copyFails_ && parts_.changes.areThere() && !copyIsDue_->isActive()) {
        copyFails_ = true;
        parts_.KomLine.ShowWarning(
            u"Zapisz dokument, bo jego kopia na wypadek awarii nie powstała.  "_s +
            problem.message());
    }
}

// --- Folders

void DocumentSession::useFolder(const QString &folder)
{
    currentFolder_ = folder;
    if (!EqualNoCase(folder, homeFolder_))
        recentFolders.remember(folder);
}

bool DocumentSession::chooseFolder(const QString &folder)
{
    parts_.KomLine.Clear();
    if (!CheckFolderExists(folder)) {
        parts_.KomLine.ShowWarning(u" Nie znaleziono foldera: "_s + native(folder));
        return false;
    }
    useFolder(folder);
    isFolderChosen_ = true;
    return true;
}

void DocumentSession::goHome()
{
    if (chooseFolder(homeFolder_))
        parts_.KomLine.ShowWarning(u"  ! Folder bieżący został zmieniony na: "_s +
                                   native(homeFolder_));
}
