#pragma once

#include <memory>
#include <optional>
#include <string>
#include <type_traits>

#include "backend/connection.h"
#include "backend/exceptions.h"
#include "backend/shared/routes.h"
#include "engine/description.h"
#include "engine/promise.h"
#include "engine/signal.h"

// Sends a request of the route table to the backend:
//
//     Send(routes.upgradeSpell, {treeId, slotId}, {.withIndicator = true})
//         .Then([](const BackendUser& user) { ... });
//
// If the request fails, the indicator is released first. Then the handler in the options gets the BackendException, and
// at last the promise is rejected with it. Without a network, all of that happens before Send returns.
namespace quintara::backend {

enum class EFailureHandler {
    Default,  // dispatches BackendRequestFailedSignal, which shows the error popup
    Log,      // an error in the log
    Warn,     // a warning in the log
    None,     // the caller catches the failure itself
};

struct RequestOptions {
    bool withIndicator = false;  // blocks input, and delays the answer until the indicator has disappeared
    EFailureHandler onFailure = EFailureHandler::Default;
    std::optional<int> retryCount;  // if set, used instead of the connection's retry count
    std::optional<float> timeout;   // if set, seconds for each attempt instead of the connection's timeout
    bool withoutUser = false;       // leaves the user id header empty
    std::string pathSuffix;         // appended to the path as another segment, percent-encoded
};

// With the path of the request and the error.
class BackendRequestFailedSignal : public engine::Signal<std::string, const std::exception&> {};

namespace detail {

engine::Promise<> SendJson(const RouteInfo& route, std::optional<std::string> message, AnswerReader readAnswer,
                           const RequestOptions& options);

// The root object of a document. Throws a DataError if the root is not an object.
const engine::JsonValue& RecordOf(const engine::JsonDocument& document);

template<class Answer>
auto SendFor(const RouteInfo& route, std::optional<std::string> message, const RequestOptions& options) {
    if constexpr (std::is_same_v<Answer, Nothing>) {
        return SendJson(route, std::move(message), nullptr, options);
    } else {
        constexpr bool isText = std::is_same_v<Answer, AnyRecord>;
        const auto answer = std::make_shared<std::conditional_t<isText, std::string, Answer>>();
        const auto read = [answer](const std::string& json) {
            const engine::JsonDocument document("The answer", json);
            [[maybe_unused]] const engine::JsonValue& record = RecordOf(document);
            if constexpr (isText)
                *answer = json;
            else
                engine::Codec<Answer>::Read(*answer, record);
        };
        return SendJson(route, std::move(message), read, options).Then([answer] { return std::move(*answer); });
    }
}

}

// Both return a Promise<Answer>. For Nothing, this is a Promise<>; for AnyRecord, it is a promise of the JSON text.
template<class Body, class Answer>
requires(!std::is_same_v<Body, Nothing>) auto Send(const Route<Body, Answer>& route,
                                                   const std::type_identity_t<Body>& body,
                                                   const RequestOptions& options = {}) {
    return detail::SendFor<Answer>(route, engine::ToJson(body), options);
}
template<class Answer> auto Send(const Route<Nothing, Answer>& route, const RequestOptions& options = {}) {
    return detail::SendFor<Answer>(route, std::nullopt, options);
}

}
