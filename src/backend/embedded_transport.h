#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

#include "backend/transport.h"
#include "engine/world.h"
#include "sdk/rooms/local_link.h"

namespace quintara::backend {

// Talks to a server in the same process. The server acts at once and at the device's time; its answer arrives in a
// later frame. From its first link on, the device updates the server in every frame.
class EmbeddedTransport : public Transport {
public:
    explicit EmbeddedTransport(std::shared_ptr<server::Server> server);

    // Starts a server of its own. When that fails, for instance on a damaged database, every answer is a 500.
    EmbeddedTransport(const std::filesystem::path& folder, bool makesDevelopers);

    const ClientConfig& Config() const override { return config; }
    void Send(const Transfer& transfer, Completion onFinished) override;
    void AbortAll() override;
    std::unique_ptr<sdk::ILink> OpenLink(const HttpRequest& request) override;

    // What a real network does to a transfer, for tests.
    bool isDown = false;    // nothing reaches the server
    double delay = 0;       // seconds of real time until an answer arrives; the transfer may time out before
    int answersToLose = 0;  // the server acts on so many of the next requests, but the connection breaks
    std::function<void(const HttpRequest&, TransferResult&)> intercept;  // sees every result first, and may spoil it

    sdk::LocalNetwork links{engine::The<engine::Clock>()};  // the fields above leave these alone

private:
    struct Pending {
        double dueTime;
        TransferResult result;
        Completion onFinished;
    };

    TransferResult Exchange(const HttpRequest& request);
    void DeliverWhenDue(const std::shared_ptr<Pending>& open);
    void UpdateServerEachFrame();

    std::shared_ptr<server::Server> server;  // null when it could not start
    ClientConfig config;
    std::vector<std::shared_ptr<Pending>> pending;
    bool isUpdatingServer = false;
};

}
