#pragma once

#include <optional>

#include "meta/rewards/match_result_widget.h"

namespace quintara::ui {
class BaseButton;
class ClickablePanel;
}

namespace quintara::meta {

class GrantedItemsView;

// Names the result, and then lists what the match has paid. The player may go on when the reward is there or overdue.
class SummaryMatchResultWidget : public MatchResultWidget {
public:
    static void Describe(engine::Description<SummaryMatchResultWidget>& d);

    void ShowIntro(const player::Hero*) override { StartRoutine(Present()); }
    void ShowReward(const std::shared_ptr<MatchReward>& reward) override;
    void Step() override;

protected:
    void InitializeWidget() override;

private:
    engine::Routine Present();
    void ShowSummary();
    void AllowToContinue();

    engine::Ref<ui::ClickablePanel> clickArea;
    engine::Ref<engine::SceneObject> summary, waitingVisuals, unpaidVisuals, overdueVisuals;
    engine::Ref<GrantedItemsView> itemsView;
    engine::Ref<ui::BaseButton> continueButton;
    float introDuration = 1.5f, overdueAfter = 5;  // in seconds

    std::optional<RewardItems> items;  // none until the reward has come
};

}
