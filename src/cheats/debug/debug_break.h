#pragma once

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::cheats {

// The game stands still until this is called again, which a developer's Pause key does.
inline void DebugBreak() {
    auto& clock = engine::The<engine::Clock>();
    clock.SetTimeScale(clock.TimeScale() == 0 ? 1.0f : 0.0f);
}

}
