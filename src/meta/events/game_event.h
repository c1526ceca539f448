#pragma once

#include "meta/events/game_event_definition.h"
#include "meta/events/game_event_state.h"
#include "meta/events/live_event.h"

namespace quintara::meta {

// The data of an event of the type GameEvent: its authored rules, and how far the player has come.
class GameEvent : public IEventData {
public:
    GameEvent(const GameEventDefinition& definition, int tier);  // throws for a definition that lacks something

    std::string GetLocalizedName() const override;
    const GameEventState& State() const { return *state; }
    std::shared_ptr<const GameEventState> SharedState() const { return state; }
    std::shared_ptr<const GameEventState> MakeState(SerializedGameEventState progress) const;
    void SetState(SerializedGameEventState progress);
    bool HasUserJoined() const;  // the player has taken part

    const GameEventDefinition& definition;
    const std::shared_ptr<const RewardJourney> journey;
    LimitationHandler limitationHandler;
    bool userJoined = false;  // he has, but the backend may not know of a score yet

private:
    std::shared_ptr<const GameEventState> state;
};

GameEvent* GameEventOf(const Event& event);  // null for an event of another type

bool CanPurchaseLevel(const Event& event);  // the next one, now
bool IsOpenForPlay(const Event& event);     // it runs, and a match that begins now ends in time

}
