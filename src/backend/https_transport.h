#pragma once

#include <memory>

#include "backend/transport.h"

namespace quintara::backend {

// Talks to a server program through libcurl. It is polled once per frame while there are open transfers, and never
// blocks. It trusts only the certificate in the configuration. Each transfer uses a new connection.
std::unique_ptr<Transport> MakeHttpsTransport(ClientConfig config);

}
