#pragma once

#include <vector>

#include "match/engine/match_stage.h"
#include "match/view/effects/visual_effect.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

// Plays it if there is one, again and again if it repeats.
ui::AudioPlayerHandle PlaySpellSound(const SpellAudioDefinition& audio);

// The stage of a match on the screen: pictures around the heroes, and sounds. What goes wrong here is logged, because
// an exception would end the match.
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

    std::vector<Pictures> shown;  // those of which some are still there
    int lastId = 0;
};

// Binds it.
class MatchStageConfig : public core::IConfigEntry {
public:
    void Bind(core::ContextBinder& binder) override;
};

}
