#include "calculator/document_session.h"

#include "core/polish_letters.h"
#include "core/windows1250.h"
#include "platform/data_path.h"
#include "platform/folders.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QDir>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

static const QString savingTitle = u"VELT-YRT Zapis dokumentu w postaci pliku tekstowego"_s;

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

DocumentSession::DocumentSession(const DocumentKind &kind, const DocumentRoutines &document,
                                 const WindowServices &services, _TKomLineGOX &statusLine,
                                 QWidget *window)
    : QObject(window)
    , recentDocuments(listFile(services, u"HistOpenDok"_s + kind.mark), 10)
    , recentFolders(listFile(services, u"HistOpenFld"_s + kind.mark))
    , kind_(kind)
    , document_(document)
    , services_(services)
    , statusLine_(statusLine)
    , window_(window)
    , StanDok_(services.prompter, u" YRT-CALC "_s)
    , name_(kind.newName)
    , homeFolder_(services.dataPath.GetPath(3))
    , currentFolder_(recentFolders.paths().value(0, homeFolder_))
    , workingCopy_(deskFolder(services), u"DeskDok"_s + kind.mark, services.settings)
{
    StanDok_.NewDok(name_);
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, &DocumentSession::keepAtSessionEnd);
}

DocumentSession::~DocumentSession() = default;

// --- The current document

QString DocumentSession::title(int longestFolder) const
{
    if (currentFile_.isEmpty())
        return name_;
    return u"Zarejestrowany: %1.%2 (%3)"_s.arg(
        name_, kind_.extension, ShortenPath(shown(folderOf(currentFile_)), longestFolder));
}

bool DocumentSession::isChanged() const
{
    return StanDok_.modified || document_.isChanged();
}

void DocumentSession::setChanged()
{
    StanDok_.modified = true;
    Q_EMIT stateChanged();
}

bool DocumentSession::mayLeave(_stan_Zestawu_Danych::Leaving question)
{
    StanDok_.modified = isChanged();
    return StanDok_.ConfirmLeave(question);
}

void DocumentSession::showNew()
{
    document_.clear();
    document_.forgetChanges();
    currentFile_.clear();
    name_ = kind_.newName;
    StanDok_.NewDok(name_);
    Q_EMIT stateChanged();
}

/// What is shown is now what the file holds.
void DocumentSession::becomes(const QString &file)
{
    constexpr int longestName = 40;
    currentFile_ = file;
    name_ = UpperCaseLong(QFileInfo(file).completeBaseName()).left(longestName);
    StanDok_.OpenDok(name_, true);
    document_.forgetChanges();
    recentDocuments.remember(file);
    useFolder(folderOf(file));
    Q_EMIT stateChanged();
}

bool DocumentSession::newDocument()
{
    if (!mayLeave(_stan_Zestawu_Danych::StartNewDocument))
        return false;
    statusLine_.Clear();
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
    statusLine_.Clear();
    const QString file = services_.prompter.fileToOpen(
        window_, fileChoice(u"VELT-YRT Pobieranie dokumentu z załącznikami"_s));
    if (file.isEmpty())
        return false;
    if (!EqualNoCase(QFileInfo(file).suffix(), kind_.extension)) {
        statusLine_.ShowError(101, QFileInfo(file).fileName());
        return false;
    }
    return open(file);
}

bool DocumentSession::open(const QString &file)
{
    statusLine_.Clear();
    if (!CheckFileExists(file)) {
        if (CheckFolderExists(folderOf(file))) // where it may have another name now
            useFolder(folderOf(file));
        statusLine_.ShowError(0, u"Nie znaleziono pliku: "_s + shown(file));
        return false;
    }
    if (!mayLeave(_stan_Zestawu_Danych::FetchDocument))
        return false;

    const auto [text, problem] = readFile(file);
    const DocumentRoutines::Shown result =
        problem ? DocumentRoutines::Shown{false, problem.message()} : document_.show(text);
    if (result.isShown) {
        keepsCopy_ = false;
        becomes(file);
        statusLine_.ShowInfo(u" Pobrano plik txt: "_s + shown(file));
    }
    tell(result, file);
    return result.isShown;
}

/// What is wrong with the document, if anything.
void DocumentSession::tell(const DocumentRoutines::Shown &result, const QString &file)
{
    if (!result.isShown)
        statusLine_.ShowError(0,
                              u"Nie można pobrać pliku: %1  %2"_s.arg(shown(file), result.problem));
    else if (!result.problem.isEmpty())
        statusLine_.ShowWarning(result.problem);
}

// --- Saving

std::optional<QByteArray> DocumentSession::textFor(WriteFor purpose)
{
    std::optional<QByteArray> text = document_.write(purpose);
    if (!text)
        services_.prompter.MsgBoxError(u"Dokument zawiera znaki, których nie można zapisać."_s, {},
                                       savingTitle);
    return text;
}

std::optional<QByteArray> DocumentSession::write(const QString &file, WriteFor purpose)
{
    std::optional<QByteArray> text = textFor(purpose);
    if (text && !services_.prompter.ReportIOError(writeFile(file, *text)))
        text.reset();
    return text;
}

bool DocumentSession::saveIn(const QString &file, WriteFor purpose)
{
    if (file.isEmpty() || !write(file, purpose)) {
        statusLine_.ShowWarning(kind_.notSaved);
        return false;
    }
    becomes(file);
    statusLine_.ShowInfo(u" Zapisano plik txt: "_s + shown(file));
    return true;
}

QString DocumentSession::fileToSave(const QString &title, const QString &name)
{
    QString file = services_.prompter.fileToSave(window_, fileChoice(title, name));
    if (file.isEmpty() || EqualNoCase(QFileInfo(file).suffix(), kind_.extension))
        return file;

    file += u'.' + kind_.extension; // "Kowalski.txt"
    return services_.prompter.mayWrite(file, title) ? file : QString();
}

bool DocumentSession::save()
{
    if (currentFile_.isEmpty())
        return saveAs();
    statusLine_.Clear();
    return document_.isReadable() && saveIn(currentFile_, WriteFor::File);
}

bool DocumentSession::saveAs()
{
    statusLine_.Clear();
    if (document_.isEmpty() || !document_.isReadable())
        return false;
    const QString proposed = currentFile_.isEmpty() ? QString() : name_;
    return saveIn(fileToSave(savingTitle, proposed), WriteFor::NewFile);
}

bool DocumentSession::saveWithoutPersonalData()
{
    statusLine_.Clear();
    if (document_.isEmpty() || !document_.isReadable())
        return false;
    const QString title = savingTitle + u" (bez danych osobowych)"_s;
    QString file = fileToSave(title, u"Dane_Kalkulator_VELT"_s);
    if (CheckFileExists(file) &&
        QFileInfo(existingName(file)) == QFileInfo(existingName(currentFile_))) {
        services_.prompter.MsgBoxError(u"W tym pliku jest zapisany otwarty dokument."_s,
                                       u"Kopię bez danych osobowych zapisz pod inną nazwą."_s,
                                       title);
        file.clear();
    }
    const auto text = file.isEmpty() ? std::nullopt : write(file, WriteFor::Others);
    if (!text) {
        statusLine_.ShowWarning(kind_.notSaved);
        return false;
    }
    statusLine_.ShowInfo(u" Zapisano plik txt: "_s + shown(file));
    document_.showText(
        Windows1250::toText(*text).trimmed().split(u"\r\n"_s),
        u"Zanonimizowany plik z danymi programu \"Zudivazaro razaduzav VELT\" - plik "
        "został zapisany na dysku w postaci wyświetlonej poniżej"_s);
    return true;
}

// --- From run to run

void DocumentSession::restore()
{
    const QByteArray text = workingCopy_.text();
    if (text.isEmpty()) {
        showNew();
        return;
    }
    const DocumentRoutines::Shown result = document_.show(text);
    if (result.isShown && !document_.isEmpty()) {
        document_.forgetChanges();
        StanDok_.modified = workingCopy_.isUnsaved();
        Q_EMIT stateChanged();
    } else {
        showNew();
        keepsCopy_ = !result.isShown;
    }
    tell(result, workingCopy_.file());
}

bool DocumentSession::close()
{
    if (keepsCopy_ && document_.isEmpty())
        return true;
    const bool isUnsaved = isChanged();
    const bool isKeptAlready =
        keptAtSessionEnd_ && keptAtSessionEnd_ == document_.write(WriteFor::File);
    if (isUnsaved && !isKeptAlready &&
        !services_.prompter.MsgBoxYesNo(kind_.closing.arg(name_), kind_.closingQuestion,
                                        kind_.closingCaption))
        return false;
    const auto text = textFor(WriteFor::File);
    const bool isKept =
        text && services_.prompter.ReportIOError(workingCopy_.keep(*text, isUnsaved));
    if (isUnsaved && !isKept)
        return false;
    showNew();
    keepsCopy_ = true;
    return true;
}

void DocumentSession::keepAtSessionEnd()
{
    if (keepsCopy_ && document_.isEmpty())
        return;
    keptAtSessionEnd_ = document_.write(WriteFor::File);
    if (keptAtSessionEnd_ && workingCopy_.keep(*keptAtSessionEnd_, isChanged()))
        keptAtSessionEnd_.reset();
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
    statusLine_.Clear();
    if (!CheckFolderExists(folder)) {
        statusLine_.ShowWarning(u" Nie znaleziono foldera: "_s + shown(folder));
        return false;
    }
    useFolder(folder);
    return true;
}

void DocumentSession::goHome()
{
    if (chooseFolder(homeFolder_))
        statusLine_.ShowWarning(u"  ! Folder bieżący został zmieniony na: "_s + shown(homeFolder_));
}
