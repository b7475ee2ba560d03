#include "updates/windows/update_commands.h"

#include "platform/program_info.h"
#include "print/windows/report_display.h"
#include "toolkit/shell.h"
#include "updates/program_copies.h"
#include "updates/windows/beside.h"

#include <QApplication>
#include <QProcess>
#include <QStandardPaths>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace
{

const QString openPage = u"Otwórz stronę domową programu w przeglądarce|"_s;

/// Without a connection not even the server's name can be looked up.
bool showsInternet(const TransferResult &result)
{
    return result.state != TransferState::UnknownServer;
}

/// A version whose notes are missing is as new as any other.
QStringList whatIsNew(const ProgramUpdates::Notes &notes)
{
    if (notes)
        return notes.lines;
    return {u"Nie można pobrać opisu zmian w nowej wersji."_s, notes.transfer.message};
}

QString state(bool first, bool second)
{
    return (first ? u"1"_s : u"0"_s) + (second ? u'1' : u'0');
}

} // namespace

UpdatePlaces UpdatePlaces::ofThisProgram()
{
    UpdatePlaces places;
    places.programFile = QCoreApplication::applicationFilePath();
    places.downloads = QStandardPaths::writableLocation(QStandardPaths::DownloadLocation);
    places.downloadPage = QUrl(homePage());
#ifdef Q_OS_WIN
    places.canInstall = true;
#endif
    return places;
}

bool UpdatePlaces::startDetached(const QString &file)
{
    return QProcess::startDetached(file, {});
}

UpdateCommands::UpdateCommands(const WindowServices &services, UpdatePlaces places, QWidget *window)
    : QObject(window)
    , services_(services)
    , places_(std::move(places))
    , updates_(places_.server, places_.running)
    , window_(window)
{
    removeReplacedProgram(places_.programFile);
    removeInstalledDownload();
}

UpdateCommands::~UpdateCommands()
{
    isClosing_ = true;
    if (atStart_.joinable())
        atStart_.join();
}

void UpdateCommands::tell(const QString &text, const QString &caption, MessageIcon icon)
{
    services_.prompter.MessQuestAskOwned(window_, text, caption, u"Dalej"_s, 1, icon, true);
}

// --- At the start

void UpdateCommands::start()
{
    const StartWishes wanted = wishes();
    const bool asks = places_.news.isValid() || (hasServer() && wanted.newVersions);
    if (!asks || atStart_.joinable())
        return;
    window_->installEventFilter(this);
    atStart_ = std::thread([this, wanted] {
        const Found found = lookAround(wanted);
        if (!isClosing_)
            QMetaObject::invokeMethod(
                this, [this, found] { showFound(found); }, Qt::QueuedConnection);
    });
}

/// In a thread of its own: it may take as long as the network does.
UpdateCommands::Found UpdateCommands::lookAround(const StartWishes &wanted) const
{
    const TransferProgress untilClosed = [this](qint64, qint64) { return !isClosing_; };
    Found found;
    if (places_.news.isValid()) {
        constexpr qint64 longestNews = 64 * 1024;
        const TransferResult text =
            Downloader(places_.newsPlainAllowed).read(places_.news, longestNews, untilClosed);
        if (text)
            found.news = readNews(text.bytes);
        found.hasInternet = showsInternet(text);
    }
    if (hasServer() && wanted.newVersions) {
        const ProgramUpdates::Check check = updates_.check(untilClosed);
        found.hasInternet = found.hasInternet || showsInternet(check.transfer);
        if (check && check.isNewer)
            found.notes = updates_.notes(check.list, untilClosed);
    }
    return found;
}

void UpdateCommands::showFound(const Found &found)
{
    Q_EMIT internetSeen(found.hasInternet);
    if (found.notes) {
        const QStringList hint =
            found.notes->lines +
            QStringList{u" "_s, u"Pobieranie aktualnej wersji programu %1"_s.arg(program)};
        Q_EMIT newerVersionFound(hint.join(u'\n').trimmed());
    }
    untold_ = found;
    tellFound();
}

bool UpdateCommands::eventFilter(QObject *receiver, QEvent *event)
{
    using namespace std::chrono_literals;
    // The click that brings the window to the front may open a calculator, or close the program.
    if (event->type() == QEvent::WindowActivate)
        QTimer::singleShot(500ms, this, &UpdateCommands::tellFound);
    return QObject::eventFilter(receiver, event);
}

/// A box would take the keyboard from somebody who types in a calculator.
void UpdateCommands::tellFound()
{
    const QWidget *inFront = QApplication::activeWindow();
    if (inFront && inFront != window_)
        return;
    const Found found = std::exchange(untold_, {});
    if (found.news && found.news->isShown(wishes().news, places_.running.date))
        showNews(*found.news);
    if (found.notes && wishes().notes)
        showNotes(*found.notes);
}

void UpdateCommands::showNews(const News &news)
{
    QStringList lines = news.lines;
    if (!news.forEveryone)
        lines += {u" "_s, u"[X] Wyświetl tą informację podczas uruchamiania programu"_s, u" "_s};
    StartWishes wanted = wishes();
    const QString caption = news.caption.isEmpty() ? programTitle() : news.caption;
    const Answer answer = services_.prompter.MessQuestAskChecks(
        window_, {50, 50}, {}, caption, lines, u"Dalej"_s, wanted.news ? u"1"_s : u"0"_s, 1,
        MessageIcon::Information, true);
    if (news.forEveryone || answer.states.isEmpty())
        return;
    wanted.news = answer.states.startsWith(u'1');
    Q_EMIT wishesChanged(wanted);
}

void UpdateCommands::showNotes(const ProgramUpdates::Notes &notes)
{
    const QStringList lines =
        whatIsNew(notes) +
        QStringList{u" "_s,
                    u"UWAGA - Program %1 nie wysyła żadnych danych podczas sprawdzania dostępności "
                    "nowej wersji !!!"_s.arg(program),
                    u" "_s,
                    u"[X] Sprawdź dostępność nowej wersji programu na starcie (zalecane)"_s,
                    u" "_s,
                    u"[X] Wyświetl informację o zmianach w nowej wersji programu"_s,
                    u" "_s};
    const bool hasPage = places_.downloadPage.isValid();
    StartWishes wanted = wishes();
    const Answer answer = services_.prompter.MessQuestAskChecks(
        window_, {50, 50}, {}, u"Dostępna jest nowa wersja programu %1"_s.arg(program), lines,
        (hasPage ? openPage : QString()) + u"Zamknij"_s, state(wanted.newVersions, wanted.notes),
        hasPage ? 2 : 1, MessageIcon::Exclamation, true);
    if (hasPage && answer.button == 1)
        OpenInShell(services_.prompter, places_.downloadPage);
    if (answer.states.size() < 2)
        return;
    wanted.newVersions = answer.states[0] == u'1';
    wanted.notes = answer.states[1] == u'1';
    Q_EMIT wishesChanged(wanted);
}

// --- From the menu

void UpdateCommands::TMICheckVersionNowClick()
{
    struct Learned {
        ProgramUpdates::Check check;
        ProgramUpdates::Notes notes = {};
    };
    const auto [check, notes] = runBeside(
        window_, services_.prompter, u"Pobieranie informacji o aktualnej wersji programu"_s,
        [this](const TransferProgress &progress) -> Learned {
            const ProgramUpdates::Check found = updates_.check(progress);
            return {found, found && found.isNewer ? updates_.notes(found.list, progress)
                                                  : ProgramUpdates::Notes()};
        });
    if (check.transfer.state == TransferState::Stopped ||
        notes.transfer.state == TransferState::Stopped)
        return;
    Q_EMIT internetSeen(showsInternet(check.transfer));
    if (!showsInternet(check.transfer)) {
        tell(u"Nie można sprawdzić dostępności nowej wersji programu.\r\n\r\n"
             "Brak dostępu do sieci internet !!!"_s,
             u"-=-  Brak połączenia z internetem  -=-"_s, MessageIcon::Warning);
        return;
    }
    if (!check) {
        tell(u"Brak możliwości sprawdzenia czy twoja wersja programu jest aktualna !\r\n\r\n"
             "Wystąpił błąd podczas pobierania informacji z serwera VELT !\r\n\r\n%1"_s.arg(
                 check.transfer.message),
             u"-=-   Sprawdzanie wersji programu %1   -=-"_s.arg(program),
             MessageIcon::Information);
        return;
    }
    if (!check.isNewer) {
        tellCurrent();
        return;
    }
    const QStringList lines =
        whatIsNew(notes) +
        QStringList{
            u" "_s,
            u"UWAGA - Program %1 nie wysyła żadnych danych podczas sprawdzania"_s.arg(program),
            u"                dostępności nowej wersji !!!"_s, u" "_s};
    const bool hasPage = places_.downloadPage.isValid();
    const QString buttons =
        u"Pobierz aktualną wersję programu|"_s + (hasPage ? openPage : QString()) + u"Zamknij"_s;
    const int answer =
        services_.prompter
            .MessQuestAskChecks(window_, {50, 50}, {},
                                u"Dostępna jest nowa wersja programu %1"_s.arg(program), lines,
                                buttons, {}, 2, MessageIcon::Exclamation, true)
            .button;
    if (answer == 1)
        TMIDownloadAktVerClick();
    else if (hasPage && answer == 2)
        OpenInShell(services_.prompter, places_.downloadPage);
}

void UpdateCommands::tellCurrent()
{
    tell(u"Twoja wersja programu %1 %2 jest aktualna !"_s.arg(program, ProgramVersionText(true)),
         u"-=-   Sprawdzanie wersji programu %1  -=-"_s.arg(program), MessageIcon::Information);
}

void UpdateCommands::TMIDispHistUpdateClick()
{
    const ProgramUpdates::Notes history = runBeside(
        window_, services_.prompter, u"-=-  Pobieranie informacji o historii zmian programu  -=-"_s,
        [this](const TransferProgress &progress) { return updates_.history(progress); });
    const QPoint corner = window_->pos() + QPoint(50, 50);
    if (history)
        _TDispPrintDok(services_, window_)
            .ShowAt({.left = corner.x(), .top = corner.y()}, history.lines,
                    u"Historia zmian programu %1"_s.arg(program), false);
    else if (history.transfer.state != TransferState::Stopped)
        tell(history.transfer.message, u"Historia zmian programu %1"_s.arg(program),
             MessageIcon::Warning);
}
