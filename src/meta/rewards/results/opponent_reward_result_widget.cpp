/*
 * Presents the opponent's spellbook and then opens the rewards dialog. `SetData` prepares the
 * book, `Show` starts the animator, whose events spawn and hide the book, and leaving the state
 * `Show` opens the dialog. The dialog's callbacks report the page as shown, and `Hide` closes the
 * dialog.
 */
#include "meta/rewards/results/opponent_reward_result_widget.h"

#include <limits>

#include "meta/rewards/rewards_dialog.h"
#include "player/reward_definitions.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void OpponentRewardResultWidget::Describe(engine::Description<OpponentRewardResultWidget>& d) {
    using D = OpponentRewardResultWidget;
    d.Base<ResultFlowWidget>()
        .Fields<&D::animator, &D::visualsContainer>()
        .Call<&D::Event_SpawnSpellbook>("Event_SpawnSpellbook")
        .Call<&D::Event_HideSpellbook>("Event_HideSpellbook");
}

void OpponentRewardResultWidget::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Show",
                              engine::Bind<&OpponentRewardResultWidget::OpenRewardsDialog>(this));
}

void OpponentRewardResultWidget::SetData(RewardData data) {
    rewardData = std::move(data);
    // Drops the book of earlier data first. Without a definition or visuals the optional stays
    // empty, and both spellbook events do nothing.
    spellbookAnimator.reset();
    const player::OpponentRewardDetailsDefinition* const definition = rewardData.definition;
    if (definition && definition->resultVisuals.IsSet()) {
        spellbookAnimator.emplace(definition->resultVisuals, *visualsContainer);
    }
}

void OpponentRewardResultWidget::Event_SpawnSpellbook() {
    if (spellbookAnimator) spellbookAnimator->Spawn(true);
}

void OpponentRewardResultWidget::Event_HideSpellbook() {
    if (spellbookAnimator) spellbookAnimator->Hide();
}

void OpponentRewardResultWidget::Show() {
    animator->SetBool("IsVisible", true);
    // A tiny step lets the animator react to the flag at once.
    animator->Advance(std::numeric_limits<float>::min());
}

// `Hide` closes the dialog. If it closes earlier, this page finishes, too.
void OpponentRewardResultWidget::OpenRewardsDialog() {
    const auto context = std::make_shared<RewardsDialogContext>();
    // The reward is already known, so the promise is resolved before the dialog opens.
    context->rewardPromise.Resolve(rewardData.reward);
    // The dialog must not close by itself, as `Hide` does that.
    context->closeAutomatically = false;
    context->presentationFinishedCallback = engine::Bind<&OpponentRewardResultWidget::OnShown>(this);
    context->dialogClosedCallback = engine::Bind<&OpponentRewardResultWidget::OnShown>(this);
    ui::OpenDialog(context);
}

void OpponentRewardResultWidget::Hide() {
    ui::CloseDialog<RewardsDialog>();
    animator->SetBool("IsVisible", false);
    OnHidden();
}

void OpponentRewardResultWidget::HideInstantly() {
    ResultFlowWidget::HideInstantly();
    animator->Play("Hidden");
}

}
