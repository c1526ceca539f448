#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// Frees memory, and changes scenes to find out what they leave in memory.
class MemoryDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MemoryDebugger>& d);

    void RunGC();
    void UnloadUnusedAssets();
    void LoadMenu();
    void ReloadGame();
    void LoadEmptyScene() { LoadMenu(); }
};

}
