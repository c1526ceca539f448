/*
 * Opens an SQLite database, brings its tables up to date and runs statements on it. The
 * constructor opens the file, refuses one with a higher version number, looks for damage where
 * that is asked for or a migration is due, and then executes the outstanding steps in one
 * transaction. Later queries go through `Run`, which keeps each statement prepared for its next
 * use, binds the values and returns the rows as text. Failures reach the caller as a `StoreError`,
 * mostly by way of `Check`, which translates SQLite's result codes. A `Transaction` groups several
 * calls of `Run` and undoes them unless it is committed.
 */
#include "server/store.h"

#include <sqlite3.h>

#include <cerrno>
#include <utility>

#include "engine/text.h"
#include "engine/unicode.h"
#include "server/key_files.h"

namespace quintara::server {

// The steps from an empty file to the current tables. The file stores the number of executed steps in `user_version`.
// So a released step must never change; add a new one instead.
static constexpr const char* migrations[] = {
    R"(
    CREATE TABLE accounts (
        id TEXT PRIMARY KEY, tag TEXT NOT NULL UNIQUE, score INTEGER NOT NULL, document TEXT NOT NULL,
        last_request TEXT, last_request_at INTEGER, last_answer TEXT);
    CREATE INDEX accounts_by_score ON accounts (score);

    -- The hash of a device's or a platform account's secret, and an account that it may open.
    CREATE TABLE logins (
        hash TEXT NOT NULL, account TEXT NOT NULL, is_last INTEGER NOT NULL DEFAULT 0,
        PRIMARY KEY (hash, account)) WITHOUT ROWID;

    CREATE TABLE matches (
        id TEXT PRIMARY KEY, player_one TEXT NOT NULL, player_two TEXT NOT NULL, ended_at INTEGER,
        views INTEGER NOT NULL DEFAULT 0, version TEXT, document TEXT NOT NULL, replay TEXT);
    )",
    R"(
    CREATE TABLE viewers (match TEXT NOT NULL, account TEXT NOT NULL, PRIMARY KEY (match, account)) WITHOUT ROWID;
    CREATE INDEX replays_by_end ON matches (version, ended_at) WHERE replay IS NOT NULL;
    CREATE INDEX replays_by_views ON matches (version, views, ended_at) WHERE replay IS NOT NULL;
    CREATE INDEX replays_of_player_one ON matches (player_one, version, ended_at) WHERE replay IS NOT NULL;
    CREATE INDEX replays_of_player_two ON matches (player_two, version, ended_at) WHERE replay IS NOT NULL;
    )",
    R"(
    -- Of equal scores, the older account stands first.
    DROP INDEX accounts_by_score;
    CREATE INDEX accounts_by_score ON accounts (score DESC);
    ALTER TABLE accounts ADD COLUMN hall_of_fame_score INTEGER NOT NULL DEFAULT 0;
    CREATE INDEX accounts_by_hall_of_fame_score ON accounts (hall_of_fame_score DESC) WHERE hall_of_fame_score > 0;
    )",
    R"(
    -- By the store's transaction id: who was paid for it, and what.
    CREATE TABLE purchases (id TEXT PRIMARY KEY, account TEXT NOT NULL, reward TEXT NOT NULL) WITHOUT ROWID;
    )",
    R"(
    -- By tag. A friendship is two rows, one for each of the two.
    CREATE TABLE friends (
        player TEXT NOT NULL, friend TEXT NOT NULL, added_at INTEGER NOT NULL,
        PRIMARY KEY (player, friend)) WITHOUT ROWID;

    -- The last messages of each channel. Games remember the number of the last one that they have read.
    CREATE TABLE chat (
        number INTEGER PRIMARY KEY AUTOINCREMENT, channel TEXT NOT NULL, sender TEXT NOT NULL, value TEXT NOT NULL);
    CREATE INDEX chat_by_channel ON chat (channel, number);
    )",
    R"(
    CREATE TABLE clans (
        tag TEXT PRIMARY KEY, name TEXT NOT NULL, region TEXT NOT NULL, status INTEGER NOT NULL,
        required_score INTEGER NOT NULL, member_count INTEGER NOT NULL DEFAULT 0, score INTEGER NOT NULL DEFAULT 0,
        document TEXT NOT NULL);
    CREATE INDEX clans_by_score ON clans (score DESC);
    ALTER TABLE accounts ADD COLUMN clan TEXT NOT NULL DEFAULT '';
    CREATE INDEX accounts_by_clan ON accounts (clan) WHERE clan != '';

    -- A clan's score is the sum over its members.
    CREATE TRIGGER accounts_change_clans AFTER UPDATE OF score, clan ON accounts
        WHEN (old.score != new.score OR old.clan != new.clan) AND (old.clan != '' OR new.clan != '') BEGIN
        UPDATE clans SET score = score - old.score, member_count = member_count - 1 WHERE tag = old.clan;
        UPDATE clans SET score = score + new.score, member_count = member_count + 1 WHERE tag = new.clan;
    END;
    )",
    R"(
    CREATE TABLE seasons (id TEXT PRIMARY KEY, is_over INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;

    -- Where the players stood at the end of a season, and whether they have got their reward.
    CREATE TABLE season_places (
        account TEXT NOT NULL, season TEXT NOT NULL, place INTEGER NOT NULL, players INTEGER NOT NULL,
        score INTEGER NOT NULL, is_rewarded INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (account, season)) WITHOUT ROWID;
    CREATE INDEX season_winners ON season_places (season) WHERE place = 1;
    )",
    R"(
    -- What each player has scored in one round of an event that a team plays. In place of an account, a clan's tag or a
    -- country stands for the players who have left that team.
    CREATE TABLE event_scores (
        event TEXT NOT NULL, account TEXT NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (event, account)) WITHOUT ROWID;
    )",
    R"(
    -- When the last of its players has settled a match. Without a replay it is then soon deleted.
    ALTER TABLE matches ADD COLUMN closed_at INTEGER;
    UPDATE matches SET closed_at = 0
        WHERE id NOT IN (SELECT coalesce(document ->> '$.playing.openMatchId', '') FROM accounts);
    CREATE INDEX closed_matches ON matches (closed_at) WHERE replay IS NULL;

    -- No longer used. To drop it would take a new step, after which older versions refuse the database.
    CREATE INDEX replays_by_version ON matches (version) WHERE replay != '';

    ALTER TABLE accounts DROP COLUMN last_request_at;  -- a request's own id tells its repetitions
    )",
    R"(
    -- After some months a match is deleted with its replay.
    CREATE INDEX replays_by_age ON matches (ended_at) WHERE replay IS NOT NULL AND closed_at IS NOT NULL;
    )",
    R"(
    -- The second area has become 49 points shorter, so all that follows it begins at a lower score.
    UPDATE accounts SET score = score - 49 WHERE score >= 158;
    UPDATE season_places SET score = score - 49 WHERE is_rewarded = 0;
    )",
    R"(
    -- A clan keeps what its best score has earned.
    ALTER TABLE clans ADD COLUMN best_score INTEGER NOT NULL DEFAULT 0;
    UPDATE clans SET best_score = score;
    CREATE TRIGGER clans_reach_best_score AFTER UPDATE OF score ON clans WHEN new.score > old.best_score BEGIN
        UPDATE clans SET best_score = new.score WHERE tag = new.tag;
    END;
    )",
    R"(
    -- A revoked platform account no longer opens the account, but friends are still found by it.
    ALTER TABLE logins ADD COLUMN is_revoked INTEGER NOT NULL DEFAULT 0;
    )",
    R"(
    -- Unknown until the next login.
    ALTER TABLE accounts ADD COLUMN country TEXT NOT NULL DEFAULT 'US';
    CREATE INDEX accounts_by_country ON accounts (country, score DESC);
    )",
    R"(
    -- What a player scores in an event belongs to his team: '' in one for all players, otherwise a country, a clan's tag,
    -- or his own id if he plays alone or with friends. Those who left a team before this step have one row together, with
    -- the team in place of an account.
    ALTER TABLE event_scores RENAME TO scores_without_team;
    CREATE TABLE event_scores (
        event TEXT NOT NULL, team TEXT NOT NULL, account TEXT NOT NULL, score INTEGER NOT NULL,
        PRIMARY KEY (event, team, account)) WITHOUT ROWID;
    WITH players AS MATERIALIZED (SELECT id, clan, country FROM accounts)
        INSERT INTO event_scores SELECT event, CASE
            WHEN event GLOB 'lantern_regatta-*' THEN ''
            WHEN id IS NULL THEN account
            WHEN event GLOB 'quicksand_cup-*' THEN country
            WHEN event GLOB 'golden_harvest-*' AND clan != '' THEN clan
            ELSE id END, account, score FROM scores_without_team LEFT JOIN players ON id = account;
    DROP TABLE scores_without_team;
    )",
    R"(
    -- For the queries that look at all players. To read it from all their documents takes many seconds.
    ALTER TABLE accounts ADD COLUMN is_banned INTEGER NOT NULL DEFAULT 0;
    ALTER TABLE accounts ADD COLUMN area INTEGER NOT NULL DEFAULT 0;
    UPDATE accounts SET is_banned = coalesce(document ->> '$.identity.isBanned', 0),
        area = coalesce(document ->> '$.progress.areaId', 0);
    CREATE INDEX accounts_for_season ON accounts (score, is_banned, area, id);
    )",
};

// Replaces SQLite's own function `lower`, which knows only the letters A to Z.
static void Lower(sqlite3_context* call, int, sqlite3_value** arguments) {
    // The text must be fetched before its length, because this call may convert the value to
    // UTF-8, and the length has to be that of the converted text. NULL arrives as a null pointer
    // with 0 bytes.
    const auto* const text = reinterpret_cast<const char*>(sqlite3_value_text(arguments[0]));
    const std::string lower = engine::ToLower({text, static_cast<std::size_t>(sqlite3_value_bytes(arguments[0]))});
    // SQLITE_TRANSIENT lets SQLite copy the text at once, since `lower` is gone when this function
    // returns.
    sqlite3_result_text(call, lower.data(), static_cast<int>(lower.size()), SQLITE_TRANSIENT);
}

static constexpr char damageText[] = "the database is damaged. Replace the whole folder by a copy of your backup";

// `ReadRow` stores numbers as text too, so they are parsed here. What does not parse gives 0,
// which a caller cannot tell from a stored 0.
std::int64_t Store::Row::Number(std::size_t column) const {
    return engine::ParseNumber<std::int64_t>(Text(column)).value_or(0);
}

// Executes the statement directly and ignores the result, because `Run` would throw, and an
// exception from a destructor ends the program. ROLLBACK may fail for a good reason: after some
// errors, such as a full disk, SQLite can have rolled back by itself.
Store::Transaction::~Transaction() {
    if (store) sqlite3_exec(store->database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

// The pointer is cleared only after COMMIT has succeeded. If `Run` throws, the destructor still
// finds the store and rolls back. May be called once at most, as the pointer is null afterwards.
void Store::Transaction::Commit() {
    store->Run("COMMIT");
    store = nullptr;
}

// SQLite refuses to close a database that still has prepared statements. The member `statements`
// is declared after `database` and is therefore destroyed before it; this order must stay.
void Store::Close::operator()(sqlite3* database) const { sqlite3_close(database); }
void Store::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Store::Store(const std::filesystem::path& file, EDamage damage) : name(file.empty() ? "The database" : file.string()) {
    // The flags below do not include SQLITE_OPEN_CREATE, so a missing file must be made first.
    // SQLite takes an empty file for an empty database with `user_version` 0, and so all migration
    // steps will run on it.
    if (!file.empty() && !exists(file)) WritePrivateFile(file, "");
    sqlite3* opened = nullptr;
    // With SQLITE_OPEN_NOMUTEX, SQLite does not guard the connection against simultaneous use, so
    // two threads must not use one `Store` at the same time.
    const int result = sqlite3_open_v2(file.empty() ? ":memory:" : file.c_str(), &opened,
                                       SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
    // SQLite usually returns a handle even if opening fails. It is owned before the check, so that
    // it gets closed when `Check` throws, and so that `Check` can read the error message from it.
    database.reset(opened);
    Check(result);
    // The function belongs to this connection and is not saved in the file. Another program that
    // opens the database gets SQLite's own `lower`.
    Check(sqlite3_create_function(opened, "lower", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, &Lower, nullptr,
                                  nullptr));
    sqlite3_busy_timeout(opened, 2000);  // waits for another process, which may be changing an account level
    Run("PRAGMA cache_size = -64000");   // in KB; the default of 2 MB holds too little of a year's events
    // Must come before the change to WAL, which writes to the file: a newer database is to stay as
    // it is.
    if (Version() > std::size(migrations)) Fail("the database was written by a newer version of the server");
    Run("PRAGMA journal_mode = WAL");
    // In WAL mode this saves a sync at each commit. A power failure may undo the last
    // transactions, but the database stays consistent.
    Run("PRAGMA synchronous = NORMAL");
    const bool isOutdated = Version() < std::size(migrations);
    // Comes before the check and the migration, so that no other process can change the file
    // between them.
    if (isOutdated) LockOthersOut();
    // Without this check, the server would start and then fail whenever it reads a damaged page.
    const bool isChecked = damage == EDamage::FoundFirst || isOutdated;
    // The argument 1 ends the check at the first problem. An intact file gives a single row with
    // "ok".
    if (isChecked && Text("PRAGMA quick_check(1)") != "ok") Fail(damageText);
    Migrate();
}

// A new file has version 0. A negative number would become a huge one by the cast, and the
// constructor would refuse it like a newer version.
std::size_t Store::Version() { return static_cast<std::size_t>(Run("PRAGMA user_version").at(0).Number(0)); }

// An older server that still runs would fail on the new tables. In WAL mode each process that has the file open holds a
// shared lock, which prevents this exclusive one.
void Store::LockOthersOut() {
    Run("PRAGMA locking_mode = EXCLUSIVE");
    const int result = sqlite3_exec(database.get(), "BEGIN IMMEDIATE; COMMIT", nullptr, nullptr, nullptr);
    if (result == SQLITE_BUSY) Fail("an older version of the server is running. End it first");
    Check(result);
}

// All outstanding steps share one transaction, so a failure in any of them leaves the file at its
// former version. The version is read inside the transaction, where no other process can raise it
// any more. With 16 steps and a file of version 14, the steps at the indices 14 and 15 run and
// leave the versions 15 and 16. For a current file the loop does nothing.
void Store::Migrate() {
    Transaction transaction(*this);
    for (std::size_t step = Version(); step < std::size(migrations); ++step) {
        const std::string script = migrations[step] + engine::Format("PRAGMA user_version = {0};", step + 1);
        Check(sqlite3_exec(database.get(), script.c_str(), nullptr, nullptr, nullptr));
    }
    Run("PRAGMA locking_mode = NORMAL");  // lets others in again at the end of the transaction
    transaction.Commit();
}

// Must directly follow the call that gave the result, since the message and the system's error
// number are those of the connection's latest failure. SQLITE_ROW and SQLITE_DONE are the normal
// results of a step.
void Store::Check(int result) const {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
    // These comparisons need SQLite's primary result codes, which are its default. With extended
    // codes turned on, the variants of an I/O error or of damage would no longer match.
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) Fail(damageText);
    // On a full disk, SQLite cannot even open a database, and calls that an I/O error.
    const bool isDiskFull = result == SQLITE_IOERR && sqlite3_system_errno(database.get()) == ENOSPC;
    Fail(isDiskFull ? sqlite3_errstr(SQLITE_FULL) : sqlite3_errmsg(database.get()));
}

void Store::Fail(std::string_view why) const { throw StoreError(name + ": " + std::string(why)); }

// Places count from 1. The text is not copied (SQLITE_STATIC), so it must stay alive until the
// statement has run; `Run` clears the bindings before it returns.
static int BindValue(sqlite3_stmt* statement, int place, const Store::Value& value) {
    if (const auto* number = std::get_if<std::int64_t>(&value)) return sqlite3_bind_int64(statement, place, *number);
    const auto text = std::get<std::string_view>(value);
    // An empty view may have a null pointer, which SQLite would bind as NULL. That would violate
    // the NOT NULL columns and would never equal ''.
    return sqlite3_bind_text(statement, place, text.empty() ? "" : text.data(), static_cast<int>(text.size()),
                             SQLITE_STATIC);
}

// Copies each column, because SQLite's pointers are valid only until the next step. Numbers become
// text as well: 42 is stored as "42".
static Store::Row ReadRow(sqlite3_stmt* statement) {
    Store::Row row;
    for (int column = 0; column < sqlite3_column_count(statement); ++column) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
        // The length is asked for after the text, so it counts the bytes of the converted form.
        // Passing it keeps zero bytes within a text.
        row.columns.emplace_back(text ? text : "", sqlite3_column_bytes(statement, column));
    }
    return row;
}

// Collects all rows before it returns. A caller may therefore run further statements, even the
// same one, while it goes through the result; but a large result is in memory as a whole.
std::vector<Store::Row> Store::Run(Sql sql, std::initializer_list<Value> values) {
    // The address of a literal stays valid as long as the program runs. Equal statements at two
    // places may get two entries, which costs only a little memory.
    auto& prepared = statements[sql.text];
    if (!prepared) {
        sqlite3_stmt* made = nullptr;
        // If this throws, the entry stays empty and the next call prepares the statement again.
        Check(sqlite3_prepare_v2(database.get(), sql.text, -1, &made, nullptr));
        prepared.reset(made);
    }
    // Runs on each way out, also when `Check` throws. A statement that is not reset may keep its
    // read transaction open, and its bindings would point to texts of the caller that no longer
    // exist. The map remains the owner, so nothing is finalized here.
    const auto reset = [](sqlite3_stmt* used) { sqlite3_reset(used), sqlite3_clear_bindings(used); };
    const std::unique_ptr<sqlite3_stmt, decltype(reset)> statement(prepared.get());

    int place = 0;
    // More values than there are "?" end in a `StoreError`. With fewer, the remaining ones count
    // as NULL.
    for (const Value& value : values) Check(BindValue(statement.get(), ++place, value));
    std::vector<Row> rows;
    int result = 0;
    while ((result = sqlite3_step(statement.get())) == SQLITE_ROW) rows.push_back(ReadRow(statement.get()));
    // The loop ends with SQLITE_DONE or with an error. On an error, the rows read so far are
    // dropped.
    Check(result);
    return rows;
}

// No row, NULL and an empty text all give the same result. Where the difference matters, use
// `Run`.
std::string Store::Text(Sql sql, std::initializer_list<Value> values) {
    auto rows = Run(sql, values);
    return rows.empty() ? "" : std::move(rows[0].columns.at(0));
}

std::span<const char* const> Store::Migrations() { return migrations; }

// SQLite changes this number when another connection commits, but not for the store's own writes.
// The first call compares it with the initial 0. If `Run` throws, the old number is kept, so the
// next call still reports the change.
bool Store::HasChangedElsewhere() {
    const std::int64_t version = Run("PRAGMA data_version").at(0).Number(0);
    return std::exchange(dataVersion, version) != version;
}

}
