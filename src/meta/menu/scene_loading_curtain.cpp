/*
 * Runs a change of scenes behind a closed curtain. SetupLoading stores the configuration in a
 * global object, from which the curtain takes it when its own scene starts. Run closes the
 * curtain, prepares the new scene, unloads the old one, activates the new one and waits for its
 * load condition. Open then plays the outro, unloads the curtain's scene and calls the configured
 * callback.
 */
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

core::IBrendixLogger& CurtainLog() { return core::Logger<SceneLoadingCurtain>(); }

struct Next {
    std::optional<app::CurtainSceneLoadConfig> config;
};

using Operation = std::shared_ptr<engine::SceneOperation>;

engine::Until Done(Operation operation) {
    return engine::Until([operation = std::move(operation)] { return operation->IsDone(); });
}

// Loads the scene without activating it. Null if the scene is broken: then the old one stays.
Operation Prepare(const std::string& sceneName) {
    try {
        auto operation = The<SceneSystem>().Load(sceneName, engine::ESceneMode::Additive);
        // The new scene is held back until the old one has been unloaded.
        operation->SetAllowActivation(false);
        return operation;
    } catch (const std::exception& exception) {
        CurtainLog().LogException(sceneName, exception);
        return nullptr;
    }
}

void AnnounceChange() {
    try {
        core::GlobalContext::GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    } catch (const std::exception& exception) {  // a failing listener must not leave the curtain closed
        CurtainLog().LogException("BeforeChangingScene", exception);
    }
}

}

void SceneLoadingCurtain::Describe(engine::Description<SceneLoadingCurtain>& d) {
    using D = SceneLoadingCurtain;
    d.Base<Component>().Fields<&D::animator, &D::maxConditionWaitTime, &D::extraTimeout>();
}

void SceneLoadingCurtain::SetupLoading(app::CurtainSceneLoadConfig config) { The<Next>().config = std::move(config); }

void SceneLoadingCurtain::OnStarted() {
    const auto& next = The<Next>().config;
    // Run takes its own copy, so a later SetupLoading does not alter a transition in progress.
    if (next) StartRoutine(Run(*next));
}

engine::Routine SceneLoadingCurtain::Run(app::CurtainSceneLoadConfig config) {
    auto& scenes = The<SceneSystem>();
    const app::Scenes::SceneEntry& scene = config.scene;
    animator->SetBool("IsVisible", true);
    // Nothing may change before the curtain is fully closed, or the player would see it.
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Loop", 0);

    CurtainLog().LogInfo("Transitioning to: {0}", scene.sceneName);
    const Operation loading = Prepare(scene.sceneName);
    // If preparing failed, the whole change is skipped and the curtain opens again on the old
    // scene.
    if (loading) {
        AnnounceChange();
        // If the curtain's scene is the active one, there is no previous scene to unload, and
        // unloading it would destroy this component in the middle of its routine.
        if (&scenes.ActiveScene() != Object().GetScene()) {
            CurtainLog().LogDebug("Unloading previous scene '{0}'", scenes.ActiveScene().Name());
            const Operation unloading = scenes.Unload(scenes.ActiveScene());
            co_await Done(unloading);
            CurtainLog().LogDebug("Previous scene unloaded.");
            core::GlobalContext::GetService<app::AssetLoadingService>()->UnloadUnusedAssets(true);
        }
        CurtainLog().LogDebug("Loading target scene '{0}'.", scene.sceneName);
        loading->SetAllowActivation(true);
        co_await Done(loading);
        scenes.SetActiveScene(*scenes.FindScene(scene.sceneName));
        CurtainLog().LogDebug("Transition finished to scene: {0}", scene.sceneName);
        const auto isReady = [&] { return !scene.loadCondition || scene.loadCondition->IsFullfilled(); };
        float timeLeft = maxConditionWaitTime;
        if (!isReady()) CurtainLog().LogDebug("Load conditions are NOT fullfilled yet.");
        // The wait is limited: with 3 seconds and frames of 0.5 seconds, it ends after six frames
        // even if the condition is still not met.
        while (!isReady() && timeLeft > 0) {
            co_await engine::NextFrame();
            timeLeft -= The<engine::Clock>().DeltaTime();
        }
        CurtainLog().LogDebug("Load conditions are now fullfiled. Remaining time: {0}", timeLeft);
        CurtainLog().LogDebug("Preparing outro.");
        if (config.showDelay > 0) CurtainLog().LogDebug("Delaying outro by {0}s.", config.showDelay);
        co_await engine::Seconds(config.showDelay);
    }
    StartRoutine(Open(std::move(config)));
}

engine::Routine SceneLoadingCurtain::Open(app::CurtainSceneLoadConfig config) {
    CurtainLog().LogDebug("Outro started.");
    animator->SetBool("IsVisible", false);
    const engine::AnimationClip* const outro = animator->FindClip("Outro");
    // Without a clip of that name, only the extra timeout limits the wait.
    const float outroLength = outro ? outro->Length() : 0;
    const auto isIn = [this](std::string_view state) {
        return animator->CurrentStateHash() == engine::StateHash(state);
    };
    // "Loop" counts as well, because the animator may not have left it yet when the wait begins.
    // With an outro of 1.5 seconds and 1 second extra, the wait is cut off once it exceeds 2.5
    // seconds.
    for (float waited = 0; isIn("Loop") || isIn("Outro"); waited += The<engine::Clock>().DeltaTime()) {
        if (waited > outroLength + extraTimeout) {
            CurtainLog().LogWarning(
                "Forcing Outro-Finished because it timed out! Waited {0}s (outro={1}, grace={2}, delay={3})",
                outroLength + extraTimeout + config.showDelay, outroLength, extraTimeout, config.showDelay);
            break;
        }
        co_await engine::NextFrame();
    }
    CurtainLog().LogDebug("Outro finished.");
    // The callback is copied into the listener, which runs when the curtain's scene is gone and so
    // must not use this component.
    The<SceneSystem>().Unload(*Object().GetScene())->OnCompleted.Add([callback = config.callback] {
        CurtainLog().LogDebug("Curtain unloaded.");
        callback();
    });
}

}
