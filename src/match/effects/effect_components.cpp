/*
 * Provides the shared steps from which spell effects are built: scaling by level, retargeting,
 * damage, healing and spawning. The functions keep no state of their own; they work on the cast
 * and pass the outcome on to services, players and signals. Heal can end in DealDamage when
 * healing is turned into harm, and SpawnToken ends in SpawnCard.
 */
#include "match/effects/effect_components.h"

#include "core/pools/list_pool.h"
#include "match/effects/heal.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"
#include "match/spells/target_selectors.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

int Leveled(const SpellCastVO& cast, int amount) {
    return SpellDefinition::GetCalculatedPower(cast.SpellLevel(), amount);
}

void ChangeTargets(SpellCastVO& cast, const ASpellTargetSelectorDefinition& selector) {
    core::PooledList<QuintaraPlayer*> players;
    // The selector is given the cast, so the old targets stay in place until the new list is
    // complete.
    selector.SelectTargets(cast, players);
    cast.SetTargets(players);
}

const DamageResult& DealDamage(SpellCastVO& cast, QuintaraPlayer* target, int damage, const SpellDamage& how) {
    const DamageResult& result =
        GetService<MatchDamageService>()->DealDamage({how.damageDealer ? how.damageDealer : cast.caster, target, damage,
                                                      DamageSource::OfSpell(*cast.card, how.isBlockable), how.flags});

    // The triggers get a clone with this one target, so that their effects do not reach the other
    // targets of the cast.
    SpellCastVO& hit = *cast.Clone(false);
    hit.AddTarget(target);
    SpellEntity& spell = *cast.spellEntity;
    if (result.activeSpellBroken) spell.FireTrigger(ESpellEffectTriggers::OnSpellBroken, hit, &result);
    // Any applied damage counts as a hit: 10 damage of which 4 get through can fire OnHit, but not
    // OnBlocked. A block needs damage above 0, none of it applied, and an active shield.
    if (result.appliedDamage > 0) {
        if (how.doTriggerOnHit) spell.FireTrigger(ESpellEffectTriggers::OnHit, hit, &result);
    } else if (damage > 0 && how.isBlockable && GetModel<ShieldModel>()->HasActiveShield(target)) {
        spell.FireTrigger(ESpellEffectTriggers::OnBlocked, hit, &result);
        // Set on the original cast and not on the clone, so that it lasts beyond this hit.
        cast.SetSpellCastParameter(ESpellCastParameters::WAS_BLOCKED_ONCE, true);
    }
    return result;
}

bool DamageTargets(SpellCastVO& cast) {
    return DamageTargets(cast, [](const SpellCastTargetVO& target) { return target.power; });
}

bool Heal(SpellCastVO& cast, QuintaraPlayer* target, int healAmount) {
    const HealValues values = GetService<HealCalculationService>()->CalculateHeal(target->MatchPlayerId(), healAmount);
    if (values.applyHeal && values.heal >= 0 && target->Hitpoints() < target->MaxHitpoints()) {
        target->Heal(values.heal);
        return true;
    }
    // Also reached when the target is at full hit points: the heal is then lost, but the damage
    // values still apply.
    if (values.damage.empty() || target->IsKilled()) return false;
    for (const int damage : values.damage) {
        GetSignal<HealDamagedPlayerSignal>().Dispatch(
            DealDamage(cast, target, damage, {.isBlockable = false, .flags = EDamageFlags::HealNegation}));
    }
    return true;
}

void ModifyHitpoints(QuintaraPlayer* target, int hitpointDelta) {
    target->AdjustHitpoints(hitpointDelta);
    // Nobody is killed here; the signal requests a check that follows at the end of the tick.
    if (hitpointDelta < 0) GetSignal<RegisterKillCheckSignal>().Dispatch(target);
}

GameGrid& GridOf(const QuintaraPlayer* player) { return *GetModel<GridModel>()->GetGrid(player); }

void SpawnCard(QuintaraPlayer* target, AGridEntryAttachment* card, const CardSpawn& how) {
    GetSignal<SpawnGridEntrySignal>().Dispatch(
        {how.source, card->DefinitionId(), target, how.spawner, card, false, how.cell.x, how.cell.y});
}

AGridEntryAttachment* CopyCard(const AGridEntryAttachment& card, QuintaraPlayer* tokenCreator, int level,
                               bool forceLevelDisplay) {
    // A level below 1 keeps the card's own. For a card of level 3, 0 gives 3 and 5 gives 5, which
    // also turns on the level display because it differs.
    if (level < 1) level = card.Level();
    const bool showLevel = forceLevelDisplay || level != card.Level() || card.ForceLevelDisplay();
    if (const auto* spell = card.As<SpellEntryAttachment>()) {
        return MakeInMatch<SpellEntryAttachment>(spell->Spell(), level, showLevel);
    }
    if (const auto* token = card.As<TokenEntryAttachment>()) {
        return MakeInMatch<TokenEntryAttachment>(tokenCreator, token->Definition(), level, showLevel);
    }
    return MakeInMatch<ManaEntryAttachment>(card.ManaType(), level, showLevel);
}

bool SpawnToken(QuintaraPlayer* target, const TokenSpawn& how) {
    // Tested before the token is made, since SpawnCard itself does not look for space.
    if (GridOf(target).IsFull()) return false;
    SpawnCard(target, MakeInMatch<TokenEntryAttachment>(how.creator, how.token, how.level, false),
              {how.source, how.spawner, how.cell});
    return true;
}

}
