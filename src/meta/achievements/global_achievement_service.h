#pragma once

#include <initializer_list>
#include <map>
#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "meta/profile/player_stat_types.h"

namespace quintara::player {
struct PlayerStatMilestoneDefinition;
struct User;
}

namespace quintara::meta {

class PlayerStat;

class AchievementCompletedSignal
    : public engine::Signal<const PlayerStat&, const player::PlayerStatMilestoneDefinition&> {};
class AchievementCollectedSignal : public engine::Signal<EPlayerStatTypes, int> {};  // with the hard currency received

// Watches the local player's statistics, and presents each milestone that he reaches through the platform's game
// services, or as a banner. Milestones of a blocked type wait for ForceAchievementUpdate. A screen calls it after its
// animation, so that a banner does not give away the result.
class GlobalAchievementService : public core::IService {
public:
    GlobalAchievementService();

    void BlockAchievementType(EPlayerStatTypes type, const engine::Living& anchor);
    void UnblockAchievementType(EPlayerStatTypes type, const engine::Living& anchor);
    void UnblockAchievementTypeCompletely(EPlayerStatTypes type);
    bool IsAchievementTypeBlocked(EPlayerStatTypes type) const;

    // Presents the waiting milestones of these types. The types stay blocked.
    void ForceAchievementUpdate(std::initializer_list<EPlayerStatTypes> types);
    void ForceAchievementUpdate(EPlayerStatTypes type) { ForceAchievementUpdate({type}); }

    struct ReachedMilestone {
        const PlayerStat* stat;
        const player::PlayerStatMilestoneDefinition* milestone;
    };

private:
    void InitializeAchievements(const player::User&);
    void OnProfileUpdated(const player::User&) { UpdateAchievements(); }
    void UpdateAchievements();
    std::vector<ReachedMilestone> CheckMilestones();

    bool isInitialized = false;
    std::map<EPlayerStatTypes, int> progressLookUp;  // the last known scores
    std::map<EPlayerStatTypes, std::vector<ReachedMilestone>> scheduledMilestones;
    std::map<EPlayerStatTypes, core::AnchoredBool> achievementBlockers;
};

}
