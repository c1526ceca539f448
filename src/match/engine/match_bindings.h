#pragma once

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

class MatchLevelingDefinition;

// What a game mode binds of the match engine and its players. Signals call who was bound first, and so do the phases of
// ticks and turns: this order is that of the match, on every device.
void BindMatchEngine(core::ContextBinder& binder);  // before everything else
void BindMatchPause(core::ContextBinder& binder, bool isPausable);
void BindMatchEndRules(core::ContextBinder& binder, int suddenDeathTick, int matchPhaseDrawTick);  // 0: off
void BindManaSystem(core::ContextBinder& binder);
void BindPlayerLevels(core::ContextBinder& binder, const MatchLevelingDefinition& levels);
void BindMatchInput(core::ContextBinder& binder);  // after the grid, before what consumes chains

}
