#include "recordfiles/windows/entries_window.h"

#include "print/windows/grid_printing.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/progress_window.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"
#include "toolkit/summary_grid.h"

#include <QGroupBox>
#include <QLabel>
#include <QMenuBar>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

EntriesWindow::EntriesWindow(TSLVELT &registry, SkorowidzDesc &dictionary, QWidget *owner)
    : TFvl_dc3(registry, dictionary,
               {u"Czy zastąpić pozycje w słowniku - pozycjami z tabeli ?"_s,
                u"Czy usunąć ze słownika pozycje wymienione w tabeli ?"_s},
               owner)
    , selection_(gateway_.Record())
    , grid_(new _TTabela(entry_, services_, nullptr, 11))
{
    column_->addWidget(makeSelectionPanel());
    makeSelectionMenu();
    makeEditMenu();
    setUpGrid();
    column_->addWidget(LabEdit);
    resize(Look::onScreen(*this,
                          {std::clamp(grid_->TotalWidth() + 2 * Look::margin, 760, 1100), 620}));
    updateMenus();
    grid_->setFocus();
}

// --- The window

QWidget *EntriesWindow::makeSelectionPanel()
{
    for (const KeySegment &segment : gateway_.Table.keyFields()) {
        if (segment.kind != KeySegment::Fixed)
            selection_.AddField(gateway_.Record().GetName(segment.field), _SelectDIC::Mask, true);
    }
    // Two words of a name are found in any order.
    for (const QStringView name : {u"naz", u"nazwa", u"nazwa", u"nip", u"aso1", u"ZKOM"})
        selection_.AddField(name, _SelectDIC::Contains, true);

    auto *box = new QGroupBox(u"     Parametry selekcji     "_s);
    selectionPanel_ = new _TRPar(selection_.inputs, services_.calendar);
    selectionPanel_->OnStatusError = [this](int code, const QString &text) {
        status_->ShowError(code, text);
    };
    selectionPanel_->OnEscape = [this](_TRPar &) { reject(); };
    selectionPanel_->NextControl = grid_;
    auto *inside = new QVBoxLayout(box);
    inside->addWidget(selectionPanel_);
    return box;
}

void EntriesWindow::makeSelectionMenu()
{
    auto *button = new QToolButton;
    button->setText(u"&Selekcja"_s);
    button->setIcon(Look::icon(u"search"_s));
    button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    button->setToolTip(u"Wstawia do tabeli dokumenty wg \"Parametrów selekcji\""_s);
    connect(button, &QToolButton::clicked, this, [this] { select(); });
    if (selection_.hasNip()) {
        auto *menu = new QMenu(button);
        QMenu *nip = menu->addMenu(u"NIP"_s);
        const auto add = [&](const QString &text, int test) {
            nip->addAction(text, this, [this, test] { select(test); });
        };
        add(u"Selekcja \"Blędny NIP\""_s, _SelectDIC::BadNip);
        add(u"Selekcja \"Brak NIP\""_s, _SelectDIC::NoNip);
        add(u"Selekcja \"Powtórzony NIP\""_s, _SelectDIC::RepeatedNip);
        button->setMenu(menu);
        button->setPopupMode(QToolButton::MenuButtonPopup);
    }
    tools_->addWidget(button);
}

void EntriesWindow::makeEditMenu()
{
    QMenu *edit = menus_->addMenu(u"&Edycja"_s);
    edit->addAction(Look::icon(u"row-delete"_s), u"Usuń wiersz"_s, this, [this] {
        grid_->DeleteRow(grid_->CurRow());
        grid_->DeleteEmptyRows();
    });
    edit->addAction(Look::icon(u"row-insert"_s), u"Wstaw wiersz"_s, this,
                    [this] { grid_->InsertRow(grid_->CurRow()); });
    edit->addSeparator();
    edit->addAction(u"Kopiuj w dół kolumny"_s, this, [this] {
        status_->Clear();
        grid_->CopyCellDown(grid_->CurRow(), grid_->CurCol());
    });
    edit->addAction(u"Usun dane z kolumny w dół"_s, this, &EntriesWindow::TMIDelColClick);

    QAction *print = tools_->addAction(Look::icon(u"print"_s), u"Drukuj"_s, this,
                                       &EntriesWindow::TBtnPrintClick);
    print->setShortcut(QKeySequence::Print);
    print->setToolTip(u"Drukuje zawartość tabeli (Ctrl+P)"_s);
    QMenu *tools = menus_->addMenu(u"&Narzędzia"_s);
    tools->addAction(Look::icon(u"copy"_s), u"Kopiuj tabelę do schowka (z nazwami kolumn)"_s, grid_,
                     &_TTabela::CopyToClipboard);
}

void EntriesWindow::setUpGrid()
{
    grid_->OnReportError = [this](int code, const QString &text) {
        status_->ShowError(code, text);
    };
    grid_->OnRowEnter = [this](_TTabela &) { showDocument(); };
    grid_->AboveControl = selectionPanel_->input(1);
    grid_->setAccessibleName(dictionary_.file()->description.title);
    grid_->TintEvery = 0;
    constexpr int widest = 280; // long texts are seen whole when their column is widened
    for (int col = 0; col < entry_.Count(); ++col)
        grid_->setColumnWidth(col, std::min(grid_->columnWidth(col), widest));
    column_->addWidget(grid_, 1);
    for (int n = 1; n <= entry_.Count(); ++n) {
        const ValueType type = entry_.GetDesc(n).ValueType;
        if (type == ValueType::D || type == ValueType::ZD) {
            sums_ = grid_->Utworz_TabStw();
            column_->addWidget(sums_);
            return;
        }
    }
}

// --- Rows

bool EntriesWindow::isModified() const
{
    return grid_->TableModified;
}

QString EntriesWindow::currentKey() const
{
    return grid_->cellText(keyColumn(), grid_->CurRow()).trimmed();
}

PdfStore::Entry EntriesWindow::currentEntry()
{
    grid_->RowToRecordAt(grid_->CurRow());
    return {gateway_.seen(entry_).position, gateway_.nameOf(entry_)};
}

void EntriesWindow::clearEntries()
{
    grid_->ClearRows();
    grid_->ClearModified();
}

/// A row is known by its key, so entries that are in the table already are not added again; of
/// several that have one key the table shows the first, and changes no other.
void EntriesWindow::showEntries()
{
    QSet<QByteArray> present;
    for (grid_->Rewind(); grid_->NextRow();) {
        grid_->RowToRecord();
        present.insert(gateway_.keyOf(entry_));
    }
    int hidden = 0;
    for (list_.Rewind(); list_.Next();) {
        const _TTransG::Seen &record = listed_[size_t(list_.cursor() - 1)];
        const QByteArray key = gateway_.keyOf(entry_);
        if (present.contains(key)) {
            hidden += gateway_.seen(entry_).position != record.position;
            continue;
        }
        present.insert(key);
        gateway_.noteSeen(entry_, record);
        grid_->AppendRow();
        grid_->RecordToRow(grid_->DataRows());
    }
    grid_->Tab1Wejscie_do_pola(true);
    if (hidden > 0)
        status_->ShowWarning(
            u"Nie pokazano: (%1 poz.), bo ich identyfikator ma już inna pozycja w tabeli"_s.arg(
                hidden));
}

bool EntriesWindow::readEntries(Tag tag)
{
    QSet<QByteArray> keys;
    grid_->OnRowCheck = [&](_TTabela &) -> FieldVerdict {
        constexpr int isRepeated = 113;
        const QByteArray key = gateway_.keyOf(entry_);
        if (keys.contains(key))
            return {isRepeated, keyColumn()};
        keys.insert(key);
        return verdictOnKey(tag);
    };
    const bool ok = tag == Delete || grid_->CheckAllRows();
    grid_->OnRowCheck = {};
    for (grid_->Rewind(); ok && grid_->NextRow();) {
        if (grid_->RowIsEmpty(grid_->RowCursor()))
            continue;
        grid_->RowToRecord();
        if (isKnown())
            list_.Append();
    }
    return ok;
}

void EntriesWindow::entriesWritten(Tag tag)
{
    if (tag != Delete)
        grid_->ClearModified();
}

void EntriesWindow::updateMenus()
{
    TFvl_dc3::updateMenus();
    allow(*pdfMenu_->menuAction(), false, u"w oknie jednej pozycji"_s); // which is reserved there
    LabEdit->setText(u"Edycja dokumentów"_s);
}

void EntriesWindow::TMIDelColClick()
{
    if (grid_->CurCol() < 2)
        return;
    const QString question =
        (u"Czy usunąć dane w kolumnie: \""_s + entry_.GetPlainCaption(grid_->CurCol())).left(69) +
        u'"';
    if (services_.prompter.mayLose(question, {}, u"Aktualizacja tabeli."_s))
        grid_->ClearColumnDown(grid_->CurRow(), grid_->CurCol());
}

void EntriesWindow::TBtnPrintClick()
{
    PrintFields(*grid_,
                {.header = windowTitle().trimmed(),
                 .title = (u"Słownik: "_s + dictionary_.file()->description.title).left(89),
                 .fields = {},
                 .sums = sums_ != nullptr},
                GridOutput::Printer, services_, this);
}

// --- Selections

void EntriesWindow::select(int nipTest)
{
    selectionPanel_->ControlsToRecord();
    Nowy();
    if (!grid_->IsEmpty())
        return; // the user keeps what is there
    selection_.readInputs();
    if (nipTest != 0)
        selection_.SetNipTest(_SelectDIC::NipTest(nipTest));
    if (nipTest == _SelectDIC::RepeatedNip)
        readAll(u"Analiza rejestru"_s,
                [this](const StoredRecord &) { selection_.CollectNip(gateway_.Record()); });
    readAll(u"Selekcja"_s, [this](const StoredRecord &stored) {
        if (selection_.Matches(gateway_.Record()))
            listEntry({stored.place.pos, stored.version});
    });
    showEntries();
    if (nipTest == _SelectDIC::RepeatedNip)
        grid_->SortAsc(u" NIP ");
    clearList();
    updateMenus();
}

void EntriesWindow::readAll(const QString &caption,
                            const std::function<void(const StoredRecord &)> &visit)
{
    if (registry_.files().YE_TOP)
        return;
    TableDesc &table = gateway_.Table;
    TWinTop progress(this, services_.prompter, services_.calendar, u"Przetwarzanie zbiorów"_s,
                     caption);
    progress.SetMax(table.recordCount());
    progress.AddFileLine(dictionary_.name(), table.recordCount());
    progress.AddOperLine(caption);
    progress.show();
    table.KeyTexts.clear();
    table.TopReadRange([&](const StoredRecord &stored) {
        gateway_.Record().UnpackRecord(stored.data);
        visit(stored);
        progress.Step();
        return progress.aborted() ? RecordStore::Go::Stop : RecordStore::Go::On;
    });
    progress.Fill();
}
