#pragma once

#include <vector>

#include "backend/shared/wire_holders.h"
#include "engine/assets.h"
#include "player/cooldowns.h"

namespace quintara::meta {

enum class EEventLimitationType { NONE, LIVES, TRIES, DAILY };

// How often the player can still play a limited event.
struct EventLimitationState {
    friend bool operator==(const EventLimitationState&, const EventLimitationState&) = default;
    bool IsNewer(const EventLimitationState& other) const;  // whether `other` is newer than this state
    std::vector<backend::BackendStringPair> CollectParameters() const;

    EEventLimitationType type = EEventLimitationType::NONE;
    int count = 0;        // the remaining lives or tries
    int secondsLeft = 0;  // until the next life, or until the event can be played the next day
};

// What limits how often an event can be played.
struct EventLimitationDefinition : engine::Asset {
    static void Describe(engine::Description<EventLimitationDefinition>& d);

    EventLimitationState BuildState(const std::vector<backend::BackendStringPair>& parameters) const;
    EventLimitationState GetReducedState(EventLimitationState state) const;  // the state after one more play
    bool IsCounted() const {
        return limitationType == EEventLimitationType::LIVES || limitationType == EEventLimitationType::TRIES;
    }

    // False for lives: the button stays active, and a tap on it without lives shows the reason.
    bool DisablePlayButton() const {
        return limitationType == EEventLimitationType::NONE || limitationType == EEventLimitationType::TRIES;
    }
    void DisplayNotFulfilled() const;

    EEventLimitationType limitationType = EEventLimitationType::NONE;
    int maxCount = 0;                // of lives or tries
    int regenDurationInSeconds = 0;  // for each life
};

// Knows whether the player can play now. It regenerates lives by itself between the backend's answers.
class LimitationHandler : public engine::Living {
public:
    explicit LimitationHandler(const EventLimitationDefinition& definition);

    bool IsFulfilled() const;
    void Update(const EventLimitationState& state);
    EventLimitationState StateNow(EventLimitationState last) const;  // what has become of the last known state
    void Dispose() { left.Dispose(); }

    const EventLimitationDefinition& definition;
    player::StackingCooldown left;  // the remaining lives or tries; only lives regenerate
};

}
