#pragma once

#include <string>

#include "engine/description.h"

namespace quintara::backend {

// What a server and its games share. The server draws these at its first start. They authorize no account.
struct Keys {
    static void Describe(engine::Description<Keys>& d);

    std::string envelope;    // the AES key of bodies
    std::string roomEvents;  // the AES key of a room's events
    std::string api;
    std::string store;  // signs the receipts of the stand-in store
};

}
