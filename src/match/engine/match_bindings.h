#pragma once

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

class MatchLevelingDefinition;

// The parts of the match engine that a game mode binds. The order of these calls is the order in which signals and
// phases call the parts, so it must be the same on every device.
void BindMatchEngine(core::ContextBinder& binder);  // before everything else
void BindMatchPause(core::ContextBinder& binder, bool isPausable);
void BindMatchEndRules(core::ContextBinder& binder, int suddenDeathTick, int matchPhaseDrawTick);  // 0: off
void BindManaSystem(core::ContextBinder& binder);
void BindPlayerLevels(core::ContextBinder& binder, const MatchLevelingDefinition& levels);
void BindMatchInput(core::ContextBinder& binder);  // after the grid, before anything that consumes chains

}
