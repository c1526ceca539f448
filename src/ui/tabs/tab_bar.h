#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/localization/localized_text_component.h"
#include "ui/tabs/tab_view.h"
#include "ui/widgets/base_button.h"

namespace quintara::ui {

// A button that selects a panel of a tab view, and shows whether that is selected.
class TabBarButton : public BaseButton {
public:
    static void Describe(engine::Description<TabBarButton>& d);

    // Empty arguments keep the current label and icon.
    void Setup(const SharedText& label, const engine::Sprite& tabIcon);
    TabPanel* Tab() const { return tab.Get(); }
    void SetTab(TabPanel* value) { tab = value; }
    virtual void SetSelected(bool isSelected);

    engine::Event<TabPanel*> OnClicked;
    engine::Callback<bool> OnSelected;

protected:
    void OnClick() override;

private:
    engine::Ref<LocalizedTextComponent> labelTxt;
    engine::Ref<engine::Label> tabTxt;  // the label whose colour changes
    engine::Ref<engine::Image> icon;
    engine::Ref<TabPanel> tab;
    engine::Color unselectedLabelColor{0, 1, 1, 1};
    engine::Color selectedLabelColor;
};

class AnimatedTabBarButton : public TabBarButton {
public:
    static void Describe(engine::Description<AnimatedTabBarButton>& d);
    void SetSelected(bool isSelected) override;

private:
    engine::Ref<engine::Animator> animator;
};

class BadgeTabBarButton : public AnimatedTabBarButton {
public:
    static void Describe(engine::Description<BadgeTabBarButton>& d);
    NotificationBadgeController& BadgeController() const { return *notificationBadgeController; }

private:
    engine::Ref<NotificationBadgeController> notificationBadgeController;
};

class StaticTabBarButton : public TabBarButton {
public:
    static void Describe(engine::Description<StaticTabBarButton>& d);
    void SetSelected(bool isSelected) override;

private:
    std::vector<engine::Ref<engine::SceneObject>> selectedVisuals, unselectedVisuals;
};

// A row of buttons, one of which is selected.
class TabBar : public engine::Component {
public:
    static void Describe(engine::Description<TabBar>& d);

    int ItemCount() const { return static_cast<int>(buttons.size()); }
    void AddButton(TabBarButton& button);
    void RemoveButton(int index);  // also destroys it
    void ClearButtons();

    void SetSelectedTab(const TabPanel* tab);
    void SetInteractible(bool value) { isInteractable = value; }  // whether the player can use it

    engine::Event<TabPanel*> OnTabSelected;  // raised only when the player selects a tab

private:
    void OnButtonSelected(TabPanel* tab);

    std::vector<engine::Ref<TabBarButton>> buttons;
    bool isInteractable = true;
};

// Synchronizes a tab view with a tab bar. The constructor removes all tabs of both.
class TabBarController : public virtual engine::Living {
public:
    TabBarController(TabView& tabView, TabBar& tabBar);

    void AddTab(TabPanel& panel);
    void RemoveTab(int tabIndex);
    void ClearTabs();
    void SetFocusedTab(int tab) { tabView->FocusTab(tab, true); }
    void SetInteractable(bool value) { tabBar->SetInteractible(value); }

private:
    void OnTabChanged(int index) { tabBar->SetSelectedTab(tabView->GetTabAtIndex(index)); }
    void OnTabSelected(TabPanel* tab);

    engine::Ref<TabView> tabView;
    engine::Ref<TabBar> tabBar;
};

}
