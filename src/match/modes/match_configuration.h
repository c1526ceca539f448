#pragma once

#include "core/messaging/binding.h"
#include "engine/description.h"

namespace quintara::match {

// A part of the core context: the model that describes the next match, and the signals that fill it.
class MatchConfigurationConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<MatchConfigurationConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
