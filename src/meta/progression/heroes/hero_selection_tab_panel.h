#pragma once

#include "meta/menu/main_dialog_tab_panel.h"
#include "meta/progression/heroes/hero_list_widget.h"

namespace quintara::match {
struct SpellUpgradeResult;
}
namespace quintara::ui {
class BadgeTabBarButton;
}

namespace quintara::meta {

class TextTooltipWidget;

// The tab with all heroes. The player selects the active one here, and opens a hero's spells, skins and emotes.
class HeroSelectionTabPanel : public MainDialogTabPanel {
public:
    static void Describe(engine::Description<HeroSelectionTabPanel>& d);

    EMainDialogTabs TabType() const override { return EMainDialogTabs::HeroSelection; }
    void SetScrollable(bool isScrollable) override { heroList->SetScrollable(isScrollable); }

protected:
    void InitializeWidget() override;
    void SetupTabBarButton(ui::TabBarButton& button) override;
    void OnBecomeVisible() override;
    void OnBecomeFocused() override;

private:
    void OnUserUpdated(const player::User& user);
    void OnActivateHero(player::Hero& hero);
    void SetTeamBonus(float multiplier);
    void ExplainTeamBonus();
    void UpdateBadge();

    engine::Ref<HeroListWidget> heroList;
    engine::Ref<ui::LocalizedTextComponent> teamBonusTxt;
    engine::Ref<toolbox::ProgressBar> teamBonusBar;
    engine::Ref<ui::BaseButton> teamBonusButton;
    engine::Ref<TextTooltipWidget> teamBonusTooltip;

    engine::Ref<ui::BadgeTabBarButton> tabButton;
    bool showsActiveHero = false;  // the list was scrolled to the active hero once
};

}
