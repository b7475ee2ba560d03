/*
 * Ties dictionaries to the fields that use them. TSLVELT makes one SkorowidzDesc for each
 * dictionary name, on first demand, and owns it; the SkorowidzDesc opens the file, answers whether
 * a key exists, and keeps at most one browser. From a field, browse shows that browser and
 * maintain the window for an entry, and both give the chosen key back through the same callback.
 * The field may be destroyed meanwhile, so it is held in a QPointer and tested before the callback
 * runs.
 */
#include "recordfiles/windows/index_definitions.h"

#include "core/dictionary.h"
#include "recordfiles/windows/entry_window.h"

using namespace Qt::StringLiterals;

SkorowidzDesc::SkorowidzDesc(TSLVELT &registry, const QString &name)
    : registry_(registry)
    , name_(name)
{
}

/// The browser asks the registry, which is going.
SkorowidzDesc::~SkorowidzDesc()
{
    delete browser_;
}

std::shared_ptr<RecordFile> SkorowidzDesc::file() const
{
    std::shared_ptr<RecordFile> opened = registry_.files().Open(name_);
    // Set anew at each try, so a later success lets lookUp ask the file again.
    isUnusable_ = !opened;
    return opened;
}

IndexDefinition::Answer SkorowidzDesc::lookUp(const QString &key) const
{
    // Fields ask whenever they are left; why there is no answer is told once.
    const std::shared_ptr<RecordFile> opened = isUnusable_ ? nullptr : file();
    // Kept apart from Lacks, so that a key that couldn't be checked doesn't pass for a missing
    // one.
    if (!opened || registry_.files().YE_TOP)
        return Answer::NotAvailable;
    return TableDesc(opened).TopSeekKey(key) ? Answer::Has : Answer::Lacks;
}

void SkorowidzDesc::browse(QWidget *field, const QString &typed, const TakeKey &take)
{
    // Asked again from the same window, the browser closes.
    if (IsBrowserVisible() && browser_->parentWidget() == field->window()) {
        browser_->hide();
        field->setFocus();
        return;
    }
    TFDic *browser = GetBrowser(field->window());
    if (!browser)
        return;
    // SetBrowserGet empties the menu of commands, so it has to come before AddUserCommand. The
    // positions aren't needed, as one entry is taken, the current one; the empty answer makes the
    // browser close.
    browser->SetBrowserGet([this, take, asking = QPointer(field)](const std::vector<qint64> &) {
        if (asking)
            take(currentKey());
        return QString();
    });
    browser->AddUserCommand(u"Aktualizacja słownika"_s,
                            [=, this, asking = QPointer(field)](const QString &identifier) {
                                HideBrowser();
                                // The window may make a browser of its own in place of the one that
                                // is still at work here.
                                QMetaObject::invokeMethod(
                                    browser_->parentWidget(),
                                    [=, this] {
                                        if (asking)
                                            maintain(asking, identifier, take);
                                    },
                                    Qt::QueuedConnection);
                            });
    browser->Open(typed);
}

void SkorowidzDesc::maintain(QWidget *field, const QString &typed, const TakeKey &take)
{
    if (!file())
        return;
    const QPointer asking(field);
    // exec runs its own event loop, in which the field can go, hence the pointer made before it.
    EntryWindow window(registry_, *this, typed.trimmed(), field->window());
    window.TakesOnOK = true;
    if (window.exec() && asking)
        take(window.takenKey());
}

void SkorowidzDesc::HideBrowser()
{
    if (browser_)
        browser_->hide();
}

TFDic *SkorowidzDesc::GetBrowser(QWidget *owner)
{
    // A window that is not a dialog's own cannot be used while the dialog is open.
    if (browser_ && browser_->parentWidget() != owner)
        delete browser_;
    // Counts on browser_ being null once its object is deleted, here or together with its owner.
    if (!browser_) {
        if (const std::shared_ptr<RecordFile> opened = file())
            browser_ = new TFDic(
                opened, registry_.services(),
                [this](const QString &dictionary) {
                    // An index that begins with a key of another dictionary gets that dictionary's
                    // current key, or an empty text when there is no such dictionary.
                    const SkorowidzDesc *linked = registry_.OpenBrowser(dictionary);
                    return linked ? linked->currentKey() : QString();
                },
                owner);
    }
    return browser_;
}

QString SkorowidzDesc::currentKey() const
{
    const std::shared_ptr<RecordFile> opened = file();
    if (!opened)
        return {};
    // The place of the identifier among the key fields. The browser's key has the same order, so
    // the number serves for both.
    const int identifier = opened->description.identifier();
    if (browser_ && !browser_->currentKey().isEmpty())
        return browser_->currentKey().value(identifier);
    // Without a current entry in a browser, the first record of the dictionary stands in; an empty
    // dictionary gives an empty text.
    TableDesc table(opened);
    return table.TopFirstRecord().ok()
               ? table.Fields.GetTrimText(opened->description.key()[size_t(identifier)].field)
               : QString();
}

TSLVELT::TSLVELT(_TbTop &files, const WindowServices &services, const _TPOWl *codes)
    : files_(files)
    , services_(services)
    , codes_(codes)
{
}

TSLVELT::~TSLVELT() = default;

SkorowidzDesc *TSLVELT::OpenBrowser(const QString &name)
{
    if (!files_.hasDictionary(name))
        return nullptr;
    // In capitals, so that "naz" and "NAZ" share one definition and one browser. Unknown names are
    // turned away before this, as the lookup itself would create an empty place for them.
    std::unique_ptr<SkorowidzDesc> &definition = definitions_[name.toUpper()];
    if (!definition)
        definition = std::make_unique<SkorowidzDesc>(*this, name.toUpper());
    return definition.get();
}

void TSLVELT::bindFields(_TSetP &fields)
{
    // A field is tied to a dictionary by bearing its name; fields without such a name are left
    // alone.
    for (const QString &name : files_.described()) {
        if (const int field = fields.FindField(name); field > 0)
            fields.SetIndexDef(field, OpenBrowser(name));
    }
}

void TSLVELT::bindCodes(_TSetP &fields, int n, QStringView name) const
{
    // The codes are attached only where their key has the type and the width of the field;
    // otherwise, or without codes at all, the field stays as it is.
    const SlownikHandle *codes = codes_ ? codes_->FindByName(name) : nullptr;
    const PoleDesc &field = fields.GetDesc(n);
    if (codes && field.ValueType == codes->keyField().ValueType &&
        field.Width == codes->keyField().Width)
        fields.SetDictHandle(n, codes);
}

const QTemporaryDir &TSLVELT::viewFolder()
{
    // Made on first use, so no folder is created on disk unless one is asked for; later calls give
    // the same one.
    if (!viewFolder_)
        viewFolder_ = std::make_unique<QTemporaryDir>();
    return *viewFolder_;
}
