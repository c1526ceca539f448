#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "backend/shared/http.h"
#include "sdk/rooms/link.h"

namespace quintara::server {

struct HttpsSettings {
    std::string listenAddress;            // a host name or address; empty: all addresses
    int port = 0;                         // 0: any free port
    std::string certificate, privateKey;  // PEM

    std::size_t maxSessions = 0;  // without links; a further connection closes the longest inactive one

    std::size_t maxHeaderBytes = 0;
    std::function<std::size_t(std::string_view path)> maxBodyBytes;
    std::function<bool(const backend::HttpRequest&)> hasApiKey;              // if not, the body is not even read
    std::function<backend::HttpAnswer(const backend::HttpRequest&)> handle;  // must not throw

    // Used like `Server::OpenLink` and `Server::Update`.
    std::function<int(const backend::HttpRequest&, const std::function<std::unique_ptr<sdk::ILink>()>&)> openLink;
    std::function<void()> update;
};

// Serves HTTP/1.1 over TLS on the calling thread. Each request must be complete within ten seconds, and each client can
// have 50 connections, so that no client can block the others. A WebSocket request becomes a link, which must be
// destroyed before the listener.
class HttpsListener {
public:
    explicit HttpsListener(HttpsSettings settings);  // starts to listen; throws if that fails
    ~HttpsListener();

    int Port() const;
    void Run();  // returns after SIGTERM or SIGINT, when the current request is finished

private:
    struct State;
    std::unique_ptr<State> state;
};

}
