#pragma once

#include <algorithm>
#include <cstddef>
#include <string>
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

// A typed name without spaces at its ends, and with single spaces between its words. Phones add spaces while one types.
inline std::string TidyName(std::string name) {
    const auto areSpaces = [](char a, char b) { return a == ' ' && b == ' '; };
    name.erase(std::unique(name.begin(), name.end(), areSpaces), name.end());
    if (name.starts_with(' ')) name.erase(0, 1);
    if (name.ends_with(' ')) name.pop_back();
    return name;
}

// False if the text consists of spaces and invisible marks only.
bool HasVisibleCharacter(std::string_view text);

std::string ToLower(std::string_view text);  // for all alphabets

}
