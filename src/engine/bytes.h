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

// Binary records for peers and stored files: little-endian numbers without padding. Texts are UTF-8 and have their
// length in front, lists their count. An enum has the size of its underlying type.
//
// A record lists its fields once, for reading and writing:
//
//     struct ClanIcon {
//         int emblemId = 0;
//         std::vector<int> colors;
//
//         static void Transfer(auto& bytes, auto& icon) { bytes(icon.emblemId, icon.colors); }
//     };
//
// If reading and writing differ, the record has two functions: Transfer(ByteWriter&, const ClanIcon&) and
// Transfer(ByteReader&, ClanIcon&). Then ToBytes(icon) and FromBytes<ClanIcon>(bytes) work, and other records can
// contain it like a number.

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

// Reads data that may be malicious. A record that is truncated or claims a size beyond its data causes a DataError, and
// no memory is allocated for the claimed size.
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
    void Read(std::string& text);  // invalid UTF-8 becomes replacement characters
    void Read(Color& color) { (*this)(color.r, color.g, color.b, color.a); }
    void Read(DateTime& time);
    std::size_t ReadCount();  // for items of at least one byte each: throws if the data is too short for them

    std::size_t Remaining() const { return bytes.size(); }

private:
    const std::uint8_t* Take(std::size_t size);

    std::span<const std::uint8_t> bytes;  // the bytes that have not been read yet
};

template<class... T> Bytes ToBytes(const T&... values) {
    ByteWriter writer;
    writer(values...);
    return writer.Take();
}

// Bytes after the record are ignored.
template<class T> T FromBytes(std::span<const std::uint8_t> bytes) { return ByteReader(bytes).Read<T>(); }

}
