/*
 * Applies damage to players and keeps the record of it for a match. `DealDamage` runs a request
 * through the target's modifiers, fills a result, stores it, and only then cancels a broken active
 * spell, lowers the hit points and tells listeners. The model holds the modifiers, the
 * immortalities and the stored results, which effects search later for the latest hit.
 */
#include "match/effects/damage.h"

#include <algorithm>
#include <ranges>

#include "core/pools/list_pool.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_store.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/records/match_logger.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_category_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void MatchDamageModel::AddModifier(const QuintaraPlayer* player, IDamageModifier* modifier) {
    // `DealDamage` applies modifiers in the order they were added, and this can change the
    // outcome: halving 40 and then subtracting 10 gives 10, the other way round 15.
    players[player].modifiers.push_back(modifier);
}

void MatchDamageModel::RemoveModifier(const QuintaraPlayer* player, IDamageModifier* modifier) {
    auto& modifiers = players[player].modifiers;
    // Removes one occurrence, so a modifier added twice stays once. An unknown modifier is
    // ignored.
    if (const auto found = std::ranges::find(modifiers, modifier); found != modifiers.end()) modifiers.erase(found);
}

const std::vector<IDamageModifier*>& MatchDamageModel::GetModifiers(const QuintaraPlayer* player) {
    return players[player].modifiers;
}

void MatchDamageModel::AddImmortality(const QuintaraPlayer* player, const engine::Living& anchor) {
    players[player].isImmortal.AddAnchor(anchor);
}

void MatchDamageModel::RemoveImmortality(const QuintaraPlayer* player, const engine::Living& anchor) {
    players[player].isImmortal.RemoveAnchor(anchor);
}

bool MatchDamageModel::IsPlayerImmortal(const QuintaraPlayer* player) const {
    // A player without an entry counts as mortal, and asking doesn't create one.
    const PlayerData* data = players.Find(player);
    return data && data->isImmortal;
}

const DamageResult* MatchDamageModel::GetLatestDamageResult(const QuintaraPlayer* player,
                                                            bool requiresReceivedDamage) const {
    return GetLatestDamageResult(player, nullptr, requiresReceivedDamage);
}

const DamageResult* MatchDamageModel::GetLatestDamageResult(const QuintaraPlayer* player,
                                                            const SpellCategoryDefinition* minCategory,
                                                            bool requiresReceivedDamage) const {
    const auto isOfCategory = [&](const DamageSource& source) {
        // Damage without a spell, such as that of tokens, never matches when a category is
        // required.
        return source.spell && source.spell->SpellDefinition()->category->level >= minCategory->level;
    };
    for (const DamageResult* result : damageResults | std::views::reverse) {
        if (player && result->target != player) continue;
        if (minCategory && !isOfCategory(result->source)) continue;
        if (!requiresReceivedDamage || result->receivedDamage > 0) return result;
    }
    return nullptr;
}

const DamageResult& MatchDamageService::DealDamage(DealDamageVO request) {
    QuintaraPlayer& target = *request.target;
    auto& result = *MakeInMatch<DamageResult>();
    result.tick = GetModel<MatchStateModel>()->currentTick;
    // Must be read before the modifiers run, because they change `request` itself.
    result.sourceDamage = request.damage;
    result.target = &target;
    result.damageDealer = request.damageDealer;
    result.flags = request.flags;
    // A hit on a killed player returns a result with no applied damage and is neither stored,
    // logged nor signalled.
    if (target.IsKilled()) return result;

    // A copy, so that a modifier can add or remove modifiers without disturbing the loop.
    const core::PooledList<IDamageModifier*> modifiers(model->GetModifiers(&target));
    for (IDamageModifier* modifier : modifiers) modifier->ModifyDamage(request);
    const int damage = result.appliedDamage = request.damage;
    // With 12 hit points left and a damage of 20, 20 is applied but 12 received. Negative damage
    // counts as 0 received.
    result.receivedDamage = std::clamp(damage, 0, target.Hitpoints());
    // Uses `sourceDamage`, so a hit breaks an active spell even if a shield has blocked all its damage.
    result.activeSpellBroken = request.source.CanCancelActiveSpell() && BreaksActiveSpell(&target, result.sourceDamage);
    result.normalizedPercentualDamage = NormalizeDamage(damage);
    result.source = request.source;
    // Stored before any signal, so that listeners can already look it up. Hits reduced to 0 are
    // not stored.
    if (damage > 0) model->StoreDamageResult(result);

    if (result.activeSpellBroken) {
        // Sent while the target still has the hit points from before the hit.
        GetSignal<CancelActiveSpellEffectSignal>().Dispatch({&target, CancelActiveSpellReason::PROJECTILE, &result});
    }
    GetService<MatchLogger>()->Log(DamageEvent(result), &target);
    if (damage > 0) {
        target.AdjustHitpoints(-damage);
        GetSignal<PlayerReceivedDamageSignal>().Dispatch(result);
        // Only asks for a check, so the target isn't killed within this call.
        GetSignal<RegisterKillCheckSignal>().Dispatch(&target);
    }
    return result;
}

bool MatchDamageService::BreaksActiveSpell(const QuintaraPlayer* target, int power) const {
    const ActiveSpell* activeSpell = GetModel<ActiveSpellEffectModel>()->GetActiveEffect(target);
    return activeSpell && activeSpell->SpellData().castPower.power < power;
}

float MatchDamageService::NormalizeDamage(int damage) const {
    // Starting at 1 keeps the division valid without players. If the highest maximum is 200, a
    // damage of 50 gives 0.25.
    int maximum = 1;
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        maximum = std::max(maximum, player->MaxHitpoints());
    }
    return std::clamp(static_cast<float>(damage) / static_cast<float>(maximum), 0.0f, 1.0f);
}

}
