#pragma once

namespace quintara::match {

// Registers this folder's classes that data can name.
void RegisterSpellClasses();

// The parts of it. Only data knows these classes, so they stand in the source files of their topics.
void RegisterTargetSelectors();
void RegisterChainValueProviders();
void RegisterHealthTokenEffects();
void RegisterModifierTokenEffects();
void RegisterGridTokenEffects();

}
