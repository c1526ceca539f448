/*
 * Turns the definition of a reward into a picture in the scene. BuildVisuals lets ChooseTemplate
 * pick an asset reference by the reward's type and the class of its data, loads that template,
 * puts a copy under the given parent and passes the data on to the copy's widget. Both methods are
 * const and keep nothing from one call to the next.
 */
#include "meta/events/view/reward_visual_factory.h"

#include "engine/scene_object.h"
#include "match/spells/spell_definition.h"
#include "meta/events/view/event_reward_widgets.h"
#include "meta/progression/spellbook_definition.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/hero_skins.h"

namespace quintara::meta {

using player::ERewardType;

void RewardVisualFactory::Describe(engine::Description<RewardVisualFactory>& d) {
    using D = RewardVisualFactory;
    d.Base<Asset>()
        .Field<&D::fallback>("default")
        .Fields<&D::softCurrency, &D::hardCurrency, &D::credits, &D::unlockTokens>()
        .Fields<&D::definedSkin, &D::definedSkinRarity, &D::undefinedSkin, &D::definedEmote, &D::undefinedEmote>()
        .Fields<&D::definedSpell, &D::spellbook, &D::definedHeroKeys, &D::undefinedHeroKeys>();
}

// False for a null pointer too, so a reward without data ends up with an undefined or fallback
// template.
template<class T> static bool Is(const engine::Asset* data) { return dynamic_cast<const T*>(data) != nullptr; }

const app::AssetReference& RewardVisualFactory::ChooseTemplate(const RewardVisualsDefinition& reward) const {
    switch (reward.rewardType) {
        case ERewardType::SOFT_CURRENCY:
            return softCurrency;
        case ERewardType::HARD_CURRENCY:
            return hardCurrency;
        case ERewardType::CREDITS:
            return credits;
        case ERewardType::UNLOCK_TOKENS:
            return unlockTokens;
        case ERewardType::SKIN_FRAGMENT:
            // The class of the data decides: a certain skin, just a rarity, or neither of the two.
            if (Is<player::SkinDefinition>(reward.data)) return definedSkin;
            return Is<player::RarityDefinition>(reward.data) ? definedSkinRarity : undefinedSkin;
        case ERewardType::EMOTE:
            return Is<player::EmoteDefinition>(reward.data) ? definedEmote : undefinedEmote;
        case ERewardType::SPELL_POINTS:
            if (Is<SpellbookDefinition>(reward.data)) return spellbook;
            // There is no template for an undefined spell, so spell points without a spellbook or
            // spell get the fallback.
            return Is<match::SpellDefinition>(reward.data) ? definedSpell : fallback;
        case ERewardType::HERO_KEYS:
            return Is<player::CharacterDefinition>(reward.data) ? definedHeroKeys : undefinedHeroKeys;
        default:
            return fallback;
    }
}

engine::SceneObject& RewardVisualFactory::BuildVisuals(const RewardVisualsDefinition& reward,
                                                       engine::SceneObject& parent) const {
    const auto& original = engine::The<engine::Assets>().LoadTemplate(ChooseTemplate(reward).RuntimeKey());
    engine::SceneObject& picture = engine::Instantiate(original, &parent);
    auto* const widget = picture.GetBelow<BaseEventRewardWidget>();
    // The template may lack such a widget and the reward may lack data; the picture then stays as
    // the template made it.
    if (widget && reward.data) widget->SetDefinition(*reward.data);
    return picture;
}

}
