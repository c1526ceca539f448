/*
 * Joins the authored rules of a game event with the player's progress. The constructor checks the
 * definition, builds the journey for the tier and starts with empty progress; SetState later swaps
 * in new progress and passes its limitation state to the handler. The free functions combine this
 * data with the live status to decide about buying levels and playing.
 */
#include "meta/events/game_event.h"

#include "engine/error.h"
#include "meta/events/score_resolvers.h"
#include "player/game_state.h"

namespace quintara::meta {

// Runs in the first member initializer, before the reward journey and the limitation are
// dereferenced. The score resolver is not checked, as it is optional.
static const GameEventDefinition& Complete(const GameEventDefinition& definition) {
    if (!definition.appearance || !definition.rewardJourney || !definition.limitation) {
        throw engine::DataError("The game event " + std::to_string(definition.Id()) +
                                " lacks its appearance, reward journey or limitation");
    }
    return definition;
}

GameEvent::GameEvent(const GameEventDefinition& definition, int tier)
    : definition(Complete(definition)),
      journey(definition.rewardJourney->BuildJourney(tier)),
      limitationHandler(*definition.limitation),
      state(MakeState({})) {}

std::string GameEvent::GetLocalizedName() const { return definition.appearance->GetEventTitle().Localize(); }

// Reads the journey, so in the constructor the state has to be initialized after it. The order of
// the members in the class ensures this.
std::shared_ptr<const GameEventState> GameEvent::MakeState(SerializedGameEventState progress) const {
    return std::make_shared<GameEventState>(journey, *definition.limitation, std::move(progress));
}

void GameEvent::SetState(SerializedGameEventState progress) {
    // Creates a new object instead of changing the old one, so whoever holds a SharedState keeps a
    // consistent snapshot.
    state = MakeState(std::move(progress));
    limitationHandler.Update(state->LimitationState());
}

bool GameEvent::HasUserJoined() const { return userJoined || state->GetPlayerScore(player::LocalUser().playerTag) > 0; }

// Also null if the event has no data, as dynamic_cast passes a null pointer through.
GameEvent* GameEventOf(const Event& event) { return dynamic_cast<GameEvent*>(event.data.get()); }

bool CanPurchaseLevel(const Event& event) {
    const GameEvent* const gameEvent = GameEventOf(event);
    if (!gameEvent || gameEvent->State().HasFinishedEvent()) return false;
    const EEventStatus status = event.state.Status();
    return (status == EEventStatus::Running && gameEvent->journey->purchasableWhileRunning) ||
           (status == EEventStatus::Finished && gameEvent->journey->purchasableWhileFinished);
}

bool IsOpenForPlay(const Event& event) {
    const ScoreResolverDefinition* const resolver = GameEventOf(event)->definition.scoreResolver;
    // With a preFinishDisableDuration of 300, the event closes at 300 seconds left and is still
    // open at 301. Events without a lifetime skip this test, because their timer can stand at 0
    // while they run.
    const bool isClosing = event.state.HasLifeTime() && resolver &&
                           event.state.Timer().SecondsLeft() <= resolver->preFinishDisableDuration;
    return event.state.Status() == EEventStatus::Running && !isClosing;
}

}
