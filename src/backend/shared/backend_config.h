#pragma once

#include <string>

#include "engine/description.h"

namespace quintara::backend {

// An entry of the remote configuration that comes with each login.
struct BackendConfig {
    static void Describe(engine::Description<BackendConfig>& d);

    std::string key;
    std::string value;  // JSON
};

}
