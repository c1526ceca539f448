/*
 * Builds players, heroes, matches and a clan for tests that need filled screens but no matching
 * data on the server. The functions that set up the user, the heroes and the clan mate write to
 * the global local player, so their effects outlast the call. SampleClanMate rests on the others:
 * it sets up the local user first, then fills the mate and joins both in one clan. Names, areas
 * and heroes rely on a loaded game database.
 */
#pragma once

#include "backend/shared/clan_records.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "player/player_profile.h"
#include "player/shared/clan.h"
#include "player/shared/player_stat.h"

// Players for the tests of screens.
namespace quintara::meta {

// The first achievements are one that runs, one to collect and one that is completed.
inline void FillSampleProfile(player::PublicProfile& profile, player::PlayerScore& score, const std::string& tag,
                              const std::string& name) {
    // Profile and score carry the same tag, which is also what links a player to an entry in the
    // clan's member list.
    profile.tag = score.tag = tag;
    profile.createdAtTimestamp = 1'767'000'000'000;
    profile.GetStat(player::EPlayerStatTypes::MatchWon)->Update(212, 2);
    // The 212 matches won and 1168 lost add up to these 1380, so change the three together.
    profile.GetStat(player::EPlayerStatTypes::MatchPlayed)->Update(1380, 1);
    profile.GetStat(player::EPlayerStatTypes::AreaUnlocked)->Update(5, 9);
    profile.GetStat(player::EPlayerStatTypes::MatchLost)->Update(1168, 0);
    score.name.SetValue(name);
    score.score.SetValue(12480);
    score.heroDefinitionId = player::Database().userSetup->startHero->Id();
}

inline void MakeSampleUser() {
    player::User& user = player::LocalUser();
    user.playerTag = "OWN12345";
    FillSampleProfile(*user.publicProfile, *user.Score(), user.playerTag, "Morgana");
    user.eventPassLifetime.SetSecondsLeft(12 * 24 * 3600);
}

// All heroes that can be played, each a level higher than the one before.
inline const std::vector<std::shared_ptr<player::Hero>>& MakeSampleHeroes() {
    player::HeroStorage& storage = player::LocalUser().heroStorage;
    // The level rises only for heroes that are added, so characters skipped as NPCs leave no gap:
    // 4, 5, 6 and so on.
    int level = 4;
    for (const player::CharacterDefinition* character : player::Database().characterDatabase.characters) {
        if (character->isNpc) continue;
        const auto hero = std::make_shared<player::Hero>(std::to_string(character->Id()), character);
        hero->level = level++;
        storage.AddHero(hero);
    }
    // The list belongs to the local user's storage, so the reference is good only as long as that
    // storage is.
    return storage.GetHeroes();
}

inline std::shared_ptr<player::MatchData> SampleMatch(const std::string& id, match::EMatchResults result = {}) {
    const auto match = std::make_shared<player::MatchData>();
    match->id = id;
    match->startTimeUTC = engine::The<engine::Clock>().UtcNow() - engine::TimeSpan::FromDays(1);
    for (const char* name : {"Willowmere the Unpronounceable", "Morgana"}) {
        player::MatchPlayerData& seat = match->players.emplace_back();
        seat.playerName = name;
        // The seat is already in the list, so the size is 1 and then 2: the players get the
        // characters at index 1 and 2, and at() throws if there are fewer than three.
        seat.characterDefinitionId = player::Database().characterDatabase.characters.at(match->players.size())->Id();
        seat.characterLevel = 12;
        // Both seats get the same result, so it reads the same whichever player the screen looks
        // at.
        seat.result = result;
    }
    return match;
}

// A player with the longest name, in a clan that the local player leads.
inline player::PublicPlayerProfile SampleClanMate(int memberLevel = 1) {
    // Has to come first, because the member list below needs the local player's tag.
    MakeSampleUser();
    player::PublicPlayerProfile mate{std::make_shared<player::PublicProfile>(false),
                                     std::make_shared<player::PlayerScore>("Mate"),
                                     player::PlayerClanInfo{"Order of the Ember", memberLevel}};
    FillSampleProfile(*mate.publicProfile, *mate.score, "MATE6789", "Willowmere the Unpronounceable");
    using enum match::EMatchResults;
    mate.publicProfile->matches = {SampleMatch("a", Victory), SampleMatch("b", Defeat), SampleMatch("c", Draw)};

    std::vector<backend::BackendClanMember> members(2);
    members[0].tag = player::LocalUser().playerTag;
    members[0].level = 3;
    members[1].tag = mate.score->tag;
    // The level is given twice, here and in the mate's clan info above, and both must agree.
    members[1].level = memberLevel;
    player::LocalUser().clan = std::make_shared<player::Clan>();
    player::LocalUser().clan->memberStorage.UpdateMembers(members);
    return mate;
}

}
