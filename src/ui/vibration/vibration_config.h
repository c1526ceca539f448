#pragma once

#include "core/messaging/binding.h"
#include "engine/description.h"

namespace quintara::ui {

// Binds the vibration service, with the player's setting.
class VibrationConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<VibrationConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
