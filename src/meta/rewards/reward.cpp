/*
 * Works out what a reward has changed, mostly by comparing its amount with the player's present
 * state. The amount must therefore already be credited when these methods run, or the state before
 * the reward comes out wrong. A missing hero, spell or skin gives false or 0.
 */
#include "meta/rewards/reward.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "match/players/mana_definition.h"
#include "match/spells/owned_spell.h"
#include "player/hero.h"

namespace quintara::meta {

// Rounds down, so 0.999 becomes 0.99 and doesn't pass for complete.
static float WholePercent(float share) { return std::floor(share * 100) / 100; }

bool HeroRunesReward::UnlockedHero() const {
    // A balance below the reward, such as 3 after a reward of 5, means that some runes were spent.
    return hero && !hero->IsLocked() && hero->Definition().runesToUnlock > 0 && hero->runes.Value() < runes;
}

float HeroRunesReward::UnlockProgress() const {
    if (!hero) return 0;
    const int required = hero->Definition().runesToUnlock;
    return required > 0 ? WholePercent(static_cast<float>(runes) / static_cast<float>(required)) : 1;
}

float HeroRunesReward::PreviousProgress() const {
    return hero ? WholePercent(std::clamp(hero->UnlockProgress() - UnlockProgress(), 0.0f, 1.0f)) : 0;
}

float HeroRunesReward::TotalProgress() const {
    return hero ? WholePercent(std::clamp(hero->UnlockProgress(), 0.0f, 1.0f)) : 0;
}

bool SpellPointsReward::Comparer::operator()(const SpellPointsReward& a, const SpellPointsReward& b) const {
    const auto key = [this](const SpellPointsReward& item) {
        // Items without a hero or spell come last and are equal to each other.
        if (!item.hero || !item.spell) return std::tuple(true, 0, 0, false, 0, 0);
        const match::SpellDefinition& definition = *item.spell->SpellDefinition();
        return std::tuple(false, item.hero->Definition().sortingOrder, definition.manaType->sortOrder,
                          includeUnlocking && !item.unlockedSpell, definition.category->level, definition.startLevel);
    };
    return key(a) < key(b);
}

bool SpellPointsReward::UnlockedUpgrade() const {
    const match::SpellUpgradeCost* const cost = spell ? spell->GetUpgradeCost() : nullptr;
    // With a cost of 20 and 25 points now, a reward of 10 started at 15 and counts; one of 3
    // started at 22 and doesn't.
    return cost && spell->spellPoints >= cost->spellPoints && spell->spellPoints - spellPoints < cost->spellPoints;
}

bool SkinFragmentReward::UnlockedSkin() const { return skin && skin->isUnlocked; }
bool SkinFragmentReward::DiscoveredSkin() const { return skin && amount >= skin->fragments; }

int Reward::GetRewardAmount(player::ERewardType type) const {
    int amount = 0;
    for (const auto& item : rewards) {
        if (item->RewardType() == type) amount += item->Amount();
    }
    return amount;
}

}
