/*
 * Polls once a second, for as long as the component is enabled, and disconnects a ready room
 * client unless an open matchmaking dialog, a match load or a running photon task still needs the
 * connection.
 */
#include "pvp/connection/menu_network_observer.h"

#include "backend/links.h"
#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "pvp/connection/photon_task.h"
#include "pvp/match_loader.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::pvp {

class DefaultMatchmakingDialog;

static bool IsConnectionInUse() {
    const ui::DialogController* const dialogs =
        core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    // A missing dialog controller counts as no open dialog, so the other two checks still decide.
    const bool isSearching = dialogs && dialogs->IsDialogOpen<DefaultMatchmakingDialog>();
    return isSearching || MatchLoader::IsLoading() || PhotonTask::IsAnyRunning();
}

void MenuNetworkObserver::OnStarted() { StartRoutine(CheckConnection()); }

engine::Routine MenuNetworkObserver::CheckConnection() {
    while (IsEnabled()) {
        if (backend::GetRoomClient().IsConnected() && !IsConnectionInUse()) {
            engine::Log::Warning("Force disconnect from the photon network.");
            backend::GetRoomClient().Disconnect();
        }
        co_await engine::Seconds(1);
    }
}

}
