// The way of windows to a table: they ask for entries by the texts of their keys, write whole lists
// of them, and get free identifiers for new ones. Entries that have the fields for it are stamped
// with who wrote them and when.
#pragma once

#include "core/record_list.h"
#include "recordfiles/record_table.h"

#include <functional>

class Calendar;

class _TTransG
{
public:
    enum Outcome { Success = 0, NoRecord = 1, EndOfIndex = 2, Stopped = 4, Failed = 5 };

    _TTransG(const TableDesc &table, const Calendar &calendar);

    TableDesc Table;
    /// The entry read last, and the one to be written.
    _TSetP &Record() { return Table.Fields; }
    Outcome outcome() const { return outcome_; } ///< of the last operation on the table

    /// Entries are stamped from now on.
    void SetOperator(const QString &name);
    /// All names but those of the stamps, each followed by a blank.
    QString FieldList() const;

    // --- Single steps; true when a record was found or written.

    bool FirstMatch() { return take(Table.TopFirstMatch()); }
    bool Next() { return take(Table.TopNext()); }
    bool FindGE() { return take(Table.TopFind(true)); }
    bool Update() { return take(Table.TopUpdate()); }
    bool Insert() { return take(Table.TopInsert()); }
    bool Delete() { return take(Table.TopDelete()); }
    bool InsertStamped();

    // --- By key. Only the whole key counts, never its beginning.

    /// Those of an entry, whose fields are matched by name. What is fixed in a key needs no field.
    QStringList keyTexts(const _TSetP &entry) const;
    /// Also true for an empty key, which asks for nothing.
    bool ReadByKey(const QString &key);
    bool ReadByKey2(const QString &first, const QString &second);
    /// Leaves the current record alone.
    bool hasKey(const QStringList &keys) const;
    /// Adds every entry with that first key field to the list, whose fields are matched by name.
    bool ReadAllByKey(const QString &key, _TbZapDOK &list);

    // --- Lists. Nothing of a list stays when the file cannot keep it.

    using Progress = std::function<void()>; ///< called for each record

    /// The records up to the first that fails are kept; gives how many.
    int InsertList(const _TbZapDOK &list, const Progress &progress = {});

    struct Replaced {
        int found = 0; ///< entries that stood there before
        int written = 0;
        bool ok = false;
    };
    /// May refuse an entry that is no longer what the user has seen.
    using IsCurrent = std::function<bool(const TableDesc &stored)>;

    /// Lays the fields of each record over the entry with its key; without one it is inserted.
    /// Fields that the list doesn't have stay as they are in the entry.
    Replaced ReplaceList(const _TbZapDOK &list, const IsCurrent &isCurrent = {},
                         const Progress &progress = {});
    /// Gives how many entries with that key were deleted; -1 when one could not be.
    int DeleteByKey(const QStringList &keys, const IsCurrent &isCurrent = {});

    // --- Free identifiers, for dictionaries whose key is one field. Nothing when there is none.

    /// The one after the highest that begins like the typed text.
    std::optional<QString> NextFreeKey(const QString &typed);
    /// The first gap from the typed text on.
    std::optional<QString> FirstFreeKey(const QString &typed);

private:
    bool take(const TopStatus &status);
    bool readByKeys(const QStringList &keys);
    void lay(const _TSetP &entry);
    void stamp();
    const PoleDesc &keyField() const;
    bool isFree(const QString &key) const;
    std::optional<QString> checked(const QString &key) const;

    const Calendar &calendar_;
    Outcome outcome_ = Success;
    QString operator_;
    bool stamps_ = false;
};
