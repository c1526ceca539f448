#pragma once

#include "engine/life.h"
#include "player/shared/player_stat_types.h"

namespace quintara::cheats {

// For developers: changes one statistic of the local player, and blocks or releases its milestones.
class AchievementDebugger : public engine::Living {
public:
    explicit AchievementDebugger(player::EPlayerStatTypes statType) : statType(statType) {}
    void SetStatType(player::EPlayerStatTypes type) { statType = type; }

    void BlockType() const;
    void UnblockType() const;
    void ForceUnblock() const;
    void ForceUpdate() const;

    // With `localOnly` these only change the game. Otherwise they send a cheat request, which the backend refuses for
    // ordinary accounts.
    void Change(bool localOnly, int deltaScore, int deltaCollectedRewards) const;
    void Set(bool localOnly, int counter, int collectedRewards) const;

private:
    player::EPlayerStatTypes statType;
};

}
