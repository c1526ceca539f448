/*
 * Presents reached milestones as banners and reports them to the platform's game services. Both
 * platform functions skip a milestone with an empty id. Otherwise they go through SendAfter, which
 * reports once a login promise resolves, except that Android shows the banner alone for a new
 * milestone while nobody is logged in. Callers learn nothing about a failed report, because it is
 * only logged.
 */
#include "meta/achievements/achievement_presenters.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "platform/game_services_plugin.h"
#include "player/shared/player_stat.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::meta::AchievementPresenters {

static auto& PresenterLog() { return core::Logger<"AchievementPresenter">(); }
static auto GameServices() { return core::GlobalContext::GetService<platform::IGameServices>(); }

static void SendAfter(const engine::Promise<>& login, const std::string& id, ReachedMilestone reached, bool isInitial,
                      const char* failureMessage) {
    // The banner doesn't wait for the login, so the player sees it even if the login or the report
    // fails.
    PresentOffline(reached, isInitial);
    // The callbacks can run after this function has returned, so they copy the id instead of
    // keeping the reference. Of failureMessage they copy only the pointer, so it has to outlive
    // them, as the callers' string literals do.
    login.Then([id] { return GameServices()->UpdateAchievment(id, 100.0); })
        .Done(
            [id](bool wasUpdated) {
                if (!wasUpdated) PresenterLog().LogDebug("Native service couldnt update achievement {0}", id);
            },
            [failureMessage](const std::exception& failure) {
                PresenterLog().LogDebug(failureMessage, failure.what());
            });
}

void PresentOffline(ReachedMilestone reached, bool isInitial) {
    const int level = reached.stat->GetMilestoneLevel(*reached.milestone);
    // Rewards are compared by level: with 2 collected, level 2 gets no banner, but level 3 does.
    const bool isCollected = reached.stat->CollectedRewards() >= level;
    if (isInitial || isCollected) return;
    PresenterLog().LogDebug("Presenting milestone: {0} - Lvl {1}", reached.stat->Type(), level);
    core::GlobalContext::GetSignal<ui::ShowIngameNotificationSignal>().Dispatch(
        {.messageText = player::PlayerStat::GetAchievementText(*reached.milestone),
         .titleText = ui::LocalizedText("label_notification_achievementUnlocked"),
         .buttonText = ui::LocalizedText("button_collect_milestone"),
         .notificationType = ui::ENotificationType::Achievement});
}

void PresentOnAndroid(ReachedMilestone reached, bool isInitial) {
    constexpr const char* failureMessage = "Failed to update android achievement: {0}!";
    const std::string& id = reached.milestone->androidId;
    if (id.empty()) return;
    // Only initial milestones start a login here. Later ones are reported only if a login exists
    // by then.
    if (isInitial) {
        PresenterLog().LogDebug("Try to connect for initial milestones!");
        return SendAfter(GameServices()->LoginToGameServices(false), id, reached, isInitial, failureMessage);
    }
    if (!GameServices()->IsLoggedIn()) {
        PresenterLog().LogDebug("Not connected.");
        return PresentOffline(reached, isInitial);
    }
    PresenterLog().LogDebug("Send {0} milestones", id);
    SendAfter(engine::Promise<>::Resolved(), id, reached, isInitial, failureMessage);
}

void PresentOniOS(ReachedMilestone reached, bool isInitial) {
    const std::string& id = reached.milestone->globalId;
    if (id.empty()) return;
    PresenterLog().LogDebug("Sending milestone {0}", id);
    SendAfter(GameServices()->LoginToGameServices(false), id, reached, isInitial, "Failed to update achievement: {0}");
}

}
