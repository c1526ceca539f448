/*
 * Converts bytes to and from Base64 and holds the parts of the record format that need no
 * template: texts, times, list counts and the bounds check. Reading goes through Take, which moves
 * the reader's view forward, so fields must be read in the order in which they were written. Bad
 * Base64 ends in a FormatError, a bad record in a DataError.
 */
#include "engine/bytes.h"

#include <openssl/evp.h>

#include <boost/nowide/utf/convert.hpp>

#include "engine/text.h"

namespace quintara::engine {

std::string ToBase64(std::span<const std::uint8_t> bytes) {
    // Each started group of three bytes becomes four characters: 4 bytes give (4 + 2) / 3 * 4 = 8.
    // The encoder also writes a zero behind them, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<std::uint8_t*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    return text;
}

// Checks the padding itself, because the library's decoder accepts "=" as a digit.
Bytes FromBase64(std::string_view text) {
    constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    const auto digits = text.substr(0, text.find('='));
    const auto padding = text.substr(digits.size());
    if (text.size() % 4 != 0 || (padding != "" && padding != "=" && padding != "==")) {
        throw FormatError("A Base64 text has a wrong length or padding");
    }
    Bytes bytes;
    bytes.reserve(digits.size() * 3 / 4);
    std::uint32_t bits = 0;
    int unused = 0;
    for (const char digit : digits) {
        const auto value = alphabet.find(digit);
        if (value == alphabet.npos) throw FormatError("A Base64 text has a character that is none of its digits");
        // Old bits fall out at the top, which is harmless because just the lowest `unused` bits
        // are still needed. After two digits, 12 bits are there: the upper 8 become a byte and 4
        // remain.
        bits = bits << 6 | static_cast<std::uint32_t>(value);
        unused += 6;
        if (unused < 8) continue;
        unused -= 8;
        bytes.push_back(static_cast<std::uint8_t>(bits >> unused));
    }
    return bytes;
}

void ByteWriter::WriteText(std::string_view text) {
    std::size_t length = text.size();
    // Seven bits per byte, lowest first, with the high bit set while more follow: 300 becomes AC
    // 02.
    for (; length > 0x7F; length >>= 7) bytes.push_back(static_cast<std::uint8_t>(length | 0x80));
    bytes.push_back(static_cast<std::uint8_t>(length));
    Append(text.data(), text.size());
}

void ByteReader::Read(std::string& text) {
    std::uint64_t length = 0;
    for (int shift = 0;; shift += 7) {
        // Five groups are the limit, at shifts 0 to 28.
        if (shift > 28) throw DataError("A text in a binary record has a broken length");
        const auto group = Read<std::uint8_t>();
        length |= std::uint64_t(group & 0x7F) << shift;
        if (group < 0x80) break;
    }
    // Take checks the length before the string is built.
    const auto* begin = reinterpret_cast<const char*>(Take(length));
    text = boost::nowide::utf::convert_string<char>(begin, begin + length);
}

void ByteReader::Read(DateTime& time) {
    constexpr auto afterLast = 3'155'378'976'000'000'000;  // the start of the year 10000
    const auto ticks = Read<std::int64_t>();
    if (ticks < 0 || ticks >= afterLast) throw DataError("A time in a binary record is out of range");
    time = DateTime(ticks);
}

std::size_t ByteReader::ReadCount() {
    const auto count = Read<std::int32_t>();
    // The sign is tested first, since a negative count would turn into a huge size.
    if (count < 0 || static_cast<std::size_t>(count) > Remaining()) {
        throw DataError("A list in a binary record claims more items than there are bytes");
    }
    return static_cast<std::size_t>(count);
}

const std::uint8_t* ByteReader::Take(std::size_t size) {
    if (size > bytes.size()) throw DataError("A binary record ends too early");
    const auto* taken = bytes.data();
    bytes = bytes.subspan(size);
    return taken;
}

}
