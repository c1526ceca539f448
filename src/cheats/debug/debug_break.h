#pragma once

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::cheats {

// Pauses the game until it is called again. Developers use the Pause key.
inline void DebugBreak() {
    auto& clock = engine::The<engine::Clock>();
    clock.SetTimeScale(clock.TimeScale() == 0 ? 1.0f : 0.0f);
}

}
