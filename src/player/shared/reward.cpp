/*
 * Works out what a grant has changed, for display after the user's objects already hold the new
 * values. The earlier state is found by subtracting the item's amount from the current one, so the
 * answers hold only until those values change again. Missing heroes, spells or skins give false or
 * 0.
 */
#include "player/shared/reward.h"

#include <algorithm>
#include <tuple>

#include "match/players/mana_definition.h"
#include "match/spells/owned_spell.h"
#include "player/hero.h"

namespace quintara::player {

// Computes whole percents with integers, because floats would give 29 % for 7 - 4 of 10 runes.
static int PercentOfUnlock(const Hero& hero, int runes) {
    const int required = hero.Definition().runesToUnlock;
    return required > 0 ? runes * 100 / required : 100;
}

bool HeroRunesReward::UnlockedHero() const {
    // A balance below the granted amount shows that runes were spent after the grant, which is
    // taken as the unlock.
    return hero && !hero->IsLocked() && hero->Definition().runesToUnlock > 0 && hero->runes.Value() < runes;
}

float HeroRunesReward::UnlockProgress() const {
    return hero ? static_cast<float>(PercentOfUnlock(*hero, runes)) / 100 : 0;
}

float HeroRunesReward::PreviousProgress() const {
    const int required = hero ? hero->Definition().runesToUnlock : 0;
    if (required <= 0) return 0;
    // Subtracts the rounded percentage of this item, so that both parts add up to the total. With
    // 20 of 30 runes, 10 of them new, this gives (2000 - 33 * 30) / 30 = 33, and 33 + 33 = 66.
    const int percent = (hero->runes.Value() * 100 - PercentOfUnlock(*hero, runes) * required) / required;
    return static_cast<float>(std::clamp(percent, 0, 100)) / 100;
}

float HeroRunesReward::TotalProgress() const {
    return hero ? static_cast<float>(std::clamp(PercentOfUnlock(*hero, hero->runes.Value()), 0, 100)) / 100 : 0;
}

bool SpellPointsReward::Comparer::operator()(const SpellPointsReward& a, const SpellPointsReward& b) const {
    const auto key = [this](const SpellPointsReward& item) {
        // False sorts before true, so unknown spells go last. They share one key and count as
        // equal.
        if (!item.hero || !item.spell) return std::tuple(true, 0, 0, false, 0, 0);
        const match::SpellDefinition& definition = *item.spell->SpellDefinition();
        return std::tuple(false, item.hero->Definition().sortingOrder, definition.manaType->sortOrder,
                          includeUnlocking && !item.unlockedSpell, definition.category->level, definition.startLevel);
    };
    return key(a) < key(b);
}

bool SpellPointsReward::UnlockedUpgrade() const {
    // With 50 points now, 20 of them new, and a cost of 40, the earlier 30 were too few, so the
    // result is true.
    return spell && spell->HasUpgradeAvailable() &&
           spell->spellPoints - spellPoints < spell->GetUpgradeCost()->spellPoints;
}

bool SkinFragmentReward::UnlockedSkin() const { return skin && skin->isUnlocked; }
// True if the skin has no more fragments than this item brought, so there were none before.
bool SkinFragmentReward::DiscoveredSkin() const { return skin && amount >= skin->fragments; }

int Reward::GetRewardAmount(ERewardType type) const {
    int amount = 0;
    for (const auto& item : rewards) {
        if (item->RewardType() == type) amount += item->Amount();
    }
    return amount;
}

}
