/*
 * Keeps records in an SQLite file together with a sorted entry per record and index, so that they
 * can be walked, counted and found in the order of an index. Opening makes a missing file,
 * compares its layout with the one asked for, checks its soundness and builds the entries anew
 * where the indexes differ. Later changes run inside together(), which commits or undoes them as a
 * whole. Repeated SQL uses statements that are prepared once and kept as long as the store. Calls
 * share one error number that the next call overwrites, so it must be read at once.
 */
#include "recordfiles/record_store.h"

#include <QFile>
#include <QUuid>

#include <algorithm>
#include <sqlite3.h>

namespace
{

constexpr int applicationId = 0x56454C54; // "VELT"
constexpr int patience = 5000;            // milliseconds that another writer may take

constexpr char fieldLine[] = "field";
constexpr char indexLine[] = "index";

// Both take index, key and position in this order, which is how eachEntry() binds them.
constexpr char addEntry[] = "INSERT INTO entry VALUES(?, ?, ?)";
constexpr char dropEntry[] = "DELETE FROM entry WHERE ix = ? AND key = ? AND pos = ?";

int errorOf(int result)
{
    // The database is opened with extended result codes, whose low byte is the basic code: 517, a
    // kind of busy, gives 5 and so InUse.
    switch (result & 0xFF) {
    case SQLITE_OK:
    case SQLITE_ROW:
    case SQLITE_DONE: return StoreError::None;
    case SQLITE_BUSY:
    case SQLITE_LOCKED: return StoreError::InUse;
    case SQLITE_FULL: return StoreError::DiskFull;
    case SQLITE_TOOBIG: return StoreError::TooLong;
    case SQLITE_CANTOPEN: return StoreError::CannotOpen;
    case SQLITE_READONLY:
    case SQLITE_PERM:
    case SQLITE_AUTH: return StoreError::NoRight;
    case SQLITE_CORRUPT: return StoreError::Damaged;
    case SQLITE_NOTADB: return StoreError::NotADatabase;
    case SQLITE_IOERR: return StoreError::InputOutput;
    default: return StoreError::Transaction;
    }
}

} // namespace

/// One use of a prepared statement. It ends with the scope, so that no lock outlives a call.
class RecordStore::Statement
{
public:
    Statement(RecordStore &store, const char *sql)
        : store_(store)
    {
        // Compares addresses, not characters, so `sql` must be a literal that lives as long as the
        // store; a reused buffer could find the wrong statement. Two uses of the same literal must
        // not overlap either, as they would share one cursor and its bindings.
        for (const auto &[text, statement] : store.statements_) {
            if (text == sql)
                statement_ = statement;
        }
        // When preparing fails, `statement_` stays null and next() gives false without touching
        // the error set here.
        if (!statement_ &&
            store.check(sqlite3_prepare_v3(store.database_, sql, -1, SQLITE_PREPARE_PERSISTENT,
                                           &statement_, nullptr)))
            store.statements_.emplace_back(sql, statement_);
    }
    ~Statement()
    {
        if (!statement_)
            return;
        // The reset ends the read, and clearing drops the addresses of bytes that were bound
        // without a copy. The statement itself stays in the store for its next use.
        sqlite3_reset(statement_);
        sqlite3_clear_bindings(statement_);
    }
    Statement(const Statement &) = delete;
    Statement &operator=(const Statement &) = delete;

    // Places are numbered from 1 in the order of the calls, so a chain of bind() must follow the
    // question marks in the SQL.
    Statement &bind(qint64 value) { return took(sqlite3_bind_int64(statement_, ++bound_, value)); }
    /// The bytes must stay until the statement has run.
    Statement &bind(const QByteArray &bytes)
    {
        // An empty array may have no address, which would mean NULL.
        const char *data = bytes.isEmpty() ? "" : bytes.constData();
        return took(sqlite3_bind_blob64(statement_, ++bound_, data, sqlite3_uint64(bytes.size()),
                                        SQLITE_STATIC));
    }
    Statement &bind(const QString &text)
    {
        // This array is gone when the function returns, so SQLite is told to make its own copy,
        // unlike with the bytes above.
        const QByteArray utf8 = text.toUtf8();
        return took(sqlite3_bind_text64(statement_, ++bound_, utf8.constData(),
                                        sqlite3_uint64(utf8.size()), SQLITE_TRANSIENT,
                                        SQLITE_UTF8));
    }

    /// True while there is a row.
    bool next()
    {
        if (!statement_)
            return false;
        // A refused value takes the place of the step: the statement doesn't run, and the refusal
        // becomes the store's error.
        const int result = refusal_ == SQLITE_OK ? sqlite3_step(statement_) : refusal_;
        store_.check(result);
        return result == SQLITE_ROW;
    }
    /// The first column of the first row.
    QByteArray text() { return next() ? bytes(0) : QByteArray(); }
    /// For statements that give no rows.
    bool run() { return !next() && store_.error_ == StoreError::None; }

    qint64 number(int column) const { return sqlite3_column_int64(statement_, column); }
    QByteArray bytes(int column) const
    {
        // The address is asked for before the size, the order SQLite prescribes. The array
        // returned is a copy and outlasts the next step.
        const void *data = sqlite3_column_blob(statement_, column);
        return {static_cast<const char *>(data), sqlite3_column_bytes(statement_, column)};
    }
    /// Of the columns key, pos, version and data.
    StoredRecord record() const { return {{bytes(0), number(1)}, number(2), bytes(3)}; }

private:
    Statement &took(int result)
    {
        // The first refusal is kept, so a later value that is accepted can't hide it.
        if (refusal_ == SQLITE_OK)
            refusal_ = result;
        return *this;
    }

    RecordStore &store_;
    sqlite3_stmt *statement_ = nullptr;
    int bound_ = 0;
    int refusal_ = SQLITE_OK; ///< of a value: without it the statement would write nothing there
};

RecordStore::~RecordStore()
{
    // Statements go first, because sqlite3_close() refuses to close a database that still has
    // some.
    for (const auto &entry : statements_)
        sqlite3_finalize(entry.second);
    sqlite3_close(database_);
}

bool RecordStore::check(int result)
{
    // A success also clears an earlier error. Code that must keep an error across further SQL has
    // to save it, as together() does.
    error_ = errorOf(result);
    return error_ == StoreError::None;
}

bool RecordStore::run(const char *sql)
{
    return check(sqlite3_exec(database_, sql, nullptr, nullptr, nullptr));
}

qint64 RecordStore::number(const char *sql)
{
    // A failure gives 0 as well, so a caller that needs to tell it from a real 0 looks at
    // `error_`.
    Statement query(*this, sql);
    return query.next() ? query.number(0) : 0;
}

// --- Opening

bool RecordStore::open(const QString &file, const Layout &layout)
{
    // Set first, because makeFile() writes this layout into the new file and prepareFile()
    // compares against it.
    layout_ = layout;
    return (QFile::exists(file) || makeFile(file)) && openDatabase(file, 0) && prepareFile();
}

bool RecordStore::openDatabase(const QString &file, int moreFlags)
{
    // Without the create flag a missing file is an error; makeFile() alone adds it, and for its
    // draft only.
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_EXRESCODE | moreFlags;
    if (!check(sqlite3_open_v2(file.toUtf8().constData(), &database_, flags, nullptr)))
        return false;
    sqlite3_busy_timeout(database_, patience);
    // The file may come from elsewhere: what stands in its schema is never run. An index leads all
    // over the file, so all of a usual one has room in memory (in KB).
    return run("PRAGMA trusted_schema = OFF; PRAGMA cache_size = -32000");
}

/// A new file comes to its place whole, so that an empty one there is known to have lost its
/// records.
bool RecordStore::makeFile(const QString &file)
{
    const QString draft = file + u'.' + QUuid::createUuid().toString(QUuid::WithoutBraces);
    {
        // The inner scope closes the draft's database before the file is renamed.
        RecordStore made;
        made.layout_ = layout_;
        if (made.openDatabase(draft, SQLITE_OPEN_CREATE))
            made.together([&] { return made.makeTables(); });
        error_ = made.error_;
    }
    // Two programs may come upon the missing file at once: the second one finds it made.
    if (error_ == StoreError::None && !QFile::rename(draft, file) && !QFile::exists(file))
        error_ = StoreError::CannotOpen;
    // After a successful rename there is nothing left under this name. Otherwise it clears away a
    // failed draft, or one that came second.
    QFile::remove(draft);
    return error_ == StoreError::None;
}

bool RecordStore::prepareFile()
{
    if (number("PRAGMA application_id") != applicationId) {
        if (error_ == StoreError::None)
            error_ = StoreError::NotADatabase;
        return false;
    }
    // The fields must agree in order too, since the lists are compared whole. A failed read keeps
    // its own error instead of being told as a wrong layout.
    const bool isReadable = fields() == layout_.fields;
    if (error_ == StoreError::None && !isReadable)
        error_ = StoreError::WrongLayout;
    if (error_ != StoreError::None)
        return false;
    const bool isCurrent = readLines(indexLine) == layout_.indexes;
    generation_ = number("PRAGMA user_version");
    if (error_ != StoreError::None)
        return false;
    isDamaged_ = !isWhole(isCurrent);
    // A damaged file still opens, but SQLite then turns down writes to it. A sound one with other
    // indexes gets new entries in one transaction, and one that is current is left as it is.
    return isDamaged_ ? run("PRAGMA query_only = ON")
                      : isCurrent || together([this] { return makeEntries(); });
}

QStringList RecordStore::fields()
{
    return readLines(fieldLine);
}

/// A flipped bit can hide records, which nobody would miss before they are needed: the file must be
/// sound, and have the entries of each record, and no others.
bool RecordStore::isWhole(bool hasEntries)
{
    if (!run("BEGIN")) // what other programs write meanwhile is not seen
        return false;
    bool isWhole = Statement(*this, "PRAGMA integrity_check(1)").text() == "ok";
    qint64 entries = 0;
    Statement records(*this, "SELECT pos, data FROM record");
    // Three records in two indexes need six entries, each looked up here. If the table then counts
    // seven, one belongs to no record. Entries made for other indexes can't be compared, so the
    // loop is skipped for them.
    while (isWhole && hasEntries && records.next()) {
        qint64 index = 0;
        for (const QByteArray &key : layout_.keysOf(records.bytes(1))) {
            Statement entry(*this, "SELECT 1 FROM entry WHERE ix = ? AND key = ? AND pos = ?");
            isWhole = isWhole && entry.bind(++index).bind(key).bind(records.number(0)).next();
            ++entries;
        }
    }
    isWhole = isWhole && (!hasEntries || number("SELECT count(*) FROM entry") == entries);
    // COMMIT stands first so that the transaction ends whatever the outcome.
    return run("COMMIT") && isWhole;
}

bool RecordStore::makeTables()
{
    // The SQL text below needs the number as a literal; this ties it to the constant that
    // prepareFile() checks.
    static_assert(applicationId == 1447382100);
    // AUTOINCREMENT never gives a deleted record's position to a new one, so an old position can't
    // reach a stranger. Positions start at 1, which leaves 0 free to mean failure in insert().
    // Without a rowid the entry table itself lies in the order of index, key and position that the
    // walks need.
    return run("PRAGMA application_id = 1447382100;"
               "CREATE TABLE layout(kind, line);"
               "CREATE TABLE record(pos INTEGER PRIMARY KEY AUTOINCREMENT, version, data);"
               "CREATE TABLE entry(ix, key, pos, PRIMARY KEY(ix, key, pos)) WITHOUT ROWID;"
               "CREATE TABLE attachment(key PRIMARY KEY, data);") &&
           writeLines(fieldLine, layout_.fields) && writeLines(indexLine, layout_.indexes);
}

/// The file's entries were made for other indexes.
bool RecordStore::makeEntries()
{
    // A new number stops the programs that still write entries for the old ones.
    generation_ = number("PRAGMA user_version") + 1;
    const QByteArray renumber = "PRAGMA user_version = " + QByteArray::number(*generation_);
    if (!run(renumber.constData()) ||
        !run("DELETE FROM entry; DELETE FROM layout WHERE kind = 'index'"))
        return false;
    Statement records(*this, "SELECT pos, data FROM record");
    while (records.next()) {
        if (!eachEntry(addEntry, records.number(0), records.bytes(1)))
            return false;
    }
    // The loop ends alike after the last record and after a failed read; the error tells them
    // apart. The index lines are written last, from the same layout that gave the keys.
    return error_ == StoreError::None && writeLines(indexLine, layout_.indexes);
}

bool RecordStore::writeLines(const char *kind, const QStringList &lines)
{
    return std::ranges::all_of(lines, [&](const QString &line) {
        return Statement(*this, "INSERT INTO layout VALUES(?, ?)")
            .bind(QString::fromLatin1(kind))
            .bind(line)
            .run();
    });
}

QStringList RecordStore::readLines(const char *kind)
{
    // The rowid follows the order of writing, which the comparison with the layout depends on.
    Statement query(*this, "SELECT line FROM layout WHERE kind = ? ORDER BY rowid");
    query.bind(QString::fromLatin1(kind));
    QStringList lines;
    while (query.next())
        lines += QString::fromUtf8(query.bytes(0));
    return lines;
}

// --- Reading

void RecordStore::walk(int index, Step step, const std::optional<EntryPlace> &from,
                       const Visitor &visit)
{
    // In a walk from an end the first record stands for the place before all others, or a place
    // behind them.
    static constexpr const char *queries[2][2][2] = {
        {{"SELECT x'', pos, version, data FROM record ORDER BY pos",
          "SELECT x'', pos, version, data FROM record WHERE pos > ? ORDER BY pos"},
         {"SELECT x'', pos, version, data FROM record ORDER BY pos DESC",
          "SELECT x'', pos, version, data FROM record WHERE pos < ? ORDER BY pos DESC"}},
        {{"SELECT e.key, e.pos, version, data FROM entry e CROSS JOIN record r ON r.pos = e.pos "
          "WHERE ix = ? ORDER BY e.key, e.pos",
          "SELECT e.key, e.pos, version, data FROM entry e CROSS JOIN record r ON r.pos = e.pos "
          "WHERE ix = ? AND (e.key, e.pos) > (?, ?) ORDER BY e.key, e.pos"},
         {"SELECT e.key, e.pos, version, data FROM entry e CROSS JOIN record r ON r.pos = e.pos "
          "WHERE ix = ? ORDER BY e.key DESC, e.pos DESC",
          "SELECT e.key, e.pos, version, data FROM entry e CROSS JOIN record r ON r.pos = e.pos "
          "WHERE ix = ? AND (e.key, e.pos) < (?, ?) ORDER BY e.key DESC, e.pos DESC"}}};
    // Index 2, backward, from key B and position 7 picks [1][1][1] and gives entries such as (B,
    // 5) and then (A, 9). CROSS JOIN makes SQLite read the entries first and fetch the record for
    // each, so the rows come in index order.
    Statement query(*this, queries[index > 0][step == Step::Backward][from.has_value()]);
    if (index > 0)
        query.bind(index);
    // In the order of arrival a place is its position alone, so its key is not bound.
    if (index > 0 && from)
        query.bind(from->key);
    if (from)
        query.bind(from->pos);
    while (query.next()) {
        if (visit(query.record()) == Go::Stop)
            return;
    }
}

void RecordStore::walkPlaces(int index, const EntryPlace &from, const Visitor &visit)
{
    // Entries are numbered from index 1, so index 0 would find nothing here. The visitor gets
    // version 0 and empty data in place of the record's own.
    Statement query(*this, "SELECT key, pos FROM entry WHERE ix = ? AND (key, pos) > (?, ?) "
                           "ORDER BY key, pos");
    query.bind(index).bind(from.key).bind(from.pos);
    while (query.next()) {
        if (visit({{query.bytes(0), query.number(1)}, 0, {}}) == Go::Stop)
            return;
    }
}

std::optional<StoredRecord> RecordStore::read(qint64 pos)
{
    Statement query(*this, "SELECT x'', pos, version, data FROM record WHERE pos = ?");
    query.bind(pos);
    // A missing record and a failed read both give nothing; after a missing one error() is 0.
    return query.next() ? std::optional(query.record()) : std::nullopt;
}

qint64 RecordStore::count()
{
    // Entries are shorter than records, so there is less to read.
    return number(layout_.indexes.isEmpty() ? "SELECT count(*) FROM record"
                                            : "SELECT count(*) FROM entry WHERE ix = 1");
}

// The counterpart of readNth(): the count for an existing entry, passed there as `before`, gives
// that entry back. The place itself need not exist.
qint64 RecordStore::countBefore(int index, const EntryPlace &place)
{
    Statement query(*this, index > 0
                               ? "SELECT count(*) FROM entry WHERE ix = ? AND (key, pos) < (?, ?)"
                               : "SELECT count(*) FROM record WHERE pos < ?");
    if (index > 0)
        query.bind(index).bind(place.key);
    query.bind(place.pos);
    return query.next() ? query.number(0) : 0;
}

std::optional<StoredRecord> RecordStore::readNth(int index, qint64 before)
{
    // The entry is found without looking at the records before it.
    Statement query(
        *this, index > 0
                   ? "SELECT e.key, e.pos, version, data FROM (SELECT key, pos FROM entry "
                     "WHERE ix = ? ORDER BY key, pos LIMIT 1 OFFSET ?) e "
                     "CROSS JOIN record r ON r.pos = e.pos"
                   : "SELECT x'', pos, version, data FROM record ORDER BY pos LIMIT 1 OFFSET ?");
    if (index > 0)
        query.bind(index);
    // The first entry is reached with 0. A number past the last one gives nothing, without an
    // error.
    query.bind(before);
    return query.next() ? std::optional(query.record()) : std::nullopt;
}

qint64 RecordStore::changeMark()
{
    // SQLite's data_version changes only through other connections, so the store adds a count of
    // its own changes.
    return number("PRAGMA data_version") + ownChanges_;
}

// --- Writing

bool RecordStore::together(const std::function<bool()> &work)
{
    // The outermost call takes the write lock at once, so nobody can write between what the work
    // reads and what it writes. A call within it sets a savepoint, so that update(), say, can fail
    // and be undone while the outer work goes on.
    const bool isOuter = depth_ == 0;
    if (!run(isOuter ? "BEGIN IMMEDIATE" : "SAVEPOINT part"))
        return false;
    ++depth_;
    bool done = true;
    // Another program may have rebuilt the entries for other indexes since this file was opened.
    // The work is then not run, as its entries would fit the old ones.
    if (isOuter && generation_ && number("PRAGMA user_version") != *generation_) {
        error_ = StoreError::WrongLayout;
        done = false;
    }
    done = done && work();
    --depth_;
    // Some failures, like a full disk, undo all of it by themselves.
    const auto isUndone = [this] { return sqlite3_get_autocommit(database_) != 0; };
    if (done && !isUndone() && run(isOuter ? "COMMIT" : "RELEASE part")) {
        ++ownChanges_;
        return true;
    }
    // The rollback goes through check() and would replace the reason of the failure with its own
    // success.
    const int error = error_;
    // ROLLBACK TO leaves the savepoint in place, so RELEASE has to follow.
    if (!isUndone())
        run(isOuter ? "ROLLBACK" : "ROLLBACK TO part; RELEASE part");
    error_ = error;
    return false;
}

/// Runs the statement, which takes an index, a key and a position, for each entry of a record.
bool RecordStore::eachEntry(const char *sql, qint64 pos, const QByteArray &data)
{
    // keysOf() must give its keys in the order of the indexes: the first is written as index 1,
    // the second as 2. It must also give the same keys for the same data each time, or dropping
    // would miss old entries.
    qint64 index = 0;
    return std::ranges::all_of(layout_.keysOf(data), [&](const QByteArray &key) {
        return Statement(*this, sql).bind(++index).bind(key).bind(pos).run();
    });
}

/// Nothing when the record is no longer as it was read.
std::optional<QByteArray> RecordStore::dataOf(qint64 pos, qint64 version)
{
    // If two users read version 3, the first update makes it 4 and the second finds no row, which
    // is told as a conflict. A record deleted meanwhile is told the same way.
    Statement query(*this, "SELECT data FROM record WHERE pos = ? AND version = ?");
    if (query.bind(pos).bind(version).next())
        return query.bytes(0);
    if (error_ == StoreError::None)
        error_ = StoreError::Conflict;
    return {};
}

qint64 RecordStore::insert(const QByteArray &data)
{
    qint64 pos = 0;
    const bool done = together([&] {
        if (!Statement(*this, "INSERT INTO record(version, data) VALUES(1, ?)").bind(data).run())
            return false;
        pos = sqlite3_last_insert_rowid(database_);
        return eachEntry(addEntry, pos, data);
    });
    // The position may already be set when writing the entries fails, so the outcome decides, not
    // `pos`.
    return done ? pos : 0;
}

bool RecordStore::update(qint64 pos, qint64 version, const QByteArray &data)
{
    return together([&] {
        // The old entries are dropped by the keys of the stored data, from which they were made,
        // before those of the new data are added.
        const std::optional<QByteArray> before = dataOf(pos, version);
        return before && eachEntry(dropEntry, pos, *before) && eachEntry(addEntry, pos, data) &&
               Statement(*this, "UPDATE record SET version = version + 1, data = ? WHERE pos = ?")
                   .bind(data)
                   .bind(pos)
                   .run();
    });
}

bool RecordStore::remove(qint64 pos, qint64 version)
{
    return together([&] {
        const std::optional<QByteArray> before = dataOf(pos, version);
        return before && eachEntry(dropEntry, pos, *before) &&
               Statement(*this, "DELETE FROM record WHERE pos = ?").bind(pos).run();
    });
}

// --- Documents

bool RecordStore::hasAttachment(const QString &key)
{
    return Statement(*this, "SELECT 1 FROM attachment WHERE key = ?").bind(key).next();
}

std::optional<QByteArray> RecordStore::attachment(const QString &key)
{
    Statement query(*this, "SELECT data FROM attachment WHERE key = ?");
    return query.bind(key).next() ? std::optional(query.bytes(0)) : std::nullopt;
}

bool RecordStore::attach(const QString &key, const QByteArray &document)
{
    return together([&] {
        return Statement(*this, "INSERT OR REPLACE INTO attachment VALUES(?, ?)")
            .bind(key)
            .bind(document)
            .run();
    });
}

bool RecordStore::detach(const QString &key)
{
    // Deleting a key that isn't there also succeeds.
    return together(
        [&] { return Statement(*this, "DELETE FROM attachment WHERE key = ?").bind(key).run(); });
}
