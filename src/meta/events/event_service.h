#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/events/event_factory.h"

namespace quintara::player {
struct User;
}

namespace quintara::meta {

struct Reward;

struct EventUpdateHandle {
    engine::DateTime timestamp;
};

class EventsUpdatedSignal : public engine::Signal<> {};  // a list of events was applied

// The shop's special offers; their packages come and go with them.
class EventStartedSignal : public engine::Signal<std::shared_ptr<Event>> {};
class EventEndedSignal : public engine::Signal<std::shared_ptr<Event>> {};

// What a type of event needs at the start, the updates and the end of its events.
class IEventHandler {
public:
    virtual ~IEventHandler() = default;
    virtual void ExecuteStart(const std::shared_ptr<Event>& event) = 0;
    virtual void ExecuteUpdate(const std::shared_ptr<Event>& event) = 0;
    virtual void ExecuteEnd(const std::shared_ptr<Event>& event) = 0;

    // Takes what is newer in data that does not come from the backend. Returns whether that changed the event.
    virtual bool TryExecuteUpdate(const std::shared_ptr<Event>& event, const IEventData&) {
        ExecuteUpdate(event);
        return true;
    }
};

// Knows which live events exist. A request registers an update for the events that it asks about, and its answer is
// ignored for each event that has been registered again since.
class EventService : public core::IService {
public:
    explicit EventService(EventFactory factory);

    void RegisterEventHandler(EEventTypes type, std::shared_ptr<IEventHandler> handler);

    const std::vector<std::shared_ptr<Event>>& GetEvents() const { return activeEvents; }
    std::vector<std::shared_ptr<Event>> GetEvents(EEventTypes type) const;
    std::shared_ptr<Event> GetEventByUid(const std::string& uid) const;          // or null
    std::shared_ptr<Event> GetEventByEventId(const std::string& eventId) const;  // the first, or null

    EventUpdateHandle RegisterUpdate(const std::string& eventUid);
    EventUpdateHandle RegisterUpdate(const std::vector<EEventTypes>& types);
    EventUpdateHandle RegisterCompleteUpdate();
    bool IgnoreUpdate(const std::string& eventUid, EventUpdateHandle handle) const;

    void AddEvent(std::shared_ptr<Event> event);  // one that is there already stays
    // Gives null for a record that cannot be read.
    std::shared_ptr<Event> CreateOrUpdateEvent(EventUpdateHandle handle, const backend::BackendEvent& record);
    // Ends the events of the requested types that the list lacks. No types stand for all.
    void UpdateEventList(EventUpdateHandle handle, const std::vector<backend::BackendEvent>& records,
                         const std::vector<EEventTypes>& requestedTypes = {});
    void EndEvent(std::shared_ptr<Event> event);
    bool TryUpdateEvent(const std::shared_ptr<Event>& event, const IEventData& data);  // see IEventHandler

    // Asks the backend for the events of the types, or for all. Special offers have to wait for the store's prices.
    void RequestEvents(std::vector<EEventTypes> types = {});

    void LogInfo() const;  // lists the active events

private:
    template<class Filter> EventUpdateHandle RegisterUpdateOf(const Filter& filter);
    IEventHandler* HandlerOf(const Event& event) const;  // or null

    // What the player has done may have changed the events.
    void RegisterRequestHandler(const player::User& user);
    void OnAreaChanged(int before, int now);
    void OnShopOpened();
    void OnRewardsReceived(const std::shared_ptr<Reward>& reward);

    EventFactory factory;
    std::map<EEventTypes, std::shared_ptr<IEventHandler>> handlers;
    bool requestOnOpenShop = false;
    std::vector<std::shared_ptr<Event>> activeEvents;
    std::map<std::string, engine::DateTime> updateHandles;  // by uid
};

}
