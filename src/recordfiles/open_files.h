// The dictionaries of the data folder and their record files, which are opened once and shared by
// all windows. Failures are told from here, and a serious one closes all of them until the next
// start.
#pragma once

#include "recordfiles/dictionary_description.h"
#include "recordfiles/record_store.h"

#include <functional>
#include <map>
#include <memory>

class _TbTop;

struct RecordFile {
    RecordFile(_TbTop &owner_, const QString &path_)
        : owner(owner_)
        , path(path_)
    {
    }

    _TbTop &owner;
    QString path; ///< with the folder, without an ending
    SkorowidzDef description;
    RecordStore store;

    /// Tells a failure, and gives it back.
    TopStatus TopReport(const TopStatus &status) const;
};

class _TbTop
{
public:
    explicit _TbTop(const QString &folder);

    /// Shows the report of a failure; set by the program.
    std::function<void(const QString &report)> OnReport;
    bool YE_TOP = false; ///< nothing is read or written any more

    /// The names of the dictionaries that are described in the folder.
    QStringList described() const;
    /// With their titles, and in the order of these.
    struct Name {
        QString name;
        QString title;
    };
    std::vector<Name> names() const;
    bool hasDictionary(const QString &name) const;

    /// None when it cannot be opened, which has been told. It stays open with the program.
    std::shared_ptr<RecordFile> Open(const QString &name);

private:
    friend RecordFile;

    /// How the text of a description becomes Windows-1250.
    enum class Reading {
        Document, ///< as that of a document, which an editor may have saved as UTF-8
        Bytes     ///< it was taken for Windows-1250 whatever it was
    };
    TopStatus describe(const QString &name, QStringList leadingHere, Reading reading,
                       SkorowidzDef &description) const;
    TopStatus open(RecordFile &file, const QString &name, Reading reading) const;
    void report(const TopStatus &status, const QString &file);

    QString folder_;
    std::map<QString, std::shared_ptr<RecordFile>> files_;
};
