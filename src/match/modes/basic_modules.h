/*
 * Building blocks of a mode: the match itself, spells, the grid, chain input, falling cards and
 * waves. A module holds authored values or pointers to assets that it does not own, and takes part
 * in a match through Bind, PrepareLoad and Setup. RequiredGameModules names the roles that modules
 * earlier in the mode must play, or, for the first module, modules anywhere in it.
 */
#pragma once

#include "match/grid/grid_coordinates.h"
#include "match/modes/game_module.h"

namespace quintara::match {

// Declarations suffice for the pointers below, but code that dereferences them has to include the
// definitions.
class SpellChainRuleSetDefinition;
class SpellDurationDefinitions;
class WaveProviderDefinition;
struct WaveSpawnDefinition;

// Must be the first module of each mode. It binds the clock, the players and the phases, which all other modules use.
class DefaultMatchModule : public engine::WithoutFields<DefaultMatchModule, AMatchRuleModule> {
public:
    std::vector<GameModuleRole> RequiredGameModules() const override;
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const GameMode& gameMode) const override;  // starts the clock
};

class DefaultSpellSystemModuleDefinition : public AMatchRuleModule {
public:
    static void Describe(engine::Description<DefaultSpellSystemModuleDefinition>& d);
    void Bind(core::ContextBinder& binder) const override;
    void PrepareLoad(LoaderConfig& config) const override;

private:
    const SpellDurationDefinitions* durationDefinition = nullptr;
    int activeSpellBreakTurnDelay = 0;
};

// An asset of its own, so that several grid modules can refer to one size.
struct MatchGridDefinition : engine::Asset {
    static void Describe(engine::Description<MatchGridDefinition>& d);

    // With both defaults a grid has 4 * 4 = 16 cells.
    int gridWidth = 4;
    int gridHeight = 4;
};

// Input, forces and waves require this module, so it must come before them in a mode.
class GameGridModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<GameGridModule>& d);
    void Bind(core::ContextBinder& binder) const override;
    void PrepareLoad(LoaderConfig& config) const override;

private:
    // Must be set, because Bind reads the size through it.
    const MatchGridDefinition* gridConfig = nullptr;
    std::string gridPrefabPath;  // its view
};

// Players link cards, and chains become spells.
class QntMatchInputModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<QntMatchInputModule>& d);
    std::vector<GameModuleRole> RequiredGameModules() const override { return {RoleOf<GameGridModule>()}; }
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const GameMode& gameMode) const override;

    // Must be set before Setup, which creates the chain rules from it. CheckGameModes reports a
    // null ruleSet.
    const SpellChainRuleSetDefinition* ruleSet = nullptr;
};

// Cards fall at the end of each tick, after its spells have been executed.
class GridForceModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<GridForceModule>& d);
    std::vector<GameModuleRole> RequiredGameModules() const override {
        return {RoleOf<GameGridModule>(), RoleOf<DefaultSpellSystemModuleDefinition>()};
    }
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const GameMode& gameMode) const override;

private:
    GridVector gridForce;
};

class WaveSpawnerModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<WaveSpawnerModule>& d);
    std::vector<GameModuleRole> RequiredGameModules() const override { return {RoleOf<GameGridModule>()}; }
    void Bind(core::ContextBinder& binder) const override;

private:
    // Creates the wave source of a player. Both pointers must be set before Bind.
    const WaveProviderDefinition* provider = nullptr;
    const WaveSpawnDefinition* config = nullptr;
};

}
