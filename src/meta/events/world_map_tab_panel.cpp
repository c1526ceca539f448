/*
 * Runs the map tab: it fills the map with events, opens the view of one event over it, and keeps
 * the counts on the tab's button up to date. UpdateEvents refreshes the whole map from the event
 * service, while the handlers for single events touch just the marker concerned. focusedEvent
 * tells whether the view is open: FocusEvent and ClearFocus change it together with the view, and
 * GoBack and SerializeState rely on it. InitializeWidget has to run first, since it connects the
 * callbacks and signals.
 */
#include "meta/events/world_map_tab_panel.h"

#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "meta/events/event_pass_service.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event_service.h"
#include "meta/events/view/game_event_widget_controller.h"
#include "meta/menu/main_dialog.h"
#include "player/shared/reward.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/tabs/tab_bar.h"
#include "ui/widgets/scrolling.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void WorldMapTabPanel::Describe(engine::Description<WorldMapTabPanel>& d) {
    using D = WorldMapTabPanel;
    d.Base<MainDialogTabPanel>()
        .Fields<&D::scrollRectScroller, &D::worldWidget, &D::worldPicture, &D::eventWidgetController, &D::emptyVisuals,
                &D::selectionCondition>();
}

void WorldMapTabPanel::InitializeWidget() {
    using D = WorldMapTabPanel;
    SetBanderole({});  // no banderole: the map and the view of an event use the whole height
    currencyBar = {.isVisible = false};
    auto* const world = worldWidget->Object().Get<engine::Image>();
    // The sprite arrives later, so the image is enabled only after it has something to draw.
    engine::LoadSpriteLater(worldPicture, Bind(world, [world](const engine::Sprite& sprite) {
                                world->SetSprite(sprite);
                                world->SetEnabled(true);
                            }));
    // Must come before UpdateEvents below, because the map hands its callback to a marker when it
    // creates the marker.
    worldWidget->SetClickCallback(Bind(this, [this](const SharedEvent& event) { FocusEvent(event, false); }));
    eventWidgetController->Initialize();
    eventWidgetController->SetCloseCallback(Bind<&D::ClearFocus>(this));
    eventWidgetController->Hide(true);
    GetSignal<GameEventUpdatedSignal>().AddListener(Bind<&D::OnEventUpdated>(this));
    GetSignal<GameEventStatusChangedSignal>().AddListener(Bind<&D::OnEventStatusChanged>(this));
    GetSignal<GameEventEndedSignal>().AddListener(Bind<&D::OnEventEnded>(this));
    GetSignal<GameEventSeenSignal>().AddListener(Bind<&D::OnEventSeen>(this));
    GetSignal<EventPassChangedSignal>().AddListener(Bind<&D::OnEventPassChanged>(this));
    GetSignal<player::RewardsReceivedSignal>().AddListener(Bind(this, [this](const auto&) { UpdateBadge(); }));
    UpdateEvents();  // all of them must have their places before single updates store these
}

void WorldMapTabPanel::SetupTabBarButton(ui::TabBarButton& button) {
    MainDialogTabPanel::SetupTabBarButton(button);
    badgeButton = dynamic_cast<ui::BadgeTabBarButton*>(&button);
    badgeButton->BadgeController().NewsBadget().SetAnimated(false);
    badgeButton->BadgeController().CollectBadge().SetAnimated(false);
    UpdateBadge();
}

static void ShowCount(ui::NotificationBadge& badge, int count) {
    badge.SetVisible(count > 0);
    if (count > 0) badge.SetText(ui::LocalizedNumber(count));
}

void WorldMapTabPanel::UpdateBadge() {
    // The counts may change before SetupTabBarButton has stored the button; that method catches up
    // by calling this one.
    if (!badgeButton) return;
    const auto events = GetService<GameEventService>();
    ShowCount(badgeButton->BadgeController().NewsBadget(), events->GetUnseenEventCount());
    ShowCount(badgeButton->BadgeController().CollectBadge(), events->GetCollectableRewardCount());
}

void WorldMapTabPanel::UpdateEvents() {
    auto events = GetService<EventService>()->GetEvents(EEventTypes::GameEvent);
    // Only the local list loses the dead events. SetEvents then takes the markers of events that
    // are missing from this list off the map.
    std::erase_if(events, [](const auto& event) { return event->state.Status() == EEventStatus::Dead; });
    worldWidget->SetEvents(events);
    emptyVisuals->SetActive(events.empty());
    if (focusedEvent) eventWidgetController->UpdateGameEvent(focusedEvent);
    UpdateBadge();
}

void WorldMapTabPanel::OnBecomeVisible() {
    MainDialogTabPanel::OnBecomeVisible();
    // Comes before SelectMarker, which can only choose among markers that are already on the map.
    // If an event is still open, the map keeps its scroll position.
    UpdateEvents();
    GetService<GameEventService>()->RequestUpdate(false);  // there may be new events
    if (!focusedEvent) ScrollTo(worldWidget->SelectMarker(selectionCondition));
}

void WorldMapTabPanel::ScrollTo(const EventMapWidget* marker) {
    if (marker) scrollRectScroller->JumpTo(marker->GetTransform());
}

// An event that was already dead when the backend sent it has ended before this signal arrives.
void WorldMapTabPanel::OnEventUpdated(const SharedEvent& event) {
    worldWidget->UpdateEvent(event);
    // Unlike Priority, First leaves no marker out, so null means that the map has none at all.
    emptyVisuals->SetActive(!worldWidget->SelectMarker(ESlotSelection::First));
    // While the tab is hidden the view is left alone; OnBecomeVisible refreshes it through
    // UpdateEvents.
    if (IsVisible() && focusedEvent && *focusedEvent == *event) eventWidgetController->UpdateGameEvent(event);
    UpdateBadge();
}

void WorldMapTabPanel::OnEventStatusChanged(const SharedEvent& event, EEventStatus status) {
    // Other statuses change nothing here; the removal of an event that ends is up to OnEventEnded.
    if (status == EEventStatus::Running || status == EEventStatus::Finished) OnEventUpdated(event);
}

void WorldMapTabPanel::OnEventEnded(const SharedEvent& event) {
    worldWidget->RemoveEvent(*event);
    emptyVisuals->SetActive(!worldWidget->SelectMarker(ESlotSelection::First));
    // Compares the events and not the pointers, so another object that equals the focused event
    // closes the view too.
    if (focusedEvent && *focusedEvent == *event) ClearFocus();
    UpdateBadge();
}

void WorldMapTabPanel::OnEventSeen(const SharedEvent& event) {
    // Without an event only the counts are refreshed.
    if (event) worldWidget->UpdateEvent(event);
    UpdateBadge();
}

void WorldMapTabPanel::OnEventPassChanged(bool hasPass) {
    // The view learns of the pass first, then UpdateEvents gives it the focused event again.
    eventWidgetController->SetEventPass(hasPass);
    UpdateEvents();
}

void WorldMapTabPanel::FocusEvent(const SharedEvent& event, bool disableTransition) {
    // A restored state, for instance, may name an event that has died since. The tab then stays as
    // it was.
    if (event->state.Status() == EEventStatus::Dead) return;
    focusedEvent = event;
    ScrollTo(worldWidget->GetMarker(*event));
    eventWidgetController->Show(false);
    eventWidgetController->SetEvent(event, disableTransition);
}

void WorldMapTabPanel::ClearFocus() {
    focusedEvent = nullptr;
    eventWidgetController->Hide(true);
}

bool WorldMapTabPanel::GoBack() {
    // True means that the step back was used up by closing the event.
    if (!focusedEvent) return false;
    ClearFocus();
    return true;
}

// Stores the uid instead of the event, so that RecoverState looks up the event as it is by then.
std::any WorldMapTabPanel::SerializeState() { return focusedEvent ? std::any(focusedEvent->uid) : std::any(); }

void WorldMapTabPanel::RecoverState(const std::any& serializedState) {
    MainDialogTabPanel::RecoverState(serializedState);
    // This form of any_cast gives null for an empty value or another type instead of throwing.
    // Without a uid, or if the service has no such event, nothing gets focused.
    const auto* const uid = std::any_cast<std::string>(&serializedState);
    const SharedEvent event = uid ? GetService<EventService>()->GetEventByUid(*uid) : nullptr;
    if (event) FocusEvent(event, true);
}

}
