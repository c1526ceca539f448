/*
 * Fills the hero overview from a player::Hero: texts, figure, rank, keys, mana icons, and the
 * nested level and health widgets. CharacterOverviewWidget::SetHero stores the hero and calls
 * UpdateUI, which hands him on to the level widget; that widget keeps its own pointer and can be
 * refreshed alone. The routines of the level widget don't read the hero but work with the numbers
 * they are given, so a caller can animate from an old value after the hero has already changed.
 */
#include "meta/progression/heroes/character_overview_widget.h"

#include <algorithm>
#include <cmath>

#include "backend/shared/rules.h"
#include "engine/time.h"
#include "engine/world.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_tree.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/hero.h"

namespace quintara::meta {

void CharacterLevelWidget::Describe(engine::Description<CharacterLevelWidget>& d) {
    using D = CharacterLevelWidget;
    d.Base<AWidget>().Fields<&D::animator, &D::levelTxt, &D::xpTxt, &D::levelProgressBar, &D::currencyTarget>();
}

void CharacterLevelWidget::SetCharacter(player::Hero* hero) {
    character = hero;
    UpdateUI();
}

void CharacterLevelWidget::UpdateUI() {
    // Cleared before the null check, so that the flag left by AnimateLevelUp goes away even
    // without a character.
    SetUpgradeable(false);
    if (!character) return;
    if (character->IsLocked()) {
        // A locked hero is shown as level 1 with an empty bar, whatever his own level and
        // experience say.
        levelTxt->SetKey("label_level_levelWidget", 1);
        xpTxt->SetText(ui::EmptyText());
        return levelProgressBar->SetProgress(0, false);
    }
    if (character->IsMaxLevel()) {
        levelTxt->SetKey("label_maxLevel_levelWidget");
        xpTxt->SetKey("label_xp_maxLevel", ui::LocalizedNumber(character->xp));
        return levelProgressBar->SetProgress(1, true);
    }
    levelTxt->SetKey("label_level_levelWidget", character->level);
    ShowProgress(character->xp, character->GetRequiredXpForLevelUp());
}

void CharacterLevelWidget::ShowProgress(int xp, int requiredXp) {
    xpTxt->SetKey("label_xp_progress", ui::LocalizedNumber(xp), ui::LocalizedNumber(requiredXp));
    // Without a required amount the bar stays empty instead of dividing by zero. Otherwise 30 of
    // 120 gives 0.25.
    levelProgressBar->SetProgress(requiredXp > 0 ? static_cast<float>(xp) / static_cast<float>(requiredXp) : 0, false);
}

static int Between(int from, int to, float fraction) {
    // The sum is done in double, because float can't hold every large int exactly. From 100 to 200
    // at 0.256 gives 125.6, which is rounded to 126.
    return static_cast<int>(std::nearbyint(from + static_cast<double>(to - from) * fraction));
}

engine::Routine CharacterLevelWidget::AnimateProgress(float duration, int oldXp, int newXp, int requiredXp) {
    SetUpgradeable(false);
    // Stops the count at the end of the level: with 130 new points and 100 required, it runs to
    // 100.
    const int target = std::min(newXp, requiredXp);
    // A duration of 0 skips the loop, so there is neither a division by zero nor a wait, and the
    // result is shown at once.
    for (float elapsed = 0; elapsed <= duration && duration > 0;) {
        ShowProgress(Between(oldXp, target, elapsed / duration), requiredXp);
        co_await engine::NextFrame();
        elapsed += engine::The<engine::Clock>().DeltaTime();
    }
    // The last frame in the loop rarely falls exactly on the duration, so the final value is set
    // here.
    ShowProgress(target, requiredXp);
}

engine::Routine CharacterLevelWidget::AnimateMaxLevelProgress(float duration, int oldXp, int newXp) {
    SetUpgradeable(false);
    // There is no next level to fill up for, so the bar is full from the start and just the number
    // runs, without a cap.
    levelProgressBar->SetProgress(1, true);
    for (float elapsed = 0; elapsed <= duration && duration > 0;) {
        xpTxt->SetKey("label_xp_maxLevel", ui::LocalizedNumber(Between(oldXp, newXp, elapsed / duration)));
        co_await engine::NextFrame();
        elapsed += engine::The<engine::Clock>().DeltaTime();
    }
    xpTxt->SetKey("label_xp_maxLevel", ui::LocalizedNumber(newXp));
}

engine::Routine CharacterLevelWidget::AnimateLevelUp() {
    // The flag stays set when the routine ends. The next UpdateUI or progress routine clears it.
    SetUpgradeable(true);
    co_await engine::EndOfFrame();
    co_await engine::Seconds(1);
}

void CharacterHealthWidget::Describe(engine::Description<CharacterHealthWidget>& d) {
    d.Base<AWidget>().Fields<&CharacterHealthWidget::healthTxt>();
}

void HeroUnlockProgressWidget::Describe(engine::Description<HeroUnlockProgressWidget>& d) {
    d.Base<AWidget>().Fields<&HeroUnlockProgressWidget::progressTxt, &HeroUnlockProgressWidget::progressBar>();
}

void HeroUnlockProgressWidget::SetCharacter(const player::Hero& hero) {
    if (!hero.IsLocked()) return;
    const float progress = std::floor(hero.UnlockProgress() * 100) / 100;  // rounded down: 2 of 3 runes are 66 %
    progressBar->SetProgress(progress);
    progressTxt->SetText(ui::LocalizedPercentage(progress));
}

void CharacterOverviewWidget::Describe(engine::Description<CharacterOverviewWidget>& d) {
    using D = CharacterOverviewWidget;
    d.Base<AWidget>()
        .Fields<&D::nameTxt, &D::subtitleTxt, &D::keysTxt, &D::rankTxt, &D::bestRankTxt, &D::heroAnchor>()
        .Fields<&D::levelWidget, &D::healthWidget, &D::manaIcons>()
        .Call<&D::UserActionInfo>("UserActionInfo");
}

void CharacterOverviewWidget::SetHero(player::Hero& newHero) {
    hero = &newHero;
    nameTxt->SetKey(hero->Definition().details.characterName);
    subtitleTxt->SetKey(hero->Definition().details.characterSubtitle);
    UpdateUI();
}

void CharacterOverviewWidget::UpdateUI() {
    heroAnchor->SetSkinUI("CharacterOverviewWidget", hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
    const int rank = hero->Rank();
    rankTxt->SetText(ui::LocalizedNumber(rank));
    // The stored best rank can lag behind the current one: with 320 now and 300 stored, both texts
    // show 320.
    bestRankTxt->SetText(ui::LocalizedNumber(std::max(rank, hero->highestReachedRank)));
    levelWidget->SetCharacter(hero);
    healthWidget->SetHealth(hero->HealthPoints());
    // A locked hero shows the keys from his definition instead of his own count.
    const int keys = hero->IsLocked() ? hero->Definition().startKeys : hero->keys;
    keysTxt->SetKey("label_keys_spellTree", keys, backend::rules::maxHeroKeys);

    auto manaTypes = hero->SpellTree().SpellTreeDefinition()->GetUsedManaTypes();
    std::ranges::stable_sort(manaTypes, {}, &match::ManaDefinition::sortOrder);
    // The number of icons is fixed. With three icons and two mana types the third icon is hidden;
    // a fourth type would not be shown.
    for (std::size_t i = 0; i < manaIcons.size(); ++i) {
        manaIcons[i]->Object().SetActive(i < manaTypes.size());
        if (i < manaTypes.size()) manaIcons[i]->SetSprite(manaTypes[i]->coloredIcon);
    }
}

}
