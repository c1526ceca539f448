/*
 * Shows a logo while the loading screen's scene loads in the background, then switches to it. The
 * logo widget raises ShownEvent, upon which the controller starts the load with activation held
 * back and waits for the minimal duration. Once the load completes, the new scene becomes active
 * and the controller unloads its own. A separate component activates one random object of a list.
 */
#include "startup/splash_screen.h"

#include "app/scenes/game_scenes.h"
#include "core/collections/list_tools.h"
#include "core/logging/log_manager.h"
#include "sdk/deep_links.h"

namespace quintara::startup {

using engine::SceneSystem;
using engine::The;

void LogoWidget::Describe(engine::Description<LogoWidget>& d) {
    d.Base<AWidget>().Fields<&LogoWidget::animator>().Call<&LogoWidget::OnShown>("OnShown");
}

void LogoWidget::InitializeWidget() {
    animator->Play("Idle");
    animator->Advance(1);
    ShownEvent();
}

void SplashscreenController::Describe(engine::Description<SplashscreenController>& d) {
    d.Base<Component>().Fields<&SplashscreenController::logoWidget, &SplashscreenController::minimalDuration>();
}

void SplashscreenController::OnCreated() {
    The<sdk::DeepLinks>();  // from now on, it notices links that the player pastes
    logoWidget->ShownEvent.Add(engine::Bind<&SplashscreenController::OnLogoShown>(this));
}

void SplashscreenController::OnLogoShown() {
    // ShownEvent can be raised more than once, and a second load would add the loading screen
    // twice.
    if (loadingOperation) return;
    core::Logger<SplashscreenController>().LogDebug("Start loading screen loading.");
    loadingOperation = The<SceneSystem>().Load(app::Scenes::LoadingScreen.sceneName, engine::ESceneMode::Additive);
    // Otherwise a fast load would replace the logo before its minimal duration is over.
    loadingOperation->SetAllowActivation(false);
    loadingOperation->OnCompleted.Add(engine::Bind<&SplashscreenController::OnLoadingCompleted>(this));
    StartRoutine(AllowActivation());
}

engine::Routine SplashscreenController::AllowActivation() {
    // The time runs alongside the load. With a minimalDuration of 2, a load of 1 second is held
    // until 2, while one of 5 seconds completes at 5.
    co_await engine::Seconds(minimalDuration);
    core::Logger<SplashscreenController>().LogDebug("Duration finished.");
    loadingOperation->SetAllowActivation(true);
}

void SplashscreenController::OnLoadingCompleted() {
    core::Logger<SplashscreenController>().LogDebug("Scene loaded. Switching...");
    auto& scenes = The<SceneSystem>();
    // The new scene becomes active before the old one is unloaded, so there is an active scene
    // throughout.
    scenes.SetActiveScene(*scenes.FindScene(app::Scenes::LoadingScreen.sceneName));
    // This unloads the scene that the controller itself belongs to, so the callback captures
    // nothing and does not touch the controller.
    scenes.Unload(*Object().GetScene())->OnCompleted.Add([] {
        core::Logger<SplashscreenController>().LogDebug("Scene unloaded.");
    });
}

void RandomGameObjectActivator::Describe(engine::Description<RandomGameObjectActivator>& d) {
    d.Base<Component>().Field<&RandomGameObjectActivator::random>("Random");
}

void RandomGameObjectActivator::OnStarted() {
    // The other entries are not switched off here, so they must start inactive if only one is to
    // be visible. A null choice activates nothing.
    if (const auto chosen = core::SelectRandomEntry(random)) chosen->SetActive(true);
}

}
