/*
 * Drives the presentation as a state machine in which taps and finished animations take turns. The
 * banner and the reward may be ready in either order; CheckStart lets the first tap through when
 * both are there. From then on, a tap in WaitForClick hides the banner or the current page, the
 * hide callback calls ShowNextWidget, and the page's own callback returns to WaitForClick.
 * BuildQueue has to fill the queue before that first tap, because an empty queue means that the
 * presentation is over.
 */
#include "meta/rewards/results/pvp_victory_widget.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "match/engine/input_signals.h"
#include "match/modes/game_mode.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/rewards/results/banner_result_widget.h"
#include "meta/rewards/results/chest_result_widget.h"
#include "meta/rewards/results/map_progress_result_widget.h"
#include "meta/rewards/results/opponent_reward_result_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/continue_overlay.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/reward_definitions.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;
using player::ERewardType;

void PvPVictoryWidget::Describe(engine::Description<PvPVictoryWidget>& d) {
    using D = PvPVictoryWidget;
    d.Base<MatchResultWidget>()
        .Fields<&D::bannerWidget, &D::mapProgressWidget, &D::chestWidget, &D::opponentRewardWidget, &D::heroAnchor,
                &D::continueOverlay, &D::waitingVisuals>();
}

void PvPVictoryWidget::InitializeWidget() { ui::Hide(*continueOverlay, true); }

void PvPVictoryWidget::ShowIntro(const player::Hero* matchHero) {
    state = EStates::Intro;
    hero = matchHero;
    if (hero) {
        previousHeroState = {.definitionId = hero->Definition().Id(), .rank = hero->Rank(), .keys = hero->keys};
        heroAnchor->SetSkinUI("PvPVictoryWidget", hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
    }
    bannerWidget->Show(Bind<&PvPVictoryWidget::OnBannerShown>(this));
}

void PvPVictoryWidget::OnBannerShown() {
    heroAnchor->PlayVictoryAnimation();
    introFinished = true;
    CheckStart();
}

// A null reward leaves the queue empty, so the tap after the banner finishes the presentation. The
// progress pages need the hero that ShowIntro has stored.
void PvPVictoryWidget::ShowReward(const std::shared_ptr<player::MatchReward>& reward) {
    if (reward) BuildQueue(*reward);
    rewardsReceived = true;
    CheckStart();
}

static void ShowWonAchievements() {
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::MatchWon);
}

void PvPVictoryWidget::CheckStart() {
    ShowWonAchievements();
    // If the banner ends first, this shows the waiting visuals; the later call from ShowReward
    // hides them.
    waitingVisuals->SetActive(!rewardsReceived);
    if (introFinished && rewardsReceived) WaitForClick();
}

void PvPVictoryWidget::WaitForClick() {
    state = EStates::WaitForClick;
    ui::Show(*continueOverlay, false);
}

// A victory over a friend pays nothing, so it has neither progress nor a chest to show. A ranked one can also pay
// nothing while the area's boss waits, but its hero may have reached a new rank.
static bool HasProgress(const player::Reward& reward) {
    using enum match::EMatchTypes;
    // A reward without this detail falls back to PvPMatch and so counts as ranked.
    const auto type = reward.GetDetail(player::ERewardDetails::MatchType, PvPMatch);
    const bool isRanked = type != FriendMatch && type != ClanTrainingMatch;
    return !reward.rewards.empty() || (isRanked && reward.previousProfileState.worldState.bossAvailable);
}

void PvPVictoryWidget::BuildQueue(const player::MatchReward& reward) {
    if (reward.reward && HasProgress(*reward.reward) && hero) {
        // The reward may have changed the hero before `ShowIntro` stored his state.
        const auto& heroBefore = reward.reward->previousProfileState.hero;
        // The IDs are compared so that a snapshot of another hero can't supply the rank and keys.
        // Both are read below, so this must come before SetMapProgress and SetData.
        if (heroBefore && heroBefore->definitionId == hero->Definition().Id()) previousHeroState = *heroBefore;
        SetMapProgress(reward);
        chestWidget->SetData({.previousKeys = previousHeroState.keys,
                              .newKeys = hero->keys,
                              .softCurrency = reward.reward->GetRewardAmount(ERewardType::SOFT_CURRENCY),
                              .hardCurrency = reward.reward->GetRewardAmount(ERewardType::HARD_CURRENCY)});
        widgetQueue = {mapProgressWidget.Get(), chestWidget.Get()};
    }
    // The opponent's reward gets its page even if the match brought no progress.
    if (!reward.opponentReward) return;
    const auto* const definition = player::Database().GetRewardDefinition(reward.opponentRewardDefinitionId);
    opponentRewardWidget->SetData({definition ? definition->opponentRewardDetails : nullptr, reward.opponentReward});
    widgetQueue.push_back(opponentRewardWidget.Get());
    showContinueOnFinish = false;
}

static int GetHighestHeroRank(const player::Hero& excludedHero) {
    int highest = 1;
    for (const auto& each : player::LocalUser().heroStorage.GetHeroes()) {
        // The match hero's live rank may already be the new one, so he is left out and the caller
        // adds his old rank.
        if (each.get() != &excludedHero) highest = std::max(highest, each->Rank());
    }
    return highest;
}

void PvPVictoryWidget::SetMapProgress(const player::MatchReward& reward) {
    const player::PlayerProfileSnapshot& before = reward.reward->previousProfileState;
    const player::PlayerProfileSnapshot& after = reward.reward->newProfileState;
    const player::AreaDefinition* const area = player::Database().GetAreaDefinition(before.worldState.areaId);
    // If the hero rises from 1 to 2 and all others have rank 1, this is max(1, 1) >= 2, thus
    // false. With an old team bonus of 1, isFirstTeamBonus is then true.
    const bool hasReachedRank2 = std::max(GetHighestHeroRank(*hero), previousHeroState.rank) >= 2;
    std::optional<MapProgressResultWidget::HeroRankUpData> rankUp;
    // Without a new rank, `rankUp` stays empty.
    if (previousHeroState.rank < hero->Rank()) {
        rankUp = {.newHeroRank = hero->Rank(),
                  .isNewMaxHeroRank = reward.newHighestRankReached,
                  .newTeamBonus = after.teamBonus};
    }
    mapProgressWidget->SetData({.hero = hero,
                                .heroRank = previousHeroState.rank,
                                .stagePoints = reward.reward->GetRewardAmount(ERewardType::STAGE_POINTS),
                                .stageId = before.worldState.stageId,
                                .pointsOnStage = after.worldState.stagePoints,
                                .isFirstTeamBonus = before.teamBonus <= 1 && !hasReachedRank2,
                                .isNewStageUnlock = before.worldState.stageId != after.worldState.stageId,
                                .isBossStage = area && area->IsLastStage(before.worldState.stageId),
                                .previousTeamBonus = before.teamBonus,
                                .consumedTeamBonus = reward.consumedTeamBonus},
                               rankUp);
}

void PvPVictoryWidget::ShowNextWidget() {
    state = EStates::ShowReward;
    currentWidget = widgetQueue.front();
    // The page leaves the queue before it is shown, so OnWidgetShown finds the queue empty on the
    // last page.
    widgetQueue.pop_front();
    currentWidget->Show(Bind<&PvPVictoryWidget::OnWidgetShown>(this));
}

void PvPVictoryWidget::OnWidgetShown() {
    // The opponent's page ends the presentation without another tap.
    if (widgetQueue.empty() && !showContinueOnFinish) return Finish();
    WaitForClick();
}

void PvPVictoryWidget::Step() {
    switch (state) {
        case EStates::ShowReward:
            currentWidget->OnClicked();
            return ShowWonAchievements();
        case EStates::HideReward:
            // HideInstantly drops the pending hide callback, which would otherwise call
            // ShowNextWidget a second time. The queue can't be empty here, since
            // LeaveCurrentWidget checks it before it enters this state.
            currentWidget->HideInstantly();
            core::Logger<PvPVictoryWidget>().LogDebug("HIDE REWARD!");
            ShowNextWidget();
            // `currentWidget` is already the next page, so the same tap also skips its animation.
            return currentWidget->OnClicked();
        case EStates::WaitForClick:
            return LeaveCurrentWidget();
        default:
            return;
    }
}

void PvPVictoryWidget::LeaveCurrentWidget() {
    if (widgetQueue.empty()) return Finish();
    ui::Hide(*continueOverlay, false);
    const auto onHidden = Bind<&PvPVictoryWidget::ShowNextWidget>(this);
    if (currentWidget) {
        // The state changes before Hide, because the callback sets ShowReward and must have the
        // last word.
        state = EStates::HideReward;
        return currentWidget->Hide(onHidden);
    }
    state = EStates::HideIntro;
    GetSignal<match::SetMatchInputUIVisibilitySignal>().Dispatch(false);
    bannerWidget->Hide(onHidden);
}

}
