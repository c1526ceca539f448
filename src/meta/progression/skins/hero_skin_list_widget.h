#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/input/scroll_view.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class Hero;
class HeroSkin;
}
namespace quintara::ui {
class BaseButton;
class NotificationBadge;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// A skin in the list. The animator has the integer "State", an ESkinStates, and the bools "IsSelected" and "IsNew".
class HeroSkinCell : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroSkinCell>& d);

    player::HeroSkin& Skin() const { return *skin; }
    void SetSkin(player::HeroSkin& newSkin);
    void UpdateUI();
    void UpdateNotifications();
    void SetSelected(bool value);

    engine::Callback<> ClickCallback;

protected:
    void InitializeWidget() override;
    void OnEnabled() override;

private:
    engine::Ref<ui::BaseButton> button;
    engine::Ref<ui::LocalizedTextComponent> nameTxt, fragmentsTxt, newSkinTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::NotificationBadge> badge;

    player::HeroSkin* skin = nullptr;
    bool isSelected = false;
};

// Shows the skins of a hero, sorted by rarity from the rarest.
class HeroSkinListWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroSkinListWidget>& d);

    void SetHero(player::Hero& hero);  // selects the active skin
    void Clear();
    void SelectSkin(player::HeroSkin& skin);  // without a callback
    void SetSkinSelectedCallback(engine::Callback<player::HeroSkin&> callback) { selected = std::move(callback); }
    player::HeroSkin* SelectedSkin() const { return selectedCell ? &selectedCell->Skin() : nullptr; }

    void UpdateUI();
    void UpdateCell(int skinId);
    void UpdateNotifications(int skinId);

private:
    void BuildList(const player::Hero& hero);
    void OnCellClicked(HeroSkinCell& cell);
    bool Select(HeroSkinCell& cell);  // false if it was already selected

    engine::Ref<HeroSkinCell> cellTemplate;
    engine::Ref<engine::SceneObject> listContainer;
    engine::Ref<engine::ScrollView> scroller;

    std::vector<engine::Ref<HeroSkinCell>> cells;
    engine::Ref<HeroSkinCell> selectedCell;
    engine::Callback<player::HeroSkin&> selected;
};

}
