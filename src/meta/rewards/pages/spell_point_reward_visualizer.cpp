/*
 * Fills the card of one spell reward and counts its points up from the amount before the reward to
 * the amount after it. SetReward derives both amounts and the number needed for the next level,
 * then draws the starting position. ShowProgress animates from there in a routine, while
 * ShowProgressInstantly jumps to the end; both draw through ShowPoints. The sorting and the
 * details dialog are free functions, which the reward summary uses too.
 */
#include "meta/rewards/pages/spell_point_reward_visualizer.h"

#include <algorithm>
#include <cmath>

#include "match/spells/owned_spell.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_details.h"
#include "meta/progression/details_dialogs.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/hero.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::meta {

SpellPointItems SortedByHero(SpellPointItems items, bool newSpellsFirst) {
    // Must come first: the spell is dereferenced wherever these items are shown.
    std::erase_if(items, [](const auto& item) { return !item->spell; });
    // The sort is stable, so items that the comparer ranks equal keep their order. The projection
    // lets it compare the rewards instead of the pointers.
    std::ranges::stable_sort(items, player::SpellPointsReward::Comparer{newSpellsFirst},
                             [](const auto& item) -> const player::SpellPointsReward& { return *item; });
    return items;
}

void ShowSpellDetails(const player::SpellPointsReward& item) {
    ui::OpenDialog(SpellDetailsDialogContext::CreateFromSpellVo(*item.spell, ESpellDetailsInteraction::None));
}

void SpellPointRewardVisualizer::Describe(engine::Description<SpellPointRewardVisualizer>& d) {
    using D = SpellPointRewardVisualizer;
    d.Base<AWidget>()
        .Fields<&D::rewardAmountTxt, &D::spellNameTxt, &D::categoryNameTxt, &D::spellLevelTxt>()
        .Fields<&D::spellPointProgressTxt, &D::heroNameTxt, &D::spellCategoryIcon, &D::spellPointProgressbar>()
        .Fields<&D::oldAmountProgressbar, &D::heroAnchor, &D::spellCardVisualier, &D::infoButton>()
        .Fields<&D::animationDuration>();
}

void SpellPointRewardVisualizer::InitializeWidget() {
    infoButton->OnClick.Add(engine::Bind<&SpellPointRewardVisualizer::ShowDetails>(this));
}

void SpellPointRewardVisualizer::SetReward(std::shared_ptr<player::SpellPointsReward> reward) {
    currentReward = std::move(reward);
    const player::Hero& hero = *currentReward->hero;
    const match::SpellVO& spell = *currentReward->spell;
    const match::SpellDefinition& definition = *spell.SpellDefinition();
    spellCardVisualier->SetSpell(definition);
    spellNameTxt->SetKey(definition.description->name);
    categoryNameTxt->SetKey(definition.category->categoryName);
    spellCategoryIcon->SetSprite(definition.category->uiIcon);
    spellLevelTxt->SetText(ui::LocalizedNumber(spell.Level()));
    heroNameTxt->SetKey(hero.Definition().details.characterName);
    heroAnchor->SetSkinUI("SpellPointRewardVisualizer", hero.ActiveSkin().Definition(), hero.Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
    if (currentReward->unlockedSpell)
        rewardAmountTxt->SetKey("label_newSpell_questRewards");
    else
        rewardAmountTxt->SetText(ui::LocalizedRewardAmount(currentReward->spellPoints));

    const match::SpellUpgradeCost* const cost = spell.GetUpgradeCost();
    // Zero stands for "no next level" in all methods below. It must be set before ShowPoints,
    // which reads it.
    requiredPointAmount = cost ? cost->spellPoints : 0;
    newPointAmount = spell.spellPoints;
    // The spell already owns the points of the reward: with 30 points after a reward of 12,
    // counting starts at 18. The limit keeps the start from falling below zero when the spell
    // holds fewer points than the reward gave.
    oldPointAmount = std::max(newPointAmount - currentReward->spellPoints, 0);
    ShowPoints(requiredPointAmount > 0 ? oldPointAmount : newPointAmount);  // without a next level, nothing counts up
    // The divisor is at least 1, so a missing next level can't divide by zero. 30 of 40 points
    // fill the bar to 0.75, and 45 of 40 to 1.
    const float reached = static_cast<float>(newPointAmount) / static_cast<float>(std::max(requiredPointAmount, 1));
    spellPointProgressbar->SetProgress(requiredPointAmount > 0 ? std::min(reached, 1.0f) : 0);
}

void SpellPointRewardVisualizer::ShowPoints(double points) {
    const int shown = static_cast<int>(std::nearbyint(points));
    if (requiredPointAmount < 1) {
        oldAmountProgressbar->SetProgress(0);
        return spellPointProgressTxt->SetText(ui::LocalizedNumber(shown));
    }
    // The bar takes the unrounded points and moves smoothly, while the text shows whole numbers:
    // 18.6 of 40 gives 0.465 and "19".
    oldAmountProgressbar->SetProgress(static_cast<float>(std::min(points / requiredPointAmount, 1.0)));
    spellPointProgressTxt->SetKey("label_spellPointProgress_questRewards", ui::LocalizedNumber(shown),
                                  requiredPointAmount);
}

void SpellPointRewardVisualizer::ShowProgress(engine::Callback<> whenDone) {
    StopAllRoutines();
    // With nothing to count, the callback runs before this method returns, so the caller must be
    // ready for it at once.
    if (requiredPointAmount < 1) return whenDone();
    StartRoutine(CountUp(std::move(whenDone)));
}

engine::Routine SpellPointRewardVisualizer::CountUp(engine::Callback<> whenDone) {
    const auto& clock = engine::The<engine::Clock>();
    // Halfway through, 18 and 30 give 24. A duration of zero skips the loop, and with it the
    // division.
    for (float elapsed = 0; elapsed < animationDuration; elapsed += clock.DeltaTime()) {
        ShowPoints(std::lerp(static_cast<double>(oldPointAmount), newPointAmount, elapsed / animationDuration));
        co_await engine::NextFrame();
    }
    // The loop ends before the factor reaches 1, so the exact final amount is drawn here.
    ShowPoints(newPointAmount);
    whenDone();
}

void SpellPointRewardVisualizer::ShowProgressInstantly() {
    // Stopping the routine also loses its callback, so the caller has to carry on by itself, as
    // SpellPointRewardWidget does.
    StopAllRoutines();
    if (requiredPointAmount > 0) ShowPoints(newPointAmount);
}

}
