/*
 * Supplies matchmaking with the local player's name and rating, and gathers the values that
 * describe a new room for a ranked match. Everything is read from the game state at the time of
 * the call, so a room info does not follow later changes of hero or area.
 */
#include "pvp/matchmaking/matchmaking_service.h"

#include "app/services/random_generator.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "pvp/matchmaking/room_infos.h"

namespace quintara::pvp {

std::string MatchmakingService::GetPlayerName() const { return player::LocalUser().PlayerName(); }
int MatchmakingService::GetLocalPlayerElo() const { return player::LocalUser().ActiveHero().elo; }

std::shared_ptr<ArenaMatchRoomInfo> MatchmakingService::CreateRoomInfo(const match::GameMode& gameMode) const {
    const player::User& user = player::LocalUser();
    const player::Hero& hero = user.ActiveHero();
    const player::GameDatabase& database = player::Database();
    const auto* const area = database.GetAreaDefinition(user.areaDefinitionId.Value());
    // Checked before the info is created, because the area's index is one of its values.
    if (!area) throw engine::Error("The player is in no area");

    auto info = std::make_shared<ArenaMatchRoomInfo>(gameMode);
    // Each call generates a new seed, so two infos for the same hero differ.
    info->seed.UpdateValue(core::GlobalContext::GetService<app::RandomGenerator>()->GenerateSeed());
    info->playerLifeTime = 1000;
    info->elo.UpdateValue(hero.elo);
    info->skillElo.UpdateValue(hero.skillElo);
    info->areaIndex.UpdateValue(area->areaIndex);
    // Depends on the hero's character, whereas the index above comes from the area the player is
    // in.
    info->characterAreaIndex.UpdateValue(database.GetCharacterAreaIndex(hero.Definition().Id()));
    info->powerLevel.UpdateValue(user.PowerLevel());
    info->heroRank.UpdateValue(hero.Rank());
    return info;
}

void MatchmakingConfig::Bind(core::ContextBinder& binder) {
    binder.BindService(std::make_shared<MatchmakingService>());
}

}
