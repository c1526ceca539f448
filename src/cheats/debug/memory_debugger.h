#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// Frees memory, and changes scenes to see what they leave behind.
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
