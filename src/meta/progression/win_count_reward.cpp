/*
 * Derives the state of the daily chest from elapsed time and wins, and collects its reward.
 * Execute sends the request and opens the rewards dialog with the promise. On success two signals
 * pass the reward on, and when the presentation has finished, a menu action is scheduled that asks
 * for notifications or a rating.
 */
#include "meta/progression/win_count_reward.h"

#include "backend/requests/reward_requests.h"
#include "core/logging/log_manager.h"
#include "meta/menu/menu_action_service.h"
#include "meta/notifications/local_notifications.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/settings/game_rating.h"
#include "player/user.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

EWinCountRewardStates WinCountRewardHelper::GetState(int timePassed, int winCount) {
    // The cooldown takes precedence over the wins. With five wins required, a count of 5 is still
    // Cooldown until the full duration has passed; from that second on, 4 is Charging and 5 is
    // Collectable.
    if (timePassed < CooldownDuration) return EWinCountRewardStates::Cooldown;
    return winCount < RequiredWinCount ? EWinCountRewardStates::Charging : EWinCountRewardStates::Collectable;
}

EWinCountRewardStates WinCountRewardHelper::GetState(const player::User& user) {
    return GetState(user.WinCountSecondsPassed(), user.winCountRewardVictoryCount.Value());
}

static void AskForNotificationsOrRating() {
    auto* const notifications = FindNotificationService();
    // Notifications come first as long as they haven't been requested. After that, or without a
    // notification service, the rating takes their place.
    if (notifications && !notifications->ArePushNotificationsRequested()) {
        return notifications->RegisterForPushNotifications();
    }
    core::Logger<CollectWinCountRewardCommand>().LogDebug("Showing Game Rating");
    GetSignal<RateGameSignal>().Dispatch();
}

// Asks once the map has shown the reward. The question belongs to this menu: after a match that was lost, it would come
// at the wrong moment.
static void ScheduleQuestion() {
    const auto* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    GetService<MenuActionService>()->ScheduleAction(
        std::make_shared<DelegatedMenuAction>(engine::Bind(dialogs, &AskForNotificationsOrRating)));
}

void CollectWinCountRewardCommand::Execute() {
    if (GetService<RewardService>()->IsRewardOverdue()) return;
    // Runs only if the request succeeds, and returns the reward so that the dialog's promise still
    // delivers it.
    const auto announce = [](const std::shared_ptr<player::Reward>& reward) {
        GetSignal<ScheduleRewardMapTransitionSignal>().Dispatch(reward);
        GetSignal<WinCountRewardCollectedSignal>().Dispatch(reward);
        return reward;
    };
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::make_shared<SimpleRewardIntroFactory>(ERewardIntroType::WinCount);
    context->rewardPromise = backend::CollectWinCountRewardBackendRequest::SendRequest(false).Then(announce);
    context->presentationFinishedCallback = engine::Bind<&ScheduleQuestion>();
    ui::OpenDialog(context);
}

}
