#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "match/spells/spell_audio_definition.h"

// What effects look like, as it is authored. IMatchStage shows it.
namespace quintara::match {

struct DamageBlockVO;

enum class EHeroAttachmentAnchors { Ground, Staff, Head, Center };
enum class ESpellVisualsTargetTypes { Targets, Caster, Arena, All };

struct PrefabVisualizer {
    static void Describe(engine::Description<PrefabVisualizer>& d);

    app::AssetReference prefab;          // a VisualEffect
    app::AssetReference nonLocalPrefab;  // in its place at other players than the local one
    bool oneShot = false;                // it ends by itself
    ESpellVisualsTargetTypes visualsTargetTypes = ESpellVisualsTargetTypes::Targets;
    bool parentToCharacter = false;  // it moves with the hero
    EHeroAttachmentAnchors heroAnchor = EHeroAttachmentAnchors::Center;
};

struct ProjectileVisualizer {
    static void Describe(engine::Description<ProjectileVisualizer>& d);

    bool invertFlight = false;
    EHeroAttachmentAnchors spawnAnchor = EHeroAttachmentAnchors::Staff;
    EHeroAttachmentAnchors targetAnchor = EHeroAttachmentAnchors::Center;
    app::AssetReference projectilePrefab;  // a ProjectileVisualEffect
};

// The picture of a block, by how much it blocked.
class ShieldBlockVisualizerDefinition : public engine::Asset {
public:
    struct VisualsEntry {
        static void Describe(engine::Description<VisualsEntry>& d);

        float blockPercentage = 0;  // at least so much of the target's maximum of hit points
        PrefabVisualizer visualizer;
    };
    static void Describe(engine::Description<ShieldBlockVisualizerDefinition>& d);

    const PrefabVisualizer* GetVisualizer(const DamageBlockVO& block) const;  // the first that fits, or null

    std::vector<VisualsEntry> entries;  // from the highest percentage down
};

}
