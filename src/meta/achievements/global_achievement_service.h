#pragma once

#include <initializer_list>
#include <map>
#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "player/shared/player_stat_types.h"

namespace quintara::player {
struct PlayerStatMilestoneDefinition;
struct User;
class PlayerStat;
}

namespace quintara::meta {

class AchievementCompletedSignal
    : public engine::Signal<const player::PlayerStat&, const player::PlayerStatMilestoneDefinition&> {};
class AchievementCollectedSignal : public engine::Signal<player::EPlayerStatTypes, int> {
};  // with the hard currency received

// Watches the local player's statistics, and presents each milestone that he reaches through the platform's game
// services, or as a banner. Milestones of a blocked type wait for ForceAchievementUpdate. A screen calls it after its
// animation, so that a banner does not give away the result.
class GlobalAchievementService : public core::IService {
public:
    GlobalAchievementService();

    void BlockAchievementType(player::EPlayerStatTypes type, const engine::Living& anchor);
    void UnblockAchievementType(player::EPlayerStatTypes type, const engine::Living& anchor);
    void UnblockAchievementTypeCompletely(player::EPlayerStatTypes type);
    bool IsAchievementTypeBlocked(player::EPlayerStatTypes type) const;

    // Presents the waiting milestones of these types. The types stay blocked.
    void ForceAchievementUpdate(std::initializer_list<player::EPlayerStatTypes> types);
    void ForceAchievementUpdate(player::EPlayerStatTypes type) { ForceAchievementUpdate({type}); }

    struct ReachedMilestone {
        const player::PlayerStat* stat;
        const player::PlayerStatMilestoneDefinition* milestone;
    };

private:
    void InitializeAchievements(const player::User&);
    void OnProfileUpdated(const player::User&) { UpdateAchievements(); }
    void UpdateAchievements();
    std::vector<ReachedMilestone> CheckMilestones();

    bool isInitialized = false;
    std::map<player::EPlayerStatTypes, int> progressLookUp;  // the last known scores
    std::map<player::EPlayerStatTypes, std::vector<ReachedMilestone>> scheduledMilestones;
    std::map<player::EPlayerStatTypes, core::AnchoredBool> achievementBlockers;
};

}
