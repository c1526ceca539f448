/*
 * Connects the arena, prefabs and interface of a match to its setup. `Bind` provides the arena
 * service, `Setup` stores the arena path in it, and `PrepareLoad` turns the fields of a module
 * into loading steps. `ArenaModule` needs them in this order, because each stage reads from the
 * service what the one before has put there.
 */
#include "match/view/presentation_modules.h"

#include "app/assets/flow_handle.h"
#include "core/messaging/game_context.h"
#include "core/messaging/scene_context.h"
#include "engine/scenes.h"
#include "match/modes/basic_modules.h"
#include "match/modes/match_rule_modules.h"
#include "match/players/player_model.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/classes.h"
#include "match/view/loading_steps.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void ArenaModule::Describe(engine::Description<ArenaModule>& d) {
    d.Base<AGameModuleDefinition>().Fields<&ArenaModule::arenaProvider>();
}
void ArenaModule::Bind(core::ContextBinder& binder) const {
    // May be null if the scene has no active projector. The service is bound all the same, and
    // `LoadArena` checks for it.
    auto* const projector = engine::The<engine::SceneSystem>().FindActive<ArenaProjector>();
    binder.BindService(std::make_shared<MatchArenaService>(projector));
}
void ArenaModule::Setup(const GameMode&) const {
    // Needs a provider, which is null until a field or the constructor sets it.
    GetService<MatchArenaService>()->SetArenaPath(arenaProvider->GetArenaAssetPath());
}
void ArenaModule::PrepareLoad(LoaderConfig& config) const {
    const auto players = GetService<PlayerService>();
    // The local player must come first: `LoadArena` may mirror the hero of the second one.
    config.AddLoadingStep(ArenaLoadingStep(GetService<MatchArenaService>()->GetArenaPath(), players->GetLocalPlayer(),
                                           players->GetOpponentOfLocalPlayer()));
}

void SpawnPrefabModule::Describe(engine::Description<SpawnPrefabModule>& d) {
    using D = SpawnPrefabModule;
    d.Base<AGameModuleDefinition>().Fields<&D::includeInReplay, &D::parentPath, &D::prefab>();
}
void SpawnPrefabModule::PrepareLoad(LoaderConfig& config) const {
    // The step takes a list, here with a single prefab. With an empty `parentPath` it has no
    // parent.
    config.AddLoadingStep(PrefabLoadingStep({prefab}, parentPath));
}

void SpawnUIModule::Describe(engine::Description<SpawnUIModule>& d) {
    d.Base<AGameModuleDefinition>().Fields<&SpawnUIModule::includeInReplay, &SpawnUIModule::prefab>();
}
// The modules that must be present for the interface to work.
std::vector<GameModuleRole> SpawnUIModule::RequiredGameModules() const {
    return {RoleOf<QntMatchInputModule>(), RoleOf<ArenaModule>(), RoleOf<GridForceModule>(),
            RoleOf<DefaultManaSystemModule>(), RoleOf<EmoteModule>()};
}
void SpawnUIModule::PrepareLoad(LoaderConfig& config) const { config.AddLoadingStep(UIPrefabLoadingStep(prefab)); }

namespace {

// Binds the arena for contexts without a game mode, which have no `ArenaModule`.
class MatchArenaConfig : public core::AConfigComponent {
public:
    static void Describe(engine::Description<MatchArenaConfig>& d) {
        d.Base<AConfigComponent>().Fields<&MatchArenaConfig::arenaProjector>();
    }
    void Bind(core::ContextBinder& binder) override {
        // Uses the projector set in the config, where `ArenaModule` searches the scene for it.
        binder.BindService(std::make_shared<MatchArenaService>(arenaProjector));
    }

private:
    engine::Ref<ArenaProjector> arenaProjector;
};

// The audience, which reacts to the match. It must be created before the loading steps.
class ArenaAudienceModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<ArenaAudienceModule>& d) {
        d.Base<AMatchRuleModule>().Fields<&ArenaAudienceModule::controllerPrefab>();
    }
    void Setup(const GameMode&) const override {
        // Without an active projector there is no arena to watch, so no audience is created.
        const bool isShown = engine::The<engine::SceneSystem>().FindActive<ArenaProjector>() != nullptr;
        if (isShown) app::MakeInstance(controllerPrefab);
    }

private:
    app::AssetReference controllerPrefab;
};

}

// `MatchArenaConfig` and `ArenaAudienceModule` are local to this file, so other code can reach
// them only through this registration.
void RegisterPresentationModules() {
    engine::Classes::Register<ArenaModule, ArenaAudienceModule, SpawnPrefabModule, SpawnUIModule, MatchArenaConfig>();
}

}
