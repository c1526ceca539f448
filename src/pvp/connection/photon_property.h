#pragma once

#include <memory>
#include <string>
#include <utility>

#include "engine/world.h"
#include "sdk/rooms/custom_value.h"

namespace quintara::pvp {

// A custom property of a room or player, with a flag that says whether it has changed since it was last written. T is
// bool, std::uint8_t, int, float, std::string, or a shared_ptr to a record that `sdk::CustomTypes` knows.
template<class T> class PhotonProperty {
public:
    PhotonProperty(std::string key, T initialValue) : key(std::move(key)), value(std::move(initialValue)) {}

    const std::string& Key() const { return key; }
    const T& Value() const { return value; }
    operator const T&() const { return value; }
    void SetValue(T newValue) { value = std::move(newValue); }  // does not mark the property as changed

    void UpdateValue(T newValue) {
        if (newValue == value) return;
        value = std::move(newValue);
        propertyChanged = true;
    }

    void ApplyToProperties(sdk::Properties& properties, bool forceUpdate) {
        if (!std::exchange(propertyChanged, false) && !forceUpdate) return;
        if constexpr (isRecord)
            properties[key] = value ? engine::The<sdk::CustomTypes>().Pack(*value) : sdk::AnyValue();
        else
            properties[key] = value;
    }

    // Does not mark the property as changed. Returns false for a value of the wrong type, because any member of the
    // room may have written it.
    bool ParseFromProperties(const sdk::Properties& properties) {
        if constexpr (isRecord) {
            using Record = std::remove_const_t<typename T::element_type>;
            const auto entry = properties.find(key);
            if (entry == properties.end()) return false;
            auto record = engine::The<sdk::CustomTypes>().Unpack<Record>(entry->second);
            if (record) value = std::make_shared<Record>(std::move(*record));
            return record.has_value();
        } else {
            const T* const found = sdk::FindProperty<T>(properties, key);
            if (found) value = *found;
            return found != nullptr;
        }
    }

private:
    static constexpr bool isRecord = requires { typename T::element_type; };

    std::string key;
    T value;
    bool propertyChanged = true;
};

}
