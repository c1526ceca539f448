/*
 * Keeps a list of heal modifiers per player, sorted by priority, and runs a heal through it, each
 * modifier seeing the values left by those before it.
 */
#include "match/effects/heal.h"

#include <numeric>

namespace quintara::match {

int HealValues::TotalDamage() const { return std::accumulate(damage.begin(), damage.end(), 0); }

HealValues HealCalculationService::CalculateHeal(int matchPlayerId, int originalPower) const {
    HealValues values{originalPower};
    const auto* own = modifiers.Find(matchPlayerId);
    if (!own) return values;
    for (const IHealModifier* modifier : *own) {
        const HealModification modification = modifier->Modify(values);
        values.heal += modification.healDelta;
        // Each damage stays a separate entry. With a heal of 10, a decrease of 15 that allows
        // damage leaves heal 0 and adds 5.
        if (modification.damageDelta > 0) values.damage.push_back(modification.damageDelta);
        // `heal` keeps its amount, so callers must check `applyHeal`.
        if (modification.disableHeal) values.applyHeal = false;
    }
    return values;
}

void HealCalculationService::AddModifier(int matchPlayerId, const IHealModifier* modifier) {
    auto& own = modifiers[matchPlayerId];
    own.insert(std::ranges::upper_bound(own, modifier->GetPriority(), {}, &IHealModifier::GetPriority), modifier);
}

void HealCalculationService::RemoveModifier(int matchPlayerId, const IHealModifier* modifier) {
    auto& own = modifiers[matchPlayerId];
    if (const auto found = std::ranges::find(own, modifier); found != own.end()) own.erase(found);
}

void HealCalculationService::ClearModifiers(int matchPlayerId) { modifiers[matchPlayerId].clear(); }

}
