#pragma once

#include <string>

#include "engine/description.h"

namespace quintara::backend {

// The keys that a server and its games share. The server generates them at its first start. They do not authorize an
// account.
struct Keys {
    static void Describe(engine::Description<Keys>& d);

    std::string envelope;    // AES key for the bodies of requests and answers
    std::string roomEvents;  // AES key for events in rooms
    std::string api;
    std::string store;  // signs the receipts of the stand-in store
};

}
