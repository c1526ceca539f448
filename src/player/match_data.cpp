/*
 * Snapshots a participant's profile for a finished match and answers lookups on the match. The
 * constructor copies each value once, so later changes to the profile don't reach the record.
 * Hero, skin and area are kept as ids and looked up in the game database on each call.
 */
#include "player/match_data.h"

#include <algorithm>

#include "match/records/match_replay.h"
#include "player/game_database.h"

namespace quintara::player {

MatchPlayerData::MatchPlayerData(const IPlayerProfile& profile, int seed, match::EMatchResults result)
    : result(result),
      seed(seed) {
    playerName = profile.PlayerName();
    playerTag = profile.PlayerTag();
    playerType = profile.PlayerType();
    clanInfo = profile.ClanInfo();
    characterDefinitionId = profile.CharacterDefinitionId();
    skinId = profile.SkinId();
    characterLevel = profile.CharacterLevel();
    elo = profile.Elo();
    areaId = profile.AreaId();
    deck = profile.Deck();
    emoteDeck = profile.EmoteDeck();
}

const CharacterDefinition* MatchPlayerData::Hero() const {
    return Database().characterDatabase.GetCharacter(characterDefinitionId);
}

const SkinDefinition* MatchPlayerData::Skin() const {
    const CharacterDefinition* const hero = Hero();
    return hero ? hero->GetSkin(skinId, true) : nullptr;
}

const AreaDefinition* MatchPlayerData::Area() const { return Database().GetAreaDefinition(areaId); }

MatchPlayerData* MatchData::GetPlayer(std::string_view tag) {
    const auto found = std::ranges::find(players, tag, &MatchPlayerData::playerTag);
    return found == players.end() ? nullptr : &*found;
}

// Starts with the stored order, null where a player is missing. If the tag is found, the loop
// reassigns the sides: players A and B with target B give (B, A). The pointers lead into
// `players`, so resizing that vector invalidates them.
std::pair<MatchPlayerData*, MatchPlayerData*> MatchData::GetPlayers(std::string_view targetTag) {
    const auto playerAt = [this](std::size_t index) { return index < players.size() ? &players[index] : nullptr; };
    std::pair shown(playerAt(0), playerAt(1));
    // An unknown tag must return here, or the loop would put each player on the right.
    if (targetTag.empty() || !GetPlayer(targetTag)) return shown;
    for (MatchPlayerData& player : players) (player.playerTag == targetTag ? shown.first : shown.second) = &player;
    return shown;
}

bool MatchData::IsVersionSupported() const { return version == app::GameVersion::ReplayVersion(); }
bool MatchData::HasPlayableReplay() const { return replay && replay->IsPlayable(); }

}
