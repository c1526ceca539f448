#pragma once

#include "meta/events/world_map_widget.h"
#include "meta/menu/main_dialog_tab_panel.h"

namespace quintara::player {
struct Reward;
}
namespace quintara::ui {
class BadgeTabBarButton;
class ScrollRectScroller;
}

namespace quintara::meta {

class GameEventWidgetController;

// The tab with the world map. A tap on the marker of a game event opens the view of the event over the map.
class WorldMapTabPanel : public MainDialogTabPanel {
public:
    static void Describe(engine::Description<WorldMapTabPanel>& d);

    EMainDialogTabs TabType() const override { return EMainDialogTabs::WorldMap; }
    void FocusEvent(const SharedEvent& event, bool disableTransition);
    void ClearFocus();
    bool GoBack() override;

    std::any SerializeState() override;
    void RecoverState(const std::any& serializedState) override;

protected:
    void InitializeWidget() override;
    void SetupTabBarButton(ui::TabBarButton& button) override;
    void OnBecomeVisible() override;

private:
    void OnEventUpdated(const SharedEvent& event);
    void OnEventStatusChanged(const SharedEvent& event, EEventStatus status);
    void OnEventEnded(const SharedEvent& event);
    void OnEventSeen(const SharedEvent& event);
    void OnEventPassChanged(bool hasPass);
    void UpdateEvents();
    void UpdateBadge();
    void ScrollTo(const EventMapWidget* marker);  // null: does not scroll

    engine::Ref<ui::ScrollRectScroller> scrollRectScroller;
    engine::Ref<WorldMapWidget> worldWidget;
    std::string worldPicture;  // loaded on another thread because of its size
    engine::Ref<GameEventWidgetController> eventWidgetController;
    engine::Ref<engine::SceneObject> emptyVisuals;  // shown if there is no event
    ESlotSelection selectionCondition = ESlotSelection::Priority;

    engine::Ref<ui::BadgeTabBarButton> badgeButton;
    SharedEvent focusedEvent;  // or null
};

}
