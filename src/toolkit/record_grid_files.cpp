// The files of a record grid that the user chooses, and its clipboard.
#include "platform/files.h"
#include "platform/html_table.h"
#include "toolkit/csv_file.h"
#include "toolkit/html_export.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/shell.h"
#include "toolkit/summary_grid.h"

#include <QApplication>
#include <QClipboard>
#include <QDir>
#include <QPointer>
#include <QUrl>

using namespace Qt::StringLiterals;

static FileChoice csvFile(const QString &title)
{
    return {.title = title, .filters = {u"Pliki tekstowe (*.csv)"_s}, .extension = u"csv"_s};
}

bool _TTabela::SaveCSV(Prompter &prompter, const QString &name, bool titles) const
{
    return prompter.ReportIOError(writeFile(name, csvText(rows(), titles, lastColumnToPassOn())));
}

/// A second Enter in the dialog goes to the window behind it, which may make another table.
bool _TTabela::ExportCSV(Prompter &prompter, bool titles)
{
    const QPointer isThere(this);
    const QString name = prompter.fileToSave(
        window(), csvFile(u"Zapisywanie danych tabeli do pliku tekstowego w formacie CSV"_s));
    return isThere && !name.isEmpty() && SaveCSV(prompter, name, titles);
}

std::optional<QString> _TTabela::ImportCSV(Prompter &prompter)
{
    const QString name = prompter.fileToOpen(
        window(), csvFile(u"Pobieranie danych tabeli z pliku tekstowego w formacie CSV."_s));
    if (name.isEmpty())
        return {};
    const FileContent file = readFile(name);
    if (!prompter.ReportIOError(file.problem))
        return {};
    TableModified = true;
    RememberCellText();
    return appendCsv(rows(), file.bytes);
}

static _HTML webPage(GridRows &table, const _TTabela::WebPage &page, const SummaryGrid *sums)
{
    _HTML html;
    _TSetP shown; // the columns that are in use
    std::vector<int> columns;
    for (int col = 1; col <= table.FieldCount(); ++col)
        if (table.rows().isInUse(col) && shown.AddFieldFromDesc(table.FieldSet().GetDesc(col)) > 0)
            columns.push_back(col);
    const auto writeRow = [&](const QString &number, const QString &colour) {
        for (size_t i = 0; i < columns.size(); ++i)
            shown.copyValue(int(i) + 1, table.FieldSet(), columns[i]);
        html.WriteRow(page.rowNumbers ? number : QString(), shown, colour);
    };

    html.WriteHead(page.lines.value(0));
    for (int i = 1; i < page.lines.size() - 1; ++i)
        html.WriteParagraph(page.lines.at(i));
    html.WriteHeaderRow(page.rowNumbers, shown);
    for (int row = 1; row <= table.DataRows(); ++row) {
        table.RowToRecordAt(row);
        writeRow(u"%1."_s.arg(row, 6), {});
    }
    if (page.sums && sums) {
        table.SumsToRecord();
        for (int col = 1; col <= table.FieldCount(); ++col)
            if (!sums->label(col).isEmpty())
                table.FieldSet().SetText(col, sums->label(col));
        writeRow(u"  "_s, u"yellow"_s);
    }
    html.EndTable();
    if (page.lines.size() > 1)
        html.WriteFooter(page.lines.last());
    return html;
}

bool _TTabela::ExportHTML(Prompter &prompter, const WebPage &page)
{
    const QString name = page.ask ? AskFile(prompter, window(), u"Zapis tabeli w formacie HTML"_s,
                                            page.folder, page.name)
                                  : _HTML::fileName(QDir(page.folder).filePath(page.name));
    if (name.isEmpty() ||
        !prompter.ReportIOError(writeFile(name, webPage(*this, page, summary_).page())))
        return false;
    OpenInShell(prompter, QUrl::fromLocalFile(name));
    return true;
}

int _TTabela::lastColumnToPassOn() const
{
    return LastColumnToPassOn ? LastColumnToPassOn() : FieldCount();
}

void _TTabela::CopyTableToClipboard(bool titles) const
{
    const CellBlock block{1, 1, lastColumnToPassOn(), DataRows()};
    QApplication::clipboard()->setMimeData(
        clipboardData(rows(), block, titles, Copied::Rows).release());
}

/// All that is shown of them; what is only calculated may be missing.
bool _TTabela::isOfWholeRows(const CellBlock &block) const
{
    int last = visibleColumn(FieldCount() + 1, -1);
    while (last > block.right && FieldSet().GetDesc(last).State & FieldState::Locked)
        last = visibleColumn(last, -1);
    return block.left <= visibleColumn(0, +1) && block.right >= last;
}

void _TTabela::CopySelectionToClipboard(bool titles) const
{
    CellBlock block = selectedBlock();
    const Copied copied = isOfWholeRows(block) ? Copied::Rows : Copied::Cells;
    if (copied == Copied::Rows)
        block.right = std::min(block.right, lastColumnToPassOn());
    QApplication::clipboard()->setMimeData(clipboardData(rows(), block, titles, copied).release());
}

RefusedValues _TTabela::PasteFromClipboard(int col, int row)
{
    const QMimeData *copied = QApplication::clipboard()->mimeData(); // none when nothing was copied
    if (!copied || !rows().hasCell(col, row))
        return {};
    const Pasted pasted = paste(rows(), col, row, *copied);
    TableModified = true;
    RememberCellText();
    for (const bool isMarked : pasted.marks)
        Zaznacz(row++, isMarked ? MarkMode::Mark : MarkMode::Unmark);
    if (pasted.isPartlyUnseen && OnPastedUnseen)
        OnPastedUnseen(*this);
    return pasted.refused;
}

/// Pastes from the current cell on, and tells what a field refused. A single value is as good as
/// typed: Escape takes it back.
void _TTabela::pasteHere()
{
    if (!isOpenToKeys())
        return;
    const QString before = TextBeforeEdit();
    const RefusedValues refused = PasteFromClipboard(CurCol(), CurRow());
    if (!isTable(QApplication::clipboard()->text()))
        typing_ = Typing{.before = before};
    if (!refused.empty() && OnReportError)
        OnReportError(0, refusedText(rows(), refused));
}
