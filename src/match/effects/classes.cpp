/*
 * Registers the two player health definitions directly, then calls one function per group of
 * effects, each defined next to its classes; a new group needs its call added here.
 */
#include "match/effects/classes.h"

#include "match/effects/player_health.h"

namespace quintara::match {

void RegisterEffectClasses() {
    engine::Classes::Register<FixedPlayerHealthDefinition, LeveledPlayerHealthDefinition>();
    RegisterActiveSpellEffects();
    RegisterCardChangeEffects();
    RegisterCastEffects();
    RegisterDamageEffects();
    RegisterDestroyingEffects();
    RegisterEffectFlow();
    RegisterEffectVisuals();
    RegisterPlayerStateEffects();
    RegisterProjectileEffects();
    RegisterProjectiles();
    RegisterReplacingEffects();
    RegisterSpawningEffects();
    RegisterSpellPowerModifiers();
}

}
