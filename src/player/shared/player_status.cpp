/*
 * Turns a player's status into the localized line that another user reads about him. Statuses
 * without data come through PlainStatusText, and the others build their text from their own
 * fields. Several texts depend on who is reading, so they compare tags with the local user's. The
 * offline text also needs the friend's entry in the local user's list, and the boss texts need the
 * MapProgressService to be registered.
 */
#include "player/shared/player_status.h"

#include <array>

#include "app/context/definition.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/shared/player_name_helper.h"

namespace quintara::player {

using ui::LocalizedText;
using ui::SharedText;

namespace {

// Players with different versions of the game can't see each other's status. The text for "offline" then says who has
// to update.
const char* OfflineKey(std::string_view friendTag) {
    const Friend* const other = LocalUser().GetFriend(friendTag);
    // Without a friend entry there is no version to compare, so the general text about
    // incompatible versions is used.
    if (!other) return "label_friend_status_incompatibleVersion";
    const std::string &version = other->userVersion, &ownVersion = LocalUser().friendObject->userVersion;
    // An unknown version must leave here, before the conversion to a number. Equal versions mean
    // that the player really is offline.
    if (version.empty() || version == ownVersion) return "label_friend_status_offline";
    const bool isOlder = app::GameVersion::ConvertToNumeric(version) < app::GameVersion::ConvertToNumeric(ownVersion);
    return isOlder ? "label_friend_status_updateRequired" : "label_friend_status_newerVersion";
}

using ResultKeys = std::array<const char*, 3>;  // texts for victory, draw and defeat

// `result` comes from another player's game and can have any value.
SharedText ResultText(const ResultKeys& keys, match::EMatchResults result, const SharedText& parameter) {
    // The result's number is the index into the keys, so their order must match the values of the
    // enum. A negative value becomes a huge index here, and the range check below rejects it as
    // well.
    const auto index = static_cast<std::size_t>(result);
    if (index >= keys.size()) return ui::EmptyText();
    return LocalizedText(keys[index], parameter);
}

// Shows the area's position as given by the map service, because the id itself is not the number
// that players see.
SharedText AreaNumber(int areaId) {
    return ui::LocalizedNumber(core::GlobalContext::GetService<MapProgressService>()->GetAreaIndex(areaId));
}

}

SharedText PlainStatusText(EPlayerStatus type, std::string_view friendTag) {
    switch (type) {
        case EPlayerStatus::MENU:
            return LocalizedText("label_friend_status_available");
        case EPlayerStatus::DECKBUILDING:
            return LocalizedText("label_friend_status_deckbuilder");
        case EPlayerStatus::WATCHING_REPLAY:
            return LocalizedText("label_friend_status_replay_name");
        case EPlayerStatus::SKIN_MENU:
            return LocalizedText("label_friend_status_skinmenu_name");
        case EPlayerStatus::KT_PLAY:
            return LocalizedText("label_friend_status_ktPlay_name");
        // Takes OFFLINE, and would also take a type that carries data, so such types need a
        // GetText of their own.
        default:
            return LocalizedText(OfflineKey(friendTag));
    }
}

SharedText PlayerProfilePlayerStatus::GetText(std::string_view friendTag) const {
    // The owner's case is tested first, so a player who looks at his own profile gets this text
    // even if he is the local user.
    if (playerTag.empty() || playerTag == friendTag) return LocalizedText("label_friend_status_playerprofile_own");
    if (playerTag == LocalUser().playerTag) return LocalizedText("label_friend_status_playerprofile_you");
    return LocalizedText("label_friend_status_playerprofile_name", SentName(playerName));
}

SharedText FriendMatchmakingPlayerStatus::GetText(std::string_view) const {
    if (targetPlayerTag.empty()) return LocalizedText("label_friend_status_friendlyfight");
    // Only the challenged player reads about the challenge. If A challenges B, then C sees A as
    // merely available.
    const bool isChallenge = targetPlayerTag == LocalUser().playerTag;
    return LocalizedText(isChallenge ? "label_friend_status_challenge" : "label_friend_status_available");
}

SharedText ClanMatchmakingPlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_clanMatchmaking");
}

SharedText MatchPlayerStatus::GetText(std::string_view) const {
    // The name can be missing, and the other text has a gap for it.
    if (opponentName.empty()) return LocalizedText("label_friend_status_infight_noname");
    return LocalizedText("label_friend_status_infight_name", SentName(opponentName));
}

SharedText BossMatchPlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_bossMatch", AreaNumber(areaId));
}

SharedText MatchResultPlayerStatus::GetText(std::string_view) const {
    constexpr ResultKeys keys{"label_friend_status_matchResult_victory", "label_friend_status_matchResult_draw",
                              "label_friend_status_matchResult_defeat"};
    return ResultText(keys, result, SentName(opponentName));
}

SharedText BossMatchResultPlayerStatus::GetText(std::string_view) const {
    constexpr ResultKeys keys{"label_friend_status_bossMatchResult_victory", "label_friend_status_bossMatchResult_draw",
                              "label_friend_status_bossMatchResult_defeat"};
    return ResultText(keys, result, AreaNumber(areaId));
}

}
