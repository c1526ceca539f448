/*
 * Registers the developers' cheats for logs, shaders, scenes, errors, vibrations and the logger of
 * addressable assets. RegisterDebugCheats pairs each name with a function or lambda, and the
 * helpers above it hold the longer actions or build similar cheats with different arguments.
 * Services are looked up inside the actions, so each run uses the service bound at that moment
 * rather than at registration.
 */
#include "app/assets/addressable_brendix_logger.h"
#include "app/assets/asset_loading_service.h"
#include "app/assets/flow_handle.h"
#include "app/assets/shader_prewarmer.h"
#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "app/services/native_bridges.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/debug/debug_panel.h"
#include "cheats/debug/performance_visualizer_dialog.h"
#include "cheats/debug/vibration_test_dialog.h"
#include "cheats/season_cheats.h"
#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "engine/audio/haptics.h"
#include "engine/random.h"
#include "player/game_state.h"
#include "player/shared/friend.h"
#include "ui/dialogs/popup.h"
#include "ui/sound/audio_player_service.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static void ToggleAudioLog() {
    // A reference, so that the flip below changes the service's own flag and not a copy.
    bool& isLogEnabled = GetService<ui::AudioPlayerService>()->isLogEnabled;
    isLogEnabled = !isLogEnabled;
}

static void LogConnectionState() {
    using namespace app::Connectivity;
    auto& log = core::Logger<GameCheater>();
    log.LogInfo("Connected: {0}", IsConnected());
    log.LogInfo("Wifi: {0}", IsConnectedToWifi());
    log.LogInfo("Mobile: {0}", IsConnectedToMobile());
    log.LogInfo("SubType: {0}", static_cast<ConnectionSubType>(GetSubType()));
    log.LogInfo("IsFast: {0}", HasFastConnection());
}

// Does the part both prewarming cheats share: it requests the popup, turns on the result display
// and returns the prewarmer. The caller starts the work on it, so the popup is requested and
// ShowResult is set before any shader is prewarmed.
static app::ShaderPrewarmer& AnnouncePrewarming(std::string debugName, std::string header, std::string button) {
    const auto popup = CheatPopup(std::move(debugName), std::move(header),
                                  "The shaders are now being prewarmed. This should take only a short moment.\n\n"
                                  "Please pay attention to the log for info output.");
    popup->AddButton(ui::FixedLocalizedText(std::move(button)));
    ui::OpenDialog(popup);
    auto& prewarmer = app::ShaderPrewarmer::Instance();
    prewarmer.ShowResult = true;
    return prewarmer;
}

static void PrewarmInRoutine() {
    AnnouncePrewarming("PrewarmShadersCheat(CR)", "Shaders Prewarming (Coroutine)", "Whatever")
        .PrewarmAllShadersInCoroutine();
}

static void PrewarmDirectly() {
    AnnouncePrewarming("PrewardmShadersCheat (Direct)", "Shaders Prewarming (Main Thread)", "Whoa, Lagtastic!")
        .PrewarmAllShaders(false);
}

// Gives a made-up identity to the first friend without a name, and does nothing if all have one.
// Each run therefore fills in the next friend. Id and name draw their numbers separately, so they
// usually differ.
static void FakeSocialFriend() {
    const auto number = [] { return std::to_string(engine::The<engine::Random>().Int(0, 1000)); };
    for (const auto& each : player::LocalUser().friends.Value()) {
        if (!each->facebookName.empty()) continue;
        each->facebookId = "someDummyId" + number();
        each->facebookName = "Dummy" + number();
        return;
    }
}

// Loads the scene through the game's own signal, with or without the curtain, whereas the plain
// "Empty scene" cheat goes straight to the scene system.
static Cheat EmptySceneCheat(std::string name, bool showCurtain) {
    return DelegatedCheat(std::move(name), [showCurtain] {
        GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::EmptyScene, .showCurtain = showCurtain});
    });
}

// Shows the dialog without a real timeout, and passes an empty list of buttons.
static void ShowTimeoutError() {
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::FriendmatchTimeout,
                                               std::vector<ui::PopUpDialogButtonVO>());
}

// Uses the device's motor even if the player has disabled vibrations.
static void VibratePlainly() {
    // Held through engine::The because a local variable would destroy the haptics on return, just
    // after the vibration was started.
    struct Motor {
        std::unique_ptr<engine::Haptics> haptics = engine::OpenHaptics();
    };
    engine::The<Motor>().haptics->Vibrate(500);
}

// The preset is captured by value, because the cheat runs long after the reference passed here may
// have ended. Unlike VibratePlainly it goes through the service, so after VibrationDebugger has
// replaced that service, it shows a toast instead.
static Cheat VibrationCheat(std::string name, const ui::VibrationPreset& preset) {
    return DelegatedCheat(std::move(name), [preset] { GetService<ui::VibrationService>()->RegisterVibration(preset); });
}

// Only builds and registers the cheats; their actions run when a cheat is used. All three groups
// are registered for the DEVELOPER level.
void RegisterDebugCheats(GameCheater& cheater) {
    using enum player::EAccountLevels;
    using app::BrendixAddressables::SetLogger;
    const auto unloadAssets = [] { GetService<app::AssetLoadingService>()->UnloadUnusedAssets(false); };
    // Bypasses LoadSceneSignal, so whatever listens to that signal takes no part in this change of
    // scene.
    const auto loadEmptyScene = [] { engine::The<engine::SceneSystem>().Load(app::Scenes::EmptyScene.sceneName); };
    cheater.RegisterCheats(
        CheatCategories::Debug, DEVELOPER,
        {
            DelegatedCheat("Toggle audio log", &ToggleAudioLog),
            DelegatedCheat("Connection State", &LogConnectionState),
            DelegatedCheat("Prewarm All Shaders (CR)", &PrewarmInRoutine),
            DelegatedCheat("Prewarm All Shaders (Direct)", &PrewarmDirectly),
            DelegatedCheat("Fake facebook friend", &FakeSocialFriend),
            ToggleEventLogCheat(),
            DelegatedCheat("Unload unused assets", unloadAssets),
            DelegatedCheat("Run GC", &engine::ReturnFreeMemory),
            DelegatedCheat("Empty scene", loadEmptyScene),
            EmptySceneCheat("Empty scene (cmd)", false),
            EmptySceneCheat("Empty scene (curtain)", true),
            DelegatedCheat("Show Error Dialog", &ShowTimeoutError),
            DelegatedCheat("IOS Push Notifications", [] {}),
            DelegatedCheat("Connection State", &LogConnectionState),
            DelegatedCheat("Set Performance Visualizer", [] { ui::OpenDialog<PerformanceVisualizerDialog>(); }),
            DelegatedCheat("Debuggers", [] { ui::OpenDialog<DebugPanel>(); }),
        });
    cheater.RegisterCheats("Debug/Vibration", DEVELOPER,
                           {
                               DelegatedCheat("Vibration Tester", [] { ui::OpenDialog<VibrationTestDialog>(); }),
                               DelegatedCheat("Plain Vibration", &VibratePlainly),
                               VibrationCheat("Button Press", ui::VibrationPresets::AndroidButtonPress),
                               VibrationCheat("Challenge Popup", ui::VibrationPresets::ChallengePopup),
                               VibrationCheat("Match Start", ui::VibrationPresets::MatchStart),
                           });
    cheater.RegisterCheats(
        CheatCategories::Addressables, DEVELOPER,
        {
            DelegatedCheat("Enable logger", [] { SetLogger(std::make_unique<app::AddressableBrendixLogger>()); }),
            DelegatedCheat("Disable logger", [] { SetLogger(nullptr); }),
        });
}

}
