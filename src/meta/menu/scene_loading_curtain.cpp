#include "meta/menu/scene_loading_curtain.h"

#include "app/assets/asset_loading_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/scenes.h"
#include "engine/time.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

using engine::SceneSystem;
using engine::The;

namespace {

struct Next {
    std::optional<app::CurtainSceneLoadConfig> config;
};

using Operation = std::shared_ptr<engine::SceneOperation>;

engine::Until Done(Operation operation) {
    return engine::Until([operation = std::move(operation)] { return operation->IsDone(); });
}

// The scene waits for its activation. Null when it is broken; then the old one stays.
Operation Prepare(const std::string& sceneName) {
    try {
        auto operation = The<SceneSystem>().Load(sceneName, engine::ESceneMode::Additive);
        operation->SetAllowActivation(false);
        return operation;
    } catch (const std::exception& exception) {
        core::Logger<SceneLoadingCurtain>().LogException(sceneName, exception);
        return nullptr;
    }
}

void AnnounceChange() {
    try {
        core::GlobalContext::GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    } catch (const std::exception& exception) {  // which must not leave the curtain closed
        core::Logger<SceneLoadingCurtain>().LogException("BeforeChangingScene", exception);
    }
}

}

void SceneLoadingCurtain::Describe(engine::Description<SceneLoadingCurtain>& d) {
    d.Base<Component>().Fields<&SceneLoadingCurtain::animator, &SceneLoadingCurtain::maxConditionWaitTime>();
}

void SceneLoadingCurtain::SetupLoading(app::CurtainSceneLoadConfig config) { The<Next>().config = std::move(config); }

void SceneLoadingCurtain::OnStarted() {
    const auto& next = The<Next>().config;
    if (next) StartRoutine(Run(*next));
}

engine::Routine SceneLoadingCurtain::Run(app::CurtainSceneLoadConfig config) {
    auto& scenes = The<SceneSystem>();
    const app::Scenes::SceneEntry& scene = config.scene;
    animator->SetBool("IsVisible", true);
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Loop", 0);

    core::Logger<SceneLoadingCurtain>().LogInfo("Transitioning to: {0}", scene.sceneName);
    const Operation loading = Prepare(scene.sceneName);
    if (loading) {
        AnnounceChange();
        if (&scenes.ActiveScene() != Object().GetScene()) {
            const Operation unloading = scenes.Unload(scenes.ActiveScene());
            co_await Done(unloading);
            core::GlobalContext::GetService<app::AssetLoadingService>()->UnloadUnusedAssets(true);
        }
        loading->SetAllowActivation(true);
        co_await Done(loading);
        scenes.SetActiveScene(*scenes.FindScene(scene.sceneName));
        float timeLeft = maxConditionWaitTime;
        while (scene.loadCondition && !scene.loadCondition->IsFullfilled() && timeLeft > 0) {
            co_await engine::NextFrame();
            timeLeft -= The<engine::Clock>().DeltaTime();
        }
        co_await engine::Seconds(config.showDelay);
    }

    animator->SetBool("IsVisible", false);
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Outro", 0);
    co_await toolbox::WaitForAnimationStateLeave(*animator, "Outro", 0);
    scenes.Unload(*Object().GetScene())->OnCompleted.Add(config.callback);
}

}
