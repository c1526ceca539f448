/*
 * Presents skin fragment rewards one after the other, driven by the events of an animator. The
 * accepted items wait in a queue; the front one fills the texts and the hero, and the trigger
 * "NextStep" starts its "Show" state. Leaving "Show" either sends the fragments in or moves
 * straight on, entering "Idle" reports the presentation state, and leaving "Hide" fetches the next
 * item, until an empty queue ends the widget. Taps arrive in Step, and `currentState` decides what
 * they cut short.
 */
#include "meta/rewards/pages/skin_reward_widgets.h"

#include "meta/rewards/pages/skin_fragment_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/buttons.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void BaseSkinFragmentRewardWidget::Describe(engine::Description<BaseSkinFragmentRewardWidget>& d) {
    using D = BaseSkinFragmentRewardWidget;
    d.Base<RewardWidget>()
        .Fields<&D::showReceivedFragments, &D::heroAnchor, &D::skinNameTxt, &D::heroNameTxt, &D::fragmentCountTxt>()
        .Fields<&D::rarityTxt, &D::animator, &D::fragmentWidget>()
        .Call<&D::Event_IncreaseFragments>("Event_IncreaseFragments");
}

void BaseSkinFragmentRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    using D = BaseSkinFragmentRewardWidget;
    fragmentWidget->FragmentAddedEvent.Add(engine::Bind<&D::OnFragmentAdded>(this));
    fragmentWidget->AddingFinishedEvent.Add(engine::Bind<&D::FinishShowing>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Show", engine::Bind<&D::OnIntroFinished>(this));
    toolbox::AddEventListener(*animator, StateEntered, "Idle", engine::Bind<&D::OnShown>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&D::ShowNextReward>(this));
}

void BaseSkinFragmentRewardWidget::SetRewards(Items items) {
    // Items without a skin go first, as the code below dereferences it unchecked. The tests of the
    // three subclasses exclude each other, so an item with a skin is accepted by one of them.
    std::erase_if(items, [this](const auto& item) { return !item->skin || !AcceptsReward(*item); });
    remainingRewards.assign(items.begin(), items.end());
}

void BaseSkinFragmentRewardWidget::ShowNextReward() {
    if (remainingRewards.empty()) return Finish();
    // Must be set before SetReward, because SetFragmentCount reads the required number from
    // `currentReward`.
    currentReward = remainingRewards.front();
    remainingRewards.pop_front();
    SetReward(*currentReward);
    currentState = EShowStates::Show;
    skipOutro = false;
    animator->SetTrigger("NextStep");
}

void BaseSkinFragmentRewardWidget::SetReward(const player::SkinFragmentReward& item) {
    const player::SkinDefinition& skin = *item.skin->Definition();
    skinNameTxt->SetKey(skin.skinName);
    heroNameTxt->SetKey(item.skin->Hero()->Definition().details.characterName);
    rarityTxt->Object().SetActive(skin.rarity);
    if (skin.rarity) {
        rarityTxt->SetKey(skin.rarity->rarityName);
        rarityTxt->TextComponent().SetColor(skin.rarity->color);
    }
    // `fragments` already contains the reward: with 30 fragments after a reward of 12, the counter
    // starts at 18 and the animation's events raise it to 30.
    SetFragmentCount(showReceivedFragments ? std::max(0, item.skin->fragments - item.amount) : skin.requiredFragments);
    heroAnchor->SetSkinUI("SkinFragmentRewardWidget", &skin);
}

void BaseSkinFragmentRewardWidget::SetFragmentCount(int count) {
    currentFragmentCount = count;
    fragmentCountTxt->SetKey("label_counter_skinFragmentReward", count,
                             currentReward->skin->Definition()->requiredFragments);
}

void BaseSkinFragmentRewardWidget::Event_IncreaseFragments() {
    // A tap may already have shown all fragments before the animation's last event.
    SetFragmentCount(std::min(currentFragmentCount + 1, currentReward->skin->fragments));
}

void BaseSkinFragmentRewardWidget::OnIntroFinished() {
    // Skip also makes the animator leave "Show", but it has set the state to Idle by then. Without
    // this test, the fragments would start to fly after the skip.
    if (currentState != EShowStates::Show) return;
    if (showReceivedFragments)
        fragmentWidget->AddFragments(currentReward->amount);
    else
        FinishShowing();
}

void BaseSkinFragmentRewardWidget::OnShown() {
    currentState = EShowStates::Idle;
    SetPresentationState(PresentationState());
}

void BaseSkinFragmentRewardWidget::Step() {
    switch (currentState) {
        case EShowStates::None:
            return;
        case EShowStates::Show:
            if (IsIntroSkipable()) Skip();
            return;
        case EShowStates::Idle:
            // Starts "Hide" almost at its end instead of jumping to the next item, so that the
            // state is still left and its event calls ShowNextReward.
            if (skipOutro) return animator->Play("Hide", 0, 0.999f);
            currentState = EShowStates::Hide;
            return animator->SetTrigger("NextStep");
        case EShowStates::Hide:
            return animator->Play("Hide", 0, 0.999f);
    }
}

void BaseSkinFragmentRewardWidget::Skip() {
    // Comes before Play, so that OnIntroFinished finds the state Idle and does nothing.
    OnShown();
    skipOutro = true;
    fragmentWidget->Stop();
    // A "NextStep" still pending from FinishShowing would otherwise lead from "Idle" straight on
    // to "Hide".
    animator->ResetTrigger("NextStep");
    animator->Play("Idle");
    SetFragmentCount(currentReward->skin->fragments);
}

void SkinUnlockedRewardWidget::Describe(engine::Description<SkinUnlockedRewardWidget>& d) {
    d.Base<BaseSkinFragmentRewardWidget>()
        .Fields<&SkinUnlockedRewardWidget::defaultSkinHeroAnchor, &SkinUnlockedRewardWidget::equipButton>();
}

void SkinUnlockedRewardWidget::InitializeWidget() {
    BaseSkinFragmentRewardWidget::InitializeWidget();
    equipButton->SetLabel(ui::LocalizedText("button_select_skinDialog"));
    equipButton->AddListener(engine::Bind<&SkinUnlockedRewardWidget::OnEquip>(this));
}

void SkinUnlockedRewardWidget::SetReward(const player::SkinFragmentReward& item) {
    BaseSkinFragmentRewardWidget::SetReward(item);
    defaultSkinHeroAnchor->SetSkinUI("SkinUnlockedRewardWidget-Default", item.skin->Definition(),
                                     item.skin->Hero()->Definition().defaultSkin);
    // The widget is reused for each unlocked skin, so this undoes the lock that OnEquip put on the
    // button for the one before.
    equipButton->SetInteractable(true);
    equipButton->SetVisible(!item.skin->Hero()->IsLocked());
}

void SkinUnlockedRewardWidget::OnEquip() {
    currentReward->skin->ActivateSkin();
    equipButton->SetInteractable(false);
}

}
