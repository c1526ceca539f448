/*
 * Holds the rules that turn a player's data into locked or unlocked. Simple rules are plain
 * functions; those with a parameter return a closure that keeps it. All share one signature, so
 * the composite can combine them freely.
 */
#include "app/features/feature_barriers.h"

#include <algorithm>

#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::app {

using player::User;

static EFeatureStatus UnlockedIf(bool isUnlocked) {
    return isUnlocked ? EFeatureStatus::UNLOCKED : EFeatureStatus::LOCKED;
}

EFeatureStatus UserFeatureBarrier(const User& user, EFeatures feature) {
    return UnlockedIf(std::ranges::find(user.unlockedFeatures, feature) != user.unlockedFeatures.end());
}

EFeatureStatus IdleRewardFeatureBarrier(const User& user, EFeatures) {
    const player::StackingCooldown& idle = user.idleRewardStorage;  // its cooldown stops when the stacks are full
    // A full storage counts as well, because its cooldown no longer runs. Otherwise the player
    // must have left the first area.
    return UnlockedIf(idle.cooldown.IsRunning() || idle.currentStackCount == idle.MaxStackCount() ||
                      user.areaDefinitionId.Value() != player::Database().firstArea->Id());
}

EFeatureStatus HeroKeyFeatureBarrier(const User& user, EFeatures) {
    // An unlocked hero with 0 keys is enough, even if the flag for collected keys is not set.
    const auto hasNoKeys = [](const auto& hero) { return !hero->IsLocked() && hero->keys == 0; };
    return UnlockedIf(user.hasCollectedKeys || std::ranges::any_of(user.heroStorage.GetHeroes(), hasNoKeys));
}

EFeatureStatus UnlockedBarrier(const User&, EFeatures) { return EFeatureStatus::UNLOCKED; }

FeatureBarrier AreaFeatureBarrier(int areaIndex) {
    return [areaIndex](const User& user, EFeatures) {
        const auto* const area = player::Database().GetAreaDefinition(user.areaDefinitionId.Value());
        // With an areaIndex of 3, areas 3 and 4 unlock and area 2 does not. An unknown area id
        // counts as locked.
        return UnlockedIf(area && area->areaIndex >= areaIndex);
    };
}

FeatureBarrier CompositeFeatureBarrier(std::vector<FeatureBarrier> barriers) {
    // The closure owns the list, since it outlives this call. An empty list gives unlocked.
    return [barriers = std::move(barriers)](const User& user, EFeatures feature) {
        return UnlockedIf(std::ranges::all_of(
            barriers, [&](const auto& barrier) { return barrier(user, feature) == EFeatureStatus::UNLOCKED; }));
    };
}

}
