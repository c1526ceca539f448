/*
 * Describes the fields of the package contexts to the engine and derives spellbook contexts from
 * reward definitions. FromRewardDefinition starts with a default book and lets
 * CopyFromRewardDefinition fill it with amounts, point ranges and restrictions. A restriction to
 * one hero or one mana type is kept only if it is unambiguous; otherwise the pointer is null,
 * which WillUnlockSpell and the selectors read as open to any. GetRequiredHero gives other code
 * the hero of a context without knowing its type.
 */
#include "meta/shop/packages/shop_package_contexts.h"

#include <optional>

#include "match/players/mana_definition.h"
#include "match/spells/spell_definition.h"
#include "meta/rewards/reward_helper.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/hero_skins.h"
#include "player/reward_definitions.h"
#include "player/shared/currency_definition.h"

namespace quintara::meta {

void CurrencyShopPackageContext::Describe(engine::Description<CurrencyShopPackageContext>& d) {
    using D = CurrencyShopPackageContext;
    d.Base<AShopPackageContext>().Fields<&D::currency, &D::bunchSize, &D::amount>();
}

void KeyShopPackageContext::Describe(engine::Description<KeyShopPackageContext>& d) {
    d.Base<AShopPackageContext>().Fields<&KeyShopPackageContext::hero, &KeyShopPackageContext::amount>();
}

void SkinFragmentShopPackageContext::Describe(engine::Description<SkinFragmentShopPackageContext>& d) {
    using D = SkinFragmentShopPackageContext;
    d.Base<AShopPackageContext>().Fields<&D::hero, &D::skin, &D::amount>();
}

void EmoteShopPackageContext::Describe(engine::Description<EmoteShopPackageContext>& d) {
    d.Base<AShopPackageContext>().Fields<&EmoteShopPackageContext::hero, &EmoteShopPackageContext::emote>();
}

void EmotePackShopPackageContext::Describe(engine::Description<EmotePackShopPackageContext>& d) {
    d.Base<AShopPackageContext>().Fields<&EmotePackShopPackageContext::hero, &EmotePackShopPackageContext::emotes>();
}

void EventPassShopPackageContext::Describe(engine::Description<EventPassShopPackageContext>& d) {
    using D = EventPassShopPackageContext;
    d.Base<AShopPackageContext>().Fields<&D::durationInSeconds, &D::primaryColor, &D::secondaryColor>();
}

void ComplexShopPackageContext::Describe(engine::Description<ComplexShopPackageContext>& d) {
    using D = ComplexShopPackageContext;
    d.Base<AShopPackageContext>().Fields<&D::prefabPath, &D::reward>();
}

// The member `type` is described under the name bookType, which is given as text and so does not
// follow a renaming of the member.
void SpellbookShopPackageContext::Describe(engine::Description<SpellbookShopPackageContext>& d) {
    using D = SpellbookShopPackageContext;
    d.Base<AShopPackageContext>()
        .Field<&D::type>("bookType")
        .Fields<&D::theme, &D::hero, &D::mana, &D::hasUnlock, &D::softCurrency, &D::totalPoints>()
        .Fields<&D::minimalPoints, &D::maximalPoints>();
}

void SpellpointShopPackageContext::Describe(engine::Description<SpellpointShopPackageContext>& d) {
    using D = SpellpointShopPackageContext;
    d.Base<AShopPackageContext>().Fields<&D::spell, &D::character, &D::spellPoints>();
}

// The hero to whom all rewards of the pair belong; null if there are several.
static const player::CharacterDefinition* FindOnlyHero(const player::RewardPair& pair) {
    // Rewards A, A give A, and A, B give null. Definitions that are not heroes are ignored, so a
    // list without a hero also gives null.
    const player::CharacterDefinition* only = nullptr;
    for (const player::DefinedReward& defined : pair.definedRewards) {
        const auto* const hero = dynamic_cast<const player::CharacterDefinition*>(defined.definition);
        if (only && hero && hero != only) return nullptr;
        if (hero) only = hero;
    }
    return only;
}

// The theme is not derived from the reward: it keeps its default, and a caller who needs another
// has to set it.
SpellbookShopPackageContext SpellbookShopPackageContext::FromRewardDefinition(ESpellbookType type,
                                                                              const player::RewardDefinition& reward,
                                                                              bool includeSoftCurrency) {
    SpellbookShopPackageContext book;
    book.type = type;
    book.CopyFromRewardDefinition(reward, includeSoftCurrency);
    return book;
}

void SpellbookShopPackageContext::CopyFromRewardDefinition(const player::RewardDefinition& reward,
                                                           bool includeSoftCurrency) {
    using enum player::ERewardType;
    totalPoints = RewardHelper::GetRewardAmount(SPELL_POINTS, reward);
    // Zero here can mean that the caller left soft currency out, not only that the reward has
    // none.
    softCurrency = includeSoftCurrency ? RewardHelper::GetRewardAmount(SOFT_CURRENCY, reward) : 0;
    // Reset first, so that a book that is filled again does not keep the mana type of an earlier
    // reward.
    mana = nullptr;
    // hasUnlock and the point ranges are written only if the reward has these details; otherwise
    // they keep their values.
    if (const auto* const details = reward.spellpointRewardDetails) {
        // Only a guaranteed unlock counts, so a minimum of 0 gives false.
        hasUnlock = details->minUnlocks >= 1;
        minimalPoints.assign(details->minInfo.begin(), details->minInfo.end());
        maximalPoints.assign(details->maxInfo.begin(), details->maxInfo.end());
        // Two or more mana types can't be held in one pointer, so they leave it null, just like an
        // empty filter.
        if (details->manaFilter.size() == 1) mana = details->manaFilter.front();
    }
    // Three states are needed: unset before the first pair that counts, a hero while the pairs
    // agree, and null once they don't. A plain pointer could not tell the first from the last.
    std::optional<const player::CharacterDefinition*> onlyHero;  // set to null once there are two heroes
    for (const player::RewardPair& pair : reward.rewardList) {
        // Pairs that list no defined rewards name no hero, so they don't affect the result.
        if (pair.rewardType != SPELL_POINTS || pair.definedRewards.empty()) continue;
        const player::CharacterDefinition* const named = FindOnlyHero(pair);
        // Pairs for A, A leave A. Pairs for A, B, A end with null: the second sets null, and the
        // third differs from null, so it can't bring A back.
        onlyHero = !onlyHero || *onlyHero == named ? named : nullptr;
    }
    hero = onlyHero.value_or(nullptr);
}

// A null context is allowed, since dynamic_cast of null gives null and the result is then null.
// Emote contexts also have a hero, but he is not reported here: they fall through to null, like a
// book that is open to any hero.
const player::CharacterDefinition* GetRequiredHero(const AShopPackageContext* context) {
    if (const auto* const points = dynamic_cast<const SpellpointShopPackageContext*>(context)) return points->character;
    if (const auto* const book = dynamic_cast<const SpellbookShopPackageContext*>(context)) return book->hero;
    if (const auto* const skin = dynamic_cast<const SkinFragmentShopPackageContext*>(context)) return skin->hero;
    const auto* const keys = dynamic_cast<const KeyShopPackageContext*>(context);
    return keys ? keys->hero : nullptr;
}

}
