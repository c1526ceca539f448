#include "app/services/game_options_service.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::app {

using core::GlobalContext::GetService;

template<> std::string ToOptionText(bool value) { return value ? "True" : "False"; }
template<> std::string ToOptionText(int value) { return std::to_string(value); }
template<> std::string ToOptionText(float value) {
    char buffer[32];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, 7).ptr};
}
// Bit 62 means that the time is in UTC.
template<> std::string ToOptionText(engine::DateTime value) {
    return std::to_string(value.Ticks() | std::int64_t{1} << 62);
}

static std::string_view Trim(std::string_view text) {
    constexpr std::string_view space = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(space), text.size()));
    return text.substr(0, text.find_last_not_of(space) + 1);
}

template<class T> static std::optional<T> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    return engine::ParseNumber<T>(text);
}

template<> std::optional<bool> ParseOptionText(std::string_view text) {
    std::string word(Trim(text));
    std::ranges::transform(word, word.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (word == "true") return true;
    if (word == "false") return false;
    return std::nullopt;
}

template<> std::optional<int> ParseOptionText(std::string_view text) { return ParseNumber<int>(text); }

// Older versions used the decimal separator of the device's region.
template<> std::optional<float> ParseOptionText(std::string_view text) {
    std::string number(text);
    if (std::ranges::count(number, ',') == 1 && number.find('.') == number.npos) std::ranges::replace(number, ',', '.');
    const auto value = ParseNumber<float>(number);
    return value && std::isfinite(*value) ? value : std::nullopt;
}

// The two highest bits tell the time zone of the value, which makes no difference here.
template<> std::optional<engine::DateTime> ParseOptionText(std::string_view text) {
    const auto packed = ParseNumber<std::int64_t>(text);
    if (!packed) return std::nullopt;
    return engine::DateTime(*packed & 0x3fff'ffff'ffff'ffff);
}

void KeyValueStorage::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::key>("Key").Field<&Entry::value>("Value");
}
void KeyValueStorage::Describe(engine::Description<KeyValueStorage>& d) {
    d.Field<&KeyValueStorage::options>("options");
}

const std::string* KeyValueStorage::Find(std::string_view key) const {
    const auto found = std::ranges::find(options, key, &Entry::key);
    return found == options.end() ? nullptr : &found->value;
}

std::string KeyValueStorage::GetValue(std::string_view key, std::string_view defaultValue) const {
    const std::string* const value = Find(key);
    return value ? *value : std::string(defaultValue);
}

void KeyValueStorage::SetValue(std::string_view key, std::string_view value) {
    const auto found = std::ranges::find(options, key, &Entry::key);
    if (found == options.end())
        options.push_back({std::string(key), std::string(value)});
    else
        found->value = value;
}

bool KeyValueStorage::DeleteOption(std::string_view key) {
    return std::erase_if(options, [&](const Entry& entry) { return entry.key == key; }) > 0;
}

// Returns whether it has changed the options.
static bool QualityOptionMigration(KeyValueStorage& options) {
    if (options.HasValue("qualityLevel")) return false;
    const bool isHigh = options.GetValue("frameRate", 30) > 30;
    options.DeleteOption("frameRate");
    options.SetValue("qualityLevel", isHigh);
    return true;
}

constexpr struct {
    std::string_view name;
    bool (*migrate)(KeyValueStorage&);
} migrations[] = {{"QualityOptionMigration", QualityOptionMigration}};

GameOptionsService::GameOptionsService(std::string storageKey) : storageKey(std::move(storageKey)) { Load(); }

void GameOptionsService::Load() {
    const std::string text = GetService<toolbox::ILocalStorageReader>()->GetString(storageKey, "");
    if (text.empty()) return core::Logger<GameOptionsService>().LogDebug("New options created.");
    try {
        KeyValueStorage loaded;
        engine::FromJson(loaded, text, storageKey);
        options = std::move(loaded);
    } catch (const engine::DataError& error) {
        core::Logger<GameOptionsService>().LogError("The options are damaged and start anew: {0}", error.what());
        GetService<toolbox::ILocalStorageWriter>()->SetString(storageKey + "_damaged", text);
        return;
    }
    core::Logger<GameOptionsService>().LogDebug("Options loaded.");
    Migrate();
}

void GameOptionsService::Migrate() {
    bool hasChanged = false;
    for (const auto& migration : migrations) {
        if (!migration.migrate(options)) continue;
        core::Logger<GameOptionsService>().LogDebug("Applied '{0}'", migration.name);
        hasChanged = true;
    }
    if (hasChanged) Save();
}

void GameOptionsService::Save() const {
    GetService<toolbox::ILocalStorageWriter>()->SetString(storageKey, engine::ToJson(options));
}

}
