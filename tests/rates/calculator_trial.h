// A small calculator as a person has it before them: keys are pressed, results are read.
#pragma once

#include "harness/harness.h"
#include "harness/test_services.h"
#include "rates/program_tables.h"
#include "rates/windows/value_input.h"

#include <QAbstractButton>
#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTimer>

#include <functional>

class CalculatorTrial
{
public:
    CalculatorTrial()
    {
        if (const QStringList told = tables.LoadTables({}); !told.isEmpty())
            qFatal("%s", qPrintable(told.join(QLatin1Char('\n'))));
    }

    void open(QWidget &calculator)
    {
        window = &calculator;
        window->show();
        QVERIFY(QTest::qWaitForWindowActive(window));
    }

    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = Qt::NoModifier) const
    {
        QTest::keyClick(QApplication::focusWidget(), key, modifiers);
    }
    /// Each text is typed over what stands in its place, and accepted.
    void type(const QStringList &texts) const
    {
        for (const QString &text : texts) {
            for (const QChar c : text)
                QTest::sendKeyEvent(QTest::Click, QApplication::focusWidget(), Qt::Key_unknown, c,
                                    Qt::NoModifier);
            press(Qt::Key_Return);
        }
    }
    void click(const char *button) const { part<QAbstractButton>(button)->click(); }

    /// Does what opens the viewer, reads it and closes it.
    void readReport(const std::function<void()> &open)
    {
        QTimer::singleShot(0, [this] {
            QWidget *viewer = QApplication::activeModalWidget();
            report = viewer->findChild<QPlainTextEdit *>()->toPlainText().split(QLatin1Char('\n'));
            report.prepend(viewer->windowTitle());
            viewer->close();
        });
        open();
    }

    template <typename Widget>
    Widget *part(const char *name) const
    {
        auto *widget = window->findChild<Widget *>(QLatin1String(name));
        if (!widget)
            qFatal("no %s", name);
        return widget;
    }
    QString shown(const char *label) const { return part<QLabel>(label)->text(); }
    /// What stands in the box of an input.
    QString typed(const char *input) const { return part<ValueInput>(input)->box()->text(); }
    /// The name of the input that the keyboard is in.
    QString focus() const
    {
        const QWidget *widget = QApplication::focusWidget();
        while (widget && widget->objectName().isEmpty())
            widget = widget->parentWidget();
        return widget ? widget->objectName() : QString();
    }

    TestServices program;
    TPLOAG tables{program.calendar};
    QWidget *window = nullptr;
    QStringList report; ///< that was read last, its caption first
};
