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

static const QString closingCaption = u"Zamykanie okna kalkulatora."_s;

static QString shown(const QString &path)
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
    , name_(kind.newName)
    , homeFolder_(parts.services.dataPath.GetPath(3))
    , currentFolder_(recentFolders.paths().value(0, homeFolder_))
    , workingCopy_(deskFolder(parts.services), u"DeskDok"_s + kind.mark)
    , copyIsDue_(new QTimer(this))
{
    StanDok_.NewDok(name_);
    copyIsDue_->setSingleShot(true);
    copyIsDue_->setInterval(3000);
    connect(copyIsDue_, &QTimer::timeout, this, &DocumentSession::keepCopy);
    // Not anew with every change: whoever types without a pause would have no copy.
    connect(&parts.changes, &DocumentChanges::changed, this, [this] {
        if (!copyIsDue_->isActive())
            copyIsDue_->start();
    });
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, &DocumentSession::keepAtSessionEnd);
}

DocumentSession::~DocumentSession() = default;

// --- The current document

QString DocumentSession::title() const
{
    return currentFile().isEmpty() ? name_ : u"Zarejestrowany: %1.%2"_s.arg(name_, kind_.extension);
}

/// There is nothing to save. A document may begin with its name.
bool DocumentSession::isBlank()
{
    return document_.isEmpty() && document_.heading().isEmpty();
}

/// Something would be lost that can be saved, or that is only half typed.
bool DocumentSession::isUnsaved()
{
    return parts_.changes.areThere() &&
           (!currentFile().isEmpty() || !isBlank() || !document_.isReadable());
}

bool DocumentSession::mayLeave(_stan_Zestawu_Danych::Leaving question)
{
    returnUnsaved(); // an index may open documents here while the window is closed
    StanDok_.modified = isUnsaved();
    return StanDok_.ConfirmLeave(question);
}

void DocumentSession::showNew()
{
    document_.clear();
    becomesNew();
    parts_.KomLine.Clear(); // it told of the last one
    Q_EMIT documentShown();
}

/// A new document belongs to a file without a name.
void DocumentSession::belongsTo(const KeptFile &file)
{
    constexpr int longestName = 40;
    file_ = file;
    headingInFile_ = document_.heading();
    if (file.name().isEmpty()) {
        name_ = kind_.newName;
        StanDok_.NewDok(name_);
    } else {
        name_ = UpperCaseLong(QFileInfo(file.name()).completeBaseName()).left(longestName);
        StanDok_.OpenDok(name_, true);
        useFolder(folderOf(file.name()));
    }
    parts_.changes.forget();
    Q_EMIT stateChanged();
}

/// What is shown is now what the file holds.
void DocumentSession::becomes(const KeptFile &file)
{
    recentDocuments.remember(file.name());
    belongsTo(file);
    isOlder_ = false;
}

bool DocumentSession::newDocument()
{
    if (!mayLeave(_stan_Zestawu_Danych::StartNewDocument))
        return false;
    showNew();
    keepNow(); // the last one doesn't come back
    return true;
}

void DocumentSession::leaveFile()
{
    becomesNew();
    if (!document_.isEmpty())
        parts_.changes.note();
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
        parts_.KomLine.ShowError(0, u"Nie znaleziono pliku: "_s + shown(file));
        return false;
    }
    return mayLeave(_stan_Zestawu_Danych::FetchDocument) && show(file);
}

bool DocumentSession::show(const QString &file)
{
    KeptFile opened(file);
    const auto showing = load(opened.read(), QFileInfo(file).fileName());
    if (showing.isShown()) {
        const bool isOther = showing.result == CalculatorDocument::Shown::AsNew;
        if (isOther)
            opened = KeptFile();
        opened.warning = showing.problem;
        if (isOther) {
            belongsTo(opened);
            parts_.changes.note();
        } else {
            becomes(opened);
        }
        keepNow();
        Q_EMIT documentShown();
        parts_.KomLine.ShowInfo(u" Pobrano plik txt: "_s + shown(file));
    }
    tell(showing, file);
    return showing.isShown();
}

CalculatorDocument::Showing DocumentSession::load(const FileContent &file, const QString &name)
{
    if (file.problem)
        return {CalculatorDocument::Shown::Damaged, file.problem.message()};
    return document_.load(file.bytes, name);
}

/// What is wrong with the document, if anything. A long path doesn't push the reason out of sight.
void DocumentSession::tell(const CalculatorDocument::Showing &showing, const QString &file)
{
    if (showing.result == CalculatorDocument::Shown::Damaged)
        parts_.KomLine.ShowError(
            0, u"Nie można pobrać pliku: %1  %2"_s.arg(showing.problem, shown(file)));
    else if (!showing.problem.isEmpty())
        parts_.KomLine.ShowWarning(showing.problem);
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

/// Returns the text.
std::optional<QByteArray> DocumentSession::write(KeptFile &file, WriteFor purpose)
{
    const std::optional<QByteArray> text = textFor(purpose);
    const bool isWritten = text && parts_.services.prompter.ReportIOError(file.write(*text));
    return isWritten ? text : std::nullopt;
}

/// The current file keeps what is known of it when the user chooses it again.
bool DocumentSession::saveIn(KeptFile file, WriteFor purpose)
{
    if (file_.isCalled(file.name()))
        file = file_;
    std::optional<QByteArray> text;
    if (!file.name().isEmpty() && parts_.services.prompter.mayReplace(file, kind_.savingTitle))
        text = write(file, purpose);
    if (!text) {
        parts_.KomLine.ShowWarning(kind_.notSaved);
        return false;
    }
    document_.written(*text);
    becomes(file);
    keepNow();
    parts_.KomLine.ShowInfo(u" Zapisano plik txt: "_s + shown(file.name()));
    return true;
}

QString DocumentSession::fileToSave(const QString &title, const QString &name)
{
    return parts_.services.prompter.fileToSave(window_, fileChoice(title, name));
}

bool DocumentSession::save()
{
    if (currentFile().isEmpty())
        return saveAs();
    parts_.KomLine.Clear();
    if (!document_.isReadable())
        return false;
    const QString heading = document_.heading();
    // The first letter of an older file's becomes a capital as soon as it is accepted.
    const bool maybeNext = !EqualNoCase(heading, headingInFile_) || (heading.isEmpty() && isOlder_);
    if (maybeNext && (isBlank() || !isStillThatOfItsFile()))
        return saveInChosen(WriteFor::File, heading.isEmpty()
                                                ? fileName()
                                                : suggestedFileName(heading, kind_.extension));
    return saveIn(file_, WriteFor::File);
}

/// A corrected name makes no second document, which summaries would count, too.
bool DocumentSession::isStillThatOfItsFile()
{
    const auto called = [](const QString &heading) {
        return heading.isEmpty() ? u"(bez opisu)"_s : heading;
    };
    const QString heading = document_.heading();
    const QString doubt =
        heading.isEmpty() && headingInFile_.isEmpty()
            ? u"Dokument nie ma opisu, więc nie wiadomo, czy to nadal ten z pliku %1\n"_s.arg(name_)
            : u"Plik %1 zawiera dokument: %2\nTeraz jest to: %3\n"_s.arg(
                  name_, called(headingInFile_), called(heading));
    return parts_.services.prompter.mayLose(
        doubt, u"Czy zastąpić ten plik ?  (\"Nie\" - zapis w innym pliku)"_s, kind_.savingTitle);
}

bool DocumentSession::saveAs()
{
    // A new file may leave something out, but not what no other file has.
    return saveInChosen(currentFile().isEmpty() ? WriteFor::File : WriteFor::NewFile, fileName());
}

QString DocumentSession::fileName() const
{
    return QFileInfo(currentFile()).completeBaseName();
}

bool DocumentSession::saveInChosen(WriteFor purpose, const QString &name)
{
    parts_.KomLine.Clear();
    if (!document_.isReadable())
        return false;
    if (isBlank()) {
        parts_.KomLine.ShowWarning(kind_.notSaved);
        return false;
    }
    return saveIn(KeptFile(fileToSave(kind_.savingTitle, name)), purpose);
}

bool DocumentSession::saveWithoutPersonalData()
{
    parts_.KomLine.Clear();
    if (document_.isEmpty() || !document_.isReadable())
        return false;
    const QString title = kind_.savingTitle + u" (bez danych osobowych)"_s;
    QString file = fileToSave(title, u"Dane_Kalkulator_VELT"_s);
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
    parts_.KomLine.ShowInfo(u" Zapisano plik txt: "_s + shown(file));
    document_.showCopy(
        Windows1250::toText(readFile(file).bytes).trimmed().split(u"\r\n"_s),
        u"Zanonimizowany plik z danymi programu \"Zudivazaro razaduzav VELT\" - plik "
        "został zapisany na dysku w postaci wyświetlonej poniżej"_s);
    return true;
}

// --- From run to run

/// What has become meanwhile of the file of a document that was kept here; empty when nothing has.
static QString changeOf(const KeptFile &file, KeptFile::Risk risk)
{
    switch (risk) {
    case KeptFile::Risk::Missing:
        return u"Zapisz dokument, bo nie ma już jego pliku: "_s + shown(file.name());
    case KeptFile::Risk::SavedByOthers:
        return u"Porównaj niezapisany dokument z jego plikiem, który w międzyczasie zmieniono: "_s +
               shown(file.name());
    case KeptFile::Risk::MayBeDamaged:
    case KeptFile::Risk::None: break;
    }
    return {};
}

/// To learn it, the document is shown. None when that fails.
std::optional<QString> DocumentSession::headingIn(KeptFile file)
{
    return load(file.read(), {}).isShown() ? std::optional(document_.heading()) : std::nullopt;
}

void DocumentSession::restore()
{
    isClosed_ = false;
    auto [copy, problem] = workingCopy_.read();
    KeptFile &file = copy.file;
    const KeptFile::Risk risk = file.riskOfWriting();
    if (risk == KeptFile::Risk::SavedByOthers && !copy.isUnsaved && show(file.name())) {
        isOlder_ = true;
        return;
    }
    const bool isThere = problem || !copy.text.isEmpty();
    // What was not saved may be the next document already, begun on the one in the file.
    const auto headingInFile =
        copy.isUnsaved && !file.name().isEmpty() ? headingIn(file) : std::nullopt;
    auto showing = isThere ? load({copy.text, problem}, {}) : CalculatorDocument::Showing();
    if (!showing.isShown()) {
        showNew();
        if (isThere)
            tell(showing, workingCopy_.setAside(parts_.services.calendar));
        return;
    }
    // The copy of a doubtful document is itself sound.
    if (showing.problem.isEmpty())
        showing.problem = file.warning;
    file.warning = showing.problem;
    belongsTo(isBlank() ? KeptFile() : file);
    headingInFile_ = headingInFile.value_or(document_.heading());
    const QString change = changeOf(file, risk);
    const bool isChanged = !isBlank() && (copy.isUnsaved || !change.isEmpty());
    if (isChanged)
        parts_.changes.note();
    Q_EMIT documentShown();
    if (isChanged && showing.problem.isEmpty())
        showing.problem = change.isEmpty() ? kind_.notSaved : change;
    tell(showing, {});
}

void DocumentSession::returnUnsaved()
{
    if (isClosed() && workingCopy_.isUnsaved())
        restore();
}

/// What cannot be read would be gone tomorrow, so nobody closes it away unwarned.
bool DocumentSession::mayCloseUnsaved()
{
    QString unsaved = kind_.closing.arg(name_);
    if (!document_.isReadable())
        unsaved += u"\nWskazana wartość jest błędna i nie zostanie zachowana."_s;
    return parts_.services.prompter.mayLose(unsaved, u"Czy zamknąć okno kalkulatora ?"_s,
                                            closingCaption);
}

/// Until something is typed or opened in its window.
bool DocumentSession::isClosed()
{
    isClosed_ = isClosed_ && !parts_.changes.areThere() && document_.isEmpty();
    return isClosed_;
}

bool DocumentSession::close()
{
    const bool isLost = isUnsaved();
    if (isClosed()) {
        showNew(); // what dialogs were told makes no document, but is a customer's
        return true;
    }
    if (isLost && !mayCloseUnsaved())
        return false;
    const auto text = textFor(WriteFor::File);
    const bool isKept =
        text && parts_.services.prompter.ReportIOError(workingCopy_.keep(present(*text)));
    if (isLost && !isKept)
        return false;
    showNew();
    isClosed_ = true;
    return true;
}

WorkingDocument DocumentSession::present(const QByteArray &text) const
{
    return {text, file_, parts_.changes.areThere()};
}

/// When the copy before must not come back. If it does, because the disk fails, nothing is lost.
void DocumentSession::keepNow()
{
    isClosed_ = false;
    if (kind_.isPart)
        return;
    const auto text = document_.write(WriteFor::File);
    if (!text || workingCopy_.keep(present(*text)))
        copyIsDue_->start();
}

void DocumentSession::keepCopy()
{
    if (kind_.isPart || isClosed())
        return;
    const auto told = [this](const FileProblem &problem) {
        QMetaObject::invokeMethod(this, [this, problem] { copyWritten(problem); });
    };
    const auto text = document_.write(WriteFor::File);
    if (text && !workingCopy_.keepSoon(present(*text), told))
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

void DocumentSession::keepAtSessionEnd()
{
    if (!isClosed())
        keepNow();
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
        parts_.KomLine.ShowWarning(u" Nie znaleziono foldera: "_s + shown(folder));
        return false;
    }
    useFolder(folder);
    return true;
}

void DocumentSession::goHome()
{
    if (chooseFolder(homeFolder_))
        parts_.KomLine.ShowWarning(u"  ! Folder bieżący został zmieniony na: "_s +
                                   shown(homeFolder_));
}
