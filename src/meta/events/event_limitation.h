#pragma once

#include <vector>

#include "backend/shared/wire_holders.h"
#include "engine/assets.h"
#include "player/cooldowns.h"

namespace quintara::meta {

enum class EEventLimitationType { NONE, LIVES, TRIES, DAILY };

// How much of a limited event the player has left.
struct EventLimitationState {
    friend bool operator==(const EventLimitationState&, const EventLimitationState&) = default;
    bool IsNewer(const EventLimitationState& other) const;  // whether the other one, from the backend, replaces it
    std::vector<backend::BackendStringPair> CollectParameters() const;

    EEventLimitationType type = EEventLimitationType::NONE;
    int count = 0;        // of lives or tries
    int secondsLeft = 0;  // until the next life, or until the next day's play
};

// What limits how often an event can be played.
struct EventLimitationDefinition : engine::Asset {
    static void Describe(engine::Description<EventLimitationDefinition>& d);

    EventLimitationState BuildState(const std::vector<backend::BackendStringPair>& parameters) const;
    EventLimitationState GetReducedState(EventLimitationState state) const;  // after a play that used some of it up
    bool IsCounted() const {
        return limitationType == EEventLimitationType::LIVES || limitationType == EEventLimitationType::TRIES;
    }

    // A player without lives may press the play button, and is then told why it does nothing.
    bool DisablePlayButton() const {
        return limitationType == EEventLimitationType::NONE || limitationType == EEventLimitationType::TRIES;
    }
    void DisplayNotFulfilled() const;

    EEventLimitationType limitationType = EEventLimitationType::NONE;
    int maxCount = 0;                // of lives or tries
    int regenDurationInSeconds = 0;  // of one life
};

// Knows whether the player may play now. Between the backend's answers it counts lives up by itself.
class LimitationHandler : public engine::Living {
public:
    explicit LimitationHandler(const EventLimitationDefinition& definition);

    bool IsFulfilled() const;
    void Update(const EventLimitationState& state);
    void Dispose() { left.Dispose(); }

    const EventLimitationDefinition& definition;
    player::StackingCooldown left;  // lives or tries; only lives come back
};

}
