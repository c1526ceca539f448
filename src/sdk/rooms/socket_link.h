#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "sdk/rooms/link.h"

namespace quintara::sdk {

struct SocketAddress {
    std::string origin;       // "https://example.org:8443"
    std::string path;         // "/rooms"
    std::string certificate;  // PEM; no other one is trusted
    std::vector<std::pair<std::string, std::string>> headers;
};

// Opens a SocketLink, which is a WebSocket over TLS. It makes progress only inside Send and Receive, and has no
// time-out: its owner gives up.
std::unique_ptr<ILink> DialSocket(SocketAddress address);

}
