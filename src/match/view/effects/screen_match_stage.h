#pragma once

#include <vector>

#include "match/engine/match_stage.h"
#include "match/view/effects/visual_effect.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

// Does nothing without a provider.
ui::AudioPlayerHandle PlaySpellSound(const SpellAudioDefinition& audio);

// Shows the visual effects of a match around the heroes, and plays its sounds. Exceptions are logged, because they
// would end the match.
class MatchStage : public IMatchStage {
public:
    Handle Show(const PrefabVisualizer& visualizer, const SpellCastVO& cast) override;
    Handle Fire(const ProjectileVisualizer& visualizer, const QuintaraPlayer* from, const QuintaraPlayer* to,
                int flyTicks) override;
    Handle Play(const SpellAudioDefinition& audio) override;
    void Stop(Handle handle) override;

private:
    struct Pictures {
        int id;
        std::vector<ShownEffect> effects;
    };

    Handle Keep(std::vector<ShownEffect> effects);

    std::vector<Pictures> shown;  // effects of which at least one is still running
    int lastId = 0;
};

// Binds `MatchStage`.
class MatchStageConfig : public core::IConfigEntry {
public:
    void Bind(core::ContextBinder& binder) override;
};

}
