#pragma once

namespace quintara::match {

// Registers this folder's classes that data can name.
void RegisterSpellClasses();

// Parts of `RegisterSpellClasses`. Only data refers to these classes, so they are defined in the source files.
void RegisterTargetSelectors();
void RegisterChainValueProviders();
void RegisterHealthTokenEffects();
void RegisterModifierTokenEffects();
void RegisterGridTokenEffects();

}
