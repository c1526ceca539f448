#pragma once

#include "meta/events/event.h"
#include "meta/events/game_event_definition.h"

namespace quintara::meta {

// The data of an event of the type GameEvent.
struct GameEvent : IEventData {
    explicit GameEvent(const GameEventDefinition& definition) : definition(definition) {}

    const GameEventDefinition& definition;
};

}
