#pragma once

#include "engine/description.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::match {

// A sound of a spell. The provider may be null.
struct SpellAudioDefinition {
    static void Describe(engine::Description<SpellAudioDefinition>& d);

    bool repeat = false;  // repeats until it is stopped
    const ui::AAudioProvider* audioProvider = nullptr;
};

}
