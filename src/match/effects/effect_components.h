#pragma once

#include <algorithm>

#include "match/effects/damage.h"
#include "match/grid/grid_signals.h"
#include "match/spells/spell_cast.h"

// Building blocks of effects: what they do to players and grids.
namespace quintara::match {

class ASpellTargetSelectorDefinition;

// Scales an amount that is authored for level 1 to the level of the cast.
int Leveled(const SpellCastVO& cast, int amount);

// Calls the function with a copy of each target, because it may change the cast and its later targets.
template<class Function> void ForEachTarget(const SpellCastVO& cast, Function function) {
    const std::size_t count = cast.targets.size();
    for (std::size_t i = 0; i < std::min(count, cast.targets.size()); ++i) {
        const SpellCastTargetVO target = cast.targets[i];
        function(target);
    }
}

// Replaces the targets of the cast, also for all effects that follow.
void ChangeTargets(SpellCastVO& cast, const ASpellTargetSelectorDefinition& selector);

struct SpellDamage {
    QuintaraPlayer* damageDealer = nullptr;  // null: the caster
    bool doTriggerOnHit = true;
    bool isBlockable = true;
    EDamageFlags flags = EDamageFlags::None;
};

// Deals damage as part of the cast, and fires the triggers OnHit, OnBlocked and OnSpellBroken of its spell.
const DamageResult& DealDamage(SpellCastVO& cast, QuintaraPlayer* target, int damage, const SpellDamage& how = {});

// Deals `damageOf(target)` to each target. Returns whether any damage was applied.
template<class Function> bool DamageTargets(SpellCastVO& cast, Function damageOf, const SpellDamage& how = {}) {
    int dealtDamage = 0;
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        dealtDamage += DealDamage(cast, target.player, damageOf(target), how).appliedDamage;
    });
    return dealtDamage > 0;
}
bool DamageTargets(SpellCastVO& cast);  // deals each target's power

// Applies the heal modifiers of the target, which may turn the heal into damage. Returns whether he was healed or
// damaged.
bool Heal(SpellCastVO& cast, QuintaraPlayer* target, int healAmount);

// Changes the hit points directly, without modifiers, shields or limits.
void ModifyHitpoints(QuintaraPlayer* target, int hitpointDelta);

GameGrid& GridOf(const QuintaraPlayer* player);

// Spawns a card on the target's grid. Without a `cell` the grid chooses one.
struct CardSpawn {
    ESpawnSources source;
    QuintaraPlayer* spawner;
    GridCoordinates cell = GridCoordinates::Undefined;
};
void SpawnCard(QuintaraPlayer* target, AGridEntryAttachment* card, const CardSpawn& how);

// Creates a card of the same kind. A `level` below 1 keeps the level of the original; a different level is always
// shown.
AGridEntryAttachment* CopyCard(const AGridEntryAttachment& card, QuintaraPlayer* tokenCreator, int level = -1,
                               bool forceLevelDisplay = false);

// Spawns a token on the target's grid. Returns false and does nothing if the grid is full.
struct TokenSpawn {
    const TokenDefinition* token;
    QuintaraPlayer* creator;  // the token deals damage in his name
    QuintaraPlayer* spawner;
    int level;
    ESpawnSources source = ESpawnSources::Effect;
    GridCoordinates cell = GridCoordinates::Undefined;
};
bool SpawnToken(QuintaraPlayer* target, const TokenSpawn& how);

}
