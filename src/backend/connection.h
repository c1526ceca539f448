#pragma once

#include <functional>
#include <optional>
#include <string>

#include "backend/shared/http.h"
#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::backend {

// Reads the JSON of an answer. If it throws, the request fails.
using AnswerReader = std::function<void(const std::string& json)>;

// A request for a connection. The game makes them with Send (see request.h).
struct BackendRequest {
    std::string path;  // its first segment names the service: "user/login"
    EHttpMethodType methodType = EHttpMethodType::GET;
    bool isQueuedRequest = true;
    std::string userId, deviceId;
    std::optional<std::string> message;  // JSON
    AnswerReader readAnswer;             // null if the answer has no record
    std::optional<int> retryCount;       // if set, used instead of the connection's retry count
    std::optional<float> requestTimeout;
};

class IBackendConnetion : public core::IService {
public:
    virtual bool IsConnected() const = 0;
    virtual void Connect(engine::Callback<bool> onCompleted) = 0;
    virtual void SetConnectionTimeout(float seconds) = 0;
    virtual void SetRequestTimeout(float seconds) = 0;
    virtual void SetRetryTime(int count) = 0;

    virtual engine::Promise<> SendRequest(const BackendRequest& request) = 0;  // resolved after the answer was read
    virtual engine::Promise<> WhenNoOpenRequests() = 0;                        // ignores parallel requests
};

}
