#pragma once

#include <optional>

#include "engine/animation/animator.h"
#include "meta/rewards/pages/spellbook_animator.h"
#include "meta/rewards/results/result_flow_widget.h"

namespace quintara::player {
struct OpponentRewardDetailsDefinition;
struct Reward;
}

namespace quintara::meta {

// The last page of a victory: the spellbook of the opponent, and then the rewards dialog with what it holds. The page
// ends when the dialog has shown that.
//
// Its animator has the parameter "IsVisible" and the states "Show" and "Hidden", and lets the book appear and vanish.
class OpponentRewardResultWidget : public ResultFlowWidget {
public:
    struct RewardData {
        const player::OpponentRewardDetailsDefinition* definition = nullptr;  // null if there is no book
        std::shared_ptr<player::Reward> reward;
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
    void OpenRewardsDialog();
    void Event_SpawnSpellbook();
    void Event_HideSpellbook();

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::SceneObject> visualsContainer;

    RewardData rewardData;
    std::optional<AsyncSpellbookAnimator> spellbookAnimator;
};

}
