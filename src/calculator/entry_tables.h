// The two tables of a calculator, what is owed above what was paid, and the commands that mean the
// one in which the user works. Where there is no room for both, only that one is open.
#pragma once

#include "calculator/entry_table.h"

#include <QSplitter>

class CommandSet;

class EntryTables : public QSplitter
{
    Q_OBJECT

public:
    EntryTables(EntryTable *owed, EntryTable *paid, const CalculatorParts &parts);

    ~EntryTables() override;

    EntryTable &owed() { return *owed_; }
    EntryTable &paid() { return *paid_; }
    /// The commands on rows and tables, under the names that they have in every calculator.
    void addCommands(CommandSet &commands);

    /// None while the keyboard is elsewhere. Menus and tool bars don't count.
    EntryTable *current() const { return current_; }
    /// The keyboard goes there, at once or when the window becomes active.
    void enter(EntryTable &table);

public Q_SLOTS:
    /// An empty row in front of the current one.
    void AddRowClick();
    /// Removes the current row, after a question.
    void DelRowClick();
    void TMITabToClipClick();
    /// With the titles of the columns, as spreadsheets want it.
    void TBtnToClipClick();
    /// Adds rows at the end.
    void TmiTabFromClipClick();

Q_SIGNALS:
    void currentChanged();

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void shareRoom();
    void copy(bool titles);
    void focusMoved(QWidget *from, QWidget *to);

    const CalculatorParts parts_;
    EntryTable *owed_;
    EntryTable *paid_;
    EntryTable *current_ = nullptr;
    EntryTable *last_;
};
