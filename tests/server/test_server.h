/*
 * Lets tests send requests to a Server without a network. TestClient builds a request with the
 * headers and the sealed body that a game would send, hands it to Server::Handle and opens the
 * answer with the same keys. The result is an Outcome, which holds either the answer or the error
 * and throws when the answer of a failed request is used. Send does all of this at once, while
 * Request, RawRequest and Read let a test change or repeat a request in between.
 */
#pragma once

#include <type_traits>

#include "backend/shared/envelope.h"
#include "engine/secrets.h"
#include "server/call.h"
#include "server/server.h"

namespace quintara::server {

// The answer to a request, or its error.
template<class Answer> struct Outcome {
    // Check runs before the comma and throws on a failure, so a test cannot go on with an empty
    // answer by mistake.
    const Answer& operator*() const& { return Check(), answer; }
    // For a temporary, as in *client.Send(...): the answer is moved out and outlives the Outcome.
    Answer operator*() && { return Check(), std::move(answer); }
    const Answer* operator->() const { return Check(), &answer; }
    // Only a 400 counts, where the server has understood the caller but not done what he wants. A
    // wrong key, path or device has another status and is no refusal here.
    bool IsRefused() const { return status == 400; }
    void Check() const {
        if (status != 200) throw engine::Error("The server answered " + std::to_string(status) + " " + errorCode);
    }

    int status = 0;
    std::string errorCode;
    Answer answer;
};

// A device without a game: it sends any request straight through the route table.
class TestClient {
public:
    // Keeps only a pointer: the server must outlive the client, and one that replaces it must
    // stand at the same address.
    explicit TestClient(Server& server) : server(&server) {}

    // Makes an account at the first call.
    backend::BackendUser Login() {
        // The userId is empty at first, and the server answers with the one it has made. With it
        // stored, each later login finds the same account.
        const auto user = Send(routes.login, {.userId = userId})->user;
        userId = user.id;
        return user;
    }
    backend::BackendUser User() { return *Send(routes.getUser); }

    // The account as it is stored.
    std::string Document() const {
        // Reads past the routes, so it also works where a request would be refused, and shows
        // fields that no answer contains.
        std::string document;
        server->WithAccount(userId, [&](Call& call) { document = engine::ToJson(call.Caller()); });
        return document;
    }

    // The type_identity_t keeps the compiler from deducing Body from the second argument. The
    // route alone decides it, so a caller can write the body as a plain list in braces.
    template<class Body, class Answer>
    Outcome<Answer> Send(const backend::Route<Body, Answer>& route, const std::type_identity_t<Body>& body = {}) {
        return Read<Answer>(server->Handle(Request(route, body)));
    }

    template<class Body, class Answer> backend::HttpRequest Request(const backend::Route<Body, Answer>& route,
                                                                    const std::type_identity_t<Body>& body = {}) const {
        // A route without a body gets an empty one, not a sealed empty object.
        if constexpr (std::is_same_v<Body, backend::Nothing>)
            return RawRequest(route, "");
        else
            return RawRequest(route, Envelope().Seal(engine::ToJson(body)));
    }

    // Each call draws a new request ID. To test a repeat, keep the returned request and handle it
    // again. Tests reach the first three headers by index, so their order must stay.
    backend::HttpRequest RawRequest(const backend::RouteInfo& route, std::string body) const {
        using namespace backend::NetworkTypes;
        return {route.method,
                "/" + std::string(route.path),
                {{std::string(CUSTOMHEADER_AWS_API_KEY), server->Keys().api},
                 {std::string(CUSTOMHEADER_USER_ID), userId},
                 {std::string(CUSTOMHEADER_DEVICE_ID), secret},
                 {std::string(CUSTOMHEADER_REQUEST_ID), engine::RandomHex(16)},
                 {std::string(HEADER_ACCEPT_LANGUAGE), language}},
                std::move(body)};
    }

    template<class Answer> Outcome<Answer> Read(const backend::HttpAnswer& http) const {
        Outcome<Answer> outcome{http.status};
        // The error is sealed like an answer. A 400 without a body leaves the error code empty.
        if (http.status == 400 && !http.body.empty()) {
            backend::BackendErrorResponse error;
            engine::FromJson(error, Envelope().Open(http.body));
            outcome.errorCode = error.errorCode;
        }
        if (http.status != 200) return outcome;
        // AnyRecord keeps the JSON as it came, and for Nothing a body is not even opened.
        if constexpr (std::is_same_v<Answer, backend::AnyRecord>)
            outcome.answer.json = Envelope().Open(http.body);
        else if constexpr (!std::is_same_v<Answer, backend::Nothing>)
            engine::FromJson(outcome.answer, Envelope().Open(http.body));
        return outcome;
    }

    // Takes the key from the server at each use, so it still fits after a restart.
    backend::Base64Serializer Envelope() const { return backend::Base64Serializer(server->Keys().envelope); }

    Server* server;
    std::string userId;
    // Identifies the device at each request. A test can put in the secret of another device to act
    // as that one.
    std::string secret = engine::RandomHex(32);
    std::string language;  // of the device, as in "de-AT"
};

}
