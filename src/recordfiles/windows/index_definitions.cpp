#include "recordfiles/windows/index_definitions.h"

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
    isUnusable_ = !opened;
    return opened;
}

IndexDefinition::Answer SkorowidzDesc::lookUp(const QString &key) const
{
    // Fields ask whenever they are left; why there is no answer is told once.
    const std::shared_ptr<RecordFile> opened = isUnusable_ ? nullptr : file();
    if (!opened || registry_.files().YE_TOP)
        return Answer::NotAvailable;
    return TableDesc(opened).TopSeekKey(key) ? Answer::Has : Answer::Lacks;
}

void SkorowidzDesc::browse(QWidget *field, const QString &typed,
                           const std::function<void(const QString &key)> &take)
{
    if (IsBrowserVisible() && browser_->parentWidget() == field->window()) {
        browser_->hide();
        field->setFocus();
        return;
    }
    TFDic *browser = GetBrowser(field->window());
    if (!browser)
        return;
    browser->SetBrowserGet([this, take, asking = QPointer(field)](const QList<QStringList> &keys) {
        if (asking)
            take(keys.front().value(file()->description.identifier()));
        return QString();
    });
    browser->Open(typed);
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
    if (!browser_) {
        if (const std::shared_ptr<RecordFile> opened = file())
            browser_ = new TFDic(
                opened, registry_.services(),
                [this](const QString &dictionary) {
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
    const int identifier = opened->description.identifier();
    if (browser_ && !browser_->currentKey().isEmpty())
        return browser_->currentKey().value(identifier);
    TableDesc table(opened);
    return table.TopFirstRecord().ok()
               ? table.Fields.GetTrimText(opened->description.key()[size_t(identifier)].field)
               : QString();
}

TSLVELT::TSLVELT(_TbTop &files, const WindowServices &services)
    : files_(files)
    , services_(services)
{
}

TSLVELT::~TSLVELT() = default;

SkorowidzDesc *TSLVELT::OpenBrowser(const QString &name)
{
    if (!files_.hasDictionary(name))
        return nullptr;
    std::unique_ptr<SkorowidzDesc> &definition = definitions_[name.toUpper()];
    if (!definition)
        definition = std::make_unique<SkorowidzDesc>(*this, name.toUpper());
    return definition.get();
}

void TSLVELT::bindFields(_TSetP &fields)
{
    for (const QString &name : files_.described()) {
        if (const int field = fields.FindField(name); field > 0)
            fields.SetIndexDef(field, OpenBrowser(name));
    }
}

const QTemporaryDir &TSLVELT::viewFolder()
{
    if (!viewFolder_)
        viewFolder_ = std::make_unique<QTemporaryDir>();
    return *viewFolder_;
}
