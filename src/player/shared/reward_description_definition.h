#pragma once

#include <string>

#include "engine/assets.h"

namespace quintara::player {

// The names of a reward, as text keys.
struct RewardDescriptionDefinition : engine::Asset {
    static void Describe(engine::Description<RewardDescriptionDefinition>& d) {
        d.Base<Asset>().Fields<&RewardDescriptionDefinition::title, &RewardDescriptionDefinition::mapDescription>();
    }

    std::string title, mapDescription;
};

}
