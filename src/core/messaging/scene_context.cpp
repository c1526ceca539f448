/*
 * Installs a named context with GlobalContext when a component is created, and builds contexts
 * from authored assets. The component runs its hooks around the install and, unless it is
 * cross-scene, leaves a callback with the scene system that takes the context out by name. The
 * asset checks its configs on loading and installs nothing itself: CreateContext hands the
 * finished context to its caller.
 */
#include "core/messaging/scene_context.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/scenes.h"

namespace quintara::core {

static IBrendixLogger& Logger() { return LogManager::GetLogger<GameContextComponent>(); }

void GameContextComponent::Describe(engine::Description<GameContextComponent>& d) {
    d.Base<Component>().Fields<&GameContextComponent::crossScene, &GameContextComponent::contextName>();
}

void GameContextComponent::OnCreated() {
    OnBeforeInstallContext();
    GameContext context(contextName, GetConfigs());
    if (GlobalContext::InstallContext(context)) Logger().LogInfo("[Context] Context '{0}' installed!", contextName);
    if (!crossScene) UninstallOnSceneUnload();
    OnContextInstalled();
}

// Relies on nothing of this component, which may be destroyed long before its scene.
void GameContextComponent::UninstallOnSceneUnload() {
    const engine::LifeToken waiting = new engine::Life;
    const engine::Callback<> beforeUninstall = engine::Bind<&GameContextComponent::OnBeforeUninstallContext>(this);
    // The scene and the name are copied now, while the component still has them to give.
    const auto uninstall = [=, scene = Object().GetScene(), name = contextName](const engine::Scene* unloaded) {
        if (unloaded != scene) return;
        // Ends the life that the callback was registered with before any step below can throw.
        waiting->End();
        Logger().LogInfo("[Context] Context '{0}' uninstalled!", name);
        const auto reportErrors = [&](const auto& step) {  // a context that stayed would keep the next one out
            try {
                step();
            } catch (const std::exception& exception) {
                engine::Log::Exception(exception, name);
            }
        };
        // Two guarded calls, not one: if the hook throws a std::exception, the uninstall still
        // runs.
        reportErrors(beforeUninstall);
        reportErrors([&] { GlobalContext::UninstallContext(name); });
    };
    engine::The<engine::SceneSystem>().OnSceneUnloaded.Add({waiting, uninstall});
}

void GameContextComponent::UninstallContext() {
    OnBeforeUninstallContext();
    // By now the hook has run, even if this returns false.
    if (!GlobalContext::UninstallContext(contextName)) return;
    engine::Log::Message("[Context] Context '{0}' uninstalled!", contextName);
}

void GameContextDefinition::Describe(engine::Description<GameContextDefinition>& d) {
    d.Base<Asset>().Fields<&GameContextDefinition::contextName, &GameContextDefinition::configs>();
}

void GameContextDefinition::OnLoaded() {
    // CreateContext dereferences each config without a check of its own, so a null one must stop
    // the loading here.
    if (std::ranges::count(configs, nullptr) > 0) throw engine::DataError(Path() + ".json: one of the configs is null");
}

GameContext GameContextDefinition::CreateContext() const {
    GameContext context(contextName, GetConfigs());
    ConfigEntries authored;
    for (AConfigDefinition* config : configs) authored.push_back(Unowned(*config));
    context.Configure(std::move(authored));
    return context;
}

}
