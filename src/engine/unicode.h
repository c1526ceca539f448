#pragma once

#include <cstddef>
#include <string_view>

namespace quintara::engine {

// The length of a UTF-8 text in 16-bit units, in which the limits of names and messages are given.
constexpr std::size_t Utf16Length(std::string_view text) {
    std::size_t length = 0;
    for (const unsigned char byte : text) length += ((byte & 0xC0) != 0x80) + (byte >= 0xF0);
    return length;
}

// The longest beginning of the text that has at most this length. It cuts no character in two.
constexpr std::string_view Utf16Start(std::string_view text, std::size_t length) {
    std::size_t end = 0;
    while (end < text.size() && Utf16Length(text.substr(0, end + 1)) <= length) ++end;
    return text.substr(0, end);
}

}
