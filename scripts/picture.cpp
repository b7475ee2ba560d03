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
    QApplication::processEvents(); // its parts take their places

    constexpr int scale = 2; // for sharp letters; the screen itself must hold the whole window
    QImage picture(window.size() * scale, QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(scale);
    picture.fill(Qt::transparent);
    window.render(&picture);
    return picture.save(QApplication::arguments().value(1)) ? 0 : 1;
}
