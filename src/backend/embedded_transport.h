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

// Talks to a server in the same process. The server handles a request at once, with the device's time, but the answer
// arrives in a later frame. After the first link was opened, the server is also updated in every frame.
class EmbeddedTransport : public Transport {
public:
    explicit EmbeddedTransport(std::shared_ptr<server::Server> server);

    // Starts its own server. If that fails, for instance because the disk is full, each request tries it again.
    EmbeddedTransport(std::filesystem::path folder, bool makesDevelopers);

    const ClientConfig& Config() const override { return config; }
    void Send(const Transfer& transfer, Completion onFinished) override;
    void AbortAll() override;
    std::unique_ptr<sdk::ILink> OpenLink(const HttpRequest& request) override;
    bool MayOthersPlay() const override;

    // Simulates network failures for tests.
    bool isDown = false;    // nothing reaches the server
    double delay = 0;       // seconds of real time until an answer arrives; the transfer may time out before
    int answersToLose = 0;  // for this many requests, the server acts but the connection breaks before the answer
    // Is called first with every result, and can change it.
    std::function<void(const HttpRequest&, TransferResult&)> intercept;

    sdk::LocalNetwork links{engine::The<engine::Clock>()};  // not affected by the fields above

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
    std::shared_ptr<server::Server> server;  // null until the server has started
    std::string startFailure;
    ClientConfig config;
    std::vector<std::shared_ptr<Pending>> pending;
    bool isUpdatingServer = false;
};

}
