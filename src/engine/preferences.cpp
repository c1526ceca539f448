/*
 * Keeps preferences as key and value pairs in memory and stores them in an SQLite database.
 * Opening loads every row into `values`; after that `Set` and `Delete` change only memory and note
 * the key in `unsaved`, and `Update` or `Save` writes the noted keys in one transaction. A damaged
 * file is renamed and replaced by a new one. If no database can be opened, `database` stays null
 * and preferences last only as long as the object.
 */
#include "engine/preferences.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "engine/log.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::engine {

namespace fs = std::filesystem;

namespace {

using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

// Null when the database cannot do it; running it then fails as well.
Statement Prepare(sqlite3* database, const char* sql) {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(database, sql, -1, &statement, nullptr);
    return {statement, &sqlite3_finalize};
}

int Run(sqlite3* database, const char* sql) { return sqlite3_exec(database, sql, nullptr, nullptr, nullptr); }

// The text must be fetched before its length, since fetching may convert the value. The view ends
// with the next step or with the statement, so callers copy what they keep.
std::string_view Text(sqlite3_stmt* row, int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
    return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(row, column))};
}

// SQLite keeps only the pointer, so the text must stay unchanged until the statement has run.
void BindText(sqlite3_stmt* statement, int index, std::string_view text) {
    sqlite3_bind_text64(statement, index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

// Creates the file so that only this user can read it. Errors are reported when it is opened.
void CreatePrivately(const fs::path& file) {
    std::error_code ignored;
    // True only if a folder was really created; the permissions of an existing one are left alone.
    if (fs::create_directories(file.parent_path(), ignored)) {
        fs::permissions(file.parent_path(), fs::perms::owner_all, ignored);
    }
    // `O_EXCL` leaves an existing file as it is. A new one is empty, which SQLite accepts as a
    // database without tables.
    if (const int created = open(file.c_str(), O_CREAT | O_EXCL | O_CLOEXEC, 0600); created >= 0) close(created);
    if (fs::is_regular_file(file, ignored))
        fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
}

// In shared mode a second process can use the database as well. They share an index in a file, for which a full disk
// has no room; exclusive mode needs none.
constexpr char sharedMode[] = "PRAGMA locking_mode = NORMAL", exclusiveMode[] = "PRAGMA locking_mode = EXCLUSIVE";

// `SQLITE_ERROR` counts because a query also fails with it when the table lacks the expected
// columns.
bool IsDamage(int error) { return error == SQLITE_CORRUPT || error == SQLITE_NOTADB || error == SQLITE_ERROR; }

[[noreturn]] void RefuseFile(const fs::path& file, int error) {
    if (error == SQLITE_BUSY) {
        throw Error(Format("'{0}' is locked, so the game is probably already running. To follow a link, paste it there",
                           file.string()));
    }
    // For a file that may not be written, SQLite would only name an input/output error.
    const bool isClosed = access(file.c_str(), R_OK | W_OK) != 0;
    const char* const reason = isClosed ? std::strerror(errno) : sqlite3_errstr(error);
    throw Error(Format("'{0}' cannot be opened: {1}", file.string(), reason));
}

// Also true for a database without tables, which is left behind if the process is killed during the first start. Throws
// when it cannot tell.
bool HoldsPreferences(const fs::path& file) {
    sqlite3* opened = nullptr;
    sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READONLY, nullptr);
    const std::unique_ptr<sqlite3, decltype(&sqlite3_close)> database(opened, &sqlite3_close);
    sqlite3_busy_timeout(opened, 1000);
    // Looks for anything that belongs to another table. Testing `tbl_name` rather than `name` also
    // covers the index that SQLite makes for the primary key, which would otherwise count as
    // foreign.
    const auto others = Prepare(opened, "SELECT 1 FROM sqlite_schema WHERE tbl_name <> 'preferences'");
    if (fs::file_size(file) == 1) return false;  // SQLite takes such a file for an empty database
    const int outcome = others ? sqlite3_step(others.get()) : sqlite3_errcode(opened);
    if (outcome == SQLITE_DONE) return true;
    // A row means a foreign table, `SQLITE_NOTADB` a file of another kind. Other results, such as
    // a lock, leave the question open and throw.
    if (outcome == SQLITE_ROW || outcome == SQLITE_NOTADB) return false;
    RefuseFile(file, outcome);
}

// Renames the write-ahead log first. If it stayed, it would be taken for that of the new file.
void SetAside(const fs::path& file, const fs::path& target) {
    std::error_code ignored;
    for (const auto* part : {"-wal", ""}) fs::rename(file.string() + part, target.string() + part, ignored);
}

}

// Accepts a path where nothing exists yet; `Load` creates the file later.
void Preferences::CheckFile(const fs::path& file) {
    if (fs::is_directory(file) || !file.has_filename()) {
        throw Error(Format("'{0}' is a folder. Name a file for the preferences, such as '{1}'", file.string(),
                           (file / "preferences.db").string()));
    }
    if (fs::exists(file) && !(fs::is_regular_file(file) && HoldsPreferences(file))) {
        throw Error(Format("'{0}' exists and holds no preferences of this game. Name another file", file.string()));
    }
}

// Throws only for a lock. After other errors the program goes on with preferences in memory.
void Preferences::Open(const fs::path& file) {
    if (Open(file, sharedMode) == SQLITE_BUSY) RefuseFile(file, SQLITE_BUSY);
}

void Preferences::OpenAlone(const fs::path& file) {
    const int error = Open(file, exclusiveMode);
    std::error_code unknown;  // set if a folder above the file cannot be read
    // Stricter than `Open`: any error on an existing file is refused, also when its existence
    // cannot be determined. If the file could not even be created, preferences stay in memory.
    if (error != SQLITE_OK && (fs::exists(file, unknown) || unknown)) RefuseFile(file, error);
}

int Preferences::Open(const fs::path& file, const char* lockingMode) {
    // Pending changes belong to the database that is still open, so they are written there first.
    // What remains is dropped, so that it cannot reach the new file.
    Save();
    unsaved.clear();
    int error = Load(file, lockingMode);
    if (error == SQLITE_IOERR) error = Load(file, exclusiveMode);
    if (IsDamage(error)) {
        const auto target = file.string() + ".damaged";
        Log::Error("The preferences in '{0}' are damaged: {1}. They are kept as '{2}', and new ones begin",
                   file.string(), sqlite3_errstr(error), target);
        // Closes the database before its files are renamed.
        database.reset();
        SetAside(file, target);
        error = Load(file, lockingMode);
    }
    if (error == SQLITE_OK) return error;
    Log::Error("Preferences cannot be kept in '{0}': {1}", file.string(), sqlite3_errstr(error));
    // With a null `database`, `Set` and `Delete` note no keys, so `Save` never runs without a
    // connection. Clearing `values` discards rows read before the error.
    database.reset();
    values.clear();
    return error;
}

int Preferences::Load(const fs::path& file, const char* lockingMode) {
    CreatePrivately(file);
    values.clear();
    sqlite3* opened = nullptr;
    int error = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE, nullptr);
    database.reset(opened, &sqlite3_close);
    sqlite3_busy_timeout(opened, 1000);
    // The locking mode must come before WAL is first used, because that is when the shared index
    // would be created.
    if (error == SQLITE_OK) error = Run(opened, lockingMode);
    if (error == SQLITE_OK) error = Run(opened, "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
    if (error == SQLITE_OK) error = Run(opened, "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value)");
    if (error != SQLITE_OK) return error;

    const auto check = Prepare(opened, "PRAGMA integrity_check(1)");
    if (sqlite3_step(check.get()) != SQLITE_ROW) return sqlite3_errcode(opened);
    if (Text(check.get(), 0) != "ok") return SQLITE_CORRUPT;

    const auto rows = Prepare(opened, "SELECT key, value FROM preferences");
    while (sqlite3_step(rows.get()) == SQLITE_ROW) {
        // The entry exists before its type is checked. After an early return `values` is therefore
        // incomplete, and `Open` loads anew or clears it.
        Value& value = values[std::string(Text(rows.get(), 0))];
        switch (sqlite3_column_type(rows.get(), 1)) {
            case SQLITE_INTEGER:
                value = sqlite3_column_int(rows.get(), 1);
                break;
            case SQLITE_TEXT:
                value = std::string(Text(rows.get(), 1));
                break;
            case SQLITE_BLOB:
                // Floats are stored as the four bytes of their bit pattern, so they return
                // exactly; any other length cannot come from here.
                if (sqlite3_column_bytes(rows.get(), 1) != sizeof(float)) return SQLITE_CORRUPT;
                std::memcpy(&value.emplace<std::uint32_t>(), sqlite3_column_blob(rows.get(), 1), sizeof(float));
                break;
            default:
                return SQLITE_CORRUPT;
        }
    }
    // The loop also ends on errors; only `SQLITE_DONE` means that all rows were read.
    const int end = sqlite3_errcode(opened);
    return end == SQLITE_DONE ? SQLITE_OK : end;
}

void Preferences::Set(std::string_view key, Value value) {
    const auto found = values.find(key);
    // An unchanged value causes no write.
    if (found != values.end() && found->second == value) return;
    values.insert_or_assign(std::string(key), std::move(value));
    // Only the key is noted. `WriteUnsaved` looks up the value later, so of several changes just
    // the last one is written.
    if (database) unsaved.emplace(key);
}

void Preferences::Delete(std::string_view key) {
    const auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    if (database) unsaved.emplace(key);
}

// Copies each key, because `Delete` erases the entry that holds it and still needs the key
// afterwards.
void Preferences::DeleteAll() {
    while (!values.empty()) Delete(std::string(values.begin()->first));
}

void Preferences::Update() {
    const double now = The<Clock>().SecondsSinceStart();
    // Collects changes for up to a second. If nothing was pending at 10.0, a change right after it
    // is written by the first call from 11.0 on. A failed attempt also resets the time, so retries
    // are a second apart.
    if (!unsaved.empty() && now - lastSavedAt < 1) return;
    Save();
    lastSavedAt = now;
}

void Preferences::Save() {
    if (unsaved.empty()) return;
    if (WriteUnsaved()) {
        unsaved.clear();
        hasSaveFailed = false;
        return;
    }
    if (!hasSaveFailed) Log::Error("The preferences cannot be saved now: {0}", sqlite3_errmsg(database.get()));
    hasSaveFailed = true;  // so that repeated failures are logged once
    // Comes after the message is logged, since it would replace SQLite's last error. It ends a
    // transaction left open by a failed step or commit; otherwise the next `BEGIN` would fail.
    Run(database.get(), "ROLLBACK");
}

bool Preferences::WriteUnsaved() {
    // Takes the write lock at the start, so a lock held by another process shows here and not
    // halfway through.
    if (Run(database.get(), "BEGIN IMMEDIATE") != SQLITE_OK) return false;
    const auto put = Prepare(database.get(), "REPLACE INTO preferences VALUES (?, ?)");
    const auto remove = Prepare(database.get(), "DELETE FROM preferences WHERE key = ?");
    for (const auto& key : unsaved) {
        // A noted key that is no longer in `values` was deleted, so its row goes too.
        auto* const statement = Has(key) ? put.get() : remove.get();
        BindText(statement, 1, key);
        if (const auto* number = Find<std::int32_t>(key)) sqlite3_bind_int(statement, 2, *number);
        if (const auto* bits = Find<std::uint32_t>(key)) {
            sqlite3_bind_blob(statement, 2, bits, sizeof *bits, SQLITE_STATIC);
        }
        if (const auto* text = Find<std::string>(key)) BindText(statement, 2, *text);
        if (sqlite3_step(statement) != SQLITE_DONE) return false;
        // Makes the statement ready for the next key. Bindings survive a reset, but each key binds
        // its own parameters anew.
        sqlite3_reset(statement);
    }
    // All keys arrive together or not at all; after a failure `Save` keeps them for the next
    // attempt.
    return Run(database.get(), "COMMIT") == SQLITE_OK;
}

}
