// Starts the program.
#include "app/main_window.h"
#include "app/program.h"
#include "platform/font_catalogue.h"
#include "platform/program_info.h"
#include "platform/thread_ends.h"
#include "toolkit/look.h"
#include "toolkit/window_prompter.h"

#include <QApplication>
#include <QLibraryInfo>
#include <QTimer>
#include <QTranslator>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

int main(int argc, char **argv)
{
    letThreadsEnd();
    const std::jthread fonts = readFontCatalogue();
    QApplication application(argc, argv);
    Look::apply(application);
    QLocale::setDefault(QLocale(QLocale::Polish, QLocale::Poland));
    const QStringList arguments = QApplication::arguments();

    Program program(std::make_unique<WindowPrompter>(), TRegistryVELT(), DataPlaces::ofThisUser(),
                    isTracing(arguments));
    const bool atFirstPosition = arguments.value(1).trimmed().toUpper() == u"-SETDEFPOS"_s;
    TYrtMain window(program, atFirstPosition);
    program.TraceMessage(u"7. Wyświetlenie okna głównego"_s);
    window.show();
    window.activateWindow(); // a screen without a window manager leaves the keyboard to us

    // What isn't seen in the first picture of the window waits until that is there.
    QTranslator dialogTexts;
    QTimer::singleShot(100ms, &window, [&] {
        if (dialogTexts.load(u"qtbase_pl"_s, QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
            QApplication::installTranslator(&dialogTexts);
        QApplication::setWindowIcon(Look::icon(u"program"_s));
        program.tellStartProblems(&window);
        window.lookForNews();
    });
    return QApplication::exec();
}
