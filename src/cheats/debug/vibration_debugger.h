#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// Shows what the motor of a phone would do, on a device that has none.
class VibrationDebugger : public engine::Component {
public:
    static void Describe(engine::Description<VibrationDebugger>& d);
    void ShowVibrations();  // from now on, until the game ends
};

}
