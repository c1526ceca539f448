/*
 * Sorts the heroes' keys, builds a cell for each and reveals the cells one after the other.
 * ShowRewards prepares the whole page while the cells wait, and entering the animator's "Idle"
 * state starts the reveal. Both the routine and the shortcut taken by Step end in WaitForClick,
 * after which a tap hides the page. Leaving "Hide" calls Finish.
 */
#include "meta/rewards/pages/hero_keys_reward_widget.h"

#include <algorithm>
#include <limits>

#include "meta/widgets/continue_overlay.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

namespace {

int SortingOrder(const std::shared_ptr<player::HeroKeysReward>& item) {
    // Rewards without a hero get the largest value and so go to the end of the list.
    return item->hero ? item->hero->Definition().sortingOrder : std::numeric_limits<int>::max();
}

}

void HeroKeysRewardWidget::Describe(engine::Description<HeroKeysRewardWidget>& d) {
    using D = HeroKeysRewardWidget;
    d.Base<RewardWidget>()
        .Fields<&D::delayBetweenHeroes, &D::animator, &D::headlineTxt, &D::hintTxt, &D::totalKeysTxt>()
        .Fields<&D::listContainer, &D::cellPrefab, &D::continueOverlay, &D::scaleOfFew>();
}

void HeroKeysRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateEntered, "Idle", engine::Bind<&HeroKeysRewardWidget::OnShown>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&HeroKeysRewardWidget::OnHidden>(this));
}

void HeroKeysRewardWidget::ShowRewards() {
    headlineTxt->SetKey("label_header_keyRewards");
    hintTxt->SetKey("label_hint_keyRewards");
    ui::Hide(*continueOverlay, true);
    // Stable, so that rewards with the same sorting order keep the order in which they came. It
    // must run before the cells are created, since they are added in this order.
    std::ranges::stable_sort(rewards, {}, SortingOrder);
    // Exactly four cells are arranged by a fixed number of rows, any other number by a fixed
    // number of columns.
    listContainer->constraint =
        rewards.size() == 4 ? engine::EGridConstraint::FixedRowCount : engine::EGridConstraint::FixedColumnCount;
    if (rewards.size() <= 4) listContainer->GetTransform().SetLocalScale({scaleOfFew, scaleOfFew, 1});
    int total = 0;
    for (const auto& item : rewards) {
        total += item->amount;
        cells.push_back(&engine::Instantiate(*cellPrefab, &listContainer->Object()));
        cells.back()->SetReward(*item);
    }
    totalKeysTxt->SetKey("label_keyAmount_keyRewards", total);
    currentState = EShowStates::Show;
    animator->SetBool("IsVisible", true);
}

void HeroKeysRewardWidget::OnShown() {
    // The jump to "Idle" in Step enters the state that calls this method. Without the check the
    // reveal would start over behind cells that are already visible.
    if (skipped) return;
    currentState = EShowStates::ShowHeroes;
    StartRoutine(ShowHeroes());
}

engine::Routine HeroKeysRewardWidget::ShowHeroes() {
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->SetVisible(true);
        co_await engine::Seconds(delayBetweenHeroes);
    }
    WaitForClick();
}

void HeroKeysRewardWidget::ShowHeroesInstantly() {
    skipped = true;
    // Also stops a reveal that the jump to "Idle" may just have started, so WaitForClick is not
    // reached twice.
    StopAllRoutines();
    for (const auto& cell : cells) cell->ShowInstantly();
    SetPresentationState(ERewardPresentationStates::HeroKeys);
    WaitForClick();
}

void HeroKeysRewardWidget::WaitForClick() {
    currentState = EShowStates::Idle;
    ui::Show(*continueOverlay, false);
}

void HeroKeysRewardWidget::Step() {
    switch (currentState) {
        case EShowStates::None:
            return;
        case EShowStates::Show:
            // Ends the opening animation before the cells are shown; during ShowHeroes the
            // animator is already there.
            animator->Play("Idle");
            [[fallthrough]];
        case EShowStates::ShowHeroes:
            return ShowHeroesInstantly();
        case EShowStates::Idle:
            return Hide();
        case EShowStates::Hide:
            return animator->Play("Hide", 0, 0.999f);
    }
}

void HeroKeysRewardWidget::Hide() {
    currentState = EShowStates::Hide;
    ui::Hide(*continueOverlay, true);
    // A player who skipped the reveal does not have to wait for the cells to hide either.
    if (skipped) return animator->Play("Hide", 0, 0.999f);
    animator->SetBool("IsVisible", false);
    for (const auto& cell : cells) cell->SetVisible(false);
}

void HeroKeysRewardWidget::OnHidden() {
    currentState = EShowStates::None;
    Finish();
}

}
