#include "engine/unicode.h"

#include <boost/nowide/utf/convert.hpp>
#include <clocale>
#include <cwctype>
#include <utility>

namespace quintara::engine {

static bool IsBlank(char32_t c) {
    constexpr std::pair<char32_t, char32_t> blanks[] = {
        {0, ' '},         {0x7f, 0xa0},     {0xad, 0xad},     {0x34f, 0x34f},   {0x115f, 0x1160},  {0x180b, 0x180f},
        {0x2000, 0x200f}, {0x2028, 0x202f}, {0x205f, 0x206f}, {0x2800, 0x2800}, {0x3000, 0x3000},  {0x3164, 0x3164},
        {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}, {0xfff0, 0xfffc}, {0xe0000, 0xe0fff}};
    return std::ranges::any_of(blanks, [c](const auto& range) { return c >= range.first && c <= range.second; });
}

bool HasVisibleCharacter(std::string_view text) {
    const auto characters = boost::nowide::utf::convert_string<char32_t>(text.data(), text.data() + text.size());
    return !std::ranges::all_of(characters, IsBlank);
}

// The locale "C", in which programs start, knows only the letters A to Z. Every Debian system also has "C.UTF-8".
std::string ToLower(std::string_view text) {
    static const locale_t allAlphabets = [] {
        const locale_t found = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
        return found ? found : newlocale(LC_CTYPE_MASK, "C", nullptr);
    }();
    auto characters = boost::nowide::utf::convert_string<wchar_t>(text.data(), text.data() + text.size());
    for (wchar_t& c : characters) c = static_cast<wchar_t>(towlower_l(static_cast<wint_t>(c), allAlphabets));
    return boost::nowide::utf::convert_string<char>(characters.data(), characters.data() + characters.size());
}

}
