// The file in which a dictionary keeps its records, their places in every index, and the PDF
// documents attached to them. It is an SQLite database, which only this class knows. Several
// programs may have it open: every change is whole or isn't there.
#pragma once

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <functional>
#include <optional>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

/// The numbers of failures; StatusText words them.
namespace StoreError
{
enum : int {
    None = 0,
    InputOutput = 2,
    CannotOpen = 12,
    DiskFull = 18,
    TooLong = 28, ///< a document has more bytes than the file can keep in one piece
    NotADatabase = 30,
    Transaction = 36,
    WrongLayout = 46, ///< another program has described the file anew
    Damaged = 54,
    Conflict = 80, ///< another user has changed the record since it was read
    InUse = 85,
    NoRight = 94
};
}

/// Where an entry stands in its index: entries with equal keys are told apart by the record.
struct EntryPlace {
    QByteArray key;
    qint64 pos = 0; ///< of the record, from 1
};

struct StoredRecord {
    EntryPlace place;
    qint64 version = 0; ///< counts the changes of the record
    QByteArray data;
};

class RecordStore
{
public:
    enum class Step { Forward, Backward };
    enum class Go { On, Stop };
    using Visitor = std::function<Go(const StoredRecord &record)>;

    struct Layout {
        QStringList fields;  ///< records can be read only with these
        QStringList indexes; ///< when they differ from the file's, its entries are made anew
        /// The key of a record in each index.
        std::function<std::vector<QByteArray>(const QByteArray &data)> keysOf;
    };

    RecordStore() = default;
    ~RecordStore();
    RecordStore(const RecordStore &) = delete;
    RecordStore &operator=(const RecordStore &) = delete;

    /// Makes the file when there is none. Everything here that fails says why in error().
    bool open(const QString &file, const Layout &layout);
    /// Some records may be missing or changed. What can be read of such a file is shown, and
    /// nothing is written to it.
    bool isDamaged() const { return isDamaged_; }
    /// Those of the file, which may not be the ones it was opened for.
    QStringList fields();
    /// Of the last call; 0 when it went well.
    int error() const { return error_; }

    // --- Reading. Index 0 is the order in which the records came.

    /// Shows the entries from a place on, without it, until the visitor stops or none is left. A
    /// forward walk without a place begins at the first entry, a backward one at the last. The
    /// visitor must not use the store: while it looks, no other program can write.
    void walk(int index, Step step, const std::optional<EntryPlace> &from, const Visitor &visit);
    /// The same forward, with the places alone: no record is read, which is far quicker.
    void walkPlaces(int index, const EntryPlace &from, const Visitor &visit);
    std::optional<StoredRecord> read(qint64 pos);
    qint64 count();
    /// The entries before a place.
    qint64 countBefore(int index, const EntryPlace &place);
    /// The entry that has that many before it.
    std::optional<StoredRecord> readNth(int index, qint64 before);
    /// Another value than before tells that the file has changed, whoever changed it.
    qint64 changeMark();

    // --- Writing

    /// Gives the record's position; 0 when it failed.
    qint64 insert(const QByteArray &data);
    /// Both refuse a record that is no longer what was read.
    bool update(qint64 pos, qint64 version, const QByteArray &data);
    bool remove(qint64 pos, qint64 version);
    /// All that the work writes is kept together, or nothing of it when it gives false.
    bool together(const std::function<bool()> &work);

    // --- Documents

    bool hasAttachment(const QString &key);
    std::optional<QByteArray> attachment(const QString &key);
    /// Takes the place of one that is there.
    bool attach(const QString &key, const QByteArray &document);
    bool detach(const QString &key);

private:
    class Statement;

    bool check(int result);
    bool run(const char *sql);
    bool prepareFile();
    bool isWhole(bool hasEntries);
    bool openDatabase(const QString &file, int moreFlags);
    bool makeFile(const QString &file);
    bool makeTables();
    bool makeEntries();
    bool writeLines(const char *kind, const QStringList &lines);
    QStringList readLines(const char *kind);
    qint64 number(const char *sql);
    bool eachEntry(const char *sql, qint64 pos, const QByteArray &data);
    std::optional<QByteArray> dataOf(qint64 pos, qint64 version);

    sqlite3 *database_ = nullptr;
    std::vector<std::pair<const char *, sqlite3_stmt *>> statements_; ///< by their text
    Layout layout_;
    std::optional<qint64> generation_; ///< of the entries; known once the file is open
    qint64 ownChanges_ = 0;
    bool isDamaged_ = false;
    int depth_ = 0; ///< of calls of together()
    int error_ = 0;
};
