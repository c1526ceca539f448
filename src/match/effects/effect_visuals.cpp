/*
 * Describes the authored visuals of spells to the asset system and hands them to the match stage,
 * which does the showing and playing. The two spell effects pass on their authored data and
 * succeed at once, so a sequence goes on without waiting for a visual or sound to end. The shield
 * block definition works differently: it only picks a visualizer by the strength of the block and
 * leaves showing it to the caller.
 */
#include "match/effects/effect_visuals.h"

#include <algorithm>

#include "match/effects/classes.h"
#include "match/effects/damage.h"
#include "match/effects/spell_effect.h"
#include "match/engine/match_stage.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void PrefabVisualizer::Describe(engine::Description<PrefabVisualizer>& d) {
    using D = PrefabVisualizer;
    d.Fields<&D::prefab, &D::nonLocalPrefab, &D::oneShot, &D::visualsTargetTypes, &D::parentToCharacter,
             &D::heroAnchor>();
}

void ProjectileVisualizer::Describe(engine::Description<ProjectileVisualizer>& d) {
    using D = ProjectileVisualizer;
    d.Fields<&D::invertFlight, &D::spawnAnchor, &D::targetAnchor, &D::projectilePrefab>();
}

void ShieldBlockVisualizerDefinition::VisualsEntry::Describe(engine::Description<VisualsEntry>& d) {
    d.Field<&VisualsEntry::blockPercentage>("BlockPercentage").Field<&VisualsEntry::visualizer>("Visualizer");
}

void ShieldBlockVisualizerDefinition::Describe(engine::Description<ShieldBlockVisualizerDefinition>& d) {
    d.Base<Asset>().Fields<&ShieldBlockVisualizerDefinition::entries>();
}

const PrefabVisualizer* ShieldBlockVisualizerDefinition::GetVisualizer(const DamageBlockVO& block) const {
    // Both values are converted before the division, as integers would give 0 for any block below
    // the maximum. Blocking 30 damage with 120 maximal hit points gives 0.25.
    const float ratio =
        static_cast<float>(block.blockedDamage) / static_cast<float>(block.damageVo.target->MaxHitpoints());
    // With entries at 0.5, 0.2 and 0, a ratio of 0.25 picks the second. In ascending order the
    // entry at 0 would match every block and hide the others.
    const auto found = std::ranges::find_if(entries, [=](const auto& entry) { return ratio >= entry.blockPercentage; });
    // Points into `entries`, so it is valid only while the definition lives and its list is
    // unchanged.
    return found == entries.end() ? nullptr : &found->visualizer;
}

namespace {

class VisualsSpawnerSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<VisualsSpawnerSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&VisualsSpawnerSpellEffectDefinition::visualizer>();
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
        d.Base<AInstantSpellEffectDefinition>().Fields<&AudioSpellEffectDefinition::audio>();
    }
    bool Execute(SpellCastVO&) const override {
        // The cast is not passed on, so the sound can't depend on caster or targets.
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
