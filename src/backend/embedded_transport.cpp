/*
 * Answers HTTP requests from a server object in the same process. Send obtains the result at once
 * through Exchange but delivers it later: the result waits as a Pending entry that DeliverWhenDue
 * checks on the main thread until its time has come. OpenLink connects the game to the server
 * directly and starts the server's update in each frame. The members delay, isDown, answersToLose
 * and intercept let a caller imitate a slow, absent or faulty network.
 */
#include "backend/embedded_transport.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "engine/main_thread.h"
#include "engine/time.h"
#include "engine/world.h"
#include "server/key_files.h"
#include "server/server.h"

namespace quintara::backend {

static constexpr char embeddedAddress[] = "embedded://server";

static TransferResult UnusableData(std::string reason) {
    return {.state = TransferResult::EState::Error,
            .cause = TransferResult::ECause::UnusableData,
            .message = std::move(reason)};
}

EmbeddedTransport::EmbeddedTransport(std::shared_ptr<server::Server> server)
    : server(server),
      config{embeddedAddress, server->Keys()} {}

EmbeddedTransport::EmbeddedTransport(std::filesystem::path dataFolder, bool makesDevelopers)
    : folder(std::move(dataFolder)),
      makesDevelopers(makesDevelopers) {
    StartServer();
    // The configuration needs keys even if the start failed. Exchange hands them to the server if
    // a later start succeeds.
    config = {embeddedAddress, server ? server->Keys() : server::LoadKeys({})};
}

void EmbeddedTransport::StartServer() {
    try {
        // Locked before the server opens the folder. The lock outlives a failed start, so a retry
        // does not take it twice.
        if (!folder.empty() && !lock) lock.emplace(folder);
        const auto started = std::make_shared<server::Server>(folder);
        started->PostponeCheckpoints();
        if (makesDevelopers) started->MakeEveryoneDeveloper();
        // Assigned last, so that an exception in any step above leaves the server null and
        // Exchange tries again.
        server = started;
    } catch (const std::exception& error) {
        startFailure = error.what();
        // Printed directly, because most players have no log.
        std::fprintf(stderr, "The backend cannot start: %s\n", error.what());
    }
}

void EmbeddedTransport::Send(const Transfer& transfer, Completion onFinished) {
    TransferResult result = Exchange(transfer.request);
    // The server has already handled the request, so its effects remain although the game sees a
    // timeout. With a delay of 10 and a timeout of 5, the result arrives after 5 seconds.
    if (delay > transfer.timeout) result = {.state = TransferResult::EState::TimedOut};
    if (intercept) intercept(transfer.request, result);
    const double dueTime = engine::The<engine::Clock>().SecondsSinceStart() + std::min<double>(delay, transfer.timeout);
    const auto open = std::make_shared<Pending>(Pending{dueTime, std::move(result), std::move(onFinished)});
    pending.push_back(open);
    DeliverWhenDue(open);
}

void EmbeddedTransport::AbortAll() {
    for (const auto& open : pending) {
        // Makes the entry due, so the callback already posted delivers it on its next run. No
        // completion runs inside this loop, which therefore cannot see the list change.
        open->dueTime = 0;
        open->result = {.state = TransferResult::EState::Aborted};
    }
}

std::unique_ptr<sdk::ILink> EmbeddedTransport::OpenLink(const HttpRequest& request) {
    auto ends = links.Connect();
    if (!server || ends.device->HasEnded()) return sdk::MakeEndedLink(sdk::ELinkState::Closed);
    // The exchange starts the update loop with the first link only; further links share it.
    if (!std::exchange(isUpdatingServer, true)) UpdateServerEachFrame();
    // The server's end is handed over only if the server asks for it. After any other status both
    // ends are dropped on return.
    const int status = server->OpenLink(request, [&] { return std::move(ends.server); });
    return status == 200 ? std::move(ends.device) : sdk::MakeEndedLink(sdk::ELinkState::Refused);
}

bool EmbeddedTransport::MayOthersPlay() const { return server && server->HasSeveralPlayers(); }

void EmbeddedTransport::UpdateServerEachFrame() {
    engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), [this] {
        UpdateServerEachFrame();
        server->SetTime(engine::The<engine::Clock>().UtcNow());
        server->Update();
    }));
}

TransferResult EmbeddedTransport::Exchange(const HttpRequest& request) {
    if (isDown) return {.state = TransferResult::EState::Error, .message = "Connection refused"};
    if (!server) {
        StartServer();
        if (!server) return UnusableData(startFailure);
        server->UseRequestKeys(config.keys);  // the game's connection uses these keys from the start
        config.keys = server->Keys();
    }
    server->SetTime(engine::The<engine::Clock>().UtcNow());
    HttpAnswer answer = server->Handle(request);
    // A failure to store outranks the answer, even if the server produced one.
    if (!answer.storeError.empty()) return UnusableData(std::move(answer.storeError));
    if (answersToLose == 0) return {.answer = std::move(answer)};
    // The request was handled and only its answer is lost. With a count of 2, the next two answers
    // fail and the third gets through.
    --answersToLose;
    return {.state = TransferResult::EState::Error,
            .cause = TransferResult::ECause::BrokenConnection,
            .message = "Connection reset"};
}

void EmbeddedTransport::DeliverWhenDue(const std::shared_ptr<Pending>& open) {
    engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), [this, open] {
        if (engine::The<engine::Clock>().SecondsSinceStart() < open->dueTime) return DeliverWhenDue(open);
        // Removed before the completion runs, so that a call of Send or AbortAll from there no
        // longer meets this entry. The captured pointer keeps it alive until then.
        std::erase(pending, open);
        open->onFinished(open->result);
    }));
}

}
