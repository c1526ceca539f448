#pragma once

#include <deque>
#include <memory>
#include <optional>

#include "backend/connection.h"
#include "backend/connection_info.h"
#include "backend/exceptions.h"
#include "backend/shared/envelope.h"
#include "backend/transport.h"
#include "engine/ref.h"
#include "engine/time.h"

namespace quintara::backend {

// All requests of the game use this connection.
//
// Queued requests are sent one at a time and in order. The first one stays in the queue during its retries, and is
// removed after its promise has been settled. When the game closes, all that still wait are sent. Other requests are
// sent at once. A retry sends the same bytes, by which the server recognizes it. Every failure rejects the promise with
// a BackendException.
class BestHttpBackendConnection : public IBackendConnetion {
public:
    BestHttpBackendConnection(std::shared_ptr<const AwsConnectionInfo> info, Transport& transport);

    bool IsConnected() const override { return isConnected; }
    void Connect(engine::Callback<bool> onCompleted) override;
    void SetConnectionTimeout(float seconds) override { connectionTimeout = seconds; }
    void SetRequestTimeout(float seconds) override { requestTimeout = seconds; }
    void SetRetryTime(int count) override { retryCount = count; }

    engine::Promise<> SendRequest(const BackendRequest& request) override;
    engine::Promise<> WhenNoOpenRequests() override;

private:
    struct BackendRequestData;
    using OpenRequest = std::shared_ptr<BackendRequestData>;

    Transfer BuildTransfer(const BackendRequest& request, std::string uri) const;
    void Transmit(const OpenRequest& request);
    void SendHeadOfQueue();
    void OnRequestFinished(const OpenRequest& request, const TransferResult& result);
    void AdvanceQueue();
    void SendWholeQueue();

    // Null if the request was successful.
    std::optional<BackendException> ReadResult(const BackendRequestData& request, const TransferResult& result) const;
    std::optional<BackendException> ReadAnswer(const BackendRequestData& request, const std::string& body) const;
    EBackendErrorCode ReadErrorCode(const std::string& body) const;

    void OnGameFromBackground(engine::TimeSpan timeAway);

    std::shared_ptr<const AwsConnectionInfo> info;
    engine::Ref<Transport> transport;
    Base64Serializer serializer;
    bool isConnected = false;
    float connectionTimeout = 2, requestTimeout = 20;
    int retryCount = 3;
    int requestId = 1;
    std::deque<OpenRequest> requestQueue;
    std::optional<engine::Promise<>> noRequestOpenPromise;
};

}
