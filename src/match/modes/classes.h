#pragma once

namespace quintara::match {

void RegisterModeClasses();  // calls those below

void RegisterArenaProviders();
void RegisterGridRuleModules();
void RegisterMatchRuleModules();
void RegisterPresentationModules();

}
