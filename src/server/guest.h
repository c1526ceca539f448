#pragma once

#include <memory>
#include <string>

#include "sdk/rooms/link.h"

namespace quintara::server {

// A link that the server has let in. It stands for this account, whatever its messages say.
struct Guest {
    std::unique_ptr<sdk::ILink> link;
    std::string accountId, tag;
    std::string device;  // the hash of its secret
    std::string gameVersion;
};

}
