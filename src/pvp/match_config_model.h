#pragma once

#include <optional>

#include "app/services/remote_config.h"
#include "core/messaging/binding.h"

namespace quintara::pvp {

class MatchConfigModel : public core::IModel {
public:
    std::optional<app::MatchConfig> config;  // none before the first login
};

}
