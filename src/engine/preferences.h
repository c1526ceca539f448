#pragma once

#include <bit>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

struct sqlite3;

namespace quintara::engine {

// What the device keeps for its user between runs: whole numbers, floats and texts by key. Reading another kind than
// what was written gives the default.
//
// Changes are seen at once. They are kept from the next Save on, whatever then happens to the process; the frame loop
// calls Update, so that this is never more than about a second away. Without a file everything stays in memory.
class Preferences {
public:
    Preferences() = default;
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;
    ~Preferences() { Save(); }

    // Replaces all values with those of the file. A damaged file is renamed to "<file>.damaged" and a new one is
    // started. One that cannot be opened is left alone, and nothing is saved. Throws an Error if another process has
    // opened the file alone.
    void Open(const std::filesystem::path& file);
    // Also locks the file for as long as it is open. Throws an Error if another process has opened it, or if there is a
    // file that cannot be opened.
    void OpenAlone(const std::filesystem::path& file);
    // For a path that a user typed. Throws an Error when something is there that cannot be read, or holds no
    // preferences.
    static void CheckFile(const std::filesystem::path& file);

    bool Has(std::string_view key) const { return values.contains(key); }
    std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) const {
        const auto* value = Find<std::int32_t>(key);
        return value ? *value : defaultValue;
    }
    float GetFloat(std::string_view key, float defaultValue) const {
        const auto* bits = Find<std::uint32_t>(key);
        return bits ? std::bit_cast<float>(*bits) : defaultValue;
    }
    std::string GetString(std::string_view key, std::string_view defaultValue) const {
        const auto* text = Find<std::string>(key);
        return text ? *text : std::string(defaultValue);
    }

    void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, std::bit_cast<std::uint32_t>(value)); }
    void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
    void Delete(std::string_view key);
    void DeleteAll();

    void Save();
    void Update();

private:
    using Value = std::variant<std::int32_t, std::uint32_t, std::string>;  // the second: the bits of a float

    template<class T> const T* Find(std::string_view key) const {
        const auto found = values.find(key);
        return found == values.end() ? nullptr : std::get_if<T>(&found->second);
    }
    void Set(std::string_view key, Value value);
    int Open(const std::filesystem::path& file, const char* lockingMode);
    int Load(const std::filesystem::path& file, const char* lockingMode);
    bool WriteUnsaved();

    std::shared_ptr<sqlite3> database;
    std::map<std::string, Value, std::less<>> values;
    std::set<std::string, std::less<>> unsaved;  // keys whose new value is not in the file yet
    double lastSavedAt = 0;
    bool hasSaveFailed = false;
};

}
