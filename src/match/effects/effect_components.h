#pragma once

#include <algorithm>

#include "match/effects/damage.h"
#include "match/grid/grid_signals.h"
#include "match/spells/spell_cast.h"

// What effects are made of, and what they do to players and grids.
namespace quintara::match {

class ASpellTargetSelectorDefinition;

int Leveled(const SpellCastVO& cast, int amount);  // what is authored for level 1, as it is at the level of the cast

// Calls the function with each target. What happens then may change the cast, and the power of the next target.
template<class Function> void ForEachTarget(const SpellCastVO& cast, Function function) {
    const std::size_t count = cast.targets.size();
    for (std::size_t i = 0; i < std::min(count, cast.targets.size()); ++i) {
        const SpellCastTargetVO target = cast.targets[i];
        function(target);
    }
}

// Gives the cast other targets, for all effects that follow on it.
void ChangeTargets(SpellCastVO& cast, const ASpellTargetSelectorDefinition& selector);

struct SpellDamage {
    QuintaraPlayer* damageDealer = nullptr;  // null: the caster
    bool doTriggerOnHit = true;
    bool isBlockable = true;
    EDamageFlags flags = EDamageFlags::None;
};

// Deals damage in the name of the cast and fires the triggers of its spell: OnHit, OnBlocked, OnSpellBroken.
const DamageResult& DealDamage(SpellCastVO& cast, QuintaraPlayer* target, int damage, const SpellDamage& how = {});

// Damages each target by what the function says. True when any of it went through.
template<class Function> bool DamageTargets(SpellCastVO& cast, Function damageOf, const SpellDamage& how = {}) {
    int dealtDamage = 0;
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        dealtDamage += DealDamage(cast, target.player, damageOf(target), how).appliedDamage;
    });
    return dealtDamage > 0;
}
bool DamageTargets(SpellCastVO& cast);  // by its power

// Through the heal modifiers of the target, which may hurt it instead. True when either happened.
bool Heal(SpellCastVO& cast, QuintaraPlayer* target, int healAmount);

// Neither damage nor heal, and without limits.
void ModifyHitpoints(QuintaraPlayer* target, int hitpointDelta);

GameGrid& GridOf(const QuintaraPlayer* player);

// Asks for a card on the grid of the target. Without a cell the grid chooses one.
struct CardSpawn {
    ESpawnSources source;
    QuintaraPlayer* spawner;
    GridCoordinates cell = GridCoordinates::Undefined;
};
void SpawnCard(QuintaraPlayer* target, AGridEntryAttachment* card, const CardSpawn& how);

// A new card of the same kind. Below 1 it gets the level of the old one. Another level than that is always shown.
AGridEntryAttachment* CopyCard(const AGridEntryAttachment& card, QuintaraPlayer* tokenCreator, int level = -1,
                               bool forceLevelDisplay = false);

// Puts a token on the grid of the target. False, and nothing, when that is full.
struct TokenSpawn {
    const TokenDefinition* token;
    QuintaraPlayer* creator;  // deals the damage of the token
    QuintaraPlayer* spawner;
    int level;
    ESpawnSources source = ESpawnSources::Effect;
    GridCoordinates cell = GridCoordinates::Undefined;
};
bool SpawnToken(QuintaraPlayer* target, const TokenSpawn& how);

}
