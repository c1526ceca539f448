#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "engine/draw/picture.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::match {

// The look of a mana type in the match.
class ManaMatchDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ManaMatchDefinition>& d);

    app::AssetReference spawnTrail;  // follows its cards as they fly in
    engine::Color trailColor{1, 1, 1, 1};
    engine::Sprite miniGridIcon, manaCardBackground, manaCardIcon;
    std::vector<engine::Sprite> selectionBorderFrames;
    engine::Color selectionBackgroundColor{1, 1, 1, 1};
    app::AssetReference entryCandidateVisuals;
    const ui::AAudioProvider* impactAudioProvider = nullptr;
};

}
