#pragma once

#include "engine/signal.h"
#include "match/spells/spell_tree.h"

namespace quintara::player {
class Hero;
class HeroSpellTree;
}

namespace quintara::match {

enum class ESpellUnlockPool { None, Default, Event };
enum class ESpellUnlockStates { NotReleased = -1, NotUnlockable, Unlockable, Unlocked };

// A spell as a player has it, or might have it one day.
class SpellVO : public ISpellCard {
public:
    explicit SpellVO(const SpellTreeSpell& slot);

    const SpellTreeSpell& SpellSlotDefinition() const { return slot; }
    int SpellSlotDefinitionId() const { return slot.id; }
    const match::SpellDefinition* SpellDefinition() const override { return slot.spell; }
    ESpellUnlockPool UnlockPool() const { return unlockPool; }
    int Level() const override { return level; }  // 0 while it is locked
    void SetLevel(int newLevel) override { level = newLevel; }

    bool IsLocked() const;  // the spell, or its hero
    bool IsDefaultSpell() const { return slot.defaultSlotIndex >= 0; }
    bool IsInActiveDeck() const;
    bool IsUnlockable() const;  // it is locked, and the player has come far enough
    ESpellUnlockStates GetUnlockState() const;

    int GetMaxLevel() const;
    bool HasNextLevel() const { return GetUpgradeCost() != nullptr; }
    const SpellUpgradeCost* GetUpgradeCost() const { return GetUpgradeCost(level); }
    const SpellUpgradeCost* GetUpgradeCost(int fromLevel) const;  // null when no level follows
    bool HasEnoughSpellPointsForUpgrade() const;
    bool HasUpgradeAvailable() const { return !IsLocked() && HasEnoughSpellPointsForUpgrade(); }
    bool IsUpgradeAllowed() const;  // not when it is two levels ahead of its hero
    bool IsPurchasable() const;
    float GetUpgradeProgress() const;  // above 1 when there are more points than needed
    bool IsInventoryFull() const;      // no more points are of use
    int GetTheoreticalLevel() const;   // that its points would reach
    int GetCalculatedPower() const { return slot.spell->GetCalculatedPower(level); }

    void UpgradeSpell();  // needs a next level
    void UnlockSpell() { level = slot.spell->startLevel; }
    void UpdateSpell(const SpellVO& other);

    // As bytes. A spell that is not in the tree any more is read, and gives null.
    void Write(engine::ByteWriter& bytes) const;
    static std::shared_ptr<SpellVO> Read(engine::ByteReader& bytes, const SpellTreeDefinition* spellTree);

    player::HeroSpellTree* owner = nullptr;
    int paidSpellPoints = 0;  // for its levels
    int spellPoints = 0;      // that are left

private:
    const SpellTreeSpell& slot;
    const ESpellUnlockPool unlockPool;
    int level = 0;
};

// A place in a hero's deck, for a spell of one category.
struct DeckSlot {
    explicit DeckSlot(const SpellCategoryDefinition* category) : category(category) {}

    const SpellCategoryDefinition* category;
    std::shared_ptr<SpellVO> spell;  // or null
};

struct SpellUpgradeResult {
    int NewHeroXp() const { return previousHeroXp + earnedHeroXp; }  // without the level that it may have bought
    bool HeroLevelUp() const { return previousHeroLevel < newHeroLevel; }

    SpellVO* spell = nullptr;
    int previousSpellLevel = 0, newSpellLevel = 0;
    player::Hero* hero = nullptr;
    int previousHeroLevel = 0, newHeroLevel = 0;
    int consumedSpellPoints = 0;
    int requiredHeroXp = 0, previousHeroXp = 0, earnedHeroXp = 0;
};
class UpgradeSpellSignal : public engine::Signal<SpellVO*> {};  // a request
class SpellUpgradedSignal : public engine::Signal<SpellUpgradeResult> {};
class SpellUpgradeFinishedSignal : public engine::Signal<SpellVO*> {};  // the backend has confirmed it

}
