/*
 * Accepts a name only if its length passes and then its characters do too.
 */
#include "meta/profile/player_name_helper.h"

#include "core/common/is_within.h"
#include "engine/unicode.h"
#include "ui/localization/localization_service.h"

namespace quintara::meta {

bool PlayerNameHelper::IsPlayerNameValid(std::string_view name) {
    // A character outside the basic plane counts as two, so two such emoji give a length of 4.
    const auto length = static_cast<int>(engine::Utf16Length(name));
    return core::IsWithin(length, MinPlayerNameLength, MaxPlayerNameLength, true) &&
           !ui::LocalizationService::ContainsUnsupportedChars(name);
}

}
