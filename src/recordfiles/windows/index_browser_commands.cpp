// Searching in the index browser, and marking and taking its entries.
#include "recordfiles/windows/browser_model.h"
#include "toolkit/status_line.h"
#include "toolkit/work_guard.h"

#include <QApplication>
#include <QButtonGroup>
#include <QComboBox>
#include <QGroupBox>
#include <QLabel>
#include <QListWidget>
#include <QMenu>
#include <QPushButton>
#include <QTableView>

using namespace Qt::StringLiterals;

namespace
{

// Finds entries by key or by text, keeps the set of marks, and hands record positions to the
// receiver set by SetBrowserGet. Searches end in showPosition, which makes the entry current; the
// next text search or taking starts from there. The rows say 0 for nothing found, and findKey a
// negative number for a key that can't be formed. Before an entry is given out its record is read
// again by position, as it may have been deleted since the rows were loaded, and tellNoEntry then
// gives the reason.
const QString notFound = u"Danych nie znaleziono"_s;
const QString unreadable = u"Skorowidz jest uszkodzony.(Odtwórz indeksy.)"_s;

/// The last searches are offered again.
void remember(QComboBox *box, const QString &text)
{
    constexpr int kept = 20;
    // The comparison ignores case, so "Kowal" takes the place of "kowal" instead of standing
    // beside it.
    if (const int before = box->findText(text, Qt::MatchFixedString); before >= 0)
        box->removeItem(before);
    box->insertItem(0, text);
    while (box->count() > kept)
        box->removeItem(kept);
    // Inserting and removing items can change what the box shows; this puts the remembered text
    // back into it.
    box->setCurrentIndex(0);
}

} // namespace

// --- Searching

void TFDic::KeySearch()
{
    const QString typed = CBKlucz->currentText().trimmed();
    if (typed.isEmpty() || rows_.count() == 0) {
        CBKlucz->setFocus();
        return;
    }
    // A leading backslash asks for a search in one named field, not for a key.
    if (typed.startsWith(u'\\')) {
        searchField(typed);
        return;
    }
    // The words are spread over the fields of the chosen index, so the same text can find another
    // entry in another order.
    const qint64 found = rows_.findKey(index(), segmentTexts(index(), tokens(typed)));
    if (found < 0) {
        Mess->ShowError(0, u"Błędna postać klucza"_s);
    } else if (found == 0) {
        Mess->ShowError(0, notFound);
    } else if (rows_.rowOf(found) < 0) {
        Mess->ShowWarning(notFound); // the mask leaves it out
    } else {
        remember(CBKlucz, typed);
        Mess->Clear();
        showPosition(found);
        TabDic->setFocus();
    }
}

/// "\naz\kowal\" looks for a text in one field, behind the current entry; a further "\" at the end
/// begins with the first one.
void TFDic::searchField(const QString &typed)
{
    // "\naz\kowal\" splits into an empty text, "naz", "kowal" and an empty text: four parts, so
    // the search begins behind the current row. One more backslash makes five, and it begins at
    // row 0. With too few parts value() gives empty texts, which end in the beep.
    const QStringList parts = typed.split(u'\\');
    const int field = rows_.definition().fields.FindField(parts.value(1).trimmed());
    if (field < 1 || parts.value(2).isEmpty()) {
        QApplication::beep();
        return;
    }
    remember(CBKlucz, typed);
    search(parts[2], parts.size() > 4 ? 0 : currentRow() + 1, field);
}

void TFDic::TextSearch()
{
    const QString pattern = Klucz2->currentText().trimmed();
    if (pattern.isEmpty() || rows_.count() == 0) {
        Klucz2->setFocus();
        return;
    }
    // The same pattern again goes on behind the current entry; a new one starts at row 0. It has
    // to be compared before lastPattern_ is overwritten.
    const bool goesOn = pattern == lastPattern_;
    lastPattern_ = pattern;
    remember(Klucz2, pattern);
    search(pattern, goesOn ? currentRow() + 1 : 0, 0);
}

void TFDic::search(const QString &text, int from, int field)
{
    Mess->ShowInfo(u"  Wyszukiwanie danych"_s);
    bool isStopped = false;
    Nasluch->setEnabled(true);
    // The connection holds a reference to a local variable, so it must be cut before the function
    // returns.
    const QMetaObject::Connection stopping =
        connect(Nasluch, &QPushButton::clicked, this, [&isStopped] { isStopped = true; });
    BrowserRows::Found found;
    {
        WorkGuard guard(Nasluch);
        // The callback is asked during the search, and true ends it. A click on the button can
        // arrive only while the guard lets events in, and the button itself appears when the guard
        // is first due, so a short search doesn't show it.
        found = rows_.findText(
            text, from,
            [&] {
                if (guard.isDue()) {
                    Nasluch->show();
                    guard.letEventsIn();
                }
                return isStopped;
            },
            field);
    }
    disconnect(stopping);
    Nasluch->hide();
    if (found.isStopped) {
        Mess->ShowWarning(u"Wyszukiwanie przerwano"_s);
    } else if (found.position == 0) {
        Mess->ShowError(0, notFound);
    } else {
        Mess->Clear();
        // In an open group the next search goes on behind the entry, not behind the group.
        if (const int row = rows_.rowOf(found.position);
            rows_.branch(row) == BrowserRows::Branch::Closed)
            toggle(row);
        showPosition(found.position);
    }
}

// --- Marking

void TFDic::Zaznacz()
{
    // Each selected row is turned over by its own state, so a mixed selection stays mixed. The
    // state is read before the inner loop, which gives all records of a group the same one.
    for (const QModelIndex &row : TabDic->selectionModel()->selectedRows()) {
        const bool wasMarked = model_->isMarked(row.row());
        for (const qint64 position : rows_.records(row.row())) {
            if (wasMarked)
                marked_.erase(position);
            else
                marked_.insert(position);
        }
    }
    countMarked();
}

void TFDic::Zgas_zaznaczone()
{
    marked_.clear();
    countMarked();
}

// Has to follow every change of marked_, since neither the number nor the marks in the table are
// renewed by themselves.
void TFDic::countMarked()
{
    PanZazn->setText(u"#: "_s + QString::number(marked_.size()).rightJustified(5));
    model_->showMarks();
}

std::vector<qint64> TFDic::GetMarked(Variant variant) const
{
    const auto isMarked = [this](qint64 position) { return marked_.contains(position); };
    const BrowserRows::Positions records = rows_.records();
    // With records 5, 8, 2, 9, 4 and marks on 8 and 9, first stands at 8 and end goes back to just
    // behind 9. Marked gives 8 and 9, FirstToLast 8, 2, 9, and FirstToEnd 8, 2, 9, 4. Without
    // marks first is the end, and all of them give nothing.
    const auto first = std::ranges::find_if(records, isMarked);
    auto end = records.end();
    while (variant != FirstToEnd && end != first && !isMarked(*std::prev(end)))
        --end;
    std::vector<qint64> taken;
    std::copy_if(first, end, std::back_inserter(taken),
                 [&](qint64 position) { return variant != Marked || isMarked(position); });
    return taken;
}

// --- Taking

void TFDic::SetBrowserGet(const Take &take)
{
    take_ = take;
    AcPobierz->setVisible(bool(take));
    // The commands belong to the former receiver, so a new one has to add its own after this call.
    PMUserGet->clear();
    TBtnUserGet->setVisible(false);
}

void TFDic::AddUserCommand(const QString &text,
                           const std::function<void(const QString &identifier)> &routine)
{
    PMUserGet->addAction(text, this, [this, routine] {
        const QStringList key = currentKey();
        // In an empty dictionary the routine still runs, with an empty identifier. Where there are
        // rows, an empty key means that the entry can't be read.
        if (key.isEmpty() && rows_.count() > 0)
            tellNoEntry();
        else
            routine(key.value(rows_.definition().identifier()));
    });
    TBtnUserGet->setVisible(true);
}

QStringList TFDic::currentKey() const
{
    return currentRow() < 0 ? QStringList() : keyOf(rows_.position(currentRow()));
}

QStringList TFDic::keyOf(qint64 position) const
{
    QStringList key;
    if (const std::optional<_TSetP> record = rows_.recordAt(position)) {
        for (const KeySegment &segment : rows_.definition().key())
            key += record->GetTrimText(segment.field);
    }
    return key;
}

/// What finds the row in the present order when it is typed.
QString TFDic::typedKey(int row) const
{
    // Takes just the typed fields, since segmentTexts supplies the fixed and linked ones by
    // itself. A text with a space is quoted: the fields "van dam" and "jan" give 'van dam' jan.
    // The index is the one the rows were loaded with.
    QStringList words;
    const std::optional<_TSetP> record = rows_.record(row);
    for (const KeySegment &segment : rows_.definition().indexes[size_t(rows_.index() - 1)]) {
        const QString text = record ? record->GetTrimText(segment.field) : QString();
        if (segment.kind == KeySegment::Typed)
            words += text.contains(u' ') ? u'\'' + text + u'\'' : text;
    }
    return words.join(u' ').trimmed();
}

/// Why the current entry cannot be had.
void TFDic::tellNoEntry()
{
    if (rows_.count() == 0) {
        Mess->ShowError(0, notFound);
    } else if (rows_.isUnreadable()) {
        Mess->ShowError(0, unreadable);
    } else {
        // There are rows and they can be read, so the record itself is gone; the load removes it
        // from the table.
        loadAgain();
        Mess->ShowWarning(u"Tę pozycję usunął w międzyczasie inny użytkownik"_s);
    }
}

void TFDic::PobierzClick()
{
    // The panel comes up only if the opener allowed several entries and some are marked; otherwise
    // the current entry is taken.
    if (marked_.empty() || !offersMarked_) {
        TakeSelected(Chosen);
        return;
    }
    // One button is thus checked whenever the panel is shown. With none, checkedId() would be -1,
    // which is Chosen.
    RGPobierz->button(Marked)->setChecked(true);
    PanelPobierz->show();
    RGPobierz->button(Marked)->setFocus();
}

void TFDic::TakeSelected(Variant variant)
{
    PanelPobierz->hide();
    // The current entry must be readable even when the marked ones are taken, as its key is
    // remembered below.
    if (currentKey().isEmpty()) {
        tellNoEntry();
        return;
    }
    const std::vector<qint64> taken =
        variant == Chosen ? std::vector{rows_.position(currentRow())} : GetMarked(variant);
    // Without a receiver the message stays empty, and the browser just closes.
    const QString message = take_ ? take_(taken) : QString();
    remember(CBKlucz, typedKey(currentRow()));
    if (message.isEmpty())
        hide();
    else
        Mess->ShowInfo(u"  "_s + message);
}

/// Every field of the current entry, beside the table.
void TFDic::showData()
{
    // Called by the button and by each change of the current row, so the record is read only while
    // the list is shown.
    ListBoxR->setVisible(SpeedBtnR->isChecked());
    const std::optional<_TSetP> record =
        SpeedBtnR->isChecked() ? rows_.record(currentRow()) : std::nullopt;
    ListBoxR->clear();
    if (!record)
        return;
    ListBoxR->addItem(u"Pola danych:"_s);
    // Fields are numbered from 1. The copy command of the list cuts each line at its first colon,
    // so the form of the line has to stay in step with it.
    for (int n = 1; n <= record->Count(); ++n)
        ListBoxR->addItem(
            u"   %1 : %2"_s.arg(record->GetName(n).leftJustified(4), record->GetTrimText(n)));
}
