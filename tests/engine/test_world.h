#pragma once

#include "engine/frame.h"
#include "engine/world.h"

namespace quintara {

// A fresh world for a test. The test controls its clock.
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
