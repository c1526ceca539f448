#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/routine.h"

namespace quintara::match {

// Something that must be loaded before the match is shown. If a step throws, the match is cancelled and the player is
// told.
using LoadingStep = std::function<engine::Routine()>;

// Filled by the modules of a game mode, in their order.
struct LoaderConfig {
    void AddLoadingStep(LoadingStep step) { loadingSteps.push_back(std::move(step)); }

    std::vector<LoadingStep> loadingSteps;
};

// Load the views of the match.
LoadingStep GridLoadingStep(std::string prefabPath);
LoadingStep SpellsLoadingStep();  // preloads everything that the players' spells show

}
