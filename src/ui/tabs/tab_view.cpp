/*
 * Lines up panels as pages along one axis and moves their common content so that the focused page
 * fills the viewport. FocusTab moves at once, ScrollToTab starts a motion and changes the focus at
 * its beginning, and SetContentPosition lets the focus follow the position. CullTabs then hides
 * the panels that are out of view. Adding, removing and resizing call UpdateLayout before they
 * move the content, because positions depend on the viewport's size.
 */
#include "ui/tabs/tab_view.h"

#include <cmath>

#include "toolbox/views/ui_layouter.h"
#include "ui/tabs/tab_bar.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::ui {

using engine::Along;
using engine::Bind;
using engine::Vector2;

void TabPanelEvents::Describe(engine::Description<TabPanelEvents>& d) {
    using D = TabPanelEvents;
    d.Fields<&D::onBecomeFocusedEvent, &D::onBecomeUnfocusedEvent, &D::onBecomeVisibleEvent,
             &D::onBecomeInvisibleEvent>();
}

void TabPanel::Describe(engine::Description<TabPanel>& d) { d.Base<AWidget>().Fields<&TabPanel::buttonTemplate>(); }

// The button is made at the first call and then reused. It gets its panel before SetupTabBarButton
// runs, so that the setup can rely on Tab(). buttonTemplate must be set by then.
TabBarButton& TabPanel::GetTabBarButton() {
    if (!buttonInstance) {
        buttonInstance = &WidgetInstantiator::Instantiate(*buttonTemplate);
        buttonInstance->SetTab(this);
        SetupTabBarButton(*buttonInstance);
    }
    return *buttonInstance;
}

void TabPanel::SetVisible(bool isNowVisible) {
    if (isVisible == isNowVisible) return;
    // Set before the callbacks, so that a nested call with the same value returns at once.
    isVisible = isNowVisible;
    isNowVisible ? OnBecomeVisible() : OnBecomeInvisible();
    Object().GetOrAdd<engine::Canvas>().SetEnabled(isNowVisible);
    toolbox::SetVisible(&Object().GetOrAdd<engine::CanvasGroup>(), isNowVisible);
}

void TabPanel::SetFocused(bool isNowFocused) {
    if (isFocused == isNowFocused) return;
    isFocused = isNowFocused;
    isNowFocused ? OnBecomeFocused() : OnBecomeUnfocused();
}

void TabView::Describe(engine::Description<TabView>& d) {
    using D = TabView;
    d.Base<Component>()
        .Fields<&D::orientation, &D::spacing, &D::scrollDuration, &D::scrollEase, &D::content>()
        .Field<&D::OnTabChanged>("onTabChanged");
}

// A panel that is already in the view keeps its index and is not added again. The layout comes
// before Initialize, so that the panel has its size and place by then.
int TabView::AddTab(TabPanel& panel) {
    if (const int known = GetTabIndex(&panel); known >= 0) return known;
    const int index = TabCount();
    panel.tabView = this;
    tabPanels.push_back(&panel);
    panel.Object().SetParent(&content->Object(), false);
    UpdateLayout();
    panel.Initialize();
    CullTabs();
    if (index == 0) {
        focusedTabIndex = -1;  // an earlier panel may have had the same index
        FocusTab(0, true);
    }
    return index;
}

void TabView::CollectTabPanels() {
    if (!content) return;
    // The panels are gathered first, so that the walk over the children has ended before the view
    // changes. Inactive children are left out.
    std::vector<TabPanel*> found;
    for (const auto& child : content->Object().Children()) {
        auto* const panel = child->IsActive() ? child->Get<TabPanel>() : nullptr;
        if (panel) found.push_back(panel);
    }
    AddTabs(found);
}

// If another panel is removed, the focused panel keeps the focus and its position in the view. If it is removed itself,
// the next one gets the focus.
void TabView::RemoveTab(int tabIndex) {
    if (!IsValidTabIndex(tabIndex)) return;
    const engine::Ref<TabPanel> removed = GetTabAtIndex(tabIndex);
    tabPanels.erase(tabPanels.begin() + tabIndex);
    UpdateLayout();
    if (removed) {
        if (removed->IsFocused()) removed->SetFocused(false);
        removed->SetVisible(false);
    }
    // Removing a panel behind the focused one changes neither its index nor its position.
    // Otherwise the index becomes -1, so that FocusTab does not return early. With the focus on 2
    // of three panels, removing 0 gives 1, still the same panel, and removing 2 gives min(2, 1) =
    // 1, the new last one. If no panel is left, next is -1 and nothing is focused.
    if (tabIndex > focusedTabIndex) return;
    const int next = tabIndex < focusedTabIndex ? focusedTabIndex - 1 : std::min(tabIndex, TabCount() - 1);
    focusedTabIndex = -1;
    FocusTab(next, true);
}

void TabView::ClearTabs(bool destroyPanels) {
    // The list is emptied first, so that code which runs during Destroy sees a view without tabs.
    for (const auto& panel : std::exchange(tabPanels, {})) {
        if (panel && destroyPanels) engine::Destroy(&panel->Object());
    }
    UpdateLayout();
}

TabPanel* TabView::GetTabAtIndex(int index) const {
    return IsValidTabIndex(index) ? tabPanels[static_cast<std::size_t>(index)].Get() : nullptr;
}

int TabView::GetTabIndex(const TabPanel* panel) const {
    const auto found = std::ranges::find(tabPanels, panel, [](const auto& each) { return each.Get(); });
    return found == tabPanels.end() ? -1 : static_cast<int>(found - tabPanels.begin());
}

// Culling comes before InformFocusedTab, so that the visibility of the panel is up to date when it
// gets the focus. JumpToClosestTabAndScroll passes false for a page that it merely starts from.
void TabView::FocusTab(int index, bool triggerFocus) {
    if (index == focusedTabIndex || !IsValidTabIndex(index)) return;
    motion.Kill();
    content->SetAnchoredPosition(GetContentPositionForTab(index));
    UpdateFocusedTab(index, false);
    CullTabs();
    if (triggerFocus) InformFocusedTab();
}

void TabView::UpdateFocusedTab(int index, bool informTab) {
    if (index == focusedTabIndex || !IsValidTabIndex(index)) return;
    if (TabPanel* const before = FocusedTabPanel()) before->SetFocused(false);
    focusedTabIndex = index;
    if (informTab) InformFocusedTab();
    OnTabChanged(index);
}

void TabView::InformFocusedTab() {
    if (TabPanel* const panel = FocusedTabPanel()) panel->SetFocused(true);
}

void TabView::ScrollToTab(int index) {
    if (!IsValidTabIndex(index)) index = GetClosestTabIndex();
    if (!IsValidTabIndex(index)) return;
    if (scrollDuration <= 0) {
        // Needed if the player has dragged the focused panel.
        content->SetAnchoredPosition(GetContentPositionForTab(index));
        // Returns early if the tab already has the focus, which is why the position is set and the
        // panels are culled here too.
        FocusTab(index, true);
        return CullTabs();
    }
    // Has to come before the focus changes: it takes the focus from the current position and would
    // overwrite the new index.
    StopScrolling();
    UpdateFocusedTab(index, true);
    motion.Start(content->AnchoredPosition(), GetContentPositionForTab(index), scrollDuration,
                 Bind<&engine::Transform::SetAnchoredPosition>(content.Get()),
                 {.ease = scrollEase,
                  .onUpdated = Bind<&TabView::CullTabs>(this),
                  .onCompleted = Bind<&TabView::CullTabs>(this)});
}

// Skips the pages in between and scrolls just the last step. From 0 to 3 it jumps to 2 and scrolls
// to 3; from 4 to 1 it jumps to 2 and scrolls to 1.
void TabView::JumpToClosestTabAndScroll(int index) {
    if (index == focusedTabIndex || !IsValidTabIndex(index)) return;
    if (scrollDuration <= 0) return FocusTab(index, true);
    FocusTab(index < focusedTabIndex ? index + 1 : index - 1, false);
    ScrollToTab(index);
}

void TabView::StopScrolling() {
    if (!motion.IsPlaying()) return;
    motion.Kill();
    UpdateFocusedTabByPosition();
}

void TabView::SetFocus(bool value) {
    if (value == hasFocus) return;
    hasFocus = value;
    TabPanel* const panel = FocusedTabPanel();
    if (!panel) return;
    panel->SetFocused(value);
    CullTabs();
}

void TabView::SetVisible(bool value) {
    if (value == isVisible) return;
    isVisible = value;
    CullTabs();
}

Vector2 TabView::ContentPosition() const { return content ? content->AnchoredPosition() : Vector2(); }

void TabView::SetContentPosition(Vector2 position) {
    content->SetAnchoredPosition(position);
    UpdateFocusedTabByPosition();
    CullTabs();
}

float TabView::PageStep() const { return Along(Viewport().Size(), Axis()) + spacing; }

// The content moves against the order of the panels: with a page of 100 and a spacing of 10, tab 2
// needs -220 along the axis. The other coordinate is kept.
Vector2 TabView::GetContentPositionForTab(int index) const {
    if (!IsValidTabIndex(index)) return {};
    Vector2 position = ContentPosition();
    Along(position, Axis()) = -PageStep() * static_cast<float>(index);
    return position;
}

// Rounds to the nearest page: at a step of 110, a position of -170 is 1.55 pages and gives tab 2.
// Positions beyond either end give the first or last tab.
int TabView::GetTabIndexForPosition(Vector2 position) const {
    const float step = PageStep(), last = static_cast<float>(std::max(TabCount() - 1, 0));
    return step > 0 ? static_cast<int>(std::clamp(std::nearbyint(-Along(position, Axis()) / step), 0.0f, last)) : 0;
}

// With a page of 100, a spacing of 10 and the content at -55, tabs 0 and 1 are both 55 away and
// both visible. The limit itself counts, so without spacing the direct neighbours of a resting
// page are visible too.
bool TabView::IsTabVisible(int index) const {
    const Vector2 distance = ContentPosition() - GetContentPositionForTab(index);
    return std::abs(Along(distance, Axis())) <= Along(Viewport().Size(), Axis());
}

void TabView::CullTabs() {
    for (int i = 0; i < TabCount(); ++i) {
        if (TabPanel* const panel = GetTabAtIndex(i)) panel->SetVisible(isVisible && IsTabVisible(i));
    }
}

void TabView::UpdateLayout() {
    if (!content) return;
    pageSize = Viewport().Size();
    const int axis = Axis(), other = 1 - axis;
    const float page = Along(pageSize, axis);

    Vector2 start{0.5f, 0.5f}, end{1, 1}, size, position = content->AnchoredPosition();
    Along(start, axis) = Along(end, axis) = 0;
    // Spacing lies between pages and not at the ends: three pages of 100 with a spacing of 10 make
    // 320. Their middles, set below, are at 50, 160 and 270.
    Along(size, axis) =
        page * static_cast<float>(TabCount()) + spacing * static_cast<float>(std::max(TabCount() - 1, 0));
    Along(position, other) = 0;
    content->SetAnchors({0, 0}, end);
    content->SetPivot(start);
    content->SetSizeDelta(size);
    content->SetAnchoredPosition(position);

    for (int i = 0; i < TabCount(); ++i) {
        if (!GetTabAtIndex(i)) continue;
        engine::Transform& panel = GetTabAtIndex(i)->GetTransform();
        Vector2 middle;
        Along(middle, axis) = PageStep() * static_cast<float>(i) + page / 2;
        panel.SetAnchors(start, start);
        panel.SetPivot({0.5f, 0.5f});
        panel.SetSizeDelta(pageSize);
        panel.SetAnchoredPosition(middle);
    }
}

// After a change of the view's size, moves the focused panel back into view.
void TabView::OnRectChanged() {
    // pageSize is the size of the last layout. Changes that leave the viewport's size alone end
    // here and do not break off a running scroll, whose target would otherwise be out of date.
    if (!content || Viewport().Size() == pageSize) return;
    UpdateLayout();
    motion.Kill();
    content->SetAnchoredPosition(GetContentPositionForTab(focusedTabIndex));
    CullTabs();
}

}
