/*
 * Keeps the list of active events in step with the server and tells the handler of each event's
 * type when an event starts, changes or ends. A request first registers an update, which stamps
 * the events concerned; its answer then comes back with that stamp and is ignored for events that
 * a later request has stamped anew. Events that a list answer leaves out are ended. New lists are
 * requested when the player's area changes, when rewards arrive and when the shop opens after such
 * a reward.
 */
#include "meta/events/event_service.h"

#include <algorithm>
#include <cstdio>

#include "backend/network_service.h"
#include "core/logging/log_manager.h"
#include "engine/leftovers.h"
#include "meta/events/event_requests.h"
#include "meta/menu/main_dialog.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static bool IsOfType(const Event& event, const std::vector<EEventTypes>& types) {
    return std::ranges::find(types, event.type) != types.end();
}

EventService::EventService(EventFactory factory) : factory(std::move(factory)) {
    // Listens once, since a second load of the user would otherwise subscribe all the triggers
    // again.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind<&EventService::RegisterRequestHandler>(this));
}

void EventService::RegisterEventHandler(EEventTypes type, std::shared_ptr<IEventHandler> handler) {
    // emplace doesn't replace an entry, so the first handler stays in place when a second one is
    // refused.
    if (!handlers.emplace(type, std::move(handler)).second) {
        throw engine::Error("This event type has a handler already.");
    }
}

IEventHandler* EventService::HandlerOf(const Event& event) const {
    const auto found = handlers.find(event.type);
    return found == handlers.end() ? nullptr : found->second.get();
}

std::vector<std::shared_ptr<Event>> EventService::GetEvents(EEventTypes type) const {
    // Filters a copy, so that the caller can loop over the result while handlers add or end
    // events.
    auto events = activeEvents;
    std::erase_if(events, [type](const auto& event) { return event->type != type; });
    return events;
}

// Events have two ids, so the caller names the member to compare. Returns null if no event
// matches.
static std::shared_ptr<Event> Find(const std::vector<std::shared_ptr<Event>>& events, const std::string& id,
                                   const std::string Event::*field) {
    const auto found = std::ranges::find(events, id, field);
    return found == events.end() ? nullptr : *found;
}

std::shared_ptr<Event> EventService::GetEventByUid(const std::string& uid) const {
    const auto event = Find(activeEvents, uid, &Event::uid);
    if (!event) core::Logger<EventService>().LogWarning("Could not get active event for ID: {0}", uid);
    return event;
}

std::shared_ptr<Event> EventService::GetEventByEventId(const std::string& eventId) const {
    return Find(activeEvents, eventId, &Event::eventId);
}

// Stamps the active events that match and returns the stamp as the handle. If request A registers
// an event at 100 and request B at 105, the answer to A is dropped for this event whether it comes
// before or after that to B, because 100 < 105. Two requests within one frame still get different
// stamps, such as 100 and 101.
template<class Filter> EventUpdateHandle EventService::RegisterUpdateOf(const Filter& filter) {
    // The clock stands still within a frame, but its last update must be the newest.
    newestUpdate = std::max(engine::The<engine::Clock>().UtcNow(), newestUpdate + engine::TimeSpan(1));
    for (const auto& event : activeEvents) {
        if (!filter(*event)) continue;
        updateHandles[event->uid] = newestUpdate;
        core::Logger<EventService>().LogDebug("Registering Event update '{0}' for '{1}'", newestUpdate, event->uid);
    }
    return {newestUpdate};
}

EventUpdateHandle EventService::RegisterUpdate(const std::string& eventUid) {
    return RegisterUpdateOf([&](const Event& event) { return event.uid == eventUid; });
}

EventUpdateHandle EventService::RegisterUpdate(const std::vector<EEventTypes>& types) {
    return RegisterUpdateOf([&](const Event& event) { return IsOfType(event, types); });
}

EventUpdateHandle EventService::RegisterCompleteUpdate() {
    return RegisterUpdateOf([](const Event&) { return true; });
}

// An event without an entry accepts any answer. Equal stamps pass as well, since they belong to
// the newest request itself.
bool EventService::IgnoreUpdate(const std::string& eventUid, EventUpdateHandle handle) const {
    const auto found = updateHandles.find(eventUid);
    return found != updateHandles.end() && handle.timestamp < found->second;
}

void EventService::AddEvent(std::shared_ptr<Event> event) {
    if (Find(activeEvents, event->uid, &Event::uid)) return;
    activeEvents.push_back(event);
    // Called after the event has joined the list, so that a handler that looks it up will find it.
    if (IEventHandler* const handler = HandlerOf(*event)) handler->ExecuteStart(event);
}

// Returns the active event even if its update was ignored, which UpdateEventList relies on. Null
// means that the factory could not build an event from the record.
std::shared_ptr<Event> EventService::CreateOrUpdateEvent(EventUpdateHandle handle,
                                                         const backend::BackendEvent& record) {
    auto event = Find(activeEvents, record.uid, &Event::uid);
    if (!event) {
        event = factory.BuildEvent(record);
        if (!event) return nullptr;
        AddEvent(event);
    } else if (IgnoreUpdate(record.uid, handle)) {
        core::Logger<EventService>().LogDebug("Ignored update '{0}' of event {1}", handle.timestamp, record.uid);
    } else {
        core::Logger<EventService>().LogDebug("Event update: {0} ({1}) with TL={2}s", record.eventId, record.uid,
                                              record.leftRunningTime);
        factory.UpdateEvent(*event, record);
        if (IEventHandler* const handler = HandlerOf(*event)) handler->ExecuteUpdate(event);
    }
    return event;
}

void EventService::UpdateEventList(EventUpdateHandle handle, const std::vector<backend::BackendEvent>& records,
                                   const std::vector<EEventTypes>& requestedTypes) {
    core::Logger<EventService>().LogDebug("Received {0} Events!", records.size());
    // Starts with the events that the answer ought to contain and strikes out those that it does.
    // With A and B active and an answer of B and C, C is added and A is ended.
    auto missing = activeEvents;
    if (!requestedTypes.empty()) {
        // Events of other types were not asked for, so their absence says nothing about them.
        std::erase_if(missing, [&](const auto& event) { return !IsOfType(*event, requestedTypes); });
    }
    // An event with an outdated record is struck out too, as it still exists on the server. For an
    // unreadable record the result is null, which strikes out nothing.
    for (const auto& record : records) std::erase(missing, CreateOrUpdateEvent(handle, record));
    for (const auto& event : missing) EndEvent(event);
    // Sent after all additions and endings, so that listeners see the finished list.
    core::GlobalContext::GetSignal<EventsUpdatedSignal>().Dispatch();
}

void EventService::EndEvent(std::shared_ptr<Event> event) {
    // The handler hears of the end only if the event was still in the list, so a repeated call
    // doesn't report it twice.
    if (std::erase_if(activeEvents, [&](const auto& active) { return *active == *event; })) {
        updateHandles.erase(event->uid);
        if (IEventHandler* const handler = HandlerOf(*event)) handler->ExecuteEnd(event);
    }
    event->state.Dispose();
    engine::The<engine::Leftovers>().Keep(std::move(event));  // the event's own timer may have called this
}

// Also returns false if the type of the event has no handler.
bool EventService::TryUpdateEvent(const std::shared_ptr<Event>& event, const IEventData& data) {
    IEventHandler* const handler = HandlerOf(*event);
    return handler && handler->TryExecuteUpdate(event, data);
}

// Requests the events of these types, or all events if the list is empty. Nothing is sent before
// the player's profile has loaded, and special offers by name also wait for the shop.
void EventService::RequestEvents(std::vector<EEventTypes> types) {
    const bool isPlayerLoaded = core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded();
    const auto shop = GetService<IShopService>();
    const bool isShopInitialized = shop && shop->IsInitialized();
    const bool requiresShop = std::ranges::count(types, EEventTypes::SpecialOffer) > 0;
    core::Logger<EventService>().LogDebug(
        "Attempt event request: PlayerLoaded={0}, ShopInitialized={1}, RequireShop={2}", isPlayerLoaded,
        isShopInitialized, requiresShop);
    if (!isPlayerLoaded || (requiresShop && !isShopInitialized)) return;
    // Cleared only after the checks above, so a request that they stop is tried again when the
    // shop next opens.
    if (requiresShop) requestOnOpenShop = false;
    // An empty list matches no event in RegisterUpdate, so a request for everything needs the
    // complete update.
    const EventUpdateHandle handle = types.empty() ? RegisterCompleteUpdate() : RegisterUpdate(types);
    // Captures copies, because the answer arrives after this method has returned.
    const auto apply = [this, handle, types](const backend::BackendEventList& answer) {
        UpdateEventList(handle, answer.value, types);
    };
    GetActiveEventsRequest::SendRequest(false, types).Done(engine::Bind(this, apply), [](const std::exception&) {
    });  // already logged by the request
}

void EventService::RegisterRequestHandler(const player::User&) {
    player::LocalUser().areaDefinitionId.Subscribe(engine::Bind<&EventService::OnAreaChanged>(this));
    GetSignal<OpenedShopSignal>().AddListener(engine::Bind<&EventService::OnShopOpened>(this));
    GetSignal<player::RewardsReceivedSignal>().AddListener(engine::Bind<&EventService::OnRewardsReceived>(this));
}

void EventService::OnAreaChanged(int before, int now) {
    if (before != now) RequestEvents();
}

void EventService::OnShopOpened() {
    if (requestOnOpenShop) RequestEvents({EEventTypes::SpecialOffer});
}

// The controller and the dialog may both be null, which counts as not focused.
static bool IsShopFocused() {
    ui::DialogController* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    const MainDialog* const menu = dialogs ? dialogs->GetDialog<MainDialog>(false) : nullptr;
    return menu && menu->IsOpen() && menu->IsTabOpened(EMainDialogTabs::Shop);
}

// With the shop in view, the events are requested at once. Otherwise the wish is only noted, so
// that several rewards in a row lead to a single request when the shop opens.
void EventService::OnRewardsReceived(const std::shared_ptr<player::Reward>&) {
    const bool isInMenu = GetService<backend::NetworkService>()->CanSendMenuRequests();
    if (isInMenu && IsShopFocused()) return RequestEvents();
    core::Logger<EventService>().LogDebug(isInMenu ? "Requesting Events when opening shop tab panel!"
                                                   : "Cannot request Events while not in menu!");
    requestOnOpenShop = true;
}

// Writes days, hours, minutes and seconds: 93784 seconds become "1.02:03:04". More than 365 days
// count as endless, which also keeps the cast to int within its range.
static std::string TimeText(float secondsLeft) {
    if (secondsLeft > 365 * 86400) return " INFINITE ";
    const int seconds = static_cast<int>(secondsLeft);
    char text[40];
    std::snprintf(text, sizeof text, "%d.%02d:%02d:%02d", seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60,
                  seconds % 60);
    return text;
}

void EventService::LogInfo() const {
    auto events = activeEvents;
    // Sorts a copy by type and then by time left, as the active events themselves stay in the
    // order in which they were added.
    std::ranges::sort(events, {},
                      [](const auto& event) { return std::pair(event->type, event->state.Timer().SecondsLeft()); });
    std::string text = engine::Format("{0} active events:\n", events.size());
    for (const auto& event : events) {
        // Events can lack data, and then the event id takes the place of the name.
        const std::string name = event->data ? event->data->GetLocalizedName() : event->eventId;
        text += engine::Format("{0} {1} ({2}) \"{3}\"\n    EID=\"{4}\"\n    UID=\"{5}\"\n",
                               engine::EnumName(event->type), engine::EnumName(event->state.Status()),
                               TimeText(event->state.Timer().SecondsLeft()), name, event->eventId, event->uid);
    }
    core::Logger<EventService>().LogInfo(text);
}

}
