// How a dictionary window is made, what it loads, and its commands for PDF documents. Writing to
// the dictionary is in dictionary_updates.cpp.
#include "recordfiles/windows/dictionary_window.h"

#include "help/windows/help_window.h"
#include "platform/host_data.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QLabel>
#include <QMenuBar>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

/// Of the plan of accounts not everything is for every eye, and what is fixed in a key isn't typed.
QString shownFields(const QString &dictionary, const _TTransG &gateway)
{
    const _TSetP &fields = gateway.Table.Fields;
    // Without a field "kto" the plan of accounts is treated like the other dictionaries.
    if (dictionary == "PLAN_KONT"_L1 && fields.FindField(u"kto") > 0)
        return u"kto naz form"_s;
    QStringList names = gateway.FieldList().split(u' ', Qt::SkipEmptyParts);
    for (const KeySegment &segment : gateway.Table.keyFields()) {
        // Such a segment has its text from the description of the key, so an input for it would
        // have no use.
        if (segment.kind == KeySegment::Fixed)
            names.removeAll(fields.GetName(segment.field));
    }
    return names.join(u' ');
}

/// The program's list of codes from which a field takes its values bears the name of the field, but
/// the forms of accounts have their own.
QStringView codeListOf(const QString &dictionary, const PoleDesc &field)
{
    const bool isFormOfAccount =
        dictionary == "PLAN_KONT"_L1 && field.Name.compare("form"_L1, Qt::CaseInsensitive) == 0;
    // This may be a view of the field's own name, so it must be used while the field's description
    // lives.
    return isFormOfAccount ? QStringView(u"FormKK") : field.Name;
}

} // namespace

// Members are made in the order in which the class declares them, not in that of this list.
// gateway_ has to come before entry_, which is cut from its record, and before pdf_; entry_ has to
// come before list_.
TFvl_dc3::TFvl_dc3(TSLVELT &registry, SkorowidzDesc &dictionary, const Questions &questions,
                   QWidget *owner)
    : QDialog(owner)
    , registry_(registry)
    , dictionary_(dictionary)
    , services_(registry.services())
    , gateway_(TableDesc(dictionary.file()), services_.calendar)
    , entry_(gateway_.Record().MakeSubSet(shownFields(dictionary.name(), gateway_)))
    , list_(entry_)
    , state_(services_.prompter, caption())
    , column_(new QVBoxLayout(this))
    , status_(new _TKomLineGOX)
    , menus_(new QMenuBar)
    , tools_(new QToolBar)
    , LabEdit(new QLabel)
    , questions_(questions)
    , pdf_(gateway_, services_, registry.viewFolder())
{
    const SkorowidzDef &definition = dictionary.file()->description;
    // The limit of 110 characters counts the words before the title, too.
    setWindowTitle((u" VELT-Aktualizacja słownika : "_s + definition.title).left(110));
    gateway_.SetOperator(loginName());

    // Comes before the other bindings, which replace or remove some of those made here.
    registry.bindFields(entry_);
    for (int n = 1; n <= entry_.Count(); ++n)
        registry.bindCodes(entry_, n, codeListOf(dictionary.name(), entry_.GetDesc(n)));
    // An entry that is new isn't in its own dictionary.
    if (const int own = entry_.FindField(dictionary.name()); own > 0)
        entry_.SetIndexDef(own, nullptr);
    // The text of a linked segment names another dictionary; the entry's field for that segment
    // then takes its values from there. This goes through all indexes, not just the key.
    for (const KeySegments &index : definition.indexes) {
        for (const KeySegment &segment : index) {
            if (segment.kind == KeySegment::Linked)
                entry_.SetIndexDef(entry_.FindField(definition.fields.GetName(segment.field)),
                                   registry.OpenBrowser(segment.text));
        }
    }
    makeMenus();

    column_->setContentsMargins(0, 0, 0, 0);
    column_->setSpacing(0);
    column_->setMenuBar(menus_);
    column_->addWidget(status_);
    column_->addWidget(tools_);
    // The label is only prepared here and isn't put into the column.
    LabEdit->setObjectName(u"LabEdit"_s);
    LabEdit->setMargin(Look::gap / 2);
    LabEdit->setAutoFillBackground(true);
    LabEdit->setAlignment(Qt::AlignCenter);
}

TFvl_dc3::~TFvl_dc3() = default;

QString TFvl_dc3::caption() const
{
    return u" Słownik: "_s + dictionary_.name();
}

// --- Commands

QAction *TFvl_dc3::addCommand(QMenu *menu, const QString &icon, const QString &text,
                              const QKeySequence &keys, std::function<void()> routine)
{
    QAction *action = menu->addAction(text, this, std::move(routine));
    action->setShortcut(keys);
    // The icon also decides about the toolbar: a command without one is found in the menu alone.
    if (!icon.isEmpty()) {
        action->setIcon(Look::icon(icon));
        tools_->addAction(action);
    }
    return action;
}

void TFvl_dc3::makeMenus()
{
    tools_->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    documentMenu_ = menus_->addMenu(u"&DOKUMENT"_s);
    addCommand(documentMenu_, u"cards"_s, u"Skorowidz"_s, Qt::Key_F1, [this] { Skorowidz(); });
    addCommand(documentMenu_, u"new"_s, u"Nowy"_s, Qt::Key_F3, [this] { Nowy(); });
    documentMenu_->addSeparator();
    QMenu *update = documentMenu_->addMenu(u"Aktualizuj"_s);
    const auto addUpdate = [&](Tag tag, const QString &text, int key) {
        // No icon is given, so these three don't become buttons; the submenu as a whole does,
        // below.
        commands_[tag] = addCommand(update, {}, text, Qt::CTRL | Qt::Key(key),
                                    [this, tag] { AktualizujDic(tag); });
    };
    addUpdate(Insert, u"Wprowadź do słownika"_s, Qt::Key_F1);
    addUpdate(Replace, u"Zastąp w słowniku"_s, Qt::Key_F2);
    addUpdate(Delete, u"Usuń ze słownika"_s, Qt::Key_F3);
    // In sight, too: nothing is kept without it.
    update->setIcon(Look::icon(u"save"_s));
    tools_->addAction(update->menuAction());
    // The toolbar makes a QToolButton for a plain action, but only once it has been added, so the
    // order matters. The submenu's action has no routine of its own, hence a click must open the
    // menu at once.
    static_cast<QToolButton *>(tools_->widgetForAction(update->menuAction()))
        ->setPopupMode(QToolButton::InstantPopup);
    makePdfMenu();
    documentMenu_->addSeparator();
    documentMenu_->addAction(Look::icon(u"help"_s), u"Pomoc"_s, this,
                             [this] { ShowHelp(u"HelpDictionaries"_s, services_, this); });
    // QDialog::reject ends in done(), so leaving this way asks about unsaved changes as well.
    documentMenu_->addAction(Look::icon(u"close"_s), u"Wyjście"_s, this, &QDialog::reject);
}

void TFvl_dc3::updateMenus()
{
    const bool isEdited = !state_.isReadOnly();
    QPalette colours = LabEdit->palette();
    // The warning colour behind the label shows that the document can only be read.
    colours.setColor(QPalette::Window, isEdited ? Look::surface : Look::warning);
    LabEdit->setPalette(colours);
    showDocument();
}

void TFvl_dc3::done(int result)
{
    // AskUnsaved goes by this flag, so it must be brought up to date first.
    state_.modified = isModified();
    // Returning without QDialog::done keeps the window open.
    if (!state_.AskUnsaved(_stan_Zestawu_Danych::EndWork))
        return;
    dictionary_.HideBrowser();
    QDialog::done(result);
}

void TFvl_dc3::Nowy()
{
    status_->Clear();
    state_.modified = isModified();
    if (!state_.AskUnsaved(_stan_Zestawu_Danych::StartNewDocument))
        return;
    clearEntries();
    clearList();
    // Otherwise isKnown() could still find the position of an entry read earlier and take the new
    // one for it.
    gateway_.forgetSeen();
    state_.Reset();
    updateMenus();
}

void TFvl_dc3::Skorowidz()
{
    status_->Clear();
    TFDic *browser = dictionary_.GetBrowser(this);
    if (!browser)
        return;
    // Called when entries have been chosen, which can be long after this method's start, so the
    // changes are looked at anew. A text in return says that nothing was loaded, an empty one that
    // all went on.
    browser->SetBrowserGet([this](const std::vector<qint64> &positions) {
        state_.modified = isModified();
        // Windows that take many entries load without asking.
        if (!takesMany() && !state_.AskUnsaved(_stan_Zestawu_Danych::FetchDocument))
            return u"Dokumentu nie pobrano"_s;
        loadEntries(positions);
        showEntries();
        updateMenus();
        return QString();
    });
    browser->Open(currentKey(), takesMany());
}

void TFvl_dc3::clearList()
{
    // Both are emptied together because listEntry adds to both: an entry and the place and version
    // it was read with have the same number.
    list_.Clear();
    listed_.clear();
}

void TFvl_dc3::listEntry(const _TTransG::Seen &record)
{
    // Fields that the record doesn't have would otherwise keep the values of the entry before.
    entry_.ClearValues();
    entry_.CopyByName(gateway_.Record());
    list_.Append();
    listed_.push_back(record);
}

void TFvl_dc3::loadEntries(const std::vector<qint64> &positions)
{
    clearList();
    for (const qint64 position : positions) {
        // A position that can no longer be read is passed over, so the list may be shorter than
        // the choice. The version belongs to the record just read and must be taken before the
        // next one.
        if (gateway_.Table.TopReadAt(position).ok())
            listEntry({position, gateway_.Table.version()});
    }
}

bool TFvl_dc3::isKnown() const
{
    // Either the identifier is typed, or the entry was read from the dictionary before and its
    // position is remembered.
    return entry_.HasText(keyColumn()) || gateway_.seen(entry_).position > 0;
}

int TFvl_dc3::keyColumn() const
{
    const SkorowidzDef &definition = dictionary_.file()->description;
    const KeySegment &identifier = definition.key()[size_t(definition.identifier())];
    // The entry holds just a part of the record's fields; when the identifier isn't among them the
    // column is 0.
    return std::max(0, entry_.FindField(definition.fields.GetName(identifier.field)));
}

FieldVerdict TFvl_dc3::verdictOnKey(Tag tag)
{
    // The first obstacle is the one told: stopped files, then a missing key, then a key in use.
    // The files must come first, since hasEntry has to look into them.
    if (registry_.files().YE_TOP)
        return {FieldVerdict::NoDataBase, keyColumn()};
    if (!isKnown())
        return {FieldVerdict::MissingValue, keyColumn()};
    // Only inserting needs a free key; for the other commands the dictionary isn't searched here.
    const bool isTaken = tag == Insert && gateway_.hasEntry(entry_);
    return {isTaken ? FieldVerdict::IsRegistered : 0, keyColumn()};
}

// --- PDF documents

void TFvl_dc3::makePdfMenu()
{
    pdfMenu_ = documentMenu_->addMenu(u"Dokument w formacie PDF"_s);
    // Clears the status line as well, so the message of an earlier command doesn't stay beside the
    // new one.
    const auto has = [this] {
        status_->Clear();
        return pdf_.Exists(currentEntry());
    };
    const auto tellNone = [this] {
        // Without a stored entry there is no document to speak of, and nothing is said.
        if (const PdfStore::Entry entry = currentEntry(); entry.position > 0)
            status_->ShowError(
                0, u"Dokument: %1 nie posiada dołączonego pliku w formacie PDF"_s.arg(entry.name));
    };
    const QString attached = u"  Do dokumentu został dołaczony plik PDF."_s;
    const QString notAttached = u"  Nie dołączono pliku PDF"_s;
    // The local routines and texts are copied into the action, since they are gone when it is
    // chosen.
    pdfMenu_->addAction(u"Dolącz dokument w formacie PDF"_s, this, [=, this] {
        if (has())
            status_->ShowError(0, u"Dokument: %1 posiada już dołączony plik w formacie PDF"_s.arg(
                                      currentEntry().name));
        else
            changeDocument(attached, notAttached, &PdfStore::Attach);
    });
    pdfMenu_->addAction(u"Zastąp dokument w formacie PDF"_s, this, [=, this] {
        // With no PDF to replace, the document is attached instead and the message says so.
        if (has())
            changeDocument(u"  Zastąpiono dołączony do dokumentu plik PDF."_s,
                           u"  Nie zastąpiono pliku PDF"_s, &PdfStore::Replace);
        else
            changeDocument(attached, notAttached, &PdfStore::Attach);
    });
    pdfMenu_->addAction(u"Usuń dolączony  dokument w formacie PDF"_s, this, [=, this] {
        if (has())
            changeDocument(u" Od dokumentu został odłaczony plik PDF."_s,
                           u"  Nie odłączono pliku PDF."_s, &PdfStore::Remove);
        else
            tellNone();
    });
    pdfMenu_->addAction(u"Zapisz dołączony dokument w formacie PDF na dysku"_s, this, [=, this] {
        if (!has())
            tellNone();
        else if (pdf_.SaveToDisk(this, currentEntry()))
            status_->ShowInfo(u"Dokument: %1 został zapisany w pliku: %2"_s.arg(
                currentEntry().name, QDir::toNativeSeparators(pdf_.lastFile())));
    });
    // showDocument() uses this button, so the menus must be made before updateMenus() is first
    // called.
    TBtnPDF = tools_->addAction(Look::icon(u"pdf"_s), u"P D F"_s, this,
                                [this] { pdf_.View(this, currentEntry()); });
    TBtnPDF->setToolTip(u"Pokaż dołączony dokument PDF"_s);
}

// The change is passed as a pointer to a method, so that attaching, replacing and removing share
// one way of reporting.
void TFvl_dc3::changeDocument(const QString &done, const QString &failed,
                              bool (PdfStore::*change)(QWidget *, const PdfStore::Entry &))
{
    const PdfStore::Entry entry = currentEntry();
    // An entry that isn't stored has position 0 and cannot have a document; the command then ends
    // without a message.
    if (entry.position == 0)
        return;
    if ((pdf_.*change)(this, entry))
        status_->ShowInfo(done);
    else
        status_->ShowError(0, failed);
    // Done after a failure, too, so that the button shows what is really there.
    showDocument();
}

void TFvl_dc3::showDocument()
{
    allow(*TBtnPDF, pdf_.Exists(currentEntry()), u"nie dołączono żadnego"_s);
}
