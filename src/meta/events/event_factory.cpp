/*
 * Turns backend records into events and applies later records to existing ones. EventFactory
 * translates the type name of a record, looks up the parser registered for it and leaves the
 * reading to that parser. Parsers report a bad record by throwing, and the factory logs this with
 * the event's id instead of passing it on. SeasonEventParser sends new events through its own
 * UpdateEvent too, so their times are set in one place.
 */
#include "meta/events/event_factory.h"

#include "core/logging/log_manager.h"
#include "meta/events/season_event.h"
#include "meta/events/string_pair_storage.h"

namespace quintara::meta {

std::shared_ptr<Event> SeasonEventParser::Parse(const backend::BackendEvent& record) const {
    const StringPairStorage parameters(record.customParams);
    const auto data = std::make_shared<SeasonEventData>(parameters.Get("month", 1));
    // The result is JSON within a single parameter. A record without it leaves data->result as it
    // was constructed.
    if (parameters.HasValue("result")) {
        backend::BackendEventResult result;
        engine::FromJson(result, parameters.Get("result"));
        data->result = {result.winnerName, result.winnerScore};
    }
    auto event =
        std::make_shared<Event>(record.uid, record.eventId, EEventTypes::SeasonEvent, record.hasLifetime, data);
    UpdateEvent(*event, record);
    return event;
}

void SeasonEventParser::UpdateEvent(Event& event, const backend::BackendEvent& record) const {
    event.state.SetData(record.leftScheduleTime, record.leftRunningTime, record.leftFinishTime);
}

EEventTypes EventFactory::GetEventType(std::string_view name) {
    if (const auto type = engine::EnumFromName<EEventTypes>(name)) return *type;
    // A second name for season events, tried only when no enum value has the given name.
    if (name == "Endgame") return EEventTypes::SeasonEvent;
    core::Logger<EventFactory>().LogError("Could not parse event with backend type: '{0}'", name);
    return EEventTypes::Unknown;
}

void EventFactory::RegisterParser(EEventTypes type, std::unique_ptr<IEventParser> parser) {
    // emplace doesn't replace an entry, so the first parser stays registered when this throws.
    if (!parsers.emplace(type, std::move(parser)).second) throw engine::Error("This event type has a parser already.");
}

const IEventParser* EventFactory::ParserOf(const backend::BackendEvent& record) const {
    // An unrecognized name becomes Unknown and takes the same path as any type without a parser:
    // it ends in null.
    const auto found = parsers.find(GetEventType(record.eventType));
    return found == parsers.end() ? nullptr : found->second.get();
}

static void LogUnreadable(const backend::BackendEvent& record, const std::exception& failure) {
    core::Logger<EventFactory>().LogException("EventParseException", "EventParseException {0}: {1}", record.eventId,
                                              failure.what());
}

std::shared_ptr<Event> EventFactory::BuildEvent(const backend::BackendEvent& record) const {
    try {
        const IEventParser* const parser = ParserOf(record);
        // Null means either that the type has no parser or, from the catch below, that the record
        // was unreadable. Only the second is logged as an exception.
        return parser ? parser->Parse(record) : nullptr;
    } catch (const std::exception& failure) {
        LogUnreadable(record, failure);
        return nullptr;
    }
}

// Catches all exceptions, so that one unreadable record doesn't keep the others in its list from being applied.
void EventFactory::UpdateEvent(Event& event, const backend::BackendEvent& record) const {
    try {
        if (const IEventParser* const parser = ParserOf(record)) parser->UpdateEvent(event, record);
    } catch (const std::exception& failure) {
        LogUnreadable(record, failure);
    }
}

}
