#pragma once

namespace quintara::match {

// Registers this folder's classes that data can name.
void RegisterEffectClasses();

// Parts of `RegisterEffectClasses`. Only data refers to these classes, so they are defined in the source files.
void RegisterActiveSpellEffects();
void RegisterCardChangeEffects();
void RegisterCastEffects();
void RegisterDamageEffects();
void RegisterDestroyingEffects();
void RegisterEffectFlow();
void RegisterEffectVisuals();
void RegisterPlayerStateEffects();
void RegisterProjectileEffects();
void RegisterProjectiles();
void RegisterReplacingEffects();
void RegisterSpawningEffects();
void RegisterSpellPowerModifiers();

}
