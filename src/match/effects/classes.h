#pragma once

namespace quintara::match {

// Registers this folder's classes that data can name.
void RegisterEffectClasses();

// The parts of it. Only data knows these classes, so they stand in the source files of their topics.
void RegisterActiveSpellEffects();
void RegisterCardChangeEffects();
void RegisterCastEffects();
void RegisterDamageEffects();
void RegisterDestroyingEffects();
void RegisterEffectFlow();
void RegisterEffectVisuals();
void RegisterHealDebugger();
void RegisterPlayerStateEffects();
void RegisterProjectileEffects();
void RegisterProjectiles();
void RegisterReplacingEffects();
void RegisterSpawningEffects();
void RegisterSpellPowerModifiers();

}
