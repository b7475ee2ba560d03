// Reference tables: interest rates, days off, price indices, legal bases. An _opis_TBS describes
// one and takes its rows from the user's copy, the system's copy or the program itself; TSLTBS
// finds the registered ones by their names.
#pragma once

#include "core/field_set.h"
#include "core/record_list.h"
#include "platform/kept_file.h"
#include "rates/table_rules.h"

#include <QString>

#include <functional>
#include <memory>
#include <vector>

class _opis_TBS
{
public:
    /// Where the rows come from; windows show it, and warn of rates that a user has changed.
    enum State : quint8 {
        Empty = 1,
        User = 2,  ///< the user's copy, NAME.tbs
        System = 3 ///< the system's copy, NAME.vtbs, or what the program itself brings
    };
    /// Puts the program's own rows into an empty list.
    using Filler = std::function<void(_TbZapDOK &rows)>;

    /// The copies lie in the folder; without one there are none. A "|" ends the title, and a
    /// subtitle follows. A table without columns takes those of its first file.
    _opis_TBS(const QString &folder, const QString &shortName, const QString &title,
              const _TSetP &columns = {});
    Q_DISABLE_COPY_MOVE(_opis_TBS)

    const QString &shortName() const { return shortName_; }
    const QString &folder() const { return folder_; }
    /// The user's copy, whether it exists or not; empty without a folder.
    QString fileName() const { return userCopy_.name(); }
    /// Whoever saves the table asks the user first when there is a risk.
    const KeptFile &userCopy() const { return userCopy_; }
    State state() const { return state_; }
    bool isFromSystemCopy() const { return isFromSystemCopy_; }

    QString title;
    QString subtitle;
    QString sortKey; ///< names of the columns by which the editor sorts; empty: it doesn't
    QString comment; ///< kept for other readers of the file
    TableRules rules;
    void SetTitle(const QString &text);

    const _TbZapDOK &rows() const { return rows_; }
    _TbZapDOK &rows() { return rows_; }

    /// Takes the rows of the first source that has some: the user's copy, the system's copy, the
    /// program. A copy that is sound but empty counts. One that is damaged, or refused by the
    /// rules, is passed over, and the answer tells the user so, line by line.
    [[nodiscard]] QStringList Load(const Filler &defaults = {});
    /// Why the copies, as they are now, could not be loaded; empty when they can.
    QString faultOfCopies() const;

    /// Writes rows of the same columns as the user's copy, and takes all of it over when that
    /// succeeded; else the answer says to the user why not.
    [[nodiscard]] QString Save(const _TbZapDOK &newRows, const QString &newSubtitle,
                               const QString &newSortKey);

    /// The copy that stands before the program's own rows: the user's, or the system's when the
    /// rows come from it. Empty when there is neither.
    QString copyInForce() const;
    /// Takes that copy away; Load then finds the next source. It stays beside the tables as
    /// NAME.prev until the next one does.
    [[nodiscard]] FileProblem SetAside();
    void DeleteSystemCopy();

    /// Loads the first row whose first column holds the key, for GetFieldText.
    bool FindRow(QStringView key);
    /// A column of the row loaded last; empty when there is no such column.
    QString GetFieldText(QStringView column) const;

    // --- What the editor says about the table

    /// "\r\n\r\nOpis struktury i formatów pól tabeli:..."
    QString columnsText() const;
    /// Empty without a sort key.
    static QString sortKeyText(const QString &key);
    /// " element", " elementy" or " elementów".
    static QString elementWord(int count);

private:
    QString copyName(QStringView ending) const;
    QString take(const KeptFile &copy, const FileContent &content);
    void takeRows(const _TbZapDOK &newRows);

    QString folder_;
    QString shortName_;
    KeptFile userCopy_;
    State state_ = Empty;
    bool isFromSystemCopy_ = false;
    _TSetP columns_;
    _TbZapDOK rows_;
};

class TSLTBS
{
public:
    /// The registered table of that name and folder; when there is none, a new one without rows.
    _opis_TBS &Add(const QString &folder, const QString &shortName, const QString &title,
                   const _TSetP &columns);

    int Count() const { return int(tables_.size()); }
    /// Counted from 1, in the order of registration: the numbers of menu items.
    _opis_TBS &slot(int number) const { return *tables_[number - 1]; }
    /// Without regard to case; none when there is no such table.
    _opis_TBS *Find(QStringView shortName) const;
    _opis_TBS *FindWithPath(QStringView shortName, const QString &folder) const;

private:
    std::vector<std::unique_ptr<_opis_TBS>> tables_;
};
