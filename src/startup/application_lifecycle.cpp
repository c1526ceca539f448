/*
 * Turns engine events into game signals and holds the commands that react to them. A pause change
 * travels from BackgroundComponent through ApplicationPauseChangedSignal to
 * GameInBackgroundCommand, which measures the time away and sends it on with
 * GameFromBackgroundSignal. ReloadGameCommand receives that time and restarts the game if it was
 * long enough. The low memory and quality commands stand apart from this chain, but like the
 * restart they rely on models and services of the core context.
 */
#include "startup/application_lifecycle.h"

#include "app/context/application_signals.h"
#include "app/scenes/game_scenes.h"
#include "app/services/game_options_service.h"
#include "app/services/runtime_state_model.h"
#include "app/services/timer_service.h"
#include "backend/activity_indicator_service.h"
#include "backend/connection.h"
#include "backend/links.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "meta/menu/menu_runtime_state.h"
#include "platform/ktplay_service.h"
#include "ui/sound/audio_signals.h"

namespace quintara::startup {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using core::LogManager::GetLogger;
using engine::Application;
using engine::Clock;
using engine::The;

// For services that are optional in some builds or tests. Null if there is none.
template<class T> static T* FindService() {
    return core::GlobalContext::Services().HasBinding<T>() ? GetService<T>().Get() : nullptr;
}

void UpdateSignalComponent::OnFrame() { GetSignal<app::UnityUpdateSignal>().Dispatch(The<Clock>().DeltaTime()); }

void BackgroundComponent::OnStarted() {
    auto& application = The<Application>();
    application.OnFocusChanged.AddListener(engine::Bind<&BackgroundComponent::OnApplicationFocus>(this));
    application.OnPauseChanged.AddListener(engine::Bind<&BackgroundComponent::OnApplicationPause>(this));
}

void BackgroundComponent::OnApplicationFocus(bool hasFocus) {
    GetLogger<BackgroundComponent>().LogDebug("OnApplicationFocus -> Focus = {0}", hasFocus);
    GetSignal<app::ApplicationFocusChangedSignal>().Dispatch(hasFocus);
}

void BackgroundComponent::OnApplicationPause(bool isPaused) {
    GetLogger<BackgroundComponent>().LogDebug("OnApplicationPause -> isPaused = {0}", isPaused);
    GetSignal<app::ApplicationPauseChangedSignal>().Dispatch(isPaused);
}

void CameraRegister::OnStarted() {
    // The handle is kept so that OnDestroyed can unregister exactly this camera.
    handle = GetService<app::CameraService>()->SetMainCamera(Object().Get<engine::Camera>());
}

void CameraRegister::OnDestroyed() {
    // The handle is empty if the object is destroyed before OnStarted ran; then there is nothing
    // to unregister.
    if (handle) GetService<app::CameraService>()->UnregisterCamera(*handle);
}

// The start time is set here already, so that a resume without an earlier pause is measured from
// the creation of the command and not from an unset date.
GameInBackgroundCommand::GameInBackgroundCommand(std::shared_ptr<ApplicationState> state)
    : applicationState(std::move(state)),
      backgroundStartTime(The<Clock>().UtcNow()) {}

// Writes days, hours, minutes and seconds: one day, two hours, three minutes and four seconds
// become "1.02:03:04".
static std::string ToText(engine::TimeSpan time) {
    return engine::Format("{0}.{1:D2}:{2:D2}:{3:D2}", time.Days(), time.Hours(), time.Minutes(), time.Seconds());
}

void GameInBackgroundCommand::Execute(bool isPaused) {
    auto& logger = GetLogger<GameInBackgroundCommand>();
    const auto now = The<Clock>().UtcNow();
    // Set before the signals below are dispatched, so that their listeners already read the new
    // state from IApplicationState.
    applicationState->isInBackground = isPaused;
    if (isPaused) {
        backgroundStartTime = now;
        logger.LogInfo("App is now in background!");
        GetSignal<app::GameToBackgroundSignal>().Dispatch();
    } else {
        const auto timeAway = now - backgroundStartTime;
        logger.LogInfo("The App was {0} in background!", ToText(timeAway));
        GetSignal<app::GameFromBackgroundSignal>().Dispatch(timeAway);
    }
}

void ReloadGameCommand::Execute(engine::TimeSpan backgroundTime) {
    // An absence of 599 seconds leaves the running game alone, one of 600 restarts it.
    if (backgroundTime.TotalSeconds() < 600) return;
    if (backend::GetRoomClient().IsConnected()) {
        GetLogger<ReloadGameCommand>().LogInfo("Disconnecting Photon!");
        backend::GetRoomClient().Disconnect();
    }
    Execute();
}

void ReloadGameCommand::Execute() {
    auto& logger = GetLogger<ReloadGameCommand>();
    // A second request while the first still waits for the backend ends here, so the counter rises
    // once per restart and only one ReloadGame is pending.
    if (model->isReloading) return logger.LogWarning("Is already reloading");
    model->isReloading = true;
    ++model->gameReloadCounter;
    logger.LogDebug("Waiting for all requests to finish!");
    if (auto* const overlay = FindService<platform::KTplayService>()) overlay->Hide();
    if (auto* const indicator = FindService<backend::ActivityIndicatorService>()) indicator->StartIndicator(*this);
    auto* const backend = FindService<backend::IBackendConnetion>();
    // Without a backend there are no open requests to wait for, so the restart goes on at once.
    if (!backend) return ReloadGame();
    backend->WhenNoOpenRequests().Done(engine::Bind<&ReloadGameCommand::ReloadGame>(this));
}

void ReloadGameCommand::ReloadGame() {
    // A request during another load would be refused, so it is repeated in the next frame.
    if (GetModel<app::ISceneModel>()->IsLoadingScene()) {
        // Meanwhile isReloading stays true and the indicator keeps running, so Execute still turns
        // further requests away.
        GetService<app::TimerService>()->AddTimer(engine::Bind<&ReloadGameCommand::ReloadGame>(this), 0);
        return;
    }
    GetLogger<ReloadGameCommand>().LogInfo("Reloading game!");
    if (auto* const indicator = FindService<backend::ActivityIndicatorService>()) indicator->StopIndicator(*this);
    model->isReloading = false;  // not before the spinner's end, which would let the old menu show its next notice
    GetSignal<ui::StopAllSoundSignal>().Dispatch();
    GetSignal<app::LoadSceneSignal>().Dispatch({app::Scenes::LoadingScreen});
    // The snapshot lives in a model of the core context, not in the menu scene, so the scene
    // change alone would not clear it.
    GetModel<app::RuntimeStateModel>()->GetRuntimeState<meta::MenuRuntimeState>().dialogSnapshot.Reset();
}

// Subscribes on construction, so binding the service is enough to make it work; nobody has to call
// it.
LowMemoryWarningCommand::LowMemoryWarningCommand() {
    The<Application>().OnLowMemory.AddListener(engine::Bind<&LowMemoryWarningCommand::Execute>(this));
}

void LowMemoryWarningCommand::Execute() {
    constexpr double secondsBetweenCollections = 5;
    auto& logger = GetLogger<LowMemoryWarningCommand>();
    const auto megabytes = [](std::size_t bytes) { return static_cast<float>(bytes) / (1024 * 1024); };
    const auto memory = engine::GetMemoryUse();
    const std::string text =
        engine::Format("Received low memory warning!!! HeapUsed={0}mb, HeapSize={1}mb, AllocatedPools={2}mb",
                       megabytes(memory.heapUsed), megabytes(memory.heapSize), megabytes(memory.total));
    const std::string& scene = The<engine::SceneSystem>().ActiveScene().Name();
    // While a scene is loading or the loading screen is active, the warning is logged with the
    // scene's name and no memory is freed.
    if (GetModel<app::ISceneModel>()->IsLoadingScene() || scene == app::Scenes::LoadingScreen.sceneName) {
        return logger.LogWarning(text + ", SceneLoading=" + scene);
    }
    logger.LogWarning(text);
    const double now = The<Clock>().SecondsSinceStart();
    // Warnings at 100, 103 and 106 seconds free memory at 100 and 106. The skipped one does not
    // move lastCollection, so a steady stream of warnings cannot postpone the next collection. As
    // lastCollection starts at 0, warnings in the first five seconds of the program are skipped
    // too.
    if (now - lastCollection < secondsBetweenCollections) return;
    lastCollection = now;
    logger.LogInfo("Force garbage collection and asset unloading.");
    engine::ReturnFreeMemory();
}

// High quality means 60 frames per second and the last entry of qualityLevels, low quality 30 and
// the first entry. Both settings are compared with the current ones first, so that only real
// changes are applied and logged.
void ChangeQualityCommand::Execute(bool highQuality) {
    auto& logger = GetLogger<ChangeQualityCommand>();
    auto& application = The<Application>();
    const int frameRate = highQuality ? 60 : 30;
    if (application.TargetFrameRate() != frameRate) {
        application.SetTargetFrameRate(frameRate);
        logger.LogInfo("Changed frame rate to {0}", frameRate);
    }
    const int level = highQuality ? static_cast<int>(Application::qualityLevels.size()) - 1 : 0;
    if (application.QualityLevel() != level) {
        application.SetQualityLevel(level);
        logger.LogInfo("Changed quality level to '{0}'", Application::qualityLevels[static_cast<std::size_t>(level)]);
    }
    // Stored even if nothing changed above. BindQuality in core_context.cpp reads this option at
    // the next start, so the key has to be the same in both places.
    GetService<app::GameOptionsService>()->SetOption("qualityLevel", highQuality);
}

}
