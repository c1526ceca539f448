#pragma once

#include "engine/component.h"

namespace quintara::match {

// Pauses the match while `isCastingSpell` is set, which an animation does. Call `StartPauseManagement` first.
class SpellCastPauseManager : public engine::Component {
public:
    static void Describe(engine::Description<SpellCastPauseManager>& d);
    void StartPauseManagement() { StartRoutine(RunPauseManagement()); }

    bool isCastingSpell = false;

private:
    engine::Routine RunPauseManagement();
};

}
