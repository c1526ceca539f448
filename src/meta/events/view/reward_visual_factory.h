#pragma once

#include "app/assets/asset_reference.h"
#include "meta/events/reward_journey.h"

namespace quintara::engine {
class SceneObject;
}

namespace quintara::meta {

// Creates the pictures of an event's rewards. The template depends on the reward's type, and on whether it names a
// certain asset.
class RewardVisualFactory : public engine::Asset {
public:
    static void Describe(engine::Description<RewardVisualFactory>& d);
    engine::SceneObject& BuildVisuals(const RewardVisualsDefinition& reward, engine::SceneObject& parent) const;

private:
    const app::AssetReference& ChooseTemplate(const RewardVisualsDefinition& reward) const;

    app::AssetReference fallback;  // for all other types of rewards
    app::AssetReference softCurrency, hardCurrency, credits, unlockTokens;
    app::AssetReference definedSkin, definedSkinRarity, undefinedSkin;
    app::AssetReference definedEmote, undefinedEmote;
    app::AssetReference definedSpell, spellbook;
    app::AssetReference definedHeroKeys, undefinedHeroKeys;
};

}
