#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/event.h"
#include "engine/tween.h"
#include "engine/ui/input/scroll_view.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

class TabBarButton;
class TabView;

// For panels that forward their hooks to data.
struct TabPanelEvents {
    static void Describe(engine::Description<TabPanelEvents>& d);

    engine::Event<> onBecomeFocusedEvent, onBecomeUnfocusedEvent, onBecomeVisibleEvent, onBecomeInvisibleEvent;
};

// A page of a tab view. It is visible while any part of it is on the screen, and focused while it is the selected page.
class TabPanel : public AWidget {
public:
    static void Describe(engine::Description<TabPanel>& d);

    TabView* GetTabView() const { return tabView.Get(); }
    TabBarButton& GetTabBarButton();  // created on first use
    bool IsVisible() const { return isVisible.value_or(false); }
    bool IsFocused() const { return isFocused.value_or(false); }

    void SetVisible(bool isNowVisible);
    void SetFocused(bool isNowFocused);

protected:
    virtual void SetupTabBarButton(TabBarButton&) {}
    virtual void OnBecomeVisible() {}
    virtual void OnBecomeInvisible() {}
    virtual void OnBecomeFocused() {}
    virtual void OnBecomeUnfocused() {}

private:
    friend class TabView;

    engine::Ref<TabBarButton> buttonTemplate, buttonInstance;
    engine::Ref<TabView> tabView;
    std::optional<bool> isVisible, isFocused;  // null before the first call of its setter
};

// Shows one of its panels at a time, and scrolls between them. Each panel has the size of the view.
class TabView : public engine::Component, public engine::IRectListener {
public:
    enum class EOrientation { Horizontal, Vertical };  // the first panel is on the left or at the bottom

    static void Describe(engine::Description<TabView>& d);

    int AddTab(TabPanel& panel);  // initializes the panel and returns its index; the first panel gets the focus
    void AddTabs(std::span<TabPanel* const> panels) {
        for (TabPanel* const panel : panels) AddTab(*panel);
    }
    void CollectTabPanels();  // adds the panels that were authored below the content
    void RemoveTab(int tabIndex);
    void ClearTabs(bool destroyPanels);

    int TabCount() const { return static_cast<int>(tabPanels.size()); }
    bool IsValidTabIndex(int index) const { return index >= 0 && index < TabCount(); }
    const std::vector<engine::Ref<TabPanel>>& TabPanels() const { return tabPanels; }
    TabPanel* GetTabAtIndex(int index) const;      // null if there is none
    int GetTabIndex(const TabPanel* panel) const;  // or -1

    int FocusedTabIndex() const { return focusedTabIndex; }  // -1 before the first panel is added
    TabPanel* FocusedTabPanel() const { return GetTabAtIndex(focusedTabIndex); }
    engine::Event<int> OnTabChanged;  // with the index of the focused panel

    // Without scrolling; `triggerFocus`: whether the panel's hook is called.
    void FocusTab(int index, bool triggerFocus);
    void FocusClosestTab() { FocusTab(GetClosestTabIndex(), true); }
    void UpdateFocusedTabByPosition() { UpdateFocusedTab(GetClosestTabIndex(), true); }  // without moving the content

    // An invalid index scrolls to the closest panel.
    void ScrollToTab(int index);
    void ScrollToClosestTab() { ScrollToTab(GetClosestTabIndex()); }
    void ScrollToNextTab() { ScrollToTab(focusedTabIndex + 1); }
    void ScrollToPreviousTab() { ScrollToTab(focusedTabIndex - 1); }
    void JumpToClosestTabAndScroll(int index);  // jumps next to the panel first, so that it only scrolls one page
    void StopScrolling();

    // Called by code that shows and hides the whole view. The hooks of its panels are called accordingly.
    bool HasFocus() const { return hasFocus; }
    void SetFocus(bool value);
    bool IsTabViewVisible() const { return isVisible; }
    void SetVisible(bool value);

    // The position of the content. It is 0 for the first panel, and negative for the others.
    EOrientation Orientation() const { return orientation; }
    engine::Transform& Viewport() const { return GetTransform(); }
    engine::Vector2 ContentSize() const { return content ? content->Size() : engine::Vector2(); }
    engine::Vector2 ContentPosition() const;
    void SetContentPosition(engine::Vector2 position);  // also focuses the closest panel
    engine::Vector2 GetContentPositionForTab(int index) const;
    int GetTabIndexForPosition(engine::Vector2 position) const;
    int GetClosestTabIndex() const { return GetTabIndexForPosition(ContentPosition()); }
    bool IsTabVisible(int index) const;

    void OnFieldsSet() override { UpdateLayout(); }
    void OnRectChanged() override;

private:
    int Axis() const { return static_cast<int>(orientation); }
    float PageStep() const;
    void UpdateLayout();
    void CullTabs();
    void UpdateFocusedTab(int index, bool informTab);
    void InformFocusedTab();

    EOrientation orientation = EOrientation::Horizontal;
    float spacing = 0;
    float scrollDuration = 0.5f;  // 0: jumps without scrolling
    engine::Ease scrollEase = engine::Ease::Unset;
    engine::Ref<engine::Transform> content;

    std::vector<engine::Ref<TabPanel>> tabPanels;
    int focusedTabIndex = -1;
    bool hasFocus = false;
    bool isVisible = true;
    engine::Vector2 pageSize;  // the view's size at the last layout
    engine::Tween motion;
};

}
