#pragma once

#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace quintara::server {

// A failure of the database, for instance because the disk is full. The message contains the file name.
class StoreError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The server's SQLite database. Most rows have a JSON document, and columns for the search. The tables are defined at
// the top of store.cpp. All failures throw a `StoreError`.
class Store {
public:
    using Value = std::variant<std::int64_t, std::string_view>;

    class Row {
    public:
        const std::string& Text(std::size_t column) const { return columns.at(column); }  // empty for NULL
        std::int64_t Number(std::size_t column) const;

        std::vector<std::string> columns;
    };

    // A statement must be a literal, so that no input can become part of it. Values are bound to "?".
    struct Sql {
        template<std::size_t size> consteval Sql(const char (&text)[size]) : text(text) {}
        const char* text;
    };

    // Rolls back when it is destroyed, unless it was committed.
    class Transaction {
    public:
        explicit Transaction(Store& store) : store(&store) { store.Run("BEGIN IMMEDIATE"); }
        Transaction(const Transaction&) = delete;
        ~Transaction();
        void Commit();

    private:
        Store* store;
    };

    // `FoundFirst` reads the whole file, which takes a minute for 5 GB.
    enum class EDamage { FoundFirst, FoundWhenRead };

    // Migrates an older file, or throws while another process has it open. A newer or damaged file is not changed. An
    // empty path creates a database in memory.
    explicit Store(const std::filesystem::path& file, EDamage damage = EDamage::FoundFirst);

    std::vector<Row> Run(Sql sql, std::initializer_list<Value> values = {});
    // The first column of the first row, or an empty text.
    std::string Text(Sql sql, std::initializer_list<Value> values = {});

    // The SQL of each step from an empty file to the current tables.
    static std::span<const char* const> Migrations();

    bool HasChangedElsewhere();  // true if another process has written since the last call

private:
    struct Close {
        void operator()(sqlite3* database) const;
        void operator()(sqlite3_stmt* statement) const;
    };

    [[noreturn]] void Fail(std::string_view why) const;
    void Check(int result) const;
    std::size_t Version();
    void LockOthersOut();
    void Migrate();

    const std::string name;
    std::unique_ptr<sqlite3, Close> database;
    std::map<const char*, std::unique_ptr<sqlite3_stmt, Close>> statements;  // by the address of the SQL literal
    std::int64_t dataVersion = 0;
};

}
