// The user's hands and eyes: keys go to whatever has the keyboard, or to the widget that is named,
// and the parts of a window are found by their names.
#pragma once

#include <QApplication>
#include <QTest>

inline void press(int key, Qt::KeyboardModifiers modifiers = Qt::NoModifier,
                  QWidget *widget = nullptr)
{
    QTest::keyClick(widget ? widget : QApplication::focusWidget(), Qt::Key(key), modifiers);
}
inline void press(int key, QWidget *widget)
{
    press(key, Qt::NoModifier, widget);
}

/// "\n" is Enter, "\t" Tab. Each letter looks anew for the keyboard, as the first one opens the box
/// of a cell. (QTest::keyClicks does neither, and loses Polish letters.)
inline void type(const QString &text, QWidget *widget = nullptr)
{
    for (const QChar c : text) {
        if (c == QLatin1Char('\n'))
            press(Qt::Key_Return, Qt::NoModifier, widget);
        else if (c == QLatin1Char('\t'))
            press(Qt::Key_Tab, Qt::NoModifier, widget);
        else
            QTest::sendKeyEvent(QTest::Click, widget ? widget : QApplication::focusWidget(),
                                c.unicode() < 128 ? QTest::asciiToKey(c.toLatin1())
                                                  : Qt::Key_unknown,
                                QString(c), Qt::NoModifier);
    }
}

/// In place of what the box has.
inline void typeOver(const QString &text, QWidget *widget = nullptr)
{
    press(Qt::Key_A, Qt::ControlModifier, widget);
    press(Qt::Key_Delete, Qt::NoModifier, widget);
    type(text, widget);
}

/// Without a name, the only one of its kind.
template <typename Widget>
Widget *partOf(const QObject &window, const QString &name = {})
{
    auto *part = window.findChild<Widget *>(name);
    if (!part)
        qFatal("no %s %s", Widget::staticMetaObject.className(), qPrintable(name));
    return part;
}

/// A button or command by what stands on it.
template <typename Widget>
Widget *partSaying(const QObject &window, const QString &text)
{
    for (Widget *part : window.findChildren<Widget *>())
        if (part->text() == text)
            return part;
    qFatal("nothing says %s", qPrintable(text));
}

/// The name of the table, panel or input that the keyboard is in.
inline QString placeOfKeyboard()
{
    const QWidget *widget = QApplication::focusWidget();
    while (widget && widget->objectName().isEmpty())
        widget = widget->parentWidget();
    return widget ? widget->objectName() : QString();
}
