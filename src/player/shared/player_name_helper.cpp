#include "player/shared/player_name_helper.h"

#include "core/common/is_within.h"
#include "engine/unicode.h"
#include "ui/localization/localization_service.h"

namespace quintara::player {

bool PlayerNameHelper::IsPlayerNameValid(std::string_view name) {
    const auto length = static_cast<int>(engine::Utf16Length(name));
    return core::IsWithin(length, MinPlayerNameLength, MaxPlayerNameLength, true) &&
           !ui::LocalizationService::ContainsUnsupportedChars(name);
}

ui::SharedText SentName(std::string name) {
    std::erase_if(name, [](unsigned char c) { return c < ' '; });
    std::size_t end = 0;
    int units = 0;  // length in UTF-16 code units
    while (end < name.size()) {
        std::size_t next = end + 1;
        while (next < name.size() && (name[next] & 0xC0) == 0x80) ++next;
        units += next - end > 3 ? 2 : 1;
        if (units > PlayerNameHelper::MaxPlayerNameLength) return ui::PlayerText(name.substr(0, end) + "…");
        end = next;
    }
    return ui::PlayerText(name);
}

}
