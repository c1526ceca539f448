/*
 * Builds game events from backend records and announces their life to the program. The parser
 * looks up the definition, creates the event and fills it through the same UpdateEvent that serves
 * later records. The handler listens to the event's status and turns start, update, status change
 * and end into signals; a Dead status also makes it ask EventService to end the event.
 * TryExecuteUpdate merges the progress of another copy of the event and replaces the state only if
 * that copy has something to add.
 */
#include "meta/events/game_event_handler.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_signals.h"
#include "meta/events/string_pair_storage.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

static SerializedGameEventState ReadProgress(const StringPairStorage& parameters) {
    // A record without a state is an error rather than a score of 0, which would wipe the progress
    // of an event that is being updated.
    if (!parameters.HasValue("state")) throw engine::DataError("A game event has no state");
    SerializedGameEventState progress;
    engine::FromJson(progress, parameters.Get("state"));
    return progress;
}

std::shared_ptr<Event> GameEventParser::Parse(const backend::BackendEvent& record) const {
    const StringPairStorage parameters(record.customParams);
    const int definitionId = parameters.Get("definitionId", 0);
    // A missing database and an unknown id both end in null here, so both lead to the same
    // exception. A record without a definitionId looks for id 0.
    const GameEventDefinition* const definition = definitions ? definitions->GetDefinition(definitionId) : nullptr;
    if (!definition) {
        throw engine::NullReferenceError("GameEventParser could not find gameEventDefinition " +
                                         std::to_string(definitionId));
    }
    auto event = std::make_shared<Event>(record.uid, record.eventId, EEventTypes::GameEvent, record.hasLifetime,
                                         std::make_shared<GameEvent>(*definition, parameters.Get("tier", 0)));
    // If the progress is unreadable, this throws and the half-filled event is never returned.
    UpdateEvent(*event, record);
    return event;
}

// Reads everything before it changes anything, so that an unreadable record has no effect. The progress is set before
// the status, because listeners to the status may read it.
void GameEventParser::UpdateEvent(Event& event, const backend::BackendEvent& record) const {
    const StringPairStorage parameters(record.customParams);
    const int priority = parameters.Get("priority", 0);
    GameEventOf(event)->SetState(ReadProgress(parameters));
    event.SetPriority(priority);
    event.state.SetData(record.leftScheduleTime, record.leftRunningTime, record.leftFinishTime);
}

void GameEventHandler::ExecuteStart(const std::shared_ptr<Event>& event) {
    core::Logger<GameEventHandler>().LogInfo("Game event started: {0}", event->eventId);
    // The listener is kept in the event's own state. A shared pointer in it would make the event
    // own itself, so that it could never be freed.
    const auto onStatusChanged = [this, weak = std::weak_ptr(event)](EEventStatus status) {
        const auto changed = weak.lock();
        if (!changed) return;
        if (status == EEventStatus::Finished)
            core::Logger<GameEventHandler>().LogDebug("{0} stopped observing!", changed->eventId);
        OnStatusChanged(changed, status);
    };
    event->state.OnStatusChanged.AddListener(engine::Bind(this, onStatusChanged));
    // Announces the status that the event already has, so that listeners hear of it without
    // waiting for the next change.
    OnStatusChanged(event, event->state.Status());
    GetSignal<GameEventStartedSignal>().Dispatch(event);
    GetSignal<GameEventUpdatedSignal>().Dispatch(event);
}

void GameEventHandler::OnStatusChanged(const std::shared_ptr<Event>& event, EEventStatus status) {
    if (status == EEventStatus::Running)
        core::Logger<GameEventHandler>().LogDebug("{0} started observing!", event->eventId);
    // The signal goes out before the event is ended, so its listeners still hear of the Dead
    // status first.
    GetSignal<GameEventStatusChangedSignal>().Dispatch(event, status);
    if (status == EEventStatus::Dead) core::GlobalContext::GetService<EventService>()->EndEvent(event);
}

void GameEventHandler::ExecuteUpdate(const std::shared_ptr<Event>& event) {
    GetSignal<GameEventUpdatedSignal>().Dispatch(event);
}

// Takes the higher score, with the rewards collected for it, and the limitation if it is newer.
bool GameEventHandler::TryExecuteUpdate(const std::shared_ptr<Event>& event, const IEventData& newData) {
    GameEvent& gameEvent = *GameEventOf(*event);
    const GameEventState& local = gameEvent.State();
    // The cast is to a reference, so data of another type throws std::bad_cast instead of being
    // merged.
    const GameEventState& other = dynamic_cast<const GameEvent&>(newData).State();
    // With 120 points here and 150 there, the other score is taken; with 150 on both sides, the
    // local one stays.
    const bool hasMoreScore = local.ReachedScore() < other.ReachedScore();
    const bool hasNewerLimitation =
        local.LimitationState() != other.LimitationState() && local.LimitationState().IsNewer(other.LimitationState());
    auto& logger = core::Logger<GameEventHandler>();
    if (!hasMoreScore && !hasNewerLimitation) {
        logger.LogInfo("No update detected for event: {0}", event->eventId);
        return false;
    }
    // Starts from the local progress, so whatever is not replaced below, such as memberTags, stays
    // local.
    SerializedGameEventState merged = local.Progress();
    if (hasMoreScore) {
        merged.score = other.ReachedScore();
        merged.members = other.Progress().members;
        // The rewards replace the local ones and are not united with them, because they belong to
        // the score that they came with.
        merged.collectedRewards = other.Progress().collectedRewards;
    }
    if (hasNewerLimitation) merged.limitation = other.Progress().limitation;
    // The log can leave the device, so it names no players.
    const auto withoutPlayers = [](SerializedGameEventState progress) {
        // The parameter is a copy, so clearing it leaves the states and the merged progress
        // intact.
        progress.members.clear();
        progress.memberTags.clear();
        return engine::ToJson(progress);
    };
    logger.LogInfo("Update detected for event: {0} --> SCO-LIM={1}-{2},\nOLD:\t{3}\nOTHER:\t{4}\nNEW:\t{5}",
                   event->eventId, hasMoreScore, hasNewerLimitation, withoutPlayers(local.Progress()),
                   withoutPlayers(other.Progress()), withoutPlayers(merged));
    // Moves the merged progress away, so the log that prints it has to come before.
    gameEvent.SetState(std::move(merged));
    GetSignal<GameEventUpdatedSignal>().Dispatch(event);
    return true;
}

void GameEventHandler::ExecuteEnd(const std::shared_ptr<Event>& event) {
    core::Logger<GameEventHandler>().LogInfo("Game event ended: {0}", event->eventId);
    // Listeners to the ended signal find the limitation handler already disposed.
    GameEventOf(*event)->limitationHandler.Dispose();
    GetSignal<GameEventEndedSignal>().Dispatch(event);
}

}
