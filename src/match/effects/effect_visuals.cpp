#include "match/effects/contracts/effect_visuals.h"

#include <algorithm>

#include "match/effects/classes.h"
#include "match/effects/contracts/damage.h"
#include "match/effects/contracts/spell_effect.h"
#include "match/engine/contracts/match_stage.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void PrefabVisualizer::Describe(engine::Description<PrefabVisualizer>& d) {
    d.Field<&PrefabVisualizer::prefab>("prefab")
        .Field<&PrefabVisualizer::nonLocalPrefab>("nonLocalPrefab")
        .Field<&PrefabVisualizer::oneShot>("oneShot")
        .Field<&PrefabVisualizer::visualsTargetTypes>("visualsTargetTypes")
        .Field<&PrefabVisualizer::parentToCharacter>("parentToCharacter")
        .Field<&PrefabVisualizer::heroAnchor>("heroAnchor");
}

void ProjectileVisualizer::Describe(engine::Description<ProjectileVisualizer>& d) {
    d.Field<&ProjectileVisualizer::invertFlight>("invertFlight")
        .Field<&ProjectileVisualizer::spawnAnchor>("spawnAnchor")
        .Field<&ProjectileVisualizer::targetAnchor>("targetAnchor")
        .Field<&ProjectileVisualizer::projectilePrefab>("projectilePrefab");
}

void ShieldBlockVisualizerDefinition::VisualsEntry::Describe(engine::Description<VisualsEntry>& d) {
    d.Field<&VisualsEntry::blockPercentage>("BlockPercentage").Field<&VisualsEntry::visualizer>("Visualizer");
}

void ShieldBlockVisualizerDefinition::Describe(engine::Description<ShieldBlockVisualizerDefinition>& d) {
    d.Base<Asset>().Field<&ShieldBlockVisualizerDefinition::entries>("entries");
}

const PrefabVisualizer* ShieldBlockVisualizerDefinition::GetVisualizer(const DamageBlockVO& block) const {
    const float ratio =
        static_cast<float>(block.blockedDamage) / static_cast<float>(block.damageVo.target->MaxHitpoints());
    const auto found = std::ranges::find_if(entries, [=](const auto& entry) { return ratio >= entry.blockPercentage; });
    return found == entries.end() ? nullptr : &found->visualizer;
}

namespace {

class VisualsSpawnerSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<VisualsSpawnerSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Field<&VisualsSpawnerSpellEffectDefinition::visualizer>("visualizer");
    }
    bool Execute(SpellCastVO& cast) const override {
        GetService<IMatchStage>()->Show(visualizer, cast);
        return true;
    }

    PrefabVisualizer visualizer;
};

class AudioSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<AudioSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Field<&AudioSpellEffectDefinition::audio>("audio");
    }
    bool Execute(SpellCastVO&) const override {
        GetService<IMatchStage>()->Play(audio);
        return true;
    }

    SpellAudioDefinition audio;
};

}

void RegisterEffectVisuals() {
    engine::Classes::Register<VisualsSpawnerSpellEffectDefinition, AudioSpellEffectDefinition,
                              ShieldBlockVisualizerDefinition>();
}

}
