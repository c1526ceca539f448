/*
 * Combines a statistic's definition with the player's counter and collected rewards, and derives
 * the level and the collectable reward from them.
 */
#pragma once

#include <algorithm>

#include "player/progress_definitions.h"

namespace quintara::meta {

// A statistic of a player, and how many rewards of its milestones he has collected.
class PlayerStat {
public:
    PlayerStat(const player::PlayerStatDefinition& definition, bool isLocalPlayer)
        : isLocalPlayer(isLocalPlayer),
          definition(definition) {
        // Starts with the definition's initial value, or with 0 if that is negative.
        Update(0, 0);
    }

    EPlayerStatTypes Type() const { return definition.type; }
    int MaxLevel() const { return static_cast<int>(definition.playerMileStones.size()); }
    bool HasMilestones() const { return MaxLevel() > 0; }
    int Score() const { return score; }
    int CollectedRewards() const { return collectedRewards; }
    // With three milestones, 0 collected rewards give level 1, and both 2 and 3 give level 3.
    // Without milestones the level is 0.
    int Level() const { return collectedRewards < MaxLevel() ? collectedRewards + 1 : MaxLevel(); }
    bool IsRewardCollectable() const {  // the next milestone is reached
        // Keeps the index below within the milestones. It is false once all rewards are collected.
        if (collectedRewards < 0 || collectedRewards >= MaxLevel()) return false;
        return score >= definition.playerMileStones[collectedRewards].requiredCounter;
    }

    void Update(int counter, int newCollectedRewards) {
        score = std::max(counter, definition.initValue);
        collectedRewards = newCollectedRewards;
    }

    void OverrideCounter(int counter) { Update(counter, collectedRewards); }

    const bool isLocalPlayer;

private:
    // Only a reference, so the definition must outlive this object.
    const player::PlayerStatDefinition& definition;
    int score = 0;
    int collectedRewards = 0;
};

}
