/*
 * Shows the friend bonus with its progress, timer and collect button, and runs the collection of
 * its reward. The controller takes snapshots from FriendBonusService and gives them to the widget,
 * which either jumps to them with Set or counts the score up tier by tier in a routine started by
 * AnimateTransition. If news arrives while transitionState is not None, the controller just notes
 * it in isUpdatePending and catches up when OnTransitionFinished fires. Snapshots are stored as
 * they are taken, so a new widget starts at the last one. After the reward dialog closes, the
 * collected currencies fly to the currency bar.
 */
#include "social/friends/friend_bonus_widget.h"

#include <algorithm>
#include <cmath>

#include "app/services/timer_service.h"
#include "backend/requests/reward_requests.h"
#include "engine/routine.h"
#include "engine/time.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/widgets/popup_widget.h"
#include "player/user_storage_service.h"
#include "toolbox/animation/animation_events.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

namespace rules = backend::rules;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using enum EFriendBonusStates;

// The last snapshot is stored under this key, so with another key RegisterAtWidget would not find
// what was stored before.
constexpr std::string_view storageKey = "friendBonusState";

void FriendBonusWidget::Describe(engine::Description<FriendBonusWidget>& d) {
    using D = FriendBonusWidget;
    // The animation clip finds Event_LevelUp by the name registered here. Without that call,
    // PlayTransition would not get past the two waits of a level-up.
    d.Base<AWidget>()
        .Fields<&D::animator, &D::scoreTxt, &D::timerTxt, &D::progressBar, &D::rewardLevelSegments, &D::infoPopup>()
        .Fields<&D::collectButton, &D::infoButton, &D::infoClickArea, &D::rewardSpawnAnchor, &D::tierLevelUpVisuals>()
        .Fields<&D::scoreTransitionDuration>()
        .Call<&D::Event_LevelUp>("Event_LevelUp");
}

void FriendBonusWidget::InitializeWidget() {
    collectButton->AddListener(Bind<&FriendBonusWidget::OnCollectReward>(this));
    infoButton->AddListener(Bind<&FriendBonusWidget::ToggleInfo>(this));
    infoClickArea->OnClick.Add(Bind<&FriendBonusWidget::ToggleInfo>(this));
    infoPopup->Object().SetActive(true);
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "LevelUp",
                              Bind<&FriendBonusWidget::OnLevelUpFinished>(this));
}

// An animator loses its parameters while it is inactive, so the state is set again from
// currentState.
void FriendBonusWidget::OnEnabled() { animator->SetInteger("State", static_cast<int>(currentState.state)); }

void FriendBonusWidget::OnCollectReward() {
    // During a transition currentState is still Running, so a click does nothing until the final
    // snapshot is shown.
    if (currentState.state == Collectable) collectCallback();
}

void FriendBonusWidget::ToggleInfo() {
    if (infoPopup->IsVisible()) return infoPopup->Hide(false);
    infoPopup->Show(this, static_cast<engine::Vector2>(infoButton->GetTransform().Position()));
}

engine::Vector2 FriendBonusWidget::RewardSpawnPosition() const {
    return static_cast<engine::Vector2>(rewardSpawnAnchor->Position());
}

void FriendBonusWidget::SetTimer(engine::TimeSpan timeLeft) {
    if (timeLeft <= engine::TimeSpan()) return timerTxt->SetKey("label_readyToCollect_friendBonus");
    timerTxt->SetText(ui::LocalizedTimerWithUnits(timeLeft, 2));
}

void FriendBonusWidget::Set(const FriendBonusSnapshot& snapshot) {
    StopTransition();
    Show(snapshot);
}

// Shows a snapshot at once and makes it the currentState from which the next transition starts.
// The animator gets the corrected state, not the one in the snapshot.
void FriendBonusWidget::Show(const FriendBonusSnapshot& snapshot) {
    const FriendBonusTiers& tiers = GetService<FriendBonusService>()->Tiers();
    const auto* const reached = rules::ReachedFriendBonusTier(tiers, snapshot.score);
    currentState = snapshot;
    if (!reached && snapshot.state == Collectable)
        currentState.state = Running;  // no tier was reached, so there is no reward
    animator->SetInteger("State", static_cast<int>(currentState.state));
    const auto* const next = rules::NextFriendBonusTier(tiers, snapshot.score);
    ShowReachedTiers(reached ? reached->level : 0);
    // Once the last tier is reached there is no next one, and that last tier is shown as full. If
    // there is neither, the text and the bar stay as they are.
    if (const auto* const shown = next ? next : reached) ShowScore(static_cast<float>(snapshot.score), *shown);
}

void FriendBonusWidget::ShowScore(float score, const FriendBonusTier& tier) {
    const auto required = static_cast<float>(tier.RequiredScore());
    // With a startScore of 5 and a required score of 10, a score of 8 gives 3 in the tier and a
    // bar at 0.3. The clamp keeps a score beyond the last tier at 10 of 10.
    const float inTier = std::clamp(score - static_cast<float>(tier.startScore), 0.0f, required);
    scoreTxt->SetKey("label_progress_friendBonus", static_cast<int>(std::nearbyint(inTier)), tier.RequiredScore());
    progressBar->SetProgress(required > 0 ? inTier / required : 1);
}

void FriendBonusWidget::ShowReachedTiers(int count) {
    for (int i = 0; i < std::ssize(rewardLevelSegments); ++i) rewardLevelSegments[i]->SetActive(i < count);
}

// Levels count from 1 and segments from 0, so level 2 takes segment 1. A level without a segment
// leaves the visuals where they are.
void FriendBonusWidget::PlaceLevelUpVisuals(int level) {
    if (level < 1 || level > std::ssize(rewardLevelSegments)) return;
    const engine::Transform& segment = rewardLevelSegments[level - 1]->GetTransform();
    tierLevelUpVisuals->SetWorldPlace(segment.Position(), segment.Rotation(), segment.LossyScale());
    tierLevelUpVisuals->SetSize(segment.Size());
}

void FriendBonusWidget::AnimateTransition(const FriendBonusSnapshot& now) {
    StopTransition();
    // Only progress is animated: from Running to Collectable, even at the same score, or to a
    // higher score while still Running. A lower score or a collected bonus is shown directly, as
    // is any change while the object is inactive.
    const bool isWorthIt = currentState.state == Running &&
                           (now.state == Collectable || (now.state == Running && now.score > currentState.score));
    if (isWorthIt && Object().IsActiveInHierarchy()) {
        // Set before the routine starts, so that it cannot overwrite a later state that the
        // routine sets itself.
        transitionState = ETransitionState::Score;
        transition = StartRoutine(PlayTransition(currentState, now));
        return;
    }
    Show(now);
    OnTransitionFinished();
}

// Counts the score up in legs that end at a tier's total or at the new score. With totals of 5 and
// 15, going from 3 to 8 counts 3 to 5, plays the level-up, and then counts 5 to 8. Both snapshots
// are taken by value, because the routine outlives the call and Show overwrites currentState.
engine::Routine FriendBonusWidget::PlayTransition(FriendBonusSnapshot previous, FriendBonusSnapshot now) {
    // A copy, as they change with the player's area.
    const FriendBonusTiers tiers = GetService<FriendBonusService>()->Tiers();
    Show(previous);
    for (int score = previous.score; score < now.score;) {
        const FriendBonusTier* const tier = rules::NextFriendBonusTier(tiers, score);
        if (!tier) break;
        const int target = std::min(now.score, tier->totalRequiredScore);
        // Each leg takes the same time, however many points it covers. A duration of 0 skips the
        // loop, and with it the division by that duration.
        for (float elapsed = 0; elapsed < scoreTransitionDuration;
             elapsed += engine::The<engine::Clock>().DeltaTime()) {
            ShowScore(
                std::lerp(static_cast<float>(score), static_cast<float>(target), elapsed / scoreTransitionDuration),
                *tier);
            co_await engine::NextFrame();
        }
        // The loop ends before the interpolation reaches its end, so the exact target is shown
        // here.
        ShowScore(static_cast<float>(target), *tier);
        score = target;
        const FriendBonusTier* const next = rules::NextFriendBonusTier(tiers, score);
        // If the tier is still the next one, the new score lies within it and the counting is
        // done. If there is no next tier, the last one was completed, and the bar has nothing to
        // move on to.
        if (next == tier || !next) break;

        // The waiting state has to be set before the trigger. Event_LevelUp and OnLevelUpFinished
        // just overwrite transitionState, so setting it afterwards could wipe out their answer.
        transitionState = ETransitionState::WaitingForLevelUp;
        PlaceLevelUpVisuals(tier->level);
        animator->SetTrigger("LevelUp");
        co_await WaitWhile(ETransitionState::WaitingForLevelUp);
        transitionState = ETransitionState::WaitingForLevelupFinish;
        ShowReachedTiers(tier->level);
        ShowScore(static_cast<float>(score), *next);
        co_await WaitWhile(ETransitionState::WaitingForLevelupFinish);
    }
    Show(now);
    // Checks currentState and not `now`, because Show turns a collectable snapshot without a
    // reached tier back into Running.
    if (currentState.state == Collectable) {
        PlaceLevelUpVisuals(static_cast<int>(tiers.size()));
        animator->SetTrigger("BecomesCollectable");
    }
    // Must be None before the callbacks run, or ScheduleStateUpdate would still see a transition
    // and leave its update pending.
    transitionState = ETransitionState::None;
    OnTransitionFinished();
}

engine::Until FriendBonusWidget::WaitWhile(ETransitionState state) {
    return engine::Until([this, state] { return transitionState != state; });
}

// Listeners hear of a stopped transition as they do of a completed one, so a pending update is not
// lost. Without a transition nothing is called.
void FriendBonusWidget::StopTransition() {
    if (!IsInTransition()) return;
    StopRoutine(transition);
    transitionState = ETransitionState::None;
    OnTransitionFinished();
}

void FriendBonusWidgetController::Describe(engine::Description<FriendBonusWidgetController>& d) {
    d.Base<AWidgetController<FriendBonusWidget>>();
}

void FriendBonusWidgetController::RegisterAtWidget(FriendBonusWidget& widget) {
    const auto service = GetService<FriendBonusService>();
    widget.SetCollectCallback(Bind<&FriendBonusWidgetController::Collect>(this));
    widget.OnTransitionFinished.Add(Bind<&FriendBonusWidgetController::OnTransitionFinished>(this));
    service->friendBonusCooldown.OnUpdated.AddListener(Bind<&FriendBonusWidget::SetTimer>(&widget));
    widget.SetTimer(service->friendBonusCooldown.TimeLeft());
    widget.Set(GetService<player::UserStorageService>()->ParseValue<FriendBonusSnapshot>(storageKey));
    // DisableUpdating does not remove this listener, so a collected reward is shown even while
    // updating is off.
    GetSignal<FriendBonusCollectedSignal>().AddListener(Bind<&FriendBonusWidgetController::OnCollected>(this));
}

void FriendBonusWidgetController::EnableUpdating() {
    // A second call would otherwise add the listeners twice.
    if (isUpdating) return;
    isUpdating = true;
    ScheduleStateUpdate();
    GetSignal<FriendBonusScoreChangedSignal>().AddListener(
        Bind<&FriendBonusWidgetController::ScheduleStateUpdate>(this));
    GetSignal<FriendBonusCollectableSignal>().AddListener(
        Bind<&FriendBonusWidgetController::ScheduleStateUpdate>(this));
}

void FriendBonusWidgetController::DisableUpdating() {
    isUpdating = isUpdatePending = false;
    GetSignal<FriendBonusScoreChangedSignal>().RemoveListener(
        Bind<&FriendBonusWidgetController::ScheduleStateUpdate>(this));
    GetSignal<FriendBonusCollectableSignal>().RemoveListener(
        Bind<&FriendBonusWidgetController::ScheduleStateUpdate>(this));
}

void FriendBonusWidgetController::ScheduleStateUpdate() {
    // Several signals during one transition lead to a single update, which takes the state current
    // at that time. The flag is false before AnimateTransition, so its immediate
    // OnTransitionFinished does not call back into this method.
    isUpdatePending = Widget().IsInTransition();
    if (!isUpdatePending) Widget().AnimateTransition(TakeCurrentState());
}

void FriendBonusWidgetController::OnTransitionFinished() {
    if (isUpdatePending) ScheduleStateUpdate();
}

// Returns the current state, and stores it as the one that the player saw last.
FriendBonusSnapshot FriendBonusWidgetController::TakeCurrentState() {
    const FriendBonusSnapshot current = GetService<FriendBonusService>()->GetCurrent();
    GetService<player::UserStorageService>()->SetJsonValue(storageKey, current);
    return current;
}

// The currency bar is not updated until the reward has been presented and flies there.
void FriendBonusWidgetController::Collect() {
    const auto service = GetService<FriendBonusService>();
    const FriendBonusSnapshot current = service->GetCurrent();
    const FriendBonusTier* const reached = rules::ReachedFriendBonusTier(service->Tiers(), current.score);
    if (current.state != Collectable || !reached) return;
    // The checks have to come before the switch below. AnimateCurrencies undoes it after the
    // dialog closes, so a return without a dialog would leave the automatic update off.
    if (GetService<meta::RewardService>()->IsRewardOverdue()) return;
    GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
    // Forgets the reward of an earlier collection, which AnimateCurrencies would otherwise animate
    // again if the new one has not arrived.
    collectedReward = nullptr;
    const auto announce = [](const std::shared_ptr<player::Reward>& reward) {
        GetSignal<FriendBonusCollectedSignal>().Dispatch(reward);
        return reward;
    };
    constexpr const char* chests[] = {"label_reward_woodenChest", "label_reward_silverChest",
                                      "label_reward_goldenChest"};
    const auto context = std::make_shared<meta::RewardsDialogContext>();
    // Level 1 gives index 0, the wooden chest, and level 3 or higher gives index 2, the golden
    // one.
    context->introFactory = std::make_shared<meta::InstantRewardIntroFactory>(
        chests[std::clamp(reached->level, 1, 3) - 1], meta::ERewardIntroType::FriendBonus);
    context->rewardPromise = backend::CollectFriendBonusBackendRequest::SendRequest(false).Then(announce);
    context->dialogClosedCallback = Bind<&FriendBonusWidgetController::OnRewardClosed>(this);
    ui::OpenDialog(context);
}

void FriendBonusWidgetController::OnCollected(const std::shared_ptr<player::Reward>& reward) {
    collectedReward = reward;
    // Cleared before Set, which stops a running transition. The callback of that would otherwise
    // start the pending update in the middle of this one.
    isUpdatePending = false;
    Widget().Set(TakeCurrentState());
}

void FriendBonusWidgetController::OnRewardClosed() {
    GetService<app::TimerService>()->AddTimer(Bind<&FriendBonusWidgetController::AnimateCurrencies>(this), 0.2f);
}

// The player may have left the dialog before his reward arrived. RewardsDialog then updates the currency bar.
void FriendBonusWidgetController::AnimateCurrencies() {
    // Comes before the check for the reward, so that the bar updates itself again even if none has
    // arrived.
    GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
    if (!collectedReward) return;
    auto animation = meta::CurrencyAnimationData::CreateFlow(Widget().RewardSpawnPosition());
    for (const auto currency : {player::ERewardType::SOFT_CURRENCY, player::ERewardType::HARD_CURRENCY}) {
        const int amount = collectedReward->GetRewardAmount(currency);
        if (amount > 0) animation.Add(currency, collectedReward->newProfileState.GetCurrencyAmount(currency), amount);
    }
    GetSignal<ui::UpdateCurrencyBarSignal>().Dispatch(ui::CurrencyBarContext{.isVisible = true, .autoHide = 3}, false);
    GetSignal<meta::AnimateCurrencyCollectionSignal>().Dispatch(animation);
}

}
