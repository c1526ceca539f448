#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/events/event_factory.h"

namespace quintara::meta {

struct EventUpdateHandle {
    engine::DateTime timestamp;
};

class EventsUpdatedSignal : public engine::Signal<> {};  // a list of events was applied

// Knows which live events exist. A request registers an update for the events that it asks about, and its answer is
// ignored for each event that has been registered again since.
class EventService : public core::IService {
public:
    explicit EventService(EventFactory factory) : factory(std::move(factory)) {}

    const std::vector<std::shared_ptr<Event>>& GetEvents() const { return activeEvents; }
    std::shared_ptr<Event> GetEventByUid(const std::string& uid) const;          // or null
    std::shared_ptr<Event> GetEventByEventId(const std::string& eventId) const;  // the first, or null

    EventUpdateHandle RegisterUpdate(const std::string& eventUid);
    EventUpdateHandle RegisterUpdate(const std::vector<EEventTypes>& types);
    EventUpdateHandle RegisterCompleteUpdate();
    bool IgnoreUpdate(const std::string& eventUid, EventUpdateHandle handle) const;

    // Gives null for a record that cannot be read.
    std::shared_ptr<Event> CreateOrUpdateEvent(EventUpdateHandle handle, const backend::BackendEvent& record);
    // Ends the events of the requested types that the list lacks. No types stand for all.
    void UpdateEventList(EventUpdateHandle handle, const std::vector<backend::BackendEvent>& records,
                         const std::vector<EEventTypes>& requestedTypes = {});
    void EndEvent(std::shared_ptr<Event> event);

private:
    template<class Filter> EventUpdateHandle RegisterUpdateOf(const Filter& filter);

    EventFactory factory;
    std::vector<std::shared_ptr<Event>> activeEvents;
    std::map<std::string, engine::DateTime> updateHandles;  // by uid
};

}
