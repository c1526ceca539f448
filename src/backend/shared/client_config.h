#pragma once

#include <string>

#include "backend/shared/keys.h"

namespace quintara::backend {

// What a game must know to reach a server. The server program writes it to client.json.
struct ClientConfig {
    static void Describe(engine::Description<ClientConfig>& d);

    std::string address;  // "https://example.org:8443"
    Keys keys;
    std::string certificate;  // PEM; the game trusts no other
};

}
