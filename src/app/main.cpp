// Starts the program.
#include "app/main_window.h"
#include "app/program.h"
#include "platform/program_info.h"
#include "toolkit/look.h"
#include "toolkit/window_prompter.h"

#include <QApplication>
#include <QLibraryInfo>
#include <QTimer>
#include <QTranslator>

using namespace Qt::StringLiterals;

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    Look::apply(application);
    QLocale::setDefault(QLocale(QLocale::Polish, QLocale::Poland));
    const QStringList arguments = QApplication::arguments();

    Program program(std::make_unique<WindowPrompter>(), TRegistryVELT(), DataPlaces::ofThisUser(),
                    isTracing(arguments));
    const bool atFirstPosition = arguments.value(1).trimmed().toUpper() == u"-SETDEFPOS"_s;
    TYrtMain window(program, atFirstPosition);
    window.show();
    window.activateWindow(); // a screen without a window manager leaves the keyboard to us

    // Nothing of this is seen in the first picture of the window.
    QTranslator dialogTexts;
    QTimer::singleShot(0, &window, [&] {
        if (dialogTexts.load(u"qtbase_pl"_s, QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
            QApplication::installTranslator(&dialogTexts);
        program.tellStartProblems(&window);
    });
    return QApplication::exec();
}
