#pragma once

#include <vector>

namespace quintara::player {
class AreaDefinition;
class RewardDefinition;
}

// The daily bonus that grows with the victories of the player and his friends. The server decides about it; the game
// uses the same functions to predict it (see rules.h).
namespace quintara::backend::rules {

enum class EFriendBonusStates { Running, Collectable, Collected };

struct FriendBonusTier {
    int RequiredScore() const { return totalRequiredScore - startScore; }

    int level;               // counts from 1
    int startScore;          // the total score of the previous tier, or 0
    int totalRequiredScore;  // the score at which this tier is reached
    const player::RewardDefinition* reward;
};

using FriendBonusTiers = std::vector<FriendBonusTier>;

FriendBonusTiers FriendBonusTiersOf(const player::AreaDefinition& area);  // sorted by score
// Null if the highest tier is reached.
const FriendBonusTier* NextFriendBonusTier(const FriendBonusTiers& tiers, int score);
const FriendBonusTier* ReachedFriendBonusTier(const FriendBonusTiers& tiers, int score);  // null below the lowest tier
EFriendBonusStates FriendBonusState(const FriendBonusTiers& tiers, bool isCollected, int score, int secondsLeft);

}
