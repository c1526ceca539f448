#pragma once

#include "match/grid/grid_waves.h"

namespace quintara::match {

// Each player's waves come from his own deck.
class PlayerWaveProviderDefinition : public WaveProviderDefinition {
public:
    static void Describe(engine::Description<PlayerWaveProviderDefinition>& d);
    ICardWaveProvider* CreateProvider(QuintaraPlayer* player) const override;

    bool allowSpawnInBetween = false;
    int spawnSupportCount = 0;
};

// Uses the authored waves of the current tutorial level, and the player's deck for all others.
class TutorialWaveProviderDefinition : public WaveProviderDefinition {
public:
    static void Describe(engine::Description<TutorialWaveProviderDefinition>& d) { d.Base<WaveProviderDefinition>(); }
    ICardWaveProvider* CreateProvider(QuintaraPlayer* player) const override;
};

}
