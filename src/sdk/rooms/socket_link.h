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
    std::string certificate;  // in PEM format; the only one that is trusted
    std::vector<std::pair<std::string, std::string>> headers;
};

// Opens a WebSocket over TLS. It makes progress only inside Send and Receive, and has no timeout: the owner decides
// when to give up.
std::unique_ptr<ILink> DialSocket(SocketAddress address);

}
