#pragma once

#include <string>

namespace quintara::backend {

// An entry of the remote configuration that comes with each login.
struct BackendConfig {
    std::string key;
    std::string value;  // JSON
};

}
