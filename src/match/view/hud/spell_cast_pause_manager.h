#pragma once

#include "engine/component.h"

namespace quintara::match {

// Pauses the match while an animation says that a spell is being cast. Somebody has to start it.
class SpellCastPauseManager : public engine::Component {
public:
    static void Describe(engine::Description<SpellCastPauseManager>& d);
    void StartPauseManagement() { StartRoutine(RunPauseManagement()); }

    bool isCastingSpell = false;

private:
    engine::Routine RunPauseManagement();
};

}
