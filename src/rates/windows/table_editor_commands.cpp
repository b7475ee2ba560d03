// The commands of a table's window.
#include "platform/files.h"
#include "print/windows/grid_printing.h"
#include "rates/windows/table_editor.h"
#include "toolkit/input_filter.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QDir>
#include <QLineEdit>
#include <QMenu>

using namespace Qt::StringLiterals;

// --- Rows between the table and the grid

void TFTBS::fillGrid()
{
    shownCopy_ = table_.userCopy();
    subtitle_->show(table_.subtitle);
    sortKey_ = table_.sortKey;
    UpdateSortCaptions();
    const _TbZapDOK &rows = table_.rows();
    grid_.ClearRows();
    for (int i = 1; i <= rows.Count(); ++i) {
        columns_.UnpackRecord(rows.record(i));
        grid_.AppendRow();
        grid_.RecordToRow(grid_.DataRows());
    }
    // Rates and price indices stand in their order, and the newest is what people come for.
    const ValueType first = columns_.GetDesc(1).ValueType;
    const bool isByTime = isNumber(first) || first == ValueType::XB;
    grid_.GoToCell(1, isByTime ? grid_.DataRows() : 1);
    beginNewRow();
    grid_.ClearModified();
}

/// Whoever opens a table to edit it adds what is new. Only who picks a row starts at those there.
void TFTBS::beginNewRow()
{
    if (mode_.isEditing && !mode_.isSelecting && grid_.AddRowAtEnd())
        grid_.GoToCell(1, grid_.DataRows());
}

FieldVerdict TFTBS::verdictOn(int col, int row) const
{
    if (!table_.rules.accepts || table_.rules.accepts(columns_, col))
        return {};
    return {grid_.CellIsEmpty(col, row) ? FieldVerdict::MissingValue : FieldVerdict::WrongValue,
            col};
}

FieldVerdict TFTBS::verdictOnRow(int row) const
{
    FieldVerdict verdict;
    for (int col = 1; col <= grid_.FieldCount() && verdict.code == 0; ++col)
        verdict = verdictOn(col, row);
    return verdict;
}

/// The rows in their order; nothing when one is bad, whose cell is entered then.
std::optional<_TbZapDOK> TFTBS::GridToRows()
{
    grid_.DeleteEmptyRows();
    _TbZapDOK rows(columns_);
    if (grid_.IsEmpty())
        return rows;
    if (!grid_.CheckAllRows())
        return {};
    grid_.SortBy(sortKey_);
    for (grid_.Rewind(); grid_.NextRow();) {
        grid_.RowToRecord();
        rows.Append();
    }
    return rows;
}

/// The next text begins a new row. Whoever is within one, old or half typed, goes on there.
bool TFTBS::isBetweenRows() const
{
    const int row = grid_.CurRow();
    const int last = grid_.FieldCount();
    const bool isTyped =
        row > table_.rows().Count() && grid_.CurCol() == last && !grid_.CellIsEmpty(last, row);
    return row == grid_.DataRows() && (isTyped || grid_.RowIsEmpty(row));
}

/// Only a table that passes is written, and only one that is written is used.
bool TFTBS::save()
{
    const bool isAdding = isBetweenRows();
    const std::optional<_TbZapDOK> rows = GridToRows();
    if (!rows)
        return false;
    const auto check = table_.rules.check;
    if (const TableFault fault = check ? check(*rows) : TableFault()) {
        grid_.GoToWrongCell(1, fault.row);
        services_.prompter.MsgBoxError(fault.message(), {},
                                       u"Błąd tabeli stóp procentowych odsetek."_s);
        return false;
    }
    if (!services_.prompter.mayReplace(shownCopy_, windowTitle()))
        return false;
    const QString problem = table_.Save(*rows, EditOpisTBS_->text(), sortKey_);
    if (!problem.isEmpty()) {
        status_->ShowError(0, u"  Wystąpiły błędy zapisu tabeli. "_s + problem);
        return false;
    }
    tell(tables_.Load(table_));
    shownCopy_ = table_.userCopy();
    if (isAdding)
        beginNewRow();
    grid_.ClearModified();
    forgetEdits(table_);
    wasSaved_ = true;
    status_->ShowInfo(u"--> Tabela została zarejestrowana."_s);
    return true;
}

void TFTBS::tell(const QStringList &lines)
{
    if (!lines.isEmpty())
        services_.prompter.MsgBoxWarning(lines.join(u'\n'), {}, windowTitle());
}

void TFTBS::TMIWczytajClick()
{
    if (!grid_.IsEmpty() &&
        services_.prompter.MessQuestAskOwned(
            this, u"Czy usunąć dane z tabeli i zastąpić je danymi zapisanymi w pliku dyskowym ?"_s,
            u"Wczytywanie danych z pliku dyskowego"_s, u"T a k|N i e"_s, 2, MessageIcon::Question,
            true) != 1)
        return;
    if (const QString fault = table_.faultOfCopies(); !fault.isEmpty()) {
        tell({fault});
        return;
    }
    tables_.readChanged();
    forgetEdits(table_);
    fillGrid();
}

// --- Rows

void TFTBS::TMIDelRowsClick()
{
    if (!services_.prompter.mayLose(u"Czy usunąć wszystkie wiersze tabeli  ?"_s, {}, windowTitle()))
        return;
    grid_.ClearRows();
    grid_.TableModified = true;
}

void TFTBS::deleteRows(bool marked)
{
    const QString which = marked ? QString() : u"nie"_s;
    if (!services_.prompter.mayLose(u"Czy usunąć %1zaznaczone wiersze tabeli  ?"_s.arg(which), {},
                                    windowTitle()))
        return;
    for (int row = grid_.DataRows(); row >= 1; --row)
        if (grid_.RowIsMarked(row) == marked)
            grid_.DeleteRow(row);
    grid_.UnmarkAll();
}

// --- Out of the program

void TFTBS::TMIPrintClick()
{
    constexpr int longestTitle = 60;
    PrintFields(grid_, {.header = EditOpisTBS_->text(), .title = windowTitle().left(longestTitle)},
                GridOutput::Printer, services_, this);
}

void TFTBS::TMISchowekClick()
{
    grid_.CopyToClipboard();
    status_->ShowInfo(u"--> Tabela została skopiowana do schowka."_s);
}

void TFTBS::TMICSVClick()
{
    if (grid_.RowIsEmpty(1))
        return;
    const QString name = services_.prompter.fileToSave(
        this, {.title = u"Zapis dokumentu w postaci pliku tekstowego"_s,
               .name = table_.title + u".csv"_s,
               .filters = {u"Pliki tekstowe (*.csv)"_s},
               .extension = u"csv"_s});
    if (!name.isEmpty() && grid_.SaveCSV(services_.prompter, name))
        status_->ShowInfo(u"Tabelę zapisano do pliku: "_s + QDir::toNativeSeparators(name));
}

/// Where the table is, how many rows it has there and here, and what its columns hold.
void TFTBS::TMIDispPathClick()
{
    grid_.DropEmptyLastRow();
    const int count = grid_.DataRows();
    const int loaded = table_.rows().Count();
    const auto rowsText = [](int rows) {
        return u"%1%2"_s.arg(rows).arg(_opis_TBS::elementWord(rows));
    };
    QString text = u"Tabela: \"%1\""_s.arg(table_.title);
    if (CheckFileExists(table_.fileName())) {
        text += u" zapisana jest w folderze: \r\n\r\n%1\r\n\r\n"_s
                u"Tabela zapisana na dysku zawiera: %2\r\n"_s
                u"Aktualnie edytowana tabela zawiera%3: %4"_s.arg(
                    QDir::toNativeSeparators(table_.fileName()), rowsText(loaded),
                    count == loaded ? u" również"_s : u" "_s, rowsText(count));
    } else {
        text += u" nie jest zapisana  w pliku dyskowym \r\n\r\n"_s
                u"Aktualnie edytowana tabela zawiera: "_s +
                rowsText(count);
    }
    text += table_.columnsText() + _opis_TBS::sortKeyText(sortKey_);
    QFont font = Look::fixedFont();
    font.setPointSize(9);
    services_.prompter.MessQuestAskOwnedFont(
        this, text, (u"Informacje o TABELI: "_s + table_.shortName()).left(41), u"O K"_s, 1,
        MessageIcon::Information, false, font);
}

void TFTBS::TmiInfClick()
{
    services_.prompter.MessQuestAskOwned(
        this,
        u"Dane które  zawiera  tabela  mogą   być  aktualizowane.\r\n"
        "W celu   utrwalenia  dokonanych  zmian  należy  zapisać\r\n"
        "dane tabeli w pliku dyskowym. Służy do tego polecenie:  \r\n"
        "                 Ctrl F2 "_s,
        windowTitle(), u"OK"_s, 1, MessageIcon::Information);
}

// --- The sort key

void TFTBS::TMISetSortKeyClick()
{
    EditSortKey_->setText(sortKey_);
    PnlOpisTBS_->hide();
    PnlSetSortKey_->show();
    EditSortKey_->setFocus();
}

void TFTBS::SBtnCloseSortPnlClick()
{
    PnlSetSortKey_->hide();
    PnlOpisTBS_->show();
    grid_.setFocus();
}

/// Names that are no columns are dropped.
void TFTBS::SBtnChangeSortKeyClick()
{
    changeSortKey(columns_.MakeSubSet(EditSortKey_->text()).GetNameList().trimmed());
}

void TFTBS::changeSortKey(const QString &names)
{
    grid_.TableModified = grid_.TableModified || names != sortKey_;
    sortKey_ = names;
    UpdateSortCaptions();
    sortMenu_->menuAction()->setVisible(!names.isEmpty());
    SBtnCloseSortPnlClick();
}

void TFTBS::UpdateSortCaptions()
{
    const QString key = u"\"%1\""_s.arg(sortKey_.toLower());
    TMISortUp_->setText(u"narastająco wg: "_s + key);
    TMISortDown_->setText(u"malejąco    wg: "_s + key);
}

// --- Picking a row

void TFTBS::SBtnSelClick()
{
    const QString text = EditSel_->text();
    const bool isFound = mode_.isEditing ? grid_.FindInCol(keyColumn_, text, true)
                                         : grid_.FindPrefixInCol(keyColumn_, text, true);
    if (isFound)
        status_->Clear();
    else
        status_->ShowError(0, u"Nie znaleziono: "_s + text);
}

void TFTBS::AcGetSelDataExecute()
{
    grid_.SeekRow(grid_.CurRow());
    if (grid_.RowIsEmpty(grid_.CurRow()))
        QApplication::beep();
    else if (!mode_.isEditing || grid_.CheckRow())
        accept();
    else
        grid_.FocusErrorCell();
}

// --- From one session of the system to the next

UnsavedEdits TFTBS::edits() const
{
    UnsavedEdits edits{shownCopy_.asLine(), EditOpisTBS_->text(), sortKey_, {}, {}};
    for (int col = 1; col <= grid_.FieldCount(); ++col)
        edits.columns += columns_.GetName(col);
    for (int row = 1; row <= grid_.DataRows(); ++row) {
        edits.rows += QStringList();
        for (int col = 1; col <= grid_.FieldCount(); ++col)
            edits.rows.last() += grid_.cellText(col, row);
    }
    return edits;
}

void TFTBS::keepAtSessionEnd()
{
    if (!mode_.isEditing || !grid_.TableModified)
        return;
    keptAtSessionEnd_ = edits();
    if (keepEdits(table_, *keptAtSessionEnd_))
        keptAtSessionEnd_.reset();
}

void TFTBS::showKeptEdits()
{
    const std::optional<UnsavedEdits> kept = keptEdits(table_);
    if (!kept)
        return;
    QByteArray copy = kept->copy;
    shownCopy_ = KeptFile::takeLine(copy);
    subtitle_->show(kept->subtitle);
    sortKey_ = kept->sortKey;
    UpdateSortCaptions();
    grid_.ClearRows();
    for (const QStringList &row : kept->rows) {
        grid_.AppendRow();
        for (qsizetype i = 0; i < row.size(); ++i)
            grid_.SetCellText(grid_.DataRows(), columns_.FindField(kept->columns.value(i)), row[i]);
    }
    grid_.GoToCell(1, 1);
    grid_.TableModified = true;
    status_->ShowWarning(u"Są tu zmiany, których nie zapisano przed zamknięciem systemu"_s);
}

// --- Leaving

bool TFTBS::mayLeave()
{
    if (!grid_.TableModified || (keptAtSessionEnd_ && keptAtSessionEnd_ == edits()))
        return true;
    constexpr int yes = 1;
    constexpr int no = 2;
    const int answer = services_.prompter.MessQuestAskOwned(
        this,
        table_.title.section(u'|', 0, 0) +
            u"\n\nTabela została przez użytkownika  zaktualizowana. \n"
            "Czy zapisać zmienioną tabelę do pliku dyskowego ?"_s,
        u" ? ? ? "_s, u"&Tak|&Nie"_s, yes, MessageIcon::Question);
    if (answer == no)
        forgetEdits(table_);
    return answer == no || (answer == yes && save());
}

void TFTBS::done(int result)
{
    if (!mayLeave())
        return;
    if (result == Accepted) {
        grid_.RowToRecordAt(grid_.CurRow());
        table_.rows().fields().UnpackRecord(columns_.PackRecord());
    }
    QDialog::done(result);
    // When a question has closed just before, the system may turn to another window.
    if (isModal() && parentWidget())
        parentWidget()->activateWindow();
}
