#pragma once

#include <type_traits>
#include <vector>

#include "backend/answers/response_handler.h"
#include "backend/request.h"
#include "player/game_state.h"

// Helpers for requests that change the user. They take the update handle before they send, so that the handles have the
// same order as the requests in the queue.
namespace quintara::backend {

// Sends on any route, also on one without a body, for which `body` is {}.
template<class Body, class Answer>
auto SendBody(const Route<Body, Answer>& route, const std::type_identity_t<Body>& body, const RequestOptions& options) {
    if constexpr (std::is_same_v<Body, Nothing>)
        return Send(route, options);
    else
        return Send(route, body, options);
}

template<class Body> engine::Promise<> SendForUser(const Route<Body, BackendUser>& route,
                                                   const std::type_identity_t<Body>& body,
                                                   const RequestOptions& options) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return SendBody(route, body, options).Then([handle](const BackendUser& answer) {
        BackendResponseHandler::HandleBackendUser(handle, answer);
    });
}

template<class Body>
engine::Promise<std::shared_ptr<player::Reward>> SendForReward(const Route<Body, BackendRewardResult>& route,
                                                               const std::type_identity_t<Body>& body,
                                                               bool withIndicator, player::EConditionType condition,
                                                               std::vector<player::RewardDetail> details = {},
                                                               EFailureHandler onFailure = EFailureHandler::Default) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return SendBody(route, body, {withIndicator, onFailure}).Then([=](const BackendRewardResult& answer) {
        return BackendResponseHandler::HandleBackendReward(handle, condition, answer, details);
    });
}

}
