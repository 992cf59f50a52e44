/*
 * Wraps one SQLite file. Opening it creates the folder, the file and the tables where they are
 * missing, keeps the file to its owner, and refuses the database of another program. Queries go
 * through Run, which binds the parameters, collects the rows in memory and finalizes the
 * statement; First, IsFull and BackUp build on it. Check turns SQLite's result codes into
 * exceptions, and tells a full disk from other failures.
 */
#include "server/Database.h"

#include "engine/base/values/Text.h"

#include <cerrno>
#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

namespace fernhill::server {

namespace {

// How long a statement waits for a lock that another connection holds, such as an operator's
// command beside the running server, before it fails.
constexpr int BusyMilliseconds = 10'000;
constexpr size_t LargestResult = 64u << 20; // bytes in memory; a client may have stored any number of objects

constexpr const char* Schema = R"(
PRAGMA journal_mode = WAL;
PRAGMA synchronous = FULL;
PRAGMA foreign_keys = ON;
BEGIN IMMEDIATE;

CREATE TABLE IF NOT EXISTS users (
    numid INTEGER PRIMARY KEY AUTOINCREMENT,
    id TEXT NOT NULL UNIQUE,
    app TEXT NOT NULL,
    account TEXT NOT NULL,
    password_hash TEXT NOT NULL,
    is_developer INTEGER NOT NULL DEFAULT 0,
    created INTEGER NOT NULL,  -- milliseconds
    modified INTEGER NOT NULL,
    members TEXT NOT NULL,     -- JSON
    UNIQUE (app, account));

CREATE TABLE IF NOT EXISTS tokens (
    hash TEXT PRIMARY KEY,
    user TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE);
CREATE INDEX IF NOT EXISTS tokens_of_user ON tokens (user);

CREATE TABLE IF NOT EXISTS objects (
    serial INTEGER PRIMARY KEY AUTOINCREMENT,
    id TEXT NOT NULL UNIQUE,
    app TEXT NOT NULL,
    bucket TEXT NOT NULL,
    owner TEXT NOT NULL,
    group_id TEXT REFERENCES objects (id) ON DELETE CASCADE, -- of a group's members and messages
    created INTEGER NOT NULL,  -- seconds
    modified INTEGER NOT NULL,
    version INTEGER NOT NULL,
    members TEXT NOT NULL);    -- JSON
CREATE INDEX IF NOT EXISTS objects_of_bucket ON objects (app, bucket);
CREATE INDEX IF NOT EXISTS objects_of_owner ON objects (owner, bucket);
CREATE INDEX IF NOT EXISTS objects_of_group ON objects (group_id, bucket);

CREATE TRIGGER IF NOT EXISTS last_member_takes_the_group AFTER DELETE ON objects
WHEN OLD.bucket GLOB '*_GroupMember'
    AND NOT EXISTS (SELECT 1 FROM objects WHERE group_id = OLD.group_id AND bucket = OLD.bucket)
BEGIN
    DELETE FROM objects WHERE id = OLD.group_id;
END;

CREATE TABLE IF NOT EXISTS codes (
    app TEXT, code TEXT,
    reward TEXT NOT NULL,
    most_uses INTEGER,         -- NULL: no limit
    PRIMARY KEY (app, code));
CREATE TABLE IF NOT EXISTS redemptions (app TEXT, code TEXT, user TEXT, PRIMARY KEY (app, code, user));
-- Repeated to the same user. The oldest redemptions have none.
CREATE TABLE IF NOT EXISTS code_answers (
    app TEXT, code TEXT, user TEXT,
    reward TEXT NOT NULL,
    PRIMARY KEY (app, code, user));

CREATE TABLE IF NOT EXISTS flags (app TEXT, key TEXT, value_a TEXT NOT NULL, value_b TEXT, PRIMARY KEY (app, key));
CREATE TABLE IF NOT EXISTS versions (app TEXT PRIMARY KEY, build INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS rates (currency TEXT PRIMARY KEY, per_dollar REAL NOT NULL);
COMMIT;
)";

int Bind(sqlite3_stmt* statement, int place, const Value& value)
{
    // SQLITE_STATIC means that SQLite doesn't copy the text, so the value must stay alive and
    // unchanged until the statement is done. Run's parameters do, as they live until its call
    // ends.
    if (const std::string* text = value.TextOrNull())
        return sqlite3_bind_text64(statement, place, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
    if (value.GetKind() == Value::Kind::Int)
        return sqlite3_bind_int64(statement, place, value.AsInt64());
    if (value.GetKind() == Value::Kind::Float)
        return sqlite3_bind_double(statement, place, value.AsDouble());
    // Other kinds, such as objects, have no column type: the mismatch makes Check throw.
    return value.IsNone() ? sqlite3_bind_null(statement, place) : SQLITE_MISMATCH;
}

Value Column(sqlite3_stmt* statement, int column)
{
    switch (sqlite3_column_type(statement, column)) {
    case SQLITE_NULL: return {};
    case SQLITE_INTEGER: return sqlite3_column_int64(statement, column);
    case SQLITE_FLOAT: return sqlite3_column_double(statement, column);
    }
    // The text is asked for before its size, as SQLite may convert the value first and the size is
    // that of the result. With the size given, a zero byte inside doesn't cut the text short.
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return std::string(text, size_t(sqlite3_column_bytes(statement, column)));
}

// Account names are secrets, and the file may have been there before. SQLite gives its side files the same rights, but
// those of an earlier run may be left.
void HideFromOthers(const std::filesystem::path& database)
{
    for (const char* const ending : {"", "-wal", "-shm"}) {
        using std::filesystem::perms;
        // The side files needn't exist, so a failure is passed over.
        std::error_code missing;
        std::filesystem::permissions(database.string() + ending, perms::owner_read | perms::owner_write, missing);
    }
}

// For its owner alone, from the start.
void MakePrivate(const std::filesystem::path& file)
{
    ::close(::open(file.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600));
}

} // namespace

Database::Database(const std::filesystem::path& folder, int64_t room)
    : m_path(folder / "fernhill.sqlite"), m_room(room), m_file(nullptr, &sqlite3_close)
{
    // True only when the folder was made just now; one that was there before keeps its rights.
    if (std::filesystem::create_directories(folder))
        std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    // Has to come before sqlite3_open, which would create the file with the usual, wider rights.
    MakePrivate(m_path);
    sqlite3* file = nullptr;
    const int opened = sqlite3_open(m_path.c_str(), &file);
    // Owned before the check: SQLite mostly gives a handle even when opening fails, and that
    // handle holds the message for Check and has to be closed.
    m_file.reset(file);
    Check(opened);
    sqlite3_busy_timeout(file, BusyMilliseconds);
    // Has tables, but not ours.
    const auto foreign = Run("SELECT name FROM sqlite_master WHERE NOT EXISTS"
                             " (SELECT 1 FROM sqlite_master WHERE type = 'table' AND name = 'redemptions') LIMIT 1",
                             {});
    // A new, empty file has no names to return and passes. One with other tables but no
    // `redemptions` returns a name, and is refused before the schema adds anything to it.
    if (!foreign.empty())
        throw std::runtime_error(Format("Database {0} belongs to another program", m_path.string()));
    HideFromOthers(m_path);
    Check(sqlite3_exec(file, Schema, nullptr, nullptr, nullptr));
}

Database::~Database() = default;

std::vector<Database::Row> Database::Run(Sql sql, std::initializer_list<Value> parameters)
{
    sqlite3_stmt* statement = nullptr;
    // Compiles just the first statement of the text, which is why the schema goes through
    // sqlite3_exec instead.
    Check(sqlite3_prepare_v2(m_file.get(), sql.text, -1, &statement, nullptr));
    // From here on the statement is finalized however the function ends, also when a check throws.
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> finalizer(statement, &sqlite3_finalize);
    for (int place = 1; const Value& parameter : parameters)
        Check(Bind(statement, place++, parameter));

    std::vector<Row> rows;
    size_t size = 0;
    int code;
    while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            // Only text counts towards the limit, as numbers have a small fixed size.
            if (const std::string* const text = row.Add(Column(statement, column)).TextOrNull())
                size += text->size();
        }
        // Tested after each row, so reading stops at the first one too many: with 1 MiB of text in
        // each row, at the 65th.
        Require(size <= LargestResult, Status::TooLarge, "that is more than one answer can hold");
    }
    Check(code);
    return rows;
}

Database::Row Database::First(Sql sql, std::initializer_list<Value> parameters)
{
    // Runs the statement to its end, though only one row is kept. Without rows the result is an
    // empty Row, so index it directly only where the query is sure to give one, like COUNT(*).
    std::vector<Row> rows = Run(sql, parameters);
    return rows.empty() ? Row() : std::move(rows.front());
}

bool Database::IsFull()
{
    // Free pages are left out: the file doesn't shrink when rows are deleted, but SQLite fills
    // those pages again. With 3000 pages of 4096 bytes, 500 of them free, 10240000 bytes are in
    // use.
    return First("SELECT (page_count - freelist_count) * page_size "
                 "FROM pragma_page_count, pragma_freelist_count, pragma_page_size")[0]
               .AsInt64() > m_room;
}

void Database::BackUp(const std::filesystem::path& file)
{
    // Protects an earlier backup, and lets the cleanup below delete the file, which can then only
    // be this call's own.
    if (std::filesystem::exists(file))
        throw std::runtime_error(file.string() + " exists already");
    MakePrivate(file); // SQLite fills an empty one
    try {
        Run("VACUUM INTO ?", {file.string()});
    } catch (const std::exception& error) {
        // An unfinished copy would pass for a backup, and its name would be refused at the next
        // try.
        for (const char* const ending : {"", "-journal"})
            std::filesystem::remove(file.string() + ending);
        throw std::runtime_error(Format("{0} can't be written: {1}", file.string(), error.what()));
    }
}

void Database::Checkpoint()
{
    const std::lock_guard guard(m_mutex);
    // Moves the write-ahead log into the database and cuts it to zero length. The result is
    // ignored, because a log that can't be moved now stays valid for a later try.
    sqlite3_wal_checkpoint_v2(m_file.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
}

// Fails when SQLite has rolled back by itself, which is as good.
void Database::RollBack()
{
    sqlite3_exec(m_file.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

// Call it right after the SQLite call that gave the code, because the message and the system error
// are those of the handle's latest failure.
void Database::Check(int code) const
{
    // The comparison works with SQLite's plain result codes, which are its default; extended ones
    // would have other values for I/O errors.
    const bool hasNoRoom = code == SQLITE_IOERR && sqlite3_system_errno(m_file.get()) == ENOSPC; // for its side files
    Require(code != SQLITE_FULL && !hasNoRoom, Status::TooLarge, "the disk is full");
    if (code != SQLITE_OK && code != SQLITE_DONE)
        throw std::runtime_error(Format("Database {0}: {1}", m_path.string(), sqlite3_errmsg(m_file.get())));
}

} // namespace fernhill::server
