// What the program's menu and its start do about new versions and news: the questions, the
// messages, and the way from a checked download to the running program.
#pragma once

#include "toolkit/prompter.h"
#include "toolkit/window_services.h"
#include "updates/news.h"
#include "updates/program_updates.h"

#include <QObject>

#include <atomic>
#include <functional>
#include <thread>

struct UpdateChoices;

/// Where this program stands and what it may do with a new version.
struct UpdatePlaces {
    UpdateServer server = updateServer();
    QUrl news = newsAddress();
    bool newsPlainAllowed = false; ///< http, as tests have it on their own machine
    RunningVersion running = RunningVersion::ofThisProgram();
    QString programFile = {}; ///< of the running program
    QString downloads = {};   ///< proposed for what is fetched
    bool canInstall = false;  ///< the server's setup program runs here
    /// Starts a program that outlives this one; false when it can't.
    std::function<bool(const QString &file)> startProgram = startDetached;
    QUrl downloadPage = {}; ///< for people, where it doesn't

    static UpdatePlaces ofThisProgram();
    static bool startDetached(const QString &file);
};

/// What the user wants to be told at the start.
struct StartWishes {
    bool news = true;
    bool newVersions = true;
    bool notes = true; ///< what a newer version changes

    bool operator==(const StartWishes &) const = default;
};

class UpdateCommands : public QObject
{
    Q_OBJECT

public:
    UpdateCommands(const WindowServices &services, UpdatePlaces places, QWidget *window);
    ~UpdateCommands() override;

    bool hasServer() const { return places_.server.isConfigured(); }
    bool hasSavedVersions() const;

    /// Asked before another program takes this one's place: false when something open cannot be
    /// kept.
    std::function<bool()> mayEnd = [] { return true; };
    /// As the user's options are now.
    std::function<StartWishes()> wishes = [] { return StartWishes(); };

    /// After the window is shown: asks for news and a newer version, as far as the user wants them.
    /// Nothing waits for the answers, and who works in another window by then is told when he is
    /// back in this one.
    void start();

public Q_SLOTS:
    void TMICheckVersionNowClick();
    void TMIDownloadAktVerClick();
    void TMIDispHistUpdateClick();
    void RestorePreviousVersion();

Q_SIGNALS:
    /// What the last question to a server has shown.
    void internetSeen(bool isThere);
    void newerVersionFound(const QString &hint);
    /// They were changed in a message.
    void wishesChanged(const StartWishes &wishes);
    /// The program must end, for another one to take its place.
    void endRequested();

protected:
    bool eventFilter(QObject *receiver, QEvent *event) override;

private:
    static inline const QString program = QStringLiteral("\"Zudivazaro razaduzav VELT\"");

    struct Found {
        std::optional<News> news = {};
        std::optional<ProgramUpdates::Notes> notes = {}; ///< of a newer version
        bool hasInternet = false;                        ///< one of the servers was found
    };
    Found lookAround(const StartWishes &wanted) const;
    void showFound(const Found &found);
    void tellFound();
    void showNews(const News &news);
    void showNotes(const ProgramUpdates::Notes &notes);
    void download(const ServerList &list, const UpdateChoices &choices);
    void install(const ServerList &list, const QString &setupFile, const UpdateChoices &choices);
    void removeInstalledDownload();
    QString copiesFolder() const;
    void tellCurrent();
    void tell(const QString &text, const QString &caption, MessageIcon icon);

    const WindowServices services_;
    const UpdatePlaces places_;
    const ProgramUpdates updates_;
    QWidget *const window_;
    Found untold_;
    std::atomic<bool> isClosing_ = false;
    std::thread atStart_;
};
