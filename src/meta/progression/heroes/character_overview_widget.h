/*
 * Declares the widgets that present one hero: a composite overview, and smaller ones for level,
 * health and unlocking. The overview needs a hero from SetHero before UpdateUI runs, while the
 * level widget also accepts null. Both keep a plain pointer to the hero and read him again on each
 * UpdateUI, so he has to stay alive as long as they are refreshed.
 */
#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class Hero;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// Shows a hero's level and experience. The animator has the bool "Upgradeable", which plays the animation of a new
// level.
class CharacterLevelWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<CharacterLevelWidget>& d);

    // With null, the texts and the bar keep what they showed before; just the "Upgradeable" flag
    // is cleared.
    void SetCharacter(player::Hero* hero);
    void UpdateUI();
    void SetUpgradeable(bool isUpgradeable) { animator->SetBool("Upgradeable", isUpgradeable); }
    engine::Transform& CurrencyTarget() const { return *currencyTarget; }  // where experience particles fly to

    // Both progress routines take the duration in seconds and clear "Upgradeable" first, so they
    // belong before AnimateLevelUp, not after it.
    engine::Routine AnimateProgress(float duration, int oldXp, int newXp, int requiredXp);
    engine::Routine AnimateMaxLevelProgress(float duration, int oldXp, int newXp);
    engine::Routine AnimateLevelUp();

private:
    void ShowProgress(int xp, int requiredXp);

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> levelTxt, xpTxt;
    engine::Ref<toolbox::ProgressBar> levelProgressBar;
    engine::Ref<engine::Transform> currencyTarget;
    player::Hero* character = nullptr;
};

class CharacterHealthWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<CharacterHealthWidget>& d);
    void SetHealth(int health) { healthTxt->SetText(ui::LocalizedNumber(health)); }

private:
    engine::Ref<ui::LocalizedTextComponent> healthTxt;
};

// Shows how many of the runes that unlock a hero the player has.
class HeroUnlockProgressWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroUnlockProgressWidget>& d);
    void SetCharacter(const player::Hero& hero);  // ignores an unlocked hero

private:
    engine::Ref<ui::LocalizedTextComponent> progressTxt;
    engine::Ref<toolbox::ProgressBar> progressBar;
};

// Shows a hero's name, figure and progress.
class CharacterOverviewWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<CharacterOverviewWidget>& d);

    void SetHero(player::Hero& newHero);
    void UpdateUI();
    // Holds a single callback: a second call replaces the first.
    void SetInfoCallback(engine::Callback<> callback) { infoCallback = std::move(callback); }
    // Describe registers this under the string "UserActionInfo", so that it can be called by name.
    void UserActionInfo() { infoCallback(); }

private:
    engine::Ref<ui::LocalizedTextComponent> nameTxt, subtitleTxt, keysTxt, rankTxt, bestRankTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<CharacterLevelWidget> levelWidget;
    engine::Ref<CharacterHealthWidget> healthWidget;
    // UpdateUI adds no icons, so the size of this list limits how many mana types can be seen.
    std::vector<engine::Ref<engine::Image>> manaIcons;

    engine::Callback<> infoCallback;
    player::Hero* hero = nullptr;
};

}
