#pragma once

#include <memory>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/buttons.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/widgets/scrolling.h"

namespace quintara::match {
class ManaDefinition;
}
namespace quintara::player {
class Hero;
}
namespace quintara::toolbox {
class ProgressBar;
}

namespace quintara::meta {

class AsyncImage;
class HeroUnlockProgressWidget;
class UpgradeWidget;

// Called by the buttons of a hero in the list.
struct HeroListCallbacks {
    engine::Callback<player::Hero&> activate, showSpellTree, showSkins, showEmotes;
};

// A hero in the list. The animator has a state for each of EStates. In the state Shop the cell shows his portrait.
class HeroListCellRenderer : public ui::AWidget {
public:
    enum class EStates {
        Unavailable,  // locked, and can't be unlocked in the player's area
        Locked,
        Inactive,
        Active,
        Shop,  // locked, and for sale in the shop
    };

    static void Describe(engine::Description<HeroListCellRenderer>& d);
    static EStates GetState(const player::Hero& hero);

    void SetHero(player::Hero& newHero, const HeroListCallbacks& callbacks);
    player::Hero& GetHero() const { return *hero; }
    void Refresh();

protected:
    void OnEnabled() override;

private:
    void ShowUnlocked();
    void ShowLocked();

    engine::Ref<engine::Animator> animator;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<engine::Image> background;
    engine::Ref<AsyncImage> shopImage;
    engine::Ref<LabelButton> selectButton;
    engine::Ref<ui::BaseButton> spellTreeButton, skinButton, emoteButton, clickArea;
    engine::Ref<ui::LocalizedTextComponent> nameTxt, subtitleTxt, levelTxt, rankTxt, keysTxt, unavailableTxt;
    engine::Ref<toolbox::ProgressBar> levelProgressBar;
    engine::Ref<HeroUnlockProgressWidget> unlockProgress;
    std::vector<engine::Ref<engine::Image>> manaSlots;
    engine::Ref<UpgradeWidget> upgradeWidget;
    engine::Ref<ui::NotificationBadge> skinBadge, emoteBadge;
    const engine::Material* lockedMaterial = nullptr;

    player::Hero* hero = nullptr;
    EStates state = EStates::Unavailable;
};

// Shows all heroes of the game, even those that the player doesn't have yet. Authored children of the list come after
// them.
class HeroListWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroListWidget>& d);

    void SetCallbacks(HeroListCallbacks value) { callbacks = std::move(value); }
    void SetHeroes(std::vector<std::shared_ptr<player::Hero>> heroes);  // keeps the cells if the heroes are the same
    void UpdateList();
    void ScrollToHero(const player::Hero& hero, float duration);
    void ScrollToActiveHero(float duration);
    void SetScrollable(bool isScrollable);

private:
    engine::Ref<HeroListCellRenderer> cellTemplate;
    engine::Ref<engine::SceneObject> list;
    engine::Ref<ui::ScrollRectScroller> scroller;

    HeroListCallbacks callbacks;
    std::vector<engine::Ref<HeroListCellRenderer>> cells;
};

}
