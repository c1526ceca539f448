#pragma once

#include <string>

#include "backend/shared/keys.h"

namespace quintara::backend {

// The data that a game needs to connect to a server. The server program writes it to client.json.
struct ClientConfig {
    static void Describe(engine::Description<ClientConfig>& d);

    std::string address;  // "https://example.org:8443"
    Keys keys;
    std::string certificate;  // in PEM format; the only one that the game trusts
};

}
