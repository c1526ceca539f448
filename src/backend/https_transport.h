#pragma once

#include <memory>

#include "backend/transport.h"

namespace quintara::backend {

// Talks to a server program through libcurl. It is polled once a frame while transfers are open, and never blocks. It
// trusts the configuration's certificate alone. Each transfer opens a connection of its own.
std::unique_ptr<Transport> MakeHttpsTransport(ClientConfig config);

}
