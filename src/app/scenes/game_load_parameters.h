#pragma once

namespace quintara::app {

struct GameLoadParameters {
    bool isNewUser = false;  // the player has neither begun nor finished the tutorial
};

// Skips parts of the tutorial, for tests and tools that are not about it.
struct TutorialSkipping {
    void SkipAll() { matches = lessons = true; }

    bool matches = false;
    bool lessons = false;  // those in the menu
};

}
