/*
 * Plays the server inside the game. A request waits for its delay, then the function registered
 * for its path makes the JSON, the request's reader takes it, and the promise is settled. The
 * connection starts as connected, so requests work without Connect; after a Connect with
 * failConnection they are rejected at once.
 */
#include "backend/offline_connection.h"

#include "app/services/timer_service.h"
#include "backend/exceptions.h"
#include "backend/shared/routes.h"
#include "core/messaging/global_context.h"

namespace quintara::backend {

void JsonRequestHandler::AddCollectMapRewardResponseCreator() {
    AddResponseCreator<BackendStringPair>(std::string(routes.collectMapReward.path),
                                          [](const BackendStringPair&) { return BackendRewardResult(); });
}

void JsonRequestHandler::Add(const std::string& path, JsonCreator creator) {
    if (!responseMap.emplace(path, std::move(creator)).second) throw engine::Error("Two responses for " + path);
}

// An empty optional means that the path has no function, which differs from a function that
// returns an empty text.
std::optional<std::string> JsonRequestHandler::CreateResponse(const std::string& path, const std::string& json) const {
    const auto creator = responseMap.find(path);
    return creator == responseMap.end() ? std::nullopt : std::optional(creator->second(json));
}

void DevOfflineBackendConnection::Connect(engine::Callback<bool> onCompleted) {
    After(connectionDelay, [this, onCompleted] {
        // Set before the callback runs, so that the callback can already send requests.
        isConnected = !failConnection;
        onCompleted(isConnected);
    });
}

engine::Promise<> DevOfflineBackendConnection::SendRequest(const BackendRequest& request) {
    if (!isConnected) {
        return engine::Promise<>::Rejected(BackendException("Not connected", EHttpErrorCode::ServerNotReachable));
    }
    const engine::Promise<> promise;
    const float timeout = requestTimeout * static_cast<float>(retryCount);
    // The delay is compared with the time of all tries together. With a delay of 12, a timeout of
    // 5 and 3 tries, the limit is 15 and the answer comes after 12 seconds. With 2 tries the limit
    // is 10, so the request fails after 10 seconds.
    if (requestDelay >= requestTimeout && timeout < requestDelay)
        After(timeout, [promise] { promise.Reject(std::runtime_error("Request Timeout")); });
    else
        After(requestDelay, [this, request, promise] { Answer(request, promise); });
    return promise;
}

void DevOfflineBackendConnection::After(float seconds, std::function<void()> call) {
    // Without a delay the call runs before After returns, so SendRequest can return a promise that
    // is already settled.
    if (seconds <= 0.001f) return call();
    core::GlobalContext::GetService<app::TimerService>()->AddTimer(engine::Bind(this, std::move(call)), seconds);
}

void DevOfflineBackendConnection::Answer(const BackendRequest& request, const engine::Promise<>& promise) const {
    try {
        if (request.readAnswer) {
            const auto json = requestHandler.CreateResponse(request.path, request.message.value_or(""));
            if (!json) throw BackendException("No response for " + request.path, EHttpErrorCode::NotFound);
            request.readAnswer(*json);
        }
    } catch (const std::exception&) {
        return promise.Reject(std::current_exception());
    }
    // Outside the try block, so that an exception that escapes from Resolve does not lead to a
    // Reject of the same promise.
    promise.Resolve();
}

}
