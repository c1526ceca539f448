/*
 * Connects a finished match with its result widget and its reward. `OnOpen` creates the widget,
 * starts its intro and then listens for the reward, which `ShowReward` passes on to the widget; a
 * routine shows the overdue panel if the reward takes longer than `overdueAfter`. Leaving goes
 * through `OnWidgetFinished`, which calls the callback from the context. `OnClose` removes the
 * widget and sends the reward on to the map.
 */
#include "meta/rewards/results/match_result_dialog.h"

#include "app/assets/asset_loading_service.h"
#include "match/modes/match_modules.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/rewards/reward_service.h"
#include "player/game_database.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/widgets/clickable_panel.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static const std::string& GetResultWidgetPath(const MatchResultDialogContext& context) {
    // Without a game mode, or with one that lacks the module, the default definition applies.
    const auto* const module =
        context.gameMode ? context.gameMode->GetGameModule<match::MatchResultConfigModule>() : nullptr;
    const match::MatchResultDefinition& paths =
        module ? module->resultConfig : player::Database().gameModeDatabase->defaultResultDefinition;
    if (context.matchResult == match::EMatchResults::Victory) return paths.victoryWidgetPath;
    return context.matchResult == match::EMatchResults::Draw ? paths.drawWidgetPath : paths.defeatWidgetPath;
}

static void ScheduleMatchTransitions(const std::shared_ptr<player::MatchReward>& reward) {
    if (!reward) return;
    for (const auto& part : {reward->reward, reward->opponentReward}) {
        if (part) GetSignal<ScheduleRewardMapTransitionSignal>().Dispatch(part);
    }
}

void MatchResultDialog::Describe(engine::Description<MatchResultDialog>& d) {
    using D = MatchResultDialog;
    d.Base<ADialog>().Fields<&D::widgetContainer, &D::overduePanel, &D::overdueAfter>();
}

// The dialog is created while the loading screen is visible. Loading the templates here avoids a delay at the end of
// the match.
void MatchResultDialog::InitializeView() {
    // Only the default widgets are loaded ahead. A mode's own widget is loaded in `OnOpen`, where
    // the context is read.
    const match::MatchResultDefinition& results = player::Database().gameModeDatabase->defaultResultDefinition;
    for (const std::string& path : {results.victoryWidgetPath, results.drawWidgetPath, results.defeatWidgetPath}) {
        engine::The<engine::Assets>().LoadTemplate(path);
    }
    overduePanel->OnClickedEvent = engine::Bind<&MatchResultDialog::OnWidgetFinished>(this);
}

void MatchResultDialog::OnOpen() {
    GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(ui::ENotificationType::Challenge, false);
    const auto* const context = GetContext<MatchResultDialogContext>();
    if (!context) return RequestClose();
    resultShownCallback = context->resultShownCallback;
    reward = GetService<MatchRewardService>()->LastReward();
    const auto* const original =
        GetService<app::AssetLoadingService>()->LoadAsset<MatchResultWidget>(GetResultWidgetPath(*context));
    // Without a widget there is nothing to show, so the result ends at once.
    if (!original) return OnWidgetFinished();
    resultWidget = &engine::Instantiate(*original, widgetContainer.Get());
    resultWidget->Initialize();
    resultWidget->OnFinished.Add(engine::Bind<&MatchResultDialog::OnWidgetFinished>(this));
    resultWidget->ShowIntro(context->hero);
    // Comes after `ShowIntro`, because `ShowReward` needs `resultWidget` and the widget expects
    // its intro first.
    rewardListener.emplace(reward, engine::Bind<&MatchResultDialog::ShowReward>(this), nullptr);
    if (reward.IsPending()) StartRoutine(WatchForOverdueReward());
}

engine::Routine MatchResultDialog::WatchForOverdueReward() {
    co_await engine::Seconds(overdueAfter);
    overduePanel->Object().SetActive(true);
}

void MatchResultDialog::ShowReward(const std::shared_ptr<player::MatchReward>& paid) {
    // Stops `WatchForOverdueReward`, or the panel could still cover the widget after the reward
    // has arrived.
    StopAllRoutines();
    overduePanel->Object().SetActive(false);
    resultWidget->ShowReward(paid);
    GetService<GlobalAchievementService>()->ForceAchievementUpdate(player::EPlayerStatTypes::MatchWon);
}

void MatchResultDialog::OnClose() {
    resultShownCallback = nullptr;
    // Must go before the widget is destroyed, since `ShowReward` dereferences `resultWidget`.
    rewardListener.reset();
    StopAllRoutines();
    overduePanel->Object().SetActive(false);
    if (const auto widget = std::exchange(resultWidget, nullptr)) engine::Destroy(&widget->Object());
    // Also works if the reward arrives later.
    std::exchange(reward, {}).Done(engine::Bind<&ScheduleMatchTransitions>());
}

void MatchResultDialog::OnBackButtonPressed() {
    // While the panel is visible, the back key does the same as a tap on it. Otherwise it moves
    // the widget on.
    if (overduePanel->Object().IsActive()) return OnWidgetFinished();
    if (resultWidget) resultWidget->Step();
}

}
