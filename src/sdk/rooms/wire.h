#pragma once

#include <span>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/bytes.h"
#include "sdk/rooms/custom_value.h"

// Writes the messages of a link as records (see engine/bytes.h), and three more kinds of values: a variant is a byte
// with its index and then its value, a Properties table is its count and then its keys and values, and an empty struct
// has no bytes.
namespace quintara::sdk {

class WireWriter {
public:
    template<class... T> void operator()(const T&... values) { (Write(values), ...); }
    engine::Bytes Take() { return bytes.Take(); }

private:
    template<class T> void Write(const T& value) {
        if constexpr (requires { T::Transfer(*this, value); })
            T::Transfer(*this, value);
        else if constexpr (!std::is_empty_v<T>)
            bytes.Write(value);
    }
    template<class T> void Write(const std::vector<T>& list) {
        bytes.WriteCount(list.size());
        for (const T& item : list) Write(item);
    }
    template<class... T> void Write(const std::variant<T...>& value) {
        bytes.Write(static_cast<std::uint8_t>(value.index()));
        std::visit(*this, value);
    }
    void Write(const Properties& table) {
        bytes.WriteCount(table.size());
        for (const auto& [key, value] : table) (*this)(key, value);
    }

    engine::ByteWriter bytes;
};

class WireReader {
public:
    explicit WireReader(std::span<const std::uint8_t> message) : bytes(message) {}

    template<class... T> void operator()(T&... values) { (Read(values), ...); }
    bool IsAtEnd() const { return bytes.Remaining() == 0; }

private:
    template<class T> void Read(T& value) {
        if constexpr (requires { T::Transfer(*this, value); })
            T::Transfer(*this, value);
        else if constexpr (!std::is_empty_v<T>)
            bytes.Read(value);
    }
    template<class T> void Read(std::vector<T>& list) {
        for (std::size_t left = bytes.ReadCount(); left > 0; --left) Read(list.emplace_back());
    }
    template<class... T> void Read(std::variant<T...>& value) {
        const int wanted = bytes.Read<std::uint8_t>();
        int index = 0;
        const bool isKnown = ((index++ == wanted && (Read(value.template emplace<T>()), true)) || ...);
        if (!isKnown) throw engine::DataError("A message holds a value of an unknown kind");
    }
    void Read(Properties& table) {
        for (std::size_t left = bytes.ReadCount(); left > 0; --left) Read(table[bytes.Read<std::string>()]);
    }

    engine::ByteReader bytes;
};

template<class T> engine::Bytes Encode(const T& message) {
    WireWriter writer;
    writer(message);
    return writer.Take();
}

// Throws a DataError for a message that is cut, too long or of an unknown kind.
template<class T> T Decode(std::span<const std::uint8_t> bytes) {
    WireReader reader(bytes);
    T message;
    reader(message);
    if (!reader.IsAtEnd()) throw engine::DataError("A message goes on after its end");
    return message;
}

}
