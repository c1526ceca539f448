#pragma once

#include <vector>

#include "backend/shared/backend_config.h"

namespace quintara::account::ConfigHandler {

// Applies each entry to the service that it configures. A broken one affects neither the others nor the login.
void HandleConfigs(const std::vector<backend::BackendConfig>& configs);

}
