// A plugin that Qt loads into any program when the environment asks for it. When the program's
// first window has been painted, it prints the milliseconds since the start and the megabytes in
// use, and ends the program. bench/start compares programs with it, which need no change for that.
#include <QCoreApplication>
#include <QEvent>
#include <QFile>
#include <QGenericPlugin>
#include <QTimer>

#include <chrono>
#include <cstdio>
#include <cstdlib>

namespace
{

double millisecondsSinceStart()
{
    using namespace std::chrono;
    const auto now = duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
    return double(now - qEnvironmentVariable("FIRST_WINDOW_START").toLongLong()) / 1000;
}

/// The program's share of the memory in use: what it shares with others counts in part.
double megabytes()
{
    QFile file(QStringLiteral("/proc/self/smaps_rollup"));
    if (file.open(QIODevice::ReadOnly)) {
        for (const QByteArray &line : file.readAll().split('\n')) {
            if (line.startsWith("Pss:"))
                return line.mid(4).chopped(2).trimmed().toDouble() / 1024;
        }
    }
    return 0;
}

class FirstWindow : public QObject
{
public:
    bool eventFilter(QObject *, QEvent *event) override
    {
        if (event->type() == QEvent::Expose) {
            QCoreApplication::instance()->removeEventFilter(this);
            QTimer::singleShot(0, [] {
                const double time = millisecondsSinceStart();
                std::printf("%.1f %.1f\n", time, megabytes());
                std::fflush(stdout);
                std::_Exit(0);
            });
        }
        return false;
    }
};

} // namespace

class FirstWindowPlugin : public QGenericPlugin
{
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "first_window.json")

public:
    QObject *create(const QString &, const QString &) override
    {
        auto *watcher = new FirstWindow;
        QCoreApplication::instance()->installEventFilter(watcher);
        return watcher;
    }
};

#include "first_window.moc"
