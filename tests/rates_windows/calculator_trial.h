// A small calculator as a person has it: values are typed, results are read.
#pragma once

#include "harness/for_everyone.h"
#include "harness/modal_windows.h"
#include "program_with_tables.h"
#include "rates/windows/value_input.h"

#include <QAbstractButton>
#include <QLabel>
#include <QPlainTextEdit>
#include <QTimer>

#include <functional>

struct CalculatorTrial : ProgramWithTables {
    void open(QWidget &calculator)
    {
        window = &calculator;
        window->show();
        QVERIFY(QTest::qWaitForWindowActive(window));
    }

    /// Each text is typed over what stands in its place, and accepted.
    void enter(const QStringList &texts) const
    {
        for (const QString &text : texts)
            type(text + QLatin1Char('\n'));
    }
    void click(const char *button) const { part<QAbstractButton>(button)->click(); }
    /// Does what opens the viewer, reads it and closes it.
    void readReport(const std::function<void()> &openViewer)
    {
        const ShownText shown = textShownBy(openViewer);
        report = QStringList(shown.title) + shown.text.split(QLatin1Char('\n'));
    }

    template <typename Widget>
    Widget *part(const char *name) const
    {
        return partOf<Widget>(*window, QLatin1String(name));
    }
    QString shown(const char *label) const { return part<QLabel>(label)->text(); }
    QString typed(const char *input) const { return part<ValueInput>(input)->box()->text(); }
    QString focus() const { return placeOfKeyboard(); }

    QWidget *window = nullptr;
    QStringList report; ///< that was read last, its caption first
};
