#pragma once

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/error.h"
#include "engine/math.h"
#include "engine/time.h"

namespace quintara::engine {

using Bytes = std::vector<std::uint8_t>;

std::string ToBase64(std::span<const std::uint8_t> bytes);
Bytes FromBase64(std::string_view text);  // throws a FormatError

// Binary records, as peers and stored files have them: little-endian numbers one after the other, and nothing between
// them. Texts are UTF-8 with their length in front, lists have their count in front. An enum is as wide as its type.
//
// A record says once what it consists of, for both directions:
//
//     struct ClanIcon {
//         int emblemId = 0;
//         std::vector<int> colors;
//
//         static void Transfer(auto& bytes, auto& icon) { bytes(icon.emblemId, icon.colors); }
//     };
//
// Where reading differs from writing, it has two of them: Transfer(ByteWriter&, const ClanIcon&) and
// Transfer(ByteReader&, ClanIcon&). Then ToBytes(icon) and FromBytes<ClanIcon>(bytes) work, and other records contain
// it like a number.

template<class T>
concept ByteNumber = std::same_as<T, bool> || std::same_as<T, std::uint8_t> || std::same_as<T, float> ||
    (std::signed_integral<T> && (sizeof(T) == 4 || sizeof(T) == 8));

static_assert(std::endian::native == std::endian::little);

class ByteWriter {
public:
    template<class... T> void operator()(const T&... values) { (Write(values), ...); }

    template<class T> void Write(const T& value) {
        if constexpr (std::is_enum_v<T>)
            Write(static_cast<std::underlying_type_t<T>>(value));
        else if constexpr (std::convertible_to<const T&, std::string_view>)
            WriteText(value);
        else if constexpr (ByteNumber<T>)
            Append(&value, sizeof value);
        else
            T::Transfer(*this, value);
    }
    template<class T> void Write(const std::vector<T>& list) {
        WriteCount(list.size());
        for (const T& item : list) Write(item);
    }
    void Write(const Color& color) { (*this)(color.r, color.g, color.b, color.a); }
    void Write(const DateTime& time) { Write(time.Ticks()); }
    void WriteCount(std::size_t count) { Write(static_cast<std::int32_t>(count)); }

    Bytes Take() { return std::move(bytes); }

private:
    void WriteText(std::string_view text);
    void Append(const void* data, std::size_t size) {
        const auto* begin = static_cast<const std::uint8_t*>(data);
        bytes.insert(bytes.end(), begin, begin + size);
    }

    Bytes bytes;
};

// Reads what may come from anybody. A record that is cut or claims more than there is ends in a DataError, and gets no
// memory for what it only claims.
class ByteReader {
public:
    explicit ByteReader(std::span<const std::uint8_t> bytes) : bytes(bytes) {}

    template<class... T> void operator()(T&... values) { (Read(values), ...); }

    template<class T> T Read() {
        T value{};
        Read(value);
        return value;
    }
    template<class T> void Read(T& value) {
        if constexpr (std::is_enum_v<T>)
            value = static_cast<T>(Read<std::underlying_type_t<T>>());
        else if constexpr (std::same_as<T, bool>)
            value = Read<std::uint8_t>() != 0;
        else if constexpr (ByteNumber<T>)
            std::memcpy(&value, Take(sizeof value), sizeof value);
        else
            T::Transfer(*this, value);
    }
    template<class T> void Read(std::vector<T>& list) {
        const std::size_t count = ReadCount();
        list.clear();
        list.reserve(std::min(count, Remaining() / sizeof(T)));
        for (std::size_t i = 0; i < count; ++i) list.push_back(Read<T>());
    }
    void Read(std::string& text);  // what is not UTF-8 becomes replacement characters
    void Read(Color& color) { (*this)(color.r, color.g, color.b, color.a); }
    void Read(DateTime& time);
    std::size_t ReadCount();  // of items that take at least a byte each

    std::size_t Remaining() const { return bytes.size(); }

private:
    const std::uint8_t* Take(std::size_t size);

    std::span<const std::uint8_t> bytes;  // what is left
};

template<class... T> Bytes ToBytes(const T&... values) {
    ByteWriter writer;
    writer(values...);
    return writer.Take();
}

// Bytes after the record are ignored.
template<class T> T FromBytes(std::span<const std::uint8_t> bytes) { return ByteReader(bytes).Read<T>(); }

}
