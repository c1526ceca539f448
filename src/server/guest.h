#pragma once

#include <memory>
#include <string>

#include "sdk/rooms/link.h"

namespace quintara::server {

// A link that the server has accepted. All its messages count for this account, whatever they contain.
struct Guest {
    std::unique_ptr<sdk::ILink> link;
    std::string accountId, tag;
    std::string device;  // the hash of the device's secret
    std::string gameVersion;
};

}
