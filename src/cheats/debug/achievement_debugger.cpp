/*
 * Runs the cheats on one statistic, the current statType. Blocking and forced updates go to the
 * GlobalAchievementService, while Change works out new totals and hands them to Set. Set writes
 * them to the local profile or sends them to the server, whose answer is then handled as a user
 * update.
 */
#include "cheats/debug/achievement_debugger.h"

#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "meta/achievements/global_achievement_service.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/shared/player_stat.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void AchievementDebugger::BlockType() const {
    // Passes this object along with the type, as UnblockType does; ForceUnblock passes only the
    // type.
    GetService<meta::GlobalAchievementService>()->BlockAchievementType(statType, *this);
}
void AchievementDebugger::UnblockType() const {
    GetService<meta::GlobalAchievementService>()->UnblockAchievementType(statType, *this);
}
void AchievementDebugger::ForceUnblock() const {
    GetService<meta::GlobalAchievementService>()->UnblockAchievementTypeCompletely(statType);
}
void AchievementDebugger::ForceUpdate() const {
    GetService<meta::GlobalAchievementService>()->ForceAchievementUpdate(statType);
}

void AchievementDebugger::Change(bool localOnly, int deltaScore, int deltaCollectedRewards) const {
    const player::PlayerStat* const stat = player::LocalUser().publicProfile->GetStat(statType);
    // Adds to the current values, so a score of 7 with a delta of 10 becomes 17. Without such a
    // stat nothing happens, and no request is sent either.
    if (stat) Set(localOnly, stat->Score() + deltaScore, stat->CollectedRewards() + deltaCollectedRewards);
}

void AchievementDebugger::Set(bool localOnly, int counter, int collectedRewards) const {
    if (localOnly) {
        const player::User& user = player::LocalUser();
        if (player::PlayerStat* const stat = user.publicProfile->GetStat(statType))
            stat->Update(counter, collectedRewards);
        // The signal is sent even if the profile has no such stat.
        return GetSignal<player::UserUpdatedSignal>().Dispatch(user);
    }
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    // Sends the same totals that the local branch would apply.
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>("increasePlayerStat",
                                                                    {statType, counter, collectedRewards})
        .Done([handle](const backend::BackendUser& record) {
            backend::BackendResponseHandler::HandleBackendUser(handle, record);
            GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::FixedLocalizedText("Stat cheated!")));
        });
}

}
