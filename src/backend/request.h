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
// A failure is a BackendException. It first releases the indicator, then goes to the handler that the options name, and
// then rejects the promise. Without a network all of that happens before Send returns.
namespace quintara::backend {

enum class EFailureHandler {
    Default,  // BackendRequestFailedSignal, which ends in the error popup
    Log,      // an error in the log
    Warn,     // a warning in the log
    None,     // the caller catches the failure itself
};

struct RequestOptions {
    bool withIndicator = false;  // blocks input, and holds the answer back until the indicator has gone
    EFailureHandler onFailure = EFailureHandler::Default;
    std::optional<int> retryCount;  // in place of the connection's
    std::optional<float> timeout;   // seconds for each transfer, in place of the connection's
    bool withoutUser = false;       // leaves the user id header empty
    std::string pathSuffix;         // one more segment of the path; it is percent-encoded
};

// The path of the request, and why it failed.
class BackendRequestFailedSignal : public engine::Signal<std::string, const std::exception&> {};

namespace detail {

engine::Promise<> SendJson(const RouteInfo& route, std::optional<std::string> message, AnswerReader readAnswer,
                           const RequestOptions& options);

// The root of a document. Throws a DataError when it is no object.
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

// Both give a Promise<Answer>. For Nothing that is a Promise<>, and for AnyRecord a promise of the JSON text.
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
