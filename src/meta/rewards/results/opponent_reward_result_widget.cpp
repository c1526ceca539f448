#include "meta/rewards/results/opponent_reward_result_widget.h"

#include <limits>

#include "meta/rewards/rewards_dialog.h"
#include "meta/widgets/async_images.h"
#include "player/reward_definitions.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void OpponentRewardResultWidget::Describe(engine::Description<OpponentRewardResultWidget>& d) {
    using D = OpponentRewardResultWidget;
    d.Base<ResultFlowWidget>().Fields<&D::animator, &D::spellbook>();
}

void OpponentRewardResultWidget::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Show",
                              engine::Bind<&OpponentRewardResultWidget::OpenRewardsDialog>(this));
}

void OpponentRewardResultWidget::SetData(RewardData data) {
    rewardData = std::move(data);
    SetSpellbook(rewardData.definition);
}

void OpponentRewardResultWidget::SetSpellbook(const player::OpponentRewardDetailsDefinition* definition) {
    const bool hasBook = definition && definition->resultVisuals.IsSet();
    spellbook->Object().SetActive(hasBook);
    if (hasBook) spellbook->SetMainAsset(definition->resultVisuals);
}

void OpponentRewardResultWidget::Show() {
    animator->SetBool("IsVisible", true);
    animator->Advance(std::numeric_limits<float>::min());
}

// The dialog stays open until the page is hidden. If it ends early, the page has ended, too.
void OpponentRewardResultWidget::OpenRewardsDialog() {
    const auto context = std::make_shared<RewardsDialogContext>();
    context->rewardPromise.Resolve(rewardData.reward);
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
