#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <iterator>

#include "engine/animation/animator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/button.h"
#include "engine/ui/layout/layout_groups.h"
#include "meta/rewards/pages/reward_widget.h"
#include "meta/rewards/pages/spell_point_reward_visualizer.h"
#include "player/shared/spell_conversion_request.h"
#include "ui/widgets/scrolling.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class UpgradeArrow;

// A spell in the summary. A convertible one is chosen with a tap. The animator stands on the visuals, so that it begins
// with its first state, "Show", when they appear. It has the state "Burn" and the bool "IsSelected".
class SpellPointRewardSummaryCell : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellPointRewardSummaryCell>& d);

    void SetReward(std::shared_ptr<player::SpellPointsReward> item, bool convertible, engine::Callback<> onSelected);
    const player::SpellPointsReward& Reward() const { return *reward; }
    const std::shared_ptr<match::SpellVO>& Spell() const { return reward->spell; }
    bool IsConvertible() const { return isConvertible; }
    bool IsSelected() const { return isSelected; }
    engine::Transform& ConversionAnchor() const { return selectButton->GetTransform(); }

    void SetVisible(bool isVisible) { visuals->SetActive(isVisible); }
    void ShowInstantly();
    void Burn() { animator->Play("Burn"); }

protected:
    void InitializeWidget() override;

private:
    void ToggleSelection();
    void ShowDetails() { ShowSpellDetails(*reward); }
    void ShowUpgrade();

    engine::Ref<match::SpellCardVisualizer> visualizer;
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, rewardTxt;
    engine::Ref<UpgradeArrow> upgradeArrow;
    engine::Ref<engine::Button> infoButton, selectButton;
    engine::Ref<engine::SceneObject> visuals;
    engine::Ref<engine::Animator> animator;

    std::shared_ptr<player::SpellPointsReward> reward;
    engine::Callback<> onSelectedDelegate;
    bool isConvertible = false, isSelected = false;
};

// An overview of all spell points of a reward. If conversion is allowed, the player can select cards and burn them for
// unlock tokens. The animator has the bools "Visible", for the buttons, and "Burning", which selects the button.
class SpellPointRewardSummaryWidget : public RewardWidgetOf<player::SpellPointsReward> {
public:
    using ConversionHandler = engine::Callback<const player::SpellConversionRequest&>;
    using Cells = std::vector<engine::Ref<SpellPointRewardSummaryCell>>;

    static void Describe(engine::Description<SpellPointRewardSummaryWidget>& d);

    void SetConversionAllowed(ConversionHandler handler) { conditionalRewardCallback = std::move(handler); }
    bool IsConversionAllowed() const { return static_cast<bool>(conditionalRewardCallback); }
    void Step() override;

    template<std::predicate<const SpellPointRewardSummaryCell&> Test> Cells GetCells(Test test) const {
        Cells found;
        std::ranges::copy_if(cells, std::back_inserter(found),
                             [&](const auto& cell) { return std::invoke(test, *cell); });
        return found;
    }

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override { rewardQueue = SortedByHero(std::move(items), true); }
    void ShowRewards() override;
    void CleanUp() override;

private:
    enum class EShowStates { None, Show, Idle, Hide };

    engine::Routine ShowCells();
    void WaitForChoice();
    player::SpellConversionRequest GetSelection() const;
    void UpdateButtons();
    void OnConfirmed();
    engine::Routine HideCells();

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::ScrollRectScroller> scroller;
    engine::Ref<engine::GridLayoutGroup> grid;  // with a fixed number of columns
    engine::Ref<engine::CanvasGroup> touches;   // enables touches on the cells
    engine::Ref<SpellPointRewardSummaryCell> cellPrefab;
    engine::Ref<engine::SceneObject> conversionHint;
    engine::Ref<engine::Button> convertButton, continueButton;
    engine::Ref<ui::LocalizedTextComponent> convertTxt;
    engine::Ref<engine::Transform> moveTarget;  // burnt cards fly there
    const ui::AAudioProvider *burnCardsAudio = nullptr, *hideCardsAudio = nullptr;
    int startScrollRow = 4;
    // In seconds.
    float cellShowDelay = 0.25f, cellHideDelay = 0.05f, continueDelay = 1, burnTransitionDelay = 0.5f,
          hideDuration = 0.5f, moveDelay = 0.25f, moveDuration = 0.8f;

    ConversionHandler conditionalRewardCallback;
    Items rewardQueue;
    Cells cells;
    EShowStates currentState = EShowStates::None;
};

}
