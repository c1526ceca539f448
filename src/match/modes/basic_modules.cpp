/*
 * Hands the authored data of the basic modules on to the match: Bind passes it to the binder,
 * PrepareLoad adds loading steps, and Setup starts things through services and signals. Setup
 * relies on what has been bound, so the binding of a mode has to be finished before its first
 * Setup.
 */
#include "match/modes/basic_modules.h"

#include "core/messaging/game_context.h"
#include "match/engine/input_signals.h"
#include "match/engine/loading.h"
#include "match/engine/match_bindings.h"
#include "match/engine/match_driver.h"
#include "match/engine/spell_chain_rules.h"
#include "match/grid/grid_bindings.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_waves.h"
#include "match/spells/spell_durations.h"
#include "match/spells/spell_entity.h"
#include "match/spells/spell_system.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// This module comes first in a mode, so the modules that play these roles follow it.
// CheckGameModes therefore looks for them in the whole list.
std::vector<GameModuleRole> DefaultMatchModule::RequiredGameModules() const {
    return {RoleOf<GameGridModule>(), RoleOf<IMatchConditionModule>()};
}
void DefaultMatchModule::Bind(core::ContextBinder& binder) const { BindMatchEngine(binder); }
void DefaultMatchModule::Setup(const GameMode& gameMode) const { GetService<QntMatch>()->Start(gameMode); }

void DefaultSpellSystemModuleDefinition::Describe(engine::Description<DefaultSpellSystemModuleDefinition>& d) {
    using D = DefaultSpellSystemModuleDefinition;
    d.Base<AMatchRuleModule>().Fields<&D::durationDefinition, &D::activeSpellBreakTurnDelay>();
}
void DefaultSpellSystemModuleDefinition::Bind(core::ContextBinder& binder) const {
    // durationDefinition is null by default and is dereferenced here, so it must have been set.
    BindSpellSystem(binder, *durationDefinition, activeSpellBreakTurnDelay);
}
void DefaultSpellSystemModuleDefinition::PrepareLoad(LoaderConfig& config) const {
    config.AddLoadingStep(SpellsLoadingStep());
}

void MatchGridDefinition::Describe(engine::Description<MatchGridDefinition>& d) {
    d.Base<Asset>().Fields<&MatchGridDefinition::gridWidth, &MatchGridDefinition::gridHeight>();
}

void GameGridModule::Describe(engine::Description<GameGridModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&GameGridModule::gridConfig, &GameGridModule::gridPrefabPath>();
}
void GameGridModule::Bind(core::ContextBinder& binder) const {
    // Width comes first, then height.
    BindGrid(binder, {gridConfig->gridWidth, gridConfig->gridHeight});
}
void GameGridModule::PrepareLoad(LoaderConfig& config) const { config.AddLoadingStep(GridLoadingStep(gridPrefabPath)); }

void QntMatchInputModule::Describe(engine::Description<QntMatchInputModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&QntMatchInputModule::ruleSet>();
}
void QntMatchInputModule::Bind(core::ContextBinder& binder) const {
    binder.BindService(std::make_shared<SpellChainConsumerService>());
    BindMatchInput(binder);
}
void QntMatchInputModule::Setup(const GameMode&) const {
    // ruleSet must be set. The rules are created anew at each setup and travel by signal, so
    // nothing here keeps them.
    GetSignal<SetSpellChainInputRulesSignal>().Dispatch(ruleSet->CreateRuleSet());
}

void GridForceModule::Describe(engine::Description<GridForceModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&GridForceModule::gridForce>();
}
void GridForceModule::Bind(core::ContextBinder& binder) const { BindGridForces(binder); }
// Needs the bound GridForceService, so this cannot move into Bind. All players get the same force.
void GridForceModule::Setup(const GameMode&) const { GetService<GridForceService>()->SetForceForAllPlayers(gridForce); }

void WaveSpawnerModule::Describe(engine::Description<WaveSpawnerModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&WaveSpawnerModule::provider, &WaveSpawnerModule::config>();
}
// Both pointers are dereferenced, so a module without a provider or a config cannot be bound.
void WaveSpawnerModule::Bind(core::ContextBinder& binder) const { BindWaves(binder, *provider, *config); }

}
