#include "calculator/entry_tables.h"

#include "toolkit/command_set.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QClipboard>
#include <QMenu>
#include <QMenuBar>

using namespace Qt::StringLiterals;

static constexpr int heightForBoth = 320; ///< with three rows each
static constexpr int heightForOne = 250;  ///< with five rows, and the heading of the other

EntryTables::EntryTables(EntryTable *owed, EntryTable *paid, const CalculatorParts &parts)
    : QSplitter(Qt::Vertical)
    , parts_(parts)
    , owed_(owed)
    , paid_(paid)
    , last_(owed)
{
    setChildrenCollapsible(false);
    setHandleWidth(Look::gap);
    setMinimumHeight(heightForOne);
    addWidget(owed);
    addWidget(paid);
    setStretchFactor(0, 57);
    setStretchFactor(1, 43);
    connect(qApp, &QApplication::focusChanged, this, &EntryTables::focusMoved);
}

void EntryTables::addCommands(CommandSet &commands)
{
    const auto add = [&commands](auto *receiver, auto routine, const QString &name,
                                 const QString &text, const QString &icon = {}) {
        commands.add({.name = name, .text = text, .icon = icon},
                     [receiver, routine] { (receiver->*routine)(); });
    };
    add(this, &EntryTables::AddRowClick, u"SBtnWstawWiersz"_s, u"Wstaw wiersz do tabeli"_s,
        u"row-insert"_s);
    add(this, &EntryTables::DelRowClick, u"SBtnUsunWiersz"_s, u"Usuń wiersz  w tabeli"_s,
        u"row-delete"_s);
    add(this, &EntryTables::TMITabToClipClick, u"TmiTabToClip"_s,
        u"<-- Kopiuj wskazaną tabelę do schowka"_s);
    add(this, &EntryTables::TmiTabFromClipClick, u"TmiTabFromClip"_s,
        u"--> Wklej wskazaną tabelę ze schowka"_s);
    add(this, &EntryTables::TBtnToClipClick, u"TBtnToClip"_s,
        u"Zapisz wskazaną tabelę do schowka -->Eksport do Excel'a"_s, u"copy"_s);

    add(owed_, &EntryTable::importRows, u"TMIImportNal"_s,
        u"Import  danych  - Tabela Należności"_s);
    add(paid_, &EntryTable::importRows, u"TMIImportWpl"_s, u"Import danych  - Tabela Wpłat"_s);
    add(owed_, &EntryTable::exportRows, u"TMIEksportTabNal"_s,
        u"Eksport danych - Tabela Należności"_s);
    add(paid_, &EntryTable::exportRows, u"TMIEksportTabWpl"_s, u"Eksport danych - Tabela Wpłat"_s);

    const QString mark = u"Zaznacz wiersze tabeli"_s;
    const QString unmark = u"Wycofaj \"zaznacz\""_s;
    add(owed_, &EntryTable::SBtnZazClick, u"SBtnZaz"_s, mark, u"mark"_s);
    add(owed_, &EntryTable::SBtnDelZazClick, u"SBtnDelZaz"_s, unmark, u"unmark"_s);
    add(owed_, &EntryTable::SBtnDelTabelaClick, u"SBtnDelTabela"_s,
        u"Usuń dane tabeli należności"_s, u"clear"_s);
    add(paid_, &EntryTable::SBtnZazClick, u"SBtnZazWpl"_s, mark, u"mark"_s);
    add(paid_, &EntryTable::SBtnDelZazClick, u"SBtnDelZazWpl"_s, unmark, u"unmark"_s);
    add(paid_, &EntryTable::SBtnDelTabelaClick, u"SBtnDelTabWpl"_s, u"Usuń dane tabeli wplat"_s,
        u"clear"_s);
}

/// The keyboard moves on while the tables are taken down.
EntryTables::~EntryTables()
{
    disconnect(qApp, nullptr, this, nullptr);
}

void EntryTables::focusMoved(QWidget *, QWidget *to)
{
    if (!to || qobject_cast<QMenuBar *>(to) || qobject_cast<QMenu *>(to) ||
        to->window() != window())
        return;
    EntryTable *const before = current_;
    current_ = nullptr;
    for (EntryTable *table : {owed_, paid_}) {
        if (table->isAncestorOf(to))
            current_ = table;
        table->setCurrent(table == current_);
    }
    if (current_ == before)
        return;
    if (current_)
        last_ = current_;
    shareRoom();
    Q_EMIT currentChanged();
}

/// Qt tells nothing of it before the window is active.
void EntryTables::enter(EntryTable &table)
{
    last_ = &table;
    table.grid().setFocus();
}

void EntryTables::resizeEvent(QResizeEvent *event)
{
    QSplitter::resizeEvent(event);
    shareRoom();
}

void EntryTables::shareRoom()
{
    const bool hasRoom = height() >= heightForBoth;
    owed_->setOpen(hasRoom || last_ == owed_);
    paid_->setOpen(hasRoom || last_ == paid_);
}

void EntryTables::AddRowClick()
{
    if (current_)
        current_->grid().InsertRow(current_->grid().CurRow());
}

void EntryTables::DelRowClick()
{
    if (!current_)
        return;
    EntryTable &table = *current_; // the keyboard may be elsewhere after the question
    const int row = table.grid().CurRow();
    if (parts_.services.prompter.mayLose(
            u"Czy w TABELI %1 usunąć wiersz nr: \"%2\""_s.arg(table.names().name).arg(row), {},
            u"Aktualizacja tabeli."_s))
        table.grid().DeleteRow(row);
}

void EntryTables::TMITabToClipClick()
{
    parts_.KomLine.Clear();
    if (!current_) {
        parts_.KomLine.ShowError(0, u"Nie wskazano tabeli"_s);
    } else if (current_->grid().IsEmpty()) {
        QApplication::beep();
    } else {
        copy(false);
    }
}

void EntryTables::TBtnToClipClick()
{
    if (current_)
        copy(true);
}

void EntryTables::copy(bool titles)
{
    current_->grid().CopyTableToClipboard(titles);
    parts_.KomLine.ShowInfo(
        u"Tabela %1 została skopiowana do schowka."_s.arg(current_->names().copied));
}

void EntryTables::TmiTabFromClipClick()
{
    parts_.KomLine.Clear();
    if (!current_) {
        parts_.KomLine.ShowError(0, u"Nie wskazano tabeli"_s);
        return;
    }
    if (QApplication::clipboard()->text().trimmed().isEmpty()) {
        parts_.KomLine.ShowWarning(u"W schowku nie ma danych do wklejenia."_s);
        return;
    }
    EntryTable &table = *current_; // pasting may ask, too
    _TTabela &grid = table.grid();
    grid.DeleteEmptyRows();
    grid.AppendRow();
    const RefusedValues refused = grid.PasteFromClipboard(1, grid.DataRows());
    if (refused.empty())
        parts_.KomLine.ShowWarning(
            u"Dane tabeli %1 zostały pobrane ze schowka."_s.arg(table.names().name));
    else
        parts_.KomLine.ShowError(0, refusedText(grid.rows(), refused));
}
