#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "backend/connection.h"
#include "engine/description.h"

namespace quintara::backend {

// Makes the answers of the offline connection, with one function per path.
class JsonRequestHandler {
public:
    // `create` takes the record of the request and returns that of the answer. Throws if the path already has a
    // function.
    template<class Request, class Creator> void AddResponseCreator(const std::string& path, Creator create) {
        Add(path, [create](const std::string& json) {
            Request request;
            if (!json.empty()) engine::FromJson(request, json);
            return engine::ToJson(create(request));
        });
    }
    void AddCollectMapRewardResponseCreator();  // answers with an empty reward

    std::optional<std::string> CreateResponse(const std::string& path, const std::string& json) const;

private:
    using JsonCreator = std::function<std::string(const std::string&)>;
    void Add(const std::string& path, JsonCreator creator);

    std::map<std::string, JsonCreator> responseMap;
};

// A connection for development. It answers with prepared responses, after delays in game time. A request fails if the
// connection is not connected, or if it needs an answer and there is no function for its path.
class DevOfflineBackendConnection : public IBackendConnetion {
public:
    explicit DevOfflineBackendConnection(JsonRequestHandler handler) : requestHandler(std::move(handler)) {}

    bool IsConnected() const override { return isConnected; }
    void Connect(engine::Callback<bool> onCompleted) override;
    void SetConnectionTimeout(float) override {}
    void SetRequestTimeout(float seconds) override { requestTimeout = seconds; }
    void SetRetryTime(int count) override { retryCount = count; }

    engine::Promise<> SendRequest(const BackendRequest& request) override;
    engine::Promise<> WhenNoOpenRequests() override { return engine::Promise<>::Resolved(); }

    float connectionDelay = 0, requestDelay = 0;
    bool failConnection = false;

private:
    void After(float seconds, std::function<void()> call);
    void Answer(const BackendRequest& request, const engine::Promise<>& promise) const;

    JsonRequestHandler requestHandler;
    float requestTimeout = 30;
    int retryCount = 3;
    bool isConnected = true;
};

}
