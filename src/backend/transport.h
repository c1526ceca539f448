#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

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
    float connectTimeout = 0, timeout = 0;  // in seconds; `timeout` is for the whole exchange
};

struct TransferResult {
    enum class EState { Finished, Error, Aborted, ConnectionTimedOut, TimedOut };
    // `UnusableData`: the files of the embedded server are unusable.
    enum class ECause { Other, UnknownAddress, BrokenConnection, UnusableData };

    EState state = EState::Finished;
    HttpAnswer answer;             // only if the transfer has finished
    std::string statusMessage;     // the reason phrase after the status code
    std::string gatewayError;      // the answer's header "x-amzn-ErrorType"
    ECause cause = ECause::Other;  // only for the state `Error`
    std::string message;           // describes a failure; may be empty
};

// Sends requests to a server and receives the answers. The queue, retries and encryption are handled by the connection
// above it.
class Transport : public virtual engine::Living {
public:
    using Completion = engine::Callback<const TransferResult&>;

    virtual const ClientConfig& Config() const = 0;

    // Never blocks. `onFinished` is called exactly once, at the start of a later frame.
    virtual void Send(const Transfer& transfer, Completion onFinished) = 0;
    virtual void AbortAll() = 0;  // completes all open transfers as `Aborted` in a later frame

    // Never blocks, and never returns null. The request names the service, and has the same headers as other requests.
    virtual std::unique_ptr<sdk::ILink> OpenLink(const HttpRequest& request) = 0;

    virtual bool MayOthersPlay() const { return true; }  // false: this player is alone on the server
};

class EmbeddedTransport;

// The transport of the current world. Unless one of the functions below was called, the first call starts an embedded
// server. It stores its files in the player's data folder, or everything in memory if there is no such folder.
Transport& GetTransport();
const Keys& GetServerKeys();

// The key under which the device stores a value that belongs to the current server. A value without a server, which an
// earlier version has stored for all of them, counts where a server has none of its own.
std::string KeyOfServer(std::string_view key);

// Select the server of the current world. They must be called before the core context is installed.
EmbeddedTransport& UseServer(std::shared_ptr<server::Server> server);  // several worlds may share the server
void UseRemoteServer(const std::filesystem::path& clientJson);         // throws if the file is missing or invalid
void UseDeveloperAccounts();  // the embedded server gives developer rights to everyone who logs in

}
