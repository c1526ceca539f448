/*
 * Builds an event around an authored definition and a given progress, for samples and tests that
 * need no backend. The definition must exist, as it is used without a check.
 */
#pragma once

#include "meta/events/game_event.h"
#include "meta/events/game_event_signals.h"
#include "player/game_database.h"

namespace quintara::meta {

// An authored game event.
inline SharedEvent SampleGameEvent(int definitionId, SerializedGameEventState progress = {},
                                   float secondsToRun = 100'000) {
    const GameEventDefinition& definition = *player::Database().gameEventDatabase->GetDefinition(definitionId);
    const auto gameEvent = std::make_shared<GameEvent>(definition, 0);
    gameEvent->SetState(std::move(progress));
    auto event =
        std::make_shared<Event>("sample", std::to_string(definitionId), EEventTypes::GameEvent, true, gameEvent);
    // The event dies later than it ends, so 0 seconds to run give one that is over but can still
    // be shown.
    event->state.SetData(0, secondsToRun, 300'000);
    return event;
}

}
