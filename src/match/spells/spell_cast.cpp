/*
 * Holds the data of a cast and moves it through the queue of its player. Queued casts are sorted
 * by the first turn in which they may start, and dequeuing hands out the earliest one once it is
 * due. Starting a cast resets the progress and sets the cooldown; each update then adds to the
 * progress until it reaches a fixed resolution. Copies of a cast are linked by their spell entity,
 * through which a parameter can reach all of them.
 */
#include "match/spells/spell_cast.h"

#include "match/engine/match_state_model.h"
#include "match/engine/match_store.h"
#include "match/spells/cast_queue.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_entity.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

SpellCastTargetVO::SpellCastTargetVO(const SpellCastVO* castData, QuintaraPlayer* player)
    : castData(castData),
      player(player),
      power(castData->castPower.power) {}

SpellCastVO::SpellCastVO(const ISpellCard* card, QuintaraPlayer* caster, int castTurn, int castDurationTicks,
                         SpellPower castPower, int spellLength, bool hasModifiedLevel)
    : caster(caster),
      castTurn(castTurn),
      castDurationTicks(castDurationTicks),
      card(card),
      spellLength(spellLength),
      castPower(std::move(castPower)),
      effectProxy(caster),
      hasModifiedLevel(hasModifiedLevel) {}

SpellCastVO* SpellCastVO::Clone(bool includeTargets) {
    // The original has to be registered as well as the copy; otherwise a global parameter that is
    // set on the copy would not reach it.
    if (spellEntity) spellEntity->RegisterCastClone(this);
    auto* copy =
        MakeInMatch<SpellCastVO>(card, caster, castTurn, castDurationTicks, castPower, spellLength, hasModifiedLevel);
    copy->spellEntity = spellEntity;
    copy->effectProxy = effectProxy;
    copy->parameters = parameters;
    if (includeTargets) {
        for (const auto& target : targets) copy->targets.emplace_back(target.castData, target.player);
    }
    if (spellEntity) spellEntity->RegisterCastClone(copy);
    return copy;
}

void SpellCastVO::SetTargets(const std::vector<QuintaraPlayer*>& players) {
    targets.clear();
    for (QuintaraPlayer* player : players) AddTarget(player);
}

void SpellCastVO::SetSpellCastParameter(ESpellCastParameters parameter, SpellCastParameter value,
                                        bool isGlobalParameter) {
    // Set here first, so the cast gets the value whether or not the entity lists it. A global
    // parameter requires that `spellEntity` is set.
    parameters[IndexOf(parameter)] = value;
    if (!isGlobalParameter) return;
    for (SpellCastVO* cast : spellEntity->CastVos()) cast->parameters[IndexOf(parameter)] = value;
}

float PlayerCastQueue::RelativeCastProgress() const {
    if (!castingSpell) return 0;
    // The last step may carry the progress past the resolution, hence the limit.
    return std::min(static_cast<float>(castProgress) / CastProgressResolution, 1.0f);
}

SpellCastVO* PlayerCastQueue::GetLastSpellCast() const {
    // The last entry has the highest turn. With an empty queue the result is the current cast,
    // which may be null.
    return castQueue.empty() ? castingSpell : castQueue.rbegin()->second;
}

SpellCastVO* PlayerCastQueue::DequeueCast(int turn) {
    // Each call during the cooldown uses up one tick and returns null, even if a cast is due, so
    // the number of calls determines how long the pause lasts.
    if (castCooldownTick > 0) {
        --castCooldownTick;
        return nullptr;
    }
    if (castQueue.empty() || castQueue.begin()->first > turn) return nullptr;
    // Clears the previous cast only when another is due. The one returned here becomes current
    // through `SetStartSpellCast`.
    ResetCurrentCast();
    return castQueue.extract(castQueue.begin()).mapped();
}

void PlayerCastQueue::SetStartSpellCast(SpellCastVO* cast) {
    castingSpell = cast;
    castProgress = 0;
    castCooldownTick = CastCooldownTicks;
}

void PlayerCastQueue::UpdateCastProgress() {
    if (!castingSpell) return;
    // The modifier is asked again at each update, so a change of speed during a cast affects only
    // the progress still to come.
    const int ticks = GetModel<CastSpeedModifierModel>()->GetModifier(castingSpell->caster,
                                                                      std::max(castingSpell->castDurationTicks, 1));
    // A modified duration below 1 completes the cast at once and keeps the division below from
    // dividing by zero. If the resolution were 100, 30 ticks would give steps of 3 and take 34
    // updates.
    if (ticks < 1)
        castProgress = CastProgressResolution;
    else
        castProgress += CastProgressResolution / ticks;  // integer division; the remainder may cost an additional tick
}

void PlayerCastQueue::ResetCurrentCast() {
    castingSpell = nullptr;
    castProgress = 0;
}

SpellCastVO* MatchCastModel::GetNextQueuedSpell(const QuintaraPlayer* player) {
    const auto& queue = GetSpellQueue(player).GetQueue();
    return queue.empty() ? nullptr : queue.begin()->second;
}

int MatchCastService::GetNextAvailableCastTurn(const QuintaraPlayer* player) const {
    const auto& queue = model->GetSpellQueue(player).GetQueue();
    // In turn 10, with casts queued for turns 11 and 12, the search starts at 12, finds it taken
    // and returns 13.
    int turn = GetModel<MatchStateModel>()->currentTurn + static_cast<int>(queue.size());
    while (queue.contains(turn)) ++turn;  // `Enqueue` would replace a cast with the same turn
    return turn;
}

}
