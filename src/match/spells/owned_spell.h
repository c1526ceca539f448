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

// A spell in the collection of a player, whether he has unlocked it or not.
class SpellVO : public ISpellCard {
public:
    explicit SpellVO(const SpellTreeSpell& slot);

    const SpellTreeSpell& SpellSlotDefinition() const { return slot; }
    int SpellSlotDefinitionId() const { return slot.id; }
    const match::SpellDefinition* SpellDefinition() const override { return slot.spell; }
    ESpellUnlockPool UnlockPool() const { return unlockPool; }
    int Level() const override { return level; }  // 0 while it is locked
    void SetLevel(int newLevel) override { level = newLevel; }

    bool IsLocked() const;  // true if the spell or its hero is locked
    bool IsDefaultSpell() const { return slot.defaultSlotIndex >= 0; }
    bool IsInActiveDeck() const;
    bool IsUnlockable() const;  // locked, but the player has reached the area that it needs
    ESpellUnlockStates GetUnlockState() const;

    int GetMaxLevel() const;
    bool HasNextLevel() const { return GetUpgradeCost() != nullptr; }
    const SpellUpgradeCost* GetUpgradeCost() const { return GetUpgradeCost(level); }
    const SpellUpgradeCost* GetUpgradeCost(int fromLevel) const;  // null at the highest level
    bool HasEnoughSpellPointsForUpgrade() const;
    bool IsUpgradeAllowed() const;  // false if it is already two levels ahead of its hero
    bool HasUpgradeAvailable() const { return !IsLocked() && IsUpgradeAllowed() && HasEnoughSpellPointsForUpgrade(); }
    bool IsPurchasable() const;
    float GetUpgradeProgress() const;  // more than 1 if there are surplus points
    bool IsInventoryFull() const;      // further points would be lost
    int GetTheoreticalLevel() const;   // the level that its points would pay for
    int GetCalculatedPower() const { return slot.spell->GetCalculatedPower(level); }

    void UpgradeSpell();  // requires `HasNextLevel`
    void UnlockSpell() { level = slot.spell->startLevel; }
    void UpdateSpell(const SpellVO& other);

    // The binary record. `Read` returns null if the spell has been removed from the tree.
    void Write(engine::ByteWriter& bytes) const;
    static std::shared_ptr<SpellVO> Read(engine::ByteReader& bytes, const SpellTreeDefinition* spellTree);

    player::HeroSpellTree* owner = nullptr;
    int paidSpellPoints = 0;  // points spent for its levels
    int spellPoints = 0;      // unspent points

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
    int NewHeroXp() const { return previousHeroXp + earnedHeroXp; }  // without the cost of a new hero level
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
class SpellUpgradeFinishedSignal : public engine::Signal<SpellVO*> {};  // the backend has confirmed the upgrade

}
