/*
 * Tells callers whether the device is online and whether the player is in the menu or in a match.
 * Apart from the switch for simulated offline mode nothing is remembered: connectivity, scenes,
 * dialogs and models are read again at each call, so an answer holds only for the moment.
 */
#include "backend/network_service.h"

#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "app/services/native_bridges.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_state_model.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::pvp {
class DefaultMatchmakingDialog;
}

namespace quintara::backend {

bool NetworkService::InternetReachable(bool showPopup, bool requireReload) {
    if (mockOffline) return false;
    const bool isConnected = app::Connectivity::IsConnected();
    core::Logger<NetworkService>().LogInfo(isConnected ? "The internet is reachable" : "The internet is not reachable");
    if (!isConnected && showPopup) ShowNoInternetPopup(requireReload);
    return isConnected;
}

void NetworkService::ShowNoInternetPopup(bool requireReload) {
    core::GlobalContext::GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NoConnection, requireReload);
}

// Counts as not searching while there is no dialog controller.
static bool IsSearchingForMatch() {
    const auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    return dialogs && dialogs->IsDialogOpen<pvp::DefaultMatchmakingDialog>();
}

bool NetworkService::CanSendMenuRequests() const {
    return engine::The<engine::SceneSystem>().ActiveScene().Name() == app::Scenes::Menu.sceneName &&
           !IsSearchingForMatch();
}

bool NetworkService::IsInMatch() const {
    using core::GlobalContext::GetModel;
    const auto& scenes = engine::The<engine::SceneSystem>();
    // Either of these scenes counts as a match, whatever the models say, so they are checked
    // before the models.
    for (const auto& scene : {app::Scenes::MatchLoader, app::Scenes::SceneLoadCurtain}) {
        if (scenes.FindScene(scene.sceneName)) return true;
    }
    // The model is fetched below only if it is bound. Until then, an open matchmaking dialog
    // decides.
    if (!core::GlobalContext::Models().HasBinding<match::MatchStateModel>()) return IsSearchingForMatch();
    return GetModel<match::MatchStateModel>()->isMatchRunning || GetModel<app::ISceneModel>()->IsLoadingScene();
}

}
