#pragma once

#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/signal.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::match {

// Where a match is fought: how it looks and sounds.
class ArenaDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<ArenaDefinition>& d);

    std::string arenaName;
    int arenaIndex = 0;
    std::vector<const ui::AAudioProvider*> backgroundAudioProvider;  // each has a track for every level of the player
    const ui::AAudioProvider* backgroundNoise = nullptr;             // this and the next two may be null
    const ui::AAudioProvider* wonAudioProvider = nullptr;
    const ui::AAudioProvider* lostAudioProvider = nullptr;
    bool requiresPerspectiveCamera = false;
    app::AssetReference prefab;        // a `MatchArena`
    app::AssetReference defeatEffect;  // shown at a defeated hero
};

class ArenaCreatedSignal : public engine::Signal<const ArenaDefinition&> {};

}
