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

// For panels that pass their hooks on.
struct TabPanelEvents {
    static void Describe(engine::Description<TabPanelEvents>& d);

    engine::Event<> onBecomeFocusedEvent, onBecomeUnfocusedEvent, onBecomeVisibleEvent, onBecomeInvisibleEvent;
};

// A page of a tab view. It is visible while a part of it can be seen, and focused while it is the selected one.
class TabPanel : public AWidget {
public:
    static void Describe(engine::Description<TabPanel>& d);

    TabView* GetTabView() const { return tabView.Get(); }
    TabBarButton& GetTabBarButton();  // made when it is first asked for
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
    std::optional<bool> isVisible, isFocused;  // until it is told for the first time
};

// Shows one of its panels at a time, and moves from one to the other. Each is as large as the view.
class TabView : public engine::Component, public engine::IRectListener {
public:
    enum class EOrientation { Horizontal, Vertical };  // the first panel lies on the left, or at the bottom

    static void Describe(engine::Description<TabView>& d);

    int AddTab(TabPanel& panel);  // initializes it, and says its index; the first gets the focus
    void AddTabs(std::span<TabPanel* const> panels) {
        for (TabPanel* const panel : panels) AddTab(*panel);
    }
    void CollectTabPanels();  // those that were authored below the content
    void RemoveTab(int tabIndex);
    void ClearTabs(bool destroyPanels);

    int TabCount() const { return static_cast<int>(tabPanels.size()); }
    bool IsValidTabIndex(int index) const { return index >= 0 && index < TabCount(); }
    const std::vector<engine::Ref<TabPanel>>& TabPanels() const { return tabPanels; }
    TabPanel* GetTabAtIndex(int index) const;      // null when there is none
    int GetTabIndex(const TabPanel* panel) const;  // or -1

    int FocusedTabIndex() const { return focusedTabIndex; }  // -1 before there is a panel
    TabPanel* FocusedTabPanel() const { return GetTabAtIndex(focusedTabIndex); }
    engine::Event<int> OnTabChanged;  // the focused index

    void FocusTab(int index, bool triggerFocus);  // at once; the panel is told of it if that is wanted
    void FocusClosestTab() { FocusTab(GetClosestTabIndex(), true); }
    void UpdateFocusedTabByPosition() { UpdateFocusedTab(GetClosestTabIndex(), true); }  // the content stays

    // A panel that does not exist means the closest one.
    void ScrollToTab(int index);
    void ScrollToClosestTab() { ScrollToTab(GetClosestTabIndex()); }
    void ScrollToNextTab() { ScrollToTab(focusedTabIndex + 1); }
    void ScrollToPreviousTab() { ScrollToTab(focusedTabIndex - 1); }
    void JumpToClosestTabAndScroll(int index);  // a long way looks like that from a neighbour
    void StopScrolling();

    // For whoever shows and hides the view as a whole. Its panels hear of it.
    bool HasFocus() const { return hasFocus; }
    void SetFocus(bool value);
    bool IsTabViewVisible() const { return isVisible; }
    void SetVisible(bool value);

    // Where the content stands. 0 shows the first panel, and the further ones lie below 0.
    EOrientation Orientation() const { return orientation; }
    engine::Transform& Viewport() const { return GetTransform(); }
    engine::Vector2 ContentSize() const { return content ? content->Size() : engine::Vector2(); }
    engine::Vector2 ContentPosition() const;
    void SetContentPosition(engine::Vector2 position);  // the closest panel gets the focus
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
    void OnScrolled();

    EOrientation orientation = EOrientation::Horizontal;
    float spacing = 0;
    float scrollDuration = 0.5f;  // 0 jumps
    engine::Ease scrollEase = engine::Ease::Unset;
    engine::Ref<engine::Transform> content;

    std::vector<engine::Ref<TabPanel>> tabPanels;
    int focusedTabIndex = -1;
    bool hasFocus = false;
    bool isVisible = true;
    engine::Vector2 pageSize;  // as it was last laid out
    engine::Tween motion;
};

}
