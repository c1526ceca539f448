#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// For developers: raises the active hero's level on this device only, and shows the dialog.
class HeroLevelUpDebugger : public engine::Component {
public:
    static void Describe(engine::Description<HeroLevelUpDebugger>& d);
    void LevelUp();

private:
    int level = 3;
};

}
