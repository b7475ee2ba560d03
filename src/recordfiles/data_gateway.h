// The way of windows to a table: they write whole lists of entries, and get free identifiers for
// new ones. Entries that have the fields for it are stamped with who wrote them and when.
//
// An entry is known by its whole key, as the index holds it, and by the position of its record: a
// text of the key may be cut or trimmed, and several entries can have one key.
#pragma once

#include "core/record_list.h"
#include "recordfiles/record_table.h"

#include <functional>
#include <map>

class Calendar;

class _TTransG
{
public:
    enum Outcome {
        Success = 0,
        NoRecord = 1,
        EndOfIndex = 2,
        Stopped = 4,
        Failed = 5,
        Taken = 6 ///< there is an entry with this key
    };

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

    // --- Entries, whose fields are matched by name. What is fixed in a key needs no field.

    /// Empty when the table has no room for an identifier, which cut would be another's.
    QByteArray keyOf(const _TSetP &entry) const;
    /// The beginning of the key as one text, for people.
    QString nameOf(const _TSetP &entry) const;
    /// There is one with this key. Leaves the current record alone.
    bool hasEntry(const _TSetP &entry) const;

    /// A record as it was when the user saw it.
    struct Seen {
        qint64 position = 0; ///< 0: there is none
        qint64 version = 0;
    };
    /// The window shows the entry, and whoever changes it there means this record.
    void noteSeen(const _TSetP &entry, const Seen &record) { seen_[keyOf(entry)] = record; }
    void forgetSeen() { seen_.clear(); }
    Seen seen(const _TSetP &entry) const;

    // --- By the texts of keys. Only the whole key counts, never its beginning.

    /// Also true for an empty key, which asks for nothing.
    bool ReadByKey(const QString &key);
    bool ReadByKey2(const QString &first, const QString &second);
    /// Leaves the current record alone.
    bool hasKey(const QString &key) const;
    /// Adds every entry with that first key field to the list, whose fields are matched by name.
    bool ReadAllByKey(const QString &key, _TbZapDOK &list);

    // --- Lists
    // Nothing of a list stays when the file cannot keep it, or when an entry is no longer what the
    // user has seen. What was written is what he sees.

    using Progress = std::function<void()>; ///< called for each record

    /// The records up to the first that fails are kept, but none when one has the key of an entry;
    /// gives how many.
    int InsertList(const _TbZapDOK &list, const Progress &progress = {});

    struct Replaced {
        int found = 0; ///< entries that stood there before
        int written = 0;
        bool ok = false;
    };
    /// Lays the fields of each record over its entry; without one it is inserted. Fields that the
    /// list doesn't have stay as they are in the entry.
    Replaced ReplaceList(const _TbZapDOK &list, const Progress &progress = {});
    /// Deletes the entries that the user has seen, and for a key of which he has seen none all that
    /// have it. Gives how many; -1 when one could not be deleted, or the routine, which is called
    /// before each goes, refuses.
    int DeleteList(const _TbZapDOK &list, const std::function<bool()> &prepare = {},
                   const Progress &progress = {});

    // --- Free identifiers, for dictionaries whose key is one field. Nothing when there is none.

    /// The one after the highest that begins like the typed text.
    std::optional<QString> NextFreeKey(const QString &typed);
    /// The first gap from the typed text on.
    std::optional<QString> FirstFreeKey(const QString &typed);

private:
    bool take(const TopStatus &status);
    bool readByKeys(const QStringList &keys);
    void lay(const _TSetP &entry, _TSetP &record) const;
    bool readEntry(const QByteArray &key);
    void stamp();
    const PoleDesc &keyField() const;
    bool isFree(const QString &key) const;
    std::optional<QString> checked(const QString &key) const;

    const Calendar &calendar_;
    Outcome outcome_ = Success;
    std::map<QByteArray, Seen> seen_; ///< by the keys of the entries that are shown
    QString operator_;
    bool stamps_ = false;
};
