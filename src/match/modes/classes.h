/*
 * Declares the functions that register the classes of game modes.
 */
#pragma once

namespace quintara::match {

void RegisterModeClasses();  // calls those below

void RegisterGridRuleModules();
void RegisterMatchRuleModules();
void RegisterSystemConfigs();

}
