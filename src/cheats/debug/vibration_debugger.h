#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// Visualises vibrations on devices without a motor.
class VibrationDebugger : public engine::Component {
public:
    static void Describe(engine::Description<VibrationDebugger>& d);
    void ShowVibrations();  // until the game ends
};

}
