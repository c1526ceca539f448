#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "backend/shared/event_records.h"
#include "meta/events/live_event.h"

namespace quintara::meta {

// Reads the backend's records of one type of event. Throws if a record cannot be read.
class IEventParser {
public:
    virtual ~IEventParser() = default;
    virtual std::shared_ptr<Event> Parse(const backend::BackendEvent& record) const = 0;
    virtual void UpdateEvent(Event& event, const backend::BackendEvent& record) const = 0;
};

class SeasonEventParser : public IEventParser {
public:
    std::shared_ptr<Event> Parse(const backend::BackendEvent& record) const override;
    void UpdateEvent(Event& event, const backend::BackendEvent& record) const override;
};

// Reads records with the parser registered for their type.
class EventFactory {
public:
    static EEventTypes GetEventType(std::string_view name);

    void RegisterParser(EEventTypes type, std::unique_ptr<IEventParser> parser);
    std::shared_ptr<Event> BuildEvent(const backend::BackendEvent& record) const;  // null if it cannot be read
    void UpdateEvent(Event& event, const backend::BackendEvent& record) const;

private:
    const IEventParser* ParserOf(const backend::BackendEvent& record) const;  // or null

    std::map<EEventTypes, std::unique_ptr<IEventParser>> parsers;
};

}
