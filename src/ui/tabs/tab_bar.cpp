/*
 * Shows a row of buttons for the panels of a tab view and keeps both in step. A click passes from
 * the button through TabBar::OnButtonSelected to TabBarController::OnTabSelected, which scrolls
 * the view. The way back is the view's OnTabChanged, which marks the matching button without
 * raising OnTabSelected, so the two do not call each other in a circle. RemoveTab uses one index
 * for both sides, so their order has to match.
 */
#include "ui/tabs/tab_bar.h"

namespace quintara::ui {

using engine::Bind;

void TabBarButton::Describe(engine::Description<TabBarButton>& d) {
    using D = TabBarButton;
    d.Base<BaseButton>()
        .Field<&D::OnClicked>("onClicked")
        .Fields<&D::labelTxt, &D::tabTxt, &D::icon>()
        .Field<&D::unselectedLabelColor>("UnSelectedLabelColor")
        .Field<&D::selectedLabelColor>("SelectedLabelColor");
}

void TabBarButton::Setup(const SharedText& label, const engine::Sprite& tabIcon) {
    if (label && labelTxt) labelTxt->SetText(label);
    if (tabIcon.picture && icon) icon->SetSprite(tabIcon);
    // A virtual call, so the animator or the visuals of a subclass start unselected as well.
    SetSelected(false);
}

void TabBarButton::OnClick() {
    BaseButton::OnClick();
    OnClicked(tab.Get());
}

void TabBarButton::SetSelected(bool isSelected) {
    if (tabTxt) tabTxt->SetColor(isSelected ? selectedLabelColor : unselectedLabelColor);
    OnSelected(isSelected);
}

void AnimatedTabBarButton::Describe(engine::Description<AnimatedTabBarButton>& d) {
    d.Base<TabBarButton>().Fields<&AnimatedTabBarButton::animator>();
}

void AnimatedTabBarButton::SetSelected(bool isSelected) {
    TabBarButton::SetSelected(isSelected);
    animator->SetBool("IsSelected", isSelected);
}

void BadgeTabBarButton::Describe(engine::Description<BadgeTabBarButton>& d) {
    d.Base<AnimatedTabBarButton>().Fields<&BadgeTabBarButton::notificationBadgeController>();
}

void StaticTabBarButton::Describe(engine::Description<StaticTabBarButton>& d) {
    d.Base<TabBarButton>().Fields<&StaticTabBarButton::selectedVisuals, &StaticTabBarButton::unselectedVisuals>();
}

void StaticTabBarButton::SetSelected(bool isSelected) {
    TabBarButton::SetSelected(isSelected);
    for (const auto& visual : selectedVisuals) visual->SetActive(isSelected);
    for (const auto& visual : unselectedVisuals) visual->SetActive(!isSelected);
}

void TabBar::Describe(engine::Description<TabBar>& d) {
    d.Base<Component>().Field<&TabBar::OnTabSelected>("onTabSelected");
}

void TabBar::AddButton(TabBarButton& button) {
    button.Object().SetParent(&Object(), false);
    button.OnClicked.Add(Bind<&TabBar::OnButtonSelected>(this));
    buttons.push_back(&button);
}

void TabBar::RemoveButton(int index) {
    if (index < 0 || index >= ItemCount()) return;
    const auto place = buttons.begin() + index;
    // A copy, because erase invalidates the iterator. The entry is also erased if its button no
    // longer exists, which the loop in ClearButtons needs in order to end.
    const engine::Ref<TabBarButton> button = *place;
    buttons.erase(place);
    if (!button) return;
    button->OnClicked.Remove(Bind<&TabBar::OnButtonSelected>(this));
    engine::Destroy(&button->Object());
}

void TabBar::ClearButtons() {
    while (ItemCount() > 0) RemoveButton(0);
}

void TabBar::SetSelectedTab(const TabPanel* tab) {
    // Null deselects all buttons. Without the check it would match the buttons that have no panel.
    for (const auto& button : buttons) button->SetSelected(tab && button->Tab() == tab);
}

void TabBar::OnButtonSelected(TabPanel* tab) {
    if (!isInteractable || !tab) return;
    SetSelectedTab(tab);
    OnTabSelected(tab);
}

TabBarController::TabBarController(TabView& tabView, TabBar& tabBar) : tabView(&tabView), tabBar(&tabBar) {
    ClearTabs();
    tabView.OnTabChanged.Add(Bind<&TabBarController::OnTabChanged>(this));
    tabBar.OnTabSelected.Add(Bind<&TabBarController::OnTabSelected>(this));
}

void TabBarController::AddTab(TabPanel& panel) {
    tabView->AddTab(panel);
    tabBar->AddButton(panel.GetTabBarButton());
    // The first panel got the focus before its button was added.
    if (tabView->TabCount() == 1) tabBar->SetSelectedTab(&panel);
}

// If the view moves its focus, OnTabChanged reaches the bar while the old button is still there.
// This works because SetSelectedTab compares panels and not indices.
void TabBarController::RemoveTab(int tabIndex) {
    tabView->RemoveTab(tabIndex);
    tabBar->RemoveButton(tabIndex);
}

void TabBarController::ClearTabs() {
    tabBar->ClearButtons();
    tabView->ClearTabs(true);
}

void TabBarController::OnTabSelected(TabPanel* tab) {
    tabView->JumpToClosestTabAndScroll(tabView->GetTabIndex(tab));
    // The scroll starts one page away, where spacing puts the panel just out of view: a page of
    // 100 and a spacing of 10 make a distance of 110. This shows it before the first step of the
    // motion.
    tab->SetVisible(true);
}

}
