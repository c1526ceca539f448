/*
 * Displays the reward of a map slot, with one widget class for each way to obtain it. SetReward
 * stores the shared reward and sets pictures, texts and animator parameters; Spawn and Collect
 * only start animations or sounds on top of that. The chests change only through these calls. The
 * quest widget also follows signals and a countdown timer, which all read the stored reward and
 * lead to UpdateState, UpdateHeroSkin or UpdateQuestTimer.
 */
#include "meta/world/widgets/slot_reward_widgets.h"

#include "core/messaging/global_context.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/world/widgets/map_hero.h"
#include "player/hero.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/reward_description_definition.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using ERewardStates = player::MapReward::ERewardStates;

void SlotRewardWidget::Describe(engine::Description<SlotRewardWidget>& d) {
    d.Base<AWidget>().Fields<&SlotRewardWidget::animator>();
}

void InstantSlotRewardWidget::Describe(engine::Description<InstantSlotRewardWidget>& d) {
    using D = InstantSlotRewardWidget;
    d.Base<SlotRewardWidget>().Fields<&D::collectAudio, &D::chest, &D::openChest, &D::chestsByTitle>();
}

void InstantSlotRewardWidget::Pictures::Describe(engine::Description<Pictures>& d) {
    d.Fields<&Pictures::closed, &Pictures::open>();
}

void InstantSlotRewardWidget::SetReward(std::shared_ptr<player::MapReward> value, bool forceUpdate) {
    reward = std::move(value);
    const auto* const description = reward->rewardDefinition->GetDescription(*reward);
    // Both pictures are replaced together, so the closed and the open chest always match.
    if (const auto found = chestsByTitle.find(description ? description->title : ""); found != chestsByTitle.end()) {
        chest->SetSprite(found->second.closed);
        openChest->SetSprite(found->second.open);
    }
    animator->SetBool("IsCollectable", !reward->isLocked);
    // Without forceUpdate, the parameter above leaves the change to the animator's own
    // transitions.
    if (!forceUpdate) return;
    animator->Play(reward->isLocked ? "Locked" : "Collectable");
    animator->Advance(0);
}

void InstantSlotRewardWidget::Collect() {
    animator->SetTrigger("Collect");
    if (collectAudio) ui::PlayAny(collectAudio);
}

void SeasonEndSlotRewardWidget::Describe(engine::Description<SeasonEndSlotRewardWidget>& d) {
    using D = SeasonEndSlotRewardWidget;
    d.Base<SlotRewardWidget>().Fields<&D::collectAudio, &D::chestContainer>();
}

// The second parameter is ignored: an unlocked reward goes straight to its idle state in either
// case.
void SeasonEndSlotRewardWidget::SetReward(std::shared_ptr<player::MapReward> value, bool) {
    reward = std::move(value);
    const auto* const details = reward->rewardDefinition->seasonEndRewardDetails;
    // The chest is created once, for the first reward that has details. Later calls keep it, and
    // without details the container stays as it is.
    if (!chestInstance && details) {
        auto& assets = engine::The<engine::Assets>();
        chestInstance = &engine::Instantiate(assets.LoadTemplate(details->mapChestPrefab), chestContainer.Get());
    }
    if (!reward->isLocked) animator->Play("Idle");
    animator->Advance(0);
}

void SeasonEndSlotRewardWidget::Collect() {
    animator->SetTrigger("Collect");
    if (collectAudio) ui::PlayAny(collectAudio);
}

void QuestSlotRewardWidget::Describe(engine::Description<QuestSlotRewardWidget>& d) {
    using D = QuestSlotRewardWidget;
    d.Base<SlotRewardWidget>().Fields<&D::notStartedTxt, &D::timerTxt, &D::heroAnchor, &D::icon>();
}

void QuestSlotRewardWidget::InitializeWidget() {
    timers = core::GlobalContext::GetService<app::TimerService>();
    GetSignal<MapSlotUpdatedSignal>().AddListener(engine::Bind<&QuestSlotRewardWidget::OnMapSlotUpdated>(this));
    GetSignal<player::HeroUpdatedSignal>().AddListener(engine::Bind<&QuestSlotRewardWidget::OnHeroChanged>(this));
}

void QuestSlotRewardWidget::DestroyWidget() {
    // Without a reward, the signal handlers and the timer function return early, so a late call no
    // longer touches the texts or the hero.
    reward = nullptr;
    if (timers) timers->RemoveTimer(timerHandle);
}

void QuestSlotRewardWidget::SetReward(std::shared_ptr<player::MapReward> value, bool forceUpdate) {
    // For the same object, only the state is refreshed, with an animation. Another reward takes
    // the full path below and appears instantly, even if forceUpdate is false.
    if (value == reward && !forceUpdate) return UpdateState(false);  // the backend may have updated the same object
    reward = std::move(value);
    const player::RewardDefinition& definition = *reward->rewardDefinition;
    if (const auto* const description = definition.GetDescription(*reward)) {
        notStartedTxt->SetKey(description->mapDescription);
    }
    // Without an icon path, the icon keeps its present picture.
    if (definition.questDetails && !definition.questDetails->questIconAssetPath.empty()) {
        icon->LoadSprite(definition.questDetails->questIconAssetPath);
    }
    animator->SetInteger("StarCount", definition.starCount);
    animator->SetBool("IsLocked", reward->isLocked);
    UpdateState(true);
}

void QuestSlotRewardWidget::UpdateState(bool instant) {
    // A locked quest is only a preview with a `timeLeft` of 0, for which State() would return Finished.
    const ERewardStates state = reward->isLocked ? ERewardStates::NotStarted : reward->State();
    // The number selects the animator's state during a transition, whereas the jump below goes by
    // name. Enum values and names must therefore both fit the animator.
    animator->SetInteger("State", static_cast<int>(state));
    if (instant) {
        animator->Play(reward->isLocked ? "Locked" : engine::EnumName(state));
        animator->Advance(0);
    }
    // The old timer goes first in every state, so repeated updates of a running quest never leave
    // two timers. The exchange also empties the handle, so it can't be removed twice.
    timers->RemoveTimer(std::exchange(timerHandle, {}));
    if (state == ERewardStates::Running) {
        // Shows the time at once instead of leaving the text to the timer's first tick.
        UpdateQuestTimer();
        timerHandle = timers->AddTimer(engine::Bind<&QuestSlotRewardWidget::UpdateQuestTimer>(this),
                                       app::countdownInterval, true);
    }
    UpdateHeroSkin();
}

void QuestSlotRewardWidget::UpdateHeroSkin() {
    if (!reward) return;
    // The state alone isn't enough: front() needs at least one assigned hero. In all other cases
    // the anchor is cleared, which also removes the hero of an earlier quest.
    const bool hasStarted = reward->State() != ERewardStates::NotStarted && !reward->assignedHeroes.empty();
    const player::Hero* const hero = hasStarted ? reward->assignedHeroes.front() : nullptr;
    if (!hero) return heroAnchor->Clear();
    ShowMapHero(*heroAnchor, "QuestSlotReward", hero->ActiveSkin().Definition());
}

void QuestSlotRewardWidget::UpdateQuestTimer() {
    if (!reward) return;
    // A countdown that has run past its end, for example to -3, is shown as 0.
    timerTxt->SetText(ui::LocalizedTimerWithUnits(engine::TimeSpan::FromSeconds(std::max(reward->timeLeft, 0)), 2));
}

void QuestSlotRewardWidget::OnMapSlotUpdated(const player::MapSlot& slot) {
    // The signal reports any slot, so the address of the reward's owner picks out the updates
    // meant for this widget.
    if (reward && reward->owner == &slot) UpdateState(false);
}

}
