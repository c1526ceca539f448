#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/events/event_factory.h"

namespace quintara::player {
struct User;
struct Reward;
}

namespace quintara::meta {

struct EventUpdateHandle {
    engine::DateTime timestamp;
};

class EventsUpdatedSignal : public engine::Signal<> {};  // after a list of events was applied

// Only for special offers, whose packages the shop adds and removes.
class EventStartedSignal : public engine::Signal<std::shared_ptr<Event>> {};
class EventEndedSignal : public engine::Signal<std::shared_ptr<Event>> {};

// Reacts to the start, the updates and the end of one type of event.
class IEventHandler {
public:
    virtual ~IEventHandler() = default;
    virtual void ExecuteStart(const std::shared_ptr<Event>& event) = 0;
    virtual void ExecuteUpdate(const std::shared_ptr<Event>& event) = 0;
    virtual void ExecuteEnd(const std::shared_ptr<Event>& event) = 0;

    // Merges data from another source than the backend, as far as it is newer. Returns whether the event has changed.
    virtual bool TryExecuteUpdate(const std::shared_ptr<Event>& event, const IEventData&) {
        ExecuteUpdate(event);
        return true;
    }
};

// Holds the live events. Each request calls RegisterUpdate for the events that it asks about. If one of them is
// registered again before the answer arrives, the answer is outdated and ignored for this event.
class EventService : public core::IService {
public:
    explicit EventService(EventFactory factory);

    void RegisterEventHandler(EEventTypes type, std::shared_ptr<IEventHandler> handler);

    const std::vector<std::shared_ptr<Event>>& GetEvents() const { return activeEvents; }
    std::vector<std::shared_ptr<Event>> GetEvents(EEventTypes type) const;
    std::shared_ptr<Event> GetEventByUid(const std::string& uid) const;          // or null
    std::shared_ptr<Event> GetEventByEventId(const std::string& eventId) const;  // the first match, or null

    EventUpdateHandle RegisterUpdate(const std::string& eventUid);
    EventUpdateHandle RegisterUpdate(const std::vector<EEventTypes>& types);
    EventUpdateHandle RegisterCompleteUpdate();
    bool IgnoreUpdate(const std::string& eventUid, EventUpdateHandle handle) const;

    void AddEvent(std::shared_ptr<Event> event);  // ignored if it exists already
    // Returns null if the record cannot be read.
    std::shared_ptr<Event> CreateOrUpdateEvent(EventUpdateHandle handle, const backend::BackendEvent& record);
    // Also ends the events of the requested types that are not in the list. An empty `requestedTypes` means all types.
    void UpdateEventList(EventUpdateHandle handle, const std::vector<backend::BackendEvent>& records,
                         const std::vector<EEventTypes>& requestedTypes = {});
    void EndEvent(std::shared_ptr<Event> event);
    bool TryUpdateEvent(const std::shared_ptr<Event>& event, const IEventData& data);  // see IEventHandler

    // Requests the events of these types from the backend; an empty list means all. A request that names special offers
    // is dropped until the shop is initialized.
    void RequestEvents(std::vector<EEventTypes> types = {});

    void LogInfo() const;  // lists the active events

private:
    template<class Filter> EventUpdateHandle RegisterUpdateOf(const Filter& filter);
    IEventHandler* HandlerOf(const Event& event) const;  // or null

    // Progress and purchases can change the events, so they are requested again afterwards.
    void RegisterRequestHandler(const player::User& user);
    void OnAreaChanged(int before, int now);
    void OnShopOpened();
    void OnRewardsReceived(const std::shared_ptr<player::Reward>& reward);

    EventFactory factory;
    std::map<EEventTypes, std::shared_ptr<IEventHandler>> handlers;
    bool requestOnOpenShop = false;
    std::vector<std::shared_ptr<Event>> activeEvents;
    std::map<std::string, engine::DateTime> updateHandles;  // by uid
    engine::DateTime newestUpdate;
};

}
