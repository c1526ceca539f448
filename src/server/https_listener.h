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
    std::string listenAddress;            // a name or a number, with all that it resolves to; empty for all addresses
    int port = 0;                         // 0: any free one
    std::string certificate, privateKey;  // PEM

    std::size_t maxSessions = 0;  // connections that are no links; one more closes that which was silent the longest

    std::size_t maxHeaderBytes = 0;
    std::function<std::size_t(std::string_view path)> maxBodyBytes;
    std::function<backend::HttpAnswer(const backend::HttpRequest&)> handle;  // must not throw

    // As Server::OpenLink and Server::Update.
    std::function<int(const backend::HttpRequest&, const std::function<std::unique_ptr<sdk::ILink>()>&)> openLink;
    std::function<void()> update;
};

// Serves HTTP/1.1 over TLS on the calling thread. A client has ten seconds for each request, and one address may have
// 50 connections, so slow, silent or many ones hold up nobody else. A request for a WebSocket becomes a link, which
// must be destroyed before the listener.
class HttpsListener {
public:
    explicit HttpsListener(HttpsSettings settings);  // listens from here on; throws when it cannot
    ~HttpsListener();

    int Port() const;
    void Run();  // until SIGTERM or SIGINT, which never interrupt a request that is being handled

private:
    struct State;
    std::unique_ptr<State> state;
};

}
