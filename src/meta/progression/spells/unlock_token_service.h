#pragma once

#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/promise.h"
#include "engine/signal.h"

namespace quintara::match {
class SpellCategoryDefinition;
class SpellVO;
}
namespace quintara::player {
class Hero;
class HeroSpellTree;
struct Reward;
}

namespace quintara::meta {

// The number of spent tokens.
class SpellUnlockedWithTokensSignal : public engine::Signal<const match::SpellVO&, int> {};

// Unlocks spells for unlock tokens. The price rises with each unlocked spell of the same hero.
class UnlockTokenService : public core::IService {
public:
    UnlockTokenService();

    int GetUnlockTokens() const;
    int GetMinimalUnlockCost() const { return minimalUnlockCost; }
    int GetRequiredTokens(const match::SpellVO& spell) const;
    int GetRequiredTokens(const player::Hero& hero, const match::SpellCategoryDefinition& category) const;

    bool IsSpellUnlockable(const match::SpellVO* spell) const;          // regardless of the price
    bool CanUnlockBePurchased(const match::SpellVO& spell) const;       // whether the player has enough tokens
    bool IsSpellUnlockPurchaseable(const match::SpellVO* spell) const;  // both of the above

    bool HasPurchaseableUnlock(const player::Hero& hero) const;
    bool HasUnlockableSpell(const player::HeroSpellTree& spellTree) const;
    std::vector<std::shared_ptr<match::SpellVO>> GetUnlockableSpells(const player::Hero& hero) const;

    void UnlockSpell(const std::shared_ptr<match::SpellVO>& spell) const;  // also opens a dialog that shows the spell

private:
    int minimalUnlockCost;
};

namespace SpellUnlockHandler {

// The promise is rejected without a request if the device is offline, the spell can't be unlocked, or the player has
// too few tokens.
engine::Promise<std::shared_ptr<player::Reward>> UnlockSpell(std::shared_ptr<match::SpellVO> spell, bool showIndicator);

}

}
