/*
 * Works out what a player can still use by walking the heroes' skins and spell trees and asking
 * isOwned and spellLevel about him. IsSoldOut puts the rewards of a package to IsOfUse, which
 * turns to HasLockedSpell or AnySpell for spell rewards. No result is kept between calls, so a new
 * answer follows what the callbacks return then.
 */
#include "backend/shared/collection.h"

#include <algorithm>

#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_tree.h"
#include "player/character_definition.h"
#include "player/hero_skins.h"
#include "player/reward_definitions.h"

namespace quintara::backend::rules {

using player::CharacterDefinition;

template<class Test> static bool AnySpell(const player::CharacterDatabase& heroes, Test test) {
    return std::ranges::any_of(heroes.characters, [&](const CharacterDefinition* hero) {
        return std::ranges::any_of(hero->spellTree->spells,
                                   [&](const match::SpellTreeSpell& slot) { return test(*hero, slot); });
    });
}

bool Collection::HasLockedSpell() const {
    return AnySpell(heroes, [&](const CharacterDefinition& hero, const match::SpellTreeSpell& slot) {
        // A negative unlock level takes a slot out, even a released one.
        const bool isToBeHad = slot.status == match::ESpellSlotState::RELEASED && slot.spellUnlockLevel >= 0;
        return isToBeHad && spellLevel(hero, slot) == 0;
    });
}

bool Collection::IsOfUse(player::ERewardType type, const app::ADefinition* thing) const {
    using enum player::ERewardType;
    switch (type) {
        case HERO_RUNES:
        case SKIN_FRAGMENT:
        case EMOTE:
            // Null ends the test before isOwned is asked.
            return !thing || !isOwned(thing);
        case UNLOCK_TOKENS:
            return HasLockedSpell();
        case CREDITS:
            return std::ranges::any_of(heroes.characters, [&](const CharacterDefinition* hero) {
                return std::ranges::any_of(hero->skins,
                                           [&](const auto* skin) { return skin->isPurchaseable && !isOwned(skin); });
            });
        case SPELL_POINTS:
            return AnySpell(heroes, [&](const CharacterDefinition& hero, const match::SpellTreeSpell& slot) {
                const bool isInBooks = slot.status == match::ESpellSlotState::RELEASED;
                // The spell itself counts in a slot of any status; a hero or null counts released
                // slots only. At level 3 of 5 the points are of use, at 5 of 5 they are not.
                const bool isMeant = thing == slot.spell || (isInBooks && (!thing || thing == &hero));
                return isMeant && spellLevel(hero, slot) < slot.spell->category->GetMaxSpellLevel();
            });
        // Types without a case count as useful, so one of them keeps a package from being sold
        // out.
        default:
            return true;
    }
}

bool Collection::IsSoldOut(const player::RewardDefinition& package) const {
    return std::ranges::none_of(package.rewardList, [&](const player::RewardPair& pair) {
        // An empty list names no thing, so the type is judged as a random one.
        if (pair.definedRewards.empty()) return IsOfUse(pair.rewardType, nullptr);
        return std::ranges::any_of(pair.definedRewards, [&](const player::DefinedReward& defined) {
            return IsOfUse(pair.rewardType, defined.definition);
        });
    });
}

}
