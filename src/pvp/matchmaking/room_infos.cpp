/*
 * Translates a match search into room properties and lobby filters, and reads the properties of a
 * room back. Both sides share the short keys: one player publishes values under them through
 * CreateRoomOptions, and another player's CreateSqlQuery compares its own values with them, so the
 * meaning of a key must change in both places together. WriteRoomProperties adds the connection
 * data for each kind of room. The base class keeps the time limit, which the arena filter uses to
 * widen its rating range.
 */
#include "pvp/matchmaking/room_infos.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "backend/connection_info.h"
#include "backend/links.h"
#include "backend/shared/room_events.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "match/modes/match_modules.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/match_categories.h"

namespace quintara::pvp {

namespace {

// Limits the length of the host list in one filter; later attempts cover the remaining friends.
constexpr int friendsPerQuery = 10;
constexpr float skillRangeFactor = 1.2f;
constexpr float likePowerRange = 0.5f;

double SearchTimeNow() { return engine::The<engine::Clock>().GameTime(); }
int NearestInt(float value) { return static_cast<int>(std::nearbyint(value)); }

// Tags and ids may come from other players. Doubling their quotes prevents them from changing the filter.
std::string QuoteForFilter(std::string_view text) {
    std::string quoted = "'";
    // A tag such as a'b becomes 'a''b', which the filter reads as a single text.
    for (const char letter : text) quoted.append(letter == '\'' ? 2 : 1, letter);
    return quoted + "'";
}

// Writes the properties that the plugin of every room needs.
template<class... P> sdk::Properties WriteRoomProperties(int gameModeId, bool forceUpdate, P&... wrappers) {
    const auto connection = core::GlobalContext::GetModel<backend::AwsConnectionInfo>();
    const backend::AwsServiceInfo* const service = connection->GetServiceInfo("match");
    // The endpoint is one of the properties, so no room can be described without this service.
    // CreateProperties and CreateRoomOptions can therefore throw.
    if (!service) throw engine::Error("The backend has no service 'match'");
    // These entries are written on every call, even if forceUpdate is false; only the wrappers can
    // leave out unchanged values. The game mode is written here under the plugin's key, and again
    // by its wrapper under the short key that filters compare.
    sdk::Properties properties{{"stage", connection->stage},
                               {"url", service->endpoint},
                               {"apiKey", service->apiKey},
                               {"version", engine::The<engine::Application>().Version()},
                               {backend::RoomKeys::gameModeId, gameModeId}};
    (wrappers.ApplyToProperties(properties, forceUpdate), ...);
    return properties;
}

template<class... P> void ReadRoomProperties(const sdk::Properties& properties, P&... wrappers) {
    (wrappers.ParseFromProperties(properties), ...);
}

}

// Calling this again restarts the measurement, so the elapsed share returns to 0.
void AbstractRoomInfo::SetMatchmakingTimeLeft(float seconds) {
    matchmakingStartTime = SearchTimeNow();
    matchmakingTimeOut = matchmakingStartTime + seconds;
}

float AbstractRoomInfo::GetMatchmakingTimeLeft() const {
    // The largest float lets callers compare the result as usual, without a special case for an
    // unlimited search.
    if (matchmakingTimeOut < 0) return std::numeric_limits<float>::max();
    return static_cast<float>(matchmakingTimeOut - SearchTimeNow());
}

float AbstractRoomInfo::GetMatchmakingTimeLerp() const {
    if (matchmakingTimeOut < 0) return 0;
    // Must come before the division: with a limit of 0 seconds, start and end are equal, and this
    // returns 1 instead of dividing by zero. A limit of 30 seconds set at time 100 gives 0.5 at
    // 115.
    if (SearchTimeNow() >= matchmakingTimeOut) return 1;
    return static_cast<float>((SearchTimeNow() - matchmakingStartTime) / (matchmakingTimeOut - matchmakingStartTime));
}

ArenaMatchRoomInfo::ArenaMatchRoomInfo(const match::GameMode& gameMode) : matchType(gameMode.MatchType()) {
    if (const auto* const settings = gameMode.GetGameModule<match::IMatchSettingsModule>()) {
        requiredPlayerCount.UpdateValue(static_cast<std::uint8_t>(settings->RequiredPlayerCount()));
    } else {
        core::Logger<ArenaMatchRoomInfo>().LogError(
            "No PlayerSystemModule in GameMode, setting required Player Count to 2");
    }
    gameModeId.UpdateValue(gameMode.Id());
}

// The areas, power, skill and rank are not read, so they keep the local values that CreateSqlQuery
// compares with other rooms.
void ArenaMatchRoomInfo::UpdateProperties(const sdk::Properties& properties) {
    ReadRoomProperties(properties, spectatorsAllowed, elo, requiredPlayerCount, seed, gameModeId);
}

sdk::Properties ArenaMatchRoomInfo::CreateProperties(bool forceUpdate) {
    sdk::Properties properties =
        WriteRoomProperties(gameModeId, forceUpdate, seed, elo, gameModeId, requiredPlayerCount, spectatorsAllowed,
                            characterAreaIndex, areaIndex, powerLevel, skillElo, heroRank);
    // Replaces the general stage from WriteRoomProperties with that of the match service. The
    // pointer needs no check, because WriteRoomProperties has already thrown if the service is
    // missing.
    properties["stage"] = core::GlobalContext::GetModel<backend::AwsConnectionInfo>()->GetServiceInfo("match")->stage;
    properties[backend::RoomKeys::matchType] = std::string(engine::EnumName(matchType));
    return properties;
}

// A new room has no properties yet, so all are forced, even those that still have their defaults.
// The lobby keys must include every key in the filter, because Photon shows the lobby only the
// listed properties.
sdk::RoomOptions ArenaMatchRoomInfo::CreateRoomOptions() {
    return {.maxPlayers = requiredPlayerCount,
            .playerTtl = playerLifeTime,
            .properties = CreateProperties(true),
            .lobbyKeys = {"C3", "C1", "C0", "C2", "C5", "C4", "C6", "C7", "C8"}};
}

// The areas are compared crosswise, C4 with the own area and C5 with the own hero's first area, so
// that each hero is available in the other player's area. Of skill and power, only one must be
// close: a distant skill is accepted if the power differs by at most 0.5.
std::string ArenaMatchRoomInfo::CreateSqlQuery(int) const {
    const player::User& user = player::LocalUser();
    const player::MatchCategoryDatabase& categories = *player::Database().matchCategoryDatabase;
    const player::MatchCategoryDefinition& category = categories.GetMatchCategory(user.ActiveHero().elo);
    const player::MatchCategoryDefinition& skill = categories.GetMatchCategory(user.ActiveHero().skillElo);
    const float tolerance = LocalMatchmakingDefinition().levelTolerance;
    // With a minimum of 100 and a full range of 300, this gives 100 at the start, 200 at half the
    // time and 300 at the end. Without a time limit it stays at the minimum.
    const auto widened = [&](int fullRange) {
        const auto growth = static_cast<float>(fullRange - category.minEloRange);
        return category.minEloRange + NearestInt(GetMatchmakingTimeLerp() * growth);
    };
    // Unlike the rating range, this one doesn't grow with time. A range of 50 becomes 60.
    const auto skillRange = [](int range) { return NearestInt(skillRangeFactor * static_cast<float>(range)); };
    // Uses 64 bits because elo is INT_MIN until it is set, and subtracting a range from that would
    // overflow an int.
    const std::int64_t ownElo = elo, ownSkill = skillElo;
    // With a power of 10, a higher ranked opponent may have at most 10.5 and a lower ranked one at
    // least 9.5. With equal ranks, the last clause excludes nobody.
    const float power = powerLevel;

    // The last clause excludes opponents who are both higher ranked and stronger, or both lower ranked and weaker.
    return engine::Format(
        "C1 == {0} AND C0 >= {1} AND C0 <= {2} AND C4 <= {3} AND C5 >= {4} AND C6 >= {5} AND C6 <= {6} AND "
        "( ( C7 >= {7} AND C7 <= {8} ) OR ( C6 >= {9} AND C6 <= {10} ) ) AND "
        "( ({11} <= C8 AND {10} >= C6) OR ({11} >= C8 AND {9} <= C6) ) ",
        gameModeId.Value(), ownElo - widened(category.negativeEloRange), ownElo + widened(category.positiveEloRange),
        areaIndex.Value(), characterAreaIndex.Value(), power - tolerance, power + tolerance,
        ownSkill - skillRange(skill.negativeEloRange), ownSkill + skillRange(skill.positiveEloRange),
        power - likePowerRange, power + likePowerRange, category.ranking);
}

sdk::Properties ArenaMatchRoomInfo::CreateExpectedProperties() {
    sdk::Properties properties;
    elo.ApplyToProperties(properties, true);
    return properties;
}

bool ArenaMatchRoomInfo::ApplyToPhoton() {
    sdk::IRoomClient& client = backend::GetRoomClient();
    // Clients other than the master stop at the first condition and don't build any properties.
    return client.IsMasterClient() && client.SetRoomProperties(CreateProperties(false));
}

void ArenaMatchRoomInfo::UpdateFromPhoton() {
    if (const sdk::Room* const room = backend::GetRoomClient().CurrentRoom()) UpdateProperties(room->properties);
}

// Only a single listed friend is challenged by tag. The initializers read the parameter `friends`,
// not the member, and it is moved last because the member is declared last; declaring it earlier
// would leave challengedTag with a moved-from list.
FriendlyMatchRoomInfo::FriendlyMatchRoomInfo(const match::GameMode& gameMode, std::string ownTag,
                                             std::vector<std::string> friends)
    : gameModeId("C0", gameMode.Id()),
      hostTag("C1", std::move(ownTag)),
      challengedTag("C2", friends.size() == 1 ? friends.front() : ""),
      friends(std::move(friends)) {}

void FriendlyMatchRoomInfo::UpdateProperties(const sdk::Properties& properties) {
    ReadRoomProperties(properties, gameModeId, hostTag, challengedTag);
}

sdk::Properties FriendlyMatchRoomInfo::CreateProperties(bool forceUpdate) {
    return WriteRoomProperties(gameModeId, forceUpdate, gameModeId, hostTag, challengedTag);
}

// The times are in milliseconds: a disconnected player's seat is kept for 3 seconds and an empty
// room for 10.
sdk::RoomOptions FriendlyMatchRoomInfo::CreateRoomOptions() {
    return {.playerTtl = 3000,
            .emptyRoomTtl = 10000,
            .plugins = {backend::RoomPlugins::friendMatch},
            .properties = CreateProperties(true),
            .lobbyKeys = {"C0", "C1", "C2"}};
}

std::string FriendlyMatchRoomInfo::CreateSqlQuery(int attempt) const {
    std::vector<std::string> tags = friends;
    if (tags.empty()) {
        for (const auto& other : player::LocalUser().friends.Value()) tags.push_back(other->Tag());
    }
    // With fewer than ten tags, each attempt covers all of them once.
    const std::size_t count = std::min<std::size_t>(tags.size(), friendsPerQuery);
    std::string hosts;
    for (std::size_t i = 0; i < count; ++i) {
        // Wraps around the list: with 25 tags, attempt 1 takes indexes 10 to 19, attempt 2 takes
        // 20 to 24 and 0 to 4, and attempt 3 takes 5 to 14. Without tags the loop doesn't run, so
        // there is no modulo by zero.
        const std::string& tag = tags[(attempt * count + i) % tags.size()];
        if (tag != hostTag.Value()) hosts += (hosts.empty() ? "" : ", ") + QuoteForFilter(tag);
    }
    // The C2 clause leaves out a listed friend's room if it challenges somebody else.
    return engine::Format("C0 = {0} AND C1 IN ({1}) AND (C2 = '' OR C2 = {2})", gameModeId.Value(), hosts,
                          QuoteForFilter(hostTag.Value()));
}

ClanTrainingMatchRoomInfo::ClanTrainingMatchRoomInfo(const match::GameMode& gameMode, std::string clanTag)
    : gameModeId("C0", gameMode.Id()),
      clanTag("C1", std::move(clanTag)) {}

void ClanTrainingMatchRoomInfo::UpdateProperties(const sdk::Properties& properties) {
    ReadRoomProperties(properties, gameModeId, clanTag);
}

sdk::Properties ClanTrainingMatchRoomInfo::CreateProperties(bool forceUpdate) {
    return WriteRoomProperties(gameModeId, forceUpdate, gameModeId, clanTag);
}

sdk::RoomOptions ClanTrainingMatchRoomInfo::CreateRoomOptions() {
    return {.playerTtl = 3000,
            .emptyRoomTtl = 10000,
            .plugins = {backend::RoomPlugins::clanMatch},
            .properties = CreateProperties(true),
            .lobbyKeys = {"C0", "C1"}};
}

// Any member's room for this mode fits, and each attempt uses the same filter.
std::string ClanTrainingMatchRoomInfo::CreateSqlQuery(int) const {
    return engine::Format("C0 = {0} AND C1 = {1}", gameModeId.Value(), QuoteForFilter(clanTag.Value()));
}

// Both limits start at the player's own level, so only equal levels fit until they are widened.
// Widen them before CreateRoomOptions, which copies them into the new room.
GameEventPvpRoomInfo::GameEventPvpRoomInfo(const match::GameMode& gameMode, std::string eventId, int level,
                                           std::string clanTag)
    : eventId("C0", std::move(eventId)),
      gameModeId("C1", gameMode.Id()),
      eventLevel("C2", level),
      minEventLevel("C3", level),
      maxEventLevel("C4", level),
      clanTag("C5", std::move(clanTag)),
      matchType(gameMode.MatchType()) {}

void GameEventPvpRoomInfo::UpdateProperties(const sdk::Properties& properties) {
    ReadRoomProperties(properties, eventId, gameModeId, eventLevel, minEventLevel, maxEventLevel, clanTag);
}

sdk::Properties GameEventPvpRoomInfo::CreateProperties(bool forceUpdate) {
    sdk::Properties properties = WriteRoomProperties(gameModeId, forceUpdate, eventId, gameModeId, eventLevel,
                                                     minEventLevel, maxEventLevel, clanTag);
    properties[backend::RoomKeys::matchType] = std::string(engine::EnumName(matchType));
    return properties;
}

sdk::RoomOptions GameEventPvpRoomInfo::CreateRoomOptions() {
    return {
        .playerTtl = 60000, .properties = CreateProperties(true), .lobbyKeys = {"C0", "C1", "C2", "C3", "C4", "C5"}};
}

// With level 5 and limits 4 to 6, a room of level 6 with limits 5 to 7 fits. One with limits 6 to
// 8 doesn't, because it excludes level 5.
std::string GameEventPvpRoomInfo::CreateSqlQuery(int) const {
    return engine::Format(
        "C0 == {0} AND C1 == {1} AND C2 >= {2} AND C2 <= {3} AND C3 <= {4} AND C4 >= {4} AND (C5 == '' OR C5 != {5})",
        QuoteForFilter(eventId.Value()), gameModeId.Value(), minEventLevel.Value(), maxEventLevel.Value(),
        eventLevel.Value(), QuoteForFilter(clanTag.Value()));
}

// Throws instead of returning null, so the arena filter can read the tolerance without a check.
const player::MatchmakingDefinition& LocalMatchmakingDefinition() {
    const auto* const area = player::Database().GetAreaDefinition(player::LocalUser().areaDefinitionId.Value());
    if (!area || !area->matchmaking) throw engine::Error("The player's area has no matchmaking definition");
    return *area->matchmaking;
}

}
