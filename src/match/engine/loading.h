#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/routine.h"

namespace quintara::match {

// Something that must be there before the match can be seen. When its routine throws, there is no match, and the player
// is told so.
using LoadingStep = std::function<engine::Routine()>;

// Filled by the modules of a game mode, in their order.
struct LoaderConfig {
    void AddLoadingStep(LoadingStep step) { loadingSteps.push_back(std::move(step)); }

    std::vector<LoadingStep> loadingSteps;
};

// The views of the rules.
LoadingStep GridLoadingStep(std::string prefabPath);
LoadingStep SpellsLoadingStep();  // copies of everything that the players' spells will show

}
