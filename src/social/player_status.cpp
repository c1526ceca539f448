/*
 * Picks the label that describes what a friend is doing. Statuses with an `Instance` method hand
 * out one shared object, while those for profiles, matchmaking and match results choose or fill
 * their text from what they hold. GetText receives the friend's tag, which matters only where the
 * label depends on whose profile is open.
 */
#include "social/player_status.h"

#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::social {

using ui::LocalizedText;

SharedStatus OfflinePlayerStatus::Instance() {
    // Created on the first call and kept until the program ends, so later calls allocate nothing.
    static const SharedStatus instance = std::make_shared<OfflinePlayerStatus>();
    return instance;
}
ui::SharedText OfflinePlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_offline");
}

SharedStatus MenuPlayerStatus::Instance() {
    static const SharedStatus instance = std::make_shared<MenuPlayerStatus>();
    return instance;
}
ui::SharedText MenuPlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_available");
}

SharedStatus DeckbuildingPlayerStatus::Instance() {
    static const SharedStatus instance = std::make_shared<DeckbuildingPlayerStatus>();
    return instance;
}
ui::SharedText DeckbuildingPlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_deckbuilder");
}

ui::SharedText PlayerProfilePlayerStatus::GetText(std::string_view friendTag) const {
    // The order matters: an empty tag counts as the friend's own profile, and only then is the tag
    // compared with the local player. If friend AB12 views AB12, the label is "own"; if he views
    // the local player, it is "you"; any other profile is shown by name.
    if (playerTag.empty() || playerTag == friendTag) return LocalizedText("label_friend_status_playerprofile_own");
    if (playerTag == player::LocalUser().playerTag) return LocalizedText("label_friend_status_playerprofile_you");
    return LocalizedText("label_friend_status_playerprofile_name", ui::PlayerText(playerName));
}

SharedStatus SkinMenuPlayerStatus::Instance() {
    static const SharedStatus instance = std::make_shared<SkinMenuPlayerStatus>();
    return instance;
}
ui::SharedText SkinMenuPlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_skinmenu_name");
}

ui::SharedText FriendMatchmakingPlayerStatus::GetText(std::string_view) const {
    if (targetPlayerTag.empty()) return LocalizedText("label_friend_status_friendlyfight");
    const bool isChallenge = targetPlayerTag == player::LocalUser().playerTag;
    // A friend who waits for somebody else gets the same label as one in the menu. Only the player
    // who is the target sees a challenge.
    return LocalizedText(isChallenge ? "label_friend_status_challenge" : "label_friend_status_available");
}

ui::SharedText ClanMatchmakingPlayerStatus::GetText(std::string_view) const {
    return LocalizedText("label_friend_status_clanMatchmaking");
}

ui::SharedText MatchResultPlayerStatus::GetText(std::string_view) const {
    using enum match::EMatchResults;
    // Any result other than a victory or a draw is shown as a defeat.
    return LocalizedText(result == Victory ? "label_friend_status_matchResult_victory"
                         : result == Draw  ? "label_friend_status_matchResult_draw"
                                           : "label_friend_status_matchResult_defeat",
                         ui::PlayerText(opponentName));
}

ui::SharedText BossMatchResultPlayerStatus::GetText(std::string_view) const {
    using enum match::EMatchResults;
    const player::AreaDefinition* const area = player::Database().GetAreaDefinition(areaId);
    // Area numbers start at 1 for players but at 0 in the data, so index 4 is shown as 5. An area
    // that the database does not know is shown as 1.
    return LocalizedText(result == Victory ? "label_friend_status_bossMatchResult_victory"
                         : result == Draw  ? "label_friend_status_bossMatchResult_draw"
                                           : "label_friend_status_bossMatchResult_defeat",
                         ui::LocalizedNumber(area ? area->areaIndex + 1 : 1));
}

}
