#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/description.h"
#include "engine/error.h"
#include "engine/time.h"

namespace quintara::app {

// Types that are stored as texts, in the same form on every device.
template<class T>
concept OptionValue =
    std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float> || std::same_as<T, engine::DateTime>;

template<OptionValue T> std::string ToOptionText(T value);
template<OptionValue T> std::optional<T> ParseOptionText(std::string_view text);
template<> std::optional<bool> ParseOptionText(std::string_view text);
template<> std::optional<int> ParseOptionText(std::string_view text);
template<> std::optional<float> ParseOptionText(std::string_view text);
template<> std::optional<engine::DateTime> ParseOptionText(std::string_view text);

// Texts by key, in the order in which they were added. Stored as {"options":[{"Key":"vibration","Value":"True"}]}.
class KeyValueStorage {
public:
    static void Describe(engine::Description<KeyValueStorage>& d);

    bool HasValue(std::string_view key) const { return Find(key) != nullptr; }
    std::string GetValue(std::string_view key, std::string_view defaultValue) const;
    // Also returns the default if the text cannot be read as a T.
    template<OptionValue T> T GetValue(std::string_view key, T defaultValue) const {
        const std::string* const text = Find(key);
        return text ? ParseOptionText<T>(*text).value_or(defaultValue) : defaultValue;
    }
    // Reads a described record that was stored as JSON. Returns the default if it is damaged.
    template<class T> T GetRecord(std::string_view key, T defaultValue) const {
        const std::string* const text = Find(key);
        if (!text || text->empty()) return defaultValue;
        try {
            T value{};
            engine::FromJson(value, *text);
            return value;
        } catch (const engine::DataError&) {
            return defaultValue;
        }
    }

    void SetValue(std::string_view key, std::string_view value);
    template<OptionValue T> void SetValue(std::string_view key, T value) { SetValue(key, ToOptionText(value)); }
    bool DeleteOption(std::string_view key);

private:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);
        std::string key, value;
    };

    const std::string* Find(std::string_view key) const;

    std::vector<Entry> options;
};

// The options on this device. Each change is saved at once.
class GameOptionsService : public core::IService {
public:
    explicit GameOptionsService(std::string storageKey);

    bool HasOption(std::string_view key) const { return options.HasValue(key); }
    template<class T> auto GetOption(std::string_view key, const T& defaultValue) const {
        return options.GetValue(key, defaultValue);
    }
    template<class T> void SetOption(std::string_view key, const T& value) {
        options.SetValue(key, value);
        Save();
    }

    // For records that can be written as JSON.
    template<class T> T GetJsonOption(std::string_view key, T defaultValue) const {
        return options.GetRecord(key, std::move(defaultValue));
    }
    template<class T> void SetJsonOption(std::string_view key, const T& value) {
        SetOption(key, engine::ToJson(value));
    }

private:
    void Load();
    void Migrate();
    void Save() const;

    std::string storageKey;
    KeyValueStorage options;
};

}
