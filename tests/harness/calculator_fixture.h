// A calculator in front of its clerk: the program around it, its window, and what tests do in every
// one of them. A test class derives from it beside QObject.
#pragma once

#include "calculator/document_session.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "rates/program_tables.h"

#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

template <typename Window>
class CalculatorFixture
{
protected:
    void startProgram()
    {
        program_ = std::make_unique<TestServices>();
        tables_ = std::make_unique<TPLOAG>(program_->calendar);
        QCOMPARE(tables_->LoadTables({}), QStringList());
    }
    void endProgram()
    {
        window_.reset();
        tables_.reset();
        program_.reset();
    }
    /// Also again, as at the next start. What else the window needs is handed on.
    template <typename... Others>
    void openWindow(Others... others)
    {
        if (window_)
            QVERIFY(window_->template findChild<DocumentSession *>()->keep());
        window_.reset();
        window_ = std::make_unique<Window>(program_->services, *tables_, others...);
        window_->show();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
    }

    template <typename Part>
    Part *part(const QString &name)
    {
        return partOf<Part>(*window_, name);
    }
    void give(const QString &command) { window_->commands()[command]->trigger(); }
    void calculate() { part<QPushButton>(QStringLiteral("SBtnOblicz"))->click(); }
    QString status() { return part<QLabel>(QStringLiteral("KomLine"))->text().trimmed(); }
    /// Of the receivables.
    QString cell(const QString &column, int row)
    {
        auto &grid = window_->form().owed().grid();
        return grid.cellText(grid.FieldSet().FindField(column), row).trimmed();
    }
    /// Into the box or cell that has the keyboard, which Enter leaves.
    void type(const QStringList &texts)
    {
        for (const QString &text : texts)
            ::type(text + QLatin1Char('\n'));
    }
    /// In place of what stands there.
    void typeInHeader(const QString &field, const QString &text)
    {
        window_->form().goToField(field);
        qobject_cast<QLineEdit *>(window_->focusWidget())->clear();
        type({text});
    }

    std::unique_ptr<TestServices> program_;
    std::unique_ptr<TPLOAG> tables_;
    std::unique_ptr<Window> window_;
};
