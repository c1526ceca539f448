#include "meta/progression/win_count_reward.h"

#include "backend/requests/reward_requests.h"
#include "core/logging/log_manager.h"
#include "meta/notifications/local_notifications.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/settings/game_rating.h"
#include "player/user.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

EWinCountRewardStates WinCountRewardHelper::GetState(int timePassed, int winCount) {
    if (timePassed < CooldownDuration) return EWinCountRewardStates::Cooldown;
    return winCount < RequiredWinCount ? EWinCountRewardStates::Charging : EWinCountRewardStates::Collectable;
}

EWinCountRewardStates WinCountRewardHelper::GetState(const player::User& user) {
    return GetState(user.WinCountSecondsPassed(), user.winCountRewardVictoryCount.Value());
}

static void AskForNotificationsOrRating() {
    auto* const notifications = FindNotificationService();
    if (notifications && !notifications->ArePushNotificationsRequested()) {
        return notifications->RegisterForPushNotifications();
    }
    core::Logger<CollectWinCountRewardCommand>().LogDebug("Showing Game Rating");
    GetSignal<RateGameSignal>().Dispatch();
}

void CollectWinCountRewardCommand::Execute() {
    if (core::GlobalContext::GetService<RewardService>()->IsRewardOverdue()) return;
    const auto announce = [](const std::shared_ptr<player::Reward>& reward) {
        GetSignal<ScheduleRewardMapTransitionSignal>().Dispatch(reward);
        GetSignal<WinCountRewardCollectedSignal>().Dispatch(reward);
        return reward;
    };
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::make_shared<SimpleRewardIntroFactory>(ERewardIntroType::WinCount);
    context->rewardPromise = backend::CollectWinCountRewardBackendRequest::SendRequest(false).Then(announce);
    context->presentationFinishedCallback = engine::Bind<&AskForNotificationsOrRating>();
    ui::OpenDialog(context);
}

}
