/*
 * Copies the user's progress, currencies, slots, stats and active hero into plain values. Later
 * changes to the user do not reach the copy, so an earlier and a later state can be compared.
 */
#include "meta/world/profile_snapshot.h"

#include <algorithm>

#include "meta/menu/player_stat.h"
#include "player/area_definitions.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/user.h"

namespace quintara::meta {

// The result points into mapSlots, so it must not outlive this state or a change of its slots.
const MapSlotSnapshot* AreaWorldState::GetSlotSnapshot(int slotDefinitionId) const {
    const auto found = std::ranges::find(mapSlots, slotDefinitionId, &MapSlotSnapshot::slotDefinitionId);
    return found == mapSlots.end() ? nullptr : &*found;
}

// The braces fill worldState by position, so their order must follow that of its members.
PlayerProfileSnapshot::PlayerProfileSnapshot(const player::User& user)
    : worldState{user.areaDefinitionId.Value(), user.stageDefinitionId.Value(), user.stagePoints,
                 user.IsReadyForAreaBossFight(), user.areaBossDamage.Value()},
      softCurrency(user.softCurrency.Amount()),
      hardCurrency(user.hardCurrency.Amount()),
      credits(user.credits.Amount()),
      unlockTokens(user.unlockTokens.Amount()),
      winCountTimePassed(user.winCountRewardTimePassed.Value()),
      winCountPoints(user.winCountRewardVictoryCount.Value()),
      teamBonus(user.victoryPointMultiplier.Value()) {
    for (const auto& slot : user.mapSlots) {
        // An empty slot gets an entry too, with its reward left at the default. The reference is
        // used only within this round, as the next emplace_back may move the entries.
        MapSlotSnapshot& snapshot = worldState.mapSlots.emplace_back(slot->mapSlotDefinition->Id());
        if (slot->activeMapReward) snapshot.reward = {slot->activeMapReward->rewardDefinition->Id()};
    }
    if (user.publicProfile) {
        for (const auto& stat : user.publicProfile->stats) {
            publicProfile.playerStats.push_back({stat->Type(), stat->Score(), stat->Level()});
        }
    }
    // Without an active hero, the hero snapshot keeps its defaults.
    if (const player::Hero* const active = user.heroStorage.ActiveHero()) {
        hero = {active->Definition().Id(), active->ActiveSkin().Id(), active->Rank(), active->level, active->keys};
    }
}

// Other reward types give 0, the same as an empty balance.
int PlayerProfileSnapshot::GetCurrencyAmount(player::ERewardType type) const {
    switch (type) {
        case player::ERewardType::SOFT_CURRENCY:
            return softCurrency;
        case player::ERewardType::HARD_CURRENCY:
            return hardCurrency;
        case player::ERewardType::CREDITS:
            return credits;
        case player::ERewardType::UNLOCK_TOKENS:
            return unlockTokens;
        default:
            return 0;
    }
}

}
