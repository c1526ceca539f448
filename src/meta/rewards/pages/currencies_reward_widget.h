#pragma once

#include "engine/tween.h"
#include "engine/ui/layout/layout_groups.h"
#include "meta/rewards/pages/reward_widget.h"
#include "meta/rewards/reward_cells.h"

namespace quintara::meta {

class ContinueOverlay;

// A row of currencies that appear one after the other and count up. The first tap shows all of them at once, the next
// one closes the page. The animator has the states "Show" and "Hide" and the bool "IsVisible".
class CurrenciesRewardWidget : public RewardWidgetOf<player::SimpleValueReward> {
public:
    static void Describe(engine::Description<CurrenciesRewardWidget>& d);
    void Step() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override { rewards = std::move(items); }
    void ShowRewards() override;

    Items rewards;

private:
    enum class EShowStates { None, Showing, Presenting, WaitingForClick, Hiding };

    struct Scaling {
        static void Describe(engine::Description<Scaling>& d);
        float cellScale = 1, spacing = 0;
    };

    void OnShowCurrencies();
    engine::Routine PresentRewards();
    void WaitForClick();
    void Hide();
    engine::Routine ShrinkCells();
    void OnHidden();

    std::vector<Scaling> scaling;  // indexed by the number of cells minus 1; the last entry is also for more cells
    engine::Ref<CurrencyRewardCell> cellPrefab;
    engine::Ref<engine::HorizontalLayoutGroup> cellContainer;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ContinueOverlay> continueOverlay;
    float showInterval = 0.25f, hideDuration = 0.2f;  // in seconds

    std::vector<engine::Ref<CurrencyRewardCell>> cells;
    EShowStates currentState = EShowStates::None;
    bool skipOutro = false;
};

}
