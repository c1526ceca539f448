#pragma once

#include "meta/events/event_service.h"

namespace quintara::meta {

struct GameEventDatabase;

// Reads the backend's records of game events.
class GameEventParser : public IEventParser {
public:
    explicit GameEventParser(const GameEventDatabase* definitions) : definitions(definitions) {}

    std::shared_ptr<Event> Parse(const backend::BackendEvent& record) const override;
    void UpdateEvent(Event& event, const backend::BackendEvent& record) const override;

private:
    const GameEventDatabase* const definitions;  // null: no game event can be read
};

// Dispatches the signals of game events, and ends an event when its status becomes Dead.
class GameEventHandler : public IEventHandler, public engine::Living {
public:
    void ExecuteStart(const std::shared_ptr<Event>& event) override;
    void ExecuteUpdate(const std::shared_ptr<Event>& event) override;
    void ExecuteEnd(const std::shared_ptr<Event>& event) override;
    bool TryExecuteUpdate(const std::shared_ptr<Event>& event, const IEventData& newData) override;

private:
    void OnStatusChanged(const std::shared_ptr<Event>& event, EEventStatus status);
};

}
