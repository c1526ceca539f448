#pragma once

#include "engine/routine.h"
#include "engine/ui/input/button.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "player/shared/reward.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::toolbox {
class ProgressBar;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

using SpellPointItems = std::vector<std::shared_ptr<player::SpellPointsReward>>;

SpellPointItems SortedByHero(SpellPointItems items,
                             bool newSpellsFirst);  // drops spells that this version of the game does not know
void ShowSpellDetails(const player::SpellPointsReward& item);

// The card of a spell, with its progress to the next level through the points of a reward.
class SpellPointRewardVisualizer : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellPointRewardVisualizer>& d);

    void SetReward(std::shared_ptr<player::SpellPointsReward> reward);  // shows the points before the reward
    void ShowProgress(engine::Callback<> whenDone);  // the callback is dropped if ShowProgressInstantly is called
    void ShowProgressInstantly();

protected:
    void InitializeWidget() override;

private:
    void ShowDetails() { ShowSpellDetails(*currentReward); }
    void ShowPoints(double points);
    engine::Routine CountUp(engine::Callback<> whenDone);

    engine::Ref<ui::LocalizedTextComponent> rewardAmountTxt, spellNameTxt, categoryNameTxt, spellLevelTxt,
        spellPointProgressTxt, heroNameTxt;
    engine::Ref<engine::Image> spellCategoryIcon;
    engine::Ref<toolbox::ProgressBar> spellPointProgressbar, oldAmountProgressbar;  // after the reward, and counting up
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<match::SpellCardVisualizer> spellCardVisualier;
    engine::Ref<engine::Button> infoButton;
    float animationDuration = 0.5f;  // in seconds

    std::shared_ptr<player::SpellPointsReward> currentReward;
    int oldPointAmount = 0, newPointAmount = 0;
    int requiredPointAmount = 0;  // for the next level; 0 if there is none
};

}
