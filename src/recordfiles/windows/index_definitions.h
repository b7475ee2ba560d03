// The dictionaries of the program as its windows use them: fields are bound to them, and each has
// one index browser, over the window that asked for it last.
#pragma once

#include "recordfiles/windows/index_browser.h"
#include "recordfiles/windows/record_lock.h"
#include "toolkit/index_definition.h"

#include <QPointer>
#include <QTemporaryDir>

class TSLVELT;
class _TPOWl;

class SkorowidzDesc : public IndexDefinition
{
public:
    SkorowidzDesc(TSLVELT &registry, const QString &name);
    ~SkorowidzDesc() override;

    const QString &name() const { return name_; }
    /// None when its files cannot be opened, which has been told.
    std::shared_ptr<RecordFile> file() const;

    Answer lookUp(const QString &key) const override;
    void browse(QWidget *field, const QString &typed, const TakeKey &take) override;
    void maintain(QWidget *field, const QString &typed, const TakeKey &take) override;

    bool IsBrowserVisible() const { return browser_ && browser_->isVisible(); }
    void HideBrowser();
    /// Made when it is first asked for; none without files.
    TFDic *GetBrowser(QWidget *owner);
    /// Of the entry on which the browser stands, or of the first one.
    QString currentKey() const;

private:
    TSLVELT &registry_;
    QString name_;
    QPointer<TFDic> browser_;
    mutable bool isUnusable_ = false; ///< its files could not be opened when last tried
};

class TSLVELT : public IndexDefinitions
{
public:
    /// The program's own lists of codes are for the fields of entries. All must outlive it.
    TSLVELT(_TbTop &files, const WindowServices &services, const _TPOWl *codes = nullptr);
    ~TSLVELT() override;

    /// None when no dictionary has the name.
    SkorowidzDesc *OpenBrowser(const QString &name);
    void bindFields(_TSetP &fields) override;
    /// Binds a field to the program's list of that name, if there is one and it has such codes.
    void bindCodes(_TSetP &fields, int n, QStringView name) const;

    TSystem_Lock reservations;

    /// Where documents are written to be looked at; gone with the program.
    const QTemporaryDir &viewFolder();
    _TbTop &files() const { return files_; }
    const WindowServices &services() const { return services_; }

private:
    _TbTop &files_;
    const WindowServices services_;
    const _TPOWl *codes_;
    std::map<QString, std::unique_ptr<SkorowidzDesc>> definitions_;
    std::unique_ptr<QTemporaryDir> viewFolder_;
};
