#pragma once

#include "core/messaging/binding.h"
#include "engine/description.h"

namespace quintara::ui {

// Binds the sound services, with the volumes that the player has set.
class AudioConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<AudioConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
