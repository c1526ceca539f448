#pragma once

#include "engine/frame.h"
#include "engine/world.h"

namespace quintara {

// A world of its own for a test, on a clock that it sets.
class TestWorld {
public:
    TestWorld() { engine::RegisterEngineClasses(); }

    void Frames(int count, double seconds = 1.0 / 60) {
        const engine::World::Use inside(world);
        for (int i = 0; i < count; ++i) engine::RunFrame(seconds);
    }

    engine::World world;

private:
    engine::World::Use use{world};
};

}
