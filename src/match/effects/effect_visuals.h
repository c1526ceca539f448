#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "match/spells/spell_audio_definition.h"

// Authored visual effects of spells. `IMatchStage` shows them.
namespace quintara::match {

struct DamageBlockVO;

enum class EHeroAttachmentAnchors { Ground, Staff, Head, Center };
enum class ESpellVisualsTargetTypes { Targets, Caster, Arena, All };

struct PrefabVisualizer {
    static void Describe(engine::Description<PrefabVisualizer>& d);

    app::AssetReference prefab;          // a `VisualEffect`
    app::AssetReference nonLocalPrefab;  // if set, replaces `prefab` for players other than the local one
    bool oneShot = false;                // true: ends by itself
    ESpellVisualsTargetTypes visualsTargetTypes = ESpellVisualsTargetTypes::Targets;
    bool parentToCharacter = false;  // whether it moves with the hero
    EHeroAttachmentAnchors heroAnchor = EHeroAttachmentAnchors::Center;
};

struct ProjectileVisualizer {
    static void Describe(engine::Description<ProjectileVisualizer>& d);

    bool invertFlight = false;
    EHeroAttachmentAnchors spawnAnchor = EHeroAttachmentAnchors::Staff;
    EHeroAttachmentAnchors targetAnchor = EHeroAttachmentAnchors::Center;
    app::AssetReference projectilePrefab;  // a `ProjectileVisualEffect`
};

// The visual effect of a block, by the amount of blocked damage.
class ShieldBlockVisualizerDefinition : public engine::Asset {
public:
    struct VisualsEntry {
        static void Describe(engine::Description<VisualsEntry>& d);

        float blockPercentage = 0;  // the least blocked damage, as a share of the target's maximal hit points
        PrefabVisualizer visualizer;
    };
    static void Describe(engine::Description<ShieldBlockVisualizerDefinition>& d);

    const PrefabVisualizer* GetVisualizer(const DamageBlockVO& block) const;  // the first that fits, or null

    std::vector<VisualsEntry> entries;  // by descending percentage
};

}
