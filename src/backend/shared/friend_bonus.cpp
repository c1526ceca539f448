/*
 * Turns an area's friend bonus rewards into a sorted ladder of tiers and finds a score's place on
 * it. FriendBonusTiersOf builds the ladder that the other functions search, and their binary
 * search relies on its order. The returned pointers point into that vector, so it must outlive
 * them unchanged.
 */
#include "backend/shared/friend_bonus.h"

#include <algorithm>

#include "player/area_definitions.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"

namespace quintara::backend::rules {

FriendBonusTiers FriendBonusTiersOf(const player::AreaDefinition& area) {
    const auto minScore = [](const player::RewardDefinition* reward) { return reward->friendBonusDetails->minScore; };
    auto rewards = area.GetRewards(player::EConditionType::FRIENDBONUS_REWARD);
    std::ranges::stable_sort(rewards, {}, minScore);
    FriendBonusTiers tiers;
    for (const auto* const reward : rewards) {
        // Minimum scores of 10 and 25 give tiers from 0 to 10 and from 10 to 25.
        const int start = tiers.empty() ? 0 : tiers.back().totalRequiredScore;
        tiers.push_back({static_cast<int>(tiers.size()) + 1, start, minScore(reward), reward});
    }
    return tiers;
}

const FriendBonusTier* NextFriendBonusTier(const FriendBonusTiers& tiers, int score) {
    // A score equal to a tier's has reached it: with tiers at 10 and 25, a score of 10 gives the
    // tier at 25.
    const auto next = std::ranges::upper_bound(tiers, score, {}, &FriendBonusTier::totalRequiredScore);
    return next == tiers.end() ? nullptr : &*next;
}

const FriendBonusTier* ReachedFriendBonusTier(const FriendBonusTiers& tiers, int score) {
    const auto next = std::ranges::upper_bound(tiers, score, {}, &FriendBonusTier::totalRequiredScore);
    return next == tiers.begin() ? nullptr : &*std::prev(next);
}

EFriendBonusStates FriendBonusState(const FriendBonusTiers& tiers, bool isCollected, int score, int secondsLeft) {
    if (isCollected) return EFriendBonusStates::Collected;
    // Time running out makes the bonus ready even below the lowest tier; so does an empty ladder.
    const bool isReady = secondsLeft < 1 || !NextFriendBonusTier(tiers, score);
    return isReady ? EFriendBonusStates::Collectable : EFriendBonusStates::Running;
}

}
