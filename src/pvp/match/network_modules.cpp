/*
 * Binds what a match needs to talk to its room, and tells or changes how a game mode relates to
 * playing offline. `Bind` decides through `NeedsMatchService` whether the remote call handler and
 * the match service exist at all; `Setup` later starts listening on the handler that was bound.
 */
#include "pvp/match/network_modules.h"

#include "backend/links.h"
#include "core/messaging/bind_signal.h"
#include "match/engine/handshake_model.h"
#include "match/modes/finish_modules.h"
#include "match/modes/match_modules.h"
#include "match/players/match_emotes.h"
#include "pvp/match/handshakes.h"
#include "pvp/match/match_rpc_handler.h"
#include "pvp/match/room_match_service.h"
#include "replays/replay_modules.h"

namespace quintara::pvp {

// A match that began online needs the service even if the connection broke while loading, because only the service can
// rejoin the room, replace the opponent, or make sure that the server hears how the match ends.
static bool NeedsMatchService() {
    const auto configuration = core::GlobalContext::GetModel<match::MatchConfigurationModel>();
    // Comes first, so that an offline mode gets no service even while the room client is
    // connected.
    if (IsOfflineMode(*configuration->gameMode)) return false;
    return backend::GetRoomClient().IsConnected() || configuration->matchId;
}

void PhotonMatchGameModule::Bind(core::ContextBinder& binder) const {
    const auto model = std::make_shared<match::HandshakeModel>();
    // Bound before the check, so the model can also be looked up in matches without the service.
    binder.BindModel(model);
    if (!NeedsMatchService()) return;
    const auto handler = std::make_shared<MatchRpcHandler>();
    binder.BindService(handler);
    binder.BindService<match::MatchService>(std::make_shared<RoomMatchService>());
    BindHandshakes(binder, model, handler);
    // This callback holds a plain pointer, so it relies on the handler being kept alive by its
    // service binding and by the callbacks of `BindHandshakes`.
    core::BindSignal<match::TransmitMatchEmoteSignal>(binder,
                                                      engine::Bind<&MatchRpcHandler::TransmitEmote>(handler.get()));
}

// Does nothing if `Bind` left out the handler.
void PhotonMatchGameModule::Setup(const match::GameMode&) const { MatchRpcHandler::ListenIfBound(); }

bool IsOfflineMode(const match::GameMode& gameMode) {
    const auto* const settings = gameMode.GetGameModule<match::IMatchSettingsModule>();
    // A mode without a settings module counts as online, and in `CanPlayOffline` as unable to play
    // offline.
    return settings && settings->ConnectionMode() == match::EConnectionModes::Offline;
}

bool CanPlayOffline(const match::GameMode& gameMode) {
    const auto* const settings = gameMode.GetGameModule<match::IMatchSettingsModule>();
    return settings && settings->CanPlayOffline();
}

std::shared_ptr<const match::GameMode> BuildOfflineGameMode(const std::shared_ptr<const match::GameMode>& gameMode) {
    using namespace match;
    // Points to the settings module but shares ownership of the whole mode, so the module stays
    // valid inside its offline replacement for as long as that exists.
    const std::shared_ptr<const IMatchSettingsModule> settings(gameMode,
                                                               gameMode->GetGameModule<IMatchSettingsModule>());
    GameModeBuilder builder(gameMode->Id(), gameMode->MatchType());
    // The original's modules are taken over first, because the removals and the replacement act on
    // what the builder holds by then.
    builder.With(*gameMode)
        .RemoveAll<DefaultPvPMatchFinishModule>()
        .RemoveAll<replays::ReplayRecorderModule>()
        .RemoveAll<replays::ReplayMatchFinishModule>()
        .ReplaceModule<IMatchSettingsModule>(std::make_shared<OfflineMatchSettingsModule>(settings));
    // `AreaBossFinishGameModule` also handles offline matches. A second finish module would complete the match twice.
    if (!gameMode->GetGameModule<AreaBossFinishGameModule>())
        builder.With(std::make_shared<OfflineMatchFinishModule>());
    return builder.Build();
}

}
