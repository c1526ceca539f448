#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <typeindex>
#include <variant>

#include "engine/bytes.h"

namespace quintara::sdk {

// A serialized object of a registered type. The server never deserializes it.
struct CustomValue {
    static void Transfer(auto& bytes, auto& value) { bytes(value.type, value.bytes); }
    bool operator==(const CustomValue&) const = default;

    std::uint8_t type = 0;
    engine::Bytes bytes;
};

// The value of a property, event or call. The receiver gets the same type; nothing is converted. The order of the types
// is part of the wire format.
using AnyValue =
    std::variant<std::monostate, bool, std::uint8_t, std::int32_t, float, std::string, engine::Bytes, CustomValue>;

using Properties = std::map<std::string, AnyValue, std::less<>>;

// Null when the key is missing or its value has another type.
template<class T> const T* FindProperty(const Properties& properties, std::string_view key) {
    const auto entry = properties.find(key);
    return entry == properties.end() ? nullptr : std::get_if<T>(&entry->second);
}

// The codes for types of binary records (see engine/bytes.h) that are sent in rooms and in the chat. Use
// The<CustomTypes>().
class CustomTypes {
public:
    // False if the type or the code is already registered.
    template<class T> bool Register(std::uint8_t code) { return Register(typeid(T), code); }

    // Both throw for a type that is not registered. Unpack returns null for a value of another type or with broken
    // data.
    template<class T> AnyValue Pack(const T& record) const {
        return CustomValue{CodeOf(typeid(T)), engine::ToBytes(record)};
    }
    template<class T> std::optional<T> Unpack(const AnyValue& value) const try {
        const auto* const custom = std::get_if<CustomValue>(&value);
        if (!custom || custom->type != CodeOf(typeid(T))) return std::nullopt;
        return engine::FromBytes<T>(custom->bytes);
    } catch (const engine::DataError&) {
        return std::nullopt;
    }

private:
    bool Register(std::type_index type, std::uint8_t code);
    std::uint8_t CodeOf(std::type_index type) const;

    std::map<std::type_index, std::uint8_t> codes;
};

}
