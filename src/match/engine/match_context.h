#pragma once

#include "core/messaging/binding.h"

namespace quintara::match {

// Binds the modules of the configured game mode. The match lives as long as the context with this entry.
class MatchConfig : public core::IConfigEntry {
public:
    void Bind(core::ContextBinder& binder) override;
};

}
