#pragma once

namespace quintara::app {

struct GameLoadParameters {
    bool isNewUser = false;  // the player has neither begun nor finished the tutorial
};

// For tests and tools whose subject is another one: what of the tutorial is left out.
struct TutorialSkipping {
    void SkipAll() { matches = lessons = true; }

    bool matches = false;
    bool lessons = false;  // of the menu
};

}
