// Starts the program. Until the main window is there, it offers a plain list of the windows that
// can be tried already.
#include <QApplication>
#include <QListWidget>

#include <functional>

struct Window {
    QString name;
    std::function<void(QWidget *owner)> open;
};

static QList<Window> windowsBuiltSoFar()
{
    return {};
}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    const QList<Window> windows = windowsBuiltSoFar();
    QListWidget list;
    list.setWindowTitle(QStringLiteral("Kalkulator VELT"));
    for (const Window &window : windows)
        list.addItem(window.name);
    QObject::connect(&list, &QListWidget::itemActivated, &list,
                     [&] { windows.at(list.currentRow()).open(&list); });
    list.resize(420, 300);
    list.show();
    return QApplication::exec();
}
