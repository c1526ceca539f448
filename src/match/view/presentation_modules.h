/*
 * Declares the game modules that add the arena, single prefabs and the interface to the loading of
 * a match. Each can be filled through its described fields or, when created in code, through a
 * constructor.
 */
#pragma once

#include "match/modes/game_module.h"
#include "match/view/arena/arena_providers.h"

namespace quintara::match {

// Modules that create the arena and the interface of a match.
class ArenaModule : public AGameModuleDefinition {
public:
    static void Describe(engine::Description<ArenaModule>& d);
    ArenaModule() = default;
    // For the arena of an event or a replay.
    explicit ArenaModule(std::shared_ptr<const AArenaProviderDefinition> provider)
        : arenaProvider(provider.get()),
          owned(std::move(provider)) {}

    void Bind(core::ContextBinder& binder) const override;
    void Setup(const GameMode& gameMode) const override;
    void PrepareLoad(LoaderConfig& config) const override;

private:
    // Must stay declared before `owned`: members are initialized in this order, and the
    // constructor has to read the pointer before it moves the provider away.
    const AArenaProviderDefinition* arenaProvider = nullptr;
    // Keeps a provider from the constructor alive; empty if the provider was set as a field.
    std::shared_ptr<const AArenaProviderDefinition> owned;
};

// Creates one prefab, below an object of the scene if `parentPath` is set. Left out of replays by
// default.
class SpawnPrefabModule : public AGameModuleDefinition {
public:
    static void Describe(engine::Description<SpawnPrefabModule>& d);
    SpawnPrefabModule() = default;
    explicit SpawnPrefabModule(std::string prefab) : prefab(std::move(prefab)) {}

    bool IsReplayable() const override { return includeInReplay; }
    void PrepareLoad(LoaderConfig& config) const override;

private:
    bool includeInReplay = false;
    std::string parentPath;  // the path of an object in the scene
    std::string prefab;
};

// Like `SpawnPrefabModule`, but its loading step also gives the canvases their camera.
class SpawnUIModule : public AGameModuleDefinition {
public:
    static void Describe(engine::Description<SpawnUIModule>& d);
    SpawnUIModule() = default;
    explicit SpawnUIModule(std::string prefab) : prefab(std::move(prefab)) {}

    bool IsReplayable() const override { return includeInReplay; }
    std::vector<GameModuleRole> RequiredGameModules() const override;
    void PrepareLoad(LoaderConfig& config) const override;

private:
    bool includeInReplay = false;
    std::string prefab;
};

}
