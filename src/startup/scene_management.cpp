/*
 * Names the scenes and carries out requests to load them, one at a time. Execute marks the shared
 * model as loading, announces the load and starts it either behind the curtain scene or directly.
 * Finish clears the mark again, called by the curtain, by the completed direct load or after an
 * exception. Until then further requests are refused.
 */
#include "startup/scene_management.h"

#include <exception>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/menu/menu_load_condition.h"
#include "meta/menu/scene_loading_curtain.h"

namespace quintara::app::Scenes {

const SceneEntry SceneLoadCurtain{"SceneLoading"};
// The only entry with a load condition.
const SceneEntry Menu{"Menu", std::make_shared<meta::MenuLoadCondition>()};
const SceneEntry Game{"Game"};
const SceneEntry Matchmaking{"Matchmaking"};
const SceneEntry LoadingScreen{"LoadingScreen"};
const SceneEntry GameUI{"GameUI"};
const SceneEntry EmptyScene{"EmptyScene"};
const SceneEntry MatchLoader{"MatchLoader"};
const SceneEntry Streaming{"Streaming"};

}

namespace quintara::startup {

using core::GlobalContext::GetSignal;
using engine::SceneSystem;
using engine::The;

void LoadSceneCommand::Execute(const app::LoadSceneVO& vo) {
    const std::string& name = vo.scene.sceneName;
    // A request during a load is dropped with a warning and not queued, so the caller has to ask
    // again later.
    if (model->isLoadingScene) {
        return core::Logger<LoadSceneCommand>().LogWarning(
            "Can not load Scene '{0}' because another scene is already loading!", name);
    }
    // Set before the signal, so a listener that requests another scene from within it is refused
    // and cannot start a second load.
    model->isLoadingScene = true;
    core::Logger<LoadSceneCommand>().LogDebug("Started loading of scene '{0}'", name);
    try {
        GetSignal<app::BeforeLoadingSceneSignal>().Dispatch();
        vo.showCurtain ? LoadBehindCurtain(vo.scene) : LoadDirectly(vo);
    } catch (const std::exception& exception) {  // nothing has changed yet, and the next request may succeed
        Finish();
        return core::Logger<LoadSceneCommand>().LogError("Could not load scene '{0}': {1}", name, exception.what());
    }
    GetSignal<app::StartedLoadingSceneSignal>().Dispatch(name);
}

void LoadSceneCommand::LoadBehindCurtain(const app::Scenes::SceneEntry& scene) {
    // The curtain gets its target before its own scene is loaded, so the data is there when that
    // scene starts. The model stays marked as loading until the curtain calls Finish.
    meta::SceneLoadingCurtain::SetupLoading({scene, 1, engine::Bind<&LoadSceneCommand::Finish>(this)});
    The<SceneSystem>().Load(app::Scenes::SceneLoadCurtain.sceneName, engine::ESceneMode::Additive);
}

void LoadSceneCommand::LoadDirectly(const app::LoadSceneVO& vo) {
    core::Logger<LoadSceneCommand>().LogDebug("Loading scene '{0}' {1}", vo.scene.sceneName,
                                              vo.asyncLoading ? "async" : "immediately");
    const auto operation = The<SceneSystem>().Load(vo.scene.sceneName, vo.mode);
    // The name is copied into the callback, because the request is only a reference and may be
    // gone when the load completes.
    operation->OnCompleted.Add(engine::Bind(this, [this, name = vo.scene.sceneName] { OnSceneLoaded(name); }));
    if (!vo.asyncLoading) return;
    // If activation is held back here, it can be allowed later through the operation that the
    // model publishes on the next line.
    operation->SetAllowActivation(vo.activateImmediately);
    model->loadingOperation = operation;
}

void LoadSceneCommand::OnSceneLoaded(const std::string& name) {
    core::Logger<LoadSceneCommand>().LogDebug("Finished loading of scene '{0}'", name);
    try {
        GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    } catch (const std::exception& exception) {  // a broken listener must not prevent scenes from loading
        core::Logger<LoadSceneCommand>().LogException("BeforeChangingScene", exception);
    }
    // Runs after the listeners, who therefore still see a load in progress. It must also run when
    // one of them throws, or the mark would remain and every later request would be refused.
    Finish();
}

void LoadSceneCommand::Finish() {
    model->isLoadingScene = false;
    model->loadingOperation = nullptr;
}

}
