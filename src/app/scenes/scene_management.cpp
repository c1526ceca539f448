/*
 * Loads scenes one at a time. A request sets the loading flag in the shared model, announces
 * itself, and then either leaves the scene to the curtain or starts the engine's load itself. Both
 * ways end in Finish, which clears the flag and so admits the next request. A direct load also
 * announces the change of scene when its operation completes, just before Finish.
 */
#include "app/scenes/scene_management.h"

#include <exception>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/menu/menu_load_condition.h"
#include "meta/menu/scene_loading_curtain.h"

namespace quintara::app {

using core::GlobalContext::GetSignal;
using engine::SceneSystem;
using engine::The;

const Scenes::SceneEntry Scenes::SceneLoadCurtain{"SceneLoading"};
const Scenes::SceneEntry Scenes::Menu{"Menu", std::make_shared<meta::MenuLoadCondition>()};
const Scenes::SceneEntry Scenes::Game{"Game"};
const Scenes::SceneEntry Scenes::Matchmaking{"Matchmaking"};
const Scenes::SceneEntry Scenes::LoadingScreen{"LoadingScreen"};
const Scenes::SceneEntry Scenes::GameUI{"GameUI"};
const Scenes::SceneEntry Scenes::EmptyScene{"EmptyScene"};
const Scenes::SceneEntry Scenes::MatchLoader{"MatchLoader"};
const Scenes::SceneEntry Scenes::Streaming{"Streaming"};

void LoadSceneCommand::Execute(const LoadSceneVO& vo) {
    const std::string& name = vo.scene.sceneName;
    if (model->isLoadingScene) {
        return core::Logger<LoadSceneCommand>().LogWarning(
            "Can not load Scene '{0}' because another scene is already loading!", name);
    }
    // Set before the signal goes out, so that a listener that asks for another scene is refused
    // instead of starting a second load.
    model->isLoadingScene = true;
    core::Logger<LoadSceneCommand>().LogDebug("Started loading of scene '{0}'", name);
    try {
        GetSignal<BeforeLoadingSceneSignal>().Dispatch();
        vo.showCurtain ? LoadBehindCurtain(vo.scene) : LoadDirectly(vo);
    } catch (const std::exception& exception) {  // nothing has changed yet, and the next request may succeed
        Finish();
        return core::Logger<LoadSceneCommand>().LogError("Could not load scene '{0}': {1}", name, exception.what());
    }
    GetSignal<StartedLoadingSceneSignal>().Dispatch(name);
}

void LoadSceneCommand::LoadBehindCurtain(const Scenes::SceneEntry& scene) {
    // The curtain gets its task before its scene is loaded. Finish runs only when the curtain has
    // opened again, so requests are refused until then, not just until the scene is there.
    meta::SceneLoadingCurtain::SetupLoading({scene, 1, engine::Bind<&LoadSceneCommand::Finish>(this)});
    The<SceneSystem>().Load(Scenes::SceneLoadCurtain.sceneName, engine::ESceneMode::Additive);
}

void LoadSceneCommand::LoadDirectly(const LoadSceneVO& vo) {
    core::Logger<LoadSceneCommand>().LogDebug("Loading scene '{0}' {1}", vo.scene.sceneName,
                                              vo.asyncLoading ? "async" : "immediately");
    const auto operation = The<SceneSystem>().Load(vo.scene.sceneName, vo.mode);
    // The name is copied, because the request may be gone when the load completes.
    operation->OnCompleted.Add(engine::Bind(this, [this, name = vo.scene.sceneName] { OnSceneLoaded(name); }));
    if (!vo.asyncLoading) return;
    operation->SetAllowActivation(vo.activateImmediately);
    model->loadingOperation = operation;
}

void LoadSceneCommand::OnSceneLoaded(const std::string& name) {
    core::Logger<LoadSceneCommand>().LogDebug("Finished loading of scene '{0}'", name);
    try {
        GetSignal<BeforeChangingSceneSignal>().Dispatch();
    } catch (const std::exception& exception) {  // a broken listener must not prevent scenes from loading
        core::Logger<LoadSceneCommand>().LogException("BeforeChangingScene", exception);
    }
    Finish();
}

// Must run at the end of each load, even a failed one; otherwise the flag stays set and later
// requests are refused.
void LoadSceneCommand::Finish() {
    model->isLoadingScene = false;
    model->loadingOperation = nullptr;
}

}
