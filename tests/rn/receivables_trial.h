// A calculator of receivables as a person has it before them: keys are pressed, the screen is read.
#pragma once

#include "attachments/windows/attachment_commands.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "rates/program_tables.h"
#include "rn/transcript.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/record_grid.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAction>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>

class ReceivablesTrial
{
public:
    ReceivablesTrial()
    {
        if (const QStringList told = tables.LoadTables({}); !told.isEmpty())
            qFatal("%s", qPrintable(told.join(QLatin1Char('\n'))));
    }

    /// The program is started anew, with what it has kept.
    template <typename Window = TFYRT_RN>
    void open()
    {
        if (window)
            QVERIFY(window->session().keep());
        window.reset();
        window = std::make_unique<Window>(program.services, tables, [this](QStringView calculator) {
            opened += calculator.toString();
        });
        addAttachmentCommands(*window);
        window->show();
        QVERIFY(QTest::qWaitForWindowActive(window.get()));
    }

    void press(int key, Qt::KeyboardModifiers modifiers = Qt::NoModifier) const
    {
        ::press(key, modifiers);
    }
    void type(const QString &text) const { ::type(text); }
    /// Rows "amount|date|description" behind those that are there.
    void typeRows(const char *table, const QStringList &rows) const
    {
        _TTabela &grid = this->grid(table);
        grid.setFocus();
        for (const QString &row : rows) {
            if (!grid.RowIsEmpty(grid.DataRows()))
                grid.AddRowAtEnd();
            grid.GoToCell(1, grid.DataRows());
            type(QString(row).replace(QLatin1Char('|'), QLatin1Char('\n')) + QLatin1Char('\n'));
        }
    }
    void typeHeader(const QString &name, const QString &date) const
    {
        for (const auto &[field, text] : {std::pair(1, name), std::pair(2, date)}) {
            header(field)->setFocus();
            header(field)->selectAll();
            type(text + QLatin1Char('\n'));
        }
    }
    void typeCell(const char *table, const char *column, int row, const QString &text) const
    {
        grid(table).setFocus();
        grid(table).GoToCell(columnOf(table, column), row);
        press(Qt::Key_F2);
        typeOver(text + QLatin1Char('\n'));
    }
    void calculate() const { part<QAbstractButton>("SBtnOblicz")->click(); }
    void choose(const char *list, int line) const
    {
        auto *box = part<QComboBox>(list);
        box->setFocus();
        press(Qt::Key_Down);
        ::press(Qt::Key_Home, Qt::NoModifier, box->view());
        for (int i = 0; i < line; ++i)
            ::press(Qt::Key_Down, Qt::NoModifier, box->view());
        ::press(Qt::Key_Return, Qt::NoModifier, box->view());
    }
    void give(const char *command) const { action(command)->trigger(); }

    // --- What the screen shows

    QString status() const { return part<QLabel>("KomLine")->text().trimmed(); }
    QString cell(const char *table, const char *column, int row) const
    {
        return grid(table).cellText(columnOf(table, column), row).trimmed();
    }
    /// "TerZ,2": the cell that the keyboard is in.
    QString place(const char *table) const
    {
        _TTabela &grid = this->grid(table);
        return QStringLiteral("%1,%2")
            .arg(grid.FieldSet().GetName(grid.CurCol()))
            .arg(grid.CurRow());
    }
    /// What was typed, a row each, "#" before marked ones.
    QStringList rows(const char *table, const QStringList &columns) const
    {
        QStringList lines;
        for (int row = 1; row <= grid(table).DataRows(); ++row) {
            QStringList values;
            for (const QString &column : columns)
                values += cell(table, qPrintable(column), row);
            lines += (grid(table).RowIsMarked(row) ? QStringLiteral("#") : QString()) +
                     values.join(QLatin1Char('|'));
        }
        return lines;
    }
    /// The columns that are shown.
    QStringList columns(const char *table) const
    {
        QStringList names;
        _TTabela &grid = this->grid(table);
        for (int col = 1; col <= grid.FieldCount(); ++col)
            if (!grid.isColumnHidden(col - 1))
                names += grid.FieldSet().GetName(col);
        return names;
    }
    QString focus() const { return placeOfKeyboard(); }
    QStringList results() const { return Transcript::results(*window->result()); }

    template <typename Widget>
    Widget *part(const char *name) const
    {
        return partOf<Widget>(*window, QLatin1String(name));
    }
    _TTabela &grid(const char *name) const { return *part<_TTabela>(name); }
    QAction *action(const char *name) const { return part<QAction>(name); }
    QLineEdit *header(int field) const
    {
        return part<QWidget>("ParDok")->findChildren<QLineEdit *>().at(field - 1);
    }

    TestServices program;
    TPLOAG tables{program.calendar};
    std::unique_ptr<ReceivablesWindow> window;
    QStringList opened; ///< other calculators

private:
    int columnOf(const char *table, const char *column) const
    {
        return grid(table).FieldSet().FindField(QString::fromLatin1(column));
    }
};
