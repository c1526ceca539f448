#pragma once

#include "app/services/game_options_service.h"

namespace quintara::player {

// The stored form of a list.
template<class T> struct ListData {
    static void Describe(engine::Description<ListData>& d) { d.template Field<&ListData::value>("value"); }
    std::vector<T> value;
};

// Small settings that belong to the account, not to the device. Each change is saved at once, except before the login.
class UserStorageService : public core::IService {
public:
    bool IsLoaded() const { return isLoaded; }
    void Load();  // called once, when the player is known; replaces earlier values

    bool HasValue(std::string_view key) const { return storage.HasValue(key); }
    // For texts, numbers, bools and times. Returns the default if there is no value, or if it has another type.
    template<class T> auto GetValue(std::string_view key, const T& defaultValue) const {
        return storage.GetValue(key, defaultValue);
    }
    template<class T> void SetValue(std::string_view key, const T& value) {
        storage.SetValue(key, value);
        Save();
    }
    bool DeleteValue(std::string_view key);  // false if there was no value

    // For records with a `Describe`. Returns the default if there is no value, or if it can't be read.
    template<class T> T ParseValue(std::string_view key, T defaultValue = {}) const {
        return storage.GetRecord(key, std::move(defaultValue));
    }
    template<class T> void SetJsonValue(std::string_view key, const T& data) { SetValue(key, engine::ToJson(data)); }

    template<class T> std::vector<T> GetValueList(std::string_view key) const {
        return ParseValue<ListData<T>>(key).value;
    }
    template<class T> void SetValueList(std::string_view key, const std::vector<T>& values) {
        SetJsonValue(key, ListData<T>{values});
    }

private:
    void Save() const;

    app::KeyValueStorage storage;
    bool isLoaded = false;
};

}
