/*
 * Checks names that a player may choose, and prepares names received from other games for display.
 * The two paths are separate: SentName shortens and strips a name but doesn't run the validity
 * checks.
 */
#include "player/shared/player_name_helper.h"

#include <algorithm>
#include <boost/nowide/utf/convert.hpp>
#include <utility>

#include "core/common/is_within.h"
#include "engine/unicode.h"
#include "ui/localization/localization_service.h"

namespace quintara::player {

// All texts are drawn from left to right, which would reverse these scripts.
static bool HasRightToLeftScript(std::string_view name) {
    // Both ends of each block belong to it.
    constexpr std::pair<char32_t, char32_t> blocks[] = {
        {0x590, 0x8ff},     {0xfb1d, 0xfdff},   {0xfe70, 0xfeff},  // Hebrew, Arabic and their neighbours
        {0x10800, 0x10fff}, {0x1e800, 0x1efff},                    // rarer ones
        {0x200c, 0x200f},   {0x202a, 0x202e},                      // invisible joiners and marks of direction
    };
    // The blocks hold whole code points, so the UTF-8 bytes must be decoded before the comparison.
    const auto characters = boost::nowide::utf::convert_string<char32_t>(name.data(), name.data() + name.size());
    return std::ranges::any_of(characters, [&](char32_t c) {
        return std::ranges::any_of(
            blocks, [c](const auto& block) { return core::IsWithin(c, block.first, block.second, true); });
    });
}

// A character outside the basic plane, such as most emoji, counts as two units, so two of them
// reach the minimum of 3.
bool PlayerNameHelper::HasValidLength(std::string_view name) {
    const auto length = static_cast<int>(engine::Utf16Length(engine::TidyName(std::string(name))));
    return core::IsWithin(length, MinPlayerNameLength, MaxPlayerNameLength, true);
}

// Only the length is measured on the tidied name; the other checks see the name as given.
bool PlayerNameHelper::IsPlayerNameValid(std::string_view name) {
    return HasValidLength(name) && engine::HasVisibleCharacter(name) &&
           !ui::LocalizationService::ContainsUnsupportedChars(name) && !HasRightToLeftScript(name);
}

ui::SharedText SentName(std::string name) {
    // Without unsigned char, bytes of multi-byte characters could be negative and be erased as
    // well. Erasing comes before the cut, so control characters don't use up the length.
    std::erase_if(name, [](unsigned char c) { return c < ' '; });
    const std::string_view kept = engine::Utf16Start(name, PlayerNameHelper::MaxPlayerNameLength);
    // The ellipsis is added to the kept part, so a cut name can be one unit longer than the
    // maximum.
    if (kept.size() < name.size()) return ui::PlayerText(std::string(kept) + "…");
    return ui::PlayerText(name);
}

}
