/*
 * Puts a queue under the test's control in place of the network: SendRequest records the path and
 * body and returns an open promise, and AnswerOldest later feeds an answer to the oldest request
 * and resolves that promise. Bind has to come before the first request, because it registers the
 * connection as the global service.
 */
#pragma once

#include <deque>

#include "backend/connection.h"
#include "core/messaging/global_context.h"
#include "engine/description.h"

namespace quintara::backend {

// A connection that sends nothing. It holds each request until the test answers it.
class HeldConnection : public IBackendConnetion {
public:
    static std::shared_ptr<HeldConnection> Bind() {
        const auto connection = std::make_shared<HeldConnection>();
        core::GlobalContext::Services().Bind<IBackendConnetion>(connection);
        return connection;
    }

    // The path and the body of each request since the last call.
    std::vector<std::string> TakeSent() { return std::exchange(sent, {}); }

    template<class Record> void AnswerOldest(const Record& answer) {
        // Copies the pair, because pop_front destroys the original. The request leaves the queue
        // before its callbacks run, so they may send new ones. With no open request, at() throws.
        const auto [request, promise] = open.at(0);
        open.pop_front();
        request.readAnswer(engine::ToJson(answer));
        promise.Resolve();
    }

    engine::Promise<> SendRequest(const BackendRequest& request) override {
        sent.push_back(request.path + " " + request.message.value_or(""));
        // The caller gets a copy that must share its state with the queued promise, or
        // AnswerOldest could not reach him.
        return open.emplace_back(request, engine::Promise<>()).second;
    }
    engine::Promise<> WhenNoOpenRequests() override { return engine::Promise<>::Resolved(); }
    bool IsConnected() const override { return true; }
    void Connect(engine::Callback<bool> onCompleted) override { onCompleted(true); }
    void SetConnectionTimeout(float) override {}
    void SetRequestTimeout(float) override {}
    void SetRetryTime(int) override {}

private:
    std::vector<std::string> sent;
    std::deque<std::pair<BackendRequest, engine::Promise<>>> open;
};

}
