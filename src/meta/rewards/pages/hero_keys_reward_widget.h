#pragma once

#include "engine/ui/layout/layout_groups.h"
#include "meta/rewards/pages/reward_widget.h"
#include "meta/rewards/reward_cells.h"

namespace quintara::meta {

class ContinueOverlay;

// The keys that heroes have received, each with the hero's picture, and their sum. The animator has the states "Idle"
// and "Hide" and the bool "IsVisible".
class HeroKeysRewardWidget : public RewardWidgetOf<player::HeroKeysReward> {
public:
    static void Describe(engine::Description<HeroKeysRewardWidget>& d);
    void Step() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override { rewards = std::move(items); }
    void ShowRewards() override;

private:
    enum class EShowStates { None, Show, ShowHeroes, Idle, Hide };

    void OnShown();
    engine::Routine ShowHeroes();
    void ShowHeroesInstantly();
    void WaitForClick();
    void Hide();
    void OnHidden();

    float delayBetweenHeroes = 0.2f;  // in seconds
    float scaleOfFew = 1;             // the scale for up to four cells
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> headlineTxt, hintTxt, totalKeysTxt;
    engine::Ref<engine::GridLayoutGroup> listContainer;
    engine::Ref<HeroKeyRewardCell> cellPrefab;
    engine::Ref<ContinueOverlay> continueOverlay;

    Items rewards;
    std::vector<engine::Ref<HeroKeyRewardCell>> cells;
    EShowStates currentState = EShowStates::None;
    bool skipped = false;
};

}
