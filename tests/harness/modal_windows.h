// The user in windows that open one after another while the program waits for them.
#pragma once

#include "harness/keyboard.h"

#include <QDialog>
#include <QPlainTextEdit>
#include <QPointer>
#include <QTimer>

#include <functional>
#include <vector>

struct ShownText {
    QString title;
    QString text;
};
/// What the viewer shows that an action opens; it is read and closed.
template <typename Action>
ShownText textShownBy(Action action)
{
    ShownText shown;
    QTimer::singleShot(0, qApp, [&shown] {
        if (QWidget *viewer = QApplication::activeModalWidget()) {
            shown = {viewer->windowTitle(), partOf<QPlainTextEdit>(*viewer)->toPlainText()};
            viewer->close();
        }
    });
    action();
    return shown;
}

class ModalWindows : public QObject
{
public:
    using Work = std::function<void(QDialog &)>;

    /// Works in each window that opens from now on, and closes it.
    void expect(std::vector<Work> works)
    {
        works_ = std::move(works);
        QTimer::singleShot(0, this, &ModalWindows::workInNext);
    }
    /// Every window that was expected has opened.
    bool areDone() const { return works_.empty(); }

private:
    void workInNext()
    {
        if (works_.empty())
            return;
        QTimer::singleShot(1, this, &ModalWindows::workInNext);
        auto *window = qobject_cast<QDialog *>(QApplication::activeModalWidget());
        if (!window || window == last_)
            return;
        last_ = window;
        QVERIFY(QTest::qWaitForWindowActive(window));
        const Work work = works_.front();
        works_.erase(works_.begin());
        work(*window);
        window->close();
    }

    std::vector<Work> works_;
    QPointer<QDialog> last_;
};
