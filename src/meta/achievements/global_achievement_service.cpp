/*
 * Compares the scores in the local player's profile with the last known ones and presents the
 * milestones passed in between. InitializeAchievements runs when the user is loaded and takes the
 * first scores. After that, each profile update presents new milestones at once or, for a blocked
 * type, keeps them in scheduledMilestones until ForceAchievementUpdate takes them out.
 * CheckMilestones overwrites the known scores, so its result must not be dropped: a second call
 * would not return the same milestones.
 */
#include "meta/achievements/global_achievement_service.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/achievements/achievement_presenters.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/shared/player_stat.h"

namespace quintara::meta {

using AchievementPresenters::PresentOnAndroid;
using core::GlobalContext::GetSignal;
using engine::Bind;

GlobalAchievementService::GlobalAchievementService() {
    GetSignal<player::UserLoadedSignal>().AddListener(Bind<&GlobalAchievementService::InitializeAchievements>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind<&GlobalAchievementService::OnProfileUpdated>(this));
}

void GlobalAchievementService::BlockAchievementType(player::EPlayerStatTypes type, const engine::Living& anchor) {
    // An existing blocker is kept, so several anchors can block the same type.
    achievementBlockers.try_emplace(type, false).first->second.AddAnchor(anchor);
}

void GlobalAchievementService::UnblockAchievementType(player::EPlayerStatTypes type, const engine::Living& anchor) {
    const auto blocker = achievementBlockers.find(type);
    if (blocker == achievementBlockers.end()) return;
    blocker->second.RemoveAnchor(anchor);
    // While another anchor still blocks the type, its milestones go on waiting.
    if (!blocker->second.IsTrue()) ForceAchievementUpdate(type);
}

void GlobalAchievementService::UnblockAchievementTypeCompletely(player::EPlayerStatTypes type) {
    // The blocker is erased first, so milestones that the update finds for this type are presented
    // directly. Without a blocker nothing happens.
    if (achievementBlockers.erase(type)) ForceAchievementUpdate(type);
}

bool GlobalAchievementService::IsAchievementTypeBlocked(player::EPlayerStatTypes type) const {
    const auto blocker = achievementBlockers.find(type);
    return blocker != achievementBlockers.end() && blocker->second.IsTrue();
}

void GlobalAchievementService::ForceAchievementUpdate(std::initializer_list<player::EPlayerStatTypes> types) {
    // Has to come first: it schedules milestones reached since the last update, so that the loop
    // below presents them too.
    UpdateAchievements();
    for (const player::EPlayerStatTypes type : types) {
        core::Logger<GlobalAchievementService>().LogDebug("Achievement update forced: {0}", type);
        for (const ReachedMilestone& reached : std::exchange(scheduledMilestones[type], {})) {
            PresentOnAndroid(reached, false);
        }
    }
}

void GlobalAchievementService::InitializeAchievements(const player::User&) {
    isInitialized = true;
    const auto milestones = CheckMilestones();
    core::Logger<GlobalAchievementService>().LogDebug("Updating {0} initial milestones", std::ssize(milestones));
    // Blocks are not checked here, since initial milestones get no banner.
    for (const ReachedMilestone& reached : milestones) PresentOnAndroid(reached, true);
}

void GlobalAchievementService::UpdateAchievements() {
    if (!isInitialized) return;  // during the login UserUpdatedSignal comes before UserLoadedSignal
    auto& log = core::Logger<GlobalAchievementService>();
    std::vector<ReachedMilestone> toPresent;
    for (const ReachedMilestone& reached : CheckMilestones()) {
        const player::EPlayerStatTypes type = reached.stat->Type();
        log.LogDebug("Reached milestone: {0} - Lvl {1}!", type, reached.stat->GetMilestoneLevel(*reached.milestone));
        // Sent for blocked types as well, because only the presentation waits.
        GetSignal<AchievementCompletedSignal>().Dispatch(*reached.stat, *reached.milestone);
        const bool isBlocked = IsAchievementTypeBlocked(type);
        if (isBlocked) log.LogDebug("Achievement type '{0}' blocked. Scheduling...", type);
        (isBlocked ? scheduledMilestones[type] : toPresent).push_back(reached);
    }
    for (const ReachedMilestone& reached : toPresent) PresentOnAndroid(reached, false);
}

std::vector<GlobalAchievementService::ReachedMilestone> GlobalAchievementService::CheckMilestones() {
    std::vector<ReachedMilestone> reached;
    for (const auto& stat : player::LocalUser().publicProfile->stats) {
        // A type seen for the first time starts from 0, so its whole score counts as new.
        const int previous = std::exchange(progressLookUp[stat->Type()], stat->Score());
        for (const auto& milestone : stat->Milestones()) {
            const int required = milestone.requiredCounter;
            // One update can pass several milestones: from 8 to 20, those at 10 and 20 are
            // reached, but not one at 25. The next update starts from 20 and doesn't report them
            // again.
            if (previous < required && required <= stat->Score()) reached.push_back({stat.get(), &milestone});
        }
    }
    return reached;
}

}
