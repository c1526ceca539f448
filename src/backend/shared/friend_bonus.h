#pragma once

#include <vector>

namespace quintara::player {
class AreaDefinition;
class RewardDefinition;
}

// The daily bonus that grows with the victories of a player and the player's friends. Like rules.h, this is what the
// server decides and the game predicts.
namespace quintara::backend::rules {

enum class EFriendBonusStates { Running, Collectable, Collected };

struct FriendBonusTier {
    int RequiredScore() const { return totalRequiredScore - startScore; }

    int level;               // counts from 1
    int startScore;          // the total of the tier below, or 0
    int totalRequiredScore;  // the score at which this tier is reached
    const player::RewardDefinition* reward;
};

using FriendBonusTiers = std::vector<FriendBonusTier>;

FriendBonusTiers FriendBonusTiersOf(const player::AreaDefinition& area);                  // the lowest first
const FriendBonusTier* NextFriendBonusTier(const FriendBonusTiers& tiers, int score);     // null at the top
const FriendBonusTier* ReachedFriendBonusTier(const FriendBonusTiers& tiers, int score);  // null below the lowest
EFriendBonusStates FriendBonusState(const FriendBonusTiers& tiers, bool isCollected, int score, int secondsLeft);

}
