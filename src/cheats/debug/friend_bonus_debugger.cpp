/*
 * Overwrites single values of the local user's friend bonus and logs what the bonus rules make of
 * the current score. The setters copy the authored fields into the user's friend record, one value
 * each, so a test can change the score without touching the time left. The queries don't use the
 * authored fields: they ask FriendBonusService for the current bonus and its tiers.
 */
#include "cheats/debug/friend_bonus_debugger.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "social/friends/friend_bonus_service.h"

namespace quintara::cheats {

namespace rules = backend::rules;

// The local user's `friendObject` must exist before a setter is called, as it is dereferenced
// here.
static player::Friend& OwnFriendRecord() { return *player::LocalUser().friendObject; }

// A null tier is a normal result, for which the rules found no match, so it gets its own message
// instead of a level.
static void LogTier(const char* format, const rules::FriendBonusTier* tier) {
    if (!tier) return core::Logger<FriendBonusDebugger>().LogInfo("There is no such tier");
    core::Logger<FriendBonusDebugger>().LogInfo(format, tier->level);
}

void FriendBonusDebugger::Describe(engine::Description<FriendBonusDebugger>& d) {
    using D = FriendBonusDebugger;
    d.Base<Component>()
        .Fields<&D::Score, &D::RemainingTime, &D::Collected>()
        .Call<&D::SetScore>("SetScore")
        .Call<&D::SetTimeLeft>("SetTimeLeft")
        .Call<&D::SetCollected>("SetCollected")
        .Call<&D::GetCurrentReward>("GetCurrentReward")
        .Call<&D::GetUpcomingTier>("GetUpcomingTier")
        .Call<&D::GetState>("GetState");
}

void FriendBonusDebugger::SetScore() { OwnFriendRecord().friendBonusScore.SetValue(Score); }
void FriendBonusDebugger::SetTimeLeft() { OwnFriendRecord().friendBonusTimeLeft.SetValue(RemainingTime); }
void FriendBonusDebugger::SetCollected() { OwnFriendRecord().friendBonusCollected.SetValue(Collected); }

void FriendBonusDebugger::GetCurrentReward() {
    const auto service = core::GlobalContext::GetService<social::FriendBonusService>();
    LogTier("Reached tier: {0}", rules::ReachedFriendBonusTier(service->Tiers(), service->GetCurrent().score));
}

void FriendBonusDebugger::GetUpcomingTier() {
    const auto service = core::GlobalContext::GetService<social::FriendBonusService>();
    LogTier("Upcoming tier is: {0}", rules::NextFriendBonusTier(service->Tiers(), service->GetCurrent().score));
}

void FriendBonusDebugger::GetState() {
    const auto state = core::GlobalContext::GetService<social::FriendBonusService>()->GetCurrent().state;
    core::Logger<FriendBonusDebugger>().LogInfo("State is: {0}", state);
}

}
