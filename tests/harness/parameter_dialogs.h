// The user in the parameter dialog that opens next.
#pragma once

#include "harness/keyboard.h"
#include "toolkit/parameter_dialog.h"

#include <QTimer>

/// Does something with it. Afterwards it is cancelled, unless it has closed.
template <typename Work>
void inDialog(Work work)
{
    QTimer::singleShot(0, qApp, [work] {
        auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
        QVERIFY(dialog && QTest::qWaitForWindowActive(dialog));
        QTRY_VERIFY(dialog->isActiveWindow()); // its fields take the keyboard only then
        work(*dialog);
        if (dialog->isVisible())
            dialog->reject();
    });
}

/// Replaces what the field with the keyboard has, and goes to the next.
inline void typeField(const QString &text)
{
    typeOver(text + QLatin1Char('\n'));
}
