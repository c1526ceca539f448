/*
 * Copies the parts of a User that screens and logs need into plain values, so that later changes
 * to the user do not alter the copy. The constructor takes the simple values first, then the
 * currencies, map slots, statistics and active hero, and leaves out what the user lacks. Each
 * Describe function passes its struct's fields to the engine's Description as member pointers.
 * These lists are kept by hand, so a new field has to be added there too.
 */
#include "player/shared/profile_snapshot.h"

#include <algorithm>

#include "engine/description.h"
#include "engine/text.h"
#include "player/area_definitions.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/player_stat.h"
#include "player/user.h"

namespace quintara::player {

void SlotRewardSnapshot::Describe(engine::Description<SlotRewardSnapshot>& d) {
    d.Fields<&SlotRewardSnapshot::definitionId>();
}

void MapSlotSnapshot::Describe(engine::Description<MapSlotSnapshot>& d) {
    d.Fields<&MapSlotSnapshot::slotDefinitionId, &MapSlotSnapshot::reward>();
}

void AreaWorldState::Describe(engine::Description<AreaWorldState>& d) {
    using D = AreaWorldState;
    d.Fields<&D::areaId, &D::stageId, &D::stagePoints, &D::bossAvailable, &D::bossDamage, &D::mapSlots>();
}

void PlayerStatSnapshot::Describe(engine::Description<PlayerStatSnapshot>& d) {
    d.Fields<&PlayerStatSnapshot::type, &PlayerStatSnapshot::score, &PlayerStatSnapshot::level>();
}

void PublicProfileSnapshot::Describe(engine::Description<PublicProfileSnapshot>& d) {
    d.Fields<&PublicProfileSnapshot::playerStats>();
}

void HeroSnapshot::Describe(engine::Description<HeroSnapshot>& d) {
    using D = HeroSnapshot;
    d.Fields<&D::definitionId, &D::skinId, &D::rank, &D::level, &D::keys>();
}

void PlayerProfileSnapshot::Describe(engine::Description<PlayerProfileSnapshot>& d) {
    using D = PlayerProfileSnapshot;
    // Lists the nested structs as single fields, and each of them has a Describe of its own.
    d.Fields<&D::worldState, &D::publicProfile, &D::hero, &D::softCurrency, &D::hardCurrency, &D::credits,
             &D::unlockTokens, &D::winCountTimePassed, &D::winCountPoints, &D::teamBonus>();
}

const MapSlotSnapshot* AreaWorldState::GetSlotSnapshot(int slotDefinitionId) const {
    // Searches in order and returns the first match. The pointer leads into mapSlots, so it must
    // not be used after that vector changes.
    const auto found = std::ranges::find(mapSlots, slotDefinitionId, &MapSlotSnapshot::slotDefinitionId);
    return found == mapSlots.end() ? nullptr : &*found;
}

PlayerProfileSnapshot::PlayerProfileSnapshot(const User& user)
    : worldState{user.areaDefinitionId.Value(), user.stageDefinitionId.Value(), user.stagePoints,
                 user.IsReadyForAreaBossFight(), user.areaBossDamage.Value()},
      winCountTimePassed(user.WinCountSecondsPassed()),
      winCountPoints(user.winCountRewardVictoryCount.Value()),
      teamBonus(user.victoryPointMultiplier.Value()) {
    // A separate public method, so that the currencies of an existing snapshot can be brought up
    // to date while the rest keeps its older state.
    TakeCurrencies(user);
    for (const auto& slot : user.mapSlots) {
        // The reference is used only before the next emplace_back, which may move the elements.
        MapSlotSnapshot& snapshot = worldState.mapSlots.emplace_back(slot->mapSlotDefinition->Id());
        // Without an active reward the optional stays empty, which is different from a reward with
        // id 0.
        if (slot->activeMapReward) snapshot.reward = {slot->activeMapReward->rewardDefinition->Id()};
    }
    // The public profile can be null, and the list of statistics is then empty.
    if (user.publicProfile) {
        for (const auto& stat : user.publicProfile->stats) {
            // Stores the computed level, so that it stays as it was when the statistic moves on.
            publicProfile.playerStats.push_back({stat->Type(), stat->Score(), stat->Level()});
        }
    }
    // Without an active hero the optional stays empty, so readers must check it.
    if (const Hero* const active = user.heroStorage.ActiveHero()) {
        hero = {active->Definition().Id(), active->ActiveSkin().Id(), active->Rank(), active->level, active->keys};
    }
}

void PlayerProfileSnapshot::TakeCurrencies(const User& user) {
    softCurrency = user.softCurrency.Amount();
    hardCurrency = user.hardCurrency.Amount();
    credits = user.credits.Amount();
    unlockTokens = user.unlockTokens.Amount();
}

std::string HeroSnapshot::ToString() const {
    return engine::Format("(Rank:{0},Level:{1},Keys:{2})", rank, level, keys);
}

std::string PlayerProfileSnapshot::ToString() const {
    // Leaves out the hero, the statistics and the team bonus. HeroSnapshot has its own ToString.
    std::string text = engine::Format(
        "[PlayerSnapshot]\nArea = {0}, Stage = {1}, StagePoints = {2}, WinCountTimePassed = {3}, WinCountPoints = {4}, "
        "SC = {5}, HC = {6}, Credits = {7}, UnlockTokens = {8}, BossFightAvailable = {9}, BossDamage = {10}, "
        "\tMapSlots: ",
        worldState.areaId, worldState.stageId, worldState.stagePoints, winCountTimePassed, winCountPoints, softCurrency,
        hardCurrency, credits, unlockTokens, worldState.bossAvailable, worldState.bossDamage);
    for (const MapSlotSnapshot& slot : worldState.mapSlots) {
        text += engine::Format("SlotDefId: {0}, RewardId: {1}, ", slot.slotDefinitionId,
                               slot.reward ? std::to_string(slot.reward->definitionId) : "");
    }
    return text;
}

int PlayerProfileSnapshot::GetCurrencyAmount(ERewardType type) const {
    // Covers the same four types as currencyTypes. A new currency needs an entry there, a case
    // here and a line in TakeCurrencies, or it reads as 0.
    switch (type) {
        case ERewardType::SOFT_CURRENCY:
            return softCurrency;
        case ERewardType::HARD_CURRENCY:
            return hardCurrency;
        case ERewardType::CREDITS:
            return credits;
        case ERewardType::UNLOCK_TOKENS:
            return unlockTokens;
        default:
            return 0;
    }
}

}
