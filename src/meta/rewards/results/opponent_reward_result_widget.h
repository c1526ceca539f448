#pragma once

#include "engine/animation/animator.h"
#include "meta/rewards/results/result_flow_widget.h"

namespace quintara::player {
struct OpponentRewardDetailsDefinition;
}

namespace quintara::meta {

class AsyncImage;
struct Reward;

// The last page of a victory: the spellbook of the opponent, and then the rewards dialog with what it holds. The page
// ends when the dialog has shown that.
//
// Its animator has the parameter "IsVisible" and the states "Show" and "Hidden".
class OpponentRewardResultWidget : public ResultFlowWidget {
public:
    struct RewardData {
        const player::OpponentRewardDetailsDefinition* definition = nullptr;  // null: there is no book
        std::shared_ptr<Reward> reward;
    };

    static void Describe(engine::Description<OpponentRewardResultWidget>& d);

    void SetData(RewardData data);
    void HideInstantly() override;
    using ResultFlowWidget::Hide;
    using ResultFlowWidget::Show;

protected:
    void InitializeWidget() override;
    void Show() override;
    void Hide() override;

private:
    void SetSpellbook(const player::OpponentRewardDetailsDefinition* definition);
    void OpenRewardsDialog();

    engine::Ref<engine::Animator> animator;
    engine::Ref<AsyncImage> spellbook;

    RewardData rewardData;
};

}
