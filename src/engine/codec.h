/*
 * Defines how each kind of field value is read from JSON, written back and copied. The compiler
 * picks a Codec by the field's type, and containers pass each item on to the codec of the item
 * type, so nested types work by recursion. Plain values are copied by assignment, while containers
 * hand the Twins map down to their items for codecs that need it. Reading reports bad data through
 * Fail on the JSON value concerned, and the code after such a call relies on it not returning.
 */
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/enum_names.h"
#include "engine/json.h"
#include "engine/math.h"
#include "engine/time.h"
#include "engine/type_key.h"

namespace quintara::engine {

// Declarations are enough here, since Twins stores just pointers.
class Living;
class Life;

// Maps each original object to its copy while a tree of objects is copied.
using Twins = std::unordered_map<const Life*, Living*>;

// Reads a value from JSON, writes it and copies it. The type of every described field needs one. `Read` keeps the
// values that the data does not mention.
template<class T> struct Codec;

namespace detail {

// The base of codecs whose values are copied by assignment.
template<class T> struct PlainCodec {
    // Ignores the twins, so a type may use this base just if it holds no reference to an object of
    // the copied tree. The vector codec also tests for this base to choose its faster copy.
    static void Copy(T& to, const T& from, const Twins&) { to = from; }
};

// A class with a Describe function: its codec is in description.h.
template<class T>
concept Described = requires {
    &T::Describe;
};

}

template<> struct Codec<bool> : detail::PlainCodec<bool> {
    static void Read(bool& to, const JsonValue& json) { to = json.Bool(); }
    static void Write(bool value, JsonWriter& json) { json.Bool(value); }
};

template<std::integral T> struct Codec<T> : detail::PlainCodec<T> {
    static void Read(T& to, const JsonValue& json) {
        // The upper half of the unsigned 64-bit range does not fit a signed integer, so this type
        // has its own path. The others pass their limits along, 0 to 255 for a std::uint8_t, and
        // the cast relies on the result being within them.
        if constexpr (std::same_as<T, std::uint64_t>)
            to = json.Unsigned();
        else
            to = static_cast<T>(json.Integer(std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    }
    static void Write(T value, JsonWriter& json) {
        if constexpr (std::same_as<T, std::uint64_t>)
            json.Unsigned(value);
        else
            json.Integer(value);
    }
};

template<std::floating_point T> struct Codec<T> : detail::PlainCodec<T> {
    static void Read(T& to, const JsonValue& json) { to = static_cast<T>(json.Number()); }
    static void Write(T value, JsonWriter& json) { json.Number(value); }
};

template<> struct Codec<std::string> : detail::PlainCodec<std::string> {
    static void Read(std::string& to, const JsonValue& json) {
        // Null empties the text, unlike a missing member, which leaves it as it is.
        if (json.IsNull())
            to.clear();
        else
            to = json.Text();
    }
    static void Write(const std::string& value, JsonWriter& json) { json.Text(value); }
};

// Enums are written as numbers. Data gives the name, the number, or a list of names for flags.
template<class T>
requires std::is_enum_v<T>
struct Codec<T> : detail::PlainCodec<T> {
    static void Read(T& to, const JsonValue& json) {
        if (json.IsText()) {
            const auto member = EnumFromName<T>(json.Text());
            if (!member)
                json.Fail("there is no " + std::string(SimpleName<T>()) + " '" + std::string(json.Text()) + "'");
            to = *member;
        } else if (json.IsArray()) {
            // Starts at 0 and not at the current value, so the list replaces all flags and an
            // empty list clears them. With A = 1, the list ["A", 4] gives 1 | 4 = 5. Each item
            // goes through this same function and may be a name or a number.
            std::int64_t flags = 0;
            for (std::size_t i = 0; i < json.Size(); ++i) {
                T flag{};
                Read(flag, json[i]);
                flags |= static_cast<std::int64_t>(flag);
            }
            to = static_cast<T>(flags);
        } else {
            using Number = std::underlying_type_t<T>;
            // Read as the underlying type, so a number has to fit that type and not just a 64-bit
            // integer. It need not belong to a named member.
            Number number{};
            Codec<Number>::Read(number, json);
            to = static_cast<T>(number);
        }
    }
    static void Write(T value, JsonWriter& json) { json.Integer(static_cast<std::int64_t>(value)); }
};

// Reads up to `count` numbers: [x, y], [r, g, b, a] and so on. A colour can also be "#RRGGBB", "#RRGGBBAA" or its name
// in the visual style, such as "$Gold".
template<class T, std::size_t count> struct NumbersCodec : detail::PlainCodec<T> {
    // The value is accessed as an array of floats, so it must consist of exactly `count` of them,
    // in the order of the JSON list. Adding a field to such a type stops the build here.
    static_assert(sizeof(T) == count * sizeof(float));
    static void Read(T& to, const JsonValue& json) {
        auto* numbers = reinterpret_cast<float*>(&to);
        if (json.Size() > count) json.Fail("expected no more than " + std::to_string(count) + " numbers");
        // A shorter list sets just the first numbers: [1, 2] read into the vector (7, 8, 9) gives
        // (1, 2, 9).
        for (std::size_t i = 0; i < json.Size(); ++i) Codec<float>::Read(numbers[i], json[i]);
    }
    static void Write(const T& value, JsonWriter& json) {
        json.BeginArray();
        for (std::size_t i = 0; i < count; ++i) json.Number(reinterpret_cast<const float*>(&value)[i]);
        json.EndArray();
    }
};

template<> struct Codec<Vector2> : NumbersCodec<Vector2, 2> {};
template<> struct Codec<Vector3> : NumbersCodec<Vector3, 3> {};
template<> struct Codec<Rect> : NumbersCodec<Rect, 4> {};
// This Read hides the inherited one and calls it for lists; writing and copying stay those of the
// base, so a colour is written as four numbers even if it was read from text.
template<> struct Codec<Color> : NumbersCodec<Color, 4> { static void Read(Color& to, const JsonValue& json); };
template<> struct Codec<Quaternion> : detail::PlainCodec<Quaternion> {  // as three angles
    static void Read(Quaternion& to, const JsonValue& json);
    static void Write(const Quaternion& value, JsonWriter& json);
};
template<> struct Codec<TimeSpan> : detail::PlainCodec<TimeSpan> {  // as seconds
    // The same unit in both directions: 1.5 is one and a half seconds.
    static void Read(TimeSpan& to, const JsonValue& json) { to = TimeSpan::FromSeconds(json.Number()); }
    static void Write(TimeSpan value, JsonWriter& json) { json.Number(value.TotalSeconds()); }
};

template<class T> struct Codec<std::vector<T>> {
    static void Read(std::vector<T>& to, const JsonValue& json) {
        // The list is replaced and not merged, so the old items are gone even if the data has as
        // many. Null gives an empty list.
        to.clear();
        if (json.IsNull()) return;
        if (!json.IsArray()) json.Fail("expected a list");
        // Resized first, because references are resolved later and keep the address of their item.
        to.resize(json.Size());
        for (std::size_t i = 0; i < to.size(); ++i) {
            // The items of a std::vector<bool> are proxies, which don't bind to the bool& that its
            // codec expects.
            if constexpr (std::same_as<T, bool>)
                to[i] = json[i].Bool();
            else
                Codec<T>::Read(to[i], json[i]);
        }
    }
    static void Write(const std::vector<T>& value, JsonWriter& json) {
        json.BeginArray();
        for (const auto& item : value) Codec<T>::Write(item, json);
        json.EndArray();
    }
    static void Copy(std::vector<T>& to, const std::vector<T>& from, const Twins& twins) {
        // Items with a plain codec need no twins, so the whole vector is assigned at once. A
        // vector of vectors takes the other branch, because the codec of a vector is not plain.
        if constexpr (std::derived_from<Codec<T>, detail::PlainCodec<T>>) {
            to = from;
        } else {
            // Cleared first so that each item starts with its default value and nothing of the old
            // one survives. The size is final before the first item is copied, so no item moves
            // afterwards.
            to.clear();
            to.resize(from.size());
            for (std::size_t i = 0; i < to.size(); ++i) Codec<T>::Copy(to[i], from[i], twins);
        }
    }
};

template<class T, std::size_t count> struct Codec<std::array<T, count>> {
    static void Read(std::array<T, count>& to, const JsonValue& json) {
        // Unlike the short lists of NumbersCodec, the count must match exactly; the check comes
        // before the first item is changed.
        if (json.Size() != count) json.Fail("expected " + std::to_string(count) + " items");
        for (std::size_t i = 0; i < count; ++i) Codec<T>::Read(to[i], json[i]);
    }
    static void Write(const std::array<T, count>& value, JsonWriter& json) {
        json.BeginArray();
        for (const auto& item : value) Codec<T>::Write(item, json);
        json.EndArray();
    }
    static void Copy(std::array<T, count>& to, const std::array<T, count>& from, const Twins& twins) {
        for (std::size_t i = 0; i < count; ++i) Codec<T>::Copy(to[i], from[i], twins);
    }
};

// A map is a JSON object.
template<class K, class V> struct Codec<std::map<K, V>> {
    static void Read(std::map<K, V>& to, const JsonValue& json) {
        to.clear();
        if (json.IsNull()) return;
        if (!json.IsObject()) json.Fail("expected an object");
        for (std::size_t i = 0; i < json.Size(); ++i) {
            const JsonValue member = json[i];
            // Two names can lead to the same key: with number keys, "1" and "01" both give 1, and
            // the second is read over the first. Adding a key does not move the other items of a
            // std::map, so their addresses stay valid.
            Codec<V>::Read(to[ReadKey(member)], member);
        }
    }
    static void Write(const std::map<K, V>& value, JsonWriter& json) {
        json.BeginObject();
        // Members come out in the order of the map's keys, for enums by value and not by name. The
        // key's text has to be one that ReadKey turns back into the same key.
        for (const auto& [key, item] : value) {
            if constexpr (std::same_as<K, std::string>)
                json.Key(key);
            else if constexpr (std::is_enum_v<K>)
                json.Key(EnumName(key));
            else
                json.Key(std::to_string(key));
            Codec<V>::Write(item, json);
        }
        json.EndObject();
    }
    static void Copy(std::map<K, V>& to, const std::map<K, V>& from, const Twins& twins) {
        to.clear();
        // Keys are copied as they are; just the values can refer to twins.
        for (const auto& [key, item] : from) Codec<V>::Copy(to[key], item, twins);
    }

private:
    // Turns a member's name into a key. Errors are raised on the member itself and not on the map,
    // so they concern the entry with the bad name.
    static K ReadKey(const JsonValue& member) {
        if constexpr (std::same_as<K, std::string>) {
            return std::string(member.Key());
        } else if constexpr (std::is_enum_v<K>) {
            const auto key = EnumFromName<K>(member.Key());
            if (!key) member.Fail("there is no such " + std::string(SimpleName<K>()));
            return *key;
        } else {
            try {
                return static_cast<K>(std::stoll(std::string(member.Key())));
            } catch (const std::exception&) {
                member.Fail("its name must be a number");
            }
        }
    }
};

// Distinguishes a missing value from an empty one.
template<class T> struct Codec<std::optional<T>> {
    static void Read(std::optional<T>& to, const JsonValue& json) {
        if (json.IsNull())
            to.reset();
        else
            Codec<T>::Read(to.emplace(), json);
    }
    static void Write(const std::optional<T>& value, JsonWriter& json) {
        if (value)
            Codec<T>::Write(*value, json);
        else
            json.Null();
    }
    static void Copy(std::optional<T>& to, const std::optional<T>& from, const Twins& twins) {
        // Reset first, so an empty source leaves the copy empty too.
        to.reset();
        if (from) Codec<T>::Copy(to.emplace(), *from, twins);
    }
};

}
