/*
 * Forwards reads and writes to the engine's preferences, and turns stored enum text back into a
 * number. The setters for ints, floats and strings call Save after the change, while
 * SetTextUnsaved and Delete leave that call out.
 */
#include "toolbox/storage/preference_store.h"

#include <algorithm>

#include "engine/preferences.h"
#include "engine/text.h"
#include "engine/world.h"

namespace quintara::toolbox {

using engine::Preferences;
using engine::The;

// Reads a member's name, a number, or several of them as flags: "Sound, Music".
int ILocalStorageReader::ParseEnum(std::string_view text, EnumMembers members) {
    // Parts are combined with a bitwise or: if Sound is 1 and Music is 2, "Sound, Music" gives 3,
    // and so does "1, Music".
    int value = 0;
    for (std::string_view rest = text;;) {
        // Without another comma, find returns npos, which min cuts to the remaining length, so the
        // last part runs to the end.
        const auto comma = std::min(rest.find(','), rest.size());
        std::string_view part = rest.substr(0, comma);
        while (part.starts_with(' ')) part.remove_prefix(1);
        while (part.ends_with(' ')) part.remove_suffix(1);

        // Names are tried before numbers and must match exactly, including upper and lower case.
        const auto member = std::ranges::find(members, part, &EnumMembers::value_type::second);
        const auto number =
            member != members.end() ? std::optional<int>(member->first) : engine::ParseNumber<int>(part);
        if (!number) throw engine::FormatError("There is no enum value '" + std::string(text) + "'");
        value |= *number;
        // The last part has to return here, since there is no comma left for the next line to
        // skip.
        if (comma == rest.size()) return value;
        rest.remove_prefix(comma + 1);
    }
}

bool PreferenceStoreService::HasValue(std::string_view key) const { return The<Preferences>().Has(key); }

std::int32_t PreferenceStoreService::GetInt(std::string_view key, std::int32_t defaultValue) const {
    return The<Preferences>().GetInt(key, defaultValue);
}

float PreferenceStoreService::GetFloat(std::string_view key, float defaultValue) const {
    return The<Preferences>().GetFloat(key, defaultValue);
}

std::string PreferenceStoreService::GetString(std::string_view key, std::string_view defaultValue) const {
    return The<Preferences>().GetString(key, defaultValue);
}

void PreferenceStoreService::SetInt(std::string_view key, std::int32_t value) {
    The<Preferences>().SetInt(key, value);
    The<Preferences>().Save();
}

void PreferenceStoreService::SetFloat(std::string_view key, float value) {
    The<Preferences>().SetFloat(key, value);
    The<Preferences>().Save();
}

void PreferenceStoreService::SetString(std::string_view key, std::string_view value) {
    The<Preferences>().SetString(key, value);
    The<Preferences>().Save();
}

void PreferenceStoreService::Delete(std::string_view key) { The<Preferences>().Delete(key); }

void PreferenceStoreService::SetTextUnsaved(std::string_view key, std::string_view text) {
    The<Preferences>().SetString(key, text);
}

}
