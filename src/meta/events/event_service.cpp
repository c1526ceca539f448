#include "meta/events/event_service.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::meta {

static bool IsOfType(const Event& event, const std::vector<EEventTypes>& types) {
    return std::ranges::find(types, event.type) != types.end();
}

std::shared_ptr<Event> EventService::GetEventByUid(const std::string& uid) const {
    const auto found = std::ranges::find(activeEvents, uid, &Event::uid);
    return found == activeEvents.end() ? nullptr : *found;
}

std::shared_ptr<Event> EventService::GetEventByEventId(const std::string& eventId) const {
    const auto found = std::ranges::find(activeEvents, eventId, &Event::eventId);
    return found == activeEvents.end() ? nullptr : *found;
}

template<class Filter> EventUpdateHandle EventService::RegisterUpdateOf(const Filter& filter) {
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    for (const auto& event : activeEvents) {
        if (!filter(*event)) continue;
        updateHandles[event->uid] = now;
        core::Logger<EventService>().LogDebug("Registering Event update '{0}' for '{1}'", now, event->uid);
    }
    return {now};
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

bool EventService::IgnoreUpdate(const std::string& eventUid, EventUpdateHandle handle) const {
    const auto found = updateHandles.find(eventUid);
    return found != updateHandles.end() && handle.timestamp < found->second;
}

std::shared_ptr<Event> EventService::CreateOrUpdateEvent(EventUpdateHandle handle,
                                                         const backend::BackendEvent& record) {
    auto event = GetEventByUid(record.uid);
    if (!event) {
        event = factory.BuildEvent(record);
        if (event) activeEvents.push_back(event);
    } else if (IgnoreUpdate(record.uid, handle)) {
        core::Logger<EventService>().LogDebug("Ignored update '{0}' of event {1}", handle.timestamp, record.uid);
    } else {
        core::Logger<EventService>().LogDebug("Event update: {0} ({1}) with TL={2}s", record.eventId, record.uid,
                                              record.leftRunningTime);
        factory.UpdateEvent(*event, record);
    }
    return event;
}

void EventService::UpdateEventList(EventUpdateHandle handle, const std::vector<backend::BackendEvent>& records,
                                   const std::vector<EEventTypes>& requestedTypes) {
    core::Logger<EventService>().LogDebug("Received {0} Events!", records.size());
    auto missing = activeEvents;
    if (!requestedTypes.empty()) {
        std::erase_if(missing, [&](const auto& event) { return !IsOfType(*event, requestedTypes); });
    }
    for (const auto& record : records) std::erase(missing, CreateOrUpdateEvent(handle, record));
    for (const auto& event : missing) EndEvent(event);
    core::GlobalContext::GetSignal<EventsUpdatedSignal>().Dispatch();
}

void EventService::EndEvent(std::shared_ptr<Event> event) {
    if (std::erase_if(activeEvents, [&](const auto& active) { return *active == *event; })) {
        updateHandles.erase(event->uid);
    }
    event->state.Dispose();
}

}
