#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "backend/shared/client_config.h"
#include "backend/shared/http.h"
#include "engine/callback.h"
#include "sdk/rooms/link.h"

namespace quintara::server {
class Server;
}

namespace quintara::backend {

// One attempt to deliver a request.
struct Transfer {
    std::string uri;
    HttpRequest request;
    float connectTimeout = 0, timeout = 0;  // seconds; the second one is for the whole exchange
};

struct TransferResult {
    enum class EState { Finished, Error, Aborted, ConnectionTimedOut, TimedOut };
    enum class ECause { Other, UnknownAddress, BrokenConnection, UnusableData };  // the last: of the server in the game

    EState state = EState::Finished;
    HttpAnswer answer;             // of a finished transfer
    std::string statusMessage;     // the words after the status
    std::string gatewayError;      // the answer's header "x-amzn-ErrorType"
    ECause cause = ECause::Other;  // of an error
    std::string message;           // of any failure; may be empty
};

// Carries bytes to a server and back. Queue, retries and envelope lie above it, in the connection.
class Transport : public virtual engine::Living {
public:
    using Completion = engine::Callback<const TransferResult&>;

    virtual const ClientConfig& Config() const = 0;

    // Never waits. The completion is called exactly once, at the start of a later frame.
    virtual void Send(const Transfer& transfer, Completion onFinished) = 0;
    virtual void AbortAll() = 0;  // every open transfer completes as Aborted, also in a later frame

    // Never waits, and never gives null. The request names the service, and has the headers of any other request.
    virtual std::unique_ptr<sdk::ILink> OpenLink(const HttpRequest& request) = 0;
};

class EmbeddedTransport;

// The transport of the current world. Unless the world was pointed elsewhere, the first call starts a server inside the
// process, which keeps its files in the player's data folder, or everything in memory when there is no such folder.
Transport& GetTransport();
const Keys& GetServerKeys();

// These point the current world at a server. Call them before the core context is installed.
EmbeddedTransport& UseServer(std::shared_ptr<server::Server> server);  // several worlds may share it
void UseRemoteServer(const std::filesystem::path& clientJson);         // throws when the file is missing or wrong
void UseDeveloperAccounts();  // the server that GetTransport starts makes a developer of everyone who logs in

}
