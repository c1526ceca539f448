#pragma once

#include "meta/events/game_event_definition.h"
#include "meta/events/game_event_state.h"
#include "meta/events/live_event.h"

namespace quintara::meta {

// The data of an event of the type GameEvent: its authored rules and the player's progress.
class GameEvent : public IEventData {
public:
    GameEvent(const GameEventDefinition& definition, int tier);  // throws if the definition is incomplete

    std::string GetLocalizedName() const override;
    const GameEventState& State() const { return *state; }
    std::shared_ptr<const GameEventState> SharedState() const { return state; }
    std::shared_ptr<const GameEventState> MakeState(SerializedGameEventState progress) const;
    void SetState(SerializedGameEventState progress);
    bool HasUserJoined() const;  // the player has taken part

    const GameEventDefinition& definition;
    const std::shared_ptr<const RewardJourney> journey;
    LimitationHandler limitationHandler;
    bool userJoined = false;  // set as soon as he scores, before the backend confirms it

private:
    std::shared_ptr<const GameEventState> state;
};

GameEvent* GameEventOf(const Event& event);  // null for an event of another type

bool CanPurchaseLevel(const Event& event);  // whether the next level can be bought now
bool IsOpenForPlay(const Event& event);     // running, with enough time left for a match

}
