/*
 * Sends the requests about live events and feeds the answers to the event service and the handler
 * of backend responses. Requests whose answers are applied here register their update before they
 * are sent, and the handle travels with the answer, so that the service can drop one that a newer
 * request has overtaken. The requests for active events and for promotions hand the plain answer
 * to the caller instead.
 */
#include "meta/events/event_requests.h"

#include "backend/requests/user_updates.h"
#include "engine/log.h"
#include "meta/events/event_service.h"

namespace quintara::meta {

// The answers look the service up again when they arrive instead of holding on to a reference.
static EventService& Events() { return *core::GlobalContext::GetService<EventService>(); }

engine::Promise<backend::BackendEventList> GetActiveEventsRequest::SendRequest(
    bool withIndicator, const std::vector<EEventTypes>& eventTypes) {
    backend::BackendStringList names;
    std::string line = "Requesting events: ";
    // emplace_back returns the stored name, so one pass fills both the request and the log line.
    for (const EEventTypes type : eventTypes) line += names.value.emplace_back(engine::EnumName(type)) + " ";
    if (!eventTypes.empty()) engine::Log::Message(line);
    return backend::Send(backend::routes.getActiveEvents, names, {withIndicator, backend::EFailureHandler::Log});
}

engine::Promise<backend::BackendEventList> GetPromotionsBackendRequest::SendRequest() {
    return backend::Send(backend::routes.getPromotions, {.onFailure = backend::EFailureHandler::Log});
}

engine::Promise<std::shared_ptr<Event>> GetEventInfoRequest::SendRequest(const std::string& eventUid, EEventTypes type,
                                                                         bool withIndicator) {
    // Has to come before Send, as the handle marks the moment of the request. If the event isn't
    // active yet, no entry is made for it, and the answer creates it.
    const EventUpdateHandle handle = Events().RegisterUpdate(eventUid);
    return backend::Send(backend::routes.getEvent, {eventUid, engine::EnumName(type)},
                         {withIndicator, backend::EFailureHandler::Log})
        .Then([handle](const backend::BackendEvent& answer) { return Events().CreateOrUpdateEvent(handle, answer); });
}

engine::Promise<> BuyGameEventLevelRequest::SendRequest(const Event& event, int levelIndex, bool withIndicator) {
    // The answer carries both the event and the user, and each is updated under a handle of its
    // own.
    const EventUpdateHandle eventHandle = Events().RegisterUpdate(event.uid);
    const backend::UserUpdateHandle userHandle = backend::BackendResponseHandler::RegisterUserUpdate();
    return backend::Send(backend::routes.buyGameEventLevel, {event.eventId, levelIndex},
                         {withIndicator, backend::EFailureHandler::None})
        .Then([=](const backend::BackendGenericPair<backend::BackendUser, backend::BackendEvent>& answer) {
            backend::BackendResponseHandler::HandleBackendUser(userHandle, answer.valueOne);
            Events().CreateOrUpdateEvent(eventHandle, answer.valueTwo);
        });
}

engine::Promise<std::shared_ptr<player::Reward>> CollectGameEventRewardRequest::SendRequest(const Event& event,
                                                                                            player::RewardId rewardId,
                                                                                            bool withIndicator) {
    const backend::UserUpdateHandle userHandle = backend::BackendResponseHandler::RegisterUserUpdate();
    const EventUpdateHandle eventHandle = Events().RegisterUpdate(event.uid);
    return backend::Send(backend::routes.collectGameEventReward,
                         {event.eventId, rewardId.levelIndex, rewardId.rewardIndex},
                         {withIndicator, backend::EFailureHandler::None})
        .Then([=](const backend::BackendGenericPair<backend::BackendEvent, backend::BackendRewardResult>& answer) {
            // The event is updated first, so that it is already current when the reward is
            // handled.
            Events().CreateOrUpdateEvent(eventHandle, answer.valueOne);
            return backend::BackendResponseHandler::HandleBackendReward(userHandle, player::EConditionType::GAME_EVENT,
                                                                        answer.valueTwo);
        });
}

backend::BackendGameActionList ToBackendGameActions(const std::vector<player::GameAction>& gameActions) {
    backend::BackendGameActionList actions;
    for (const player::GameAction& action : gameActions) {
        // The reference is good for this round only, because the next emplace_back may move the
        // records.
        backend::BackendGameAction& record =
            actions.value.emplace_back(engine::EnumName(action.type), action.actionCount);
        for (const auto& [key, value] : action.parameters) record.parameters.push_back({key, value});
        record.reportId = action.reportId;
    }
    return actions;
}

engine::Promise<> CaptureGameActionRequest::SendRequest(const std::vector<player::GameAction>& gameActions,
                                                        bool withIndicator) {
    // The same types are used to register the update and to apply the answer. They limit which
    // active events count as ended when the answer lacks them; with an empty list, a running
    // special offer would be ended by an answer that holds only game events.
    const std::vector types{EEventTypes::GameEvent};
    const EventUpdateHandle handle = Events().RegisterUpdate(types);
    return backend::Send(backend::routes.captureGameAction, ToBackendGameActions(gameActions),
                         {withIndicator, backend::EFailureHandler::Log})
        .Then([=](const backend::BackendEventList& answer) { Events().UpdateEventList(handle, answer.value, types); });
}

}
