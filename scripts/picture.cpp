// Draws the main window as a new user sees it, for the README: picture FILE
#include "app/main_window.h"
#include "app/program.h"
#include "toolkit/look.h"
#include "toolkit/window_prompter.h"

#include <QApplication>
#include <QTemporaryDir>

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    Look::apply(application);
    const QTemporaryDir folder;
    Program program(std::make_unique<WindowPrompter>(),
                    TRegistryVELT(folder.filePath(QStringLiteral("settings.ini"))),
                    {.chosen = folder.path()});
    TYrtMain window(program);
    window.show();
    return window.grab().save(QApplication::arguments().value(1)) ? 0 : 1;
}
