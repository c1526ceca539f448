#include "player/shared/player_name_helper.h"

#include "core/common/is_within.h"
#include "engine/unicode.h"
#include "ui/localization/localization_service.h"

namespace quintara::player {

bool PlayerNameHelper::IsPlayerNameValid(std::string_view name) {
    const auto length = static_cast<int>(engine::Utf16Length(engine::TidyName(std::string(name))));
    return core::IsWithin(length, MinPlayerNameLength, MaxPlayerNameLength, true) &&
           !ui::LocalizationService::ContainsUnsupportedChars(name);
}

ui::SharedText SentName(std::string name) {
    std::erase_if(name, [](unsigned char c) { return c < ' '; });
    const std::string_view kept = engine::Utf16Start(name, PlayerNameHelper::MaxPlayerNameLength);
    if (kept.size() < name.size()) return ui::PlayerText(std::string(kept) + "…");
    return ui::PlayerText(name);
}

}
