#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/transport.h"
#include "engine/world.h"
#include "sdk/rooms/local_link.h"
#include "server/folder_lock.h"

namespace quintara::backend {

// Talks to a server in the same process. The server acts at once and at the device's time; its answer arrives in a
// later frame. From its first link on, the device updates the server in every frame.
class EmbeddedTransport : public Transport {
public:
    explicit EmbeddedTransport(std::shared_ptr<server::Server> server);

    // Starts a server of its own. When that fails, for instance on a full disk, each request tries again.
    EmbeddedTransport(std::filesystem::path folder, bool makesDevelopers);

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

    void StartServer();
    TransferResult Exchange(const HttpRequest& request);
    void DeliverWhenDue(const std::shared_ptr<Pending>& open);
    void UpdateServerEachFrame();

    const std::filesystem::path folder;
    const bool makesDevelopers = false;
    std::optional<server::FolderLock> lock;
    std::shared_ptr<server::Server> server;  // null until it could start
    std::string startFailure;
    ClientConfig config;
    std::vector<std::shared_ptr<Pending>> pending;
    bool isUpdatingServer = false;
};

}
