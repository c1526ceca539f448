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
namespace quintara::meta {
struct Reward;
}

namespace quintara::player {

class Hero;
class HeroSpellTree;

class SpellUnlockedWithTokensSignal : public engine::Signal<const match::SpellVO&, int> {};  // with the tokens spent

// Unlocks locked spells for unlock tokens. Each unlock makes the next one of the same hero dearer.
class UnlockTokenService : public core::IService {
public:
    UnlockTokenService();

    int GetUnlockTokens() const;
    int GetMinimalUnlockCost() const { return minimalUnlockCost; }
    int GetRequiredTokens(const match::SpellVO& spell) const;
    int GetRequiredTokens(const Hero& hero, const match::SpellCategoryDefinition& category) const;

    bool IsSpellUnlockable(const match::SpellVO* spell) const;          // whatever it costs
    bool CanUnlockBePurchased(const match::SpellVO& spell) const;       // the tokens suffice
    bool IsSpellUnlockPurchaseable(const match::SpellVO* spell) const;  // both

    bool HasPurchaseableUnlock(const Hero& hero) const;
    bool HasUnlockableSpell(const HeroSpellTree& spellTree) const;
    std::vector<std::shared_ptr<match::SpellVO>> GetUnlockableSpells(const Hero& hero) const;

    void UnlockSpell(const std::shared_ptr<match::SpellVO>& spell) const;  // and opens the dialog that shows it

private:
    int minimalUnlockCost;
};

namespace SpellUnlockHandler {

// Rejected without a request when the device is offline, the spell cannot be unlocked or the tokens do not suffice.
engine::Promise<std::shared_ptr<meta::Reward>> UnlockSpell(std::shared_ptr<match::SpellVO> spell, bool showIndicator);

}

}
