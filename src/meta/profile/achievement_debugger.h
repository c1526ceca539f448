#pragma once

#include "engine/life.h"
#include "meta/profile/player_stat_types.h"

namespace quintara::meta {

// Lets a developer change one statistic of the local player, and hold its milestones back.
class AchievementDebugger : public engine::Living {
public:
    explicit AchievementDebugger(EPlayerStatTypes statType) : statType(statType) {}
    void SetStatType(EPlayerStatTypes type) { statType = type; }

    void BlockType() const;
    void UnblockType() const;
    void ForceUnblock() const;
    void ForceUpdate() const;

    // Unless localOnly, these send a cheat, which the backend refuses for an ordinary account.
    void Change(bool localOnly, int deltaScore, int deltaCollectedRewards) const;
    void Set(bool localOnly, int counter, int collectedRewards) const;

private:
    EPlayerStatTypes statType;
};

}
