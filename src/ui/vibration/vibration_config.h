#pragma once

#include "core/messaging/binding.h"
#include "engine/description.h"

namespace quintara::ui {

// Binds the vibrations of the game, if the player has not switched them off.
class VibrationConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<VibrationConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
