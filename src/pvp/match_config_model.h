/*
 * Holds the match config once it is loaded and tells which connection settings, such as the
 * reconnection time, apply to a match type.
 */
#pragma once

#include <optional>

#include "app/services/remote_config.h"
#include "core/messaging/binding.h"

namespace quintara::match {
enum class EMatchTypes;
}

namespace quintara::pvp {

class MatchConfigModel : public core::IModel {
public:
    app::ConnectionSetup GetMatchConfig(match::EMatchTypes matchType) const;

    std::optional<app::MatchConfig> config;  // empty before the first login
};

}
