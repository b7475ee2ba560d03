// Two programs with two calculators each share their data, on a disk that is full at times, and do
// whatever comes to mind. Every word that was typed stays somewhere until somebody agrees to lose
// it.
#include "harness/harness.h"
#include "session_window.h"

#include <QRandomGenerator>

#include <array>

#ifdef Q_OS_UNIX
#include <csignal>
#include <sys/resource.h>
#endif

namespace
{

/// No file can be written while it is full, and what a folder holds is away with it.
class Disk
{
public:
    explicit Disk(const QString &folder)
        : folder_(folder)
    {
    }
    ~Disk() { setFull(false); }
    QString folder() const { return isThere_ ? folder_ : folder_ + u"-away"_s; }
    bool isThere() const { return isThere_; }
    void setThere(bool isThere)
    {
        const QString before = folder();
        isThere_ = isThere;
        QDir().rename(before, folder());
    }
    bool isFull() const { return isFull_; }
    void setFull([[maybe_unused]] bool isFull)
    {
#ifdef Q_OS_UNIX
        isFull_ = isFull;
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit limit = {};
        getrlimit(RLIMIT_FSIZE, &limit);
        limit.rlim_cur = isFull ? 0 : limit.rlim_max;
        setrlimit(RLIMIT_FSIZE, &limit);
#endif
    }

private:
    const QString folder_;
    bool isThere_ = true;
    bool isFull_ = false;
};

class Office
{
public:
    explicit Office(quint32 seed)
        : chance_(seed)
    {
        start(0);
        start(1);
    }

    /// Returns what was lost without a question.
    QSet<QString> doSomething()
    {
        ++step_;
        const int n = chance_.bounded(4);
        const int program = n % 2;
        Window &window = *windows_[size_t(n)];
        Window &beside = *windows_[size_t((n + 2) % 4)];
        const QString next = path(u"%1.vyc"_s.arg(step_));
        const QStringList files = QDir(path({})).entryList({u"*.vyc"_s}, QDir::Files);
        const QString some = path(files.value(chance_.bounded(int(files.size()) + 1)));
        QList<Answer> answers;
        for (int i = 0; i < 4; ++i)
            answers += Answer{chance_.bounded(1, 3)};
        prompter().questions.clear();
        prompter().answers = answers;
        prompter().files = {chance_.bounded(2) == 0 || !CheckFileExists(some) ? next : some};

        const QStringList before = inWindows() + inDocuments();
        const int what = chance_.bounded(13);
        steps += u"%1/%2"_s.arg(n).arg(what);
        switch (what) {
        case 0: window.session.newDocument(); break;
        case 1: window.session.open(some); break;
        case 2: window.session.save(); break;
        case 3: window.session.saveAs(); break;
        case 4: window.session.close(); break;
        case 5: // the end of a program, which doesn't come without its copies
            if (window.session.keep() && beside.session.keep())
                start(program);
            break;
        case 6: // the end of the system's session
            if (!disk_.isFull() && disk_.isThere()) {
                window.session.keepAtSessionEnd();
                beside.session.keepAtSessionEnd();
                start(program);
            }
            break;
        case 7: disk_.setFull(!disk_.isFull()); break;
        case 8: QFile::rename(some, next); break; // by a colleague
        case 9: disk_.setThere(!disk_.isThere()); break;
        default:
            typed_ += QString::number(step_);
            window.type((window.text + u' ' + QString::number(step_)).trimmed());
        }
        if (hasAgreed(answers))
            forgetWhatLeft(before);
        return typed_ - setOf(inWindows() + inDocuments() + inCopies());
    }

    /// Returns what doesn't come back.
    QSet<QString> startAgain()
    {
        disk_.setFull(false);
        disk_.setThere(true);
        for (const auto &window : windows_)
            window->session.keep();
        for (auto &window : windows_)
            window.reset();
        start(0);
        start(1);
        return typed_ - setOf(inWindows() + inDocuments() + inCopies());
    }

    QStringList steps;

private:
    ScriptedPrompter &prompter() { return program_.prompter; }
    QString path(const QString &name) const { return program_.dataPath.GetPath(3) + u'/' + name; }

    void start(int program)
    {
        const DocumentKind kinds[] = {{.extension = u"vyc"_s},
                                      {.extension = u"vyc"_s, .mark = u"NP"_s}};
        for (const int kind : {0, 1}) {
            auto &window = windows_[size_t(program + 2 * kind)];
            window.reset(); // with its lock
            window = std::make_unique<Window>(program_, kinds[kind]);
        }
    }

    bool hasAgreed(const QList<Answer> &answers)
    {
        for (qsizetype i = 0; i < std::min(prompter().questions.size(), answers.size()); ++i)
            if (answers[i].button == 1)
                return true;
        return false;
    }
    /// An old copy may still have it.
    void forgetWhatLeft(const QStringList &before)
    {
        const QStringList saved = inDocuments();
        const QStringList after = inWindows() + saved;
        typed_.removeIf([&](const QString &word) {
            return before.count(word) > after.count(word) && !saved.contains(word);
        });
    }

    // Words, as often as they stand there.
    QStringList inWindows() const
    {
        QStringList words;
        for (const auto &window : windows_)
            words += window->text.split(u' ');
        return words;
    }
    QStringList inDocuments() const { return inFiles(path({}), u"*.vyc"_s); }
    QStringList inCopies() const { return inFiles(disk_.folder(), u"DeskDok*.txt"_s); }
    static QStringList inFiles(const QString &folder, const QString &names)
    {
        QStringList words;
        for (const QFileInfo &file : QDir(folder).entryInfoList({names}, QDir::Files))
            words += QString::fromLatin1(textIn(file.filePath())).split(u' ');
        return words;
    }
    static QSet<QString> setOf(const QStringList &words) { return {words.begin(), words.end()}; }

    QRandomGenerator chance_;
    TestServices program_;
    std::array<std::unique_ptr<Window>, 4> windows_; ///< those of a program are two apart
    Disk disk_{path(u"../DSK.BTR"_s)};               ///< of the working copies
    QSet<QString> typed_;
    int step_ = 0;
};

} // namespace

class RandomSessionsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void noOrderOfThingsLosesWork_data()
    {
        QTest::addColumn<quint32>("seed");
        for (quint32 seed = 1; seed <= 8; ++seed)
            QTest::addRow("%u", seed) << seed;
    }
    void noOrderOfThingsLosesWork()
    {
        QFETCH(const quint32, seed);
        Office office(seed);
        for (int i = 0; i < 150; ++i)
            QVERIFY2(office.doSomething().isEmpty(), qPrintable(office.steps.join(u' ')));
        QVERIFY2(office.startAgain().isEmpty(), qPrintable(office.steps.join(u' ')));
    }
};

ADD_TESTS(RandomSessionsTest)
#include "random_sessions_test.moc"
