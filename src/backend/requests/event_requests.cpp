/*
 * Asks the server for live events, reports what the player does in them and passes the answers to
 * the event service. Where an answer is applied here, the event update, and the user update if the
 * answer also concerns the user, is registered before the send and its handle is handed back with
 * the answer. The first two requests return the raw records instead.
 */
#include "backend/requests/event_requests.h"

#include "backend/requests/user_updates.h"
#include "engine/log.h"
#include "meta/events/event_service.h"

namespace quintara::backend {

// Looked up on each call, also inside the answer handlers, so no reference to the service is held
// while a request is under way.
static meta::EventService& Events() { return *core::GlobalContext::GetService<meta::EventService>(); }

engine::Promise<BackendEventList> GetActiveEventsRequest::SendRequest(
    bool withIndicator, const std::vector<meta::EEventTypes>& eventTypes) {
    BackendStringList names;
    std::string line = "Requesting events: ";
    // emplace_back returns the new string, so one expression fills both the request body and the
    // log line. Without types the body stays an empty list and nothing is logged.
    for (const meta::EEventTypes type : eventTypes) line += names.value.emplace_back(engine::EnumName(type)) + " ";
    if (!eventTypes.empty()) engine::Log::Message(line);
    return Send(routes.getActiveEvents, names, {withIndicator, EFailureHandler::Log});
}

engine::Promise<BackendEventList> GetPromotionsBackendRequest::SendRequest() {
    return Send(routes.getPromotions, {.onFailure = EFailureHandler::Log});
}

engine::Promise<std::shared_ptr<meta::Event>> GetEventInfoRequest::SendRequest(const std::string& eventUid,
                                                                               meta::EEventTypes type,
                                                                               bool withIndicator) {
    const meta::EventUpdateHandle handle = Events().RegisterUpdate(eventUid);
    return Send(routes.getEvent, {eventUid, engine::EnumName(type)}, {withIndicator, EFailureHandler::Log})
        .Then([handle](const BackendEvent& answer) { return Events().CreateOrUpdateEvent(handle, answer); });
}

engine::Promise<> BuyGameEventLevelRequest::SendRequest(const meta::Event& event, int levelIndex, bool withIndicator) {
    // The update is registered under the uid, while the server is sent the eventId; the two are
    // not interchangeable.
    const meta::EventUpdateHandle eventHandle = Events().RegisterUpdate(event.uid);
    const UserUpdateHandle userHandle = BackendResponseHandler::RegisterUserUpdate();
    return Send(routes.buyGameEventLevel, {event.eventId, levelIndex}, {withIndicator})
        .Then([=](const BackendGenericPair<BackendUser, BackendEvent>& answer) {
            BackendResponseHandler::HandleBackendUser(userHandle, answer.valueOne);
            Events().CreateOrUpdateEvent(eventHandle, answer.valueTwo);
        });
}

engine::Promise<std::shared_ptr<meta::Reward>> CollectGameEventRewardRequest::SendRequest(const meta::Event& event,
                                                                                          meta::RewardId rewardId,
                                                                                          bool withIndicator) {
    const UserUpdateHandle userHandle = BackendResponseHandler::RegisterUserUpdate();
    const meta::EventUpdateHandle eventHandle = Events().RegisterUpdate(event.uid);
    return Send(routes.collectGameEventReward, {event.eventId, rewardId.levelIndex, rewardId.rewardIndex},
                {withIndicator})
        .Then([=](const BackendGenericPair<BackendEvent, BackendRewardResult>& answer) {
            // The event is updated before the reward is handled, and the promise resolves with the
            // reward.
            Events().CreateOrUpdateEvent(eventHandle, answer.valueOne);
            return BackendResponseHandler::HandleBackendReward(userHandle, player::EConditionType::GAME_EVENT,
                                                               answer.valueTwo);
        });
}

BackendGameActionList ToBackendGameActions(const std::vector<meta::GameAction>& gameActions) {
    BackendGameActionList actions;
    for (const meta::GameAction& action : gameActions) {
        // The reference stays valid because nothing is added to the list until the next round.
        // Actions are not merged: one with a count of 3 and two parameters becomes one record with
        // count 3 and two key-value entries.
        BackendGameAction& record = actions.value.emplace_back(engine::EnumName(action.type), action.actionCount);
        for (const auto& [key, value] : action.parameters) record.parameters.push_back({key, value});
    }
    return actions;
}

engine::Promise<> CaptureGameActionRequest::SendRequest(const std::vector<meta::GameAction>& gameActions,
                                                        bool withIndicator) {
    // The same list goes to the registration and to UpdateEventList, so both speak of the same
    // kinds of event. It must stay limited to game events, because the answer is complete for
    // those alone.
    const std::vector types{meta::EEventTypes::GameEvent};
    const meta::EventUpdateHandle handle = Events().RegisterUpdate(types);
    return Send(routes.captureGameAction, ToBackendGameActions(gameActions), {withIndicator})
        .Then([=](const BackendEventList& answer) { Events().UpdateEventList(handle, answer.value, types); });
}

}
