/*
 * Answers what a player can do with one spell by combining its own level and points with its tree
 * slot, its hero and the shared rules. Nearly every check passes through the lock test or the
 * upgrade cost at the current level, so changing the level shifts their results together. A new or
 * freshly read spell has no owner yet; it must be set before hero-dependent queries. Upgrades move
 * points from unspent to paid, and the binary record carries both counts plus the level.
 */
#include "match/spells/owned_spell.h"

#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

static ESpellUnlockPool PoolOf(ESpellSlotState state) {
    if (state == ESpellSlotState::RELEASED) return ESpellUnlockPool::Default;
    return state == ESpellSlotState::EVENT_POOL ? ESpellUnlockPool::Event : ESpellUnlockPool::None;
}

SpellVO::SpellVO(const SpellTreeSpell& slot) : slot(slot), unlockPool(PoolOf(slot.status)) {}

// Level 0 is tested first, so a spell without levels never touches the owner. A level 3 spell
// still counts as locked while its hero is.
bool SpellVO::IsLocked() const { return level == 0 || owner->owner->IsLocked(); }

bool SpellVO::IsInActiveDeck() const {
    return !IsLocked() && owner->owner->ActiveDeck().IsSpellActive(SpellDefinition());
}

bool SpellVO::IsUnlockable() const {
    if (!IsLocked()) return false;
    const int areaId = GetModel<player::IGameState>()->User()->areaDefinitionId.Value();
    const auto* area = GetModel<player::GameDatabaseModel>()->Database().GetAreaDefinition(areaId);
    return area && backend::rules::IsSpellReached(slot, *area);
}

ESpellUnlockStates SpellVO::GetUnlockState() const {
    // Tested before the pool, so a spell that is already owned stays unlocked even if its slot
    // belongs to no pool.
    if (!IsLocked()) return ESpellUnlockStates::Unlocked;
    if (unlockPool == ESpellUnlockPool::None) return ESpellUnlockStates::NotReleased;
    return IsUnlockable() ? ESpellUnlockStates::Unlockable : ESpellUnlockStates::NotUnlockable;
}

int SpellVO::GetMaxLevel() const { return slot.spell->category->GetMaxSpellLevel(); }

const SpellUpgradeCost* SpellVO::GetUpgradeCost(int fromLevel) const {
    return backend::rules::UpgradeCost(*slot.spell->category, fromLevel);
}

bool SpellVO::HasEnoughSpellPointsForUpgrade() const {
    const SpellUpgradeCost* cost = GetUpgradeCost();
    return cost && spellPoints >= cost->spellPoints;
}

bool SpellVO::IsUpgradeAllowed() const { return backend::rules::IsUpgradeAllowed(level, owner->owner->level); }

bool SpellVO::IsPurchasable() const {
    const SpellUpgradeCost* cost = GetUpgradeCost();
    return cost && IsUnlockable() &&
           GetModel<player::IGameState>()->User()->softCurrency.Amount() >= cost->softCurrency;
}

float SpellVO::GetUpgradeProgress() const {
    const SpellUpgradeCost* cost = GetUpgradeCost();
    // The casts keep the fraction: 30 points at a cost of 20 give 1.5, not 1. Without a next level
    // the result is 0.
    return cost ? static_cast<float>(spellPoints) / static_cast<float>(cost->spellPoints) : 0;
}

bool SpellVO::IsInventoryFull() const {
    return spellPoints >= backend::rules::InventorySize(*slot.spell->category, level);
}

int SpellVO::GetTheoreticalLevel() const {
    return IsLocked() ? 0 : backend::rules::TheoreticalLevel(*slot.spell->category, level, spellPoints);
}

void SpellVO::UpgradeSpell() {
    // Read before the level rises, because the cost depends on the current level. With 50 points
    // and a price of 20, 30 stay unspent and the paid total grows by 20.
    const int price = GetUpgradeCost()->spellPoints;
    paidSpellPoints += price;
    spellPoints -= price;
    ++level;
}

void SpellVO::UpdateSpell(const SpellVO& other) {
    level = other.level;
    paidSpellPoints = other.paidSpellPoints;
    spellPoints = other.spellPoints;
}

void SpellVO::Write(engine::ByteWriter& bytes) const {
    bytes(SpellSlotDefinitionId(), paidSpellPoints, spellPoints, level);
}

std::shared_ptr<SpellVO> SpellVO::Read(engine::ByteReader& bytes, const SpellTreeDefinition* spellTree) {
    const int slotId = bytes.Read<int>();
    int paidPoints = 0, points = 0, storedLevel = 0;
    // Reads in the order of `Write`, and before the slot is looked up, so a removed spell still
    // consumes its whole record and the next one starts at the right place.
    bytes(paidPoints, points, storedLevel);
    const SpellTreeSpell* slot = spellTree ? spellTree->GetSpellSlot(slotId) : nullptr;
    if (!slot) {
        core::Logger<SpellVO>().LogWarning("Spell was deleted and does not exist anymore!");
        return nullptr;
    }
    auto spell = std::make_shared<SpellVO>(*slot);
    spell->paidSpellPoints = paidPoints;
    spell->spellPoints = points;
    spell->level = storedLevel;
    return spell;
}

}
